namespace Morvellan.Gallery;

public static class Titles
{
    public static Node Title() => new MainView { Active = true };

    public static Node Settings()
    {
        var title = Title();
        _ = new SettingSaveClass();
        title.Children.OfType<SettingsPopup>().Single().Active = true;
        return title;
    }
}
