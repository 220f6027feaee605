using static MorvellanLogic.ESpellType;

namespace MorvellanLogic;

/// <summary>Effects and values that spells in more than one catalogue file use.</summary>
static class SharedEffects
{
    /// <summary>
    /// Gives the caster Func(0) of the barrier and costs Func(1) percent of the caster's health.
    /// </summary>
    public static SAction BarrierForHealth(SSpellParams cast) =>
        cast.from is { } caster
            ?
            [
                cast.SelfBuff(0, cast.Func(0)),
                cast.SelfAttack((int)(cast.Func(1) / 100f * caster.Health)),
            ]
            : [];

    /// <summary>
    /// Func(0), plus Func(1) for every full 10 points of health that the caster has lost, or the
    /// player outside a fight.
    /// </summary>
    public static int MoreWhenHurt(SSpellParams cast) =>
        cast.Func(0)
        + cast.Func(1) * ((cast.from?.LostHealth ?? Player.HealthMax - Player.Health) / 10);

    public static int HalfRoundedUp(int whole) => (whole + 1) / 2;

    public static int CasterShield(SSpellParams cast) => cast.from?.Shield ?? 0;

    /// <summary>Counts the fight's orbs, or those that the run's next fight begins with.</summary>
    public static int CountOrbs(Func<SElement, bool> matches) =>
        (SpellBookCharacter.Instance?.AllElements ?? Player.Elements).Count(matches);

    /// <summary>"Base", plus Func(1) for every passive spell cast in this fight.</summary>
    public static int MoreByPassives(SSpellParams cast) =>
        cast.Func(1) * CombatData.GetUsedSpellCount(Passive) + cast.Func("Base");

    public static SAction BurnGreyOrbs(SSpellParams cast)
    {
        int grey = CountOrbs(orb => orb.type == EElement.Grey);
        return
        [
            cast.SelfBuff(0, grey * cast.Func(0)),
            SAction
                .ElementDel(cast.from, EElement.Grey, grey, false, EElementCont.All)
                .SetCondition(_ => grey > 0),
        ];
    }

    public static IEnumerable<Character> Burning(Character[]? targets) =>
        (targets ?? []).Where(target => target.GetBuff(EBuff.Poisoned, -1) > 0);

    public static int ShareOfGold(SSpellParams cast) =>
        (int)MathF.Floor(cast.Func(0) / 100f * PlayerJourney.Gold);

    /// <summary>
    /// Spends Func(2) gold and repeats the action bought with that amount Func(1) times.
    /// </summary>
    public static SAction PayGoldFor(SSpellParams cast, Func<int, SAction> buy)
    {
        int gold = cast.Func(2);
        return [SAction.Gold(cast.from, -gold), buy(gold).SetRepeatCount(cast.Func(1))];
    }

    /// <summary>
    /// Gives the caster the spell's first buff, unless the points are zero or less.
    /// </summary>
    public static SAction GainIfAny(SSpellParams cast, int points) =>
        cast.SelfBuff(0, points).SetCondition(gain => gain.value > 0);

    /// <summary>Multiplies the caster's stacks of the spell's first buff by Func(0).</summary>
    public static SAction MultiplyBuff(SSpellParams cast) =>
        GainIfAny(cast, cast.Held(0) * (cast.Func(0) - 1));

    /// <summary>Func(0), plus Func(2) for every full Func(1) gold that the player has.</summary>
    public static int MoreByGold(SSpellParams cast) =>
        cast.Func(0) + PlayerJourney.Gold / cast.Func(1) * cast.Func(2);
}
