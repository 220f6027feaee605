namespace Morvellan.Tests;

public class ReelTests
{
    readonly Headless game = new();
    readonly MorvellanSpinner reel = new(() =>
        new SpinnerViewsHolder { Size = (300, 100), Children = [new Label()] }
    )
    {
        At = (500, 500),
        Size = (300, 300),
        Spacing = 20,
    };

    void Fill(int count)
    {
        reel.InitWithItems([.. Enumerable.Range(0, count).Select(i => $"option {i}")]);
        game.Step();
    }

    [Fact]
    public void A_reel_loops_only_with_enough_items()
    {
        game.Open(reel);
        Fill(3);
        Assert.Equal((false, 100f), (reel.Loops, reel.PaddingStart));
        Assert.Equal((0, 1), (reel.GetCurrentIndex(), reel.GetNextIndex()));
        Assert.Equal("option 0", ((SpinnerViewsHolder)reel.CellOf(0)!).titleText!.Text);
        Fill(4);
        Assert.Equal((true, 20f), (reel.Loops, reel.PaddingStart));
        reel.Size = (300, 600);
        Assert.False(reel.Loops);
        Fill(0);
        Assert.Equal((-1, 0), (reel.GetCurrentIndex(), reel.GetNextIndex()));
    }

    [Theory]
    [InlineData(6, 4)]
    [InlineData(6, 1)] // The target is already in the middle.
    [InlineData(3, 2)] // The reel is too short to loop.
    public void A_timed_spin_ends_on_its_item(int items, int target)
    {
        game.Open(reel);
        Fill(items);
        var spin = reel.SpinToIndex(target, 1500, 300, 0, .6f);
        game.Run(1.9f);
        Assert.False(spin.IsCompleted);
        Assert.Equal(items == 6 ? 1500 : 0, reel.Velocity.Y, 1f);
        game.Run(6);
        Assert.True(spin.IsCompletedSuccessfully);
        Assert.Equal(0, reel.Visibility(target));
    }

    [Fact]
    public void Stopping_cancels_a_timed_spin()
    {
        game.Open(reel);
        Fill(6);
        var spin = reel.SpinToIndex(3, 1500, 300, 0, .6f);
        game.Run(1);
        reel.StopSlotMachine(5);
        game.Run(4);
        Assert.True(spin.IsCanceled);
        Assert.Equal(5, reel.Cells[0].Index);
    }
}
