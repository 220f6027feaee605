/*
 * Searches the screen for nodes that are there but out of place, blank, upside down, tiny, hidden,
 * detached or beyond scrolling. The methods don't call one another; they share the lists all,
 * shown, buttons and texts, which must be filled before, and hand their finds to Report. Only the
 * search for detached nodes writes to found itself. FindInvisible starts from all instead of
 * shown, because it asks about nodes that are gone.
 */
using SkiaSharp;

namespace Morvellan.Drivers;

/// <summary>Faults of what is there, but cannot be seen, read or clicked.</summary>
partial class LayoutFaults
{
    void FindMisplacedAndEmpty()
    {
        foreach (var button in buttons)
        {
            var parts = button
                .Branch.Where(it => it.Node is Cutout && !it.IsGone && IsLarge(it.Ink))
                .ToArray();
            // Aggregate throws on an empty sequence, so a button that draws nothing skips this
            // check and is left to the one for empty buttons.
            if (parts.Length > 0 && ((Widget)button.Node).Interactable)
            {
                var drawn = parts.Select(it => it.Ink).Aggregate(SKRect.Union);
                var middle = button.Node.FromScreen((drawn.MidX, drawn.MidY));
                // The middle of the drawing must hit the button, and the middle of the button must
                // lie in the drawing. Sideways the two may differ by a quarter of the width, so by
                // 50 on a button 200 wide.
                if (
                    !button.Node.Covers(middle)
                    || !drawn.Contains(button.Area.MidX, button.Area.MidY)
                    || MathF.Abs(drawn.MidX - button.Area.MidX) > button.Area.Width / 4
                )
                    Report(LayoutFault.Misplaced, button);
            }
            // All is also true without any parts, so a button that draws nothing is as empty as
            // one that shows bare paper. Toggles and nodes of exactly the type Button are exempt.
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

    /// <summary>A long name may have narrower letters, but no lower ones.</summary>
    void FindTooSmall()
    {
        // SmallestSize is multiplied by the height scale alone, so narrowing a text doesn't count
        // against it. The .1 absorbs rounding.
        foreach (var text in texts)
            if (((Label)text.Node).SmallestSize * text.HeightScale < Fonts.MinSize - .1f)
                Report(LayoutFault.TooSmall, text);
    }

    /// <summary>What lies behind an opaque backdrop is not drawn, to save time.</summary>
    void FindInvisible()
    {
        // Without an opaque backdrop the index is -1, and the search then starts at the first
        // node.
        int backdrop = all.FindLastIndex(it => it.Node is Backdrop { IsOpaque: true });
        // Only the topmost node of a vanished branch is reported, and only if something in that
        // branch has content; otherwise one hidden panel would give a fault for each of its
        // children.
        foreach (var it in all.Skip(backdrop + 1))
            if (it.IsGone && it.Parent is not { IsGone: true } && it.Branch.Any(HasContent))
                Report(LayoutFault.Invisible, it);
        // A node can count as shown and still have no width or no height. Labels matter here only
        // with Fit.None and a text, pictures only with a texture.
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

    /// <summary>
    /// Labels and pictures are cutouts too, so the last line leaves them out; otherwise an empty
    /// label would count as content.
    /// </summary>
    static bool HasContent(SeenNode it) =>
        it.Node is Widget or Picture { Texture: not null } or Label { Text: not "" }
        || it.Node is Cutout and not Label and not Picture;

    /// <summary>
    /// Looks through the members of shown nodes for nodes that exist but hang on no parent. A Scene
    /// may have none.
    /// </summary>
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
                        $"Detached: {member.DeclaringType!.Name}.{member.Name}, says {nameof(FindDetached)}"
                    )
                );
    }

    void FindOutOfReach()
    {
        foreach (var area in shown)
            if (area.Node is ScrollArea scroll)
            {
                // The content is looked up among the seen nodes because its measured area is
                // needed; without it there is nothing to compare.
                var content = area.Branch.FirstOrDefault(it => it.Node == scroll.Content);
                if (content == null)
                    continue;
                bool isVertical = scroll.Axes.HasFlag(Axes.Vertical),
                    isHorizontal = scroll.Axes.HasFlag(Axes.Horizontal);
                // Requiring this scroller leaves the parts of a nested list to that list's own
                // turn.
                foreach (var it in content.Branch)
                    if ((it.IsText || it.IsButton) && !it.IsGone && it.Scroller == area)
                    {
                        // Along an axis that scrolls, the whole content can be reached; across it,
                        // only the window of the list. A vertical list 600 wide with content 3000
                        // high gives a room of 600 by 3000, so a text may lie far below the window
                        // but not beside it.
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

    /// <summary>A glow or a shadow may reach far out, but on all sides.</summary>
    void FindAstray()
    {
        foreach (var it in shown)
            if (it.Node is Cutout cutout and not Label and not Picture)
            {
                var (painted, box) = PaintedArea.Of(cutout);
                float inside = Size(SKRect.Intersect(painted, box));
                // Both halves are needed: a glow of 300 by 300 around a box of 100 by 100 covers
                // the whole box and passes. A painting of the box's own size, moved aside by 60,
                // shares only 40 by 100 with it and is reported.
                if (inside < Size(painted) / 2 && inside < Size(box) / 2)
                    Report(LayoutFault.Astray, it);
            }
    }

    /// <summary>
    /// Labels and pictures are left out, so PaintedIcons judges only cutouts that paint themselves
    /// in other ways.
    /// </summary>
    void FindLostIcons()
    {
        foreach (var it in shown)
            if (
                it.Node is Cutout cutout and not Label and not Picture
                && PaintedIcons.AreLost(cutout)
            )
                Report(LayoutFault.LostIcon, it);
    }
}
