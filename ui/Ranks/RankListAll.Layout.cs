namespace MorvellanUI;

partial class RankListAll
{
    [Allows(LayoutFault.Detached, "Each kind of list has its own filters")]
    public readonly FilterChoice SeasonSelector = new() { At = (680, 274) };

    [Allows(LayoutFault.Detached, "Each kind of list has its own filters")]
    public readonly FilterChoice GlobalSelector = new() { At = (936, 274) };

    [Allows(LayoutFault.Detached, "Each kind of list has its own filters")]
    public readonly FilterChoice weekSelector = new(RankTerms + "ThisWeek", RankTerms + "LastWeek")
    {
        At = (936, 274),
    };
    public readonly RankRow MyRank = new() { At = (540, 1682) };

    readonly ChipRow DifficultyToggle = new([
        .. Enumerable
            .Range(0, UserData.DIFFICULTY_COUNT)
            .Select(level => new Chip(
                DifficultyLooks.IconOf(level),
                DifficultyManager.GetDifficultyTerm(level)
            )),
    ])
    {
        At = (540, 1012),
    };
    readonly RankPodium[] podiums =
    [
        new(1) { At = (540, 606) },
        new(2) { At = (202, 660) },
        new(3) { At = (878, 700) },
    ];
    readonly ListView<RankTableItemData> rows = new(() => new RankCell())
    {
        At = (540, 1348),
        Size = (1016, 520),
        Spacing = 12,
        PaddingStart = 10,
        PaddingEnd = 20,
        Children = [new ScrollThumb()],
    };
    readonly EmptyState empty = new(RankTerms + "Empty_Title", RankTerms + "Empty_Hint")
    {
        At = (540, 1342),
        Scale = Vec2.One * .9f,
        Active = false,
    };

    [Allows(LayoutFault.Detached, "Only the week's list has it")]
    readonly WeeklyRankReward weekReward = new() { At = (680, 274) };

    public RankListAll(RankType type) => rankType = type;

    protected override Node[] Nodes =>
        [
            new PageStage(LanternMorning.Picture, -120),
            .. podiums.Reverse(),
            new PageLeaf(912),
            DifficultyToggle,
            rows,
            empty,
            new Drawing(PaintFoot) { At = (540, 1708), Size = (1080, 200) },
            MyRank,
            .. IsWeekly ? [weekReward, weekSelector] : (Node[])[SeasonSelector, GlobalSelector],
        ];

    static void PaintFoot(SKCanvas canvas, SKRect box) =>
        canvas.Lay(Box(box, 0), Dusk, Night, Haze.Fade(.5f), 2, -8, 12);
}
