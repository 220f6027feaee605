namespace Morvellan.Tests;

public class TermCounterTests
{
    [Theory]
    [InlineData(1, new[] { .25f, .5f, .25f, .25f, 2.5f, .5f, .5f }, "x..x.x.x")]
    [InlineData(0, new[] { .25f, .25f }, "xxx")]
    public void A_late_frame_counts_once(float term, float[] frames, string ticks)
    {
        var counter = new TermCounter(term);
        Loop.Begin();
        var ticked = counter.FrameTick() ? "x" : ".";
        foreach (var seconds in frames)
        {
            Loop.Frame(seconds);
            ticked += counter.FrameTick() ? "x" : ".";
        }
        Assert.Equal(ticks, ticked);
    }
}
