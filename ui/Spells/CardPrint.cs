namespace MorvellanUI;

/// <summary>
/// A cached bitmap of a card, as it lies open (side 0) or left (-1) or right (1) of the open card.
/// </summary>
sealed class CardPrint : Cutout
{
    const float ShadowMargin = 48;

    public CardPrint(SpellCore core, int side, CardForm form, Vec2 size)
    {
        Side = side;
        Spell = new(form)
        {
            forCombat = true,
            Pivot = Vec2.Zero,
            Size = size,
        };
        Spell.SetCore(core);
        Size = size;
        Anchor = Vec2.Half;
        Alpha = 0;
    }

    public int Side { get; }

    /// <summary>The invisible card from which the bitmap is rendered.</summary>
    public Spell Spell { get; }

    /// <summary>Whether the card's numbers and its state may be out of date.</summary>
    public bool IsStale { get; set; }

    protected override float Margin => ShadowMargin;

    /// <summary>After the window was resized, the hand's old prints can wait for new ones.</summary>
    protected override Painting Painting => Painting.WhenThereIsTime;

    protected override Node[] Nodes => [model];

    Model model =>
        field ??= new()
        {
            Alpha = 0,
            LetsTouchesThrough = true,
            Children = [Spell],
        };

    public static float TurnAt(int side) => side * 1.4f;

    /// <summary>
    /// Does one step of the work of rendering; the older bitmap is shown meanwhile. Returns false
    /// if the print was up to date.
    /// </summary>
    public bool Advance()
    {
        if (IsStale)
        {
            IsStale = false;
            Spell.UpdateTooltip();
            Spell.UpdateUI(false);
        }
        model.Settle();
        // The first print is the dearest, so its paper and picture get a frame each.
        if (!IsReady && (Spell.Find<CardPaper>()!.Prepare() || Spell.Find<Picture>()!.Prepare()))
            return true;
        if (model.HasChanged)
            Repaint();
        model.HasChanged = false;
        return Prepare();
    }

    protected override void Paint(SKCanvas canvas)
    {
        canvas.RotateDegrees(TurnAt(Side), Width / 2, Height / 2);
        Spell.DrawOffScreen(canvas);
        // The card's own bitmap would only crowd the cache.
        Spell.Find<Collage>()!.Refresh();
    }

    /// <summary>Notices every layout change of the card.</summary>
    sealed class Model : Node
    {
        public bool HasChanged { get; set; }

        protected override void Arrange() => HasChanged = true;
    }
}
