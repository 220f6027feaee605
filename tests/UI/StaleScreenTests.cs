using MorvellanServer;

namespace Morvellan.Tests;

/// <summary>
/// A screen that was open while something changed must show the same as one that is opened
/// afterwards. Where it does not, it misses a <c>Watch</c>, or refreshes only a part.
/// </summary>
public sealed class StaleScreenTests : ScreenTest
{
    const string Popup = "popup ";

    /// <summary>
    /// The inbox marks what is new to the player, the tutorial plays by itself, an act's page has a
    /// random tip, and an advert counts down.
    /// </summary>
    static readonly string[] changing =
    [
        nameof(ELobbyPage.Notice),
        Popup + "FirstTutorial",
        Popup + "Act",
        Popup + "BackupAds",
    ];

    public static TheoryData<string> Screens =>
        [
            .. Enum.GetNames<ELobbyPage>().Except(changing),
            $"{ELobbyPage.RuneSnack} 1",
            $"{ELobbyPage.Deck} 1",
            $"{ELobbyPage.Library} 1",
            .. ViewManager.Catalogue.Keys.Order().Select(name => Popup + name).Except(changing),
        ];

    [Theory]
    [MemberData(nameof(Screens))]
    public void An_open_screen_follows_the_account_and_the_language(string screen)
    {
        var account = new TestAccount(game, TestAccount.Rich);
        StartRun(new PlayerJourney());
        var shown = Show(screen, account);

        account.Edit(it =>
        {
            foreach (
                string goods in Goods.Ids.Where(id => !Goods.PathOf(id)!.StartsWith("AutoConsume"))
            )
                it.Grant(goods, 1);
            it.FillQuests();
            it.FillAchievements();
        });
        PlayerJourney.Gold = 0;
        Player.Health -= 3;
        // Some popups keep texts in the old language until they are opened anew.
        if (!screen.StartsWith(Popup))
            Terms.Language = Terms.Languages.First(it => it != Terms.English);
        account.CloseBoxes();
        game.Run(2, frame: .1f);
        if (!shown.Exists() || !shown.IsActive)
            return;
        string[] before = Content(shown);
        var anew = Show(screen, account);
        account.CloseBoxes();
        game.Run(2, frame: .1f);

        string[] after = Content(anew),
            stale = Without(before, after),
            missing = Without(after, before);
        Assert.True(
            stale is [] && missing is [],
            $"""
            After the account and the language have changed, the open "{screen}" shows
            {string.Join('\n', stale)}
            but opened anew it shows
            {string.Join('\n', missing)}
            """
        );
    }

    Node Show(string screen, TestAccount account)
    {
        foreach (var scene in Loop.Scenes.ToArray())
            Loop.Close(scene);
        game.Step();
        if (!screen.StartsWith(Popup))
        {
            string[] place = screen.Split(' ');
            return account.OpenLobby(
                Enum.Parse<ELobbyPage>(place[0]),
                place.Length > 1 ? int.Parse(place[1]) : 0
            );
        }
        account.OpenLobby();
        var popup = ViewManager.Instance!.ShowPopup(screen[Popup.Length..])!;
        SampleContent.Give(popup);
        game.Run(1, frame: .1f);
        return popup;
    }

    /// <summary>What the screen says and shows, and which of its controls work.</summary>
    static string[] Content(Node screen) =>
        [
            .. from node in screen.All<Node>()
            let shown = node switch
            {
                Label { Text: not "" } label => $"\"{label.Text}\" in {label.Colour}",
                Picture { Texture: not null } picture => picture.Path,
                Widget { Interactable: false } widget => $"disabled {widget.GetType().Name}",
                _ => null,
            }
            where shown != null
            select $"{shown} in {node.Parent!.Name}",
        ];

    static string[] Without(string[] these, string[] others)
    {
        var left = others.ToList();
        return [.. these.Where(it => !left.Remove(it))];
    }
}
