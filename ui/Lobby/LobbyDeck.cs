namespace MorvellanUI;

/// <summary>The page of start spells and exclusions.</summary>
public sealed class LobbyDeck : TabbedPage
{
    public const int StartSpellTab = 0,
        BanTab = 1;

    public readonly LobbyStartSpell lobbyStartSpell = new();
    public readonly LobbyBan lobbyBan = new();

    protected override LobbyTab[] Tabs =>
        [
            new("card-pick", "StartSpell", lobbyStartSpell, () => ClientData.IsStartSpellUnlocked),
            new("cancel", "Exclusion", lobbyBan, () => ClientData.IsBanUnlocked),
        ];
}
