/*
 * Defines the normal-level purple cards and joins the purple cards of all three levels in All. An
 * entry starts from an EBuff where a blue card has a name, followed by a number and a cost, and
 * adds only tags and pool settings. No entry here has an actionFunc, so this list decides which
 * buff a card stands for, how strong it is and what it costs, while the behaviour of the buff
 * itself is not set here.
 */
using static MorvellanLogic.EDropType;
using static MorvellanLogic.SSpellInfo;
using Tag = MorvellanLogic.ESpellTag;

namespace MorvellanLogic;

/// <summary>The purple (passive) spells, one file for each <see cref="ESpellLevel"/>.</summary>
public static partial class PurpleSpells
{
    /// <summary>
    /// Joins the three levels into a new array on each read, so changes to the result do not reach
    /// the fields. Reading them on demand also avoids depending on the order in which the static
    /// fields of a partial class are initialized, which C# leaves open across its declarations. A
    /// card that is in none of the three arrays is missing from All.
    /// </summary>
    public static SSpellInfo[] All => [.. Normal, .. Rare, .. Boss];

    /// <summary>
    /// Hammock is the only entry with a reinforced block. ExtraPocket is the only one that sets a
    /// dropType, and although that is Deprecated, the card is still part of this array and of All,
    /// so code that goes through All has to check dropType to leave it out. Cards without
    /// startingPool keep that member's default. Tags carry a number each, and a card may have
    /// several, as Lightshift does with Concentration 3, Health 2 and Passive 1.
    /// </summary>
    public static readonly SSpellInfo[] Normal =
    [
        new(EBuff.Hammock, 8, "py")
        {
            // The 8 in the constructor is the base number, and reinforcing replaces it with 10
            // through funcs. The cost stays "py", since new() is given no other.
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
        new(EBuff.Lightshift, 1, "py")
        {
            tags = new()
            {
                [Tag.Concentration] = 3,
                [Tag.Health] = 2,
                [Tag.Passive] = 1,
            },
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
        new(EBuff.ScaldPassiveB, 1, "pr")
        {
            startingPool = true,
            tags = new() { [Tag.Scald] = 5, [Tag.Passive] = 1 },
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
    ];
}
