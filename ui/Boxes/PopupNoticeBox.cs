namespace MorvellanUI;

public enum PopupNoticeBoxType
{
    RuneType,
    SnackType,
    SmallSnackType,
    Generic,
}

/// <summary>
/// Shows what has just been granted as a grid of cards, whose pictures then fly to their counters.
/// </summary>
[Popup("NoticeBox")]
public sealed class PopupNoticeBox : NoticeBase
{
    const float FlightGap = .05f,
        MostHeight = 1300,
        GlowRoom = 20;

    readonly NoticePage page = new() { Size = (1032, 480), TitleTerm = "Boxes/#Received" };
    readonly PrizeGrid grid = new() { Pivot = Vec2.Zero, At = (0, GlowRoom) };
    readonly ScrollArea scroll = new();
    readonly LightRays rays = new() { Anchor = Vec2.Half, Size = (1500, 1500) };

    public PopupNoticeBox()
    {
        HidesOnOverlay = true;
        scroll.Content = new Node { Pivot = Vec2.Zero, Children = [grid] };
        page.Body.Add(scroll);
        page.AddButton("Common/#Close", () => Hide());
    }

    public string TitleTerm
    {
        get => page.TitleTerm;
        set => page.TitleTerm = value;
    }

    public PopupNoticeBoxType popupNoticeBoxType { get; private set; }

    public IEnumerable<BoxCard> Cards => grid.Cards;

    public int runeCount => Cards.OfType<RandomBoxForNotice>().Count();
    public int snackCount => Cards.OfType<SnackRandomBoxForNotice>().Count();

    /// <summary>Cards of goods are not counted.</summary>
    public int totalCount => runeCount + snackCount;

    protected override Node Page => page;

    protected override AudioClip? Sound => Sounds.Gain;

    protected override Node[] Nodes => [Overlay, rays, page];

    bool HasSmallCards => popupNoticeBoxType >= PopupNoticeBoxType.SmallSnackType;

    /// <summary>
    /// Decides the size of the cards that are added afterwards. A notice of small snacks closes only
    /// by a click beside its page.
    /// </summary>
    public void SetBoxType(PopupNoticeBoxType type) =>
        (popupNoticeBoxType, HidesOnClick) = (type, type != PopupNoticeBoxType.SmallSnackType);

    public void AddBox(RuneBoxReturnData data)
    {
        SetBoxType(PopupNoticeBoxType.RuneType);
        AddCard(new RandomBoxForNotice()).Show(data);
    }

    public void AddOpenReward(int pieceCount) =>
        AddBox(new(runePiece: pieceCount, openReward: true));

    public void AddSnackBox(int snackType, int snackGrade, bool isGradeUp = false) =>
        AddCard(new SnackRandomBoxForNotice(HasSmallCards))
            .SetSnack(snackType, snackGrade, isGradeUp);

    public void AddGenericBox(string type, int amount) =>
        AddCard(new AcquiredGeneric(type, amount, HasSmallCards));

    protected override void OnShown()
    {
        base.OnShown();
        foreach (var (index, card) in Cards.Where(card => card.Resource != null).Index())
            card.FlyToCounter(FlightGap * index);
        foreach (var card in Cards.ToArray())
            card.Celebrate();
    }

    T AddCard<T>(T card)
        where T : BoxCard
    {
        grid.Add(card);
        grid.Settle();
        scroll.Content.Size = grid.Size + (0, 2 * GlowRoom);
        scroll.Size = (grid.Width, MathF.Min(MostHeight, scroll.Content.Height));
        scroll.CanScroll = scroll.Content.Height > MostHeight;
        return card;
    }
}
