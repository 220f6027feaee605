namespace MorvellanUI;

partial class SpellCard
{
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
        var window = paper.Window;
        float orb = IsSmall ? 52 : 46;
        Picture.Size = (200, 200);
        Picture.At = (window.MidX, window.MidY - 6);
        foreach (var cost in orbs.Children)
            cost.Size = (orb, orb);
        orbs.Spacing = (orb * .16f, 0);
        orbs.At = (window.MidX, window.Bottom + 2);
        blot.At = hourglass.At = StateValue.At = (window.MidX, window.MidY);
        Title.At = (Width / 2, IsSmall ? 358 : 323);
        Title.Size = (Width - 56, 48);
        Text.Wraps = true;
        if (IsSmall)
            Text.Style = Text.Style with
            {
                Face = Fonts.Label,
                Size = 28,
                Colour = TextQuiet,
                MaxLines = 1,
                MinSize = 22,
            };
        else
            Text.Style = Text.Style with
            {
                Face = Fonts.Reading,
                Size = 27,
                Colour = Colours.Text,
                MaxLines = 0,
                MinSize = 20,
                LineHeight = 1.22f,
            };
        Text.At = (Width / 2, IsSmall ? 403 : 432);
        Text.Size = (Width - 60, IsSmall ? 40 : 148);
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
