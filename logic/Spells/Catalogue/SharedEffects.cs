using static MorvellanLogic.ESpellType;

namespace MorvellanLogic;

/// <summary>Effects and values that spells in more than one catalogue file use.</summary>
static class SharedEffects
{
    /// <summary>at the price of a share of the caster's health</summary>
    public static SAction BarrierForHealth(SSpellParams cast) =>
        cast.from is { } caster
            ? [cast.SelfBuff(0, cast.Func(0)), cast.SelfAttack(caster.Health * cast.Func(1) / 100)]
            : [];

    /// <summary>
    /// the first number, and the second for each full step of lost health, which the fourth gives
    /// </summary>
    public static int MoreWhenHurt(SSpellParams cast) =>
        cast.Func(0) + cast.Func(1) * ((cast.from?.LostHealth ?? 0) / cast.Func(3));

    /// <summary>rounded up</summary>
    public static int HalfRoundedUp(int whole) => (whole + 1) / 2;

    public static int CasterShield(SSpellParams cast) => cast.from?.Shield ?? 0;

    public static int CountOrbs(Func<SElement, bool> fits) =>
        SpellBookCharacter.Instance?.AllElements.Count(fits) ?? 0;

    /// <summary>the second number for every passive spell that was cast in this fight</summary>
    public static Func<SSpellParams, int> MoreByPassives(int basis) =>
        cast => cast.Func(1) * CombatData.GetUsedSpellCount(Passive) + basis;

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
    /// spends the share, and gets something for it as often as the second number says
    /// </summary>
    public static SAction PayGoldFor(SSpellParams cast, Func<int, SAction> buy)
    {
        int gold = cast.Func(2);
        return [SAction.Gold(cast.from, -gold), buy(gold).SetRepeatCount(cast.Func(1))];
    }

    /// <summary>if there is anything to gain</summary>
    public static SAction GainIfAny(SSpellParams cast, int points) =>
        cast.SelfBuff(0, points).SetCondition(gain => gain.value > 0);

    /// <summary>what the caster has of the buff, as many times as the first number says</summary>
    public static SAction MultiplyBuff(SSpellParams cast) =>
        GainIfAny(cast, cast.Held(0) * (cast.Func(0) - 1));

    /// <summary>
    /// the first number, and the third for each time that the gold holds the second
    /// </summary>
    public static int MoreByGold(SSpellParams cast) =>
        cast.Func(0) + PlayerJourney.Gold / cast.Func(1) * cast.Func(2);
}
