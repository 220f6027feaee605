namespace Morvellan.Tests;

/// <summary>
/// Somebody with a mouse casts spell after spell: looks where a card is, goes there on a curved way
/// in less than half a second, and drags it up or clicks it at once.
/// </summary>
public sealed class HurriedCastTests : ScreenTest
{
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

    readonly List<(SpellCore Card, string What)> events = [];
    readonly List<string> misses = [];
    readonly Random random = new(7);
    Vec2 pointer = (540, 700);
    float frame = 1 / 60f;

    [Theory]
    [InlineData(14)]
    [InlineData(20)]
    [InlineData(25)]
    [InlineData(30)]
    public void Every_card_is_cast_that_was_seen_where_the_mouse_went(int count)
    {
        var fight = new PlayedFight(
            game,
            group: 4,
            stage: 15,
            spells: [.. Enumerable.Range(0, count).Select(i => book[i % book.Length])]
        ).Begin();
        fight.Hand.CardLifted += card => events.Add((card, "lifted"));
        int casts = int.Parse(Environment.GetEnvironmentVariable("CASTS") ?? "40"),
            asked = 0;
        for (int i = 0; i < casts; i++)
        {
            Refill(fight);
            bool isAhead = random.Next(4) == 0 && i > 0;
            if (!isAhead)
            {
                fight.PlayUntil(() => fight.IsPlayersTurn);
                Run(Between(0, 1.2f));
            }
            else
                Run(Between(.05f, .4f));
            var places = Places();
            var castable = places.Where(it =>
                    PlayedFight.Book.IsAvailable(it.Key) == ESpellState.Available
                    && !fight.Hand.LiftedCards.All<GhostSpell>().Any(ghost => ghost.Card.GetCore() == it.Key && ghost.Card.Active)
                )
                .ToArray();
            if (castable.Length == 0)
                continue;
            var (card, seen) = castable[random.Next(castable.Length)];
            float middle = (float)seen.Average(),
                x = Math.Clamp(
                    middle + Normal() * .15f * seen.Count,
                    seen.Min() + 1,
                    Math.Max(seen.Min() + 1, seen.Max() - 1)
                );
            asked++;
            Cast(fight, card, (x, Between(1330, 1640)), isAhead, seen.Count);
        }
        Output($"{count} cards: {misses.Count} of {asked} missed\n  " + string.Join("\n  ", misses));
        Assert.True(misses.Count == 0, $"{misses.Count} of {asked}");
    }

    static void Output(string text) => File.AppendAllText("/tmp/hand-misses.txt", text + "\n");

    void Cast(PlayedFight fight, SpellCore card, Vec2 at, bool isAhead, int width)
    {
        events.Clear();
        float time = Between(.15f, .5f),
            rest = random.Next(3) switch
            {
                0 => 0,
                1 => Between(0, .1f),
                _ => Between(.1f, .5f),
            };
        bool isClick = random.Next(5) == 0,
            overshoots = random.Next(4) == 0;
        Vec2 from = pointer;
        if (overshoots)
        {
            Go(at + (at - from) * .08f, time);
            Go(at, .1f);
        }
        else
            Go(at, time);
        Run(rest);
        Vec2 target = PlayedFight.Above(fight.Monsters[random.Next(fight.Monsters.Length)]);
        string open = Name(PlayedFight.Book.Selected);
        var under = CardAt(pointer.X, pointer.Y);
        if (!ViewManager.IsInFront(fight.View))
            return;
        if (isClick)
        {
            Send(Pointer.Press);
            Run(Between(.03f, .1f));
            Send(Pointer.Release);
            Run(Between(.05f, .3f));
            Go(target, Between(.15f, .4f));
            Run(Between(0, .1f));
            Send(Pointer.Press);
            Run(.05f);
            Send(Pointer.Release);
        }
        else
        {
            Send(Pointer.Press);
            Run(Between(0, .08f));
            bool isFlat = random.Next(3) == 0;
            if (isFlat)
                Go(pointer + (MathF.Sign(target.X - pointer.X) * Between(20, 120), -10), .08f);
            Go(target, Between(.1f, .4f));
            Run(Between(0, .05f));
            Send(Pointer.Release);
        }
        Run(.05f);
        bool isLifted = events is [(var lifted, _)] && lifted == card,
            isCast = isLifted && fight.Hand.LiftedCards.All<GhostSpell>().Any(it => it.IsCast);
        if (!isCast)
            misses.Add(
                $"{Name(card)} {width} wide at {at.X:0},{at.Y:0} from {from.X:0},{from.Y:0} in {time:0.00} s, rest {rest:0.00}{(isClick ? ", click" : "")}{(isAhead ? ", ahead" : "")}{(overshoots ? ", overshoot" : "")}: under {Name(under)}, selected {open}, {(events.Count == 0 ? "nothing lifted" : "lifted " + string.Join(" ", events.Select(it => Name(it.Card))))}; {PlayedFight.Book.IsAvailable(card)} {PlayedFight.Book.Spells.Length} {card.Id} front {ViewManager.IsInFront(fight.View)} ahead {fight.Hand.TakesMovesAhead} {string.Join(" ", fight.Hand.LiftedCards.All<GhostSpell>().Where(it => it.Card.Active).Select(it => Name(it.Card.GetCore()) + it.IsCast))}"
            );
        if (fight.Hand.IsDragging)
        {
            Pointer.Press(0, 0, PointerButton.Secondary);
            Run(.05f);
            Pointer.Release(0, 0, PointerButton.Secondary);
            Run(.5f);
        }
    }

    static string Name(SpellCore? card) =>
        card == null ? "none" : $"{Array.IndexOf(PlayedFight.Book.Spells, card)}";

    void Refill(PlayedFight fight)
    {
        var cards = PlayedFight.Book;
        foreach (var monster in fight.Monsters)
            monster.Enemy.Health = monster.Enemy.HealthMax = 999;
        if (!fight.IsPlayersTurn)
            return;
        if (cards.Available.Count() < cards.Spells.Length / 2)
            cards.ClearCooltime();
        foreach (var orb in (SElement[])[SElement.red, SElement.blue, SElement.yellow])
            if (cards.GetDrawedElementCount(orb) < 12)
                cards.AddElement(orb, 12 - cards.GetDrawedElementCount(orb), EElementCont.Drawed);
        cards.RefreshSpells();
    }

    /// <summary>Moves on a slight curve, as a hand does: slowly at both ends.</summary>
    void Go(Vec2 to, float seconds)
    {
        Vec2 from = pointer,
            way = to - from,
            aside = new Vec2(-way.Y, way.X) * (Normal() * .06f);
        for (float time = frame; time < seconds; time += frame)
        {
            float t = time / seconds,
                part = t * t * t * (10 - 15 * t + 6 * t * t);
            pointer = Vec2.Lerp(from, to, part) + aside * (4 * part * (1 - part));
            Send((x, y, _) => Pointer.Move(x, y));
            Run(frame);
        }
        pointer = to;
        Send((x, y, _) => Pointer.Move(x, y));
        Run(frame);
    }

    void Send(Action<float, float, PointerButton> act)
    {
        Vec2 pixels = Screen.ToPixels.MapPoint(pointer);
        act(pixels.X, pixels.Y, PointerButton.Primary);
    }

    void Run(float seconds) => game.Run(seconds, frame);

    float Between(float least, float most) => float.Lerp(least, most, random.NextSingle());

    float Normal() => (random.NextSingle() + random.NextSingle() + random.NextSingle() - 1.5f) * 2;

    static Dictionary<SpellCore, List<int>> Places() =>
        Enumerable
            .Range(0, 1080)
            .Where(x => CardAt(x) != null)
            .GroupBy(x => CardAt(x)!)
            .ToDictionary(places => places.Key, places => places.ToList());

    static SpellCore? CardAt(float x, float y = 1500) =>
        Pointer.HitsAt((x, y)) is [not SpellBookScrollView and var card, ..]
            ? card.Find<Spell>()?.GetCore()
            : null;
}
