namespace Morvellan.Tests;

/// <summary>The hand holds seven cards, sorted by cost, and three red orbs are drawn.</summary>
public sealed class HandTests : ScreenTest
{
    static readonly Vec2 middle = (540, 1500),
        right = (860, 1500),
        field = (540, 700);

    readonly SpellBookScrollView hand;
    readonly List<string> events = [];

    public HandTests()
        : base(
            new PlayerJourney { spells = [.. Enumerable.Repeat(SpellDef.GetKey("Fireball"), 7)] }
        )
    {
        Fight();
        Book.AddElement(SElement.red, 3, EElementCont.Drawed);
        Book.RefreshSpells();
        Book.IsUsable = true;
        hand = new() { At = (540, 1490) };
        hand.CardLifted += _ => events.Add("lifted");
        hand.CardReleased += (_, point) =>
        {
            events.Add(point.Y < 1000 ? "cast" : "back");
            hand.Ghost.Return();
        };
        game.Open(new ViewManager { Views = [hand, hand.Ghost] });
        game.Run(.5f);
    }

    static SpellBookCharacter Book => SpellBookCharacter.Instance!;

    static int Selected => Array.IndexOf(Book.Spells, Book.Selected);

    [Theory]
    [InlineData(true, "28")]
    [InlineData(false, "10")]
    public void Only_a_card_of_the_fight_counts_the_shield(bool forCombat, string damage)
    {
        CharacterPlayer.Instance!.Shield = 36;

        var card = hand.Add(new Spell { forCombat = forCombat, Id = "RainbowHit" });
        game.Run(.1f);

        Assert.Contains(card.All<Label>(), label => label.Text.Contains($">{damage}<"));
        Assert.Equal(36, CharacterPlayer.Instance.Shield);
    }

    [Theory]
    [InlineData("ShieldExplosion", "Damage")]
    [InlineData("WaterPowerDefenseD", "Shield")]
    [InlineData("RestorationOfLight", "Heals")]
    public void A_narrow_card_names_what_it_gives_but_no_price_or_0(string id, string summary)
    {
        var card = hand.Add(new Spell(CardForm.Narrow) { forCombat = true, Id = id });
        game.Run(.1f);

        Assert.Contains(card.All<Label>(), label => label.Text == summary);
    }

    [Fact]
    public void An_upright_drag_lifts_a_card_and_a_sideways_one_turns_the_hand()
    {
        game.Drag(middle, middle - (300, 20), frames: 40);
        game.Run(.5f);
        Assert.Equal(1, Selected);
        Assert.Empty(events);

        game.Drag(middle, field);
        Assert.Equal(["lifted", "cast"], events);
        Assert.Equal(1, Selected);
    }

    [Fact]
    public void A_click_brings_a_neighbour_to_the_middle_and_lifts_what_lies_there()
    {
        game.Click(right);
        game.Run(.5f);
        Assert.Equal(1, Selected);
        Assert.Empty(events);

        game.Click(middle);
        game.Move(field);
        Assert.Equal(["lifted"], events);
        game.Click(field);
        Assert.Equal(["lifted", "cast"], events);
    }

    [Fact]
    public void A_card_lifted_by_a_click_returns_when_a_popup_opens()
    {
        game.Click(middle);
        game.Move(field);

        ViewManager.Show<PopupYesNo>();
        game.Step(2);

        Assert.Equal(["lifted", "back"], events);
    }

    [Fact]
    public void The_wheel_turns_the_hand_card_by_card_and_round_its_ends()
    {
        game.Wheel(middle, -1);
        game.Wheel(middle, -1);
        game.Run(.5f);
        Assert.Equal(2, Selected);
        for (int i = 0; i < 9; i++)
            game.Wheel(middle, -1);
        game.Run(.5f);
        Assert.Equal(4, Selected);
        hand.GotoSpell(7);
        Assert.Equal(4, Selected);
    }

    [Theory]
    [InlineData(false, true, false)]
    [InlineData(true, false, false)]
    [InlineData(true, true, true)]
    public void Only_what_can_be_cast_now_is_lifted(bool isMyTurn, bool isPaid, bool isLifted)
    {
        if (!isPaid)
            Book.DropOver(new Dictionary<EElement, int>());
        Book.RefreshSpells();
        Book.IsUsable = isMyTurn;
        game.Drag(middle, field);
        Assert.Equal(isLifted, events.Contains("lifted"));
    }

    [Fact]
    public void A_drag_is_called_off_by_the_other_button_and_by_the_end_of_the_turn()
    {
        game.Press(middle);
        game.Move(field);
        Pointer.Press(0, 0, PointerButton.Secondary);
        game.Step();
        game.Release(field);
        Assert.Equal(["lifted", "back"], events);

        game.Press(middle);
        game.Move(field);
        Book.IsUsable = false;
        game.Step();
        Assert.Equal(["lifted", "back", "lifted", "back"], events);
    }

    [Fact]
    public void While_a_card_is_cast_no_other_is_lifted()
    {
        hand.CardReleased += (_, _) => hand.Ghost.FlyTo(field);
        game.Drag(middle, field);
        game.Click(middle);
        Assert.Equal(["lifted", "cast"], events);
        hand.Ghost.Vanish();
        game.Click(middle);
        Assert.Equal(["lifted", "cast", "lifted"], events);
    }

    [Fact]
    public void A_drag_begun_too_early_lifts_its_card_once_the_hand_is_usable()
    {
        Book.IsUsable = false;
        game.Press(middle);
        game.Move(field);
        Book.IsUsable = true;
        game.Run(.1f);
        game.Release(field);
        Assert.Equal(["lifted", "cast"], events);
    }

    [Fact]
    public void A_card_released_outside_the_window_goes_back()
    {
        game.Drag(middle, (540, -50));
        Assert.Equal(["lifted", "back"], events);
    }

    [Fact]
    public void Every_card_of_the_book_can_be_pressed_along_the_hand()
    {
        game.Run(1);
        var topmost = Enumerable.Range(1, 53).Select(i => Pointer.HitsAt((i * 20, 1500))[0]);
        Assert.Equal(7, topmost.Where(hit => hit != hand).Distinct().Count());
    }

    [Fact]
    public void A_card_on_its_way_back_can_be_caught_again()
    {
        game.Drag(middle, middle - (0, 400));
        game.Step(5);
        game.Press(middle);
        game.Move(field);
        game.Run(1);
        game.Release(field);
        Assert.Equal(["lifted", "back", "lifted", "cast"], events);
    }

    /// <summary>Cards 3 and 4 become uncastable, and card 2 is nearer than card 5.</summary>
    [Fact]
    public void The_hand_turns_to_the_nearest_card_that_can_be_cast()
    {
        hand.GotoSpell(3);
        game.Run(.5f);
        Book.DenySpell(Book.Spells[3], false);
        Book.DenySpell(Book.Spells[4], true);
        game.Run(.5f);
        Assert.Equal(2, Selected);
    }

    [Fact]
    public void A_lifted_card_shows_what_it_would_do_to_its_targets()
    {
        game.Press(middle);
        game.Move(field);
        Assert.Contains(">7<", Text);
        var monster = Combat.Current!.EnemyCamp.Characters.First();
        monster.AddBuff(EBuff.Wounded, 5, null);
        hand.Ghost.UpdateTooltip([monster]);
        game.Step();
        Assert.Contains(">12<", Text);
    }

    string Text => string.Concat(hand.Ghost.Card.All<Label>().Select(label => label.Text));
}
