namespace MorvellanUI;

/// <summary>
/// The snack page before a run. The run fetches its snacks later, when it begins.
/// </summary>
[Popup("ChangeSnack")]
public sealed class PopupChangeSnack() : PopupLoadout("Snack_UI/#Title")
{
    public LobbySnack lobbySnack { get; } = new();

    protected override Node Panel => lobbySnack;
}
