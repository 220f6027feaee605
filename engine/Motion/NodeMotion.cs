/*
 * Builds ready-made tweens on a node's position, scale, turn and opacity, in two kinds. The To and
 * By methods read the start value once, when the tween begins after any delay, and then write
 * absolute values, so two of them running on the same property overwrite each other. Punch, Jolt
 * and Shake go through Oscillate, which adds small changes to the current value instead and so can
 * run on top of a move. Every tween has the node as its owner and runs without further calls.
 */
namespace MorvellanEngine;

/// <summary>Common tweens for nodes. Each stops when its node is destroyed.</summary>
public static class NodeMotion
{
    extension(Node node)
    {
        public Tween MoveTo(Vec2 to, float seconds, Ease ease = Ease.QuadOut) =>
            Tween.To(() => node.At, at => node.At = at, to, seconds, ease).OwnedBy(node);

        // The goal is fixed when the tween begins, as the position at that moment plus the
        // distance, so moves played one after another add up.
        public Tween MoveBy(Vec2 distance, float seconds, Ease ease = Ease.QuadOut) =>
            Tween
                .To(() => node.At, at => node.At = at, distance, seconds, ease, true)
                .OwnedBy(node);

        public Tween ScaleTo(Vec2 to, float seconds, Ease ease = Ease.QuadOut) =>
            Tween
                .To(() => node.Scale, scale => node.Scale = scale, to, seconds, ease)
                .OwnedBy(node);

        public Tween ScaleTo(float to, float seconds, Ease ease = Ease.QuadOut) =>
            node.ScaleTo((to, to), seconds, ease);

        // Interpolates the plain number and takes no shorter way round: from 350 to 10 it turns
        // back through 340 degrees.
        public Tween TurnTo(float degrees, float seconds, Ease ease = Ease.QuadOut) =>
            Tween
                .To(() => node.Turn, turn => node.Turn = turn, degrees, seconds, ease)
                .OwnedBy(node);

        public Tween TurnBy(float degrees, float seconds, Ease ease = Ease.QuadOut) =>
            Tween
                .To(() => node.Turn, turn => node.Turn = turn, degrees, seconds, ease, true)
                .OwnedBy(node);

        public Tween FadeTo(float alpha, float seconds, Ease ease = Ease.QuadOut) =>
            Tween.To(() => node.Alpha, now => node.Alpha = now, alpha, seconds, ease).OwnedBy(node);

        /// <summary>
        /// Scales the node up by this amount and lets it oscillate back. Elasticity scales the
        /// undershoot.
        /// </summary>
        public Tween Punch(Vec2 by, float seconds, int vibrations = 10, float elasticity = 1) =>
            Oscillate(
                node,
                seconds,
                DampedWave(by, vibrations, elasticity),
                static (node, change) => node.Scale += change
            );

        /// <summary>Like Punch, but for the position.</summary>
        public Tween Jolt(Vec2 by, float seconds, int vibrations = 10, float elasticity = 1) =>
            Oscillate(
                node,
                seconds,
                DampedWave(by, vibrations, elasticity),
                static (node, change) => node.At += change
            );

        /// <summary>
        /// Shakes the node with decreasing strength and leaves it at its original position.
        /// </summary>
        public Tween Shake(float strength, float seconds, int vibrations = 10) =>
            Oscillate(
                node,
                seconds,
                t =>
                {
                    // The direction holds for one step and then jumps by 2.4 radians, about 137
                    // degrees. With 10 vibrations, t = .25 is step 2, at 4.8 radians and 75%
                    // strength.
                    var (sin, cos) = MathF.SinCos((int)(t * vibrations) * 2.4f);
                    return new Vec2(cos, sin) * strength * (1 - t);
                },
                static (node, change) => node.At += change
            );
    }

    static Func<float, Vec2> DampedWave(Vec2 by, int vibrations, float elasticity) =>
        t =>
        {
            // Vibrations counts half waves, so 10 gives five swings each way. The factor 1 - t
            // brings the offset to 0 at the end.
            float swing = MathF.Sin(t * MathF.PI * vibrations) * (1 - t);
            return by * (swing < 0 ? swing * elasticity : swing);
        };

    /// <summary>
    /// Applies only the change since the last frame, so that several oscillations can overlap.
    /// </summary>
    static Tween Oscillate(
        Node node,
        float seconds,
        Func<float, Vec2> offset,
        Action<Node, Vec2> add
    )
    {
        var last = Vec2.Zero;
        return new(
            seconds,
            t =>
            {
                var next = offset(t);
                // The changes sum to the latest offset, so the node gets its value back only if
                // the curve ends at 0. A tween killed without completing leaves the last offset in
                // place.
                add(node, next - last);
                last = next;
            },
            Ease.Linear
        )
        {
            Owner = node,
        };
    }
}
