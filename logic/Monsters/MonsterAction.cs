using System.Text.Json.Serialization;

namespace MorvellanLogic;

/// <summary>An action that a monster can take in its turn.</summary>
public sealed class MonsterAction
{
    public enum ESubActionsType
    {
        All,

        /// <summary>One sub-action, drawn when the action is planned.</summary>
        Random,
    }

    /// <summary>Identifies the action within its phase.</summary>
    public int ActionId = -1;

    /// <summary>The conditions that must all hold for the action to be planned.</summary>
    public string[] Conditions = [];

    /// <summary>The phase that the monster enters after the action, or -1.</summary>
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

/// <summary>One effect of an action, or a group of effects.</summary>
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

    /// <summary>The characters in the actor's own camp that the effect applies to.</summary>
    public enum ETarget
    {
        Self,
        All,
        Others,

        /// <summary>One random monster other than the actor.</summary>
        Another,

        MostHPLost,
    }

    public EType SubActionType;
    public ETarget Target;
    public EBuff Buff;

    /// <summary>The candidates for a summon.</summary>
    public string[]? SummonMonsterKeys;

    /// <summary>A fixed amount, or a random range whose upper bound is exclusive.</summary>
    public int[] Amount = [1];
    public int RepeatCount = 1;

    /// <summary>Shows the intention with the icon of a strong buff or debuff.</summary>
    public bool isStrongBuffIcon;

    /// <summary>The effects of a group. If there are any, the other fields are ignored.</summary>
    public MonsterSubAction[]? SubActions;
}
