namespace MorvellanUI;

/// <summary>
/// A heap of orbs, spread out so that few overlap. New orbs reuse freed positions, oldest first.
/// </summary>
[Allows(LayoutFault.Buried, "The orbs of a heap lie over each other")]
public sealed class ElementContainer : Collage
{
    const float OrbSize = 15;
    const int base0 = 2,
        base1 = 3;

    readonly Queue<Vec2> position = [];
    int index = 1;

    public ElementContainer() => Margin = OrbSize;

    public void Show(IEnumerable<SElement> orbs)
    {
        var left = orbs.ToList();
        // Of two like orbs, the one that came first goes.
        var gone = Children
            .Cast<Orb>()
            .Reverse()
            .Where(orb => !left.Remove(new(orb.Element, orb.IsReinforced)))
            .Reverse()
            .ToArray();
        // An orb that has changed its colour keeps its place.
        int changed = Math.Min(gone.Length, left.Count);
        for (int i = 0; i < changed; i++)
            (gone[i].Element, gone[i].IsReinforced) = (left[i].type, left[i].reinforced);
        foreach (var orb in gone[changed..])
            DelElement(orb);
        foreach (var info in left[changed..])
            AddElement(info);
    }

    /// <summary>Removes all orbs. The next ones are spread like those of a new heap.</summary>
    public void Reset()
    {
        Show([]);
        position.Clear();
        index = 1;
    }

    void AddElement(SElement info) =>
        Add(
            new Orb
            {
                At = Next,
                Size = (OrbSize, OrbSize),
                Element = info.type,
                IsReinforced = info.reinforced,
            }
        );

    void DelElement(Orb orb)
    {
        position.Enqueue(orb.At);
        orb.Destroy();
        orb.Detach();
    }

    Vec2 Next =>
        position.TryDequeue(out var free)
            ? free
            : Size * new Vec2(GetHaltonValue(base0, index), 1 - GetHaltonValue(base1, index++));

    /// <summary>
    /// A value of the Halton sequence: the number's digits in base b, mirrored behind the point.
    /// Successive values cover 0 to 1 evenly.
    /// </summary>
    internal static float GetHaltonValue(int b, int number)
    {
        float value = 0,
            part = 1;
        for (; number > 0; number /= b)
            value += number % b * (part /= b);
        return value;
    }
}
