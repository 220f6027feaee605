using System.Text.Json.Serialization;

namespace MorvellanLogic;

/// A monster's part of one fight.
public sealed class MonsterCombat
{
    [JsonIgnore]
    public Monster? Monster;
    public string MonsterKey = "";
    public int Health,
        HealthMax,
        Shield,
        Phase;
    public List<(EBuff Buff, int Amount, int From)> Buffs = [];
    public float SumAmplificationRate;
    public List<MonsterActionCombat> SampledActions = [];
    public List<ReservedAction> ReservedActions = [];
    public int Position;
    public float[] TileOffset = [0, 0],
        PositionOffset = [0, 0];
    public float MonsterSize = 1;

    public void ChangePhaseTo(int newPhase) => Phase = newPhase;

    public void ToNextAction(CharacterEnemy actor, int sampleCount) { }
}

public sealed class MonsterActionCombat
{
    public bool HiddenIcon;

    public SAction[] AsActionStructArray(CharacterEnemy actor) => [];

    public EEnemyActionType GetIntention() => 0;

    public MonsterSubActionCombat? GetActionByType(MonsterSubAction.EType type) => null;
}

public sealed class MonsterSubActionCombat
{
    public SAction AsActionStruct(CharacterEnemy actor) => SAction.None();
}

/// A stage's orders for one phase of a monster.
public readonly record struct ReservedAction(int Phase, List<int> ActionIds)
{
    public ReservedAction Duplicate() => this with { ActionIds = [.. ActionIds] };
}
