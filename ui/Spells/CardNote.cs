namespace MorvellanUI;

/// <summary>
/// A note that says why a card cannot be cast, or what protects the monsters that it would hit.
/// </summary>
[Allows(LayoutFault.Invisible, "It fades in while there is something to note")]
sealed class CardNote : Node
{
    readonly NightSheet paper = new() { Bite = 12 };
    readonly Label text = new()
    {
        Anchor = Vec2.Half,
        Face = Fonts.Label,
        TextSize = 32,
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

    protected override void Arrange() => Size = text.Size + (52, 12);

    /// <summary>Names what stops the card's hits, or shows nothing.</summary>
    public void ShowProtection(HitProtection? protection)
    {
        if (protection is { Left: var left })
            text.Set("LEFT", $"{left}");
        Show(protection is { Buff: var buff } ? $"SpellState/#Stopped_{buff}" : null);
    }

    /// <summary>Shows the text of a term, or nothing.</summary>
    public void Show(string? term)
    {
        bool isShown = term != null;
        if (isShown && text.Term != term)
            text.Term = term!;
        Alpha = Math.Clamp(Alpha + Clock.RealDelta / (isShown ? .15f : -.08f), 0, 1);
    }
}
