/*
 * Drives the look of a key from one switch: setting Interactable updates the button, recolours the
 * first picture found and tints the label. The value is read back from the button, so it stays
 * false without one.
 */
using SkiaSharp;

namespace MorvellanCore;

/// <summary>Tints its button and label according to whether the button is interactable.</summary>
public class KeyButton : Component
{
    SKColor? orgTextColor;

    public required Label Label { get; init; }
    public SKColor OffColor { get; init; } = SKColors.White;
    public SKColor onColor { get; init; } = SKColors.White;

    public bool Interactable
    {
        get => Button?.Interactable == true;
        set
        {
            var colour = value ? onColor : OffColor;
            Button?.Interactable = value;
            Owner.Find<Picture>(evenInactive: true)?.Colour = colour;
            // The label's first colour is remembered, because multiplying the current colour would
            // compound the tint on each change.
            Label.Colour = Multiply(orgTextColor ??= Label.Colour, colour);
        }
    }

    public string key
    {
        get => Label.Text;
        set => Label.Text = value;
    }

    Button? Button => Owner.Get<Button>();

    static SKColor Multiply(SKColor a, SKColor b)
    {
        // A factor of 255 leaves the channel unchanged; 200 with 128 gives 100.39, rounded to 100.
        static byte Channel(byte a, byte b) => (byte)MathF.Round(a * b / 255f);
        return new(
            Channel(a.Red, b.Red),
            Channel(a.Green, b.Green),
            Channel(a.Blue, b.Blue),
            Channel(a.Alpha, b.Alpha)
        );
    }
}
