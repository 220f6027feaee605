namespace MorvellanCore;

/// <summary>one recycled item of a spinner</summary>
public class SpinnerViewsHolder : Cell<string>
{
    public Picture? background => Find<Picture>(evenInactive: true);
    public Label? titleText => Find<Label>(evenInactive: true);

    protected override void Show() => titleText?.Text = Item;
}

/// <summary>A reel of texts that spins like a slot machine and stops at a chosen one.</summary>
public class MorvellanSpinner : ListView<string>
{
    string[] items = [];
    CancellationTokenSource? source;
    bool? isLooping;

    public MorvellanSpinner(Func<SpinnerViewsHolder> template)
        : base(template) => CanScroll = false;

    /// <summary>units per second of a free spin</summary>
    public float slotMachineSpeed { get; set; } = 1000;

    /// <summary>milliseconds that a timed spin runs at its first speed</summary>
    public int scrollToDuration { get; set; } = 2000;

    public void InitWithItems(string[] items)
    {
        source?.Cancel();
        this.items = items;
        ChangeItemsCountWithChecks(items.Length);
    }

    public void ChangeItemsCountWithChecks(int newCount)
    {
        Items = items[..newCount];
        Offset = Vec2.Zero;
        LoopWhenLongEnough();
    }

    public void StartSlotMachine()
    {
        source?.Cancel();
        SetSpinSpeed(slotMachineSpeed);
    }

    public void SetSpinSpeed(float speed) => Velocity = (Velocity.X, speed);

    public void StopSlotMachine(int i)
    {
        source?.Cancel();
        ScrollTo(i, seconds: .5f, interrupts: false);
    }

    /// <summary>
    /// Spins fast for a fixed time and past the item once, then slows down and stops at it. Ends as
    /// soon as it scrolls to its place.
    /// </summary>
    public async Task SpinToIndex(
        int index,
        float startSpeed,
        float endSpeed,
        int durationMS,
        float inertia
    )
    {
        source?.Cancel();
        source = CancellationTokenSource.CreateLinkedTokenSource(Gone);
        var stop = source.Token;

        // A reel that ends cannot come past the item again.
        Task Pass(Func<int> at) =>
            Frames.Until(
                () =>
                {
                    SetSpinSpeed(MathF.Max(Velocity.Y, endSpeed));
                    return !Loops || at() == index;
                },
                stop
            );

        Deceleration = 0;
        SetSpinSpeed(startSpeed);
        await Frames.Seconds(scrollToDuration / 1000f, stop);
        await Pass(GetCurrentIndex);
        Deceleration = inertia;
        await Pass(GetNextIndex);
        await Pass(GetCurrentIndex);
        ScrollTo(index, seconds: .5f);
    }

    /// <summary>the item nearest the middle, -1 without any</summary>
    public int GetCurrentIndex() => Middle;

    public int GetNextIndex() => (GetCurrentIndex() + 1) % Math.Max(1, Shown.Count);

    protected override void OnResize()
    {
        base.OnResize();
        if (isLooping != null)
            LoopWhenLongEnough();
    }

    /// <summary>
    /// Few items do not loop; room at both ends lets the first and the last of them reach the
    /// middle.
    /// </summary>
    void LoopWhenLongEnough()
    {
        float room = ViewportSize.Y;
        bool canLoop = Shown.Count >= (int)(room / (CellLength + Spacing) + 2);
        if (canLoop == isLooping)
            return;
        isLooping = Loops = canLoop;
        PaddingStart = PaddingEnd = (int)(canLoop ? Spacing : (room - CellLength) / 2);
    }
}
