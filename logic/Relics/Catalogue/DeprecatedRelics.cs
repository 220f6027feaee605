/*
 * Supplies the relics of the tier Deprecated as one static array, for the most part names with
 * tags and numbers. MagicHand is the one entry with a handler, which runs after an attack and
 * offers a Passive spell to use.
 */
using static MorvellanLogic.EDropType;
using static MorvellanLogic.ESpellSelectType;
using static MorvellanLogic.SRelic;
using Tag = MorvellanLogic.ESpellTag;

namespace MorvellanLogic;

/// <summary>
/// Relics that no longer drop. They keep their entries because saves hold relics by number.
/// </summary>
static class DeprecatedRelics
{
    /// <summary>
    /// MagicHand needs three things at once: the owner struck, the target is below 1 health, and
    /// someone else in the target's camp is above 0. Felling the last enemy therefore gives
    /// nothing, and a target without a camp compares null with true and fails too.
    /// </summary>
    public static readonly SRelic[] All =
    [
        new("BasicStatsHealth", Deprecated)
        {
            // The number comes from Own, a function that is handed the relic, where the other
            // entries fix theirs with Is.
            showType = EShowType.Always,
            Tags = [],
            funcs = [Own],
        },
        new("BlueElementBowl", Deprecated) { tags = null },
        new("CanvasBelt", Deprecated) { Tags = [Tag.Draw, Tag.Passive], funcs = [Is(2)] },
        new("LeatherBelt", Deprecated) { Tags = [Tag.Draw, Tag.Passive], funcs = [Is(5)] },
        new("MagicHand", Deprecated)
        {
            funcs = [Is(1)],
            actionUnit = new()
            {
                onAfterAttackAction = (relic, owner, hit) =>
                    hit.Attacker == owner
                    && hit.Target.Health < 1
                    && hit.Target.Camp?.Characters.Any(other => other.Health > 0) == true
                        ? SAction.SpellUse(owner, SELECT, ESpellSelectFilter.Passive, relic.Func(0))
                        : [],
            },
        },
        new("PortableChair", Deprecated) { Tags = [], funcs = [Is(2)] },
        new("PurpleConverter", Deprecated) { Tags = [Tag.Passive, Tag.Draw] },
        new("PurpleHand", Deprecated) { Tags = [Tag.Passive] },
        new("RedElementBowl", Deprecated) { tags = null },
        new("StarlightPurplePocket", Deprecated) { Tags = [Tag.Passive, Tag.Draw] },
        new("YellowElementBowl", Deprecated) { tags = null },
    ];
}
