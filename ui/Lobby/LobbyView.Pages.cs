namespace MorvellanUI;

public enum ELobbyPage
{
    Notice,
    Shop,
    RuneSnack,
    Play,
    Deck,
    Rank,
    Library,
}

/// <summary>The seven pages.</summary>
partial class LobbyView
{
    public readonly LobbyNotice lobbyNotice = new();

    public readonly CashshopV2 lobbyShop = new();

    [Allows(LayoutFault.Detached, "The page opens during the first climbs")]
    public readonly LobbyRuneSnack lobbyRuneSnack = new();

    public readonly LobbyPlay lobbyPlay = new();

    [Allows(LayoutFault.Detached, "The page opens during the first climbs")]
    public readonly LobbyDeck lobbyDeck = new();

    public readonly LobbyRank lobbyRank = new();

    public readonly LobbyLibrary lobbyLibrary = new();

    public LobbyRune lobbyRune => lobbyRuneSnack.lobbyRune;
    public LobbySnack lobbySnack => lobbyRuneSnack.lobbySnack;
    public LobbyStartSpell lobbyStartSpell => lobbyDeck.lobbyStartSpell;
    public LobbyBan lobbyBan => lobbyDeck.lobbyBan;

    /// <summary>Indexed by <see cref="ELobbyPage"/>.</summary>
    LobbyPage[] Pages =>
        field ??= [
            lobbyNotice,
            lobbyShop,
            lobbyRuneSnack,
            lobbyPlay,
            lobbyDeck,
            lobbyRank,
            lobbyLibrary,
        ];

    static bool IsOpen(ELobbyPage page) =>
        page switch
        {
            ELobbyPage.RuneSnack => ClientData.IsRuneUnlocked,
            ELobbyPage.Deck => ClientData.IsStartSpellUnlocked,
            _ => true,
        };
}
