namespace MorvellanUI;

partial class BlockerProgress
{
    readonly NightSheet paper = new() { Active = false };
    readonly Node go = new() { Anchor = Vec2.Half, Size = (920, 560) };
    readonly Label topText = new()
    {
        At = (460, 110),
        Size = (840, 120),
        Face = Fonts.Title,
        TextSize = 60,
        MinSize = 32,
        Outline = 4,
        Align = (.5f, 1),
    };
    readonly Label progress = new()
    {
        At = (460, 420),
        Size = (840, 200),
        TextSize = 34,
        LineHeight = 1.35f,
        MinSize = 28,
        Align = (.5f, 0),
    };
    readonly CountDown countDown = new()
    {
        At = (460, 240),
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
        paper.Fill();
        go.Add(paper);
        foreach (var text in (Label[])[topText, progress, countDown])
            go.Add(text);
    }

    protected override Node[] Nodes => [go];
}
