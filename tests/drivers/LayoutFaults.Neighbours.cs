using SkiaSharp;

namespace Morvellan.Drivers;

/// <summary>Faults that show when a node is compared with those around it.</summary>
partial class LayoutFaults
{
    /// <summary>The least ratio between the brightness of a text or icon and of its ground.</summary>
    const float LeastTextContrast = 1.6f,
        LeastIconContrast = 1.3f;

    const float Scallops = 40;

    /// <summary>Lines further apart do not read as one block.</summary>
    const float LargestLineGap = 70;

    /// <summary>Smaller icons cover too few pixels of the tests' tiny window.</summary>
    const float LeastIcon = 44;

    /// <summary>
    /// Compares the colour of each text and plain icon with what lies behind it. What is faded on
    /// purpose keeps its colour, and an outline makes a ground of its own.
    /// </summary>
    void FindPale()
    {
        SeenNode[] inks = [.. shown.Where(it => ColourOf(it.Node) != null && IsLarge(it.Visible))];
        float[] alphas = [.. inks.Select(it => it.Node.Alpha)];
        foreach (var ink in inks)
            Fade(ink.Node, 0);
        using var image = Loop.Screenshot();
        foreach (var (ink, alpha) in inks.Zip(alphas))
            Fade(ink.Node, alpha);
        using var ground = SKBitmap.FromImage(image);
        foreach (var ink in inks)
        {
            if (
                ink.IsPicture && ink.Area.Width < LeastIcon
                || IsBelowAnotherLayer(ink)
                || IsBelowTip(ink)
                // The ground of what is half scrolled out reaches beyond the edge of its list.
                || ink.Visible.Height < ink.Ink.Height - 1
            )
                continue;
            float light = Brightness(ColourOf(ink.Node)!.Value),
                paper = ink.Node is Label { Outline: > 0 } outlined
                    ? Brightness(outlined.OutlineColour)
                    : Brightness(ground, Screen.ToPixels.MapRect(MiddleOf(ink)));
            if (
                (MathF.Max(light, paper) + .05f) / (MathF.Min(light, paper) + .05f)
                < (ink.IsText ? LeastTextContrast : LeastIconContrast)
            )
                Report(LayoutFault.Pale, ink);
        }

        static void Fade(Node ink, float alpha)
        {
            ink.Alpha = alpha;
            ink.FindAbove<Collage>()?.Refresh();
        }

        // A small picture can have a badge on its corner.
        static SKRect MiddleOf(SeenNode ink) =>
            ink.IsText ? ink.Visible : SKRect.Create(ink.Visible.MidX, ink.Visible.MidY, 0, 0);

        static SKColor? ColourOf(Node node) =>
            node switch
            {
                Label { Text: not "" } label => label.Colour,
                Picture { Lit: true } icon when ShownThings.FamilyOf(icon.Path) == "Icon" =>
                    icon.Colour,
                _ => null,
            };
    }

    /// <summary>A list may go on below a bar, whose scallops stand over its own edge.</summary>
    bool IsBelowAnotherLayer(SeenNode it) =>
        it.Scroller != null
        && shown
            .SkipWhile(other => other != it)
            .Any(above =>
                above.Scroller != it.Scroller
                && above.Node is Cutout
                && SKRect.Inflate(above.Visible, 0, Scallops).IntersectsWith(it.Visible)
            );

    bool IsBelowTip(SeenNode it) =>
        shown
            .SkipWhile(other => other != it)
            .Any(above =>
                above.Node is Cutout
                && above.Node.FindAbove<TooltipBox>() != null
                && above.Visible.IntersectsWith(it.Visible)
            );

    static float Brightness(SKBitmap picture, SKRect area)
    {
        var inside = SKRectI.Intersect(
            new((int)area.Left, (int)area.Top, (int)area.Right + 1, (int)area.Bottom + 1),
            picture.Info.Rect
        );
        float sum = 0;
        for (int x = inside.Left; x < inside.Right; x++)
        for (int y = inside.Top; y < inside.Bottom; y++)
            sum += Brightness(picture.GetPixel(x, y));
        return sum / Math.Max(1, inside.Width * inside.Height);
    }

    static float Brightness(SKColor colour)
    {
        return .2126f * Linear(colour.Red)
            + .7152f * Linear(colour.Green)
            + .0722f * Linear(colour.Blue);

        static float Linear(byte part) => MathF.Pow(part / 255f, 2.2f);
    }

    /// <summary>
    /// Looks for neighbours of one kind and size, and for centred lines one below the other, that are
    /// nearly, but not quite, in line.
    /// </summary>
    void FindAskew()
    {
        foreach (
            var alike in AlikeNeighbours()
                .SelectMany(it =>
                    it.GroupBy(one => (MathF.Round(one.Area.Width), MathF.Round(one.Area.Height)))
                )
        )
        foreach (var (a, b) in alike.Zip(alike.Skip(1)))
            if (
                a.Node.Turn == 0
                && b.Node.Turn == 0
                && (
                    IsNearly(a.Area.MidY - b.Area.MidY, a.Area.Height)
                        && MathF.Abs(a.Area.MidX - b.Area.MidX) > .8f * a.Area.Width
                    || IsNearly(a.Area.MidX - b.Area.MidX, a.Area.Width)
                        && MathF.Abs(a.Area.MidY - b.Area.MidY) > .8f * a.Area.Height
                )
            )
                Report(LayoutFault.Askew, a, b);
        foreach (
            var lines in texts.Where(IsLoneLine).OrderBy(it => it.Ink.Top).GroupBy(it => it.Parent)
        )
        foreach (var (a, b) in lines.Zip(lines.Skip(1)))
            if (
                a.Ink.Bottom < b.Ink.Top + Slack
                && b.Ink.Top - a.Ink.Bottom < LargestLineGap
                && MathF.Abs(a.Ink.MidX - b.Ink.MidX) is > 1.5f * Slack and var off
                && off < MathF.Min(a.Ink.Width, b.Ink.Width)
            )
                Report(LayoutFault.Askew, a, b);

        // What stands beside a text, such as an icon, moves it away from the middle.
        static bool IsLoneLine(SeenNode it) =>
            it.Node is Label { Align.X: .5f, Turn: 0 }
            && it.Scroller == null
            && !it.Parent!.Branch.Any(beside =>
                beside != it
                && beside.Parent == it.Parent
                && !beside.IsGone
                && !IsPaper(beside)
                && beside.Ink.Top < it.Ink.MidY
                && beside.Ink.Bottom > it.Ink.MidY
                && !beside.Ink.Contains(it.Ink.MidX, it.Ink.MidY)
            );

        static bool IsNearly(float distance, float size) =>
            MathF.Abs(distance) is > 1.5f and var off && off < size / 2;
    }

    /// <summary>Looks for one that has no tooltip although its neighbours have.</summary>
    void FindUnexplained()
    {
        foreach (var alike in AlikeNeighbours())
        {
            var tips = alike.ToLookup(it => it.Node.Get<ILongPress>() != null);
            if (tips[true].Any() && tips[false].FirstOrDefault() is { } mute)
                Report(LayoutFault.Unexplained, mute);
        }
    }

    /// <summary>
    /// Looks for an entry that says the same twice, for two rows or sections with one name, for a
    /// drop-down that offers the same twice, and for a page that only repeats its title.
    /// </summary>
    void FindRepeated()
    {
        foreach (
            var same in texts
                .Where(it => ((Label)it.Node).Term is not ("" or Label.NoTerm))
                .GroupBy(it => ((Label)it.Node).Text)
        )
        foreach (var (a, b) in Pairs([.. same]))
            if (
                IsOneEntry(a, b)
                || IsCaption(a) && IsCaption(b) && a.Parent!.Parent == b.Parent!.Parent
            )
                Report(LayoutFault.Twin, a, b);
        foreach (
            var same in shown
                .Where(it => it.Node is SectionHeading)
                .GroupBy(it => ((Label)it.Node).Text)
        )
            if (same.Count() > 1)
                Report(LayoutFault.Twin, same.First(), same.Last());
        foreach (var choice in all)
            if (
                choice.Node is DropDown { Options: var options }
                && options.DistinctBy(option => $"{option}").Count() < options.Count
            )
                Report(LayoutFault.Twin, choice);
        foreach (var title in texts.Where(it => it.Parent?.Node is Ribbon))
            if (
                texts.FirstOrDefault(it =>
                    it != title
                    && ((Label)it.Node).Text == ((Label)title.Node).Text
                    && it.Scroller == title.Scroller
                    && it.Above.Contains(title.Parent!.Parent!)
                    && !it.Above.Any(on => on.Node is Widget or TextMark)
                ) is
                { } again
            )
                Report(LayoutFault.Twin, title, again);

        // Alike parts of an entry, such as its buttons, may each say the same.
        static bool IsOneEntry(SeenNode a, SeenNode b)
        {
            var entry = a.Above.First(b.Above.Contains);
            return Size(entry.Area) is > 0 and < LargestEntry
                && PartOf(entry, a).GetType() != PartOf(entry, b).GetType();
        }

        static Node PartOf(SeenNode entry, SeenNode text) =>
            text.Above.First(it => it.Parent == entry).Node;

        static bool IsCaption(SeenNode text) =>
            text.Parent is { Node: not Widget } row
            && row.Branch.Count(it => it.IsText) == 1
            && row.Branch.Any(it => it.Node is Toggle or Slider or DropDown);
    }

    /// <summary>A picture keeps its proportions, so one in a narrow box comes out small.</summary>
    void FindSqueezed()
    {
        foreach (var picture in pictures)
            if (
                ((Picture)picture.Node).Texture!.Proportion
                    / (picture.Node.Width / picture.Node.Height)
                is < .6f
                    or > 1.6f
            )
                Report(LayoutFault.Squeezed, picture);
        foreach (var it in shown)
            if (
                MathF.Abs(it.Node.Scale.X / it.Node.Scale.Y) is < .55f or > 1.8f
                || IsRound(it.Node) && MathF.Abs(it.Node.Width - it.Node.Height) > 1
            )
                Report(LayoutFault.Squeezed, it);
    }

    /// <summary>Whether the node is as high as it is wide, wherever it stands.</summary>
    static bool IsRound(Node node) =>
        node
            is Orb
                or Dot
                or Seal
                or RoundButton
                or CarriedThing
                or GradeIcon
                or BuffIcon
                or PlayerFace
                or PlayerPortrait
                or Medallion
                or TierBadge
                or TakenTick
                or FavouriteStar
                or CountStar
                or DifficultyEmblem
                or MapTile;

    /// <summary>
    /// News, stars with a count and what clears a thing stand on its upper right, its tier and the
    /// player's star on its upper left, and how many there are on its lower right. What is not known
    /// yet has a question mark in its middle.
    /// </summary>
    void FindOffCorner()
    {
        foreach (var mark in shown)
            if (
                CornerOf(mark) is var (x, y)
                && IsLarge(mark.Ink)
                && mark.Above.Skip(1).FirstOrDefault(it => it.Area.Width > 0)?.Area is { } thing
                && mark.Ink.Width < .6f * thing.Width
                && (
                    MathF.Abs((mark.Ink.MidX - thing.Left) / thing.Width - x) > .4f
                    || MathF.Abs((mark.Ink.MidY - thing.Top) / thing.Height - y) > .4f
                )
            )
                Report(LayoutFault.OffCorner, mark);
    }

    static (float X, float Y)? CornerOf(SeenNode mark) =>
        (mark.Node, mark.Parent?.Node) switch
        {
            (RedDot or CountStar or CardRibbon, _) or (ClearButton, Pocket or GradeIcon) => (1, 0),
            (TierBadge or FavouriteStar, _) => (0, 0),
            (Label { Text: not "?" }, CarriedThing or GradeIcon or BuffIcon) => (1, 1),
            _ => null,
        };

    /// <summary>
    /// Badges on a corner are smaller than the button, and lights behind it are larger. A count over a
    /// picture is outlined.
    /// </summary>
    void FindLoose()
    {
        foreach (var part in shown)
            if (
                part.Node is Cutout and not Label
                && IsLarge(part.Ink)
                && part.Above.Skip(1).FirstOrDefault(it => it.Node is Widget) is { } button
                && part.Scroller == button.Scroller
                && part.Ink.Width / button.Area.Width is > .4f and < 1.2f
                && (
                    !button.Node.Covers(button.Node.FromScreen((part.Ink.MidX, part.Ink.MidY)))
                    || MathF.Abs(part.Ink.MidX - button.Area.MidX) - button.Area.Width / 2
                        > -.25f * part.Ink.Width
                )
            )
                Report(LayoutFault.Loose, part, button);
        foreach (var part in buttons)
            if (
                part.Parent is { Node: Widget, Area.Width: > 0 } whole
                && !part.Area.IntersectsWith(whole.Area)
            )
                Report(LayoutFault.Loose, part, whole);
        foreach (var text in texts)
            if (
                text.Above.FirstOrDefault(it => it.Node is Widget) is { Area.Width: > 0 } on
                && text.Scroller == on.Scroller
                && (text.Ink.MidX < on.Area.Left || text.Ink.MidX > on.Area.Right)
            )
                Report(LayoutFault.Loose, text, on);
        foreach (var text in texts)
            if (
                text.Above.FirstOrDefault(it => it.Node is StiffButton) is { } button
                && text.Ink.Height > .8f * button.Area.Height
            )
                Report(LayoutFault.Loose, text, button);
        foreach (var text in texts)
            if (
                text.Node is Label { Outline: 0 }
                && text.Above.FirstOrDefault(it => it.Node is Widget) is { } button
                && text.Scroller == button.Scroller
                && (
                    text.Ink.Bottom > button.Area.Bottom + Slack
                    || text.Ink.Top < button.Area.Top - Slack
                )
                && text.Ink.Width > .4f * button.Area.Width
            )
                Report(LayoutFault.Loose, text, button);
    }

    /// <summary>Looks for buttons that say different things with the same icon.</summary>
    void FindSameIcons()
    {
        foreach (var alike in AlikeNeighbours())
        foreach (
            var same in alike
                .Where(it => it is { IsButton: true, Node: PaperButton } && TextOf(it) != "")
                .Select(it =>
                    (
                        Button: it,
                        Icons: it.Branch.Where(part => part.IsPicture)
                            .Select(part => ((Picture)part.Node).Path)
                            .ToArray()
                    )
                )
                .Where(it =>
                    it.Icons is [var icon] && ShownThings.FamilyOf(icon) is "Icon" or "Sticker"
                )
                .GroupBy(it => it.Icons[0], it => it.Button)
        )
            if (same.Select(TextOf).Distinct().Count() > 1)
                Report(LayoutFault.Twin, same.First(), same.Last());
    }

    /// <summary>The words on buttons of one height are about as large. A sign may be larger.</summary>
    void FindUneven()
    {
        foreach (
            var row in buttons
                .Where(it => it.Node is PaperButton && TextOf(it).Length > 2)
                .GroupBy(it => (it.Parent, MathF.Round(it.Area.Height)))
        )
            if (
                row.MaxBy(SizeOf) is { } large
                && row.MinBy(SizeOf) is { } small
                && SizeOf(large) > 1.5f * SizeOf(small)
            )
                Report(LayoutFault.Askew, large, small);

        static float SizeOf(SeenNode button) =>
            button
                .Branch.Where(it => it.IsText)
                .Max(it => ((Label)it.Node).SmallestSize * it.Scale);
    }

    IEnumerable<IGrouping<(SeenNode?, Type), SeenNode>> AlikeNeighbours() =>
        shown
            .Where(it => it.Node is not Cutout && it.Node.GetType() != typeof(Node))
            .GroupBy(it => (it.Parent, it.Node.GetType()));
}
