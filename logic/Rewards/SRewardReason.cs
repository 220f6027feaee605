namespace MorvellanLogic;

/// <summary>Where a gain or a loss comes from. The parameters fill the reason's text.</summary>
public readonly record struct SRewardReason(
    string? reason,
    params (string key, string value)[]? parameters
)
{
    /// <summary>The spells or relics are those that the player has just picked.</summary>
    public bool IsPicked { get; init; }

    public static SRewardReason Picked => new() { IsPicked = true };

    public static SRewardReason From(
        string reason,
        params (string key, string value)[] parameters
    ) => new(reason, parameters);

    public static SRewardReason FromRelic(string relicId) => new("Relic", NameOf(relicId));

    public bool IsRelic(string relicId) => parameters?.Contains(NameOf(relicId)) == true;

    public static SRewardReason FromDifficulty(EOption option) =>
        new("Difficulty", ("DIFFICULTY", $"{{[PopupDifficulty/#Difficulty_{option}_Name]}}"));

    public static SRewardReason FromRune(string runeId, int rank) =>
        new("Rune", ("RUNE", $"{{[Rune/#{runeId}_Name]}} - {{[Rune/#RuneRank_{rank}]}}"));

    static (string key, string value) NameOf(string relicId) =>
        ("RELIC", $"{{[Relic/#Relic_{relicId}_Name]}}");
}
