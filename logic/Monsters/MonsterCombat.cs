using System.Text.Json.Serialization;

namespace MorvellanLogic;

/// <summary>A monster's saved state in one fight, including its planned actions.</summary>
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

    /// <summary>The fraction by which difficulty raises the monster's health and amounts.</summary>
    public float SumAmplificationRate;
    public List<ReservedAction> ReservedActions = [];

    /// <summary>The actions left in the current cycle through the phase's actions.</summary>
    public List<int> RemainActionIds = [];
    public List<MonsterActionCombat> SampledActions = [];

    /// <summary>The monster's position in the camp.</summary>
    public int Position;
    public float[] TileOffset = [0, 0];
    public float[] PositionOffset = [0, 0];
    public float MonsterSize = 1;

    /// <summary>The summoner's position, or -1.</summary>
    public int SummonerPosition = -1;

    /// <summary>Used by deserialization.</summary>
    public MonsterCombat() { }

    public MonsterCombat(Monster? monster)
    {
        if (monster == null)
        {
            MorvellanCoreUtil.LogError("Invalid monster");
            return;
        }
        Monster = monster;
        MonsterKey = monster.MonsterKey;
        SumAmplificationRate = DifficultyManager.GetDifficultyRate(Player.GetBaseOption(), true);
        if (Player.HasOption(EOption.TheFirstCycle_Lv2))
            SumAmplificationRate++;
    }

    public void ChangePhaseTo(int newPhase)
    {
        Phase = newPhase;
        RemainActionIds = [];
        // With one health for all forms, the monster keeps what it has gained.
        bool isShared = HealthMax > 0 && Monster?.Health.Length == 1;
        if (!isShared && Monster?.Health.ElementAtOrDefault(newPhase) is > 0 and var health)
            HealthMax = (int)MathF.Floor((SumAmplificationRate + 1) * health);
    }

    public List<MonsterActionCombat> GetSampledActions() => SampledActions;

    /// <summary>A copy that can change its phase and plan without changing this record.</summary>
    public MonsterCombat Duplicate()
    {
        var copy = (MonsterCombat)MemberwiseClone();
        copy.ReservedActions = [.. ReservedActions.Select(order => order.Duplicate())];
        copy.RemainActionIds = [.. RemainActionIds];
        copy.SampledActions = [.. SampledActions];
        return copy;
    }

    /// <summary>Plans the actions of the next turn.</summary>
    public void ToNextAction(CharacterEnemy actor, int sampleCount)
    {
        SampledActions.Clear();
        if (Monster?.GetPhase(Phase) is not { Actions.Length: > 0 } phase)
            return;
        for (int i = 0; i < sampleCount; i++)
        {
            if (Choose(phase, actor) is not { } action)
            {
                MorvellanCoreUtil.LogWarning("We don't have a valid action to sample.");
                return;
            }
            SampledActions.Add(
                new(action, SumAmplificationRate)
                {
                    // This roll must come after the rolls for the action's amounts.
                    HiddenIcon = HidesIntention(),
                }
            );
        }
    }

    /// <summary>
    /// Takes the next action whose conditions hold. Skipped actions wait for the next cycle.
    /// </summary>
    MonsterAction? Choose(MonsterPhase phase, CharacterEnemy actor)
    {
        while (true)
        {
            if (RemainActionIds.Count == 0 && !StartCycle(phase, actor))
                return null;
            var order = Reserved();
            int id = (order ?? RemainActionIds)[0];
            RemainActionIds.Remove(id);
            if (phase.GetAction(id) is not { } action || !action.IsPossible(actor))
                continue;
            order?.RemoveAt(0);
            return action;
        }
    }

    /// <summary>
    /// Starts a new cycle through the phase's actions. Returns false if none of them is possible.
    /// </summary>
    bool StartCycle(MonsterPhase phase, CharacterEnemy actor)
    {
        bool isAnyPossible = false;
        foreach (var action in phase.Actions)
            RemainActionIds.Add(action.ActionId);
        if (phase.PatternType == MonsterPhase.EType.Random)
            Player.Shuffle(RemainActionIds, "셔플:몬스터 액션");
        foreach (int id in RemainActionIds)
            isAnyPossible |= phase.GetAction(id)!.IsPossible(actor);
        return isAnyPossible;
    }

    /// <summary>
    /// The stage's scripted order for this phase, or null if there is none or its next action is
    /// not left in the current cycle.
    /// </summary>
    List<int>? Reserved()
    {
        foreach (var order in ReservedActions)
            if (order.Phase == Phase && order.ActionIds is [var next, ..])
                return RemainActionIds.Contains(next) ? order.ActionIds : null;
        return null;
    }

    static bool HidesIntention()
    {
        int percent = Player.SumOptions(EOption.PokerFace_Lv1, 19, 95);
        return percent > 0 && Player.Random("포커페이스") < percent / 100f;
    }
}

/// <summary>The order of actions that a stage scripts for one phase of a monster.</summary>
public sealed record ReservedAction
{
    public int Phase;
    public List<int> ActionIds = [];

    public ReservedAction Duplicate() => this with { ActionIds = [.. ActionIds] };
}
