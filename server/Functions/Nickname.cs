using System.Globalization;
using System.Text.RegularExpressions;

namespace MorvellanServer;

/// <summary>What a player may be called. Others read it, on boards and in profiles.</summary>
static class Nickname
{
    /// <summary>Letters and marks that show nothing.</summary>
    const string Invisible =
        "\u034F\u115F\u1160\u17B4\u17B5\u180B\u180C\u180D\u180F\u3164\uFFA0"
        + "\uFE00\uFE01\uFE02\uFE03\uFE04\uFE05\uFE06\uFE07\uFE08\uFE09\uFE0A\uFE0B\uFE0C\uFE0D\uFE0E\uFE0F";

    /// <summary>The most parts, a letter and its accents, that a joined letter can be typed as.</summary>
    const int PartsOfLetter = 4;

    /// <summary>Returns the name as it is stored, or null if it cannot be one.</summary>
    public static string? Read(string? text)
    {
        // Joining many accents takes a time that grows with the square of their number.
        if (
            text?.Trim() is not { Length: <= PartsOfLetter * Shop.MaxNicknameLength } typed
            || !text.All(IsAllowed)
        )
            return null;
        // Accents are joined with their letters where a joined letter exists.
        string name = typed.Normalize();
        bool isStacked = Regex.IsMatch(name, @"^\p{M}|\p{Mn}{3}");
        return name.Length is >= Shop.MinNicknameLength and <= Shop.MaxNicknameLength && !isStacked
            ? name
            : null;
    }

    /// <summary>
    /// Leaves out what is invisible, breaks a line, or could be taken for markup.
    /// </summary>
    static bool IsAllowed(char letter) =>
        !Invisible.Contains(letter)
        && (
            char.IsLetterOrDigit(letter)
            || char.GetUnicodeCategory(letter)
                is UnicodeCategory.NonSpacingMark
                    or UnicodeCategory.SpacingCombiningMark
            || " _-.'\u2022\u2025\u00B7\uFE55".Contains(letter)
        );
}
