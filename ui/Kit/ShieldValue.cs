using MorvellanEngine;
using MorvellanEngine.Paper;
using SkiaSharp;
using static MorvellanEngine.Paper.Colours;

namespace MorvellanUI.Kit;

/// how much shield somebody has
public sealed class ShieldValue : Node
{
    readonly Picture shield = new("Sticker/shield") { Colour = Colours.Shield };
    readonly Label value = new()
    {
        Face = Fonts.Title,
        MinSize = 20,
        MaxLines = 1,
        Colour = Rgb(0x0c3350),
        Align = Vec2.Half,
    };

    public ShieldValue() => Size = (60, 60);

    public string Value { get => value.Text; set => this.value.Text = value; }

    protected override Node[] Nodes => [shield, value];

    protected override void Arrange()
    {
        shield.Fill();
        value.TextSize = MathF.Max(30, Width * .38f);
        value.Fill(Width * .12f, 0, Width * .12f, Height * .1f);
    }
}
