using MorvellanEngine;
using MorvellanEngine.Paper;

namespace MorvellanUI;

partial class BlockerProgress
{
    readonly Node go = new() { Anchor = Vec2.Half, Size = (920, 600) };
    readonly Label topText = new()
    {
        At = (460, 120),
        Size = (920, 160),
        Face = Fonts.Title,
        TextSize = 60,
        MinSize = 32,
        Outline = 4,
        Align = (.5f, 1),
    };
    readonly Label progress = new()
    {
        At = (460, 460),
        Size = (920, 240),
        TextSize = 34,
        LineHeight = 1.35f,
        MinSize = 24,
        Align = (.5f, 0),
    };
    readonly CountDown countDown = new()
    {
        At = (460, 270),
        Size = (200, 100),
        Face = Fonts.Title,
        TextSize = 80,
        Colour = Colours.Lamp,
        Outline = 5,
        Align = Vec2.Half,
        Active = false,
    };

    public BlockerProgress()
    {
        Fill();
        IsTouchable = true;
        Active = false;
        foreach (var text in (Label[])[topText, progress, countDown])
            go.Add(text);
    }

    protected override Node[] Nodes => [go];
}
