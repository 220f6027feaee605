namespace MorvellanUI;

public enum RewardState
{
    Ahead,
    Ready,
    Taken,

    /// <summary>The reward's lane has not been bought.</summary>
    Locked,
}

/// <summary>A column of a reward track, under a flag with its name.</summary>
public sealed class Lane : Node
{
    /// <summary>The room that the flag takes at the top.</summary>
    public const float FlagHeight = 198;

    readonly RewardWrapping wrapping;

    public Lane(RewardWrapping wrapping, float height, float width = 256)
    {
        (this.wrapping, Pivot, Size) = (wrapping, (.5f, 0), (width, height));
        Title = Labels.Title((width / 2, 42), width - 32, 38, Cream).Outlined(wrapping.Dark);
    }

    public Label Title { get; }

    /// <summary>The place on the flag for a price, a tag or a picture, around (0, 0).</summary>
    public Node Offer { get; } = new() { Anchor = (.5f, 0), At = (0, 120) };

    protected override Node[] Nodes =>
        [
            new Drawing<RewardWrapping>(PaintFlag, wrapping)
            {
                Pivot = Vec2.Zero,
                Size = (Width, FlagHeight),
            },
            Title,
            Offer,
        ];

    protected override void Draw(Canvas canvas)
    {
        using var tint = Paints.Fill(wrapping.Paper.Fade(.3f * canvas.Alpha));
        canvas.Live.DrawRoundRect(Bounds with { Top = 60 }, 18, 18, tint);
    }

    static void PaintFlag(SKCanvas canvas, SKRect box, RewardWrapping wrapping)
    {
        var flag = Arch(box with { Bottom = 120 }, 40, 0)
            .Add(
                Poly((0, 118), (box.Right, 118), (box.Right, 176), (box.MidX, box.Bottom), (0, 176))
            )
            .Filled();
        canvas.Lay(
            flag,
            Mix(wrapping.Paper, SKColors.White, .12f),
            Mix(wrapping.Paper, wrapping.Dark, .5f),
            Cream.Fade(.7f),
            3,
            5,
            6
        );
    }
}

/// <summary>
/// One row's piece of a track's cord, with the row's number on it. The cord is lit as far as the
/// player has come.
/// </summary>
public sealed class TrackLine : Node
{
    readonly Seal stop = new(88) { Anchor = Vec2.Half };
    int ahead;

    public TrackLine(float rowHeight) => Size = (22, rowHeight);

    /// <summary>Whether the numbers rise towards the top of the list.</summary>
    public bool RunsUpwards { get; init; }

    public bool IsFirst { get; set; }
    public bool IsLast { get; set; }

    /// <summary>
    /// <paramref name="stepsAhead"/> counts from the last stop reached: 1 is the one being worked
    /// on.
    /// </summary>
    public void Show(string number, int stepsAhead)
    {
        ahead = stepsAhead;
        (stop.Text, stop.Size) = (number, Vec2.One * (ahead == 1 ? 112 : 88));
        stop.Colour =
            ahead < 1 ? null
            : ahead == 1 ? CoralLow
            : Dusk;
    }

    protected override Node[] Nodes => [stop];

    protected override void Draw(Canvas canvas)
    {
        var cord = new SKRect(
            0,
            IsFirst ? Height / 2 : -1,
            Width,
            IsLast ? Height / 2 : Height + 1
        );
        using var paint = Paints.Fill(Dusk.Fade(canvas.Alpha));
        paint.IsAntialias = false;
        canvas.Live.DrawRect(cord, paint);
        if (ahead > 1)
            return;
        if (ahead == 1)
            cord = RunsUpwards ? cord with { Top = Height / 2 } : cord with { Bottom = Height / 2 };
        paint.Color = Mix(Lamp, LampLow, .4f).Fade(canvas.Alpha);
        canvas.Live.DrawRect(SKRect.Inflate(cord, -4, 0), paint);
    }
}

/// <summary>
/// A reward as it is shown: a picture's path, the term of its name, and "x20" or "+2".
/// </summary>
public readonly record struct RewardLook(string Picture, string NameTerm, string Amount)
{
    public static RewardLook Of(Goods goods) =>
        Goods.PetOf(goods.Id) == null
            ? new($"Goods/{goods.Id}", $"Goods/{goods.Id}", $"x{goods.Amount}")
            : new(
                $"Relic/{goods.Id}",
                RelicManager.GetInfo(goods.Id).GetLocalizedNameTerm(),
                $"x{goods.Amount}"
            );

    /// <summary>The name and the amount, for a tooltip: "Keys x 20", as in the shop.</summary>
    public string Line =>
        $"{Terms.Translate(NameTerm)} {(Amount is ['x', .. var count] ? $"x {count}" : Amount)}";
}

/// <summary>The rewards of one stop on a track, marked with their state.</summary>
public class RewardCell : ListRow
{
    readonly Node items = new();
    readonly TakenTick tick = new()
    {
        Anchor = (1, 0),
        At = (-18, 18),
        Active = false,
    };
    readonly RedDot dot = new();
    readonly Picture padlock = new("Goods/lock")
    {
        Anchor = (1, 0),
        At = (-18, 18),
        Size = (50, 50),
        Active = false,
    };
    RewardLook[] shown = [];

    public RewardCell() => (Size, IsTouchable) = ((228, 136), true);

    public RewardState State { get; private set; }

    /// <summary>The height at the top that the rewards leave free.</summary>
    protected float HeadRoom { get; init; }

    public void Show(RewardState state, params RewardLook[] rewards)
    {
        if (state == State && rewards.SequenceEqual(shown))
            return;
        (State, shown) = (state, rewards);
        dot.Active = IsLit = state == RewardState.Ready;
        tick.Active = IsOdd = state == RewardState.Taken;
        padlock.Active = state == RewardState.Locked;
        items.Clear();
        float width = (Width - 16) / rewards.Length;
        foreach (var (i, reward) in rewards.Index())
            AddItem(reward, SKRect.Create(8 + i * width, HeadRoom, width, Height - HeadRoom));
    }

    protected override Node[] Nodes => [.. base.Nodes, items, tick, dot, padlock];

    /// <summary>
    /// The amount stands beside the picture in a wide box, and otherwise below it.
    /// </summary>
    void AddItem(RewardLook reward, SKRect box)
    {
        bool isWide = box.Width > 1.3f * box.Height;
        float side = isWide ? 84 : MathF.Min(box.Height - 56, box.Width * .7f);
        items.Add(
            new Picture(reward.Picture)
            {
                At = isWide ? (box.Left + 48, box.MidY) : (box.MidX, box.MidY - 18),
                Size = (side, side),
                IsOnPage = true,
                Lit = !tick.Active,
                Halo = IsLit ? .9f : 0,
            }
        );
        Vec2 place = isWide
            ? (MathF.Min(box.MidX + 44, box.Left + 150), box.MidY + 8)
            : (box.MidX, box.MidY + side / 2 + 2);
        var colour = tick.Active || padlock.Active ? TextQuiet : Colours.Text;
        items.Add(Labels.Title(place, 112, side > 100 ? 48 : 35, colour)).Text = reward.Amount;
    }
}

/// <summary>An amber bar that fills towards a goal.</summary>
public sealed class Progress : Bar
{
    public Progress(float width) =>
        (Size, High, Low, Value) = ((width, 32), Lamp, Rgb(0xe0701c), 0);
}
