namespace Morvellan.Tests;

/// <summary>
/// Somebody with a mouse casts spell after spell: sees where a card is, goes there on a curved way in
/// less than half a second, sometimes a little too far, and drags or clicks the card at once.
/// </summary>
public sealed class HurriedCastTests : ScreenTest
{
    const int Casts = 40,
        Turns = 12;

    static readonly string[] book =
    [
        "Fireball",
        "Shield",
        "GrowingFlame",
        "IgniteAttackF",
        "FrozenShield",
        "MagicSpear",
        "Lightshift",
        "Fireball_Reinforced",
        "Illumination",
    ];

    readonly Random random = new(7);
    Vec2 mouse = (540, 700);
    SpellCore? lifted;

    [Theory]
    [InlineData(14)]
    [InlineData(20)]
    [InlineData(25)]
    [InlineData(30)]
    public void The_card_is_cast_that_was_seen_where_the_mouse_went(int count)
    {
        var fight = Begin(count);
        var misses = new List<string>();
        for (int i = 0; i < Casts; i++)
        {
            // Every fourth cast begins while the last one still plays.
            if (i % 4 != 3)
            {
                fight.PlayUntil(() => fight.IsPlayersTurn);
                Refill(fight);
            }
            game.Run(Between(.05f, .8f));
            if (ChooseCard(fight) is not var (card, place))
                continue;
            lifted = null;
            bool isClick = random.Next(5) == 0;
            Vec2 start = mouse;
            Approach(place);
            // A click on a monster with a spell for oneself explains the monster.
            Vec2 target =
                isClick && card.TargetType == ETarget.PLAYER
                    ? Headless.Middle(fight.View.Find<PlayerPortrait>()!)
                    : PlayedFight.Above(fight.Monsters[random.Next(3)]);
            Cast(target, isClick);
            // The last cast may have asked the player something meanwhile.
            if (ViewManager.IsInFront(fight.View) && (lifted != card || !fight.Hand.Ghost.IsCast))
                misses.Add($"{card.Id} at {place} from {start}{(isClick ? " by a click" : "")}");
        }
        Assert.True(misses is [], string.Join("\n", misses));
    }

    /// <summary>
    /// Three to five casts from one look at the hand, each from where its card was seen then.
    /// </summary>
    [Theory]
    [InlineData(14)]
    [InlineData(20)]
    [InlineData(25)]
    public void A_card_is_where_it_was_when_the_turn_began(int count)
    {
        // Some are torn by their cast, and some leave the book.
        string[] spells = [.. book, "Barricade", "IceThronPassiveA"];
        var fight = new PlayedFight(
            game,
            group: 4,
            stage: 15,
            spells: [.. Enumerable.Range(0, count).Select(i => spells[i * 7 % spells.Length])]
        );
        CombatData.Instance!.stageRuntime!.playerCombat!.SpellBook.energe = 12;
        fight.Begin();
        fight.Hand.CardLifted += card => lifted = card;
        var misses = new List<string>();
        int casts = 0;
        for (int turn = 0; turn < Turns; turn++)
        {
            Refill(fight);
            game.Run(1);
            var seen = SeenCards();
            var open = seen.MaxBy(card => card.Value.Width).Key;
            var left = seen.Keys.Where(card => card.State == ESpellState.Available).ToList();
            for (int i = random.Next(3, 6); i > 0 && left.Count > 0; i--)
            {
                var card =
                    left.Contains(open) && turn % 3 == 0 ? open : left[random.Next(left.Count)];
                left.Remove(card);
                Refill(fight);
                if (PlayedFight.Book.IsAvailable(card) != ESpellState.Available)
                    continue;
                casts++;
                lifted = null;
                var (x, width) = seen[card];
                Vec2 place = (x + Between(-.35f, .35f) * width, Between(1330, 1640));
                Approach(place);
                if (random.Next(3) > 0)
                    game.Run(Between(.1f, .6f));
                Cast(PlayedFight.Above(fight.Monsters[random.Next(3)]), isClick: false);
                // The last cast may have asked the player something meanwhile.
                if (!ViewManager.IsInFront(fight.View))
                    break;
                if (lifted != card || !fight.Hand.Ghost.IsCast)
                    misses.Add($"{turn}/{i} {card.Id} at {place}: {lifted?.Id ?? "none"}");
                game.Run(Between(.05f, .8f));
                if (random.Next(2) == 0)
                    fight.PlayUntil(() => fight.IsPlayersTurn);
            }
            NextTurn(fight);
        }
        Assert.True(misses is [], $"{misses.Count} of {casts}\n{string.Join("\n", misses)}");
    }

    /// <summary>
    /// The mouse has clicked a question that lay over the hand, rests there as the turn begins, and
    /// goes to a card nearby.
    /// </summary>
    [Theory]
    [InlineData(7)]
    [InlineData(14)]
    [InlineData(25)]
    public void A_mouse_that_sets_off_from_the_hand_lifts_the_card_it_goes_to(int count)
    {
        var fight = Begin(count);
        var misses = new List<string>();
        int tries = 0;
        for (int turn = 0; turn < 2 * Turns; turn++)
        {
            int round = CombatData.RoundCounter;
            Player.Health = Player.HealthMax = 999;
            game.Click(fight.EndTurn);
            mouse = (Between(100, 980), Between(1330, 1640));
            var question = ViewManager.Show<PopupYesNo>();
            game.Run(.5f);
            game.Move(mouse);
            question.Hide();
            fight.PlayUntil(() => fight.IsPlayersTurn && CombatData.RoundCounter > round);
            Refill(fight);
            game.Run(Between(1, 2));
            var near = SeenCards()
                .Where(card => card.Key.State == ESpellState.Available)
                .Where(card => MathF.Abs(card.Value.X - mouse.X) is > 30 and < 300)
                .ToArray();
            if (near is [])
                continue;
            tries++;
            var (card, (x, width)) = near[random.Next(near.Length)];
            lifted = null;
            Vec2 from = mouse;
            Move((x + Between(-.3f, .3f) * width, mouse.Y + Between(-30, 30)), Between(.15f, .5f));
            game.Run(random.Next(3) * Between(0, .1f));
            game.Press(mouse);
            game.Run(.06f);
            game.Release(mouse);
            if (lifted != card)
                misses.Add($"{turn} {card.Id} at {mouse} from {from}: {lifted?.Id ?? "none"}");
            game.Press(Key.Escape);
        }
        Assert.True(misses is [], $"{misses.Count} of {tries}\n{string.Join("\n", misses)}");
    }

    PlayedFight Begin(int count)
    {
        var fight = new PlayedFight(
            game,
            group: 4,
            stage: 15,
            spells: [.. Enumerable.Range(0, count).Select(i => book[i % book.Length])]
        ).Begin();
        fight.Hand.CardLifted += card => lifted = card;
        return fight;
    }

    /// <summary>The middle and the width of what is seen of each card.</summary>
    static Dictionary<SpellCore, (float X, float Width)> SeenCards() =>
        Enumerable
            .Range(0, Screen.Width)
            .Where(x => CardAt(x) != null)
            .GroupBy(x => CardAt(x)!)
            .ToDictionary(
                strip => strip.Key,
                strip => ((float)strip.Average(), (float)strip.Count())
            );

    void NextTurn(PlayedFight fight)
    {
        fight.PlayUntil(() => fight.IsPlayersTurn);
        int round = CombatData.RoundCounter;
        Player.Health = Player.HealthMax = 999;
        game.Click(fight.EndTurn);
        fight.PlayUntil(() => fight.IsPlayersTurn && CombatData.RoundCounter > round);
        mouse = (540, 700);
        game.Move(mouse);
    }

    /// <summary>Keeps the monsters alive, and half of the hand castable.</summary>
    static void Refill(PlayedFight fight)
    {
        foreach (var monster in fight.Monsters)
            monster.Enemy.Health = monster.Enemy.HealthMax = 999;
        var cards = PlayedFight.Book;
        if (cards.Available.Count() < cards.Spells.Length / 2)
            cards.ClearCooltime();
        foreach (
            var orb in (SElement[])[SElement.red, SElement.blue, SElement.yellow, SElement.purple]
        )
            cards.AddElement(orb, 12 - cards.GetDrawedElementCount(orb), EElementCont.Drawed);
        cards.RefreshSpells();
    }

    /// <summary>A castable card, and a place at which it is seen.</summary>
    (SpellCore Card, Vec2 Place)? ChooseCard(PlayedFight fight)
    {
        SpellCore[] dropped =
        [
            .. fight
                .Hand.LiftedCards.All<GhostSpell>()
                .Where(ghost => ghost.IsCast)
                .Select(ghost => ghost.Card.GetCore()!),
        ];
        var seen = Enumerable
            .Range(0, Screen.Width)
            .GroupBy(CardAt)
            .Where(strip =>
                strip.Key is { } card
                && !dropped.Contains(card)
                && PlayedFight.Book.IsAvailable(card) == ESpellState.Available
                && PlayedFight.Book.IsEnoughFor([.. dropped, card])
            )
            .ToArray();
        if (seen is [])
            return null;
        var chosen = seen[random.Next(seen.Length)];
        float x = (float)chosen.Average() + Between(-.35f, .35f) * chosen.Count();
        return (chosen.Key!, (x, Between(1330, 1640)));
    }

    static SpellCore? CardAt(int x) =>
        Pointer.HitsAt((x, 1500)) is [not SpellBookScrollView and var card, ..]
            ? card.Find<Spell>()?.GetCore()
            : null;

    void Approach(Vec2 place)
    {
        float seconds = Between(.15f, .5f);
        if (random.Next(4) == 0)
        {
            Move(place + (place - mouse) * .08f, seconds);
            seconds = .1f;
        }
        Move(place, seconds);
        game.Run(random.Next(3) * Between(0, .2f));
    }

    /// <summary>Drags the card to the target, or clicks the one and then the other.</summary>
    void Cast(Vec2 target, bool isClick)
    {
        game.Press(mouse);
        game.Run(Between(0, .08f));
        if (isClick)
            game.Release(mouse);
        else if (random.Next(3) == 0)
            Move(mouse + (MathF.Sign(target.X - mouse.X) * Between(20, 120), -10), .08f);
        Move(target, Between(.1f, .4f));
        if (isClick)
            game.Press(mouse);
        game.Release(mouse);
    }

    /// <summary>Moves on a slight curve, as a hand does: slowly at both ends.</summary>
    void Move(Vec2 to, float seconds)
    {
        Vec2 from = mouse,
            way = to - from,
            aside = new Vec2(-way.Y, way.X) * Between(-.3f, .3f);
        int frames = (int)(seconds * 60);
        for (int i = 1; i <= frames; i++)
        {
            float t = i / (float)frames,
                part = t * t * t * (10 - 15 * t + 6 * t * t);
            mouse = Vec2.Lerp(from, to, part) + aside * (part * (1 - part));
            game.Move(mouse);
        }
    }

    float Between(float least, float most) => float.Lerp(least, most, random.NextSingle());
}
