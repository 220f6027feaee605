namespace MorvellanUI;

/// <summary>
/// The damage, healing, shield and buff numbers that float up from characters. A new number pushes
/// the earlier ones of its character out of its way, so that all can be read.
/// </summary>
[Allows(LayoutFault.Overlap, "The numbers rise over the field")]
public sealed class FloatingNumbers : Node
{
    const float GapSeconds = .36f,
        PushSeconds = .1f,
        FallSeconds = .14f,
        FallHeight = 135,
        Swelling = 1.25f;
    const int WordSize = 40,
        LineSize = 46;

    public FloatingNumbers()
    {
        Fill();
        LetsTouchesThrough = true;
    }

    public void Rise(Character from, Vec2 place, EFloat style, int amount, string term)
    {
        float speed = EffectManager.UIEffectSpeed;
        var (rising, earlier) = Create(from, false, place, style, amount, term);
        var number = rising.Number;
        new Sequence()
            .Wait((float)(rising.Start - Clock.Now))
            .Call(() =>
            {
                if (earlier is not [.., var last])
                    return;
                float room = (Swelling * number.Preferred.Y + last.Number.Preferred.Y) / 2,
                    push = MathF.Max(0, room - (rising.Y - last.Y));
                foreach (var older in earlier)
                    older.MoveBy((0, -push), PushSeconds / speed);
            })
            .Wait(earlier is [] ? 0 : PushSeconds / speed)
            // A monster that is dead by then has no use for a charm.
            .Call(() => number.Alpha = style == EFloat.Buff && !from.IsPresent ? 0 : 1)
            .Append(number.ScaleTo(Swelling, .1f / speed))
            .Append(number.ScaleTo(1, .12f / speed))
            .Join(number.MoveBy((0, -70), .8f / speed, Ease.Linear))
            .Append(number.FadeTo(0, .25f / speed))
            .Join(number.MoveBy((0, -35), .25f / speed, Ease.Linear))
            .Then(rising.Destroy);
    }

    /// <summary>
    /// Shows what the player loses. The number drops from the health bar onto the player's own table,
    /// since above the bar it would be read as a monster's loss. Earlier ones make room to the right.
    /// It can be read until after the next turn has begun.
    /// </summary>
    public void Fall(Character player, Vec2 place, EFloat style, int amount, string term)
    {
        float speed = EffectManager.UIEffectSpeed;
        var (falling, earlier) = Create(player, true, place, style, amount, term);
        var number = falling.Number;
        float room = number.Preferred.X + 40;
        new Sequence()
            .Wait((float)(falling.Start - Clock.Now))
            .Call(() =>
            {
                number.Alpha = 1;
                foreach (var older in earlier)
                    older.MoveBy(
                        (MathF.Min(room, Screen.Width - room / 2 - older.At.X), 0),
                        PushSeconds / speed
                    );
            })
            .Append(number.MoveBy((0, FallHeight), FallSeconds / speed, Ease.QuadIn))
            .Append(number.ScaleTo(Swelling, .1f / speed))
            .Append(number.ScaleTo(1, .12f / speed))
            .Wait(1.3f / speed)
            .Append(number.FadeTo(0, .3f / speed))
            .Then(falling.Destroy);
    }

    /// <summary>Whether anything that the player has gained is still shown.</summary>
    public bool ShowsGains =>
        Children.OfType<Floating>().Any(static it => it is { From.IsPlayer: true, Falls: false });

    /// <summary>
    /// Shows what the player gains, in one line below the counters of orbs. Earlier gains make room to
    /// the left.
    /// </summary>
    public void LineUp(Character player, Vec2 place, EFloat style, int amount, string term)
    {
        float speed = EffectManager.UIEffectSpeed;
        var (gain, earlier) = Create(player, false, place, style, amount, term);
        var number = gain.Number;
        number.Scale = (.7f, .7f);
        new Sequence()
            .Wait((float)(gain.Start - Clock.Now))
            .Call(() =>
            {
                if (earlier is not [.., var last])
                    return;
                float room = (number.Preferred.X + last.Number.Preferred.X) / 2 + 40,
                    push = MathF.Max(0, room - (gain.At.X - last.At.X));
                foreach (var older in earlier)
                    older.MoveBy((-push, 0), PushSeconds / speed);
            })
            .Wait(earlier is [] ? 0 : PushSeconds / speed)
            .Call(() => number.Alpha = 1)
            .Append(number.ScaleTo(1, .2f / speed, Ease.BackOut))
            .Wait(.8f / speed)
            .Append(number.FadeTo(0, .25f / speed))
            .Then(gain.Destroy);
    }

    /// <summary>
    /// Creates a number, hidden until its start, and lists the earlier ones that go the same way.
    /// </summary>
    (Floating, Floating[] Earlier) Create(
        Character from,
        bool falls,
        Vec2 place,
        EFloat style,
        int amount,
        string term
    )
    {
        float speed = EffectManager.UIEffectSpeed;
        Floating[] earlier =
        [
            .. Children.OfType<Floating>().Where(it => it.From == from && it.Falls == falls),
        ];
        double start = earlier.Select(it => it.Start + GapSeconds / speed).Append(Clock.Now).Max();
        string text = amount == 0 && style == EFloat.Damage ? "-0" : $"{amount:+0;-0;+0}";
        bool isInLine = from.IsPlayer && !falls;
        var (colour, size) = style switch
        {
            EFloat.Damage => (Cream, 112f),
            EFloat.Heal => (Rgb(0x8ce06a), 92f),
            EFloat.Shield or EFloat.ShieldAcquired => (Colours.Shield, 76f),
            _ => (SKColors.White, 56f),
        };
        var number = new Label
        {
            Size = (0, 130),
            Face = Fonts.Title,
            TextSize = isInLine ? LineSize : size,
            Colour = colour,
            Outline = MathF.Max(8, size / 10),
            LineHeight = 1,
            OutlineColour = style == EFloat.Damage ? Rgb(0xa8170e) : Ink,
            Align = Vec2.Half,
            Wraps = false,
            Text = isInLine
                ? $"{text} {Terms.Translate(term)}"
                : $"{text}\n<size={WordSize}>{Terms.Translate(term)}</size>",
            Alpha = 0,
        };
        float reach = MathF.Min(Swelling * number.Preferred.X / 2 + 24, Screen.Width / 2);
        var floating = new Floating(from, falls, start, number)
        {
            At = (Math.Clamp(place.X, reach, Screen.Width - reach), place.Y),
            Children = [number],
        };
        return (Add(floating), earlier);
    }

    /// <summary>The place of one number, and the time at which it appears.</summary>
    sealed class Floating(Character from, bool falls, double start, Label number) : Node
    {
        public Character From => from;
        public bool Falls => falls;
        public double Start => start;
        public Label Number => number;
        public float Y => At.Y + number.At.Y;
    }
}
