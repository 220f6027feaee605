namespace Morvellan.Tests;

public sealed class EventViewTests : ScreenTest
{
    public EventViewTests()
    {
        NewRun.Start(difficulty: 1, gatewayLevel: -1);
        Open();
    }

    static Task Play(string name)
    {
        SpecialEventManager.ReserveEvent(name);
        return IRunScreen.Current.PlayEvent();
    }

    [Theory]
    [InlineData("en")]
    [InlineData("ko")]
    public void Every_event_has_its_picture_and_all_its_texts(string language)
    {
        Terms.Language = language;
        Player.Clear();
        var view = ViewManager.Show<SpecialEventView>();
        foreach (var definition in SpecialEventManager.AllEvents)
        {
            view.SetReplica(definition);
            game.Step();

            Assert.False(
                definition.Actions.Length <= 4 && view.Find<ScrollArea>()!.CanScroll,
                definition.EventName
            );
            Assert.True(EventPicture.Exists(definition.PictureName), definition.EventName);
            Assert.All(
                view.All<Picture>().Where(picture => picture.Path != ""),
                picture => Assert.NotNull(Textures.Find(picture.Path))
            );
            Assert.All(
                Playing.OnScreen<Label>().Where(label => label.Term != ""),
                label =>
                {
                    Assert.Contains(label.Term, Terms.All(language));
                    Assert.DoesNotMatch(@"\{\[|>(0|-\d+)<", label.Text);
                    Assert.False(label.IsCutOff, label.Term);
                }
            );
        }
    }

    [Fact]
    public void A_chain_is_clicked_through_on_one_page()
    {
        var playing = Play("DiceToad");

        game.Click("SpecialEvent/#SE_DiceToad_Op0");
        game.RunUntil(() => Texts.Any(text => text.StartsWith("The die shows")));
        game.RunUntil(() => SpecialEventManager.Current!.EventCount == 2, step: DismissNotice);
        game.Click("SpecialEvent/#SE_DiceToad_Op3");

        Assert.Contains(Texts, text => text.Contains("you have had 1."));
        game.RunUntil(() => playing.IsCompletedSuccessfully);
        Assert.True(PlayerJourney.Gold > 100);
        game.RunUntil(() => !Playing.OnScreen<SpecialEventView>().Any());
    }

    [Theory]
    [InlineData(5)]
    [InlineData(15)]
    public void A_series_of_quick_clicks_takes_no_choice_unread(int count)
    {
        Vec2 choice = (540, 1360);
        for (int i = 0; i < count; i++)
        {
            if (i == 1)
                Play("MothLamp").Forget();
            game.Press(choice);
            game.Run(.05f);
            game.Release(choice);
            game.Run(.1f);
        }
        Assert.Contains(
            Pointer.HitsAt(choice),
            it => it is SpecialEventButton { IsChosen: false, Interactable: true }
        );

        game.Run(.5f);
        game.Click(choice);
        Assert.Contains(Playing.OnScreen<SpecialEventButton>(), it => it.IsChosen);
    }

    [Fact]
    public void A_chain_that_was_saved_between_two_pages_opens_fully()
    {
        var played = SpecialEventManager.BeginEvent("DiceToad")!;
        (played.Actions[0].Selected, played.Actions[0].NextEvent) = (
            true,
            SpecialEvent.CurrentEvent
        );

        IRunScreen.Current.PlayEvent().Forget();
        game.Run(1);

        Assert.Equal(2, SpecialEventManager.Current!.EventCount);
        Assert.True(PlayedRun.Shows<SpecialEventView>());
    }

    [Fact]
    public void A_spell_is_paid_from_a_list_that_cannot_be_dismissed()
    {
        Play("Scarecrow").Forget();
        game.Click("SpecialEvent/#SE_Scarecrow_Op1");

        WaitFor<PopupSpellListRemove>().OnBack();
        WaitFor<SpecialEventView>().OnBack();
        var list = WaitFor<PopupSpellListRemove>().spellListPanel;
        game.Click(list.Spells[1]);
        game.Click("PopupSpellRemover/#Confirm");
        WaitFor<PopupYesNo>();
        game.Click("PopupSpellRemover/#Confirm");

        game.RunUntil(() => Player.Spells.Length == 6);
    }

    [Fact]
    public void An_event_can_be_swapped_until_a_choice_is_clicked()
    {
        Play("MothLamp").Forget();
        var view = WaitFor<SpecialEventView>();

        Assert.True(view.ChangeEvent());
        Assert.Equal(SpecialEventManager.Current!.EventName, view.specialEvent!.EventName);

        view.Buttons.Last(button => button.Interactable).Click();
        Assert.False(view.ChangeEvent());
    }

    [Fact]
    public void A_choice_says_what_the_player_lacks_for_it_or_risks()
    {
        (PlayerJourney.Gold, Player.EtherCount, Player.Health) = (0, 0, 1);
        Player.ClearSpells();
        var notes = new HashSet<string>();
        foreach (var definition in SpecialEventManager.AllEvents)
            if (SpecialEventManager.BeginEvent(definition.EventName) is { } played)
                foreach (var choice in played.Actions)
                {
                    var button = new SpecialEventButton(definition, choice.action!, played);
                    notes.Add($"{(button.Interactable ? "open" : "shut")}: {button.Note.Text}");
                }

        Assert.Equal(
            [
                "open: ",
                "open: You have 1 health: this can end your climb.",
                "shut: You have 0 ether.",
                "shut: You have 0 gold.",
                "shut: You have no such relic.",
                "shut: Your book has no spell for this.",
            ],
            notes.Order(StringComparer.Ordinal)
        );
    }

    [Fact]
    public void A_gamble_says_how_it_went()
    {
        int gold = PlayerJourney.Gold;
        var playing = Play("FloatingCoin");
        WaitFor<SpecialEventView>().Buttons.First(it => it.action.Results?.Length > 1).Click();

        string title = WaitFor<PopupNoticeGet>().Find<Ribbon>()!.Text;
        game.RunUntil(() => playing.IsCompletedSuccessfully);

        Assert.Equal(PlayerJourney.Gold > gold ? "Luck is with you" : "No luck this time", title);
    }

    static void DismissNotice() => Playing.OnScreen<NoticeBase>().FirstOrDefault()?.Hide();
}
