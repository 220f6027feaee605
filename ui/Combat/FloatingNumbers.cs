namespace MorvellanUI;

/// <summary>
/// The damage, healing, shield and buff numbers that float up from characters. A new number pushes
/// the earlier ones of its character up, so that all can be read.
/// </summary>
[Allows(LayoutFault.Overlap, "The numbers rise over the field")]
public sealed class FloatingNumbers : Node
{
    const float GapSeconds = .36f,
        FallSeconds = .14f,
        Swelling = 1.25f,
        TableY = 976,
        HeartSize = 76;
    const int WordSize = 40;

    public FloatingNumbers()
    {
        Fill();
        LetsTouchesThrough = true;
    }

    public void Rise(Character from, Vec2 place, EFloat style, int amount, string term)
    {
        float speed = EffectManager.UIEffectSpeed;
        // The player's health stands beside the portrait.
        if (from.IsPlayer)
            place = (place.X, TableY);
        var (rising, number, earlier) = Create(from, place, style, amount, term);
        new Sequence()
            .Wait((float)(rising.Start - Clock.Now))
            .Call(() =>
            {
                number.Alpha = 1;
                foreach (var older in earlier)
                    older.MoveBy((0, -32 - number.TextSize * .4f), .1f / speed);
            })
            .Append(number.ScaleTo(Swelling, .1f / speed))
            .Append(number.ScaleTo(1, .12f / speed))
            .Join(number.MoveBy((0, -70), .8f / speed, Ease.Linear))
            .Append(number.FadeTo(0, .25f / speed))
            .Join(number.MoveBy((0, -35), .25f / speed, Ease.Linear))
            .Then(rising.Destroy);
    }

    /// <summary>
    /// Shows what a monster's blow costs the player. The number falls from the monster onto the edge
    /// of the player's table, so that each blow can be told from those of the others, and earlier
    /// ones make room to the left. It can be read until after the next turn has begun.
    /// </summary>
    public void Fall(CharacterEnemy attacker, Vec2 from, EFloat style, int amount, string term)
    {
        float speed = EffectManager.UIEffectSpeed;
        var (falling, number, earlier) = Create(
            attacker,
            (from.X, TableY),
            style,
            amount,
            term,
            isPlayersLoss: true
        );
        number.At += (0, from.Y - TableY);
        float room = number.Preferred.X + 100;
        new Sequence()
            .Wait((float)(falling.Start - Clock.Now))
            .Call(() =>
            {
                number.Alpha = 1;
                foreach (var older in earlier)
                    older.MoveBy((-MathF.Min(room, older.At.X - room / 2), 0), .1f / speed);
            })
            .Append(number.MoveBy((0, TableY - from.Y), FallSeconds / speed, Ease.QuadIn))
            .Append(number.ScaleTo(Swelling, .1f / speed))
            .Append(number.ScaleTo(1, .12f / speed))
            .Wait(1.3f / speed)
            .Append(number.FadeTo(0, .3f / speed))
            .Then(falling.Destroy);
    }

    /// <summary>
    /// Creates a number, hidden until its start, and lists the earlier ones of the same character.
    /// </summary>
    (Rising, Label, Rising[] Earlier) Create(
        Character from,
        Vec2 place,
        EFloat style,
        int amount,
        string term,
        bool isPlayersLoss = false
    )
    {
        float speed = EffectManager.UIEffectSpeed;
        Rising[] earlier = [.. Children.OfType<Rising>().Where(it => it.From == from)];
        double start = earlier.Select(it => it.Start + GapSeconds / speed).Append(Clock.Now).Max();
        string text = amount == 0 && style == EFloat.Damage ? "-0" : $"{amount:+0;-0;+0}";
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
                    ? $"{text} {Terms.Translate(term)}"
                    : $"{text}\n<size={WordSize}>{Terms.Translate(term)}</size>",
            Alpha = 0,
        };
        float halfWidth = number.Preferred.X / 2;
        // Beside a monster, the number alone would be read as its own loss.
        if (isPlayersLoss && style == EFloat.Damage)
        {
            number.Add(
                new Picture("Sticker/hearts")
                {
                    At = (-halfWidth - HeartSize / 2, number.Height / 2),
                    Size = (HeartSize, HeartSize),
                    Colour = HealthHigh,
                }
            );
            halfWidth += HeartSize;
        }
        float reach = MathF.Min(Swelling * halfWidth + 24, Screen.Width / 2);
        var rising = new Rising(from, start)
        {
            At = (Math.Clamp(place.X, reach, Screen.Width - reach), place.Y),
            Children = [number],
        };
        return (Add(rising), number, earlier);
    }

    /// <summary>The place of one number, and the time at which it appears.</summary>
    sealed class Rising(Character from, double start) : Node
    {
        public Character From => from;
        public double Start => start;
    }
}
