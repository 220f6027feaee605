namespace Morvellan.Drivers;

/// <summary>Faults that mislead a player who chooses between things.</summary>
partial class LayoutFaults
{
    /// <summary>The area in which a picture and a name can belong to one entry.</summary>
    const float LargestEntry = 1000 * 300;

    /// <summary>Two choices of one screen that say the same. Rows of a list may do so.</summary>
    void FindTwins()
    {
        foreach (var (a, b) in Pairs(buttons))
            if (
                a.Scroller == null
                && b.Scroller == null
                && (a.Node, b.Node) is (PaperButton, PaperButton)
                && a.Parent == b.Parent
                && TextOf(a) is { Length: > 2 } text
                && text == TextOf(b)
            )
                Report(LayoutFault.Twin, a, b);
    }

    /// <summary>
    /// Looks for the smallest part of the screen that holds a picture and a name of its kind.
    /// </summary>
    void FindMisnamed(Func<Node, string?> read)
    {
        foreach (var picture in shown.Where(it => !it.IsText && IsLarge(it.Visible)))
            if (read(picture.Node) is { } thing)
                foreach (
                    var around in picture
                        .Above.Skip(1)
                        .TakeWhile(it => Size(it.Area) < LargestEntry)
                )
                {
                    var kin = around
                        .Branch.Where(it => it.IsText || it.Visible.Width > 0)
                        .Select(it => (it.IsText, Thing: read(it.Node)))
                        .Where(it =>
                            it.Thing != null
                            && ShownThings.FamilyOf(it.Thing) == ShownThings.FamilyOf(thing)
                        )
                        .Distinct()
                        .ToLookup(it => it.IsText, it => it.Thing);
                    if (!kin[true].Any())
                        continue;
                    if (
                        kin[true].Count() == 1
                        && kin[false].Count() == 1
                        && !kin[true].Contains(thing)
                    )
                        Report(
                            LayoutFault.Misnamed,
                            picture,
                            around.Branch.First(it =>
                                it.IsText && read(it.Node) == kin[true].First()
                            )
                        );
                    break;
                }
    }

    /// <summary>
    /// A page lights at most one button, and not the one that leaves. Of two that stand together, the
    /// other one differs from that.
    /// </summary>
    void FindTempting()
    {
        SeenNode[] enabled =
        [
            .. buttons.Where(it => it.Node is StiffButton { Interactable: true }),
        ];
        // Each row of a list has a next step of its own.
        foreach (
            var page in enabled
                .Where(it => PaperOf(it) == ButtonPaper.Lamp)
                .GroupBy(it => it.Scroller == null ? it.Node.FindAbove<Showable>() : it.Node.Parent)
        )
            if (page.Key != null && page.Count() > 1)
                Report(LayoutFault.Tempting, page.First(), page.Last());
        foreach (var row in enabled.GroupBy(it => it.Parent).Where(row => row.Count() > 1))
        foreach (var button in row)
            if (
                button.Node.Find<Label>()?.Term
                    is "Common/#Close"
                        or "Common/#No"
                        or "PopupYesNo/#NotNow"
                && (
                    PaperOf(button) == ButtonPaper.Lamp
                    || row.Count() == 2
                        && row.All(it => PaperOf(it) == PaperOf(button) && !IsTooDear(it))
                )
            )
                Report(LayoutFault.Tempting, button);

        static ButtonPaper PaperOf(SeenNode button) => ((StiffButton)button.Node).Paper;

        static bool IsTooDear(SeenNode button) =>
            button.Branch.Any(it =>
                it.Node is Label { Colour: var colour } && colour == Colours.RedInk
            );
    }
}
