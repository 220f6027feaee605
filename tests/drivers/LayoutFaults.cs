using System.Globalization;
using System.Reflection;
using System.Text.RegularExpressions;
using SkiaSharp;
using Group = MorvellanEngine.Group;
using Pointer = MorvellanEngine.Pointer;

namespace Morvellan.Drivers;

/// <summary>
/// Finds what a player would call a mistake in any screen: a button half outside the window, texts
/// over each other, a prize that never appears.
/// </summary>
public sealed partial class LayoutFaults
{
    /// <summary>What may overlap or reach over an edge, in units.</summary>
    const float Slack = 8;

    /// <summary>The area in which a picture and a name can belong to one entry.</summary>
    const float LargestEntry = 1000 * 300;

    /// <summary>How much of a picture or mark a paper may hide.</summary>
    const float LargestHidden = .2f;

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

    void FindOutside()
    {
        var window = SKRect.Inflate(Screen.Window, Slack, Slack);
        foreach (var it in shown)
            if (
                (it.IsButton || it.IsText || it.IsPicture || IsDrawing(it))
                && it.Scroller == null
                && !window.Contains(it.Ink)
            )
                Report(LayoutFault.Outside, it);

        static bool IsDrawing(SeenNode it) =>
            it.Node is Cutout and not Label and not Picture && IsLarge(it.Ink);
    }

    /// <summary>A row may carry smaller buttons, also in its middle.</summary>
    void FindCovered()
    {
        foreach (var button in buttons)
        {
            var middle = Headless.Middle(button.Node);
            if (!button.Clip.Contains(middle.X, middle.Y))
                continue;
            var hit = Pointer.HitsAt(middle).FirstOrDefault();
            var cover = shown.FirstOrDefault(it => it.Node == hit);
            bool isCarried =
                cover != null
                && (
                    cover.Scroller != button.Scroller
                    || IsWithin(cover.Area, button.Area) && !IsWithin(button.Area, cover.Area)
                );
            if (!isCarried && cover?.Above.Contains(button) != true)
                Report(LayoutFault.Covered, button, cover);
        }
    }

    void FindOverlaps()
    {
        foreach (var (a, b) in Pairs(buttons))
            if (Overlap(a, b) && !IsWithin(a.Area, b.Area) && !IsWithin(b.Area, a.Area))
                Report(LayoutFault.Overlap, a, b);
        foreach (var (a, b) in Pairs(texts))
            if (Overlap(a, b))
                Report(LayoutFault.Overlap, a, b);
        foreach (var (a, b) in Pairs(pictures))
            if (Overlap(a, b, part: .3f) && !BelongTogether(a, b))
                Report(LayoutFault.Overlap, a, b);
        foreach (var text in texts)
        foreach (var button in buttons)
            if (
                !text.Above.Contains(button)
                && Overlap(text, button)
                && !IsWithin(text.Visible, button.Area)
            )
                Report(LayoutFault.Overlap, text, button);
        foreach (var text in texts)
        foreach (var picture in shown.Where(it => it.IsPicture || IsObject(it)))
            if (
                Overlap(text, picture, part: .15f)
                && !IsWithin(text.Visible, picture.Visible)
                && !(IsMark(text) && BelongTogether(text, picture))
            )
                Report(LayoutFault.Overlap, text, picture);
    }

    void FindHiddenTexts()
    {
        foreach (var (i, text) in shown.Index())
            if (text.IsText && IsLarge(text.Visible))
                foreach (var above in shown.Skip(i + 1))
                    if (
                        (IsPaper(above) || above.IsPicture)
                        && above.Alpha > .5f
                        && Overlap(text, above)
                    )
                        Report(LayoutFault.Overlap, text, above);
    }

    /// <summary>A badge may hide a corner of a picture, and a picture part of its neighbour.</summary>
    void FindHiddenPictures()
    {
        foreach (var (i, picture) in shown.Index())
            if (
                (picture.IsPicture || IsRound(picture.Node) && picture.Node is not MapTile)
                && IsLarge(picture.Visible)
            )
                foreach (var above in shown.Skip(i + 1))
                    if (
                        IsPaper(above)
                        && above.Alpha > .5f
                        && above.Scroller == picture.Scroller
                        && !above.Above.Contains(picture)
                        && SKRect.Intersect(picture.Visible, above.Visible)
                            is { Width: > 0, Height: > 0 } hidden
                        && Size(hidden) > LargestHidden * Size(picture.Visible)
                    )
                        Report(LayoutFault.Overlap, picture, above);
    }

    void FindCrossedEdges()
    {
        for (int i = 0; i < shown.Length; i++)
        {
            var it = shown[i];
            if (
                !(
                    it.IsText
                    || it.IsButton
                    || it.Node is ScrollArea && !it.Area.Contains(Screen.Window)
                ) || !IsLarge(it.Visible)
            )
                continue;
            for (int k = i - 1; k >= 0; k--)
                if (
                    IsPaper(shown[k]) && shown[k].Visible.Contains(it.Visible.MidX, it.Visible.MidY)
                )
                {
                    if (!IsWithin(it.Visible, shown[k].Visible))
                        Report(LayoutFault.OverEdge, it, shown[k]);
                    break;
                }
        }
        foreach (var button in buttons)
            if (
                button.Parent is { } sheet
                && IsPaper(sheet)
                && button.Area.MidY > sheet.Area.Top
                && button.Area.MidY < sheet.Area.Bottom
                && MathF.Min(
                    MathF.Abs(button.Area.MidX - sheet.Area.Left),
                    MathF.Abs(button.Area.MidX - sheet.Area.Right)
                )
                    < .25f * button.Area.Width
            )
                Report(LayoutFault.OverEdge, button, sheet);
    }

    void FindMisplacedAndEmpty()
    {
        foreach (var button in buttons)
        {
            var parts = button
                .Branch.Where(it => it.Node is Cutout && !it.IsGone && IsLarge(it.Ink))
                .ToArray();
            if (parts.Length > 0 && ((Widget)button.Node).Interactable)
            {
                var drawn = parts.Select(it => it.Ink).Aggregate(SKRect.Union);
                var middle = button.Node.FromScreen((drawn.MidX, drawn.MidY));
                if (
                    !button.Node.Covers(middle)
                    || !drawn.Contains(button.Area.MidX, button.Area.MidY)
                    || MathF.Abs(drawn.MidX - button.Area.MidX) > button.Area.Width / 4
                )
                    Report(LayoutFault.Misplaced, button);
            }
            if (
                button.Node is Button and not Toggle
                && button.Node.GetType() != typeof(Button)
                && parts.All(IsPaper)
            )
                Report(LayoutFault.Empty, button);
        }
        foreach (var title in shown)
            if (title.Node is Ribbon or TooltipBox && IsLarge(title.Visible) && TextOf(title) == "")
                Report(LayoutFault.Empty, title);
    }

    /// <summary>Signs such as arrows may lie on their side.</summary>
    void FindOverturned()
    {
        foreach (var it in shown)
            if (it.Node is Cutout && it.IsOverturned)
                Report(LayoutFault.Overturned, it);
    }

    void FindTooSmall()
    {
        foreach (var text in texts)
            if (((Label)text.Node).SmallestSize * text.Scale < Fonts.MinSize - .1f)
                Report(LayoutFault.TooSmall, text);
    }

    /// <summary>What lies behind an opaque backdrop is not drawn, to save time.</summary>
    void FindInvisible()
    {
        int backdrop = all.FindLastIndex(it => it.Node is Backdrop { IsOpaque: true });
        foreach (var it in all.Skip(backdrop + 1))
            if (it.IsGone && it.Parent is not { IsGone: true } && it.Branch.Any(HasContent))
                Report(LayoutFault.Invisible, it);
        foreach (var it in shown)
            if (
                !(it.Area is { Width: > 0, Height: > 0 })
                && (
                    it.Node
                    is Label { Fit: Fit.None, Text: not "" }
                        or Picture { Texture: not null }
                        or WideCutout
                        or Widget
                )
            )
                Report(LayoutFault.Invisible, it);
    }

    static bool HasContent(SeenNode it) =>
        it.Node is Widget or Picture { Texture: not null } or Label { Text: not "" }
        || it.Node is Cutout and not Label and not Picture;

    void FindDetached()
    {
        foreach (var it in shown)
        foreach (var (member, node) in NodesHeldBy(it.Node))
            if (
                node is { Parent: null } and not Scene
                && node.Exists()
                && !IsAllowed(member, LayoutFault.Detached)
            )
                found.Add(
                    (
                        LayoutFault.Detached,
                        node,
                        $"Detached: {member.DeclaringType!.Name}.{member.Name}"
                    )
                );
    }

    void FindOutOfReach()
    {
        foreach (var area in shown)
            if (area.Node is ScrollArea scroll)
            {
                var content = area.Branch.FirstOrDefault(it => it.Node == scroll.Content);
                if (content == null)
                    continue;
                bool isVertical = scroll.Axes.HasFlag(Axes.Vertical),
                    isHorizontal = scroll.Axes.HasFlag(Axes.Horizontal);
                foreach (var it in content.Branch)
                    if ((it.IsText || it.IsButton) && !it.IsGone && it.Scroller == area)
                    {
                        var room = new SKRect(
                            isHorizontal ? content.Area.Left : area.Area.Left,
                            isVertical ? content.Area.Top : area.Area.Top,
                            isHorizontal ? content.Area.Right : area.Area.Right,
                            isVertical ? content.Area.Bottom : area.Area.Bottom
                        );
                        if (!IsWithin(it.Ink, room))
                            Report(LayoutFault.OutOfReach, it);
                    }
            }
    }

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

    /// <summary>Lists that scroll may end anywhere.</summary>
    void FindGaps()
    {
        foreach (
            var slots in shown
                .Where(it =>
                    it.Scroller == null
                    && it.Node is not Cutout
                    && it.Node.GetType() != typeof(Node)
                )
                .GroupBy(it => (it.Parent, it.Node.GetType()))
        )
        {
            int[] rows =
            [
                .. slots.GroupBy(it => MathF.Round(it.Area.MidY)).Select(row => row.Count()),
            ];
            if (rows is [> 2 and var first, .., var last] && last == first - 1)
                Report(LayoutFault.Gap, slots.Last());
        }
    }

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
            if (
                kinds[true].Any()
                && kinds[false].MinBy(Strength) is { } faint
                && Strength(faint) < kinds[true].Min(Strength) - .05f
            )
                Report(LayoutFault.Faint, faint);
        }

        static float Strength(SeenNode it) =>
            it
                .Branch.Where(part => part.Node is Cutout && IsLarge(part.Ink))
                .Select(part => part.Alpha)
                .DefaultIfEmpty(1)
                .Average();
    }

    /// <summary>
    /// Widgets can be touched unless their code says otherwise. Popups get the clicks on their parts.
    /// </summary>
    void FindUntouchable()
    {
        foreach (var it in shown)
            if (
                !it.Node.IsTouchable
                && it.Node is not Widget and not PopupBase
                && (it.Node.Get<IPointerClick>() != null || it.Node.Get<ILongPress>() != null)
            )
                Report(LayoutFault.Untouchable, it);
    }

    /// <summary>Cells without an edge of their own may touch, such as lines of text.</summary>
    void FindCrowded()
    {
        foreach (var group in shown.Where(it => it.Node is Group || it.Parent?.Node is ScrollArea))
        {
            SeenNode[] cells =
            [
                .. group.Branch.Where(it =>
                    it.Parent == group
                    && !it.IsGone
                    && (
                        it.Node is not Cutout
                        || group.Node is Group && it.Node is not Label and not Picture
                    )
                    && it.Node.GetType() != typeof(Node)
                ),
            ];
            foreach (var (a, b) in Pairs(cells))
                if (Touch(a.Area, b.Area) && Touch(Drawn(a), Drawn(b)))
                    Report(LayoutFault.Crowded, a, b);
            if (group.Node is Group && group.Area.Width > 0)
                foreach (var cell in cells)
                    if (
                        cell.Area.Left < group.Area.Left - Slack
                        || cell.Area.Right > group.Area.Right + Slack
                    )
                        Report(LayoutFault.Crowded, cell, group);
        }
        foreach (var (a, b) in Pairs(buttons))
            if (
                a.Parent == b.Parent
                && HasEdge(a)
                && HasEdge(b)
                && Touch(SKRect.Inflate(a.Area, LeastButtonGap, LeastButtonGap), b.Area)
                && Touch(SKRect.Inflate(Drawn(a), LeastButtonGap, LeastButtonGap), Drawn(b))
            )
                Report(LayoutFault.Crowded, a, b);

        static bool HasEdge(SeenNode it) => it.Node is StiffButton and not RoundButton or DropDown;

        static bool Touch(SKRect a, SKRect b)
        {
            var both = SKRect.Intersect(SKRect.Inflate(a, 1, 1), b);
            return both is { Width: > .5f, Height: > .5f }
                && MathF.Max(both.Width, both.Height) > Slack;
        }

        static SKRect Drawn(SeenNode cell) =>
            cell
                .Branch.Where(it => it.Node is Cutout && !it.IsGone && IsLarge(it.Ink))
                .Select(it => it.Ink)
                .DefaultIfEmpty(cell.Area)
                .Aggregate(SKRect.Union);
    }

    /// <summary>A glow or a shadow may reach far out, but on all sides.</summary>
    void FindAstray()
    {
        foreach (var it in shown)
            if (it.Node is Cutout cutout and not Label and not Picture)
            {
                var (painted, box) = PaintedArea.Of(cutout);
                float inside = Size(SKRect.Intersect(painted, box));
                if (inside < Size(painted) / 2 && inside < Size(box) / 2)
                    Report(LayoutFault.Astray, it);
            }
    }

    /// <summary>The balances stand in the top bar, which a popup on its own does not have.</summary>
    void FindMissingBalances()
    {
        if (!Loop.Scenes.Any(scene => scene.All<TopView>(evenInactive: true).Any()))
            return;
        int backdrop = all.FindLastIndex(it => it.Node is Backdrop { IsOpaque: true });
        var balances = all.Skip(backdrop + 1)
            .Where(it => !it.IsGone)
            .Select(it => it.Node)
            .OfType<IconCounter>()
            .Select(counter => CurrencyOf(counter.Icon.Path))
            .ToHashSet();
        foreach (var it in shown)
            if (PriceIn(it) is { } currency && !balances.Contains(currency))
                Report(LayoutFault.NoBalance, it);

        static string? PriceIn(SeenNode it) =>
            it.Node switch
            {
                Picture { Path: not "" } good when it.Above.Any(on => on.Node is PriceButton) =>
                    CurrencyOf(good.Path),
                Label { Text: var text }
                    when text.Contains("<sprite name=gold>")
                        && it.Above.Any(on => on.Node is Button) => "gold",
                _ => null,
            };

        static string CurrencyOf(string icon) =>
            icon == "Sticker/two-coins" ? "gold" : icon.Replace("Goods/", "");
    }

    /// <summary>
    /// In a fight, a card that lacks orbs shows which. Elsewhere only the filters of a list use such
    /// orbs, for what is switched off.
    /// </summary>
    void FindUnpaid()
    {
        foreach (var it in shown)
            if (
                it.Node is Spell { ShownState: ESpellState.NotEnough }
                && it.Branch.Select(part => part.Node).OfType<Orb>().ToArray() is [_, ..] cost
                && cost.All(orb => orb.IsPaid)
            )
                Report(LayoutFault.Unpaid, it);
        if (Combat.Current == null)
            foreach (var it in shown)
                if (it.Node is Orb { IsPaid: false } && !it.Above.Any(on => on.Node is Toggle))
                    Report(LayoutFault.Unpaid, it);
    }

    /// <summary>A price beyond the balance is red, and no other one is.</summary>
    void FindMispriced()
    {
        foreach (var button in buttons)
            if (
                button.Node is StiffButton and IPriced { HasPrice: true }
                && ShownPrice.On(button.Node) is { Balance: { } balance } price
                && (price.Colour == Colours.RedInk || price.Colour == Colours.CoralHigh)
                    != (balance < price.Amount)
            )
                Report(LayoutFault.Mispriced, button);
    }

    /// <summary>Compares each bar with the text on it or beside it, such as "12/40".</summary>
    void FindMismeasured()
    {
        foreach (var bar in shown)
            if (
                bar.Node is Bar { Value: var value }
                && texts
                    .Where(text => SKRect.Inflate(bar.Area, 60, 60).IntersectsWith(text.Ink))
                    .Select(PartOf)
                    .OfType<float>()
                    .ToArray()
                    is [var part]
                && MathF.Abs(part - value) > .02f
            )
                Report(LayoutFault.Mismeasured, bar);
    }

    /// <summary>The part that a text such as "12/40" names.</summary>
    static float? PartOf(SeenNode text)
    {
        return text.Node is Label label && Part.Match(label.Text) is { Success: true } match
            ? Math.Clamp(Number(match.Groups[1]) / Number(match.Groups[2]), 0, 1)
            : null;

        static float Number(Capture digits) =>
            float.Parse(digits.Value, NumberStyles.AllowThousands, CultureInfo.InvariantCulture);
    }

    /// <summary>
    /// Of several alike buttons, those with a padlock are the ones on the paper of what is shut.
    /// </summary>
    void FindFalseLocks()
    {
        foreach (
            var alike in buttons
                .Where(it => it.Node is StiffButton)
                .GroupBy(it => (it.Parent, it.Node.GetType()))
        )
        {
            var shut = alike.ToLookup(it => ((StiffButton)it.Node).Paper == ButtonPaper.Off);
            if (!shut[true].All(HasPadlock) && shut[false].FirstOrDefault(HasPadlock) is { } open)
                Report(LayoutFault.FalseLock, open);
        }
    }

    static bool HasPadlock(SeenNode it) =>
        it.Branch.Any(part => part.IsPicture && ((Picture)part.Node).Path == "Goods/lock");

    void FindLostIcons()
    {
        foreach (var it in shown)
            if (
                it.Node is Cutout cutout and not Label and not Picture
                && PaintedIcons.AreLost(cutout)
            )
                Report(LayoutFault.LostIcon, it);
    }

    [GeneratedRegex(@"^([\d,]+) ?/ ?([\d,]*[1-9][\d,]*)$")]
    private static partial Regex Part { get; }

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

    /// <summary>Whether two nodes are parts of one button or of another small thing.</summary>
    static bool BelongTogether(SeenNode a, SeenNode b)
    {
        var common = a.Above.First(b.Above.Contains);
        return common.Above.Any(it => it.Node is Widget) || common.Area.Width is > 0 and < 500;
    }

    /// <summary>Whether the node is a small painted thing, such as an orb or the cat.</summary>
    static bool IsObject(SeenNode it) =>
        it.Node is Cutout and not Label and not Picture
        && !IsPaper(it)
        && it.Area is { Width: > 0 and < 400, Height: > 0 and < 400 };

    /// <summary>Whether a text can lie on a picture, as a count with its outline or a tag can.</summary>
    static bool IsMark(SeenNode text) =>
        text.Node is Label { Outline: > 0 } || text.Parent?.Node is TextMark;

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

    void Report(LayoutFault kind, SeenNode node, SeenNode? other = null)
    {
        if (IsAllowed(node, kind) || other != null && IsAllowed(other, kind))
            return;
        string text = $"{kind}: {Describe(node)}";
        found.Add((kind, node.Node, other == null ? text : $"{text} and {Describe(other)}"));
    }

    public static string Describe(SeenNode node)
    {
        string path = string.Join('/', node.Above.Take(5).Reverse().Select(it => it.Node.Name));
        var (x, y, right, bottom) = (node.Ink.Left, node.Ink.Top, node.Ink.Right, node.Ink.Bottom);
        string text = node.Node is Label label ? $" \"{label.Text}\"" : "";
        return $"{path}{text} ({x:0}, {y:0} to {right:0}, {bottom:0})";
    }

    public static bool IsAllowed(SeenNode node, LayoutFault fault) =>
        node.Above.Any(it =>
            IsAllowed(it.Node.GetType(), fault)
            || it.Parent?.Above.Take(4)
                .SelectMany(holder => NodesHeldBy(holder.Node))
                .Any(held => held.Node == it.Node && IsAllowed(held.Member, fault)) == true
        );

    static bool IsAllowed(MemberInfo member, LayoutFault fault) =>
        member.GetCustomAttributes<AllowsAttribute>().Any(allowed => allowed.Fault == fault);

    static readonly Dictionary<Type, (FieldInfo, MemberInfo)[]> holders = [];

    /// <summary>The nodes in a node's own fields, each with the field or its property.</summary>
    public static IEnumerable<(MemberInfo Member, Node Node)> NodesHeldBy(Node holder)
    {
        foreach (var (field, member) in HoldersOf(holder.GetType()))
            if (field.GetValue(holder) is Node node)
                yield return (member, node);
    }

    static (FieldInfo, MemberInfo)[] HoldersOf(Type type)
    {
        if (holders.TryGetValue(type, out var known))
            return known;
        var result = new List<(FieldInfo, MemberInfo)>();
        for (var it = type; it != null && it != typeof(Node); it = it.BaseType)
            foreach (var field in it.GetFields(Members.OfInstance))
                if (typeof(Node).IsAssignableFrom(field.FieldType))
                    result.Add(
                        (
                            field,
                            field.Name.StartsWith('<')
                                ? it.GetProperty(
                                    field.Name[1..field.Name.IndexOf('>')],
                                    Members.OfInstance
                                ) ?? (MemberInfo)field
                                : field
                        )
                    );
        return holders[type] = [.. result];
    }
}
