namespace MorvellanUI;

/// <summary>
/// Renders the pictures of the cards in a hand, from the open card outwards: first what is shown, at
/// a steady pace also where frames are slow, and then what pointing at a card near by would show.
/// </summary>
sealed class PrintQueue
{
    /// <summary>
    /// At full size, for how many cards to each side prints are rendered ahead of need, and the
    /// frames between two of them.
    /// </summary>
    const int PrefetchDistance = 4,
        PrefetchInterval = 6;

    /// <summary>A print for every other frame of a fast machine.</summary>
    const float PrintsPerSecond = 30,
        MostPrintsPerFrame = 4;

    /// <summary>How many prints may be rendered now.</summary>
    float due;

    IReadOnlyList<HandCard> cards = [];

    /// <summary>The index of the open card.</summary>
    int open;

    /// <summary>Renders this frame's share. Call it once in each frame.</summary>
    public void Advance(IReadOnlyList<HandCard> cards, int open)
    {
        (this.cards, this.open) = (cards, open);
        due = MathF.Min(due + PrintsPerSecond * Clock.RealDelta, MostPrintsPerFrame);
        if (cards[open].Prepare(0))
            return;
        for (; due >= 1; due--)
            if (!PrepareNext(cards.Count, 1))
            {
                Prefetch();
                return;
            }
    }

    void Prefetch()
    {
        // At half the size a print takes a quarter of the time and of the memory.
        float area = Screen.PixelScale * Screen.PixelScale;
        int near = (int)(PrefetchDistance / area);
        if (Clock.Frame % (int)MathF.Ceiling(PrefetchInterval * area) == 0 && !PrepareNext(near, 0))
            PrepareNext(near, -1);
    }

    /// <summary>
    /// Prepares one print of the cards up to this distance: for their own side of the open card
    /// (1), as the open card (0) or for the other side (-1). Returns false if all are up to date.
    /// </summary>
    bool PrepareNext(int distance, int side)
    {
        for (int away = 1; away <= distance; away++)
            if (Prepare(open - away, -side) || Prepare(open + away, side))
                return true;
        return false;
    }

    bool Prepare(int index, int side) =>
        index >= 0 && index < cards.Count && cards[index].Prepare(side);
}
