using System.Text.Json.Serialization;

namespace MorvellanLogic;

/// One thing that a monster may do in its turn.
public sealed class MonsterAction
{
    public enum ESubActionsType
    {
        All,

        /// one of them, drawn when the action is planned
        Random,
    }

    /// its number within the phase
    public int ActionId = -1;

    /// comparisons that must all hold for it to be planned
    public string[] Conditions = [];

    /// the phase that it ends with, or -1
    public int ChangePhaseTo = -1;
    public ESubActionsType SubActionsType;
    public MonsterSubAction[] SubActions = [];

    [JsonIgnore]
    public ConditionEquation[] ContidionFuncs = [];

    public bool IsPossible(CharacterEnemy actor)
    {
        foreach (var condition in ContidionFuncs)
            if (!condition.CheckCondition(actor))
                return false;
        return true;
    }

    public bool InitAndValidation(string callstack)
    {
        bool isValid = true;
        if (ActionId < 0)
            Fail("'ActionId' is missing!");
        ContidionFuncs = Array.ConvertAll(Conditions, text => new ConditionEquation(text));
        for (int i = 0; i < Conditions.Length; i++)
            if (ContidionFuncs[i].GetErrorMsg() is { } error)
                Fail($"This condition string is not a valid string ({Conditions[i]}:{error})!");
        return isValid;

        void Fail(string fault)
        {
            isValid = false;
            MorvellanCoreUtil.LogError(
                $"Error from MonsterAction ('ActionId: {ActionId} - {callstack}'): {fault}"
            );
        }
    }
}

/// An effect of an action, or a group of them.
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

    /// whom of its own camp it concerns
    public enum ETarget
    {
        Self,
        All,
        Others,

        /// one of the others
        Another,

        /// the one who has lost most health
        MostHPLost,
    }

    public EType SubActionType;
    public ETarget Target;
    public EBuff Buff;

    /// whom it may summon
    public string[]? SummonMonsterKeys;

    /// one number, or from the first up to but without the second
    public int[] Amount = [1];
    public int RepeatCount = 1;

    /// announces its buff as a great one
    public bool isStrongBuffIcon;

    /// Of a group only these count.
    public MonsterSubAction[]? SubActions;
}
