/*
 * Opens the tooltip of each uncovered node that has one and returns a line of text for each fault
 * found. Misplaced drives the work: it clears the old tip, opens the next, reads its labels and
 * puts them through the checks below it. Most checks compare a node with its own tip, while IsSame
 * compares the tip with those opened earlier in the same call. The tooltips live in the one
 * TooltipManager, so only one node can be examined at a time.
 */
using System.Text.RegularExpressions;

namespace Morvellan.Drivers;

/// <summary>
/// Opens the tip of everything on screen, as a resting mouse does, and finds those that stay away or
/// belong to something else.
/// </summary>
public static partial class Tips
{
    /// <summary>
    /// Keeps what IsSame needs after the tooltip itself is cleared: the joined text, and the terms
    /// and picture paths of the node that opened it.
    /// </summary>
    readonly record struct Tip(SeenNode Node, string Text, HashSet<string> Look);

    /// <summary>Closes the tooltips that are open.</summary>
    public static IEnumerable<string> Misplaced()
    {
        // Without a tooltip manager nothing can be opened, so there are no faults to report.
        if (TooltipManager.Instance is not { } tooltips)
            return [];
        var faults = new List<string>();
        var tips = new List<Tip>();
        foreach (var it in LayoutFaults.Uncovered())
            if (
                it.Node is { IsActive: true } node
                && (node.Get<ILongPress>() != null || node.Get<IExplained>() != null)
                && node.FindAbove<TooltipManager>() == null
            )
            {
                // Labels are searched in the whole manager, so a tip left open would be counted as
                // this node's.
                TooltipManager.ClearTooltips();
                // A node with both interfaces is opened by its long press; ShowTooltipGameObject
                // serves those that only have IExplained.
                if (node.Get<ILongPress>() is { } explained)
                    explained.OnLongPress(new(node, Headless.Middle(node)));
                else
                    tooltips.ShowTooltipGameObject(node);
                var labels = tooltips.All<Label>().Where(label => label.Text != "").ToArray();
                if (labels is [])
                {
                    // An empty slot has nothing to explain, and takes no press.
                    if (
                        node.Get<ILongPress>() is Component
                        && node is not Widget { Interactable: false }
                        && !LayoutFaults.IsAllowed(it, LayoutFault.NoTip)
                    )
                        faults.Add($"NoTip: {LayoutFaults.Describe(it)} explains nothing");
                    // Leaving here keeps empty tips out of the list, where they would all have the
                    // same text.
                    continue;
                }
                var tip = new Tip(
                    it,
                    string.Join(" | ", labels.Select(label => label.Text)),
                    LookOf(node)
                );
                if (
                    OtherThing(node, labels) is { } other
                    && !LayoutFaults.IsAllowed(it, LayoutFault.WrongTip)
                )
                    faults.Add($"WrongTip: {LayoutFaults.Describe(it)} is explained as {other}");
                if (labels.Any(HasTwinColours))
                    faults.Add(
                        $"TwinColours: {LayoutFaults.Describe(it)} is explained with two amounts of one colour"
                    );
                if (DisabledThing(node, tooltips) is { } disabled)
                    faults.Add(
                        $"DisabledTip: {LayoutFaults.Describe(it)} is lit, but {disabled} is explained as disabled"
                    );
                // Find returns a default Tip when nothing matches, and its null Node fails the
                // pattern. Only the first earlier twin is named, so three equal tips give two
                // faults.
                if (tips.Find(known => IsSame(known, tip)).Node is { } twin)
                    faults.Add(
                        $"SameTip: {LayoutFaults.Describe(it)} and {LayoutFaults.Describe(twin)} both open \"{tip.Text}\""
                    );
                tips.Add(tip);
            }
        // Closes the tip of the last node, which no further turn of the loop would clear.
        TooltipManager.ClearTooltips();
        return faults;
    }

    /// <summary>Whether two things that have nothing in common are explained alike.</summary>
    static bool IsSame(Tip a, Tip b) =>
        a.Text == b.Text
        && a.Look.Count > 0
        && b.Look.Count > 0
        && !a.Look.Overlaps(b.Look)
        && !LayoutFaults.IsAllowed(a.Node, LayoutFault.SameTip)
        && !LayoutFaults.IsAllowed(b.Node, LayoutFault.SameTip);

    /// <summary>Whether amounts that differ in colour share one all the same.</summary>
    static bool HasTwinColours(Label label)
    {
        string[] colours =
        [
            .. ColouredAmount.Matches(label.Text).Select(amount => amount.Groups[1].Value),
        ];
        // Needs three or more different colours and at least one repeated. Red, green, blue, red
        // has three colours for four amounts and is a fault; red, red, green has only two and
        // passes.
        return colours.Distinct().Count() is > 2 and var different && different < colours.Length;
    }

    /// <summary>
    /// Matches only bare digits that fill the whole tag, so an amount with a sign or a comma is not
    /// counted.
    /// </summary>
    [GeneratedRegex(@"<color=(#\w+)>\d+</color>")]
    private static partial Regex ColouredAmount { get; }

    /// <summary>
    /// Two nodes count as related when these sets share an entry. Nodes without terms or pictures
    /// give an empty set, which IsSame never reports.
    /// </summary>
    public static HashSet<string> LookOf(Node node) =>
        [
            .. from part in node.All<Node>()
            let shown = part switch
            {
                Label { Term: var term } when term != Label.NoTerm => term,
                Picture { Path: var path } => path,
                _ => "",
            }
            where shown != ""
            select shown,
        ];

    /// <summary>What the node shows lit and its tip unlit.</summary>
    static string? DisabledThing(Node node, Node tip)
    {
        // Pictures are matched by path alone, so one unlit copy in the tip is enough, even beside
        // a lit one.
        var unlit = tip.All<Picture>().Where(it => !it.Lit).Select(it => it.Path).ToHashSet();
        return node.All<Picture>()
            .FirstOrDefault(it => it is { Lit: true, Texture: not null } && unlit.Contains(it.Path))
            ?.Path;
    }

    /// <summary>
    /// The thing that the tip names first, if it is of the kind that the node shows, but another.
    /// </summary>
    static string? OtherThing(Node node, Label[] tip)
    {
        // Goods are left out, so a price beside a relic does not make the node show two things.
        string[] things =
        [
            .. ShownThings.On(node).Where(it => ShownThings.FamilyOf(it) != "Goods"),
        ];
        // Judges only nodes that show exactly one thing, and one that has a name. Labels of other
        // families are skipped: for Relic/Aegis, a tip that names a snack and then Relic/Aegis
        // passes, but one whose first relic is another returns that relic.
        return
            things is [var thing]
            && ShownThings.NameOf(thing) != null
            && tip.Select(ShownThings.Of)
                .OfType<string>()
                .FirstOrDefault(it => ShownThings.FamilyOf(it) == ShownThings.FamilyOf(thing))
                is { } named
            && named != thing
            ? named
            : null;
    }
}
