/*
 * Compares the colours and opacity of shown nodes with what those nodes say, and reports each
 * mismatch through Report. The checks read the lists shown, texts, pictures and buttons, so these
 * have to be filled first. One method looks for text colours that contradict a picture, a bar or a
 * padlock, and the other for things that are greyed or faded although they can be used or taken.
 * Both mostly judge a node by its siblings, not by fixed values.
 */
using System.Text.RegularExpressions;

namespace Morvellan.Drivers;

/// <summary>Faults in what colours say about a thing.</summary>
partial class LayoutFaults
{
    void FindMiscoloured()
    {
        // An entry counts only with exactly one picture of a thing directly in it. A lit picture
        // beside a quiet amount is a fault, and so is a grey picture beside a strong one, which is
        // why equality of Lit and IsDim reports.
        foreach (var entry in shown.Where(it => Size(it.Area) is > 0 and < LargestEntry))
            if (
                entry
                    .Branch.Where(it =>
                        it.Parent == entry && it.IsPicture && ShownThings.Of(it.Node) != null
                    )
                    .ToArray()
                    is [{ Node: Picture { Path: not "Goods/lock" } picture }]
                && entry.Branch.FirstOrDefault(it =>
                    it.Parent == entry && it.Node is Label label && Amount.IsMatch(label.Text)
                )
                    is { } amount
                && picture.Lit == IsDim(amount)
                // The boss box dims its pictures, but not their plain numbers, while its light runs.
                && (
                    picture.Lit
                    || amount.Node is Label { Outline: > 0 } or Label { Text: ['x', ..] }
                )
            )
                Report(LayoutFault.Miscoloured, amount);
        // A quiet colour is wrong once the part reaches 1, and GainLow is wrong below 1. At .4 a
        // quiet count passes and one in GainLow is reported; at 1 it is the reverse.
        foreach (var count in texts)
            if (
                PartOf(count) is { } part
                && (IsDim(count) || ((Label)count.Node).Colour == Colours.GainLow)
                && IsDim(count) == part >= 1
                && count.Parent!.Branch.Any(it => it.Node is Bar)
            )
                Report(LayoutFault.Miscoloured, count);
        foreach (
            var alike in buttons
                .Where(it => it.Node is StiffButton && it.Branch.Any(part => part.IsText))
                .GroupBy(it => (it.Parent, it.Node.GetType()))
        )
        {
            // All is true for an empty group, so buttons without a padlock among them are never
            // compared. One locked button with a strong name is enough to make a quiet name on an
            // open one misleading.
            var shut = alike.ToLookup(HasPadlock);
            if (!shut[true].All(HasDimName) && shut[false].FirstOrDefault(HasDimName) is { } open)
                Report(LayoutFault.Miscoloured, open);
        }

        // The text with the largest letters is taken as the name. The caller admits only buttons
        // with a text, so MaxBy finds one.
        static bool HasDimName(SeenNode button) =>
            IsDim(button.Branch.Where(it => it.IsText).MaxBy(it => ((Label)it.Node).SmallestSize)!);
    }

    static bool IsDim(SeenNode text) =>
        ((Label)text.Node).Colour is var colour
        && (colour == Colours.TextQuiet || colour == Colours.CreamQuiet);

    /// <summary>
    /// Matches whole texts such as "x12" or "+1,200", but not "3/5".
    /// </summary>
    [GeneratedRegex(@"^[-–+x×]?\d[\d,]*$")]
    private static partial Regex Amount { get; }

    /// <summary>
    /// Disabled controls, and things of which there are none, may be faded. A reward that waits to be
    /// taken may not be grey.
    /// </summary>
    void FindFaint()
    {
        foreach (var it in pictures)
            if (
                it.Node is Picture { Lit: false }
                && it.Above.Any(on => on.Node is RewardCell { IsLit: true })
            )
                Report(LayoutFault.Faint, it);
        foreach (var it in shown)
            if (
                it.Node
                is (Toggle or Slider or StiffButton)
                    and Widget { Interactable: true, Alpha: < .6f }
            )
                Report(LayoutFault.Faint, it);
        foreach (
            var alike in shown
                .Where(it => it.Node is not Cutout && it.Node.GetType() != typeof(Node))
                .GroupBy(it => (it.Parent, it.Node.GetType()))
        )
        {
            var kinds = alike.ToLookup(it =>
                it.Node is Widget { Interactable: false } || TextOf(it) == "0"
            );
            // The faintest usable sibling is held against the faintest unusable one: beside .6, a
            // strength of .5 is reported and .57 is not.
            if (
                kinds[true].Any()
                && kinds[false].MinBy(Strength) is { } faint
                && Strength(faint) < kinds[true].Min(Strength) - .05f
            )
                Report(LayoutFault.Faint, faint);
        }

        // A node without large cutouts counts as fully opaque, which also keeps Average from
        // failing on an empty sequence.
        static float Strength(SeenNode it) =>
            it
                .Branch.Where(part => part.Node is Cutout && IsLarge(part.Ink))
                .Select(part => part.Alpha)
                .DefaultIfEmpty(1)
                .Average();
    }
}
