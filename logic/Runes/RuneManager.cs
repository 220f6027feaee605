using System.Diagnostics.CodeAnalysis;

namespace MorvellanLogic;

/// <summary>Looks up the entries of runes, including fused ones.</summary>
public static class RuneManager
{
    public const int RUNE_COUNT = 6;

    public static readonly Dictionary<string, SRune> infos = Rune.infos.ToDictionary(r => r.name);

    /// <summary>Returns every option of the equipped runes with its rank.</summary>
    public static (SRune Rune, int Rank)[] Equipped() => Player.EquippedRunes;

    public static SRune[] GetInfos(int key) => GetInfos(RuneDef.GetId(key));

    /// <summary>
    /// Returns the entries of a rune and its options, or an empty array if one of them is
    /// Rune_Unknown.
    /// </summary>
    public static SRune[] GetInfos(string id)
    {
        string[] options = RuneDef.GetOptions(id);
        return Array.TrueForAll(options, RuneDef.Contains)
            ? Array.ConvertAll(options, option => infos[option])
            : [];
    }

    public static SRune? GetHeadInfo(string? id) =>
        infos.GetValueOrDefault(RuneDef.GetFirstOption(id) ?? "");

    public static bool TryGetInfo(string id, out SRune[] info) => (info = GetInfos(id)).Length > 0;

    public static bool IsValidId(string id) =>
        infos.TryGetValue(RuneDef.GetHeadOption(id), out var rune) && rune.type != ERuneType.Etc;

    /// <summary>Returns the colour of a rank as "#RRGGBBAA", for rich text.</summary>
    public static string GetGradeColorCode(int rank)
    {
        var colour = MorvellanGameUtil.GetGradeColor(rank);
        return $"#{colour.Red:X2}{colour.Green:X2}{colour.Blue:X2}{colour.Alpha:X2}";
    }

    [SuppressMessage(
        "Style",
        "IDE0060",
        Justification = "All rune text getters take the same arguments; the name is the same at every rank."
    )]
    public static string GetNameTerm(int rank, string id) =>
        HeadTerm(id, rune => rune.GetLocalizedNameTerm());

    public static string GetRankTerm(int rank, string id) =>
        HeadTerm(id, rune => rune.GetLocalizedRankTerm(rank));

    public static string GetColoredNameText(int rank, string id) =>
        Coloured(rank, GetNameTerm(rank, id));

    public static string GetColoredRankText(int rank, string id) =>
        Coloured(rank, GetRankTerm(rank, id));

    /// <summary>Returns how many pieces decomposing one rune gives.</summary>
    public static int GetPieceByDecompose(string id, int rank) =>
        Products.DissolvedPieces(rank, RuneDef.GetLiveAdditionalOptionsCount(id));

    static string HeadTerm(string id, Func<SRune, string> term)
    {
        if (RuneDef.GetOptions(id) is not [var head, ..])
            return "";
        int level = RuneDef.GetFusionLevel(id);
        return term(infos[head]) + (level < 1 ? "" : $"|Rune/#Plus_{level}");
    }

    static string Coloured(int rank, string term) =>
        $"<color={GetGradeColorCode(rank)}>{Terms.Translate(term)}</color>";
}
