namespace MorvellanUI;

/// <summary>A part of a lobby page in which the player selects something.</summary>
public interface ISelecting
{
    /// <summary>Takes back the selection. False if nothing is selected.</summary>
    bool Deselect();
}

/// <summary>
/// A page of the lobby, as large as the screen, with the bars lying over its top and bottom. It is
/// built when it first comes into view and is active only while in view, so OnEnable and OnDisable
/// tell it that it is shown and hidden.
/// </summary>
public abstract class LobbyPage : Node
{
    /// <summary>The part of the page between the top bar and the tab bar.</summary>
    public const float Top = 200,
        Bottom = 1770;

    const float RaisedPivot = 1.1f;

    readonly List<Tween> lowering = [];
    double tabsLoweredAt = double.NegativeInfinity;

    protected LobbyPage()
    {
        Active = false;
        Clips = true;
    }

    /// <summary>
    /// Whether the page's tab shows a red dot. Asked once a second, even before the page is built.
    /// </summary>
    public virtual bool HasNotice => false;

    /// <summary>
    /// Whether the tabs have just come down. Whoever has turned to the page knows where they will be,
    /// and may click there already.
    /// </summary>
    public bool AreTabsAwaited => Clock.SeenNow - tabsLoweredAt < 1;

    /// <summary>Called when the page is shown and then once a second while it is in view.</summary>
    public virtual void UpdateSec() { }

    /// <summary>What hangs from the top bar.</summary>
    protected abstract Node[] Hanging { get; }

    /// <summary>
    /// Called when the lobby has come to rest on the page, which can be before it is built. What
    /// hangs from the top bar drops into view.
    /// </summary>
    public abstract void OnArrived();

    /// <summary>Hides what hangs from the top bar behind it until the page is reached.</summary>
    public void Raise()
    {
        lowering.ForEach(static tween => tween.Kill());
        lowering.Clear();
        foreach (var node in Hanging)
            node.Pivot = (node.Pivot.X, RaisedPivot);
    }

    /// <summary>Lowers a node from behind the top bar until its pivot is at this height.</summary>
    protected void Lower(Node node, float pivot, float seconds, Ease ease) =>
        lowering.Add(
            Tween
                .Run(
                    seconds,
                    t => node.Pivot = (node.Pivot.X, float.Lerp(RaisedPivot, pivot, t)),
                    ease
                )
                .InRealTime()
                .OwnedBy(node)
        );

    protected void LowerTabs(Node tabs)
    {
        tabsLoweredAt = Clock.SeenNow;
        Lower(tabs, 0, .25f, Ease.CubicOut);
    }
}
