namespace MorvellanLogic;

/// <summary>What an authored spell does when something happens in a fight.</summary>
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
