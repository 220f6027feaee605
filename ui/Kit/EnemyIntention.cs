/*
 * Draws a tag with a picture and an optional value, and sizes it to that value. The setters pass
 * colours and fading on to the child nodes, which hold the state themselves. Arrange measures the
 * text and places everything by its width, and TagPaper paints the paper behind the picture and
 * the value.
 */
namespace MorvellanUI;

/// <summary>
/// A monster's next action, on a tag that hangs from a thread. The tag widens to fit its value.
/// </summary>
public class EnemyIntention : Node
{
    public static readonly SKColor Attack = Rgb(0xe5412f),
        Shield = Rgb(0x2b86c9),
        Buff = Rgb(0x3f9a4c),
        Debuff = Rgb(0x8a4fc0),
        Unknown = Rgb(0x7c8a92),
        More = Rgb(0xb6ffa0),
        Less = Rgb(0xffb4a6);

    /// <summary>Long enough to reach behind the top bar from above the smallest monster.</summary>
    readonly PaperThread thread = new() { Length = 340 };
    readonly TagPaper paper = new();
    readonly Picture cross = new("Sticker/cross-mark")
    {
        Size = (56, 56),
        Colour = Colours.HealthHigh,
        Active = false,
    };

    public EnemyIntention()
    {
        Size = (84, 74);
        Colour = Attack;
    }

    public SKColor Colour
    {
        get => paper.Colour;
        set
        {
            paper.Colour = value;
            // The same dark mix as the border in TagPaper.Paint, so that outline and border match;
            // change both together.
            Value.OutlineColour = Mix(value, Ink, .72f);
        }
    }

    public Picture Picture { get; } = new() { Size = (52, 52), Colour = Cream };
    public Label Value { get; } =
        new()
        {
            Face = Fonts.Title,
            Colour = SKColors.White,
            Outline = 4,
            Align = (0, .5f),
            Wraps = false,
        };

    /// <summary>Whether the tag is pale and crossed out, because nothing will come of the plan.</summary>
    public bool IsCrossedOut
    {
        get => cross.Active;
        set
        {
            cross.Active = value;
            // The cross itself keeps its full strength.
            thread.Alpha = paper.Alpha = Picture.Alpha = Value.Alpha = value ? .6f : 1;
        }
    }

    public float ThreadLength
    {
        get => thread.Length;
        set => thread.Length = value;
    }

    protected override Node[] Nodes => [thread, paper, Picture, Value, cross];

    protected override void Arrange()
    {
        // The text size must be set before Preferred is read, since the width depends on it.
        // Without a value the tag is 84 wide with the picture in the middle. A value 60 wide makes
        // it 142: the picture's centre is at 36, the text runs from 66 to 126, and 16 remain on
        // the right.
        Value.TextSize = Value.Letters > 2 ? 42 : 48;
        float text = Value.Text == "" ? 0 : Value.Preferred.X;
        Size = (text == 0 ? 84 : 82 + text, Height);
        paper.Fill();
        Picture.At = (text == 0 ? Width / 2 : 36, 43);
        Value.Size = (text, 56);
        Value.At = (66 + text / 2, 43);
        cross.At = (Width - 2, Height - 2);
    }
}

sealed class TagPaper : Cutout
{
    public SKColor Colour
    {
        get;
        set => Change(ref field, value);
    }

    protected override float Margin => 34;

    protected override object BitmapKey => Colour;

    protected override void Paint(SKCanvas canvas)
    {
        var tag = Cut(path =>
        {
            path.MoveTo(18, 0);
            path.LineTo(Width - 18, 0);
            path.LineTo(Width, 18);
            path.LineTo(Width, Height - 8);
            path.QuadTo(Width, Height, Width - 8, Height);
            path.LineTo(8, Height);
            path.QuadTo(0, Height, 0, Height - 8);
            path.LineTo(0, 18);
            path.Close();
        });
        // The border is the tag's shape grown by 5 and painted first, so that the tag covers all
        // but a rim.
        var border = tag.Grown(5);
        canvas.Shadow(border, 6, 8, .5f);
        canvas.Tint(border, Mix(Colour, Ink, .72f));
        var high = Mix(Colour, SKColors.White, .22f);
        using (var paper = Paints.Vertical(0, Height, high, Colour, Mix(Colour, Ink, .25f)))
            canvas.DrawPath(tag, paper);
        canvas.LitEdge(tag, SKColors.White.Fade(.7f), 2.5f);
        // The dot ends at 13.5, and the picture, 52 high and centred at 43, starts at 17, so they
        // stay apart.
        canvas.Tint(Disc(Width / 2, 9, 4.5f), Ink);
    }
}
