/*
 * After each step of the game, Look walks the scenes and hands each visible node to its Track,
 * which cuts the node's changes into Glides. A glide lasts as long as something changes in every
 * frame, and a still frame ends it. Nothing is judged while the game runs: Faults goes through the
 * collected glides when it is asked, and gives at most one fault for a node. Frames are counted by
 * Clock.Frame, so a node that Look skips is noticed only by its outdated lastSeen.
 */
using SkiaSharp;

namespace Morvellan.Drivers;

/// <summary>
/// Watches how things move while a game runs, and finds what a player would take for a stumble.
/// </summary>
public sealed class Motions
{
    /// <summary>
    /// Tracks are kept after their nodes have gone, since vanishing can itself be the fault.
    /// </summary>
    readonly Dictionary<Node, Track> tracks = new(ReferenceEqualityComparer.Instance);

    public Motions(Headless game) => game.Stepped += Look;

    public IEnumerable<string> Faults() =>
        from track in tracks.Values
        let fault = track.Fault()
        where fault != null
        select fault;

    void Look()
    {
        foreach (var scene in Loop.Scenes)
            Look(scene, 1);
    }

    /// <summary>Follows what can be seen, except sceneries and particles.</summary>
    void Look(Node node, float alpha)
    {
        // Alpha multiplies down the tree, so children of a faded parent drop out with it, even if
        // their own alpha is 1.
        alpha *= node.Alpha;
        if (!node.Active || alpha < .02f || node.Scale is { X: 0 } or { Y: 0 })
            return;
        if (node is SceneryView or Burst)
            return;
        if (!tracks.TryGetValue(node, out var track))
            tracks[node] = track = new(node);
        track.Follow(alpha);
        var children = node.Children;
        for (int i = 0; i < children.Count; i++)
            Look(children[i], alpha);
    }

    /// <summary>How a node stands in its parent.</summary>
    readonly record struct Stand(Vec2 Middle, Vec2 Scale, float Alpha)
    {
        public bool IsNear(Stand other) =>
            (Middle - other.Middle).Length < 3
            && (Scale - other.Scale).Length < .05f
            && MathF.Abs(Alpha - other.Alpha) < .05f;

        /// <summary>Whether a player sees that something has left this place for the other.</summary>
        public bool IsFarFrom(Stand other) =>
            (Middle - other.Middle).Length > 80
            || other.Scale.Y < Scale.Y - .3f
            || other.Alpha < Alpha - .4f;
    }

    /// <summary>
    /// An uninterrupted movement. Before is how the node stood in the frame before, if it was seen.
    /// </summary>
    sealed record Glide(Stand? Before, Stand From, long Start)
    {
        public Stand To { get; private set; } = From;
        public long End { get; private set; } = Start;

        /// <summary>The node's place on the screen at the end.</summary>
        public SKRect Area { get; private set; }

        /// <summary>
        /// A glide from frame 10 to 12 is a jump and is not judged, but one that ends in frame 13
        /// is.
        /// </summary>
        public bool IsJump => End - Start < 3;
        public bool Grows { get; private set; }
        public Vec2 Way => To.Middle - From.Middle;

        public void Extend(Stand to, SKRect area)
        {
            (To, End, Area) = (to, Clock.Frame, area);
            // Once set, this stays, even if the node shrinks back before the glide ends.
            Grows |= (To.Scale - From.Scale).Length > .2f;
        }
    }

    sealed class Track(Node node)
    {
        /// <summary>What is away for fewer frames seems to flicker.</summary>
        const int Blink = 6;

        readonly List<Glide> glides = [];
        (Vec2 At, Vec2 Pivot, Vec2 Size, Vec2 Scale, float Alpha) last;
        Stand stand;
        /// <summary>
        /// Makes a node first seen in frame 0 new and without a stand before, as -6 is not greater
        /// than 0 - 6.
        /// </summary>
        long lastSeen = -Blink;
        float lastAlpha;
        string place = "";
        bool carriesText,
            isInList;

        bool IsStillSeen => lastSeen >= Clock.Frame - 1;

        public void Follow(float alpha)
        {
            var now = (node.At, node.Pivot, node.Size, node.Scale, node.Alpha);
            bool isNew = lastSeen < Clock.Frame - 1;
            if (isNew || now != last)
            {
                // If last seen in frame 100, a node that returns in 105 still has its old stand as
                // before, but in 106 it starts afresh.
                Stand? before = lastSeen > Clock.Frame - Blink ? stand : null;
                // isNew must be tested first, because a new track has no glide to look at. A
                // change in frame 51 extends a glide that ended in 50, while one in 52 begins
                // another.
                bool begins = isNew || glides[^1].End < Clock.Frame - 1;
                stand = new(
                    node.At + (Vec2.Half - node.Pivot) * node.Extent * node.Scale,
                    node.Scale,
                    node.Alpha
                );
                last = now;
                // What is seen for one frame before it comes in only begins to move in the next.
                begins =
                    begins
                    || glides[^1].Start == glides[^1].End && before?.IsFarFrom(stand) == true;
                if (begins)
                    glides.Add(new(before, stand, Clock.Frame));
                else
                    Extend(glides[^1]);
            }
            (lastSeen, lastAlpha) = (Clock.Frame, alpha);
        }

        /// <summary>What the node was is noted now, because it may be destroyed later.</summary>
        void Extend(Glide glide)
        {
            glide.Extend(stand, node.ToScreen.MapRect(node.Bounds));
            // A glide that is never extended is a jump, so the path and the flags are not needed
            // before this point.
            if (place != "")
                return;
            for (var above = node; above is not (null or Scene); above = above.Parent)
                place = $"{above.Name}/{place}";
            carriesText = node.All<Label>().Any(label => label.Text != "");
            isInList = node.Parent?.FindAbove<ScrollArea>() != null;
        }

        public string? Fault()
        {
            if (node is Label { Text: "" } or Picture { Texture: null })
                return null;
            foreach (var it in glides.Where(it => !it.IsJump))
                if (FaultOf(it) is { } fault)
                    return $"{fault}: {place} from {it.From} to {it.To}";
            return null;
        }

        string? FaultOf(Glide it)
        {
            // A panel that rests at y 300, jumps to 400 and glides back to 300 is caught here: 100
            // is more than the 80 of IsFarFrom, and the end is within the 3 of IsNear.
            if (it.Before is { } before && before.IsFarFrom(it.From) && before.IsNear(it.To))
                return "Stands in its place, leaves it at once and comes back";
            if (IsFromMiddle(it))
                return "Comes from the middle of the screen, not from the nearer edge";
            bool isLast = it == glides[^1];
            // A node that is still seen may yet move on, so its last glide is judged only for a
            // fade-in that stopped halfway, such as at .5, more than 20 frames ago.
            if (isLast && IsStillSeen)
                return
                    it.To.Alpha is > .05f and < .9f
                    && it.From.Alpha < it.To.Alpha - .1f
                    && it.End < Clock.Frame - 20
                    ? "Has not faded in to the end"
                    : null;
            if (node is not Label || it.Way.Length < 10)
                return null;
            // Y grows downwards, so a positive way sinks. The second case uses lastAlpha, which
            // includes the parents, so a label that fades out with its page is not reported.
            return it.To.Alpha < it.From.Alpha - .4f && it.Way.Y > MathF.Abs(it.Way.X)
                    ? "Sinks while it fades"
                : isLast && lastAlpha > .35f ? "Vanishes without fading"
                : null;
        }

        bool IsFromMiddle(Glide it)
        {
            if (
                it.Before != null
                || it.Grows
                || it.From.Alpha < .3f
                || !carriesText
                || isInList
                || !IsStillSeen
            )
                return false;
            // Only straight movements count. On a screen 1000 high, a text that ends at 200 should
            // move down from the upper edge: with a way of -50 it came from the middle, and the
            // two sides of the comparison differ.
            return it.Way switch
            {
                (0, > 30 or < -30) => it.Way.Y > 0 != it.Area.MidY < Screen.Height / 2,
                (> 30 or < -30, 0) => it.Way.X > 0 != it.Area.MidX < Screen.Width / 2,
                _ => false,
            };
        }
    }
}
