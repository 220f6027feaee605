namespace MorvellanUI;

/// <summary>The lobby's page of the operator's notices and of presents.</summary>
public sealed class LobbyNotice : TabbedPage
{
    public const int NoticesTab = 0,
        PresentsTab = 1;

    public readonly GMNoticePanel gmNoticePanel = new();
    public readonly NoticeList presentsPanel = new();

    public bool isDailyNotified { get; set; }

    public override bool HasNotice => GMNoticePanel.HasNewNotice || NoticeList.HasNotice;

    protected override LobbyTab[] Tabs =>
        [
            new("envelope", "Notices", gmNoticePanel, () => true),
            new("present", "Presents", presentsPanel, () => true),
        ];

    /// <summary>Opens the tab that has something new, unless the page is being read.</summary>
    public void UpdateList()
    {
        if (HasNotice && !IsActive)
            CurrentTab = GMNoticePanel.HasNewNotice ? NoticesTab : PresentsTab;
    }

    /// <summary>Tells the player, once, that the day's gift is waiting.</summary>
    public void AnnounceDaily()
    {
        if (isDailyNotified || !NoticeList.HasDaily)
            return;
        isDailyNotified = true;
        ViewManager.Show<PopupNoticeGet>().SetDaily();
    }

    public override void UpdateSec() =>
        (Bookmarks.Tabs[NoticesTab].Dot.Active, Bookmarks.Tabs[PresentsTab].Dot.Active) = (
            GMNoticePanel.HasNewNotice,
            NoticeList.HasNotice
        );
}
