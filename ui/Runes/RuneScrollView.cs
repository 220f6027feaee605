namespace MorvellanUI;

/// <summary>The list of all runes, with one row for each rune and those fused from it.</summary>
public sealed class RuneScrollView : HoldingsList<SRune>
{
    const float ScrollSeconds = .5f,
        Margin = 36;

    readonly LobbyRune lobbyRune;

    public RuneScrollView(LobbyRune lobbyRune, float top)
        : base(
            "Rune_UI",
            top,
            Rune.infos.Where(rune => rune.type != ERuneType.Etc),
            () => new LobbyRuneScrollItem(lobbyRune),
            EListOrder.BestFirst
        )
    {
        this.lobbyRune = lobbyRune;
        AddFilter("Holdings/#AllKinds", rune => rune.type, KindTerm);
        Applied += ScrollToSelection;
    }

    /// <summary>
    /// Shows a new selection. Its stone stays where it was clicked, although another detail closes.
    /// </summary>
    public void ShowSelection()
    {
        var (id, rank) = lobbyRune.GetSelected();
        var clicked = Rows.All<RuneStone>().FirstOrDefault(it => it.Id == id && it.Rank == rank);
        float? place = clicked == null ? null : TopOf(clicked);
        lobbyRune.Refresh();
        Rows.Settle();
        if (place != null && SelectedRow is { Selected: { } stone })
            Rows.ScrollTo(Rows.Offset + (0, TopOf(stone) - place.Value));
        ScrollToSelection();
    }

    LobbyRuneScrollItem? SelectedRow =>
        Rows.Cells.OfType<LobbyRuneScrollItem>().FirstOrDefault(row => row.Selected != null);

    float TopOf(Node node) => node.PointIn(Rows, Vec2.Zero).Y;

    /// <summary>Scrolls as far as the selected stone and what it opens need.</summary>
    void ScrollToSelection()
    {
        if (RuneManager.GetHeadInfo(lobbyRune.GetSelected().Id) is not { } rune)
            return;
        Rows.Settle();
        if (SelectedRow is not { Selected: { } stone } row)
        {
            Rows.ScrollTo(Rows.IndexOf(rune), viewport: .015f, seconds: ScrollSeconds);
            return;
        }
        float above = TopOf(stone) - Margin,
            below = row.PointIn(Rows, (0, row.OpenedEnd)).Y + Margin - Rows.Height;
        if (above < 0 || below > 0)
            Rows.ScrollTo(
                Rows.Offset + (0, above < 0 ? above : MathF.Min(above, below)),
                ScrollSeconds
            );
    }

    protected override string NameTerm(SRune rune) => rune.GetLocalizedNameTerm();

    protected override string KindTerm(SRune rune) => rune.GetLocalizedTypeTerm();

    protected override string Description(SRune rune) => rune.GetDescription(Rune.MAX_LVL - 1);

    /// <summary>Runes that were fused from this one do not count.</summary>
    protected override bool IsOwned(SRune rune) =>
        ClientData.runes.ContainsKey(RuneDef.GetKey(rune.name));

    protected override bool IsFavorite(SRune rune) => ClientData.IsFavoriteRune(rune.name);

    protected override Comparison<SRune> ByOwnedGrades() => RuneLoadout.ByRankProfile();
}
