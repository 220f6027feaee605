using System.Diagnostics.CodeAnalysis;

namespace MorvellanLogic;

/// <summary>The catalogue of buffs.</summary>
public static class BuffManager
{
    static readonly SBuff none = new(EBuff.NONE);

    /// <summary>
    /// All entries in <see cref="BuffOrder"/>, each followed by its enhanced form.
    /// </summary>
    public static readonly IReadOnlyList<SBuff> infos =
    [
        .. new[]
        {
            CommonBuffs.All,
            Debuffs.All,
            MonsterTraits.All,
            PassiveSpellBuffs.All,
            DifficultyBuffs.All,
            StolenOrbs.All,
            DeprecatedBuffs.All,
        }
            .SelectMany(group => group)
            .OrderBy(BuffOrder.Of)
            .SelectMany<SBuff, SBuff>(row =>
                row.plus == null ? [row] : [row, row.plus.CopyFrom(row)]
            ),
    ];

    static readonly SBuff?[] dictionary = new SBuff?[(int)EBuff.END + 1];

    static BuffManager()
    {
        foreach (var row in infos)
            dictionary[(int)row.self] = row;
    }

    public static IEnumerable<EBuff> AllBuffs =>
        infos.Where(row => !row.isDeprecated).Select(row => row.self);

    /// <summary>Returns the entry of a buff, or the NONE entry if the buff has none.</summary>
    public static SBuff GetInfo(EBuff buff) => TryGetInfo(buff, out var row) ? row : none;

    public static bool TryGetInfo(EBuff buff, [NotNullWhen(true)] out SBuff? row) =>
        (row = dictionary.ElementAtOrDefault((int)buff)) != null;

    /// <summary>Returns the index of a buff in <see cref="infos"/>, or -1.</summary>
    public static int GetBuffIdx(EBuff buff) =>
        MorvellanCoreUtil.IndexOf(infos, row => row.self == buff);

    public static string GetLocalizedNameTerm(EBuff buff) =>
        TryGetInfo(buff, out var row) ? row.GetLocalizedNameTerm() : "Common/#NULL";

    public static string GetLocalizedDescTerm(EBuff buff) =>
        TryGetInfo(buff, out var row) ? row.GetLocalizedDescTerm() : "Common/#NULL";
}
