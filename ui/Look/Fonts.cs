namespace MorvellanUI;

public static class Fonts
{
    public static readonly Face Title = new("Title", "KoreanTitle", 1.12f),
        Label = new("Label", "KoreanTitle", 1.25f),
        Reading = new("Reading", "KoreanReading", 1.3f, Label);
}
