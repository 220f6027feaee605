using MorvellanEngine;
using MorvellanUI;

namespace Morvellan.Gallery;

public static class Titles
{
    public static Node Title() => new MainView();

    public static Node TitleKorean()
    {
        Terms.Language = "ko";
        return new MainView();
    }

    public static Node Settings() => Open(new MainView());

    public static Node SettingsKorean() => Open(TitleKorean());

    static Node Open(Node title)
    {
        _ = new SettingSaveClass();
        title.Children.OfType<SettingsPopup>().Single().Active = true;
        return title;
    }
}
