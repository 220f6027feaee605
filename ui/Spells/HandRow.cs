namespace MorvellanUI;

/// <summary>
/// How the cards of a hand share its width. One card is open, and each of the others shows a strip
/// beside it. Where a strip lies depends only on its side, so that no strip moves away from a pointer
/// that comes nearer.
/// </summary>
/// <param name="Strips">The width of each card's strip.</param>
/// <param name="Average">The width of an average strip when the room was last shared out.</param>
/// <param name="Slim">The width of a strip that the open card leaves out.</param>
sealed record HandRow(float[] Strips, float Average, float Slim)
{
    public const float Width = 1080;

    const float SideMargin = 8,
        WidestStrip = 212;

    /// <summary>A strip of this width shows the card's picture and cost.</summary>
    const float ClearStrip = 76;

    /// <summary>In a crowded hand, the width of the slim strips as a part of the average.</summary>
    const float SlimPart = .84f;

    /// <summary>
    /// An added card takes its room from at least so many strips, and from more if these would get
    /// narrower than this part of the average.
    /// </summary>
    const int Givers = 4;
    const float LeastPart = .75f;

    static readonly float full = SpellCard.SizeOf(CardForm.Full).X;

    float Left => (Width - full + Slim - StripsBetween(0, Strips.Length)) / 2;

    float StripsBetween(int first, int end)
    {
        float sum = 0;
        for (int i = first; i < end; i++)
            sum += Strips[i];
        return sum;
    }

    /// <summary>Shares out the room beside the open card.</summary>
    /// <param name="isWide">Whether a crowded hand gives each card a wider strip.</param>
    public static HandRow Of(params bool[] isWide)
    {
        int ready = isWide.Count(static it => it),
            others = isWide.Length - ready - 1;
        float room = Width - 2 * SideMargin - full,
            average = MathF.Min(WidestStrip, room / Math.Max(1, isWide.Length - 1)),
            wide = average,
            slim = average;
        if (average < ClearStrip && ready > 0 && others > 0)
        {
            wide = MathF.Min(ClearStrip, (room - others * SlimPart * average) / ready);
            slim = (room - ready * wide) / others;
        }
        return new(Array.ConvertAll(isWide, it => it ? wide : slim), average, slim);
    }

    /// <summary>
    /// Adds a card as near to an index as there are strips on both sides. It gets the room of a
    /// strip, which those beside it share out, so that all others keep their places. The card at
    /// <paramref name="home"/>, if there is one, keeps its width.
    /// </summary>
    public (HandRow Row, int Index) Insert(int index, int home)
    {
        bool isLeft = home > 0 && (index <= home || home == Strips.Length - 1);
        var (start, end) = isLeft ? (0, home) : (home + 1, Strips.Length);
        int margin = Math.Min(Givers, end - start) / 2;
        index = Math.Clamp(index, start + margin, end - margin);

        int first = index,
            last = index;
        float room = 0;
        while (last - first < Givers || room < LeastPart * Average * (last - first + 1))
            if (first > start && (last == end || index - first <= last - index))
                room += Strips[--first];
            else if (last < end)
                room += Strips[last++];
            else
                break;
        int givers = last - first;
        if (givers == 0)
            return (Of(new bool[Strips.Length + 1]), index);

        var strips = Strips.ToList();
        for (int i = first; i < last; i++)
            strips[i] *= givers / (givers + 1f);
        strips.Insert(index, room / (givers + 1));
        return (this with { Strips = [.. strips] }, index);
    }

    /// <summary>The width that a card takes while it is open.</summary>
    public float OpenWidth(int card) => full - Slim + Strips[card];

    /// <summary>The x of the open card's centre: its usual place, or as near to another as it fits.</summary>
    public float Centre(int open, float? heldAt = null)
    {
        float half = OpenWidth(open) / 2;
        return heldAt is { } x && open > 0 && open < Strips.Length - 1
            ? Math.Clamp(x, Left + half, Width - Left - half)
            : Left + StripsBetween(0, open) + half;
    }

    /// <summary>
    /// The x of each card: of the open one's centre, and of the outer edges of the others. Their
    /// strips fill the row, also beside a card that is held elsewhere.
    /// </summary>
    public float[] Places(int open, float? heldAt)
    {
        float[] places = new float[Strips.Length];
        float half = OpenWidth(open) / 2,
            centre = places[open] = Centre(open, heldAt),
            left = Left,
            right = Width - left,
            stretchLeft = (centre - half - left) / StripsBetween(0, open),
            stretchRight = (right - centre - half) / StripsBetween(open + 1, Strips.Length);
        for (int i = 0; i < open; i++)
        {
            places[i] = left;
            left += Strips[i] * stretchLeft;
        }
        for (int i = Strips.Length - 1; i > open; i--)
        {
            places[i] = right;
            right -= Strips[i] * stretchRight;
        }
        return places;
    }
}
