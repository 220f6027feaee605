namespace MorvellanUI;

partial class PopupDifficultyButton
{
    const float RowWidth = 950,
        RowHeight = 108,
        Middle = 53;

    readonly Button head = new() { Pivot = Vec2.Zero, Size = (RowWidth, RowHeight) };
    readonly RowPaper paper = new() { Pivot = Vec2.Zero, Size = (RowWidth, RowHeight - 2) };
    readonly TickBox ToggleSelect = new() { At = (50, Middle) };
    readonly Label gatewayLevel = Labels.Words((144, Middle - 2), 80, 36, Cream);
    readonly Label Label = Labels.Title(Vec2.Zero, 0, 37, Cream, align: 0),
        Level = Labels.Words(Vec2.Zero, 0, 28, Cream, align: 0);
    readonly Picture unlockIcon = new()
    {
        At = (44, 44),
        Size = (68, 68),
        IsOnPage = true,
    };
    readonly Button unlockButton = new() { At = (688, Middle), Size = (88, 88) };
    readonly ButtonGroup LevelGroup = new() { At = (RowWidth - 14, Middle), Pivot = (1, .5f) };

    readonly NightSheet extend = new()
    {
        At = (RowWidth / 2, RowHeight - 28),
        Pivot = (.5f, 0),
        Bite = 14,
    };
    readonly Label description = new()
    {
        At = (42, 48),
        Pivot = Vec2.Zero,
        Size = (750, 0),
        Fit = Fit.Height,
        TextSize = 32,
        LineHeight = 1.25f,
    };
    readonly RoundButton tooltipButton = new()
    {
        Anchor = (1, .5f),
        At = (-54, 12),
        Paper = ButtonPaper.Page,
        Text = "?",
        TextSize = 36,
    };

    protected override Node[] Nodes
    {
        get
        {
            extend.Add(description);
            extend.Add(tooltipButton);
            unlockButton.Add(unlockIcon);
            foreach (var part in (Node[])[paper, gatewayLevel, Label, Level])
                head.Add(part);
            return [extend, head, ToggleSelect, unlockButton, LevelGroup];
        }
    }

    protected override void Arrange()
    {
        if (extend.Active)
            extend.Size = (900, description.Height + 74);
        Size = (RowWidth, extend.Active ? extend.At.Y + extend.Height : RowHeight);
    }

    void Paint(bool isStrong)
    {
        bool isOn = Item.IsSelected;
        gatewayLevel.Active = Item.GatewayLevel > 0;
        paper.Style = (isOn, isStrong, gatewayLevel.Active);
        gatewayLevel.Text = $"{Item.GatewayLevel}";
        gatewayLevel.Colour = isOn ? Rgb(0x0c3a46) : TextQuiet;
        Label.Colour = isOn ? Cream : TextQuiet;
        Level.Colour =
            !isOn ? TextQuiet
            : isStrong ? Lamp
            : Rgb(0xd8fff0);
        LevelGroup.IsFlat = !isOn;
        LevelGroup.Size = (Math.Max(192, Item.Options.Length * 76), 80);
        unlockIcon.Lit = isOn;
        unlockIcon.Path = Unlock.Kind switch
        {
            EDifficultyUnlock.Spell => "Reward/Spell",
            EDifficultyUnlock.Relic => "Reward/Relic",
            EDifficultyUnlock.Event => "Map/Event",
            EDifficultyUnlock.Locked => "Goods/lock",
            _ => "",
        };
        unlockButton.Active = unlockIcon.Path != "";
        unlockButton.Interactable = Unlock.Kind != EDifficultyUnlock.Locked;
        float left = gatewayLevel.Active ? 204 : 104,
            right = RowWidth - 24 - LevelGroup.Width - (unlockButton.Active ? 80 : 0);
        (Label.At, Level.At) = ((left, Middle - 18), (left, Middle + 24));
        Label.Size = Level.Size = (right - left, 52);
    }

    /// <summary>A chosen row is raised, and any other lies flat on the page.</summary>
    [Paper]
    sealed class RowPaper : Cutout
    {
        public (bool IsOn, bool IsStrong, bool HasStone) Style
        {
            get;
            set => Change(ref field, value);
        }

        protected override float Margin => 8;

        protected override object BitmapKey => Style;

        protected override void Paint(SKCanvas canvas)
        {
            var row = Box(Bounds, 20);
            var stone = Poly("-40 -36  40 -36  31 36  -31 36").Moved(144, Middle);
            if (!Style.IsOn)
            {
                canvas.Tint(row, Rgb(0xe2d2b4));
                if (Style.HasStone)
                    canvas.Tint(stone, Rgb(0xcdbb98));
                return;
            }
            var (high, low) = Style.IsStrong ? (0x1c566eu, 0x10304au) : (0x258486u, 0x186670u);
            canvas.Tint(row.Moved(0, 6), Rgb(0x0c3a46));
            canvas.Lay(row, Rgb(high), Rgb(low), Haze, strength: 0);
            if (Style.HasStone)
                canvas.Lay(stone, Rgb(0xe4fff2), Rgb(0x7fe0c4), SKColors.White, 2, 3, 4);
        }
    }
}

/// <summary>A check box. A forced one is grey and bears a padlock.</summary>
public sealed class TickBox : Toggle
{
    readonly Tick tick = new() { At = (44, 44), Size = (60, 60) };

    public TickBox() => Size = (88, 88);

    public bool IsForced { get; set; }

    protected override Node[] Nodes => [tick];

    protected override void OnUpdate() => tick.Style = (IsOn, Interactable, IsForced);

    [Allows(LayoutFault.Lopsided, "Its end sticks out of the box")]
    sealed class Tick : Cutout
    {
        public (bool IsOn, bool IsFree, bool IsForced) Style
        {
            get;
            set => Change(ref field, value);
        }

        protected override float Margin => 20;

        protected override object BitmapKey => Style;

        protected override void Paint(SKCanvas canvas)
        {
            var box = Box(Bounds, 14);
            if (!Style.IsOn)
            {
                canvas.Tint(box, Rgb(0xa07a4c));
                canvas.Tint(Box(SKRect.Inflate(Bounds, -3, -3), 11), Rgb(0xfffaf0));
                return;
            }
            var (high, low) = Style.IsFree ? (LampHigh, Rgb(0xffb84c)) : (Rgb(0xc8d4d0), Haze);
            canvas.Lay(box, high, low, SKColors.White, 2, 3, 4);
            using var pen = Paints.Line(Style.IsFree ? LampText : Dusk, 8);
            canvas.DrawPath(Lines("15 31  26 43  46 17"), pen);
            if (Style.IsForced)
                canvas.Sticker("padlock", 38, 34, 38, Lamp, Ink, 44);
        }
    }
}
