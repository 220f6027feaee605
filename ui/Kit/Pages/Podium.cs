namespace MorvellanUI;

/// <summary>A player's picture in a lit ring.</summary>
public sealed class PlayerFace : Node
{
    readonly PlayerPortrait wizard = new PlayerPortrait().Filling();
    readonly Drawing ring = new Drawing(PaintRing) { Active = false }.Filling();
    readonly Picture picture = new() { Anchor = Vec2.Half };

    public PlayerFace(float side = 88) =>
        (Size, picture.Size) = ((side, side), Vec2.One * side * .72f);

    /// <summary>The picture's path, or "" for the wizard.</summary>
    public string Path
    {
        get => picture.Path;
        set => (picture.Path, wizard.Active, ring.Active) = (value, value == "", value != "");
    }

    /// <summary>Shows the pet that a player takes along, or the wizard without one.</summary>
    public void Show(EPet pet) => Path = pet == EPet.None ? "" : $"Relic/pet{pet}";

    protected override Node[] Nodes => [wizard, ring, picture];

    static void PaintRing(SKCanvas canvas, SKRect box)
    {
        float half = box.Width / 2;
        canvas.Lay(Disc(half, half, half), Dusk, Ink, Cream.Fade(.5f), 2, 4, 6);
        using var light = Radial(half, half * .8f, half, SKColors.White, LampHigh, Lamp);
        canvas.DrawCircle(half, half, half * .87f, light);
    }
}

/// <summary>
/// One of the first three of a leaderboard, sitting on a pile of books. At is the top of the pile.
/// </summary>
[Allows(LayoutFault.Overlap, "The leaderboard lies over the lower books")]
public sealed class Podium : Button
{
    static readonly RewardWrapping[] covers =
    [
        RewardWrapping.Boss,
        RewardWrapping.Spell,
        RewardWrapping.Violet,
    ];

    readonly int place;
    readonly Drawing crown;

    /// <summary>The place is 1, 2 or 3.</summary>
    public Podium(int place)
    {
        (this.place, Pivot, Size) = (place, (.5f, 0), (328, 322));
        float side = place == 1 ? 184 : 152;
        Face = new(side) { At = (164, 4 - side / 2) };
        Rank = new(84) { Text = $"{place}" };
        crown = new(PaintCrown) { At = (164, -side - 26), Size = (104, 104) };
        IsTaken = true;
        Flag.At = (178 + side / 2, -24);
        Title.Outlined(covers[place - 1].Dark);
    }

    public PlayerFace Face { get; }
    public Seal Rank { get; }
    public Picture Flag { get; } = new() { Size = (60, 44) };
    public Label Title { get; } = Labels.Title((164, 40), 260, 38, Cream);
    public Label Score { get; } = Labels.Title((146, 124), 164, 40, LampHigh);
    public Seal Grade { get; } = new(88) { At = (274, 124), Colour = CoralLow };

    /// <summary>On a pile that nobody sits on, the place's number stands alone.</summary>
    public bool IsTaken
    {
        set =>
            (Face.Active, crown.Active, Rank.At) = (
                value,
                value && place == 1,
                (value ? 150 - Face.Width / 2 : 164, -38)
            );
    }

    public override bool Covers(Vec2 point) => (Bounds with { Top = -Face.Height }).Contains(point);

    protected override Node[] Nodes =>
        [
            new LightRays
            {
                At = (164, -100),
                Size = (620, 620),
                Colour = Cream.Fade(.8f),
                Active = place == 1,
            },
            new Drawing<RewardWrapping>(PaintBooks, covers[place - 1]).Filling(),
            Face,
            crown,
            Rank,
            Flag,
            Title,
            Score,
            Grade,
        ];

    static void PaintCrown(SKCanvas canvas, SKRect box) =>
        canvas.Lantern("crown", 0, 0, box.Width, new(0xffe68a, 0xd98a10, 0xffffff));

    static void PaintBooks(SKCanvas canvas, SKRect box, RewardWrapping cover)
    {
        canvas.Translate(box.MidX, 0);
        LayOpenSide(canvas, 268, RewardWrapping.Strengthen, -6);
        LayOpenSide(canvas, 216, RewardWrapping.Relic, 8);
        LayOpenSide(canvas, 164, cover, -4);
        LaySpine(canvas, new(-164, 82, 164, 166), DuskHigh, Night);
        LaySpine(canvas, new(-158, 0, 158, 82), cover.Paper, Mix(cover.Paper, cover.Dark, .6f));
        canvas.Tint(Box(-144, 0, -136, 82).Twin(0), Lamp);
    }

    static void LaySpine(SKCanvas canvas, SKRect box, SKColor high, SKColor low) =>
        canvas.Lay(Box(box, 14), high, low, Cream.Fade(.6f), 3, 4, 5, .5f);

    static void LayOpenSide(SKCanvas canvas, float top, RewardWrapping binding, float shift)
    {
        LaySpine(canvas, new(shift - 158, top, shift + 158, top + 54), binding.Paper, binding.Dark);
        canvas.Lay(
            Box(shift - 142, top + 10, shift + 158, top + 44, 8),
            PageLow,
            Page,
            PageEdge,
            4,
            strength: 0
        );
        using var leaves = Line(PageEdge.Fade(.6f), 2);
        canvas.DrawLine(shift - 120, top + 23, shift + 156, top + 23, leaves);
        canvas.DrawLine(shift - 90, top + 33, shift + 156, top + 33, leaves);
    }
}
