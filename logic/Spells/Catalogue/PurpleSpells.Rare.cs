/*
 * Lists purple spells as plain data, so adding or tuning one means editing a table entry. An entry
 * pairs one EBuff with a number and a letter string, then sets the drop type and tag weights. No
 * entry has an actionFunc, so the table says which buff a spell stands for but not what that buff
 * does.
 */
using static MorvellanLogic.EDropType;
using static MorvellanLogic.SSpellInfo;
using Tag = MorvellanLogic.ESpellTag;

namespace MorvellanLogic;

public static partial class PurpleSpells
{
    /// <summary>
    /// Each EBuff appears once. DrivingForce is the one entry with a reinforced form, whose funcs
    /// give 8 against the 4 passed to its constructor. readonly fixes the array reference only; the
    /// elements can still be replaced by code that holds the array.
    /// </summary>
    public static readonly SSpellInfo[] Rare =
    [
        new(EBuff.Lamp, 1, "py")
        {
            // Being in Rare does not set the drop type, so each entry has to state Mid itself. The
            // tags use indexer syntax, where a tag written twice keeps the last weight instead of
            // throwing.
            dropType = Mid,
            tags = new() { [Tag.Concentration] = 3, [Tag.Passive] = 1 },
        },
        new(EBuff.ToyHammer, 1, "py")
        {
            dropType = Mid,
            tags = new() { [Tag.Cooltime] = 5, [Tag.Passive] = 1 },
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
        new(EBuff.BerserkerPassiveA, 1, "pr")
        {
            dropType = Mid,
            startingPool = true,
            tags = new() { [Tag.Berserker] = 5, [Tag.Passive] = 1 },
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
    ];
}
