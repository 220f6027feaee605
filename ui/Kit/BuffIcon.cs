/*
 * Stacks a picture and a value on a drawn tab. Setting Kind looks up the buff's texture and info,
 * and hands colour, harmfulness and enhancement to the tab, which paints itself from them. Arrange
 * derives the picture's place and the text size from the icon's own size.
 */
namespace MorvellanUI;

/// <summary>
/// A buff's icon on a tab, which is rounded for helpful buffs and pointed for harmful ones. The
/// enhanced form of a buff has a gold rim and a gold plus.
/// </summary>
public class BuffIcon : Node
{
    readonly BuffTab tab = new();

    public BuffIcon() => Size = (44, 44);

    /// <summary>Sets the icon, and the tab's colour and shape, from a buff type.</summary>
    public EBuff Kind
    {
        set
        {
            var texture = Textures.Get($"Buff/{value}");
            // A texture that names an icon is replaced by that icon, while the tab's colour still
            // comes from the buff's own texture.
            Picture.Texture = texture.Icon is { } icon ? Textures.Get($"Icon/{icon}") : texture;
            Colour = texture.Paper;
            var info = BuffManager.GetInfo(value);
            IsHarmful = info.isDebuff;
            // An enhanced form has another buff as its basis; a plain buff is its own basis.
            tab.IsEnhanced = info.basis != value;
        }
    }

    public SKColor Colour
    {
        get => tab.Colour;
        set => tab.Colour = value;
    }
    public bool IsHarmful
    {
        get => tab.IsHarmful;
        set => tab.IsHarmful = value;
    }
    public Picture Picture { get; } = new() { Colour = Cream };
    public Label Value { get; } =
        new()
        {
            Face = Fonts.Title,
            Colour = SKColors.White,
            Outline = 3.2f,
            Align = (1, 1),
            Wraps = false,
        };

    /// <summary>Whether the value stands below the icon's middle, where a long one has most room.</summary>
    public bool HasCentredValue
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Arrange();
        }
    }

    protected override Node[] Nodes => [tab, Picture, Value];

    protected override void Arrange()
    {
        tab.Fill();
        Picture.Size = (Width * .72f, Height * .72f);
        Picture.At = (Width / 2, Height * .46f);
        Value.TextSize = MathF.Max(Fonts.MinSize, Width * .62f);
        Value.Align = (HasCentredValue ? .5f : 1, 1);
        // Negative insets widen the box beyond the icon. At width 44 a centred value gets 44 + 44
        // + 44 = 132 units. Otherwise the box ends 5 past the right edge, and a long number grows
        // to the left.
        Value.Fill(-Width, 0, HasCentredValue ? -Width : -5, -13);
    }
}

sealed class BuffTab : Cutout
{
    public SKColor Colour
    {
        get;
        set => Change(ref field, value);
    } = Middle;
    public bool IsHarmful
    {
        get;
        set => Change(ref field, value);
    }

    public bool IsEnhanced
    {
        get;
        set => Change(ref field, value);
    }

    protected override float Margin => 14;

    /// <summary>
    /// Must hold each property that Paint reads, or tabs that look different would share a key.
    /// </summary>
    protected override object BitmapKey => (Colour, IsHarmful, IsEnhanced);

    protected override void Paint(SKCanvas canvas)
    {
        var tab = Box(Bounds, Width * .28f);
        // The polygon covers the box's lower round corners, so only the top stays round. The point
        // ends at 1.16 of the height: about 51 on a tab 44 high, which is 7 below it and within
        // the margin of 14.
        if (IsHarmful)
            tab = Box(0, 0, Width, Height * .6f, Width * .16f)
                .Join(
                    Poly(
                        (0, Height * .3f),
                        (Width, Height * .3f),
                        (Width, Height * .8f),
                        (Width / 2, Height * 1.16f),
                        (0, Height * .8f)
                    )
                );
        canvas.Lay(
            tab,
            Mix(Colour, SKColors.White, .12f),
            Mix(Colour, Ink, .42f),
            IsEnhanced ? Gold : SKColors.White.Fade(.5f),
            IsEnhanced ? 4 : 1.8f,
            2,
            3,
            .5f
        );
        if (IsEnhanced)
            PaintPlus(canvas);
    }

    void PaintPlus(SKCanvas canvas)
    {
        // Fixed units around the top left corner: both bars run from -7 to 13, whatever the icon's
        // size.
        const float Centre = 3,
            Arm = 10,
            Half = 3.5f;
        var plus = Box(Centre - Arm, Centre - Half, Centre + Arm, Centre + Half, 1)
            .Join(Box(Centre - Half, Centre - Arm, Centre + Half, Centre + Arm, 1));
        canvas.Lay(plus, Gold, Gold, Cream, 1, 1, 2, .9f);
    }
}
