namespace MorvellanUI;

/// <summary>The list of all runes, with one row for each rune and those fused from it.</summary>
public sealed class RuneScrollView : HoldingsList<SRune>
{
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
    }

    protected override SRune? Selection => RuneManager.GetHeadInfo(lobbyRune.GetSelected().Id);

    protected override string NameTerm(SRune rune) => rune.GetLocalizedNameTerm();

    protected override string KindTerm(SRune rune) => rune.GetLocalizedTypeTerm();

    protected override string Description(SRune rune) => rune.GetDescription(Rune.MAX_LVL - 1);

    /// <summary>Runes that were fused from this one do not count.</summary>
    protected override bool IsOwned(SRune rune) =>
        ClientData.runes.ContainsKey(RuneDef.GetKey(rune.name));

    protected override bool IsFavorite(SRune rune) => ClientData.IsFavoriteRune(rune.name);

    protected override Comparison<SRune> ByOwnedGrades() => RuneLoadout.ByRankProfile();
}
