namespace MorvellanUI;

/// <summary>what a spell card tells about using it</summary>
public enum CardState
{
    Ready,

    /// <summary>orbs are missing</summary>
    Short,

    /// <summary>not before some turns have passed</summary>
    Cooling,

    /// <summary>blotted: not in this turn</summary>
    Denied,

    /// <summary>torn: not again in this fight</summary>
    Gone,
}

/// <summary>An orb of a card's price.</summary>
public readonly record struct Cost(EElement Element, bool IsReinforced = false, bool IsPaid = true);

/// <summary>The face of a spell.</summary>
public partial class SpellCard : Node
{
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
            MinSize = 24,
            MaxLines = 1,
            Colour = Colours.Text,
            Align = Vec2.Half,
        };

    public Label Text { get; } = new() { Colour = Colours.Text, Align = Vec2.Half };

    /// <summary>small copies show one line of text</summary>
    public bool IsSmall
    {
        get => paper.IsSmall;
        set
        {
            paper.IsSmall = value;
            Size = (372, value ? 470 : 540);
            Unsettle();
        }
    }

    public IReadOnlyList<Cost> Cost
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

    /// <summary>hangs over the upper edge: how many turns it cools after a cast</summary>
    public CardRibbon Cooldown { get; } = new() { At = (344, -8) };

    public Tier Tier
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
            OnLight();
        }
    }

    /// <summary>for how many turns it still is cooling or blotted</summary>
    public Label StateValue { get; } =
        new()
        {
            Size = (148, 120),
            Face = Fonts.Title,
            TextSize = 100,
            MinSize = 40,
            Outline = 8,
            Align = Vec2.Half,
            Active = false,
        };

    /// <summary>whether it lies in the light of what can be cast now</summary>
    public bool IsLit
    {
        get;
        set
        {
            field = value;
            OnLight();
        }
    }

    void OnLight() => light.Active = IsLit && State == CardState.Ready;
}
