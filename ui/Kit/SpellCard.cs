namespace MorvellanUI;

/// <summary>Whether a card is shown as castable and, if not, why.</summary>
public enum CardState
{
    Ready,

    /// <summary>The drawn orbs cannot pay the cost.</summary>
    Short,

    /// <summary>The spell is on cooldown.</summary>
    Cooling,

    /// <summary>The spell is denied for this turn; shown by an ink blot.</summary>
    Denied,

    /// <summary>The spell is used up for this fight; shown by a tear.</summary>
    Gone,

    /// <summary>The spell has been cast and has left the book.</summary>
    Left,
}

/// <summary>How much of a card is shown.</summary>
public enum CardForm
{
    Full,

    /// <summary>A narrow card with a summary in place of the rule text.</summary>
    Narrow,

    /// <summary>A card of which only the left edge shows, with picture and cost.</summary>
    LeftEdge,
    RightEdge,
}

/// <summary>One orb of a card's cost.</summary>
public readonly record struct CostOrb(
    EElement Element,
    bool IsReinforced = false,
    bool IsPaid = true
);

/// <summary>
/// Draws a spell card from plain values. <see cref="Spell"/> connects it to the rules.
/// </summary>
public partial class SpellCard : Node
{
    /// <summary>The width of an edge's card that lies below the next one.</summary>
    public const float Overlap = 44;

    public EElement Element
    {
        get => paper.Element;
        set => paper.Element = value;
    }
    public bool IsReinforced
    {
        get => paper.IsReinforced;
        set => paper.IsReinforced = value;
    }
    public Picture Picture { get; } = new() { Halo = .55f };

    public Label Title { get; } =
        new()
        {
            Face = Fonts.Title,
            TextSize = 38,
            MinSize = 28,
            MaxLines = 2,
            LineHeight = 1,
            Colour = Colours.Text,
            Align = Vec2.Half,
        };

    public Label Text { get; } =
        new()
        {
            TextSize = 30,
            MinSize = Fonts.MinSize,
            LineHeight = 1.14f,
            Colour = Colours.Text,
            Align = Vec2.Half,
        };

    public CardForm Form
    {
        get => paper.Form;
        init => (paper.Form, Size) = (value, SizeOf(value));
    }

    public IReadOnlyList<CostOrb> Cost
    {
        get;
        set
        {
            field = value;
            orbs.Clear();
            foreach (var cost in value)
                orbs.Add(
                    new Orb
                    {
                        Element = cost.Element,
                        IsReinforced = cost.IsReinforced,
                        IsPaid = cost.IsPaid,
                    }
                );
        }
    } = [];

    /// <summary>Lets the card say that its spell costs nothing, if it has room for words.</summary>
    public bool IsFree
    {
        set => free.Active = value && Form is (CardForm.Full or CardForm.Narrow);
    }

    /// <summary>A snack's number of uses, which it has instead of a cost.</summary>
    public Label Uses { get; } =
        new()
        {
            Size = (300, 50),
            Face = Fonts.Title,
            TextSize = 34,
            MinSize = 26,
            MaxLines = 1,
            Outline = 5,
            Align = Vec2.Half,
            Active = false,
        };

    /// <summary>The ribbon that shows the spell's cooldown in turns.</summary>
    public CardRibbon Cooldown { get; } = new() { Anchor = (1, 0), At = (-24, -8) };

    public CardTier Tier
    {
        get => badge.Tier;
        set => badge.Tier = value;
    }

    public CardState State
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            body.Darken(value);
            Picture.Glows = value == CardState.Ready;
            tear.Active = value == CardState.Gone;
            hourglass.Active = value == CardState.Cooling;
            blot.Active = value == CardState.Denied;
            StateValue.Active = hourglass.Active || blot.Active;
        }
    }

    /// <summary>The number of turns for which the card stays on cooldown or denied.</summary>
    public Label StateValue { get; } =
        new()
        {
            Size = (148, 120),
            Face = Fonts.Title,
            TextSize = 100,
            MinSize = Fonts.MinSize,
            Outline = 8,
            Align = Vec2.Half,
            Active = false,
        };

    public static Vec2 SizeOf(CardForm form) =>
        form switch
        {
            CardForm.Full => (372, 540),
            CardForm.Narrow => (224, 440),
            _ => (120, 440),
        };
}
