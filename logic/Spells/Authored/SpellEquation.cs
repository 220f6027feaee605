/*
 * Evaluates the small expression language of authored spells by splitting text recursively,
 * without building a tree. GetValue and GetResult call each other: conditions go to GetResult,
 * arithmetic to GetValue, and each split passes on shorter text until ToValue resolves a single
 * term. A term is a number, a buff, a built-in variable or a name from the caller's parameters.
 * Numbers and conditions convert freely, with 1 for true and any value but 0 counting as true.
 */
using System.Globalization;

namespace MorvellanLogic;

/// <summary>
/// A numeric or boolean expression of an authored spell. There are no brackets: the text is split
/// at its weakest operator first. From weakest to strongest the operators are and, or, comparisons,
/// plus, minus, division and multiplication.
/// </summary>
public sealed class SpellEquation
{
    /// <summary>The built-in variables that an expression can name.</summary>
    public enum EValueType
    {
        /// <summary>
        /// The order of the members carries meaning. ToValue tests ranges and subtracts the first
        /// member of a group, so the Spells colours must follow the numbers of ESpellType, and each
        /// Elements group must start with All and then follow EElement.
        /// </summary>
        None,
        True,
        False,
        SpellsAll,
        SpellsRed,
        SpellsBlue,
        SpellsYellow,
        SpellsPurple,
        SpellsDenied,
        ElementsAll,
        ElementsRed,
        ElementsBlue,
        ElementsYellow,
        ElementsPurple,
        ElementsRainbow,
        ElementsGrey,
        ElementsDrawedAll,
        ElementsDrawedRed,
        ElementsDrawedBlue,
        ElementsDrawedYellow,
        ElementsDrawedPurple,
        ElementsDrawedRainbow,
        ElementsDrawedGrey,
        ElementsUnusedAll,
        ElementsUnusedRed,
        ElementsUnusedBlue,
        ElementsUnusedYellow,
        ElementsUnusedPurple,
        ElementsUnusedRainbow,
        ElementsUnusedGrey,
        Health,
        HealthMax,
        HealthTarget,
        HealthMaxTarget,
        ShieldTarget,
        ShieldTargetAll,
        /// <summary>
        /// These stand for themselves: the name evaluates to its own number. They must stay the
        /// highest members, because ToValue accepts everything from here up.
        /// </summary>
        SpellTypeRed = 100000,
        SpellTypeBlue,
        SpellTypeYellow,
        SpellTypePurple,
    }

    /// <summary>
    /// The two-character signs come first, because the first sign found is used. Otherwise
    /// "3&gt;=2" would be split at &gt; into "3" and "=2".
    /// </summary>
    static readonly string[] comparisons = [">=", "<=", ">", "<", "="];

    public Character? From { get; init; }
    public Character[]? To { get; init; }
    public string? Equation { get; init; }

    public int GetValue(IEnumerable<(string, int)> parameter) => GetValue(ToMap(parameter));

    public int GetValue(IReadOnlyDictionary<string, int> extras) => GetValue(extras, Equation);

    public bool GetResult(IEnumerable<(string, int)> parameter) => GetResult(ToMap(parameter));

    public bool GetResult(IReadOnlyDictionary<string, int> extras) => GetResult(extras, Equation);

    /// <summary>Whether the expression is a condition.</summary>
    public static bool IsTrueFalse(string? equation) =>
        equation != null
        && (
            equation.Contains("&&")
            || equation.Contains("||")
            || equation.AsSpan().ContainsAny("><=")
        );

    public int GetValue(IReadOnlyDictionary<string, int> extras, string? equation)
    {
        if (IsTrueFalse(equation))
            return GetResult(extras, equation) ? 1 : 0;
        // Splitting at plus before minus keeps the usual result: "5-2+1" becomes "5-2" and "1",
        // which gives 3 + 1 = 4.
        if (Parts('+') is { } terms)
            return terms.Aggregate((sum, term) => sum + term);
        // Operands are subtracted from left to right, so "10-3-2" gives 5. A leading minus works
        // because the empty text before it counts as 0: "-3" is 0 - 3.
        if (Parts('-') is { } operands)
            return operands.Aggregate((left, right) => left - right);
        // Multiplication binds tighter than division, so "6/2*3" is 6 / 6 = 1. Rounding waits
        // until the whole chain is divided: "7/2/2" is 1.75 and gives 1.
        if (Parts('/') is { } divisors)
            return Floor(
                divisors.Select(part => (float)part).Aggregate((left, divisor) => left / divisor)
            );
        if (Parts('*') is { } factors)
            return factors.Aggregate((product, factor) => product * factor);
        return ToValue(extras, equation);

        int[]? Parts(char sign) =>
            equation?.Contains(sign) == true
                ? Array.ConvertAll(equation.Split(sign), part => GetValue(extras, part))
                : null;
    }

    public bool GetResult(IReadOnlyDictionary<string, int> extras, string? equation)
    {
        // This test keeps the two methods from calling each other forever: GetValue hands over
        // only conditions, and anything else goes back to it from here.
        if (equation == null || !IsTrueFalse(equation))
            return GetValue(extras, equation) != 0;
        // Being split first, && is weaker than ||, the reverse of C#: "1=1||1=1&&1=2" means (true
        // or true) and false, which is false. Every part is evaluated, even after a false one.
        // Text with nothing but the sign gives false.
        if (Conditions("&&") is { } all)
            return all.Length > 0 && Array.TrueForAll(all, isTrue => isTrue);
        if (Conditions("||") is { } any)
            return any.Contains(true);
        string sign = Array.Find(comparisons, equation.Contains)!;
        // Exactly two sides are required. "1=1=1" has three parts and is false, and so is "1==1",
        // since equality is written with a single sign.
        return equation.Split(sign) is [var left, var right]
            && Compare(GetValue(extras, left), sign, GetValue(extras, right));

        bool[]? Conditions(string sign) =>
            equation.Contains(sign)
                ? Array.ConvertAll(
                    equation.Split(sign, StringSplitOptions.RemoveEmptyEntries),
                    part => GetResult(extras, part)
                )
                : null;
    }

    static bool Compare(int left, string sign, int right) =>
        sign switch
        {
            ">=" => left >= right,
            "<=" => left <= right,
            ">" => left > right,
            "<" => left < right,
            _ => left == right,
        };

    /// <summary>
    /// Rounds down. An infinite quotient, from a division by zero, gives int.MinValue.
    /// </summary>
    static int Floor(float quotient) =>
        float.IsInfinity(quotient) ? int.MinValue : (int)MathF.Floor(quotient);

    /// <summary>
    /// The order of the lookups sets the precedence: a built-in name hides a parameter of the same
    /// name, such as an amount called Health. Parameter names must not contain operator signs,
    /// because the text is split at them before it gets here.
    /// </summary>
    public int ToValue(IReadOnlyDictionary<string, int> extras, string? term)
    {
        if (string.IsNullOrEmpty(term))
            return 0;
        // Spaces around a number are accepted, but names have to match exactly. In "Health + 1"
        // the term keeps its trailing space and is undefined.
        if (int.TryParse(term, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number))
            return number;
        if (IsBuff("Buff:", out var buff))
            return (int)buff;
        if (IsBuff("BuffAmount:", out buff))
            return Exists(From) ? From!.GetBuff(buff, 0) : 0;
        if (IsBuff("BuffAmountTarget:", out buff))
            return OnlyTarget?.GetBuff(buff, 0) ?? 0;
        if (IsName<EValueType>(term, out var value))
            return ToValue(value);
        if (extras.TryGetValue(term, out int extra))
            return extra;
        // A counter that the card has not set yet is 0, and not an error.
        if (!term.Contains("SpellValue:"))
            MorvellanCoreUtil.LogError($"Undefined Value! ( {term} )");
        return 0;

        bool IsBuff(string prefix, out EBuff buff)
        {
            buff = default;
            // An unknown buff name returns false, so the term falls through the later lookups and
            // ends as an undefined value.
            return term.Contains(prefix) && IsName(term.Replace(prefix, ""), out buff);
        }
    }

    /// <summary>
    /// Without a spell book, the counts of spells and orbs are 0. None and False reach the last arm
    /// and are 0 too.
    /// </summary>
    int ToValue(EValueType value)
    {
        var book = SpellBookCharacter.Instance;
        return value switch
        {
            EValueType.True => 1,
            EValueType.SpellsAll => book?.Spells.Length ?? 0,
            >= EValueType.SpellsRed and <= EValueType.SpellsPurple => book?.Spells.Count(card =>
                (int)card.Info.type == value - EValueType.SpellsRed
            ) ?? 0,
            EValueType.SpellsDenied => book?.Denied.Count() ?? 0,
            >= EValueType.ElementsAll and <= EValueType.ElementsGrey => Count(
                book?.AllElements,
                value - EValueType.ElementsAll
            ),
            >= EValueType.ElementsDrawedAll and <= EValueType.ElementsDrawedGrey => Count(
                book?.Drawed,
                value - EValueType.ElementsDrawedAll
            ),
            >= EValueType.ElementsUnusedAll and <= EValueType.ElementsUnusedGrey => Count(
                book?.Unused,
                value - EValueType.ElementsUnusedAll
            ),
            EValueType.Health => Exists(From) ? From!.Health : 0,
            EValueType.HealthMax => Exists(From) ? From!.HealthMax : 0,
            EValueType.HealthTarget => OnlyTarget?.Health ?? 0,
            EValueType.HealthMaxTarget => OnlyTarget?.HealthMax ?? 0,
            EValueType.ShieldTarget => OnlyTarget?.Shield ?? 0,
            EValueType.ShieldTargetAll => Exists(From) && Exists(From!.Target)
                ? From.AllTargets.Sum(target => target.Shield)
                : 0,
            >= EValueType.SpellTypeRed => (int)value,
            _ => 0,
        };
    }

    /// <summary>
    /// Counts all orbs if place is 0, and otherwise those whose EElement is place - 1.
    /// </summary>
    static int Count(IEnumerable<SElement>? orbs, int place) =>
        orbs?.Count(orb => place == 0 || (int)orb.type == place - 1) ?? 0;

    /// <summary>
    /// Destroyed targets are dropped before counting, so three targets with one left give that one.
    /// With two or more left, or none, there is no single target and the target variables are 0.
    /// </summary>
    Character? OnlyTarget => To?.Where(Exists).ToArray() is [var target] ? target : null;

    static bool Exists(Character? character) => character is { IsDestroyed: false };

    static bool IsName<T>(string name, out T value)
        where T : struct, Enum
    {
        value = default;
        // IsDefined accepts only an exact member name. TryParse alone would also take numbers and
        // comma-separated lists.
        return Enum.IsDefined(typeof(T), name) && Enum.TryParse(name, out value);
    }

    static Dictionary<string, int> ToMap(IEnumerable<(string Name, int Value)> parameter)
    {
        var map = new Dictionary<string, int>();
        // Assigning by index lets a later duplicate replace an earlier one, where Add would throw.
        foreach (var (name, value) in parameter)
            map[name] = value;
        return map;
    }
}
