using static MorvellanLogic.EDamageType;
using static MorvellanLogic.ESpellSelectType;
using static MorvellanLogic.ESpellType;
using static MorvellanLogic.ETarget;
using static MorvellanLogic.SharedEffects;
using static MorvellanLogic.SpellId;
using static MorvellanLogic.SSpellInfo;

namespace MorvellanLogic;

/// <summary>The spells that snacks add to the book during a fight.</summary>
static class SnackSpells
{
    public static readonly SSpellInfo[] All =
    [
        new("HealJelly_Spell", ESnack.HealJelly)
        {
            funcs = [NumberOfSnack],
            actionFunc = cast => cast.SelfHeal(cast.Func(0)),
        },
        new("RandomStarCandy_Spell", ESnack.RandomStarCandy)
        {
            actionFunc = cast => SAction.CreateRandomSnack(cast.from),
        },
        new("GoldJelly_Spell", ESnack.GoldJelly)
        {
            funcs = [NumberOfSnack],
            actionFunc = cast => SAction.Gold(cast.from, cast.Func(0)),
        },
        new("RunawayJelly_Spell", ESnack.RunawayJelly)
        {
            actionFunc = cast => SAction.Runaway(cast.from),
        },
        new(StrikeCandy_Spell, ESnack.StrikeCandy, Red)
        {
            buffs = [EBuff.MagicPower],
            funcs = [Is(30), Is(2)],
            actionFunc = cast => cast.Attack(cast.Func(0)),
        },
        new("SlashCandy_spell", ESnack.SlashCandy, Red)
        {
            target = ENEMYCAMP,
            funcs = [Is(20)],
            actionFunc = cast => cast.Attack(cast.Func(0)),
        },
        new("RagingCandy_spell", ESnack.RagingCandy, Red)
        {
            target = ENEMYCAMP,
            funcs = [Is(10), Is(3)],
            actionFunc = cast =>
                cast.Attack(cast.Func(0)).SetRepeatCount(cast.Func(1)).SetRandomTarget(),
        },
        new("PenetratingCandy_spell", ESnack.PenetratingCandy, Red)
        {
            buffs = [EBuff.Shield],
            funcs = [Is(24)],
            actionFunc = cast => cast.Attack(cast.Func(0), Direct | Pierce),
        },
        new("ShieldCookie_spell", ESnack.ShieldCookie, Blue)
        {
            buffs = [EBuff.Shield],
            funcs = [Is(24)],
            actionFunc = cast => cast.SelfShield(cast.Func(0)),
        },
        BuffSnack("RetainCookie_spell", ESnack.RetainCookie, Blue, EBuff.Retain, 2),
        BuffSnack("ArmorCookie_spell", ESnack.ArmorCookie, Blue, EBuff.Armor, 10),
        BuffSnack("ReflectCookie_spell", ESnack.ReflectCookie, Blue, EBuff.Reflect, 10),
        new(AbsoluteBarrierCookie_spell, ESnack.AbsoluteBarrierCookie, Blue)
        {
            buffs = [EBuff.AbsoluteBarrier],
            funcs = [Is(1), Is(50)],
            actionFunc = BarrierForHealth,
        },
        BuffSnack(
            "RegenerationCandy_spell",
            ESnack.RegenerationCandy,
            Yellow,
            EBuff.Regeneration,
            6
        ),
        BuffSnack("LightSourceCandy_spell", ESnack.LightSourceCandy, Yellow, EBuff.LightSource, 10),
        BuffSnack("PiercingCandy_spell", ESnack.PiercingCandy, Yellow, EBuff.Piercing, 10),
        BuffSnack("MagicPowerCandy_spell", ESnack.MagicPowerCandy, Yellow, EBuff.MagicPower, 3),
        BuffSnack("MagicResistCandy_spell", ESnack.MagicResistCandy, Yellow, EBuff.MagicResist, 3),
        BuffSnack(
            "IlluminationCandy_spell",
            ESnack.IlluminationCandy,
            Yellow,
            EBuff.Illumination,
            36
        ),
        BuffSnack(
            "InattentiveCandy_spell",
            ESnack.InattentiveCandy,
            Yellow,
            EBuff.Inattentive,
            15
        ) with
        {
            target = ENEMYCAMP,
        },
        BuffSnack("FlameCandy_spell", ESnack.FlameCandy, Red, EBuff.Poisoned, 10),
        BuffSnack("WoundedCandy_spell", ESnack.WoundedCandy, Red, EBuff.Wounded, 10),
        new("DrawChocoball_spell", ESnack.DrawChocoball, Yellow)
        {
            funcs = [Is(2)],
            actionFunc = cast => cast.Draw(cast.Func(0)),
        },
        new("EtherChocoball_spell", ESnack.EtherChocoball, Yellow)
        {
            funcs = [Is(2)],
            actionFunc = cast =>
                SAction.ElementAdd(
                    cast.from,
                    EElement.Rainbow,
                    cast.Func(0),
                    false,
                    EElementCont.Unused
                ),
        },
        new("IncinerationChocoball_spell", ESnack.IncinerationChocoball, Yellow)
        {
            trait = ESpellTrait.Unblindable,
            buffs = [EBuff.Illumination],
            funcs = [Is(1)],
            actionFunc = BurnGreyOrbs,
        },
        new("EnhanceSpellCookie_spell", ESnack.EnhanceSpellCookie, Yellow)
        {
            funcs = [Is(2)],
            actionFunc = cast =>
                SAction.SpellReinforce(cast.from, SELECT, ESpellSelectFilter.None, cast.Func(0)),
        },
        new("CooltimeCookie_spell", ESnack.CooltimeCookie, Yellow)
        {
            funcs = [Is(1)],
            actionFunc = cast =>
                SAction.Cooling(cast.from, SELECT, ESpellSelectFilter.None, cast.Func(0), 1),
        },
        new("ReviveCookie_spell", ESnack.ReviveCookie, Yellow)
        {
            funcs = [Is(1)],
            actionFunc = cast =>
                SAction.SpellRevive(
                    cast.from,
                    SELECT,
                    ESpellSelectFilter.None,
                    cast.Func(0),
                    cast.Itself
                ),
        },
        new("ReleaseBlindCookie_spell", ESnack.ReleaseBlindCookie, Yellow)
        {
            trait = ESpellTrait.Unblindable,
            funcs = [Is(1)],
            actionFunc = cast =>
                SAction.SpellAllow(
                    cast.from,
                    SELECT,
                    ESpellSelectFilter.None,
                    SpellBookCharacter.Instance?.Denied.Count() ?? 0
                ),
        },
        FreeCastSnack("RedSpellCookie_spell", ESnack.RedSpellCookie, ESpellSelectFilter.Red),
        FreeCastSnack("BlueSpellCookie_spell", ESnack.BlueSpellCookie, ESpellSelectFilter.Blue),
        FreeCastSnack(
            "YellowSpellCookie_spell",
            ESnack.YellowSpellCookie,
            ESpellSelectFilter.Yellow
        ),
        FreeCastSnack(
            "PurpleSpellCookie_spell",
            ESnack.PurpleSpellCookie,
            ESpellSelectFilter.Passive
        ),
        new("RainbowSpellCookie_spell", ESnack.RainbowSpellCookie, Yellow)
        {
            funcs = [Is(2)],
            actionFunc = cast =>
                SAction.SpellUse(cast.from, RANDOM, ESpellSelectFilter.None, cast.Func(0)),
        },
    ];

    /// <summary>A snack spell that gives its targets a buff.</summary>
    static SSpellInfo BuffSnack(
        string name,
        ESnack snack,
        ESpellType type,
        EBuff buff,
        int value
    ) =>
        new(name, snack, type)
        {
            buffs = [buff],
            funcs = [Is(value)],
            actionFunc = cast => cast.TargetBuff(0, cast.Func(0)),
        };

    /// <summary>A snack spell that casts a chosen spell of one colour for free.</summary>
    static SSpellInfo FreeCastSnack(string name, ESnack snack, ESpellSelectFilter colour) =>
        new(name, snack, Yellow)
        {
            funcs = [Is(1)],
            actionFunc = cast => SAction.SpellUse(cast.from, SELECT, colour, cast.Func(0)),
        };

    /// <summary>
    /// The snack's first parameter, which also applies when the snack is eaten outside a fight.
    /// </summary>
    static int NumberOfSnack(SSpellParams cast) =>
        Snack.SnackInfos[(int)cast.info.SnackId].paramNumber![0];
}
