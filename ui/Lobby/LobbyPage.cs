namespace MorvellanUI;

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

    protected LobbyPage()
    {
        Active = false;
        Clips = true;
    }

    /// <summary>
    /// Whether the page's tab shows a red dot. Asked once a second, even before the page is built.
    /// </summary>
    public virtual bool HasNotice => false;

    /// <summary>Called when the page is shown and then once a second while it is in view.</summary>
    public virtual void UpdateSec() { }

    /// <summary>Called when the page becomes the current one, and when another does.</summary>
    public virtual void OnTurned(bool isCurrent) { }
}
