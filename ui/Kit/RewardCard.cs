namespace MorvellanUI;

/// <summary>
/// The colours of a reward card: its paper, and the dark and light tones of its window.
/// </summary>
public sealed record RewardWrapping(SKColor Paper, SKColor Dark, SKColor Light)
{
    public static readonly RewardWrapping Spell = new(Rgb(0x3a9aac), Rgb(0x123f54), Rgb(0xfff0b0)),
        Strengthen = new(Rgb(0x5fb06a), Rgb(0x1c5238), SKColors.White),
        Relic = new(Rgb(0xe0983a), Rgb(0x7a3a12), Rgb(0xfff6d0)),
        Boss = new(Rgb(0xd8492f), Rgb(0x6a1420), Rgb(0xffe27a)),
        Violet = new(Rgb(0x9a6ae0), Rgb(0x38207a), Rgb(0xf4dcff)),
        Sapphire = new(Rgb(0x3468c4), Rgb(0x101c58), Rgb(0xb8f0ff)),
        Spent = new(Rgb(0xd9c6a4), Rgb(0x8a785e), Rgb(0xe2d2b4)),
        Misty = new(Rgb(0x4a3f66), Rgb(0x1c1834), Rgb(0x6a5a92));

    static readonly RewardWrapping[] grades =
    [
        new(Rgb(0xb89a72), Rgb(0x54402c), Rgb(0xfff0d0)),
        new(Rgb(0x62b0d0), Rgb(0x1c4a6a), Rgb(0xe4f8ff)),
        Violet,
        new(Rgb(0xd8494f), Rgb(0x6a1420), Rgb(0xffd0b0)),
        new(Rgb(0xf6c022), Rgb(0x9a5408), Rgb(0xffffe0)),
    ];

    /// <summary>A wrapping in any colour, whose window tones are derived from it.</summary>
    public static RewardWrapping Of(SKColor paper) =>
        new(paper, Mix(paper, Rgb(0x180c24), .64f), Mix(paper, Cream, .85f));

    public static RewardWrapping OfGrade(int grade) =>
        grades[Math.Clamp(grade, 0, grades.Length - 1)];

    public static RewardWrapping OfTier(CardTier tier) =>
        tier switch
        {
            CardTier.Top => Relic,
            CardTier.Middle => grades[1],
            _ => grades[0],
        };

    public static RewardWrapping OfRelic(EDropType type) =>
        type is EDropType.Start or EDropType.Special
            ? Strengthen
            : OfTier((CardTier)Math.Max(0, type - EDropType.Low));

    /// <summary>The colour of the outline of light text on this paper.</summary>
    public SKColor Outline => Mix(Dark, Ink, .4f);
}

/// <summary>
/// A reward that is opened by pressing it. The card looks opened when it is not interactable.
/// </summary>
public class RewardCard : Button
{
    readonly RewardPaper paper = new();

    public RewardCard() => Size = (284, 390);

    public RewardWrapping Wrapping
    {
        get => paper.Wrapping;
        set
        {
            paper.Wrapping = value;
            OnStateChange();
        }
    }

    public Picture Picture { get; } = new() { IsOnPage = true };
    public Label Title { get; } =
        new()
        {
            Face = Fonts.Title,
            TextSize = 33,
            MinSize = 28,
            MaxLines = 1,
            Align = Vec2.Half,
        };
    public Label Note { get; } =
        new()
        {
            Face = Fonts.Label,
            TextSize = 28,
            MinSize = 28,
            MaxLines = 1,
            Align = Vec2.Half,
        };

    /// <summary>The quantity of the reward.</summary>
    public CountStar Count { get; } = new() { Anchor = (1, 0), At = (-26, 24) };

    protected override Node[] Nodes => [paper, Picture, Title, Note, Count];

    protected override void OnStart() => OnStateChange();

    protected override void OnStateChange()
    {
        paper.IsOpened = !Interactable;
        Picture.Lit = Interactable;
        Picture.Halo = Interactable ? .6f : 0;
        Title.Colour = Interactable ? Cream : Rgb(0x5a4a38);
        Note.Colour = Title.Colour.Fade(.95f);
        Title.Outline = Interactable ? 3 : 0;
        Title.OutlineColour = Mix(Wrapping.Dark, Ink, .3f);
        Scale = IsPressed ? (.97f, .97f) : Vec2.One;
    }

    protected override void Arrange()
    {
        paper.Fill();
        var window = paper.Window;
        float side = MathF.Min(window.Width, window.Height) * .8f;
        Picture.Size = (side, side);
        Picture.At = (window.MidX, window.MidY);
        Title.Size = (Width - 16, 44);
        Title.At = (Width / 2, Height - 76);
        Note.Size = (Width - 16, 36);
        Note.At = (Width / 2, Height - 39);
    }
}

[Paper]
sealed class RewardPaper : Cutout
{
    public RewardWrapping Wrapping
    {
        get;
        set => Change(ref field, value);
    } = RewardWrapping.Spell;
    public bool IsOpened
    {
        get;
        set => Change(ref field, value);
    }

    public SKRect Window => new(14, 14, Width - 14, Height - 106);

    protected override float Margin => 48;

    protected override object BitmapKey => (Wrapping, IsOpened);

    protected override Painting Painting => Painting.WhenThereIsTime;

    protected override void Paint(SKCanvas canvas)
    {
        if (!IsOpened)
            canvas.Glow(Bitten(Bounds, 18), LampLow.Fade(.55f), 15);
        canvas.Wrapper(Bounds, IsOpened ? RewardWrapping.Spent : Wrapping, Window, !IsOpened);
    }
}

/// <summary>A number on a gold star. The star is hidden when the text is empty.</summary>
public sealed class CountStar : Node
{
    readonly StarPaper star = new();

    public CountStar() => Size = (64, 64);

    public Label Label { get; } =
        new()
        {
            Face = Fonts.Label,
            TextSize = 34,
            MinSize = 28,
            Colour = Rgb(0x5a2c04),
            Align = Vec2.Half,
        };

    protected override Node[] Nodes => [star, Label];

    protected override void Arrange()
    {
        star.Active = Label.Text != "";
        star.Fill();
        Label.Fill(6, 0, 6, 0);
    }

    sealed class StarPaper : Cutout
    {
        protected override float Margin => 16;

        protected override object BitmapKey => true;

        protected override void Paint(SKCanvas canvas) =>
            canvas.Lay(
                Regular(Width / 2, Height / 2, Width / 2, 8, .1f, .8f),
                Rgb(0xfff0b4),
                Gold,
                SKColors.White,
                2,
                3,
                4,
                .5f
            );
    }
}
