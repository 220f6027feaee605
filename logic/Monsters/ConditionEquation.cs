using System.Globalization;

namespace MorvellanLogic;

/// <summary>A condition of a monster's action, such as "Shield&lt;1".</summary>
public readonly record struct ConditionEquation
{
    public enum EType
    {
        Equal,
        GreaterThen,
        LesserThen,
        None,
    }

    /// <summary>
    /// The operators in order of precedence; the first one found in a text is used.
    /// </summary>
    static readonly (EType Type, char Sign)[] signs =
    [
        (EType.GreaterThen, '>'),
        (EType.LesserThen, '<'),
        (EType.Equal, '='),
    ];

    public readonly EType Type = EType.None;
    public readonly ConditionTerm LeftTerm,
        RightTerm;

    public ConditionEquation(string text)
    {
        foreach (var (type, sign) in signs)
            if (text.Contains(sign))
            {
                Type = type;
                if (text.Split(sign) is [var left, var right])
                    (LeftTerm, RightTerm) = (new(left), new(right));
                return;
            }
    }

    /// <summary>The parse error, or null if the text is valid.</summary>
    public string? GetErrorMsg() =>
        Type == EType.None ? "No operation is detected."
        : LeftTerm.Type == ConditionTerm.EType.None || RightTerm.Type == ConditionTerm.EType.None
            ? "Cannot find correct terms. Please check the form of equation."
        : LeftTerm.GetErrorMsg() is { } left ? "LeftTerm: " + left
        : RightTerm.GetErrorMsg() is { } right ? "RightTerm: " + right
        : null;

    /// <summary>Evaluates the condition for the monster that is planning the action.</summary>
    public bool CheckCondition(CharacterEnemy? actor)
    {
        int left = LeftTerm.GetAmount(actor),
            right = RightTerm.GetAmount(actor);
        return Type switch
        {
            EType.GreaterThen => left > right,
            EType.LesserThen => left < right,
            _ => left == right,
        };
    }
}

/// <summary>One side of a comparison: a constant or a value read from the fight.</summary>
public readonly record struct ConditionTerm
{
    public enum EType
    {
        None,
        Const,
        Shield,
        Buff,

        /// <summary>The number of living monsters in the camp that the player targets.</summary>
        NumAliveMonsters,

        /// <summary>The living monsters plus those that they plan to summon.</summary>
        NumExpectedMonsters,
    }

    const string BuffPrefix = "Buff:";

    public readonly EType Type;
    public readonly EBuff Buff;
    public readonly int Amount;

    public ConditionTerm(string text)
    {
        if (int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out Amount))
            Type = EType.Const;
        else if (text.Contains(BuffPrefix))
        {
            Type = EType.Buff;
            string name = text.Replace(BuffPrefix, "");
            if (Enum.TryParse(name, ignoreCase: true, out EBuff buff) && Enum.IsDefined(buff))
                Buff = buff;
        }
        else
            Type = text switch
            {
                nameof(EType.Shield) => EType.Shield,
                nameof(EType.NumAliveMonsters) => EType.NumAliveMonsters,
                nameof(EType.NumExpectedMonsters) => EType.NumExpectedMonsters,
                _ => EType.None,
            };
    }

    public string? GetErrorMsg() =>
        Type == EType.Buff && Buff == EBuff.NONE ? " Failed to read buff name." : null;

    public int GetAmount(CharacterEnemy? actor) =>
        Type switch
        {
            EType.Shield => actor?.Shield ?? 0,
            EType.Buff => Buff == EBuff.NONE ? 0 : actor?.GetBuff(Buff, -1) ?? 0,
            EType.NumAliveMonsters => Opponents.Length,
            EType.NumExpectedMonsters => Opponents.Length + Opponents.Sum(Summons),
            _ => Amount,
        };

    static Character[] Opponents => CharacterPlayer.Instance?.AllTargets ?? [];

    static int Summons(Character summoner) =>
        summoner is CharacterEnemy { monster: { } monster }
            ? monster.SampledActions.Sum(action =>
                action.GetActionByType(MonsterSubAction.EType.Summon)?.Amount ?? 0
            )
            : 0;
}
