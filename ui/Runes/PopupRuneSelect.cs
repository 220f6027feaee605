namespace MorvellanUI;

/// <summary>The rune page before a run. The run takes the page's runes when it closes.</summary>
[Popup("ActiveRuneSelect")]
public sealed class PopupRuneSelect() : PopupLoadout("Rune_UI/#Title")
{
    public LobbyRune runePanel { get; } = new();

    protected override Node Panel => runePanel;

    protected override void WriteToRun() => NewRun.TakeRunePage();
}
