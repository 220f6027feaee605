namespace MorvellanUI;

/// <summary>The damage, healing, shield and buff numbers that float up from characters.</summary>
public sealed class FloatingNumbers : Node
{
    const float GapSeconds = .36f;

    /// <summary>
    /// When each character's latest number starts, so that the next one can be delayed.
    /// </summary>
    readonly Dictionary<Character, double> lastStart = [];

    public FloatingNumbers()
    {
        Fill();
        LetsTouchesThrough = true;
    }

    public void Rise(Character from, Vec2 place, EFloat style, int amount, string term)
    {
        if (amount == 0)
            return;
        // Past starts delay nothing, and would keep the characters of past fights in memory.
        foreach (var (character, start) in lastStart)
            if (start + GapSeconds < Clock.Now)
                lastStart.Remove(character);
        float delay = (float)
            Math.Max(0, lastStart.GetValueOrDefault(from) + GapSeconds - Clock.Now);
        lastStart[from] = Clock.Now + delay;
        var (colour, size) = style switch
        {
            EFloat.Damage => (Cream, 112f),
            EFloat.Heal => (Rgb(0x8ce06a), 92f),
            EFloat.Shield or EFloat.ShieldAcquired => (Colours.Shield, 76f),
            _ => (SKColors.White, 46f),
        };
        var number = new Label
        {
            Size = (0, 130),
            Face = Fonts.Title,
            TextSize = size,
            Colour = colour,
            Outline = MathF.Max(8, size / 10),
            OutlineColour = style == EFloat.Damage ? Rgb(0xa8170e) : Ink,
            Align = Vec2.Half,
            Wraps = false,
            Text =
                style == EFloat.Buff
                    ? $"{amount:+0;-0} {Terms.Translate(term)}"
                    : $"{amount:+0;-0}",
            Alpha = 0,
        };
        float halfWidth = number.Preferred.X / 2;
        if (style is EFloat.Shield or EFloat.ShieldAcquired)
        {
            number.Add(
                new Picture("Sticker/shield")
                {
                    At = (-halfWidth - size / 2, number.Height / 2),
                    Size = (size, size),
                    Colour = colour,
                }
            );
            halfWidth += size;
        }
        float reach = MathF.Min(halfWidth + 24, Screen.Width / 2);
        number.At = (Math.Clamp(place.X, reach, Screen.Width - reach), place.Y);
        Add(number);
        float speed = EffectManager.UIEffectSpeed;
        new Sequence()
            .Wait(delay)
            .Call(() => number.Alpha = 1)
            .Append(number.ScaleTo(1.25f, .1f / speed))
            .Append(number.ScaleTo(1, .12f / speed))
            .Join(number.MoveBy((0, -112), .8f / speed, Ease.Linear))
            .Append(number.FadeTo(0, .25f / speed))
            .Join(number.MoveBy((0, -35), .25f / speed, Ease.Linear))
            .Then(number.Destroy);
    }
}
