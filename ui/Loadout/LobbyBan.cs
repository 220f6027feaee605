namespace MorvellanUI;

/// <summary>The page on which the player keeps spells and relics out of future runs.</summary>
public sealed class LobbyBan : LoadoutPanel
{
    readonly BanPanel[] panels = [new LobbyBanSpell(), new LobbyBanRelic { Active = false }];
    readonly PaperButton[] tabs = [NewTab(PickKind.Spells), NewTab(PickKind.Relics)];

    /// <summary>Only the panel in view is kept up to date.</summary>
    BanPanel Current => panels.Single(panel => panel.Active);

    protected override UserPageData Pages => Exclusions.userBanData;

    protected override Node[] Nodes =>
        [new PageStage(LobbyStartSpell.Wood), .. tabs, .. panels, pageSelector];

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var (tab, panel) in tabs.Zip(panels))
        {
            tab.Clicked += () => Open(panel);
            panel.Changed += SaveToFirestore;
        }
    }

    protected override void OnPageSelectionChanged() => Open(Current);

    protected override void OnDocumentChanged() => Current.Refresh();

    void Open(BanPanel chosen)
    {
        foreach (var (tab, panel) in tabs.Zip(panels))
        {
            panel.Active = panel == chosen;
            tab.Paper = panel.Active ? ButtonPaper.Coral : ButtonPaper.Night;
            tab.IsTouchable = !panel.Active;
        }
        chosen.Reload();
    }

    static PaperButton NewTab(PickKind kind) =>
        new()
        {
            At = (654 + (int)kind * 272, 376),
            Size = (252, 76),
            TextSize = 34,
            Term = $"Loadout/#{kind}",
        };
}

[Popup("Ban")]
public sealed class PopupBan() : PopupLoadout("Loadout/#Exclusions")
{
    protected override Node Panel { get; } = new LobbyBan();

    protected override void WriteToRun()
    {
        Exclusions spells = new(PickKind.Spells),
            relics = new(PickKind.Relics);
        PlayerJourney.SetBanList(spells.Keys, relics.Keys, spells.OpenCount, relics.OpenCount);
    }
}
