namespace MorvellanUI;

/// <summary>
/// The tall page of an account's popup, below the top bar: a window at its head, and a row of
/// buttons under it. Its content is 936 wide, around x = 504.
/// </summary>
public sealed class AccountPage : PopupPage
{
    public const float Middle = 504,
        WindowTop = 34;

    readonly Row buttons = new()
    {
        Anchor = (.5f, 1),
        At = (0, 94),
        Fit = Fit.Both,
        Spacing = (24, 0),
    };

    public AccountPage(string titleTerm, Scenery scenery, float windowHeight)
    {
        (At, Size, TitleTerm, TitleSize) = ((540, 1022), (1008, 1480), titleTerm, 60);
        Add(new PageWindow(scenery, windowHeight) { At = (Middle, WindowTop + windowHeight / 2) });
        Add(buttons);
    }

    public PaperButton AddButton(string term, Action click, bool isMain = false)
    {
        var button = new PaperButton
        {
            Size = (isMain ? 460 : 320, 96),
            Paper = isMain ? ButtonPaper.Lamp : ButtonPaper.Page,
            Term = term,
        };
        button.Clicked += click;
        return buttons.Add(button);
    }
}
