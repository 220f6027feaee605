namespace MorvellanLogic;

/// What the run can still find.
public static class PoolManager
{
    /// the spells that effects may create
    public static IEnumerable<string> CreatableSpells => SpellManager.DrawableSpells;
}
