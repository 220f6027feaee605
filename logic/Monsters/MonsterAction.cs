using System.Text.Json.Serialization;

namespace MorvellanLogic;

/// <summary>One thing that a monster may do in its turn.</summary>
public sealed class MonsterAction
{
    public enum ESubActionsType
    {
        All,

        /// <summary>one of them, drawn when the action is planned</summary>
        Random,
    }

    /// <summary>its number within the phase</summary>
    public int ActionId = -1;

    /// <summary>comparisons that must all hold for it to be planned</summary>
    public string[] Conditions = [];

    /// <summary>the phase that it ends with, or -1</summary>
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

/// <summary>An effect of an action, or a group of them.</summary>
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

    /// <summary>whom of its own camp it concerns</summary>
    public enum ETarget
    {
        Self,
        All,
        Others,

        /// <summary>one of the others</summary>
        Another,

        /// <summary>the one who has lost most health</summary>
        MostHPLost,
    }

    public EType SubActionType;
    public ETarget Target;
    public EBuff Buff;

    /// <summary>whom it may summon</summary>
    public string[]? SummonMonsterKeys;

    /// <summary>one number, or from the first up to but without the second</summary>
    public int[] Amount = [1];
    public int RepeatCount = 1;

    /// <summary>announces its buff as a great one</summary>
    public bool isStrongBuffIcon;

    /// <summary>Of a group only these count.</summary>
    public MonsterSubAction[]? SubActions;
}
