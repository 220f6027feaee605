namespace Morvellan.Gallery;

public static class Snacks
{
    /// <summary>All snacks in catalogue order, large and small.</summary>
    public static Node AllSnacks() =>
        new Board { Children = [.. Snack.SnackInfos.Skip(1).SelectMany(Show)] };

    static Node[] Show(SSnack snack, int i)
    {
        var (x, y) = (126 + i % 5 * 207, 130 + i / 5 * 236);
        string path = $"Snack/{snack.Type}";
        return
        [
            new Picture(path) { At = (x - 28, y), Size = (130, 130) },
            new Picture(path) { At = (x + 66, y + 40), Size = (48, 48) },
        ];
    }
}
