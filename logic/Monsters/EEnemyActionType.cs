namespace MorvellanLogic;

/// <summary>The kinds of intention that a monster shows.</summary>
[Flags]
public enum EEnemyActionType
{
    Attack = 1,
    Shield = 2,
    Buff = 4,
    Debuff = 8,
    StrongBuff = 16,
    StrongDebuff = 32,
    Summon = 64,
    GreyElement = 128,
    SpellDeny = 256,
    DropAll = 512,
    Steal = 1024,
}
