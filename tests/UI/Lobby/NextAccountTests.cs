namespace Morvellan.Tests;

/// <summary>The program builds its screens once, and one account can follow another.</summary>
public sealed class NextAccountTests
{
    Headless game = null!;

    [Fact]
    public void The_lobby_shows_the_next_account_what_it_would_show_the_first()
    {
        var first = SeenInLobby(isSecond: false);
        var second = SeenInLobby(isSecond: true);
        Assert.Equal(
            [],
            first.Keys.Where(page => ShownScreen.Difference(first[page], second[page]) != null)
        );
    }

    /// <summary>What each page of the lobby shows, and the popups that open over it.</summary>
    Dictionary<string, string[]> SeenInLobby(bool isSecond)
    {
        FreshStateAttribute.Renew();
        game = new(270, 480);
        if (isSecond)
        {
            _ = new TestAccount(game, TestAccount.Rich);
            game.SignInAtTitle();
            UnlockManager.KillMonster("Nono");
            Visit(Rummage);
            ClientData.Logout();
            game.Run(1);
        }
        var account = new TestAccount(game, TestAccount.Rich, seed: 2);
        if (isSecond)
            game.WaitInRealTime(AccountSession.Login(FirebaseAuth.ELoginType.Anonymous));
        else
            game.SignInAtTitle();
        ViewManager.Instance!.GoToLobbyView();
        game.Run(1);
        Dictionary<string, string[]> seen = new()
        {
            ["News"] = [.. Playing.OnScreen<PopupBase>().Select(popup => popup.Name)],
        };
        account.CloseBoxes();
        Visit(page => seen[page.Name] = ShownScreen.ContentOf(page.All<Node>()));
        return seen;
    }

    void Visit(Action<LobbyPage> act)
    {
        ViewManager.Instance!.GoToLobbyView();
        foreach (var page in Enum.GetValues<ELobbyPage>())
        {
            LobbyView.Instance!.GoToPage(page, instant: true);
            game.Run(1, frame: .1f);
            act(LobbyView.Instance.All<LobbyPage>().Single(it => it.At.X == 0));
        }
    }

    /// <summary>Changes whatever a player can search, filter, scroll and turn to on a page.</summary>
    void Rummage(LobbyPage page)
    {
        foreach (var field in page.All<TextField>())
            field.Text = "a";
        foreach (var choice in page.All<FilterChoice>().ToArray())
            choice.Value = choice.Options.Count - 1;
        foreach (var list in page.All<ScrollArea>().ToArray())
            list.ScrollTo(list.ContentSize - list.ViewportSize);
        (page as TabbedPage)?.CurrentTab = 1;
        (page as LobbyLibrary)?.OnClickToggle((int)ELibraryTab.Monsters);
        game.Run(1, frame: .1f);
    }
}
