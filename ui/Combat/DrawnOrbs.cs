namespace MorvellanUI;

/// <summary>
/// The drawn orbs, a slot for each colour that they pay for. New ones fly in from the bag, and
/// those that go fly to where spent ones lie.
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
                At = (24 + i * Step + 210, Middle),
                Size = (64, 60),
                Face = Fonts.Title,
                TextSize = 48,
                MinSize = 30,
                Align = (1, .5f),
            }),
        ];
    }

    /// <summary>where orbs come from and go to</summary>
    public Node? Bag { get; set; }
    public Node? Spent { get; set; }

    protected override Node[] Nodes => [.. slots, .. counts];

    /// <summary>shows what is drawn now</summary>
    public void Show(IReadOnlyList<(SElement Orb, EElement Colour)> drawn)
    {
        var left = drawn.ToList();
        foreach (var row in shown.ToArray())
            if (!left.Remove((row.Orb, row.Colour)))
                Leave(row);
        foreach (var (orb, colour) in left)
            Enter(orb, colour);
        for (int colour = 0; colour < slots.Length; colour++)
            LineUp((EElement)colour);
    }

    void Enter(SElement orb, EElement colour)
    {
        var view = new Orb
        {
            Element = orb.type,
            IsReinforced = orb.reinforced,
            Glow = .8f,
            At = Place(Bag),
            Scale = (.4f, .4f),
        };
        view.ScaleTo(1, EffectManager.elementMoveDuration);
        shown.Add((orb, colour, Add(view)));
    }

    void Leave((SElement, EElement, Orb View) row)
    {
        shown.Remove(row);
        var way = row.View.MoveTo(Place(Spent), EffectManager.elementMoveDuration, Ease.QuadIn);
        row.View.ScaleTo(.4f, EffectManager.elementMoveDuration);
        way.Then(row.View.Destroy);
    }

    Vec2 Place(Node? other) => other?.PointIn(this, other.Extent / 2) ?? Vec2.Zero;

    /// <summary>the orbs of a colour side by side, closer when they are many</summary>
    void LineUp(EElement colour)
    {
        var row = shown.FindAll(row => row.Colour == colour);
        float step = MathF.Min(60, 138f / Math.Max(1, row.Count - 1));
        for (int i = 0; i < row.Count; i++)
        {
            Vec2 place = (24 + (int)colour * Step + 42 + i * step, Middle);
            if (row[i].View.At != place)
                row[i].View.MoveTo(place, EffectManager.elementMoveDuration);
        }
        // Grey orbs pay for nothing.
        int paying = row.Count(orb => orb.Orb.type != EElement.Grey);
        counts[(int)colour].Text = paying > 0 ? $"{paying}" : "";
    }
}
