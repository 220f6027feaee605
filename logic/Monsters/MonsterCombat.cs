using System.Text.Json.Serialization;

namespace MorvellanLogic;

/// <summary>A monster's part of one fight: its state and what it has planned.</summary>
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

    /// <summary>by which part of them its numbers grow</summary>
    public float SumAmplificationRate;
    public List<ReservedAction> ReservedActions = [];

    /// <summary>the actions of the phase that are still to come before all come again</summary>
    public List<int> RemainActionIds = [];
    public List<MonsterActionCombat> SampledActions = [];

    /// <summary>its place in the camp, and where and how big it is drawn there</summary>
    public int Position;
    public float[] TileOffset = [0, 0];
    public float[] PositionOffset = [0, 0];
    public float MonsterSize = 1;

    /// <summary>the place of the monster that has summoned it, or -1</summary>
    public int SummonerPosition = -1;

    /// <summary>one that a save fills</summary>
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
        if (Monster?.Health.ElementAtOrDefault(newPhase) is > 0 and var health)
            HealthMax = (int)MathF.Floor((SumAmplificationRate + 1) * health);
    }

    public List<MonsterActionCombat> GetSampledActions() => SampledActions;

    /// <summary>plans the next turn</summary>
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
                    // Drawn after the numbers of the action.
                    HiddenIcon = HidesIntention(),
                }
            );
        }
    }

    /// <summary>
    /// Takes the next action that is possible now. Those passed over wait until all come again.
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
    /// Lets all actions of the phase come again. False when none of them is possible.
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
    /// the order that the stage has set for this phase, while its next action is still to come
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
        bool first = Player.HasOption(EOption.PokerFace_Lv1),
            second = Player.HasOption(EOption.PokerFace_Lv2);
        int percent = (first ? 19 : 0) + (second ? 95 : 0);
        return percent > 0 && Player.Random("포커페이스") < percent / 100f;
    }
}

/// <summary>An order of actions that a stage sets for one phase of a monster.</summary>
public sealed record ReservedAction
{
    public int Phase;
    public List<int> ActionIds = [];

    public ReservedAction Duplicate() => this with { ActionIds = [.. ActionIds] };
}
