namespace MorvellanUI;

/// <summary>Tells why the card in the middle cannot be cast.</summary>
sealed class CardNote : Node
{
    readonly NightSheet paper = new() { Bite = 12 };
    readonly Label text = new()
    {
        Anchor = Vec2.Half,
        Face = Fonts.Label,
        TextSize = 28,
        Fit = Fit.Both,
        Wraps = false,
    };

    public CardNote()
    {
        paper.Fill();
        LetsTouchesThrough = true;
        Alpha = 0;
    }

    protected override Node[] Nodes => [paper, text];

    protected override void Arrange() => Size = text.Size + (52, 24);

    public void Show(ESpellState? state)
    {
        bool isSeen = state is not (null or ESpellState.Available or ESpellState.Invalid);
        if (isSeen && text.Term != Term(state))
            text.Term = Term(state);
        Alpha = Math.Clamp(Alpha + Clock.RealDelta / (isSeen ? .15f : -.08f), 0, 1);
    }

    static string Term(ESpellState? state) => $"SpellState/#{state}";
}
