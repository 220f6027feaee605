namespace MorvellanUI;

partial class BlockerProgress
{
    readonly Sheet go = new() { Anchor = Vec2.Half };
    readonly Label topText = Text(60),
        progress = Text(34);
    readonly CountDown countDown = new()
    {
        Size = (200, 90),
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
        (topText.Face, topText.Outline) = (Fonts.Title, 4);
        foreach (var text in (Label[])[topText, countDown, progress])
            go.Texts.Add(text);
    }

    protected override Node[] Nodes => [go];

    static Label Text(float size) =>
        new()
        {
            Size = (840, 0),
            Fit = Fit.Height,
            TextSize = size,
            LineHeight = 1.35f,
            Align = (.5f, 0),
            Active = false,
        };

    /// <summary>A paper that fits its texts.</summary>
    sealed class Sheet : Node
    {
        public Column Texts { get; } =
            new()
            {
                Anchor = Vec2.Half,
                Fit = Fit.Both,
                Align = (.5f, 0),
                Spacing = (0, 20),
            };

        public NightSheet Paper { get; } = new() { Active = false };

        protected override Node[] Nodes => [Paper.Filling(), Texts];

        protected override void Arrange() => Size = (920, Texts.Height + 120);
    }
}
