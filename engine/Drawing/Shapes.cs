/*
 * Builds vector outlines on top of SkiaSharp. Static forms start from one shared empty path and
 * extension forms from the given path; both go through With, which edits a copy in a builder and
 * detaches the result. Text overloads parse their numbers with Pairs or Triples and pass them to
 * the tuple overloads. Polygons, blobs and strips end in AddClockwise, which uses the sign of
 * SignedArea to settle the direction. Methods that take a path apart read it with ForEachSegment
 * and rebuild it with AddSegment, while boolean operations go through Combined.
 */
using System.Globalization;
using SkiaSharp;

namespace MorvellanEngine;

/// <summary>
/// Builds and combines paths. Every call returns a new path; the extension forms return the given
/// path with the shape added. Shapes wind clockwise, so that overlapping ones fill as one. Points
/// may be written as text: "x y x y", or "x y width" for strips. For paths with hundreds of parts,
/// use SKPathBuilder.
/// </summary>
public static class Shapes
{
    /// <summary>
    /// Shared by the static forms as their starting point. It must stay empty, which holds because
    /// With copies it before adding anything.
    /// </summary>
    static readonly SKPath empty = new();

    public static SKPath Cut(Action<SKPathBuilder> cut) => empty.With(cut);

    public static SKPath Poly(string corners) => empty.Poly(corners);

    public static SKPath Blob(string points) => empty.Blob(points);

    public static SKPath Strip(string points) => empty.Strip(points);

    public static SKPath Lines(string points) => empty.Lines(points);

    public static SKPath Poly(params (float, float)[] corners) => empty.Poly(corners);

    public static SKPath Blob(params (float, float)[] points) => empty.Blob(points);

    public static SKPath Strip(params (float, float, float)[] points) => empty.Strip(points);

    public static SKPath Lines(params (float, float)[] points) => empty.Lines(points);

    public static SKPath Disc(float x, float y, float radius) => empty.Disc(x, y, radius);

    /// <summary>
    /// The turn is in degrees about the oval's own centre, unlike the radians that Regular takes.
    /// </summary>
    public static SKPath Oval(float x, float y, float radiusX, float radiusY, float turn = 0) =>
        Cut(path => path.AddOval(new(x - radiusX, y - radiusY, x + radiusX, y + radiusY)))
            .Turned(turn, x, y);

    public static SKPath Box(float left, float top, float right, float bottom, float round = 0) =>
        Box(new SKRect(left, top, right, bottom), round);

    public static SKPath Box(SKRect box, float round = 0) =>
        Cut(path => path.AddRoundRect(box, round, round, SKPathDirection.Clockwise));

    /// <summary>
    /// The upper radius is half the width, so the two upper corners meet in a semicircle. Skia
    /// shrinks all radii together when the box is too low to hold them.
    /// </summary>
    public static SKPath Arch(float left, float top, float right, float bottom) =>
        Arch(new SKRect(left, top, right, bottom), (right - left) / 2, 2);

    /// <summary>A rectangle with separate radii for its upper and lower corners.</summary>
    public static SKPath Arch(SKRect box, float above, float below) =>
        Cut(path =>
        {
            using var arch = new SKRoundRect();
            // Radii go clockwise from the upper left corner: upper left, upper right, lower right,
            // lower left.
            arch.SetRectRadii(
                box,
                [new(above, above), new(above, above), new(below, below), new(below, below)]
            );
            path.AddRoundRect(arch, SKPathDirection.Clockwise);
        });

    /// <summary>A rectangle with a quarter circle cut out of each corner.</summary>
    public static SKPath Bitten(SKRect box, float bite) =>
        Cut(path =>
        {
            // The circle is centred on the box's corner and swept anticlockwise, which bends the
            // edge inwards. Passing false continues the current contour instead of starting a new
            // one.
            void Corner(float x, float y, float from) =>
                path.ArcTo(new SKRect(x - bite, y - bite, x + bite, y + bite), from, -90, false);

            path.MoveTo(box.Left + bite, box.Top);
            path.LineTo(box.Right - bite, box.Top);
            // Skia measures angles clockwise from the right. From 180 to 90 degrees, the arc runs
            // from (Right - bite, Top) to (Right, Top + bite), where the next side starts. The
            // other corners follow the same pattern, each starting 90 degrees further on.
            Corner(box.Right, box.Top, 180);
            path.LineTo(box.Right, box.Bottom - bite);
            Corner(box.Right, box.Bottom, 270);
            path.LineTo(box.Left + bite, box.Bottom);
            Corner(box.Left, box.Bottom, 0);
            path.LineTo(box.Left, box.Top + bite);
            Corner(box.Left, box.Top, 90);
            path.Close();
        });

    /// <summary>
    /// A regular polygon with rounded corners, pointing up. An inner radius, given as a fraction of
    /// the outer one, makes it a star.
    /// </summary>
    public static SKPath Regular(
        float x,
        float y,
        float radius,
        int corners,
        float soft,
        float inner = 0,
        float turn = -MathF.PI / 2
    )
    {
        // A star alternates outer and inner points, so five corners give ten points that are 36
        // degrees apart.
        int count = inner > 0 ? corners * 2 : corners;
        var points = new SKPoint[count];
        for (int i = 0; i < count; i++)
        {
            // With y pointing down, growing angles run clockwise, so the contour needs no check of
            // its direction. The default turn of a negative quarter circle puts the first point at
            // the top.
            var (sin, cos) = MathF.SinCos(turn + i * MathF.Tau / count);
            float reach = inner > 0 && i % 2 == 1 ? radius * inner : radius;
            points[i] = new(x + cos * reach, y + sin * reach);
        }
        return Cut(path =>
        {
            for (int i = 0; i < count; i++)
            {
                var corner = points[i];
                // Each corner is cut at the share soft of both its edges and bridged by a curve
                // with the corner as its control point. At 0 corners stay sharp; at .5
                // neighbouring curves meet in the middle of the edge, so larger values would make
                // them overlap. Adding count before the remainder keeps the index of the previous
                // point from going below 0.
                var entry = Towards(corner, points[(i + count - 1) % count], soft);
                if (i == 0)
                    path.MoveTo(entry);
                else
                    path.LineTo(entry);
                path.QuadTo(corner, Towards(corner, points[(i + 1) % count], soft));
            }
            path.Close();
        });
    }

    /// <summary>Rays around a point, each spanning this angle in radians.</summary>
    public static SKPath Rays(float x, float y, float reach, int count, float angle) =>
        Cut(path =>
        {
            for (int i = 0; i < count; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / count);
                // The ray is a triangle with a straight outer edge. Rays start a full turn divided
                // by count apart, so 12 rays of 15 degrees, or about .262 radians, cover half of
                // the circle. The first one starts pointing right, and a positive angle makes them
                // wind clockwise.
                var (nextSin, nextCos) = MathF.SinCos(i * MathF.Tau / count + angle);
                path.MoveTo(x, y);
                path.LineTo(x + cos * reach, y + sin * reach);
                path.LineTo(x + nextCos * reach, y + nextSin * reach);
                path.Close();
            }
        });

    public static SKPath Star(float x, float y, float radius, int points, float inner = .5f) =>
        Regular(x, y, radius, points, points == 5 ? .14f : .05f, inner);

    /// <summary>Parses SVG path data and makes it wind clockwise.</summary>
    public static SKPath Hand(string drawing, float x = 0, float y = 0, float scale = 1)
    {
        // Scaling comes before the move, so x and y are in the units of the result and not of the
        // drawing.
        var drawn = SKPath.ParseSvgPathData(drawing).Moved(x, y, scale);
        // The sign is taken over all points together, control points included, and the drawing is
        // reversed as a whole. Holes therefore still run against the outline around them.
        return SignedArea(drawn.Points) > 0 ? drawn : Cut(path => path.ReverseAddPath(drawn));
    }

    public static SKPath Poly(this SKPath path, string corners) => path.Poly(Pairs(corners));

    public static SKPath Blob(this SKPath path, string points) => path.Blob(Pairs(points));

    public static SKPath Strip(this SKPath path, string points) => path.Strip(Triples(points));

    public static SKPath Lines(this SKPath path, string points) => path.Lines(Pairs(points));

    /// <summary>
    /// The collection expression makes a new list, which AddClockwise is free to reverse.
    /// </summary>
    public static SKPath Poly(this SKPath path, params (float X, float Y)[] corners) =>
        path.AddClockwise([.. corners.Select(corner => new SKPoint(corner.X, corner.Y))]);

    /// <summary>Adds a closed spline through the points.</summary>
    public static SKPath Blob(this SKPath path, params (float X, float Y)[] points)
    {
        var line = new List<SKPoint>();
        for (int i = 0; i < points.Length; i++)
        {
            (float X, float Y) Point(int k) => points[(i + k + points.Length) % points.Length];
            // The span runs from b to c, while a and d only shape its tangents. Indices wrap
            // around, so the last span leads back to the first point.
            var (a, b, c, d) = (Point(-1), Point(0), Point(1), Point(2));
            // Takes 12 samples per span, at t = 0 to 11/12. The limit of .99 stops the loop before
            // t reaches about 1, where rounding could let in a sample that repeats the next span's
            // first point. Four points thus give 48 samples.
            for (float t = 0; t < .99f; t += 1 / 12f)
                line.Add(new(CatmullRom(a.X, b.X, c.X, d.X, t), CatmullRom(a.Y, b.Y, c.Y, d.Y, t)));
        }
        return path.AddClockwise(line);
    }

    /// <summary>Adds a strip along a spline, with a width at each point.</summary>
    public static SKPath Strip(this SKPath path, params (float X, float Y, float Width)[] points)
    {
        var middle = new List<(float X, float Y, float Width)>();
        for (int i = 0; i < points.Length - 1; i++)
        {
            (float X, float Y, float Width) Point(int k) =>
                points[Math.Clamp(i + k, 0, points.Length - 1)];
            // At the ends the outermost point stands in for its missing neighbour, because a strip
            // does not wrap around like a blob.
            var (a, b, c, d) = (Point(-1), Point(0), Point(1), Point(2));
            for (float t = 0; t < .99f; t += 1 / 12f)
                middle.Add(
                    (
                        CatmullRom(a.X, b.X, c.X, d.X, t),
                        CatmullRom(a.Y, b.Y, c.Y, d.Y, t),
                        b.Width + (c.Width - b.Width) * t
                    )
                );
        }
        // The spans stop short of t = 1, so the final point is added here. Three points give 2 *
        // 12 + 1 = 25 samples. An empty array throws here, so at least one point is needed.
        middle.Add(points[^1]);
        var (left, right) = (new List<SKPoint>(), new List<SKPoint>());
        for (int i = 0; i < middle.Count; i++)
        {
            // The direction at a sample is taken from the one before it to the one after it. At
            // the ends the sample itself replaces the missing one.
            var (a, b) = (middle[Math.Max(0, i - 1)], middle[Math.Min(middle.Count - 1, i + 1)]);
            // Divides half the width by the length of (dx, dy), so that the offsets below come out
            // in path units. For dx = 10, dy = 0 and width 4, half is .2 and the edges lie 2 above
            // and 2 below the middle. The minimum length avoids a division by zero where samples
            // coincide.
            float dx = b.X - a.X,
                dy = b.Y - a.Y,
                half = middle[i].Width / 2 / MathF.Max(.001f, MathF.Sqrt(dx * dx + dy * dy));
            left.Add(new(middle[i].X + dy * half, middle[i].Y - dx * half));
            right.Add(new(middle[i].X - dy * half, middle[i].Y + dx * half));
        }
        // Going out along one side and back along the other makes a single loop. Without the
        // reversal the outline would cross itself.
        right.Reverse();
        return path.AddClockwise([.. left, .. right]);
    }

    /// <summary>Adds an open polyline, for stroking.</summary>
    public static SKPath Lines(this SKPath path, params (float X, float Y)[] points) =>
        path.With(line =>
        {
            // At least one point is needed. The order is kept as given and not made clockwise,
            // since the line stays open.
            line.MoveTo(points[0].X, points[0].Y);
            foreach (var (x, y) in points.Skip(1))
                line.LineTo(x, y);
        });

    public static SKPath Disc(this SKPath path, float x, float y, float radius) =>
        path.With(disc => disc.AddCircle(x, y, radius, SKPathDirection.Clockwise));

    public static SKPath Box(
        this SKPath path,
        float left,
        float top,
        float right,
        float bottom,
        float round = 0
    ) => path.Add(Box(left, top, right, bottom, round));

    public static SKPath Arch(this SKPath path, float left, float top, float right, float bottom) =>
        path.Add(Arch(left, top, right, bottom));

    /// <summary>Appends another path. Where the two overlap, both edges remain.</summary>
    public static SKPath Add(this SKPath path, SKPath other) =>
        path.With(both => both.AddPath(other, SKPathAddMode.Append));

    /// <summary>Returns the union of two paths, without edges where they overlap.</summary>
    public static SKPath Join(this SKPath path, SKPath other) =>
        path.Combined(other, SKPathOp.Union).Wound();

    /// <summary>
    /// Cuts the other path out of this one, so the order of the two matters. If Skia fails, the
    /// path comes back uncut.
    /// </summary>
    public static SKPath Without(this SKPath path, SKPath other) =>
        path.Combined(other, SKPathOp.Difference).Wound();

    /// <summary>
    /// Converts to the winding fill rule. Skia gives up on some intricate outlines, which then keep
    /// their own rule.
    /// </summary>
    static SKPath Wound(this SKPath path) => path.ToWinding() ?? path;

    /// <summary>Returns the path mirrored about the vertical line at x.</summary>
    public static SKPath Mirrored(this SKPath path, float x = 540)
    {
        // Maps each x to 2 * axis - x, so with the axis at 540 a point at 100 lands on 980.
        var mirrored = path.Transformed(new(-1, 0, 2 * x, 0, 1, 0, 0, 0, 1));
        // Mirroring turns clockwise contours anticlockwise. Adding them in reverse restores the
        // direction, so that the result still fills as one with overlapping shapes.
        return Cut(turned => turned.ReverseAddPath(mirrored));
    }

    /// <summary>Returns the path together with its mirror image.</summary>
    public static SKPath Twin(this SKPath path, float x = 540) => path.Add(path.Mirrored(x));

    /// <summary>
    /// Positive degrees turn clockwise on screen. Without x and y the path turns about the origin,
    /// not its own centre.
    /// </summary>
    public static SKPath Turned(this SKPath path, float degrees, float x = 0, float y = 0) =>
        path.Transformed(SKMatrix.CreateRotationDegrees(degrees, x, y));

    /// <summary>
    /// Scales about the origin first and then moves: with scale 2 and x = 5, a point at 10 lands on
    /// 25.
    /// </summary>
    public static SKPath Moved(this SKPath path, float x, float y, float scale = 1) =>
        path.Transformed(new(scale, 0, x, 0, scale, y, 0, 0, 1));

    /// <summary>
    /// Maps a path from the icon grid to a square with this upper left corner and size.
    /// </summary>
    public static SKPath Placed(
        this SKPath path,
        float x,
        float y,
        float size,
        bool flipped = false
    )
    {
        // The icon grid is 512 wide. When flipped, grid x = 0 lands on x + size and 512 on x, so
        // the icon stays in the same square. Unlike Mirrored, this leaves the order of the points
        // alone, so the winding direction changes.
        float scale = size / 512;
        return flipped
            ? path.Transformed(new(-scale, 0, x + size, 0, scale, y, 0, 0, 1))
            : path.Moved(x, y, scale);
    }

    public static SKPath Transformed(this SKPath path, SKMatrix matrix)
    {
        var transformed = new SKPath();
        path.Transform(in matrix, transformed);
        return transformed;
    }

    /// <summary>Returns the path expanded by this border width.</summary>
    public static SKPath Grown(this SKPath path, float border)
    {
        // A stroke is centred on the edge, so only half of its width lies outside; a border of 6
        // needs a pen of 12. The union absorbs the inner half. Holes shrink by the border too, and
        // the pen's round joins round off the outer corners.
        using var pen = Paints.Line(SKColors.Black, border * 2);
        using var edge = pen.GetFillPath(path);
        return path.Combined(edge, SKPathOp.Union);
    }

    /// <summary>Returns the path without its holes.</summary>
    public static SKPath Filled(this SKPath path)
    {
        var filled = new SKPath();
        // Taken alone, the contour of a hole is a solid shape, which disappears in the union with
        // the shape around it.
        foreach (var outline in path.Outlines())
            filled = filled.Combined(outline, SKPathOp.Union);
        return filled;
    }

    /// <summary>Returns each contour as a separate path.</summary>
    public static List<SKPath> Outlines(this SKPath path)
    {
        var outlines = new List<SKPath>();
        using var outline = new SKPathBuilder();
        path.ForEachSegment(
            (verb, points, weight) =>
            {
                // A move starts a new contour, so the one collected so far is finished first.
                // Before the first move there is nothing collected, and Detach skips the empty
                // path.
                if (verb == SKPathVerb.Move)
                    Detach();
                outline.AddSegment(verb, points, weight);
            }
        );
        // No move follows the last contour, so it is collected here.
        Detach();
        return outlines;

        void Detach()
        {
            // Detaching also resets the builder, which is then ready for the next contour.
            var whole = outline.Detach();
            if (!whole.IsEmpty)
                outlines.Add(whole);
        }
    }

    /// <summary>Returns the path with every control point mapped through a function.</summary>
    public static SKPath Bent(this SKPath path, Func<SKPoint, SKPoint> to)
    {
        using var bent = new SKPathBuilder { FillType = path.FillType };
        // Only control points are mapped: a straight line stays straight however strongly the
        // function bends space, and conics keep their weight. The function runs on all four slots
        // of the buffer for each segment, including ones the segment does not use, so it should
        // depend on nothing but its argument.
        path.ForEachSegment(
            (verb, points, weight) =>
                bent.AddSegment(verb, Array.ConvertAll(points, p => to(p)), weight)
        );
        return bent.Detach();
    }

    /// <summary>
    /// Applies a path operation. If the operation fails, the path is returned unchanged.
    /// </summary>
    public static SKPath Combined(this SKPath path, SKPath other, SKPathOp operation) =>
        path.Op(other, operation) ?? path;

    public static float Between(this Random random, float from, float to) =>
        from + (to - from) * random.NextSingle();

    /// <summary>
    /// Turns "0 0 10 5" into (0, 0) and (10, 5). An odd count leaves a last chunk of one number,
    /// and reading its second throws.
    /// </summary>
    public static (float, float)[] Pairs(string numbers) =>
        [.. Numbers(numbers).Chunk(2).Select(n => (n[0], n[1]))];

    /// <summary>
    /// The count of numbers must be a multiple of three, or the last chunk throws.
    /// </summary>
    public static (float, float, float)[] Triples(string numbers) =>
        [.. Numbers(numbers).Chunk(3).Select(n => (n[0], n[1], n[2]))];

    /// <summary>
    /// Only spaces separate numbers, and repeated ones are ignored. The invariant culture reads "."
    /// as the decimal point whatever the player's locale.
    /// </summary>
    public static float[] Numbers(string numbers) =>
        [
            .. numbers
                .Split(' ', StringSplitOptions.RemoveEmptyEntries)
                .Select(n => float.Parse(n, CultureInfo.InvariantCulture)),
        ];

    /// <summary>
    /// Copies the path into a builder, lets cut add to it and returns the result as a new path. The
    /// given path is never changed, which makes it possible to chain calls and to share the empty
    /// one.
    /// </summary>
    static SKPath With(this SKPath path, Action<SKPathBuilder> cut)
    {
        using var builder = new SKPathBuilder(path);
        cut(builder);
        return builder.Detach();
    }

    /// <summary>
    /// Reverses the list in place, so callers must pass one that they do not use afterwards. Points
    /// without any area keep their order.
    /// </summary>
    static SKPath AddClockwise(this SKPath path, List<SKPoint> points)
    {
        if (SignedArea(points) < 0)
            points.Reverse();
        return path.With(outline => outline.AddPoly([.. points], true));
    }

    /// <summary>Calls step for each segment of the path.</summary>
    static void ForEachSegment(this SKPath path, Action<SKPathVerb, SKPoint[], float> step)
    {
        using var lines = path.CreateRawIterator();
        // One buffer serves all segments and is overwritten by each, so step must not keep it.
        // Only conics have a weight; other segments get 1, which AddSegment ignores.
        var points = new SKPoint[4];
        while (lines.Next(points) is var verb and not SKPathVerb.Done)
            step(verb, points, verb == SKPathVerb.Conic ? lines.ConicWeight() : 1);
    }

    static void AddSegment(this SKPathBuilder path, SKPathVerb verb, SKPoint[] points, float weight)
    {
        // Except for a move, the iterator puts the segment's starting point in points[0]. The
        // builder is already there, so drawing begins with points[1].
        switch (verb)
        {
            case SKPathVerb.Move:
                path.MoveTo(points[0]);
                break;
            case SKPathVerb.Line:
                path.LineTo(points[1]);
                break;
            case SKPathVerb.Quad:
                path.QuadTo(points[1], points[2]);
                break;
            case SKPathVerb.Conic:
                path.ConicTo(points[1], points[2], weight);
                break;
            case SKPathVerb.Cubic:
                path.CubicTo(points[1], points[2], points[3]);
                break;
            case SKPathVerb.Close:
                path.Close();
                break;
        }
    }

    /// <summary>
    /// Returns twice the enclosed area by the shoelace formula; callers use only its sign. With y
    /// pointing down, positive means clockwise: (0, 0), (10, 0), (10, 10), (0, 10) gives 200, and
    /// the reverse order gives -200.
    /// </summary>
    static float SignedArea(IList<SKPoint> points)
    {
        float area = 0;
        for (int i = 0; i < points.Count; i++)
        {
            var (a, b) = (points[i], points[(i + 1) % points.Count]);
            area += a.X * b.Y - b.X * a.Y;
        }
        return area;
    }

    static SKPoint Towards(SKPoint from, SKPoint to, float share) =>
        new(from.X + (to.X - from.X) * share, from.Y + (to.Y - from.Y) * share);

    /// <summary>
    /// Gives b at t = 0 and c at t = 1, so the spline passes through its points. The slope at b is
    /// half of c - a, which the previous span shares at its end, so spans join without a kink. For
    /// 0, 0, 10, 10 and t = .5 the result is 5.
    /// </summary>
    static float CatmullRom(float a, float b, float c, float d, float t) =>
        b + .5f * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * b - a - 3 * c + d)));
}
