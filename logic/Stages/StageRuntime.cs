namespace MorvellanLogic;

/// <summary>One visit to a stage.</summary>
public sealed class StageRuntime
{
    public int StageGroupId = -1;
    public int StageId = -1;

    /// <summary>
    /// The type of the stage itself. <see cref="BattleType"/> is what the fight counts as.
    /// </summary>
    public EStageType StageType;
    public EStageType BattleType;
    public PlayerCombat? playerCombat;

    /// <summary>Indices into the stage's goals.</summary>
    public List<int> AchievedGoals = [];

    /// <summary>The remaining orbs that are drawn before any random ones.</summary>
    public List<string> ForceDrawElements = [];
    public List<MonsterCombat> Enemies = [];

    /// <summary>The index of each enemy in the stage's list.</summary>
    public List<int> EnemyIdxAtStage = [];
    public EMapTile tileType;
    public bool forceTutorial;
    public Dictionary<string, string> Flags = [];

    public static event Action? OnAchieved;

    Stage? Stage => StageManager.GetStage(StageType, StageGroupId, StageId);

    public static StageRuntime Init(
        EStageType type,
        int StageGroupId,
        int StageId,
        EMapTile tileType
    ) => Init(type, type, StageGroupId, StageId, tileType);

    /// <summary>
    /// Prepares a fight that counts as type on a stage of campType. An unknown stage gives an empty
    /// visit.
    /// </summary>
    public static StageRuntime Init(
        EStageType type,
        EStageType campType,
        int StageGroupId,
        int StageId,
        EMapTile tileType
    )
    {
        if (StageManager.GetStage(campType, StageGroupId, StageId) is not { } stage)
            return new();
        var visit = new StageRuntime
        {
            StageGroupId = StageGroupId,
            StageId = StageId,
            StageType = campType,
            BattleType = type,
            ForceDrawElements = [.. stage.ForceDrawElements],
            tileType = tileType,
        };
        foreach (var (place, monster) in stage.Enemies.Index())
            if (EnemyManager.GetMonsterCombat(monster.MonsterKey) is { } enemy)
            {
                Prepare(enemy, monster);
                visit.Enemies.Add(enemy);
                visit.EnemyIdxAtStage.Add(place);
            }
        visit.playerCombat = PlayerCombat.Init();
        return visit;
    }

    static void Prepare(MonsterCombat enemy, StageMonster monster)
    {
        (enemy.Health, enemy.HealthMax) = (monster.MonsterHP[0], monster.MonsterHP[1]);
        enemy.SumAmplificationRate += monster.SumAmplificationRate;
        foreach (var order in monster.ForceActions)
            enemy.ReservedActions.Add(order.Duplicate());
        enemy.Position = monster.Position;
        enemy.TileOffset = [.. monster.TileOffset];
        enemy.PositionOffset = [.. monster.PositionOffset];
        enemy.MonsterSize = monster.MonsterSize;
    }

    /// <summary>Marks the goals of this type that the amount fulfils.</summary>
    public void AchieveGoal(StageGoal.EType type, int amount)
    {
        foreach (var (place, goal) in (Stage?.StageGoals ?? []).Index())
            if (goal.IsReached(type, amount))
            {
                MorvellanCoreUtil.AddUnique(AchievedGoals, place);
                OnAchieved?.Invoke();
            }
    }

    public void AddAmplificationRate(float plusAmount)
    {
        foreach (var enemy in Enemies)
            enemy.SumAmplificationRate += plusAmount;
    }

    public IEnumerable<(StageMonster, MonsterCombat)> GetMonsters() =>
        Stage?.Enemies is { } monsters && Enemies.Count == EnemyIdxAtStage.Count
            ? EnemyIdxAtStage.Select(place => monsters[place]).Zip(Enemies)
            : [];
}
