namespace MorvellanLogic;

/// <summary>The actions that a monster takes in one phase.</summary>
public sealed class MonsterPhase
{
    /// <summary>The order in which a phase's actions are taken.</summary>
    public enum EType
    {
        Random,
        Sequential,
    }

    public int Phase = -1;
    public EType PatternType;
    public MonsterAction[] Actions = [];

    public MonsterAction? GetAction(int id)
    {
        foreach (var action in Actions)
            if (action.ActionId == id)
                return action;
        return null;
    }

    public bool InitAndValidation(string callstack)
    {
        bool isValid = true;
        string place = $"{Phase} Phase - {callstack}";
        if (Phase < 0)
            Fail("'Phase' is missing!");
        if (Actions.Length == 0)
            Fail("'Actions' is missing!");
        bool areActionsValid = true;
        foreach (var action in Actions)
            areActionsValid &= action.InitAndValidation(place);
        // Faults of the actions are logged, but don't count as faults of the phase.
        if (!areActionsValid)
            return Phase >= 0;
        for (int i = 0; i < Actions.Length; i++)
            if (
                Array.FindIndex(Actions, i + 1, other => other.ActionId == Actions[i].ActionId) >= 0
            )
                Fail($"Multiple action id '{Actions[i].ActionId}' is found!");
        return isValid;

        void Fail(string fault)
        {
            isValid = false;
            MorvellanCoreUtil.LogError($"Error from MonsterPhase ('{place}'): {fault}");
        }
    }
}
