/*
 * Shows one rune of the list as a row of stones, and opens a note and a strip of buttons under the
 * selected one. The row does not decide the selection: a clicked stone tells LobbyRune, and Show
 * reads the answer back into its stones. ShowDetail then hands the selected stone to RuneDetail,
 * which describes it, and to RuneButtonContainer, which offers what its state and rank allow.
 * Arrange makes room for whichever of the two is active, and the buttons lead back to LobbyRune,
 * which acts on its selection.
 */
namespace MorvellanUI;

/// <summary>
/// A rune in its five ranks, followed by the owned runes that were fused from it. The row of the
/// selected rune unfolds to show its detail and its actions.
/// </summary>
public sealed class LobbyRuneScrollItem : HoldingsRow<SRune>
{
    const float Gap = 16,
        IconRoom = 90;

    readonly LobbyRune lobbyRune;
    /// <summary>
    /// The index fixes a stone's place: first the plain ranks from 0 up, then the fused runes.
    /// Stones are reused and the list only grows.
    /// </summary>
    readonly List<RuneStone> runes = [];
    /// <summary>
    /// Pivoted at the middle of the top edge, like the actions, because Arrange stacks both by
    /// their upper ends.
    /// </summary>
    readonly RuneDetail detail = new() { Pivot = (.5f, 0), Active = false };
    readonly RuneButtonContainer actions;

    public LobbyRuneScrollItem(LobbyRune lobbyRune)
    {
        this.lobbyRune = lobbyRune;
        actions = new(lobbyRune) { Pivot = (.5f, 0), Active = false };
        favoriteToggle.Changed += SetFavorite;
    }

    protected override Node[] Nodes => [.. base.Nodes, detail, actions];

    protected override void Show()
    {
        (title.Term, property.Term, desc.Term) = (
            Item.GetLocalizedNameTerm(),
            Item.GetLocalizedTypeTerm(),
            Item.GetLocalizedGroupTerm()
        );
        // The summary of a closed row quotes the values of the highest rank, whichever ranks are
        // owned.
        foreach (var (name, value) in Item.GetParameterDic(Rune.MAX_LVL - 1))
            desc.Set(name, value);
        // Set quietly, because a change of the toggle leads to SetFavorite, which saves to
        // Firestore.
        favoriteToggle.SetQuietly(ClientData.IsFavoriteRune(Item.name));
        ShowRunes();
        // Needs ShowRunes first, which marks the selected stone. Inactive stones are passed over,
        // as a surplus one may still carry an old mark.
        ShowDetail(runes.Find(rune => rune.Active && rune.IsSelected));
    }

    protected override void SelectBest()
    {
        var shown = runes.FindAll(rune => rune.Active);
        // Of equal ranks MaxBy takes the first, so a plain stone wins over a fused one. If all are
        // locked, the first visible stone is clicked instead.
        var best = shown.Where(rune => rune.State != Rune.EState.Locked).MaxBy(rune => rune.Rank);
        (best ?? shown[0]).Click();
    }

    /// <summary>The stone whose detail is open, or null.</summary>
    public RuneStone? Selected { get; private set; }

    /// <summary>The y at which the detail and its actions end.</summary>
    public float OpenedEnd { get; private set; }

    /// <summary>The detail opens between the line of its stone and the next one.</summary>
    protected override void Arrange()
    {
        // Counts up to the last active stone, so a hidden first stone still keeps its place while
        // surplus stones at the end take no room.
        int count = runes.FindLastIndex(rune => rune.Active) + 1;
        // With nothing selected, the last line stands in for the opened one, so no visible stone
        // lies below it and none is moved.
        float line = IconPlace(Selected == null ? count - 1 : runes.IndexOf(Selected)).Y,
            end = MathF.Max(HeadHeight, line + IconRoom),
            opened = 0;
        foreach (var part in (Node[])[detail, actions])
            if (part.Active)
            {
                part.At = (RowWidth / 2, end + opened + 6);
                // Each part takes its height and 22 more: a note 100 high starts at end + 6 and
                // moves the actions to end + 128. An inactive part takes nothing.
                opened += part.Height + Gap + 6;
            }
        OpenedEnd = end + opened;
        foreach (var (i, rune) in runes.Index())
            rune.At = IconPlace(i) + (0, IconPlace(i).Y > line ? opened + Gap : 0);
        // The row ends below whichever reaches lower, the opened parts or the last stone, which
        // may have been pushed down just above.
        Size = (RowWidth, MathF.Max(OpenedEnd, runes[count - 1].At.Y + IconRoom));
    }

    void ShowRunes()
    {
        (string Id, int Rank)[] shown =
        [
            .. Enumerable.Range(0, Rune.MAX_LVL).Select(rank => (Item.name, rank)),
            .. ClientData.GetSuperRunes(Item.name).Select(fused => (fused.Id, fused.Rank)),
        ];
        while (runes.Count < shown.Length)
            runes.Add(NewStone());
        foreach (var (i, (id, rank)) in shown.Index())
        {
            runes[i]
                .Init(
                    id,
                    rank,
                    RuneLoadout.GetRuneState(id, rank),
                    ClientData.GetRuneCount(id, rank)
                );
            runes[i].IsSelected = lobbyRune.IsSelected(id, rank);
        }
        foreach (var surplus in runes.Skip(shown.Length))
            surplus.SetEmpty();
        // A rune whose value at rank 0 is zero has no such rank to offer, so the dummy replaces
        // its stone. Index 0 is that rank because the plain ranks come first.
        dummy.Active = Item.GetValue(0) == 0;
        runes[0].Active = !dummy.Active;
    }

    RuneStone NewStone()
    {
        // The stone is not in the list yet, so the count is the index it is about to get.
        var stone = Add(new RuneStone(96) { At = IconPlace(runes.Count) });
        // Id and rank are read at the click, so a reused stone selects the rune it shows by then.
        stone.Clicked += () => lobbyRune.SelectRune(stone.Id, stone.Rank);
        return stone;
    }

    void ShowDetail(RuneStone? selected)
    {
        Selected = selected;
        ShowPaper(selected != null);
        detail.Active = actions.Active = selected != null;
        desc.Active = selected == null;
        if (selected == null)
            return;
        detail.Show(selected);
        // Must follow the lines that set Active, since Init hides the strip again if no button
        // applies.
        actions.Init(selected);
    }

    void SetFavorite(bool isFavorite)
    {
        if (isFavorite)
            ClientData.AddFavoriteRune(Item.name);
        else
            ClientData.RemoveFavoriteRune(Item.name);
        lobbyRune.SaveToFirestore();
    }
}

/// <summary>
/// What the selected rune does, on a note that points at its stone. A click explains the buffs and
/// keywords that the text mentions, if there are any.
/// </summary>
sealed class RuneDetail : Button
{
    const float NoteWidth = 936;

    readonly TooltipPaper paper = new TooltipPaper().Filling();
    readonly GradeTab grade = new() { At = (142, 46), Size = (244, 44) };
    readonly Label text =
            new()
            {
                Pivot = Vec2.Zero,
                At = (284, 26),
                Size = (500, 0),
                Fit = Fit.Height,
                TextSize = 30,
                LineHeight = 1.27f,
            },
        inStock = Labels.Words((916, 45), 128, 28, ButtonPaper.Leaf.High, 1);
    STooltip mentions = new();

    public RuneDetail() => this.ExplainBy(Explain);

    protected override Node[] Nodes => [paper, grade, text, inStock];

    public void Show(RuneStone selected)
    {
        paper.PointerX = selected.At.X - 24;
        (grade.Grade, grade.Label.Term) = (
            selected.Rank,
            selected.Info!.GetLocalizedRankTerm(selected.Rank)
        );
        SRune[] options =
        [
            .. RuneDef.GetLiveOptions(selected.Id).Select(option => RuneManager.infos[option]),
        ];
        // Buffs are gathered from all options, but the description searched is that of the first,
        // so there must be at least one.
        mentions = TooltipManager.GetSubTooltips(
            options.SelectMany(option => option.buffs ?? []),
            options[0].GetLocalizedDescTerm(),
            CharacterPlayer.Instance
        );
        Interactable = mentions.HasContent();
        // The lines of a fused rune need the room beside them, and leave some below the grade.
        (text.Size, inStock.At) =
            options.Length > 1 ? ((624, text.Height), (264, 94)) : ((500, text.Height), (916, 45));
        // Only the first option follows the selected rank; the added ones are described at 1, each
        // on a line of its own after a plus sign.
        text.Text = string.Join(
            '\n',
            options.Select(
                (option, i) =>
                    i == 0 ? option.GetDescription(selected.Rank) : $"+ {option.GetDescription(1)}"
            )
        );
        inStock.Active = selected.State != Rune.EState.Locked;
        inStock.Term =
            selected.State == Rune.EState.Equipped ? "Rune_UI/#Equipped" : "Holdings/#Owned";
    }

    /// <summary>
    /// The height follows the text but not below 92: a text of 30 gives 92, one of 100 gives 148.
    /// </summary>
    protected override void Arrange() => Size = (NoteWidth, MathF.Max(92, text.Height + 48));

    void Explain()
    {
        if (Interactable)
            TooltipManager.Explain(mentions, this);
    }
}

/// <summary>
/// The actions on the selected rune. The strip hides itself if it has none to offer.
/// </summary>
sealed class RuneButtonContainer : Row
{
    readonly PaperButton decomposeButton,
        buyButton,
        fusionButton;

    public RuneButtonContainer(LobbyRune lobbyRune)
    {
        (Fit, Spacing) = (Fit.Both, (16, 0));
        decomposeButton = AddButton(
            "Rune_UI/#Dissolve",
            "Icon/crystal-cluster",
            ButtonPaper.Night,
            lobbyRune.OnClickDecompose
        );
        buyButton = AddButton(
            "Holdings/#Buy",
            "Icon/key",
            ButtonPaper.Page,
            () => lobbyRune.UnlockRune().Forget()
        );
        fusionButton = AddButton(
            "Rune_UI/#Fuse",
            "Icon/wax-seal",
            ButtonPaper.Lamp,
            lobbyRune.OnClickFusion
        );
    }

    /// <summary>
    /// A locked plain rune can only be bought. An owned plain one can be dissolved, and from
    /// LEVEL_TOP up also bought again or fused. An owned fused rune can be dissolved or fused, but
    /// not bought.
    /// </summary>
    public void Init(RuneStone rune)
    {
        bool isPlain = RuneDef.GetOptions(rune.Id).Length == 1,
            isOwned = rune.State != Rune.EState.Locked;
        // Second copies are of use only for fusion, which the two lowest ranks do not have.
        buyButton.Active = isPlain && (rune.Rank >= RuneDef.LEVEL_TOP || !isOwned);
        // Follows the same test as UnlockRune, so the icon matches the first price in the dialog;
        // rank 2 shows runeTicket3.
        buyButton.Icon =
            ClientData.RuneTickets[rune.Rank] > 0 ? $"Goods/runeTicket{rune.Rank + 1}" : "Icon/key";
        decomposeButton.Active = isOwned;
        fusionButton.Active = isOwned && (rune.Rank >= RuneDef.LEVEL_TOP || !isPlain);
        // Arrange leaves out an inactive strip, so the row keeps no empty space for it.
        Active = Children.Any(button => button.Active);
    }

    PaperButton AddButton(string term, string icon, ButtonPaper paper, Action press)
    {
        var button = Add(
            new PaperButton
            {
                Size = (300, 88),
                Term = term,
                Icon = icon,
                Paper = paper,
                TextSize = 36,
            }
        );
        button.Clicked += press;
        return button;
    }
}
