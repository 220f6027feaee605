using static MorvellanLogic.EDamageType;
using static MorvellanLogic.EDropType;
using static MorvellanLogic.ESpellType;
using static MorvellanLogic.ETarget;
using static MorvellanLogic.SSpellInfo;
using Tag = MorvellanLogic.ESpellTag;

namespace MorvellanLogic;

static class LaterSpells
{
    public static readonly SSpellInfo[] All =
    [
        new("DefaultScaldAttack", Red, "rrb", 2)
        {
            dropType = Start,
            max = 1,
            tags = new() { [Tag.IgnoreShield] = 5 },
            buffs = [EBuff.Wounded],
            funcs = [Is(1), Is(4)],
            actionFunc = cast => [cast.Attack(cast.Func(0)), cast.TargetBuff(0, cast.Func(1))],
            reinforced = new("rb") { funcs = [Is(1), Is(6)] },
        },
    ];
}
