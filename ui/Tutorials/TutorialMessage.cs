using static MorvellanUI.TutorialState;

namespace MorvellanUI;

/// <summary>The Archmage in a lit disc, beside a speech bubble with two typed lines.</summary>
public sealed class TutorialMessage : Node
{
    /// <summary>
    /// The y of each <see cref="ESpeakerPos"/>, followed by further places to try.
    /// </summary>
    static readonly float[] places = [960, 1560, 340, 760, 1160, 560, 1360, 1760];

    readonly Label message = new()
    {
        At = (666, 122),
        Size = (720, 130),
        Face = Fonts.Reading,
        TextSize = 41,
        MinSize = 34,
        MaxLines = 2,
        LineHeight = 1.2f,
        Colour = Colours.Text,
        Align = Vec2.Half,
    };
    readonly Label prompt = new()
    {
        At = (846, 242),
        Size = (400, 44),
        Face = Fonts.Label,
        TextSize = 30,
        Colour = LampHigh,
        Outline = 5,
        Align = (1, .5f),
        Term = "Tutorial/#ClickToGoOn",
    };

    readonly Node archMage = new()
    {
        Children =
        [
            new LampDisc { At = (130, 122), Size = (228, 228) },
            new Cat { At = (130, 204), Size = (186, 186) },
        ],
    };

    Tween? typing;

    public TutorialMessage()
    {
        Size = (Screen.Width, 264);
        Active = false;
    }

    protected override Node[] Nodes =>
        [new Bubble { At = (666, 122), Size = (780, 180) }, archMage, message, prompt];

    public bool IsTyping => typing is { IsActive: true };

    /// <summary>Types a term's text. An empty term hides the message.</summary>
    public void SetupTutorialMessage(
        ESpeaker speaker,
        ESpeakerPos pos,
        string term,
        bool endsByClick
    )
    {
        archMage.Active = speaker != ESpeaker.None;
        typing?.Kill();
        Active = term != "";
        At = (Screen.Width / 2, places[(int)pos]);
        message.Term = term;
        prompt.Active = endsByClick;
        prompt.Alpha = 0;
        typing = Active ? message.Type().InRealTime() : null;
    }

    /// <summary>Shows the whole text at once. Returns false if it was complete.</summary>
    public bool CompleteTyping()
    {
        if (!IsTyping)
            return false;
        typing!.Complete();
        return true;
    }

    /// <summary>Moves to the nearest free place if the message covers one of the areas.</summary>
    public void Avoid(SKRect[] areas)
    {
        if (Overlap(At.Y) > 0)
            At = (At.X, places.OrderBy(Overlap).ThenBy(y => MathF.Abs(y - At.Y)).First());

        float Overlap(float y)
        {
            var box = SKRect.Create(0, y - Height / 2, Width, Height);
            return areas
                .Select(area => SKRect.Intersect(area, box))
                .Sum(it => it.Width * it.Height);
        }
    }

    protected override void OnUpdate() => prompt.Alpha = IsTyping ? 0 : Breath.Now;

    sealed class Bubble : Cutout
    {
        protected override float Margin => 50;

        protected override object BitmapKey => true;

        protected override void Paint(SKCanvas canvas)
        {
            float y = Height / 2;
            var paper = Bitten(Bounds, 22).Join(Poly((4, y - 40), (4, y + 14), (-34, y + 6)));
            canvas.Lay(paper, Page, PageLow, SKColors.White, 3, 8, 12, .6f);
            using var edge = Line(PageEdge.Fade(.6f), 2.5f);
            canvas.DrawPath(Bitten(SKRect.Inflate(Bounds, -11, -11), 17), edge);
        }
    }

    sealed class LampDisc : Cutout
    {
        protected override float Margin => 70;

        protected override object BitmapKey => true;

        protected override void Paint(SKCanvas canvas)
        {
            float r = Width / 2;
            var disc = Disc(r, r, r - 7);
            canvas.Glow(Disc(r, r, r + 6), Lamp.Fade(.55f), 20);
            canvas.Tint(Disc(r, r, r), Ink);
            using var light = Radial(
                r + 10,
                r - 30,
                r * 1.3f,
                Rgb(0xfff6d4),
                Rgb(0xffc65c),
                Rgb(0xf2852b)
            );
            canvas.DrawPath(disc, light);
            canvas.ClipPath(disc, antialias: true);
            canvas.Tint(Rays(r, r, Width, 14, .2f), SKColors.White.Fade(.22f));
        }
    }
}
