namespace MorvellanUI;

/// <summary>
/// Opens the tooltips of its node and the node's descendants on a click or a long press.
/// </summary>
public sealed class ExplainedByTouch : Component, IPointerClick, ILongPress
{
    /// <summary>The node to place the tooltips beside; by default the owner.</summary>
    public Node? Beside { get; init; }

    /// <summary>The node whose tooltips are opened; by default the owner.</summary>
    public Node? Subject { get; init; }

    public void OnPointerClick(PointerEvent touch)
    {
        if (!CombatView.IsHurried)
            Explain();
    }

    public void OnLongPress(PointerEvent touch) => Explain();

    void Explain()
    {
        var info = TooltipManager.GetTooltipInfo(Subject ?? Owner);
        if (info.HasContent())
            TooltipManager.Explain(info, Beside ?? Owner);
    }
}

public static class Explanations
{
    /// <summary>Lets a click, a long press and a resting mouse open the same tooltip.</summary>
    public static void ExplainBy(this Button button, Action show)
    {
        button.Clicked += show;
        button.Add(new LongPress(show));
    }

    /// <summary>
    /// Lets a long press and a resting mouse explain a button that does something else on a click.
    /// The tooltip opens beside the button, or beside a group that it belongs to.
    /// </summary>
    public static void ExplainAside(this Button button, string keyword, Node? group = null) =>
        button.Add(
            new LongPress(() =>
                TooltipManager.Explain(new() { keywords = [keyword] }, group ?? button)
            )
        );

    /// <summary>
    /// Makes a press on the node open the tooltip of a keyword, beside the node or its group.
    /// </summary>
    public static void ExplainAs(this Node node, string keyword, Node? group = null) =>
        node.ExplainWith(info => info.keywords.Add(keyword), group);

    /// <summary>Makes a press open the tooltip of a keyword whose text says a number.</summary>
    public static void ExplainAs(this Node node, string keyword, int number) =>
        node.ExplainWith(info =>
        {
            info.keywords.Add(keyword);
            info.keywordNumbers[keyword] = number;
        });

    /// <summary>Makes a press on the node open a tooltip of these entries.</summary>
    public static void ExplainWith(this Node node, Action<STooltip> explain, Node? group = null)
    {
        node.IsTouchable = true;
        node.Add(new Explanation(explain));
        node.Add(new ExplainedByTouch { Beside = group });
    }

    sealed class Explanation(Action<STooltip> explain) : Component, IExplained
    {
        public void Explain(STooltip info) => explain(info);
    }
}
