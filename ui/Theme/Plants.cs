/*
 * Builds plant silhouettes from pointed leaves and tapering stems. Stem walks from the foot in
 * equal steps and records Joints, Outline turns them into a polygon, and Frond and Tree attach
 * leaves or fronds at the joints; Willow, Vine, Cattail and Reeds give Strip their own points
 * instead. Reeds and Grass share Row, which spreads plants along the ground. Seeded methods draw
 * from one Random in a fixed order, so adding or moving a draw changes the plants of existing
 * seeds. Go on with the path a method returns, as Tree does.
 */
namespace MorvellanUI;

/// <summary>
/// Plant shapes. Each method returns the given path with the plant added. Angles are in radians,
/// with 0 to the right and -π/2 upwards. The same seed gives the same plant.
/// </summary>
public static class Plants
{
    const float Up = -MathF.PI / 2,
        Down = MathF.PI / 2;

    /// <summary>
    /// A point of a stem: its fraction of the stem's length, position, direction and half width.
    /// </summary>
    public readonly record struct Joint(float Along, float X, float Y, float Angle, float Half);

    public static SKPath Leaf(
        this SKPath path,
        float x,
        float y,
        float angle,
        float length,
        float width
    ) => path.Add(Cut(leaf => leaf.Leaf(x, y, angle, length, width)));

    /// <summary>Adds a fern: a bent stem with pairs of leaves, the longest in the middle.</summary>
    public static SKPath Frond(
        this SKPath path,
        float x,
        float y,
        float angle,
        float length,
        float bend,
        int pairs,
        float leaf,
        float leafWidth,
        float stem = 5
    )
    {
        // Here pairs is the number of parts of the stem and must be at least 1. The half width
        // shrinks to 15% of stem at the tip.
        var joints = Stem(
            (x, y),
            angle,
            length,
            pairs,
            along => stem * (1 - along * .85f),
            _ => bend
        );
        return path.Add(
            Cut(frond =>
            {
                // Skips the foot and the tip, so 6 parts give 7 joints and five pairs of leaves;
                // the tip gets a single leaf below.
                foreach (var (along, jointX, jointY, towards, _) in joints[1..^1])
                {
                    // The sine peaks a little before the middle, at along = .425. With 6 parts,
                    // the first pair has about .80 of the full leaf size and the last about .52.
                    // The spread narrows at the same time, so leaves near the tip lie closer to
                    // the stem.
                    float size = MathF.Sin(MathF.PI * (.16f + .8f * along)),
                        spread = 1 - .35f * along;
                    foreach (float side in (float[])[-spread, spread])
                        frond.Leaf(jointX, jointY, towards + side, leaf * size, leafWidth * size);
                }
                var tip = joints[^1];
                frond.Leaf(tip.X, tip.Y, tip.Angle, leaf * .55f, leafWidth * .6f);
                frond.AddPath(Outline(joints));
            })
        );
    }

    public static SKPath Limb(this SKPath path, Joint[] joints) => path.Add(Outline(joints));

    /// <summary>
    /// Returns the joints of a tapering branch, for Limb and for attaching leaves.
    /// </summary>
    public static Joint[] Bough(
        float x,
        float y,
        float angle,
        float length,
        float foot,
        float tip,
        float bend
    ) =>
        Stem(
            (x, y),
            angle,
            length,
            14,
            along => (foot + (tip - foot) * MathF.Pow(along, .7f)) / 2,
            along => bend * MathF.Cos(along * 5)
        );

    /// <summary>Adds a tall trunk with fern-shaped branches.</summary>
    public static SKPath Tree(
        this SKPath path,
        float x,
        float y,
        float height,
        float width,
        int seed,
        float leaf
    )
    {
        var random = new Random(seed);
        // The width runs from 1.7 times width at the foot to .6 times at the top. Bough varies the
        // bend with a cosine that changes sign along the way, so the trunk sways instead of making
        // one arc.
        var trunk = Bough(x, y, Up, height, width * 1.7f, width * .6f, random.Between(-.25f, .25f));
        var tree = path.Limb(trunk);
        // The trunk has 15 joints, and the first past .25 is number 4 (4 / 14 = .29), which leaves
        // the foot bare. Of the 11 that remain, about 62% grow a branch. The random number is
        // drawn only for those 11, because && stops early.
        foreach (var (along, boughX, boughY, angle, _) in trunk)
            if (along > .25f && random.NextSingle() < .62f)
            {
                // Next(2) gives 0 or 1, so side is -1 or 1.
                int side = random.Next(2) * 2 - 1;
                // The bend has the opposite sign to side, so a branch starts well away from the
                // trunk and then turns back towards its direction by .5 radians. Branches get
                // shorter with height.
                tree = tree.Frond(
                    boughX,
                    boughY,
                    angle + side * random.Between(.7f, 1.2f),
                    height * .26f * (1.1f - along * .6f),
                    -side * .5f,
                    6,
                    leaf,
                    leaf * .2f,
                    width * .13f
                );
            }
        // Two flat leaves, one to each side and tilted slightly down, cover the foot of the trunk.
        return tree.Leaf(x - width * .2f, y + 4, MathF.PI * .98f, width * 1.6f, width * .3f)
            .Leaf(x + width * .2f, y + 4, MathF.PI * .02f, width * 1.6f, width * .3f);
    }

    /// <summary>Adds a hanging willow twig.</summary>
    public static SKPath Willow(
        this SKPath path,
        float x,
        float y,
        float length,
        float lean,
        int seed
    )
    {
        var random = new Random(seed);
        float angle = Down + lean;
        // Each step is 16 long and the rest is cut off: a length of 100 gives 6 steps, or 96. The
        // length must be at least 16, since along divides by this number.
        int joints = (int)(length / 16);
        var twig = new (float, float, float)[joints + 1];
        return path.Add(
            Cut(willow =>
            {
                for (int i = 0; i <= joints; i++)
                {
                    float along = i / (float)joints,
                        leaf = 34 * (1.1f - .5f * along);
                    twig[i] = (x, y, 4 - 3 * along);
                    // The top point, where the twig hangs, gets no leaves.
                    if (i > 0)
                    {
                        willow.Leaf(x, y, angle - random.Between(.38f, .62f), leaf, 5);
                        willow.Leaf(x, y, angle + random.Between(.38f, .62f), leaf, 5);
                    }
                    x += MathF.Cos(angle) * 16;
                    y += MathF.Sin(angle) * 16;
                    // Closes 12% of the gap to straight down at each step, so the lean fades:
                    // apart from the small random sway, .5 becomes .44, then .387.
                    angle += (Down - angle) * .12f + random.Between(-.03f, .03f);
                }
                willow.AddPath(Strip(twig));
            })
        );
    }

    /// <summary>Adds a hanging vine with round leaves.</summary>
    public static SKPath Vine(
        this SKPath path,
        float x,
        float y,
        float length,
        float lean,
        int seed
    )
    {
        var random = new Random(seed);
        var vine = new List<(float, float, float)>();
        return path.Add(
            Cut(leaves =>
            {
                // A point every 22 units, the top included: a length of 100 gives five, the last
                // at 88.
                for (float t = 0; t <= length; t += 22)
                {
                    // Here lean is the sideways shift per unit of drop, not an angle as in Willow.
                    // The seed also shifts the phase of the wave, so neighbouring vines do not
                    // swing alike.
                    float at = x + lean * t + MathF.Sin(t * .03f + seed) * 7;
                    vine.Add((at, y + t, 4));
                    // Counted after the point is added, so the first leaf has side -1 and points
                    // left; after that the sides alternate.
                    float side = vine.Count % 2 == 0 ? 1 : -1;
                    leaves.Leaf(at, y + t, Down - side * random.Between(.7f, 1.1f), 30, 13);
                }
                leaves.AddPath(Strip([.. vine]));
            })
        );
    }

    public static SKPath Cattail(this SKPath path, float x, float y, float height, float lean)
    {
        // For a height of 200, half is 8.6 and the head spans from 132 to 180 above the ground.
        float half = 5 + height * .018f;
        var stem = Strip((x, y, 7), (x, y - height * .5f, 6), (x, y - height, 2));
        return path.Add(
            stem.Box(x - half, y - height * .9f, x + half, y - height * .66f, half)
                .Turned(lean, x, y)
        );
    }

    /// <summary>Adds reeds between two points on the ground.</summary>
    public static SKPath Reeds(
        this SKPath path,
        float left,
        float right,
        float y,
        float height,
        int count,
        int seed
    ) =>
        path.Row(
            left,
            right,
            count,
            seed,
            (reeds, x, random) =>
            {
                float length = height * random.Between(.5f, 1),
                    bend = length * random.Between(-.25f, .25f);
                // Only .3 of the bend is reached at .6 of the length, so the reed stands fairly
                // straight below and curves near its tip.
                reeds.AddPath(
                    Strip(
                        (x, y, 10),
                        (x + bend * .3f, y - length * .6f, 7),
                        (x + bend, y - length, 1)
                    )
                );
            }
        );

    /// <summary>Adds grass between two points on the ground.</summary>
    public static SKPath Grass(
        this SKPath path,
        float left,
        float right,
        float y,
        float height,
        int count,
        int seed
    ) =>
        path.Row(
            left,
            right,
            count,
            seed,
            (grass, x, random) =>
                grass.Leaf(
                    x,
                    y + 6,
                    Up + random.Between(-.45f, .45f),
                    height * random.Between(.5f, 1),
                    height * .09f
                )
        );

    /// <summary>Lets plants grow at random places in a row from left to right.</summary>
    static SKPath Row(
        this SKPath path,
        float left,
        float right,
        int count,
        int seed,
        Action<SKPathBuilder, float, Random> grow
    )
    {
        var random = new Random(seed);
        return path.Add(
            Cut(row =>
            {
                // Each plant has a slot of its own and a random place within it, which avoids
                // large gaps. From 0 to 100 with 4 plants, the one with i = 2 stands between 50
                // and 75. The place is drawn before grow makes its own draws.
                for (int i = 0; i < count; i++)
                    grow(row, left + (right - left) * (i + random.NextSingle()) / count, random);
            })
        );
    }

    /// <summary>
    /// Draws one curve from the foot to the tip and another back. A quadratic curve reaches only
    /// half as far aside as its control point, so the leaf is width across at its widest, not twice
    /// that.
    /// </summary>
    static void Leaf(
        this SKPathBuilder path,
        float x,
        float y,
        float angle,
        float length,
        float width
    )
    {
        var (sin, cos) = MathF.SinCos(angle);
        // Turns leaf coordinates into picture coordinates: along follows the angle, aside is at
        // right angles to it. At angle 0, At(10, 3) is (x + 10, y + 3).
        SKPoint At(float along, float aside) =>
            new(x + along * cos - aside * sin, y + along * sin + aside * cos);

        path.MoveTo(x, y);
        path.QuadTo(At(length * .4f, -width), At(length, 0));
        path.QuadTo(At(length * .4f, width), new(x, y));
        path.Close();
    }

    static Joint[] Stem(
        (float X, float Y) foot,
        float angle,
        float length,
        int parts,
        Func<float, float> half,
        Func<float, float> bend
    )
    {
        var joints = new Joint[parts + 1];
        var (x, y) = foot;
        for (int i = 0; i <= parts; i++)
        {
            float along = i / (float)parts;
            // Recorded before the step, so the first joint is exactly at the foot and parts + 1
            // joints result. With a constant bend of .4 and 4 parts, the angle grows by .1 per
            // part and the last joint has turned by the full .4.
            joints[i] = new(along, x, y, angle, half(along));
            x += MathF.Cos(angle) * length / parts;
            y += MathF.Sin(angle) * length / parts;
            angle += bend(along) / parts;
        }
        return joints;
    }

    /// <summary>
    /// Goes up one side of the stem and back down the other, so that the polygon does not cross
    /// itself. For a stem pointing up, the left side comes first. Reverse must not reorder the
    /// array itself, because Tree walks the trunk again after Limb.
    /// </summary>
    static SKPath Outline(Joint[] joints)
    {
        (float, float) Side(Joint joint, float half) =>
            (joint.X + MathF.Sin(joint.Angle) * half, joint.Y - MathF.Cos(joint.Angle) * half);

        return Poly([
            .. joints.Select(joint => Side(joint, joint.Half)),
            .. joints.Reverse().Select(joint => Side(joint, -joint.Half)),
        ]);
    }
}
