using System.Diagnostics.CodeAnalysis;

namespace MorvellanCore;

/// <summary>A recycled cell of a spinner.</summary>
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

    /// <summary>The speed of a free spin in units per second.</summary>
    public float slotMachineSpeed { get; set; } = 1000;

    /// <summary>The milliseconds for which a timed spin keeps its starting speed.</summary>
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
    /// Spins fast for scrollToDuration and until the item has passed once, then slows down and
    /// stops at the item. The task completes when the final scroll starts.
    /// </summary>
    [SuppressMessage("Style", "IDE0060", Justification = "scrollToDuration overrides durationMS.")]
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

        // A reel that does not loop never passes the item again, so the wait ends at once.
        Task SpinUntilAt(Func<int> at) =>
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
        await SpinUntilAt(GetCurrentIndex);
        Deceleration = inertia;
        await SpinUntilAt(GetNextIndex);
        await SpinUntilAt(GetCurrentIndex);
        ScrollTo(index, seconds: .5f);
    }

    /// <summary>The index of the item nearest the middle, or -1 if there are no items.</summary>
    public int GetCurrentIndex() => Middle;

    public int GetNextIndex() => (GetCurrentIndex() + 1) % Math.Max(1, Shown.Count);

    protected override void OnResize()
    {
        base.OnResize();
        if (isLooping != null)
            LoopWhenLongEnough();
    }

    /// <summary>
    /// Loops only if there are enough items to fill the view. Otherwise, padding at both ends lets
    /// the first and last items reach the middle.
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
