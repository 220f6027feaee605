namespace MorvellanUI;

/// <summary>
/// The page of a popup that fills the screen. Two valances lie where the lobby has its bars: the
/// upper one with the title and up to two balances, the lower one with the buttons.
/// </summary>
public sealed class FullPage : Node
{
    public FullPage(string titleTerm, string[] balances, Node[] content, params Node[] buttons)
    {
        float step = balances.Length > 2 ? 50 : 70;
        (AnchorMax, Pivot, Alpha, Clips) = (Vec2.One, Vec2.Zero, 0, true);
        Node[] nodes =
        [
            .. content,
            new Valance
            {
                At = (540, 90),
                Size = (1080, 180),
                IsTouchable = true,
            },
            new Ribbon
            {
                At = (540, 92),
                Term = titleTerm,
                MaxWidth = 560,
            },
            .. balances.Select(
                (goods, i) =>
                    new ConsumableViewer(goods)
                    {
                        Pivot = (1, .5f),
                        At = (1044, 91 + step * (i - (balances.Length - 1) / 2f)),
                    }
            ),
            new Valance
            {
                At = (540, 1852),
                Size = (1080, 136),
                StandsUp = true,
                IsTouchable = true,
            },
            new Row
            {
                At = (540, 1850),
                Fit = Fit.Both,
                Spacing = (24, 0),
                Children = buttons,
            },
        ];
        foreach (var node in nodes)
            Add(node);
    }
}
