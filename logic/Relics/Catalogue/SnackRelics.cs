/*
 * Declares snack relics as plain data: both entries carry numbers and the isSnackRelic flag but no
 * hook, so neither acts in a fight from here.
 */
using static MorvellanLogic.RelicId;
using static MorvellanLogic.SRelic;

namespace MorvellanLogic;

/// <summary>The relics that carry the lasting effects of snacks eaten on the map.</summary>
static class SnackRelics
{
    /// <summary>
    /// MoveRange is worked out from the counter when asked for: a value of 2 gives 3, and 0 still
    /// gives 1.
    /// </summary>
    public static readonly SRelic[] All =
    [
        new(BlackProtectiveMeringue, EDropType.Special)
        {
            showType = EShowType.Always,
            Tags = [],
            funcs = [Own],
            isSnackRelic = true,
        },
        new(JumpingMarshmallow, EDropType.Special)
        {
            showType = EShowType.Always,
            Tags = [],
            funcs = [Own],
            funcDic = new() { ["MoveRange"] = snack => snack.value + 1 },
            isSnackRelic = true,
        },
    ];
}
