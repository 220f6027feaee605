namespace MorvellanUI;

partial class PopupRuneFusion
{
    const float StoneY = 352,
        NameY = 520,
        OptionsTop = 618,
        Bottom = 1790;

    static readonly Scenery horizon = Horizon.Of(MoonAttic.Colours, 470);

    readonly RuneStone target = new(200) { At = (290, StoneY) },
        material = new(200) { At = (790, StoneY), Active = false };
    readonly ClearButton RemoveCostRuneButton = new() { At = (884, StoneY - 92) };
    readonly Label targetName = Labels.Title((290, NameY), 470, 42, Cream).Outlined(Ink),
        materialName = Labels.Title((790, NameY), 470, 42, Cream).Outlined(Ink);
    readonly RuneOptionRows options = new() { At = (540, OptionsTop) };

    /// <summary>Everything below the options, whose number depends on the rank.</summary>
    readonly Node choices = new() { Pivot = Vec2.Zero };
    readonly PaperToggle FixedFusionToggle = new() { At = (128, 54) },
        UseCouponToggle = new() { At = (128, 146) };
    readonly PaperButton expectationButton = new()
    {
        At = (900, 54),
        Size = (224, 80),
        Term = "RuneFusion/#Odds",
        TextSize = 32,
        Paper = ButtonPaper.Night,
    };
    readonly Label RuneFusionCoupon = Labels.Words((200, 146), 130, 31, Colours.Text, 0),
        couponNote = Labels
            .Words((330, 146), 680, 31, Colours.Text, 0)
            .Saying("RuneFusion/#Coupons"),
        materialRule = Labels.Words(Vec2.Zero, 600, 31, LampEdge, 0),
        Cost = Labels.Title(Vec2.Zero, 320, 38, Cream);
    readonly GridView<string> runeGridPanel;
    readonly EmptyState NoAvailableRune = new("RuneFusion/#Empty", "RuneFusion/#Empty_Hint");
    readonly PaperButton closeButton =
            new()
            {
                Size = (240, 104),
                Term = "Common/#Close",
                Paper = ButtonPaper.Page,
            },
        ButtonFusion = new() { Size = (420, 104), Paper = ButtonPaper.Lamp };

    public PopupRuneFusion()
    {
        runeGridPanel = new(() => new MaterialCell(this)) { Pivot = (.5f, 0), PaddingEnd = 24 };
        runeGridPanel.Add(new ScrollThumb());
        Cost.Size = (320, 104);
        couponNote.Set("Keys", $"{Products.KeysPerCoupon}");
        Node[] parts =
        [
            FixedFusionToggle,
            Labels.Words((200, 54), 570, 31, Colours.Text, 0).Saying("RuneFusion/#Fixed"),
            expectationButton,
            materialRule,
            RuneFusionCoupon,
            couponNote,
            UseCouponToggle,
            runeGridPanel,
            NoAvailableRune,
        ];
        foreach (var part in parts)
            choices.Add(part);
    }

    protected override Node Page =>
        field ??= new FullPage(
            "PopupYesNo/#RuneFusion_Title",
            [Goods.Key, "runeFusionToken", "runeFusionCoupon"],
            [
                new PageStage(horizon),
                Socket(target),
                Socket(material),
                new Picture("Goods/runeFusionToken")
                {
                    At = (540, StoneY),
                    Size = (120, 120),
                    Halo = .5f,
                },
                target,
                material,
                RemoveCostRuneButton,
                targetName,
                materialName,
                new PageLeaf(574),
                options,
                choices,
            ],
            closeButton,
            Cost,
            ButtonFusion
        );

    static Drawing Socket(RuneStone stone) => new(PaintSocket) { At = stone.At, Size = (236, 264) };

    static void PaintSocket(SKCanvas canvas, SKRect box)
    {
        canvas.Socket(PagePaper.Hexagon(box, box.Height / 2), isLocked: false);
        canvas.Stitch(PagePaper.Hexagon(box, box.Height / 2 - 14), Haze);
    }

    void PlaceChoices()
    {
        float ruleY = RuneFusionCoupon.Active ? 224 : 146;
        materialRule.At = (72, ruleY);
        runeGridPanel.At = (540, ruleY + 50);
        choices.At = (0, OptionsTop + Plan.Rank * RuneOptionRow.Step);
        runeGridPanel.Size = (984, Bottom - choices.At.Y - runeGridPanel.At.Y);
        NoAvailableRune.Size = (880, MathF.Min(540, runeGridPanel.Height));
        NoAvailableRune.At = runeGridPanel.At + (0, runeGridPanel.Height / 2);
    }

    sealed class MaterialCell : Cell<string>
    {
        readonly PopupRuneFusion popup;
        readonly RuneStone stone = new(116) { Anchor = Vec2.Half };

        public MaterialCell(PopupRuneFusion popup)
        {
            (this.popup, Size) = (popup, (160, 164));
            stone.Clicked += () => popup.OnClickRune(Item);
        }

        protected override Node[] Nodes => [stone];

        protected override void Show()
        {
            int rank = popup.Plan.Rank;
            stone.Init(Item, rank, RuneLoadout.GetRuneState(Item, rank));
            stone.IsSelected = Item == popup.Plan.Material;
        }
    }
}
