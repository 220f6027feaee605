namespace Morvellan.Drivers;

/// <summary>
/// Spends its orbs on the casts that are worth most together, planning anew after each. It knows only
/// what the screen shows, and decides alike after a fight has been loaded.
/// </summary>
/// <param name="escapesStalemate">Whether it runs away from a stalemate instead of throwing.</param>
/// <param name="haste">The chance, after each cast, that it ends the turn too early.</param>
public class SensibleFighter(bool escapesStalemate = false, float haste = 0) : NoScreen
{
    const int MaxCasts = 30,
        MaxCandidates = 9,
        MaxRounds = 200;

    /// <summary>
    /// A card whose choice has no candidates is not cast and must not be tried again.
    /// </summary>
    readonly List<SpellCore> tried = [];
    int castsAtLastTry;

    public override ValueTask ShowTurn(bool isPlayers, int round)
    {
        tried.Clear();
        if (round > MaxRounds && !escapesStalemate)
            throw new StalemateException(Combat.Current!.EnemyCamp.GetCampName());
        CombatData.IsGiveup |= round > MaxRounds;
        return default;
    }

    public override ValueTask<PlayerMove> ChooseMove()
    {
        var fight = Combat.Current!;
        int casts = fight.Data.histories[^1].usedSpells.Count;
        if (casts != castsAtLastTry)
            tried.Clear();
        castsAtLastTry = casts;
        if (casts >= MaxCasts || casts > 0 && MorvellanCoreUtil.SharedRandom.NextSingle() < haste)
            return default;

        Cast[] promising = PromisingCasts(fight);
        var move = promising.Length == 0 ? default : Choose(fight, promising);
        if (move.Card != null)
            tried.Add(move.Card);
        return new(move);
    }

    /// <summary>In a long fight this spell leaves nothing to attack with.</summary>
    static bool TearsTheBook(SpellCore card) =>
        card.Id.StartsWith(nameof(EBuff.ExtinctionPassiveA));

    /// <summary>Whether the fight is worth a snack.</summary>
    static bool IsHard(Combat fight) =>
        CombatData.IsAtBoss || fight.ThePlayer.Health < fight.ThePlayer.HealthMax / 2;

    protected readonly record struct Cast(SpellCore Card, Character Target, float Worth)
    {
        public PlayerMove Move => new(Card, Target);
    }

    /// <summary>The casts that are worth something, those that give most for their orbs first.</summary>
    Cast[] PromisingCasts(Combat fight)
    {
        using var _ = Player.Preview();
        var appraiser = new CastAppraiser(fight);
        return
        [
            .. fight
                .Book.Available.Except(tried)
                .Where(card => !TearsTheBook(card) && (card.Info.SnackId == 0 || IsHard(fight)))
                .Select(card => BestTarget(card, fight.EnemyCamp.Characters, appraiser))
                .Where(cast => cast.Worth > 0)
                .OrderByDescending(cast => cast.Worth / (.3f + Cost(cast).Length))
                .Take(MaxCandidates),
        ];
    }

    protected virtual PlayerMove Choose(Combat fight, Cast[] casts)
    {
        if (casts[0].Worth >= CastAppraiser.Victory)
            return casts[0].Move;
        // Support comes first, because it improves the casts that follow.
        var plan = BestPlan(casts, CountOrbs(fight)).Casts;
        return plan.OrderBy(cast => cast.Card.Info.type is ESpellType.Red or ESpellType.Blue)
            .FirstOrDefault(casts[0])
            .Move;
    }

    static Cast BestTarget(SpellCore card, Character[] monsters, CastAppraiser appraiser) =>
        monsters
            .Take(card.TargetType == ETarget.ENEMY ? monsters.Length : 1)
            .Select(target => new Cast(card, target, appraiser.Worth(card, target)))
            .MaxBy(cast => cast.Worth);

    /// <summary>The casts that are worth most together and that the orbs can pay for.</summary>
    static (Cast[] Casts, float Worth) BestPlan(ReadOnlySpan<Cast> casts, int[] orbs)
    {
        if (casts is not [var first, .. var others])
            return ([], 0);
        var without = BestPlan(others, orbs);
        int[] left = [.. orbs];
        foreach (var cost in Cost(first))
            if (--left[(int)cost.type] < 0)
            {
                left[(int)cost.type] = 0;
                if (--left[(int)EElement.Rainbow] < 0)
                    return without;
            }
        var with = BestPlan(others, left);
        return first.Worth + with.Worth >= without.Worth
            ? ([first, .. with.Casts], first.Worth + with.Worth)
            : without;
    }

    static SElement[] Cost(Cast cast) => cast.Card.Info.elements ?? [];

    /// <summary>The drawn orbs of each colour.</summary>
    static int[] CountOrbs(Combat fight)
    {
        int[] counts = new int[(int)EElement.None + 1];
        foreach (var orb in fight.Book.Drawed)
            counts[(int)orb.type]++;
        return counts;
    }

    public override ValueTask<IReadOnlyList<SpellCore>> ChooseCards(
        string term,
        IReadOnlyList<SpellCore> cards,
        int min,
        int max
    ) => new([.. cards.OrderByDescending(card => card.Cooltime).Take(max)]);

    /// <summary>Keeps the colours that the dearest waiting cards need.</summary>
    public override ValueTask<IReadOnlyDictionary<EElement, int>?> ChooseKept(
        IReadOnlyDictionary<EElement, int> drawn,
        int count,
        bool isForced
    )
    {
        SElement[] needed =
        [
            .. Combat
                .Current!.Book.Spells.Where(card => card.Cooltime is 0 or 1)
                .SelectMany(card => card.Info.elements ?? []),
        ];
        var byNeed = drawn.OrderByDescending(held => needed.Count(orb => orb.type == held.Key));
        return base.ChooseKept(byNeed.ToDictionary(), count, isForced);
    }
}
