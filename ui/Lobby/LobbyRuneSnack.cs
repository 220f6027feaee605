namespace MorvellanUI;

/// <summary>The page of runes and snacks.</summary>
public sealed class LobbyRuneSnack : TabbedPage
{
    public const int RuneTab = 0,
        SnackTab = 1;

    public readonly LobbyRune lobbyRune = new();
    public readonly LobbySnack lobbySnack = new();

    protected override LobbyTab[] Tabs =>
        [
            new("rune-stone", "Runes", lobbyRune, () => ClientData.IsRuneUnlocked),
            new("wrapped-sweet", "Snacks", lobbySnack, () => ClientData.IsSnackUnlocked),
        ];
}
