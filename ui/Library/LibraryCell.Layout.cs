namespace MorvellanUI;

partial class LibraryCell
{
    const string NoText = "Common/#NULL";

    const float OrbSide = 34,
        Foot = 14;

    /// <summary>Heights come in steps, so that rows share the bitmaps of their papers.</summary>
    const float HeightStep = 30;

    readonly Node marks = new();
    readonly AppearenceImage appearenceImage = new() { GatewayKind = "Item" };
    readonly RoundButton tooltipBtn = new()
    {
        Size = (48, 48),
        Text = "?",
        TextSize = 30,
    };

    public LibraryCell(float width)
        : base(width)
    {
        tooltipBtn.At = (Window.Right - 30, Window.Bottom - 32);
        Counter = Labels.Amount((Window.MidX + 76, Window.Bottom - 26));
        Facts.Size = (Text.Width, 0);
    }

    /// <summary>The number on a relic's picture.</summary>
    public Label Counter { get; }

    /// <summary>Quiet lines at the foot of the cell.</summary>
    public Label Facts { get; } =
        new()
        {
            Anchor = (.5f, 1),
            Pivot = (.5f, 1),
            At = (0, -Foot),
            Align = (.5f, 1),
            Face = Fonts.Label,
            TextSize = 28,
            LineHeight = 1.08f,
            Colour = TextQuiet,
        };

    /// <summary>The height at which all of the texts show.</summary>
    public float NeededHeight
    {
        get
        {
            float spill = TextTop + Text.Preferred.Y + FactsHeight + Foot - LeastHeight;
            return LeastHeight + MathF.Max(0, MathF.Ceiling(spill / HeightStep)) * HeightStep;
        }
    }

    float FactsHeight => Facts.Text == "" ? 0 : Facts.Preferred.Y + 10;

    protected override Node[] Nodes =>
        [.. base.Nodes, marks, Counter, Facts, appearenceImage, tooltipBtn];

    public void ShowCost(SSpellInfo spell)
    {
        marks.Add(SpellTile.CostOf(spell, OrbSide, Width - 150)).At = (
            Width / 2,
            Window.Bottom - 8
        );
        marks.Add(new CardRibbon { At = (Width - 22, -4) }).Show(spell);
        // The cooldown has the badge's usual corner.
        appearenceImage.At = (62, Window.MidY + 10);
    }

    /// <summary>Shows the small icon by which a fight shows the buff.</summary>
    public void ShowBuffIcon(EBuff buff) =>
        marks.Add(
            new BuffIcon
            {
                At = (42, 42),
                Size = (52, 52),
                Kind = buff,
            }
        );

    public void ShowScene(string scene) =>
        marks.Add(
            new Scene(scene)
            {
                At = (Window.MidX, Window.MidY),
                Size = (Window.Width, Window.Height),
            }
        );

    public void ShowMonster(MonsterPicture monster, bool isMet) =>
        Picture.Add(
            new Figure(monster, isMet) { Anchor = Vec2.Half, Size = (Window.Width, Window.Height) }
        );

    protected override void Arrange()
    {
        Facts.Size = (Text.Width, FactsHeight);
        Text.Size = (Text.Width, Height - TextTop - FactsHeight - Foot + 4);
    }

    void ClearMarks()
    {
        marks.Clear();
        Picture.Clear();
        (Picture.Texture, Tier.Tier, Counter.Text, Facts.Text) = (null, CardTier.Common, "", "");
        appearenceImage.At = (Window.Right - 62, Window.Top + 26);
        Unsettle();
    }

    sealed class Scene(string name) : Cutout
    {
        protected override object BitmapKey => name;

        protected override Painting Painting => Painting.InBackground;

        protected override void Paint(SKCanvas canvas)
        {
            canvas.ClipPath(Arch(SKRect.Inflate(Bounds, -1, -1), 60, 12), antialias: true);
            EventPicture.Paint(canvas, name, Width);
        }
    }

    /// <summary>A monster in the cell's window, or only its shadow.</summary>
    [Allows(LayoutFault.Lopsided, "Monsters look to one side")]
    [Allows(LayoutFault.Hanging, "Monsters stand at the foot of their window")]
    sealed class Figure(MonsterPicture monster, bool isMet) : Cutout
    {
        protected override object BitmapKey => (monster.Key, isMet);

        protected override Painting Painting => Painting.WhenThereIsTime;

        protected override void Paint(SKCanvas canvas)
        {
            canvas.ClipPath(Arch(Bounds, 60, 12), antialias: true);
            if (isMet)
            {
                monster.Draw(canvas, Width / 2, Height - 8 + monster.Hover / 4, Height - 8);
                return;
            }
            using var shadow = new SKPaint
            {
                ColorFilter = SKColorFilter.CreateBlendMode(Rgb(0x4a3c2c, .8f), SKBlendMode.SrcIn),
            };
            canvas.SaveLayer(shadow);
            canvas.Translate((Width - Height + 12) / 2, 6);
            canvas.Scale((Height - 12) / 512);
            monster.Body(canvas);
            canvas.Restore();
        }
    }
}
