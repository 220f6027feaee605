namespace MorvellanLogic;

/// What a monster is and does, as it was written.
public sealed class Monster
{
    public readonly record struct ActivatedBuff(EBuff Buff, int Amount);

    public string MonsterKey = "";
    public EEnemyType Type;
    public ActivatedBuff[] PassiveBuffs = [];
}

public sealed class MonsterSubAction
{
    public enum EType
    {
        None,
        Attack,
        Shield,
        Buff,
        Debuff,
        Heal,
        Summon,
        GrayElement,
        SpellDeny,
        DropAll,
        Steal,
    }
}
