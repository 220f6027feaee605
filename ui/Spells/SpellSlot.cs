namespace MorvellanUI;

/// <summary>A place for a card, into which the card can glide from anywhere.</summary>
public sealed class SpellSlot : Node
{
    const float Glide = .5f;

    readonly List<Tween> glides = [];
    Vec2 position,
        scale = Vec2.One;

    /// <summary>
    /// The card. It becomes a child of the slot, but keeps its position on the screen.
    /// </summary>
    public Spell? Spell
    {
        get;
        set
        {
            field = value;
            if (value != null)
                Take(value);
        }
    }

    /// <summary>Stores the card's position and scale.</summary>
    public void Lock()
    {
        if (Spell is { } card)
            (position, scale) = (card.Place, card.Scale);
    }

    /// <summary>Restores what Lock has stored, and lets the card glide into the slot.</summary>
    public void Unlock()
    {
        if (Spell is not { } card)
            return;
        (card.Place, card.Scale) = (position, scale);
        ToOrigin();
    }

    public void ToOrigin()
    {
        if (Spell is not { } card)
            return;
        Stop();
        Take(card);
        glides.AddRange([
            card.MoveTo(Vec2.Zero, Glide),
            card.ScaleTo(1, Glide),
            card.TurnTo(0, Glide),
        ]);
    }

    protected override void OnDestroy() => Stop();

    void Take(Spell card)
    {
        var place = card.Place;
        Add(card);
        card.Anchor = Vec2.Half;
        card.Place = place;
    }

    void Stop()
    {
        foreach (var glide in glides)
            glide.Kill();
        glides.Clear();
    }
}
