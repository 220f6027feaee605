/*
 * Connects the engine's theme hooks to the fonts, colours, filters and pictures defined elsewhere
 * in the UI; it holds no state and only chooses or combines.
 */
namespace MorvellanUI;

/// <summary>Hands the cut-paper look to the engine.</summary>
public sealed class PaperTheme : Theme
{
    public override Face DefaultFace => Fonts.Reading;

    public override SKColor DefaultTextColour => Cream;

    public override SKColor DefaultOutlineColour => Ink;

    // The Korean fonts also cover Japanese and many symbols.
    public override SKTypeface FallbackTypeface(bool isBold) =>
        isBold ? Fonts.Title.Korean : Fonts.Reading.Korean;

    public override SKColor? ParseTagColour(string value) => TextColours.Parse(value);

    public override SKColor AdaptTagColour(TextStyle style, SKColor colour) =>
        TextColours.Adapt(style, colour);

    public override SKColorFilter CreateUnlitFilter(bool isOnPage) =>
        isOnPage ? CutPaper.Faded() : CutPaper.Unlit();

    public override IEnumerable<Texture> LoadTextures() =>
        [.. PictureTable.Load(), OrbPaint.Ether, RagDoll.Relic];

    /// <summary>
    /// Tries flags first, then "Icon/" and "Sticker/" paths. The result is null when the path is
    /// neither, or when it names an icon that does not exist.
    /// </summary>
    public override Texture? CreateTexture(string path) =>
        Countries.CreateFlag(path) ?? PictureTable.FromIconPath(path);
}
