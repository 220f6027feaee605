/*
 * Holds the catalogue of snacks: for each, its category, where it can be eaten, its uses by grade
 * and the amount of its effect. An entry is found by its position, so a new one must stand at the
 * place of its ESnack value, or the later entries answer for the wrong snack. SnackManager reads
 * the place to decide whether a snack can be used, and passes the first paramNumber, or 0 without
 * one, to the effect. Building the list also runs the search in SnackSpells.All that each SSnack
 * makes for its spell.
 */
using static MorvellanLogic.ESnack;
using Kind = MorvellanLogic.ESnackCategory;
using Place = MorvellanLogic.ELocationOfUseSnack;

namespace MorvellanLogic;

public static class Snack
{
    /// <summary>
    /// The state of one type in one grade, as SnackManager.GetSnackState finds it. It tests
    /// ownership first, so a snack that is still packed but no longer held by the account is
    /// Locked, not Equipped.
    /// </summary>
    public enum EState
    {
        /// <summary>Not owned.</summary>
        Locked,
        /// <summary>
        /// Owned in this grade, but not packed in an open lobby slot. Another grade of the same
        /// type may be Equipped.
        /// </summary>
        Normal,
        /// <summary>
        /// Owned and packed in this very grade. Only open slots count: with two open, a snack in
        /// the third is Normal.
        /// </summary>
        Equipped,
        InStock,
    }

    /// <summary>The number of grades.</summary>
    public const int MAX_LVL = 5;

    /// <summary>All snacks, indexed by their <see cref="ESnack"/> value.</summary>
    public static readonly List<SSnack> SnackInfos =
    [
        new(),
        new(HealJelly, Kind.Special, Place.AnyWhere) { paramNumber = [15] },
        new(RandomStarCandy, Kind.Special, Place.AnyWhere),
        new(GoldJelly, Kind.Special, Place.AnyWhere) { paramNumber = [50] },
        new(RunawayJelly, Kind.Special, Place.Combat),
        new(EventTransformationJelly, Kind.Special, Place.Event),
        new(JumpingMarshmallow, Kind.Special, Place.Map) { paramNumber = [1] },
        new(ScoutJelly, Kind.Special, Place.Map) { paramNumber = [2] },
        new(BlackmistPushMeringue, Kind.Special, Place.Map) { paramNumber = [2] },
        new(BlackProtectiveMeringue, Kind.Special, Place.Map) { paramNumber = [3] },
        new(ExplosiveRefillJelly, Kind.Special, Place.Map) { paramNumber = [1] },
        new(StrikeCandy, Kind.Attack, Place.Combat),
        new(SlashCandy, Kind.Attack, Place.Combat),
        new(RagingCandy, Kind.Attack, Place.Combat),
        new(PenetratingCandy, Kind.Attack, Place.Combat),
        new(ShieldCookie, Kind.Defence, Place.Combat),
        new(RetainCookie, Kind.Defence, Place.Combat),
        new(ArmorCookie, Kind.Defence, Place.Combat),
        new(ReflectCookie, Kind.Defence, Place.Combat),
        new(AbsoluteBarrierCookie, Kind.Defence, Place.Combat)
        {
            UseCountByGrade = [0, 1, 2, 3, 4],
        },
        new(RegenerationCandy, Kind.Buff, Place.Combat),
        new(LightSourceCandy, Kind.Buff, Place.Combat),
        new(PiercingCandy, Kind.Buff, Place.Combat),
        new(MagicPowerCandy, Kind.Buff, Place.Combat),
        new(MagicResistCandy, Kind.Buff, Place.Combat),
        new(IlluminationCandy, Kind.Buff, Place.Combat),
        new(InattentiveCandy, Kind.Debuff, Place.Combat),
        new(FlameCandy, Kind.Debuff, Place.Combat),
        new(WoundedCandy, Kind.Debuff, Place.Combat),
        new(DrawChocoball, Kind.Element, Place.Combat),
        new(EtherChocoball, Kind.Element, Place.Combat),
        new(IncinerationChocoball, Kind.Element, Place.Combat),
        new(EnhanceSpellCookie, Kind.Spell, Place.Combat),
        new(CooltimeCookie, Kind.Spell, Place.Combat),
        new(ReviveCookie, Kind.Spell, Place.Combat),
        new(ReleaseBlindCookie, Kind.Spell, Place.Combat),
        new(RedSpellCookie, Kind.Spell, Place.Combat),
        new(BlueSpellCookie, Kind.Spell, Place.Combat),
        new(YellowSpellCookie, Kind.Spell, Place.Combat),
        new(PurpleSpellCookie, Kind.Spell, Place.Combat),
        new(RainbowSpellCookie, Kind.Spell, Place.Combat) { UseCountByGrade = [0, 1, 2, 3, 4] },
    ];
}
