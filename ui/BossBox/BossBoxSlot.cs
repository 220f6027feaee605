namespace MorvellanUI;

enum SlotLight
{
    Off,
    On,
    Selected,
}

/// <summary>One prize on a boss box's strip: its picture and its amount.</summary>
[Allows(LayoutFault.SameTip, "The bar above counts the same gems")]
sealed class BossBoxSlot : Node
{
    public static readonly SKColor DarkRed = Rgb(0x4a0e14);

    readonly Window window;
    readonly List<Picture> pictures = [];
    readonly Label amountText;
    readonly bool isLarge;

    public BossBoxSlot(BossBoxTable.Prize prize, int amount, bool isLarge, bool isLocked)
    {
        this.isLarge = isLarge;
        Size = isLarge ? (202, 208) : (194, 132);
        var middle = Size / 2;
        window = Add(new Window(isLarge, isLocked) { Size = Size, At = middle });
        // The picture of the grand prize and its amount need the whole width.
        float aside = prize.IsGrand ? 48 : 40;
        var (at, side) = isLarge ? (middle - (0, 26), 124f) : (middle - (aside, 0), 84f);
        if (prize.IsGrand)
        {
            AddPicture(at + (side * .18f, 0), side * .9f).Turn = 38;
            at -= (side * .1f, 0);
        }
        AddPicture(at, side);
        amountText = Add(
            isLarge
                ? Words(middle + (0, 68), 54, LampText, Fonts.Title)
                : Words(middle + (aside + 2, 2), amount < 100 ? 44 : 40, TextQuiet, Fonts.Title)
        );
        amountText.Text = $"{amount}";
        Light = isLarge ? SlotLight.On : SlotLight.Off;
        if (prize.IsGrand)
            AddHelp(amount);
        else
            this.ExplainAs(prize.Goods);

        Picture AddPicture(Vec2 place, float size)
        {
            pictures.Add(
                new($"Goods/{prize.Goods}")
                {
                    At = place,
                    Size = (size, size),
                    IsOnPage = true,
                }
            );
            return Add(pictures[^1]);
        }
    }

    public SlotLight Light
    {
        set
        {
            bool isLit = value != SlotLight.Off;
            window.Light = value;
            pictures.ForEach(picture => picture.Lit = isLit);
            amountText.Colour = isLit || isLarge ? LampText : TextQuiet;
        }
    }

    public static Label Words(Vec2 at, float size, SKColor colour, Face face) =>
        new()
        {
            At = at,
            Fit = Fit.Both,
            Wraps = false,
            Face = face,
            TextSize = size,
            Colour = colour,
        };

    public void MarkAsWon()
    {
        Light = SlotLight.Selected;
        Add(new TakenTick { At = (12, 12), Size = (56, 56) });
    }

    void AddHelp(int keys)
    {
        this.ExplainAs("BossBoxKeys", keys);
        var help = Add(
            new RoundButton
            {
                At = (Width - 12, 12),
                Size = (44, 44),
                Paper = isLarge ? ButtonPaper.Night : ButtonPaper.Page,
                Text = "?",
                TextSize = 30,
            }
        );
        help.ExplainBy(() => TooltipManager.Explain(TooltipManager.GetTooltipInfo(this), help));
    }

    sealed class Window(bool isLarge, bool isLocked) : Cutout
    {
        public SlotLight Light
        {
            get;
            set => Change(ref field, value);
        }

        protected override float Margin => 6;

        protected override object BitmapKey => (isLarge, isLocked, Light);

        protected override void Paint(SKCanvas canvas)
        {
            var window = isLarge ? Arch(Bounds, 64, 14) : Box(Bounds, 16);
            if (isLocked)
            {
                using var seam = Line(TextQuiet.Fade(.4f), 3);
                using var stitches = SKPathEffect.CreateDash([10, 10], 0);
                seam.PathEffect = stitches;
                canvas.DrawPath(window, seam);
                return;
            }
            if (isLarge || Light != SlotLight.Off)
                canvas.Tint(window.Grown(4), isLarge ? DarkRed : LampEdge);
            if (Light == SlotLight.Off)
            {
                canvas.Tint(window, Page.Fade(.55f));
                return;
            }
            var (x, y) = (Width / 2, Height / 2 - 20);
            uint[] light =
                Light == SlotLight.Selected
                    ? [0xfffbe0, 0xffd56c, 0xf2952b]
                    : [0xffffff, 0xfff0d0, 0xecc490];
            new SceneryPainter(canvas, ReadingDesk.Colours).Shine(window, x, y, 170, light);
            canvas.ClipPath(window, antialias: true);
            canvas.Tint(Rays(x, y, 200, 12, .24f), SKColors.White.Fade(.25f));
        }
    }
}
