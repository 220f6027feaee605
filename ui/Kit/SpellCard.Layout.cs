namespace MorvellanUI;

partial class SpellCard
{
    const float TitleRoom = 88;

    readonly CardLight light = new() { Active = false };
    readonly Body body;
    readonly CardPaper paper = new();
    readonly Row orbs = new() { Fit = Fit.Both };
    readonly TierBadge badge = new() { At = (44, 42) };
    readonly CardTear tear = new() { Active = false };
    readonly InkBlot blot = new() { Size = (230, 210), Active = false };
    readonly Picture hourglass = new("Sticker/hourglass")
    {
        Size = (148, 148),
        Colour = CreamQuiet.Fade(.55f),
        Active = false,
    };

    public SpellCard()
    {
        Size = (372, 540);
        body = new(this);
    }

    protected override Node[] Nodes => [light, body, blot, hourglass, StateValue];

    protected override void OnUpdate() => light.Alpha = Breath.Now;

    protected override void Arrange()
    {
        foreach (Node node in (Node[])[light, body, paper, tear])
            node.Fill();
        paper.WindowBottom = FitText();
        var window = paper.Window;
        float orb = IsSmall ? 52 : 46;
        Picture.Size = Vec2.One * MathF.Min(200, window.Height * .82f);
        Picture.At = (window.MidX, window.MidY - 6);
        foreach (var cost in orbs.Children)
            cost.Size = (orb, orb);
        orbs.Spacing = (orb * .16f, 0);
        orbs.At = (window.MidX, window.Bottom + 2);
        blot.At = hourglass.At = StateValue.At = (window.MidX, window.MidY);
        Cooldown.At = (Width - 28, -8);
        Title.At = (Width / 2, window.Bottom + 52);
        Title.Size = (Width - 40, 58);
        Text.At = (Width / 2, window.Bottom + TitleRoom + Text.Height / 2);
    }

    /// <summary>
    /// Sizes the text and returns where the window ends. A long text takes its room from the
    /// window.
    /// </summary>
    float FitText()
    {
        Text.MaxLines = IsSmall ? 1 : 0;
        Text.Size = (Width - 52, Text.Height);
        float room = Height - TitleRoom - 20,
            bottom = IsSmall ? 300 : Math.Clamp(room - Text.Preferred.Y, 130, 270);
        Text.Size = (Text.Width, room - bottom);
        return bottom;
    }

    /// <summary>The parts of the card that are darkened when the spell cannot be cast.</summary>
    sealed class Body : Collage
    {
        readonly SpellCard card;
        CardState state;

        public Body(SpellCard card) => (this.card, Margin) = (card, 64);

        protected override Node[] Nodes =>
            [
                card.paper,
                card.Picture,
                card.orbs,
                card.Cooldown,
                card.badge,
                card.Title,
                card.Text,
                card.tear,
            ];

        public void Darken(CardState state)
        {
            this.state = state;
            Refresh();
        }

        protected override float[]? Filter =>
            state switch
            {
                CardState.Ready => null,
                CardState.Short => Sheets.UnlitColours(),
                _ => Sheets.UnlitColours(.55f),
            };
    }
}
