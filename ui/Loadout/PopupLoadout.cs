namespace MorvellanUI;

/// <summary>
/// Shows one of the lobby's loadout panels while a run is being set up, and hands the choice to the
/// run when it closes.
/// </summary>
public abstract partial class PopupLoadout(string titleTerm) : PopupBase
{
    /// <summary>Raised after the choice has been written into the run.</summary>
    public event Action? Written;

    /// <summary>The full-screen panel.</summary>
    protected abstract Node Panel { get; }

    /// <summary>Called only if there is a run.</summary>
    protected virtual void WriteToRun() { }

    protected override void OnCreate()
    {
        done.Clicked += () => Hide();
        HideStarted += () =>
        {
            if (Player.Instance == null)
                return;
            WriteToRun();
            Written?.Invoke();
        };
    }
}
