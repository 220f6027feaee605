namespace MorvellanUI;

public static class Fonts
{
    /// <summary>The smallest text that can be read in a desktop window.</summary>
    public const float MinSize = 28;

    public static readonly Face Label = new("Label", "KoreanTitle", 1.25f),
        Title = new("Title", "KoreanTitle", 1.12f) { SmallFigures = (40, Label) },
        Reading = new("Reading", "KoreanReading", 1.3f, Label);
}
