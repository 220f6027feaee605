namespace MorvellanUI;

/// <summary>The page of start spells and exclusions.</summary>
public sealed class LobbyDeck : TabbedPage
{
    public const int StartSpellTab = 0,
        BanTab = 1;

    public readonly Node lobbyStartSpell = new();
    public readonly Node lobbyBan = new();

    protected override LobbyTab[] Tabs =>
        [
            new("card-pick", "StartSpell", lobbyStartSpell, () => ClientData.IsStartSpellUnlocked),
            new("cancel", "Exclusion", lobbyBan, () => ClientData.IsBanUnlocked),
        ];
}
