namespace Morvellan.Tests;

/// <summary>The player finds each card where it was seen last.</summary>
public sealed class HandPlacesTests : ScreenTest
{
    const float Height = 1500;

    /// <summary>The lasting spell leaves the book when it is cast.</summary>
    static readonly string[] book =
    [
        "Fireball",
        "Shield",
        "GrowingFlame",
        "IceThronPassiveA",
        "IgniteAttackF",
        "FrozenShield",
        "MagicSpear",
        "Lightshift",
        "Fireball_Reinforced",
        "Illumination",
    ];

    PlayedFight Begin(int cards)
    {
        string[] spells = [.. Enumerable.Range(0, cards).Select(i => book[i % book.Length])];
        var fight = new PlayedFight(game, group: 4, stage: 15, spells: spells);
        CombatData.Instance!.stageRuntime!.playerCombat!.SpellBook.energe = 12;
        fight.Begin();
        PlayedFight.Book.AddElement(SElement.purple, 4, EElementCont.Drawed);
        PlayedFight.Book.RefreshSpells();
        return fight;
    }

    /// <summary>Casts four cards from all over the hand, of which one leaves the book.</summary>
    [Theory]
    [InlineData(10)]
    [InlineData(14)]
    [InlineData(17)]
    [InlineData(20)]
    [InlineData(25)]
    public void Each_card_is_found_in_its_place_when_the_mouse_has_left_the_hand(int count)
    {
        var fight = Begin(count);
        var places = Places();
        for (int i = 1; i <= 4; i++)
        {
            var castable = PlayedFight.Book.Available.ToArray();
            var next =
                i == 2
                    ? castable.First(card => card.Info.type == ESpellType.Passive)
                    : castable[i * 7 % castable.Length];
            game.PointAt(next);
            game.Run(.5f);

            fight.Cast(next, fight.Monsters[0]);
            fight.PlayUntil(() => fight.IsPlayersTurn);
            game.Run(.5f);

            Assert.All(
                PlayedFight.Book.Available,
                card => Assert.Equal(card, CardAt(places[card]))
            );
        }
    }

    /// <summary>What has just been cast needs no room, and what comes next can be read.</summary>
    [Theory]
    [InlineData(10)]
    [InlineData(20)]
    public void A_neighbour_opens_when_the_open_card_is_cast(int count)
    {
        var fight = Begin(count);
        PlayedFight.Book.AddElement(SElement.red, 12, EElementCont.Drawed);
        PlayedFight.Book.RefreshSpells();
        var places = Places();
        for (int i = 0; i < 3; i++)
        {
            var open = OpenCard();
            fight.Cast(open, fight.Monsters[0]);
            fight.PlayUntil(() => fight.IsPlayersTurn);
            game.Run(.5f);

            Assert.NotEqual(open, OpenCard());
            Assert.Contains(OpenCard(), PlayedFight.Book.Available);
            Assert.All(
                PlayedFight.Book.Available,
                card => Assert.Equal(card, CardAt(places[card]))
            );
        }
    }

    [Fact]
    public void A_snack_lies_open_until_its_last_use()
    {
        var fight = Begin(10);
        SnackManager.AddSnackInGame(0, ESnack.ShieldCookie, 1);
        PlayedFight.Book.AddSnack(new(SnackManager.GetSnackInfo(ESnack.ShieldCookie), 1));
        fight.Hand.GotoSnackSpell();
        game.Click(fight.EndTurn);
        fight.PlayUntil(() => fight.IsPlayersTurn && CombatData.RoundCounter > 1);
        game.Run(.5f);
        var snack = OpenCard();
        Assert.Equal(ESnack.ShieldCookie, snack.Info.SnackId);

        foreach (bool isLeft in (bool[])[true, false])
        {
            fight.Cast(snack, fight.Monsters[0]);
            fight.PlayUntil(() => fight.IsPlayersTurn);
            game.Run(.5f);
            Assert.Equal(isLeft, OpenCard() == snack);
        }
    }

    static SpellCore OpenCard() =>
        Enumerable
            .Range(0, 1080)
            .Select(x => CardAt(x))
            .OfType<SpellCore>()
            .CountBy(it => it)
            .MaxBy(it => it.Value)
            .Key;

    [Theory]
    [InlineData(10)]
    [InlineData(20)]
    [InlineData(25)]
    public void Cards_that_come_during_a_turn_leave_the_others_where_they_are(int count)
    {
        Begin(count);
        var places = Places();

        PlayedFight.Book.AddSpells(["Fireball", "Shield"], EElementCont.Used);
        game.Run(1);

        Assert.Equal(count + 2, Places().Count);
        Assert.All(places, place => Assert.Equal(place.Key, CardAt(place.Value)));
    }

    /// <summary>A slow mouse crosses other cards on its way.</summary>
    [Theory]
    [InlineData(.4f)]
    [InlineData(1.1f)]
    public void A_mouse_from_the_field_opens_the_card_that_it_goes_to(float seconds)
    {
        Begin(20);
        for (int i = 0; i < 20; i++)
        {
            Vec2 start = (140 + 400 * (i % 3), 700);
            game.Move(start);
            game.Run(.5f);
            var (card, x) = Places().ElementAt(i * 7 % 20);
            for (float time = 0; time < seconds; time += 1 / 60f)
                game.Move(Vec2.Lerp(start, (x, Height), Smooth(time / seconds)));
            game.Run(.5f);
            Assert.Equal(card, CardAt(x));
        }

        // How a hand speeds up and slows down.
        static float Smooth(float t) => t * t * t * (10 - 15 * t + 6 * t * t);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Each_card_can_be_clicked_after_the_hand_was_turned_from_afar(bool isDragged)
    {
        var fight = Begin(12);
        game.Move((540, 700));
        game.Run(.5f);
        var places = Places();
        Vec2 aside = (900, Height);
        if (isDragged)
            game.Drag((480, Height), Headless.Middle(fight.EndTurn));
        else
            for (int i = 0; i < 4; i++)
                game.Wheel(aside, 1);
        game.Run(.5f);

        game.Move((600, Height));
        Assert.Equal(12, Places().Count);
        if (isDragged)
            Assert.All(places, place => Assert.Equal(place.Key, CardAt(place.Value)));
    }

    /// <summary>The middle of what is seen of each card.</summary>
    static Dictionary<SpellCore, float> Places() =>
        Enumerable
            .Range(0, 1080)
            .Where(x => CardAt(x) != null)
            .GroupBy(x => CardAt(x)!)
            .ToDictionary(places => places.Key, places => (float)places.Average());

    static SpellCore? CardAt(float x) =>
        Pointer.HitsAt((x, Height)) is [not SpellBookScrollView and var card, ..]
            ? card.Find<Spell>()!.GetCore()
            : null;
}
