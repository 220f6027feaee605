/*
 * Describes authored fights as they are read from JSON and checks them. StageManager.Parse
 * deserializes a StageArray and calls its IsValid, which descends through StageGroup and Stage to
 * StageMonster, each level logging its own errors. The check also writes: a group replaces its
 * stages with those that passed, so later lookups see only what it left. StageRuntime then turns a
 * stage's enemies into those of a visit and tests its goals with StageGoal.IsReached.
 */
using System.Text.Json.Serialization;

namespace MorvellanLogic;

/// <summary>The kind of fight, which also selects the stage file.</summary>
public enum EStageType
{
    /// <summary>
    /// The default value. StageManager has no stages for it, so a StageRuntime left at it finds
    /// neither a stage nor goals.
    /// </summary>
    None,
    Journey,
    JourneyElite,
    JourneyBoss,
    Prologue,
}

/// <summary>A file of stages.</summary>
public sealed class StageArray
{
    [JsonConverter(typeof(EntriesConverter<StageGroup>))]
    public StageGroup[] StageGroups = [];

    /// <summary>Logs every error and removes the invalid groups and stages.</summary>
    public bool IsValid(bool isPrologue)
    {
        if (StageGroups.Length == 0)
        {
            MorvellanCoreUtil.LogError($"Error : '{nameof(StageGroups)}' is missing!");
            return false;
        }
        bool isValid = true;
        // The group's own check comes first, and only a group that passes it is tested for a
        // shared id. The count includes the group itself, so more than 1 means a duplicate: ids 1,
        // 2, 2 log two errors and make the result false.
        foreach (var group in StageGroups)
            if (
                group.IsValid(isPrologue)
                && StageGroups.Count(other => other.StageGroupId == group.StageGroupId) > 1
            )
            {
                MorvellanCoreUtil.LogError(
                    $"Same stage group id('{group.StageGroupId}') is detected"
                );
                isValid = false;
            }
        return isValid;
    }
}

public sealed class StageGroup
{
    /// <summary>
    /// Stays at -1 if the JSON gives no id, which the check reports as missing. 0 is a valid id.
    /// </summary>
    public int StageGroupId = -1;

    [JsonConverter(typeof(EntriesConverter<Stage>))]
    public Stage[] Stages = [];

    public bool IsValid(bool isPrologue)
    {
        // The operator &= evaluates its right side even after a failure, so one pass reports every
        // problem of the group.
        bool isValid = Has(StageGroupId >= 0, nameof(StageGroupId));
        isValid &= Has(Stages.Length > 0, nameof(Stages));
        // The first stage with an id is kept; later ones with that id are dropped, as are stages
        // that fail their own check. Ids 1, 2, 2 leave 1 and 2, and because two are fewer than the
        // three authored, the group counts as invalid.
        var sound = new List<Stage>();
        foreach (var stage in Stages)
            if (!stage.IsValid(isPrologue))
                MorvellanCoreUtil.LogError($"Error from StageGroup('{StageGroupId}')");
            else if (sound.Exists(other => other.StageId == stage.StageId))
                MorvellanCoreUtil.LogError(
                    $"Same stage id('{stage.StageId}') is detected in StageGruop('{StageGroupId}')"
                );
            else
                sound.Add(stage);
        isValid &= sound.Count == Stages.Length;
        Stages = [.. sound];
        return isValid;
    }

    bool Has(bool condition, string key)
    {
        if (!condition)
            MorvellanCoreUtil.LogError(
                $"Error from StageGroup('{StageGroupId}') : '{key}' is missing!"
            );
        return condition;
    }
}

/// <summary>An authored fight. The fields used only by the prologue come first.</summary>
public sealed class Stage
{
    /// <summary>The valid names of forced draws.</summary>
    static readonly string[] elementKeywords =
    [
        "R",
        "B",
        "Y",
        "P",
        "G",
        "X",
        "E",
        "ER",
        "EB",
        "EY",
        "EP",
    ];

    /// <summary>
    /// StageRuntime.AchievedGoals stores indices into this array, so reordering the goals changes
    /// what a recorded index means.
    /// </summary>
    public StageGoal[] StageGoals = [];

    /// <summary>A positive seed fixes the run's random numbers.</summary>
    public int Seed;
    public Rnd[] OverrideRnds = [];

    /// <summary>Health and maximum health.</summary>
    public int[] PlayerHP = [];
    public string[] SpellIds = [];
    public string[] RelicIds = [];
    public int NumOfEther;
    public int[] DifficultyOptionIds = [];

    public int StageId = -1;
    public string BGM = "Battle";
    public string[] ForceDrawElements = [];
    public StageMonster[] Enemies = [];

    /// <summary>Marks a placeholder stage.</summary>
    public bool IsDummyStage;

    public bool IsValid(bool isPrologue)
    {
        // A placeholder needs only an id of 0 or more and passes without enemies. A stage without
        // an id also ends here, with that single error and no further checks.
        if (IsDummyStage || StageId < 0)
            return Has(StageId >= 0, nameof(StageId));
        bool isValid = true;
        if (isPrologue)
        {
            isValid &= Has(StageGoals.Length > 0, nameof(StageGoals));
            isValid &= Has(PlayerHP.Length == 2, nameof(PlayerHP));
            isValid &= Has(SpellIds.Length > 0, nameof(SpellIds));
        }
        isValid &= Has(Enemies.Length > 0, nameof(Enemies));
        // The monster has already logged what it lacks. This adds the stage's id, and the group
        // then adds its own, so the three messages together locate the entry.
        foreach (var enemy in Enemies)
            if (!enemy.IsValid())
                isValid = Fail($"Error from Stage('{StageId}')");
        foreach (string keyword in ForceDrawElements)
            if (!elementKeywords.Contains(keyword))
                isValid = Fail(
                    $"Error from Stage('{StageId}') : Invalid Element Keyward ('{keyword}')"
                );
        return isValid;
    }

    /// <summary>
    /// Fail runs only if the condition is false, so a key that is present logs nothing.
    /// </summary>
    bool Has(bool condition, string key) =>
        condition || Fail($"Error from Stage('{StageId}') : '{key}' is missing!");

    static bool Fail(string message)
    {
        MorvellanCoreUtil.LogError(message);
        return false;
    }
}

/// <summary>What earns a star in a prologue stage.</summary>
public sealed class StageGoal
{
    public enum EType
    {
        CombatWin,
        WinWithoutLosingHealth,
        UseSpellRed,
        UseSpellBlue,
        UseSpellYellow,
        UseSpellPurple,
        UseWound,
        UseFlame,
        UseEther,
        WinWithNOrMoreRemainingHP,
        WinWithinNTurn,
    }

    public EType GoalId;
    public int Amount;

    /// <summary>
    /// Two goal types compare the amount with the authored one, both inclusively; the others are
    /// reached by the type alone. With an Amount of 5, WinWithinNTurn accepts 5 turns but not 6,
    /// while WinWithNOrMoreRemainingHP accepts 5 health but not 4.
    /// </summary>
    public bool IsReached(EType type, int amount) =>
        type == GoalId
        && type switch
        {
            EType.WinWithNOrMoreRemainingHP => amount >= Amount,
            EType.WinWithinNTurn => amount <= Amount,
            _ => true,
        };
}

public sealed class StageMonster
{
    public string MonsterKey = "";

    /// <summary>The monster's slot in the camp.</summary>
    public int Position;

    /// <summary>
    /// The drawing scale. The offsets move the monster and its tile from the slot's centre.
    /// </summary>
    public float MonsterSize = 1;
    public float[] PositionOffset = [0, 0];
    public float[] TileOffset = [0, 0];

    /// <summary>Health and maximum health. Values below 1 keep the monster's own.</summary>
    public int[] MonsterHP = [-1, -1];
    /// <summary>
    /// StageRuntime adds this to the rate that the monster already has instead of replacing it.
    /// </summary>
    public float SumAmplificationRate;

    /// <summary>The actions that the monster takes first.</summary>
    public ReservedAction[] ForceActions = [];

    /// <summary>
    /// The single &amp; runs all four checks even after one fails, so each missing key is logged.
    /// StageRuntime reads MonsterHP by the indices 0 and 1 and relies on the length tested here.
    /// </summary>
    public bool IsValid() =>
        Has(MonsterKey.Length > 0, nameof(MonsterKey))
        & Has(MonsterHP.Length == 2, nameof(MonsterHP))
        & Has(PositionOffset.Length == 2, nameof(PositionOffset))
        & Has(TileOffset.Length == 2, nameof(TileOffset));

    bool Has(bool condition, string key)
    {
        if (!condition)
            MorvellanCoreUtil.LogError(
                $"Error from StageMonster('{MonsterKey}') : '{key}' is missing!"
            );
        return condition;
    }
}
