namespace MorvellanUI;

/// The top bar. For now it only holds back touches while a long operation runs.
public static class TopView
{
    const string Shop = "CashShop";

    /// what covers the screen meanwhile
    public static BlockerProgress? Blocker => ViewManager.Instance?.Blocker;

    public static bool IsInteractionBlocked => Blocker is { IsActive: true };

    public static bool HasShop => ViewManager.Catalogue.ContainsKey(Shop);

    public static void OpenShop()
    {
        if (ViewManager.Instance is { } views && views.GetPopup(Shop) == null)
            views.ShowPopup(Shop);
    }

    /// Raise it before the first wait of an operation and lower it on every way out. It has no count: the
    /// first to lower it lowers it for all. With a timer, it shows the seconds that are left.
    public static void SetBlockInteraction(
        bool block,
        string bottomMessage = "",
        string topMessage = "",
        float alpha = .8f,
        float yOffset = 0,
        float timer = 0
    )
    {
        if (Blocker is not { } blocker)
            return;
        blocker.Active = block;
        blocker.SetText(bottomMessage, topMessage);
        blocker.SetOverlayAlpha(alpha);
        blocker.Offset = yOffset;
        if (timer > 0)
            blocker.ShowCountDown(true, timer);
    }
}
