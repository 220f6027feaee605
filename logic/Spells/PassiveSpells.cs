using static MorvellanLogic.EDropType;
using static MorvellanLogic.SSpellInfo;
using Tag = MorvellanLogic.ESpellTag;

namespace MorvellanLogic;

static class PassiveSpells
{
    public static readonly SSpellInfo[] All =
    [
        new(EBuff.Hammock, 8, "py")
        {
            startingPool = true,
            tags = new() { [Tag.Health] = 2, [Tag.Passive] = 1 },
            reinforced = new() { funcs = [Is(10)] },
        },
        new(EBuff.RedCandy, 1, "pr")
        {
            tags = new() { [Tag.IgnoreShield] = 5, [Tag.Passive] = 1 },
        },
        new(EBuff.BlueCandy, 1, "pb")
        {
            tags = new() { [Tag.Armor] = 5, [Tag.Passive] = 1 },
        },
        new(EBuff.YellowCandy, 0, "py")
        {
            startingPool = true,
            tags = new() { [Tag.Health] = 2, [Tag.Passive] = 1 },
        },
        new(EBuff.RecyclingBin, 0, "py")
        {
            tags = new() { [Tag.Draw] = 1, [Tag.Passive] = 1 },
        },
        new(EBuff.FairyOfLight, 1, "py")
        {
            startingPool = true,
            tags = new() { [Tag.Concentration] = 3, [Tag.Passive] = 1 },
        },
        new(EBuff.RedSpiral, 0, "pr")
        {
            startingPool = true,
            tags = new() { [Tag.Passive] = 1 },
        },
        new(EBuff.BlueSpiral, 0, "pb")
        {
            startingPool = true,
            tags = new() { [Tag.Armor] = 5, [Tag.Passive] = 1 },
        },
        new(EBuff.YellowSpiral, 0, "py")
        {
            tags = new() { [Tag.Concentration] = 3, [Tag.Passive] = 1 },
        },
        new(EBuff.Finale, 1, "pr")
        {
            startingPool = true,
            tags = new() { [Tag.Passive] = 1 },
        },
        new(EBuff.Transition, 1, "py")
        {
            tags = new() { [Tag.Extinction] = 5, [Tag.Passive] = 1 },
        },
        new(EBuff.Ruby, 1, "pr")
        {
            startingPool = true,
            tags = new() { [Tag.Extinction] = 5, [Tag.Passive] = 1 },
        },
        new(EBuff.Sapphire, 0, "pb")
        {
            startingPool = true,
            tags = new() { [Tag.Shield] = 5, [Tag.Passive] = 1 },
        },
        new(EBuff.TeddyKeyring, 1, "py")
        {
            startingPool = true,
            tags = new() { [Tag.Concentration] = 3, [Tag.Passive] = 1 },
        },
        new(EBuff.GoldenHandle, 1, "ppr")
        {
            dropType = Top,
            tags = new() { [Tag.Passive] = 1 },
            reinforced = new("pr"),
        },
        new(EBuff.Lamp, 1, "py")
        {
            dropType = Mid,
            tags = new() { [Tag.Concentration] = 3, [Tag.Passive] = 1 },
        },
        new(EBuff.AttackPattern, 0, "pr")
        {
            startingPool = true,
            tags = new() { [Tag.FirePower] = 4, [Tag.Passive] = 1 },
        },
        new(EBuff.DefensePattern, 0, "pb")
        {
            startingPool = true,
            tags = new() { [Tag.WaterPower] = 5, [Tag.Passive] = 1 },
        },
        new(EBuff.BuffPattern, 0, "py")
        {
            dropType = Top,
            tags = new() { [Tag.Passive] = 1 },
            reinforced = new("ppy"),
        },
        new(EBuff.Lightshift, 1, "py")
        {
            tags = new()
            {
                [Tag.Concentration] = 3,
                [Tag.Health] = 2,
                [Tag.Passive] = 1,
            },
        },
        new(EBuff.ToyHammer, 1, "py")
        {
            dropType = Mid,
            tags = new() { [Tag.Cooltime] = 5, [Tag.Passive] = 1 },
        },
        new(EBuff.ExtraPocket, 1, "py")
        {
            dropType = Deprecated,
            tags = new() { [Tag.Draw] = 1, [Tag.Passive] = 1 },
        },
        new(EBuff.WristStrap, 0, "pr")
        {
            startingPool = true,
            tags = new() { [Tag.FirePower] = 4, [Tag.Passive] = 1 },
        },
        new(EBuff.SoulHook, 1, "py")
        {
            startingPool = true,
            tags = new() { [Tag.Berserker] = 5, [Tag.Passive] = 1 },
        },
        new(EBuff.YellowProtectiveFilm, 1, "py")
        {
            tags = new() { [Tag.Concentration] = 3, [Tag.Passive] = 1 },
        },
        new(EBuff.TridentOfEvilSprits, 1, "ppy")
        {
            dropType = Top,
            tags = new()
            {
                [Tag.Ignite] = 5,
                [Tag.Concentration] = 3,
                [Tag.Passive] = 1,
            },
            reinforced = new("py"),
        },
        new(EBuff.Pulley, 1, "pb")
        {
            dropType = Mid,
            tags = new() { [Tag.Draw] = 1, [Tag.Passive] = 1 },
        },
        new(EBuff.EyePatch, 1, "pr")
        {
            dropType = Mid,
            tags = new() { [Tag.Passive] = 1 },
        },
        new(EBuff.Prism, 0, "ppr")
        {
            dropType = Top,
            tags = new() { [Tag.Passive] = 1 },
            reinforced = new("pr"),
        },
        new(EBuff.IceThronPassiveA, 1, "pb")
        {
            tags = new() { [Tag.IceThron] = 5, [Tag.Passive] = 1 },
        },
        new(EBuff.IceThronPassiveB, 1, "pb")
        {
            startingPool = true,
            tags = new() { [Tag.IceThron] = 5, [Tag.Passive] = 1 },
        },
        new(EBuff.CoolTimePassiveA, 0, "py")
        {
            startingPool = true,
            tags = new() { [Tag.Cooltime] = 5, [Tag.Passive] = 1 },
        },
        new(EBuff.CoolTimePassiveB, 1, "py")
        {
            tags = new() { [Tag.Cooltime] = 5, [Tag.Passive] = 1 },
        },
        new(EBuff.ShieldIgnorePassiveA, 3, "prr")
        {
            dropType = Top,
            tags = new() { [Tag.IgnoreShield] = 5, [Tag.Passive] = 1 },
            reinforced = new("pr") { funcs = [Is(5)] },
        },
        new(EBuff.ShieldIgnorePassiveB, 0, "pr")
        {
            dropType = Mid,
            tags = new()
            {
                [Tag.IgnoreShield] = 5,
                [Tag.FirePower] = 4,
                [Tag.Passive] = 1,
            },
        },
        new(EBuff.ScaldPassiveA, 1, "pr")
        {
            dropType = Mid,
            startingPool = true,
            tags = new() { [Tag.Scald] = 5, [Tag.Passive] = 1 },
        },
        new(EBuff.ScaldPassiveB, 1, "pr")
        {
            startingPool = true,
            tags = new() { [Tag.Scald] = 5, [Tag.Passive] = 1 },
        },
        new(EBuff.ScaldPassiveC, 1, "ppr")
        {
            dropType = Top,
            tags = new() { [Tag.Scald] = 5, [Tag.Passive] = 1 },
            reinforced = new("pr"),
        },
        new(EBuff.GoldPassiveA, 1, "p")
        {
            tags = new()
            {
                [Tag.Gold] = 5,
                [Tag.Draw] = 5,
                [Tag.Passive] = 1,
            },
        },
        new(EBuff.FirePowerPassiveA, 1, "ppr")
        {
            dropType = Top,
            tags = new() { [Tag.FirePower] = 4, [Tag.Passive] = 1 },
            reinforced = new("pr"),
        },
        new(EBuff.IcePowerPassiveA, 1, "ppb")
        {
            dropType = Top,
            tags = new() { [Tag.WaterPower] = 5, [Tag.Passive] = 1 },
            reinforced = new("pb"),
        },
        new(EBuff.ExtinctionPassiveA, 2, "ppp")
        {
            dropType = Top,
            tags = new() { [Tag.Extinction] = 5, [Tag.Passive] = 1 },
            reinforced = new("pp") { funcs = [Is(3)] },
        },
        new(EBuff.BerserkerPassiveA, 1, "pr")
        {
            dropType = Mid,
            startingPool = true,
            tags = new() { [Tag.Berserker] = 5, [Tag.Passive] = 1 },
        },
        new(EBuff.InattentivePassiveA, 1, "py") { tags = new() { [Tag.Inattentive] = 5 } },
        new(EBuff.WaterExtraction, 1, "pb")
        {
            startingPool = true,
            tags = new() { [Tag.Shield] = 5 },
        },
        new(EBuff.MoneySeizure, 3, "pp")
        {
            startingPool = true,
            tags = new() { [Tag.Gold] = 5 },
        },
        new(EBuff.RoarOfLife, 1, "pr")
        {
            dropType = Mid,
            startingPool = true,
            tags = new() { [Tag.Health] = 2 },
        },
        new(EBuff.FrictionShock, 0, "pr")
        {
            dropType = Mid,
            tags = new() { [Tag.Ignite] = 5, [Tag.Passive] = 1 },
        },
        new(EBuff.RisingPurpleTube, 1, "pr")
        {
            dropType = Mid,
            tags = new() { [Tag.Passive] = 2 },
        },
        new(EBuff.HarmonyOfPower, 1, "pr")
        {
            dropType = Mid,
            tags = new()
            {
                [Tag.FirePower] = 1,
                [Tag.WaterPower] = 1,
                [Tag.Concentration] = 2,
                [Tag.Passive] = 1,
            },
        },
        new(EBuff.DrivingForce, 4, "pr")
        {
            dropType = Mid,
            tags = new() { [Tag.FirePower] = 4, [Tag.Passive] = 1 },
            reinforced = new() { funcs = [Is(8)] },
        },
        new(EBuff.ProtectionOfLife, 1, "pb")
        {
            dropType = Mid,
            tags = new() { [Tag.Shield] = 3, [Tag.Health] = 2 },
        },
        new(EBuff.AtmosphericHeating, 1, "pprrr")
        {
            dropType = Top,
            tags = new() { [Tag.FirePower] = 2, [Tag.Passive] = 3 },
            funcDic = new() { ["Damage"] = Is(1) },
            actionFunc = GainForLife,
            reinforced = new("prr"),
        },
        new(EBuff.AtmosphericCooling, 1, "ppbbb")
        {
            dropType = Top,
            tags = new() { [Tag.WaterPower] = 2, [Tag.Passive] = 3 },
            funcDic = new() { ["Damage"] = Is(1) },
            actionFunc = GainForLife,
            reinforced = new("pbb"),
        },
    ];

    /// <summary>costs the caster maximum health</summary>
    static SAction GainForLife(SSpellParams cast) =>
        [SAction.HealMax(cast.from, -cast.Func("Damage"), cast.Self), cast.SelfBuff(0, 1)];
}
