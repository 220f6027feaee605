namespace MorvellanUI;

partial class ViewManager
{
    /// <summary>How long a click waits for the page that it is meant for.</summary>
    const double PatienceSeconds = .6;

    readonly List<PopupBase> notices = [];
    PopupBase? currentNotice;

    public bool IsPopupQueueEmpty => notices.Count == 0 && !currentNotice.Exists();

    public bool IsRandomDrawQueued => notices.Any(IsRandomDraw);

    public bool IsRandomDrawRunning => Popups.Any(IsRandomDraw);

    /// <summary>Deactivates a popup until the notices queued before it have closed.</summary>
    public void AddPopupToQueue(PopupBase popup)
    {
        popup.Active = false;
        notices.Add(popup);
    }

    public void RemovePopupFromQueue(PopupBase popup) => notices.Remove(popup);

    public void ShowPopupFromQueue(bool onTopLayer)
    {
        if (notices.Count == 0)
            return;
        currentNotice = notices[0];
        notices.RemoveAt(0);
        ShowPopup(currentNotice, onTopLayer);
    }

    /// <summary>
    /// Hides the open notice and waits until the player has also closed the queued ones.
    /// </summary>
    public async Task HideAllNotices()
    {
        var present = Popups
            .Where(static popup =>
                popup.Name.Contains("notice", StringComparison.OrdinalIgnoreCase)
            )
            .ToArray();
        foreach (var popup in present)
            popup.Hide();
        await Frames.Until(() => !present.Any(static popup => popup.Exists()), Gone);
    }

    /// <summary>
    /// Clicks what stands below a notice, once that has closed and the page below is ready for it.
    /// Nothing is paid or walked by that.
    /// </summary>
    public async Task ClickBelow(NoticeBase notice, Vec2 point)
    {
        if (
            Pointer.ClickableBelow(notice, point) is not { } below
            || below is PopupBase
            || below.Get<IPointerClick>() is { IsCostly: true }
        )
            return;
        double end = Clock.RealNow + PatienceSeconds;
        await Frames.Until(
            () =>
                Clock.RealNow >= end
                || !notice.Exists() && below.FindAbove<PopupBase>() is not { IsBusy: true },
            Gone
        );
        Pointer.ClickAgain(below, point);
    }

    static bool IsRandomDraw(PopupBase popup) => popup is NoticeBase { IsRandomDraw: true };

    /// <summary>
    /// The notice that takes in what waits behind it: the open one while it still unfolds, or else
    /// the next.
    /// </summary>
    PopupBase? MergingNotice =>
        currentNotice is { Visibility: EVisibility.Showing }
            ? currentNotice
            : notices.FirstOrDefault();

    void MergeGains()
    {
        if (MergingNotice is not PopupNoticeGet { Gained: not [] } shown)
            return;
        PopupNoticeGet[] merged =
        [
            .. notices
                .OfType<PopupNoticeGet>()
                .Where(notice => notice != shown && notice.Gained is not []),
        ];
        if (merged.Length == 0)
            return;
        shown.SetSeveral([.. shown.Gained, .. merged.SelectMany(static notice => notice.Gained)]);
        Drop(merged);
    }

    /// <summary>Ether is announced orb by orb, and one notice counts those that wait.</summary>
    void MergeOrbs()
    {
        if (MergingNotice is not PopupNoticeGet { Orbs: > 0 } first)
            return;
        PopupNoticeGet[] repeated =
        [
            .. notices
                .OfType<PopupNoticeGet>()
                .Where(notice => notice != first && notice.RepeatsOrb(first)),
        ];
        first.Orbs += repeated.Length;
        Drop(repeated);
    }

    void Drop(PopupNoticeGet[] merged)
    {
        foreach (var notice in merged)
        {
            notices.Remove(notice);
            notice.Destroy();
        }
    }

    void ShowNextNotice()
    {
        if (notices.Count == 0)
            return;
        MergeGains();
        MergeOrbs();
        if (notices.Count == 0)
            return;
        if (!currentNotice.Exists() || currentNotice.Visibility == EVisibility.Hiding)
        {
            if (TopView.IsInteractionBlocked)
                return;
            ShowPopupFromQueue(onTopLayer: false);
        }
        // What covers the open notice may be waiting for the next one.
        else if (popups.Contains(currentNotice) && popups[^1] != currentNotice)
            ShowPopup(currentNotice, onTopLayer: false);
    }
}
