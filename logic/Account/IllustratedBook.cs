namespace MorvellanLogic;

/// <summary>The runs in which a spell, relic or event can appear.</summary>
public enum EUnlockAppearence
{
    Invalid,
    Always,
    Challenge,
    Gateway,
}

public enum EUnlockState
{
    Show,

    /// <summary>Open but not met yet; of a monster, met but not killed.</summary>
    Hide,
    Lock,
}

public enum EBookUseArea
{
    Nowhere,
    Anywhere,
    OnlyChallengeMode,
    GatewayLevel,
}

public enum EDifficultyUnlock
{
    None,
    Spell,
    Relic,
    Event,
    Locked,
}

/// <summary>Spells, relics and events that are unlocked together.</summary>
public sealed class IllustratedBook
{
    public int Id { get; init; }
    public IBUnlockConditions UnlockConditions { get; init; } = new();
    public IBAppearanceConditions AppearanceConditions { get; init; } = new();
    public IBAdditions Additions { get; init; } = new();
}

/// <summary>Only the first condition that is set counts. With none, the book is open.</summary>
public sealed record IBUnlockConditions(
    int WinDifficulty = -1,
    int WinGatewayLevel = 0,
    int DefeatCountInChallengeAfterFirstBoss = 0
)
{
    public (string? Condition, int Value) First =>
        WinDifficulty >= 0 ? (nameof(WinDifficulty), WinDifficulty)
        : WinGatewayLevel > 0 ? (nameof(WinGatewayLevel), WinGatewayLevel)
        : DefeatCountInChallengeAfterFirstBoss > 0
            ? (nameof(DefeatCountInChallengeAfterFirstBoss), DefeatCountInChallengeAfterFirstBoss)
        : (null, 0);

    public bool AreMetBy(IBCurrentStatus status) =>
        WinDifficulty >= 0
            ? status.MinWinDifficulty <= WinDifficulty && WinDifficulty <= status.MaxWinDifficulty
        : WinGatewayLevel > 0 ? status.MaxWinGatewayLevel >= WinGatewayLevel
        : status.DefeatCountInChallengeAfterFirstBoss >= DefeatCountInChallengeAfterFirstBoss;
}

public sealed record IBAppearanceConditions(bool OnlyChallengeMode = false, int GatewayLevel = -1)
{
    public (EUnlockAppearence Kind, int Level) Appearence =>
        OnlyChallengeMode ? (EUnlockAppearence.Challenge, -1)
        : GatewayLevel >= 0 ? (EUnlockAppearence.Gateway, GatewayLevel)
        : (EUnlockAppearence.Always, -1);

    public EBookUseArea UseArea =>
        OnlyChallengeMode ? EBookUseArea.OnlyChallengeMode
        : GatewayLevel >= 0 ? EBookUseArea.GatewayLevel
        : EBookUseArea.Anywhere;
}

public sealed class IBAdditions
{
    /// <summary>
    /// Only announced, like <see cref="BanSlots"/>: both follow from the clear level.
    /// </summary>
    public int StartSpellChangeCount { get; init; }
    public int[] BanSlots { get; init; } = [];
    public string[] Spells { get; init; } = [];
    public string[] Relics { get; init; } = [];
    public string[] Events { get; init; } = [];
}
