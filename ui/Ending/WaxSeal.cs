namespace MorvellanUI;

/// <summary>The grade of a run, pressed into red wax above two gold ribbons.</summary>
public sealed class WaxSeal : Node
{
    const float Radius = 126;

    readonly Label letters = new()
    {
        Face = Fonts.Title,
        Colour = Rgb(0xffe7c0),
        Outline = 4,
        OutlineColour = Rgb(0x6a1420),
        Wraps = false,
        Fit = Fit.Both,
        Turn = -10,
    };

    public string Grade
    {
        get => letters.Text;
        set
        {
            letters.Text = value;
            letters.TextSize = value.Length switch
            {
                1 => 146,
                2 => 98,
                _ => 70,
            };
        }
    }

    protected override Node[] Nodes => [new Wax(), letters];

    sealed class Wax : Cutout
    {
        const int Bulges = 9;

        protected override SKRect Area => new(-160, -160, 160, 220);

        protected override object BitmapKey => true;

        protected override void Paint(SKCanvas canvas)
        {
            var tail = Poly("-34 0  34 0  34 186  0 158  -34 186");
            foreach (
                var ribbon in (SKPath[])
                    [tail.Turned(16).Moved(-16, 0), tail.Turned(-22).Moved(10, 0)]
            )
                canvas.Lay(
                    ribbon,
                    Rgb(0xffd884),
                    Rgb(0xd08a14),
                    SKColors.White.Fade(.5f),
                    2,
                    3,
                    5,
                    .5f
                );
            var wax = Blob([.. Enumerable.Range(0, 2 * Bulges).Select(RimPoint)]);
            canvas.Lay(wax, Rgb(0xf0604a), Rgb(0xa82226), SKColors.White.Fade(.6f), 4, 8, 10, .6f);
            var hollow = Disc(0, 0, Radius * .76f);
            using (var paint = Radial(0, 0, Radius, Rgb(0xe04a34), Rgb(0xb42c26), Rgb(0x8a1a22)))
                canvas.DrawPath(hollow, paint);
            canvas.LitEdge(hollow, Ink.Fade(.35f), 6);
            canvas.Shade(hollow, 0, -4, Rgb(0xffb090, .7f));
        }

        static (float, float) RimPoint(int i)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / Bulges);
            float reach = Radius * (i % 2 == 0 ? 1.01f + .03f * MathF.Sin(i * 5) : .93f);
            return (cos * reach, sin * reach);
        }
    }
}
