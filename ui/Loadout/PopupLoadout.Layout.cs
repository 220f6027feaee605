namespace MorvellanUI;

partial class PopupLoadout
{
    readonly PaperButton done = new()
    {
        At = (540, 1850),
        Size = (420, 104),
        Term = "Loadout/#Done",
        Paper = ButtonPaper.Lamp,
    };

    /// <summary>The two valances lie where the lobby has its bars.</summary>
    protected override Node Page =>
        field ??= new Node
        {
            AnchorMax = Vec2.One,
            Pivot = Vec2.Zero,
            Alpha = 0,
            Clips = true,
            Children =
            [
                Panel,
                new Valance
                {
                    At = (540, 90),
                    Size = (1080, 180),
                    IsTouchable = true,
                },
                new Ribbon
                {
                    At = (540, 92),
                    Term = titleTerm,
                    MaxWidth = 560,
                },
                new ConsumableViewer("key") { At = (960, 56) },
                new ConsumableViewer("ethericKey") { At = (960, 126) },
                new Valance
                {
                    At = (540, 1852),
                    Size = (1080, 136),
                    StandsUp = true,
                    IsTouchable = true,
                },
                done,
            ],
        };
}
