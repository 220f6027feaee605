namespace Morvellan.Gallery;

/// <summary>Writes an .ico file, which holds a picture for each size that a desktop shows.</summary>
static class IconFile
{
    static readonly int[] sizes = [16, 20, 24, 32, 40, 48, 64, 128, 256];

    /// <summary>The icon is drawn on a square of 128 units.</summary>
    public static void Write(string file, Action<SKCanvas> draw)
    {
        byte[][] pictures = [.. sizes.Select(size => Draw(size, draw))];
        using var writer = new BinaryWriter(File.Create(file));
        WriteNumbers(0, 1, sizes.Length);
        const int heading = 6,
            entry = 16;
        int start = heading + entry * sizes.Length;
        foreach (var (size, picture) in sizes.Zip(pictures))
        {
            // 256 does not fit into a byte, and is written as 0.
            writer.Write([(byte)size, (byte)size, 0, 0]);
            WriteNumbers(1, 32);
            writer.Write(picture.Length);
            writer.Write(start);
            start += picture.Length;
        }
        Array.ForEach(pictures, writer.Write);

        void WriteNumbers(params ReadOnlySpan<int> numbers)
        {
            foreach (int number in numbers)
                writer.Write((short)number);
        }
    }

    static byte[] Draw(int size, Action<SKCanvas> draw)
    {
        using var surface = SKSurface.Create(new SKImageInfo(size, size));
        surface.Canvas.Scale(size / 128f);
        draw(surface.Canvas);
        using var picture = surface.Snapshot();
        using var png = picture.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }
}
