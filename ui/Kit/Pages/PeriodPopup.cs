namespace MorvellanUI;

/// <summary>
/// An account popup whose content turns over with the calendar. It reloads in the frame after any
/// change of the account, and takes no input while the server turns the account over.
/// </summary>
public abstract class PeriodPopup : PopupBase
{
    readonly TermCounter counter = new(1);
    DateTime nextUpdate;
    bool isStale,
        nowUpdating;

    protected PeriodPopup() => ShowsBars = true;

    /// <summary>Counts down to the end of the period.</summary>
    protected TimerLine Timer { get; } = new();

    protected abstract DateTime PeriodEnd { get; }

    /// <summary>Shows the account as it is now.</summary>
    protected abstract void Reload();

    /// <summary>Runs once a second and after each reload.</summary>
    protected virtual void UpdateTime() =>
        ShowCountdown(Timer.Label, OrWaiting("Common/시간후초기화"), PeriodEnd);

    /// <summary>The countdown's term, or that of the wait while the server turns the day over.</summary>
    protected string OrWaiting(string term) => nowUpdating ? "Common/WaitingForServer" : term;

    /// <summary>Sets the parameters "DAYS" and "TIME", which never fall below zero.</summary>
    protected void ShowCountdown(Label label, string term, DateTime end)
    {
        var left = TimeSpan.FromTicks(Math.Max(0, (end - WallClock.UtcNow).Ticks));
        label.Term = term;
        label.Set("DAYS", $"{left.Days}");
        label.Set("TIME", $@"{left:hh\:mm\:ss}");
    }

    /// <summary>Makes a call that answers with a result code.</summary>
    protected static Task Request(Func<Task<int>> call) => ServerCall.IsAccepted(call);

    /// <summary>Makes a call that costs ether keys.</summary>
    protected static void RequestForEthericKeys(long price, Func<Task<int>> call)
    {
        if (ClientData.EthericKeys < price)
            ViewManager.Show<PopupNoticeNo>().SetResourceType(Goods.EthericKey);
        else
            Request(call).Forget();
    }

    protected override void OnCreate()
    {
        var account = typeof(ClientData);
        Watch(account, nameof(ClientData.OnDocumentChanged), (string _) => MarkStale());
        Watch(
            account,
            nameof(ClientData.OnChangedGoods),
            (string _, long _, long _) => MarkStale()
        );
        Watch(account, nameof(ClientData.OnClearQuest), (QuestType _, int _) => MarkStale());
        Watch(account, nameof(ClientData.OnChangedPassOwnership), (string _) => MarkStale());
        Watch(typeof(Terms), nameof(Terms.LanguageChanged), MarkStale);
        Refresh();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (nowUpdating)
            return;
        if (ClientData.InUpdatingDaily)
            WaitForServer().Forget();
        else if (isStale || nextUpdate != ClientData.NextUpdateTimeUtc)
            Refresh();
        else if (counter.FrameTick())
            UpdateTime();
    }

    void MarkStale() => isStale = true;

    void Refresh()
    {
        (isStale, nextUpdate) = (false, ClientData.NextUpdateTimeUtc);
        Reload();
        UpdateTime();
    }

    async Task WaitForServer()
    {
        nowUpdating = true;
        UpdateTime();
        while (ClientData.InUpdatingDaily)
        {
            // If the connection is lost, the message about that stands above and must take clicks.
            using var _ = ViewManager.IsInFront(this) ? TopView.Block() : null;
            await Frames.Next(Gone);
        }
        nowUpdating = false;
        Refresh();
    }
}
