namespace Morvellan.Gallery;

public static class Titles
{
    public static Node Title() => new MainView { Active = true };
}
