namespace MorvellanUI;

/// <summary>
/// The drawn orbs, in one slot for each colour that they pay for. New orbs fly in from the bag, and
/// removed orbs fly to the spent pile.
/// </summary>
public sealed class DrawnOrbs : Node
{
    const float SlotWidth = 249,
        Step = 261,
        Middle = 43;

    readonly Slot[] slots;
    readonly Label[] counts;
    readonly List<(SElement Orb, EElement Colour, Orb View)> shown = [];

    public DrawnOrbs()
    {
        Size = (Screen.Width, 2 * Middle);
        Pivot = Vec2.Zero;
        var colours = Enumerable.Range(0, 4);
        slots =
        [
            .. colours.Select(i => new Slot
            {
                At = (24 + i * Step, 0),
                Pivot = Vec2.Zero,
                Size = (SlotWidth, 2 * Middle),
                Round = 24,
                Depth = .7f,
                Rim = ((EElement)i).Tones.Main,
            }),
        ];
        counts =
        [
            .. colours.Select(i => new Label
            {
                At = (24 + i * Step + 204, Middle),
                Size = (64, 60),
                Face = Fonts.Title,
                TextSize = 48,
                MinSize = 30,
                Align = (1, .5f),
            }),
        ];
    }

    /// <summary>The node from which new orbs fly in.</summary>
    public Node? Bag { get; set; }
    public Node? Spent { get; set; }

    protected override Node[] Nodes => [.. slots, .. counts];

    /// <summary>Animates the difference between the shown orbs and these.</summary>
    public void Show(IReadOnlyList<(SElement Orb, EElement Colour)> drawn)
    {
        var left = drawn.ToList();
        foreach (var row in shown.ToArray())
            if (!left.Remove((row.Orb, row.Colour)))
                RemoveOrb(row);
        foreach (var (orb, colour) in left)
            AddOrb(orb, colour);
        for (int colour = 0; colour < slots.Length; colour++)
            LineUp((EElement)colour);
    }

    void AddOrb(SElement orb, EElement colour)
    {
        var view = new Orb
        {
            Element = orb.type,
            IsReinforced = orb.reinforced,
            Glow = .8f,
            At = CentreOf(Bag),
            Scale = (.4f, .4f),
        };
        view.ScaleTo(1, EffectManager.elementMoveDuration);
        shown.Add((orb, colour, Add(view)));
    }

    void RemoveOrb((SElement, EElement, Orb View) row)
    {
        shown.Remove(row);
        var flight = row.View.MoveTo(
            CentreOf(Spent),
            EffectManager.elementMoveDuration,
            Ease.QuadIn
        );
        row.View.ScaleTo(.4f, EffectManager.elementMoveDuration);
        flight.Then(row.View.Destroy);
    }

    Vec2 CentreOf(Node? other) => other?.PointIn(this, other.Extent / 2) ?? Vec2.Zero;

    /// <summary>
    /// Lays out the orbs of one colour in a row, closer together when there are many.
    /// </summary>
    void LineUp(EElement colour)
    {
        var row = shown.FindAll(row => row.Colour == colour);
        float step = MathF.Min(60, 112f / Math.Max(1, row.Count - 1));
        for (int i = 0; i < row.Count; i++)
        {
            Vec2 place = (24 + (int)colour * Step + 37 + i * step, Middle);
            if (row[i].View.At != place)
                row[i].View.MoveTo(place, EffectManager.elementMoveDuration);
        }
        // Grey orbs pay for nothing.
        int paying = row.Count(orb => orb.Orb.type != EElement.Grey);
        counts[(int)colour].Text = paying > 0 ? $"{paying}" : "";
    }
}
