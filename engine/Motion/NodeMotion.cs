namespace MorvellanEngine;

/// <summary>The usual motions of nodes. Each ends with its node.</summary>
public static class NodeMotion
{
    extension(Node node)
    {
        public Tween MoveTo(Vec2 to, float seconds, Ease ease = Ease.QuadOut) =>
            Tween.To(() => node.At, at => node.At = at, to, seconds, ease).OwnedBy(node);

        public Tween MoveBy(Vec2 way, float seconds, Ease ease = Ease.QuadOut) =>
            Tween.To(() => node.At, at => node.At = at, way, seconds, ease, true).OwnedBy(node);

        public Tween ScaleTo(Vec2 to, float seconds, Ease ease = Ease.QuadOut) =>
            Tween
                .To(() => node.Scale, scale => node.Scale = scale, to, seconds, ease)
                .OwnedBy(node);

        public Tween ScaleTo(float to, float seconds, Ease ease = Ease.QuadOut) =>
            node.ScaleTo((to, to), seconds, ease);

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
        /// Swells by this much and swings back into its size. Elasticity is how far it swings below
        /// it.
        /// </summary>
        public Tween Punch(Vec2 by, float seconds, int vibrations = 10, float elasticity = 1) =>
            Swing(
                node,
                seconds,
                Rebound(by, vibrations, elasticity),
                static (node, change) => node.Scale += change
            );

        /// <summary>the same with its place</summary>
        public Tween Jolt(Vec2 by, float seconds, int vibrations = 10, float elasticity = 1) =>
            Swing(
                node,
                seconds,
                Rebound(by, vibrations, elasticity),
                static (node, change) => node.At += change
            );

        /// <summary>jerks it about, less and less, and leaves it where it was</summary>
        public Tween Shake(float strength, float seconds, int vibrations = 10) =>
            Swing(
                node,
                seconds,
                t =>
                {
                    var (sin, cos) = MathF.SinCos((int)(t * vibrations) * 2.4f);
                    return new Vec2(cos, sin) * strength * (1 - t);
                },
                static (node, change) => node.At += change
            );
    }

    static Func<float, Vec2> Rebound(Vec2 by, int vibrations, float elasticity) =>
        t =>
        {
            float swing = MathF.Sin(t * MathF.PI * vibrations) * (1 - t);
            return by * (swing < 0 ? swing * elasticity : swing);
        };

    /// <summary>
    /// Adds only what has changed since the last frame, so that several can run at once.
    /// </summary>
    static Tween Swing(Node node, float seconds, Func<float, Vec2> offset, Action<Node, Vec2> add)
    {
        var last = Vec2.Zero;
        return new(
            seconds,
            t =>
            {
                var next = offset(t);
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
