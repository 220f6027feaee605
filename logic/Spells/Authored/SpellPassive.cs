namespace MorvellanLogic;

/// <summary>A hook of an authored spell: the actions that run on an event in a fight.</summary>
public sealed class SpellPassive
{
    public enum EType
    {
        Time,
        SpellActivate,
        SpellUse,
        ElementUse,
        ElementDraw,
        ElementDrop,
        AfterAttack,
        AfterShield,
        AfterHeal,
        AfterBuff,
        AfterSummon,
        AfterCooling,
        AfterDestried,
        DeathDoor,
        Death,
    }

    public float Timing;
    public SpellAction[]? Actions;
}
