using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Morvellan.Drivers;

/// <summary>
/// Finds what a player would call a mistake in any screen: a button half outside the window, texts
/// over each other, a prize that never appears.
/// </summary>
public sealed partial class LayoutFaults
{
    /// <summary>What may overlap or reach over an edge, in units.</summary>
    const float Slack = 8;

    readonly List<SeenNode> all = SeenNode.All();

    /// <summary>The visible nodes that no popup or overlay covers.</summary>
    readonly SeenNode[] shown;
    readonly SeenNode[] buttons,
        texts,
        pictures;
    readonly List<(LayoutFault Kind, Node Node, string Text)> found = [];

    LayoutFaults()
    {
        shown = [.. Uncovered(all)];
        buttons = [.. shown.Where(it => it.IsButton && IsLarge(it.Visible))];
        texts = [.. shown.Where(it => it.IsText && IsLarge(it.Visible))];
        pictures = [.. shown.Where(it => it.IsPicture && IsLarge(it.Visible))];
        FindOutside();
        FindCovered();
        FindOverlaps();
        FindHiddenTexts();
        FindUncentred();
        FindMisset();
        FindEndlessPeriods();
        FindOverturned();
        FindHiddenPictures();
        FindCrossedEdges();
        FindMisplacedAndEmpty();
        FindTooSmall();
        FindInvisible();
        FindDetached();
        FindOutOfReach();
        FindTwins();
        FindMisnamed(ShownThings.Of);
        FindMisnamed(ShownThings.TraitOf);
        FindTempting();
        FindGaps();
        FindFaint();
        FindMiscoloured();
        FindUntouchable();
        FindCrowded();
        FindAstray();
        FindMissingBalances();
        FindUnpaid();
        FindMispriced();
        FindMismeasured();
        FindFalseLocks();
        FindLostIcons();
        FindPale();
        FindAskew();
        FindUnexplained();
        FindSameIcons();
        FindRepeated();
        FindSqueezed();
        FindLoose();
        FindOffCorner();
        FindLopsided();
        FindOffCentre();
        FindLeaning();
        FindOffAxis();
        FindOffLine();
        FindRagged();
        FindUneven();
        FindShifted();
        FindCoveringLists();
        FindOffRow();
        FindLonePartsAside();
        FindSpilt();
        FindBuried();
        FindJolts();
        FindTilted();
        FindDrifted();
        FindDwarfed();
        FindTiny();
        FindOffCaption();
        FindOffEdge();
        FindHighAmounts();
        FindOverturnedHems();
        FindRedGains();
        FindNamesAside();
        FindEndlessWaits();
    }

    /// <summary>
    /// Describes the faults that are still there when the scene has had time to settle.
    /// </summary>
    public static IEnumerable<string> Find(Headless game)
    {
        var first = new LayoutFaults().found;
        if (first.Count == 0)
            return [];
        game.Run(3, frame: .1f);
        var later = new LayoutFaults().found.Select(fault => (fault.Kind, fault.Node)).ToHashSet();
        return first
            .Where(fault => later.Contains((fault.Kind, fault.Node)))
            .Select(fault => fault.Text);
    }

    /// <summary>The visible nodes that no popup or overlay covers.</summary>
    public static SeenNode[] Uncovered() => [.. Uncovered(SeenNode.All())];

    static IEnumerable<SeenNode> Uncovered(List<SeenNode> all)
    {
        int cover = all.FindLastIndex(it =>
            it.Node.GetType().IsDefined(typeof(CoversScreenAttribute), inherit: true)
        );
        return all.Skip(cover + 1).Where(it => !it.IsGone);
    }

    static string TextOf(SeenNode button) =>
        string.Join(' ', button.Branch.Where(it => it.IsText).Select(it => ((Label)it.Node).Text));

    static bool IsPaper(SeenNode it)
    {
        var kind = it.Node.GetType();
        if (!papers.TryGetValue(kind, out bool isPaper))
            papers[kind] = isPaper = kind.IsDefined(typeof(PaperAttribute), inherit: true);
        return isPaper;
    }

    static readonly Dictionary<Type, bool> papers = [];

    static bool IsLarge(SKRect area) => area is { Width: > 2, Height: > 2 };

    static bool IsWithin(SKRect inner, SKRect outer) =>
        SKRect.Inflate(outer, Slack, Slack).Contains(inner);

    /// <summary>
    /// Whether two nodes share more than this part of the smaller one. What is scrolled below a bar
    /// may do so.
    /// </summary>
    static bool Overlap(SeenNode a, SeenNode b, float part = 0)
    {
        var both = SKRect.Intersect(a.Visible, b.Visible);
        return a.Scroller == b.Scroller
            && both.Width > Slack
            && both.Height > Slack
            && Size(both) > part * MathF.Min(Size(a.Visible), Size(b.Visible));
    }

    static float Size(SKRect area) => area.Width * area.Height;

    static IEnumerable<(SeenNode, SeenNode)> Pairs(SeenNode[] nodes)
    {
        for (int i = 0; i < nodes.Length; i++)
        for (int k = i + 1; k < nodes.Length; k++)
            if (!nodes[k].Above.Contains(nodes[i]))
                yield return (nodes[i], nodes[k]);
    }

    /// <summary>Notes a fault under the name of the method that has found it.</summary>
    void Report(
        LayoutFault kind,
        SeenNode node,
        SeenNode? other = null,
        [CallerMemberName] string rule = ""
    )
    {
        if (IsAllowed(node, kind) || other != null && IsAllowed(other, kind))
            return;
        string text = Describe(node) + (other == null ? "" : $" and {Describe(other)}");
        found.Add((kind, node.Node, $"{kind}: {text}, says {rule}"));
    }

    public static string Describe(SeenNode node)
    {
        string path = string.Join('/', node.Above.Take(5).Reverse().Select(it => it.Node.Name));
        var (x, y, right, bottom) = (node.Ink.Left, node.Ink.Top, node.Ink.Right, node.Ink.Bottom);
        string text = node.Node is Label label ? $" \"{label.Text}\"" : "";
        return $"{path}{text} ({x:0}, {y:0} to {right:0}, {bottom:0})";
    }
}
