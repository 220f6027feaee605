using static MorvellanUI.EffectSprays;

namespace MorvellanUI;

/// <summary>The effect in which two things become one, for runes and snacks alike.</summary>
static class Merging
{
    /// <summary>
    /// Whirls two siblings around their middle until they meet there. Completing the tween skips
    /// ahead.
    /// </summary>
    public static Tween DrawTogether(Node first, Node second, float seconds, SKColor colour)
    {
        Vec2 middle = (first.At + second.At) / 2;
        float reach = (second.At - middle).Length;
        var spray = Gathering(colour, (int)(reach / 8)) with { Reach = reach * 1.4f };
        first.Parent!.Add(new Burst(spray) { At = middle, IsFleeting = true });
        return Tween.Run(seconds, Place, Ease.Linear).InRealTime().OwnedBy(first.Parent);

        void Place(float t)
        {
            float angle = MathF.Tau * 2 * MathF.Pow(t, 2.5f);
            var arm = new Vec2(MathF.Cos(angle), MathF.Sin(angle) * .6f) * reach * (1 - t * t * t);
            (first.At, second.At) = (middle - arm, middle + arm);
            first.Scale = second.Scale = Vec2.One * (1 - .35f * t * t);
        }
    }

    /// <summary>Flips the result up out of a burst of light.</summary>
    public static void FlipUp(Node result, SKColor colour, bool isGrand)
    {
        float reach = result.Width;
        var light = Twinkles(colour, isGrand ? 16 : 6) with
        {
            Size = reach * .5f,
            Speed = reach * 2.2f,
            Parts = isGrand
                ? [Ring(colour, reach * 1.4f), Scraps(colour, (int)(reach / 10))]
                : [Ring(Cream, reach * .8f)],
        };
        result.Parent!.Add(new Burst(light) { At = result.At, IsFleeting = true });
        (result.Active, result.Scale) = (true, (.02f, 1.4f));
        result.ScaleTo(1, .45f, Ease.BackOut).InRealTime();
    }

    /// <summary>Lights the whole screen up for a moment.</summary>
    public static void Flash(Node screen, float strength)
    {
        var wash = screen.Add(new ColourWash(LampHigh) { Alpha = strength, Order = 1 });
        wash.FadeTo(0, .35f).InRealTime().Then(wash.Destroy);
    }
}

/// <summary>An invisible cover that takes every click while an effect plays.</summary>
[CoversScreen]
sealed class SkipButton : Button
{
    public SkipButton()
    {
        Fill();
        TakesSeries = true;
    }
}
