namespace Morvellan.Gallery;

public static class Titles
{
    public static Node Title() => new MainView { Active = true };

    public static Node TitleKorean()
    {
        Terms.Language = "ko";
        return new MainView { Active = true };
    }

    public static Node Settings() => Open(new MainView { Active = true });

    public static Node SettingsKorean() => Open(TitleKorean());

    static Node Open(Node title)
    {
        _ = new SettingSaveClass();
        title.Children.OfType<SettingsPopup>().Single().Active = true;
        return title;
    }
}
