namespace MorvellanUI;

/// <summary>
/// The drawn orbs, in one slot for each colour that they pay for. New orbs fly in from the bag, and
/// removed orbs fly to the spent pile, or burn out if they have left the fight.
/// </summary>
[Allows(LayoutFault.Overlap, "A card that is lifted lies over the counts")]
public sealed class DrawnOrbs : Node
{
    const float SlotWidth = 249,
        Step = 261,
        Middle = 43,
        BurnSeconds = .7f,
        NoteSeconds = 1.4f;

    readonly Slot[] slots;

    readonly Label[] counts;
    readonly List<(SElement Orb, EElement Colour, Orb View)> shown = [];
    readonly List<SElement> inFight = [];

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

    /// <summary>
    /// Animates the difference between the shown orbs and these. An orb that is not among all orbs
    /// of the fight any more burns out. If a spell was torn, it has taken as many orbs with it as
    /// it costs, and a note says so.
    /// </summary>
    public void Show(
        IReadOnlyList<(SElement Orb, EElement Colour)> drawn,
        IEnumerable<SElement> all,
        bool hasLostSpell
    )
    {
        var gone = inFight.ToList();
        inFight.Clear();
        inFight.AddRange(all);
        foreach (var orb in inFight)
            gone.Remove(orb);
        var left = drawn.ToList();
        bool hasBurnt = false;
        foreach (var row in shown.ToArray())
            if (!left.Remove((row.Orb, row.Colour)))
            {
                shown.Remove(row);
                if (gone.Remove(row.Orb))
                {
                    hasBurnt = true;
                    BurnOut(row.View);
                }
                else
                    FlyToSpent(row.View);
            }
        if (hasLostSpell && hasBurnt)
            SayWhy().Forget();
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

    void FlyToSpent(Orb orb)
    {
        var flight = orb.MoveTo(CentreOf(Spent), EffectManager.elementMoveDuration, Ease.QuadIn);
        orb.ScaleTo(.4f, EffectManager.elementMoveDuration);
        flight.Then(orb.Destroy);
    }

    static void BurnOut(Orb orb)
    {
        orb.ScaleTo(1.7f, BurnSeconds);
        orb.FadeTo(0, BurnSeconds, Ease.QuadIn).Then(orb.Destroy);
    }

    /// <summary>
    /// Says above the slots, beside the player's buffs, that orbs have left the fight with their spell.
    /// What the player gains by it is shown there first.
    /// </summary>
    async Task SayWhy()
    {
        await Frames.Seconds(.8f / EffectManager.UIEffectSpeed, Gone);
        var numbers = FindAbove<CombatView>()?.Find<FloatingNumbers>();
        await Frames.Until(() => numbers is not { ShowsGains: true }, Gone);
        var note = new Label
        {
            Size = (0, 50),
            Face = Fonts.Label,
            TextSize = 36,
            Outline = 8,
            At = (Width - 24, 0),
            Align = (1, .5f),
            Wraps = false,
            Term = "ViewCombat/#OrbsLeave",
        };
        Add(note);
        _ = new Sequence()
            .Append(note.MoveBy((0, -26), NoteSeconds, Ease.QuadOut))
            .Append(note.FadeTo(0, .3f))
            .Then(note.Destroy);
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
        counts[(int)colour].Text = $"{paying}";
    }
}
