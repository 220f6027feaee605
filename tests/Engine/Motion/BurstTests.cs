/*
 * Runs bursts in a headless game and checks how long they count as playing, with run lengths
 * picked to fall shortly before and after the expected end.
 */
namespace Morvellan.Tests;

public class BurstTests
{
    readonly Headless game = new();

    [Fact]
    public void A_burst_plays_until_its_last_part_is_over()
    {
        var late = new Spray
        {
            Over = 1,
            Life = .5f,
            Variety = 0,
        };
        // Over 1 plus Life .5 puts the end at 1.5, between the checks at 1.3 and 1.6 and long
        // after the burst's own .2.
        var burst = new Burst(new() { Life = .2f, Parts = [late] }) { IsFleeting = true };
        game.Open(burst);
        game.Run(1.3f);
        Assert.True(burst.IsPlaying);
        game.Run(.3f);
        Assert.False(burst.IsPlaying || burst.Exists());
    }

    [Fact]
    public void A_stopped_looping_burst_lets_its_last_sprites_finish()
    {
        var burst = new Burst(
            new()
            {
                Loops = true,
                Life = .5f,
                Variety = 0,
            }
        )
        {
            SimulationSpeed = 2,
        };
        game.Open(burst);
        game.Run(3);
        Assert.True(burst.IsPlaying);
        // At double speed the life of .5 passes in .25, so a run of .3 is enough.
        burst.Stop();
        Assert.True(burst.IsPlaying);
        game.Run(.3f);
        Assert.False(burst.IsPlaying);
        burst.Play();
        Assert.True(burst.IsPlaying);
    }

    [Fact]
    public void A_looping_burst_still_moves_after_a_month()
    {
        // This makes 2,592,000 simulated seconds, where neighbouring floats lie .25 apart, so a
        // time held as float would swallow small steps.
        var burst = new Burst(new() { Loops = true }) { SimulationSpeed = 30 * 24 * 3600 };
        game.Open(burst);
        game.Run(1);
        burst.SimulationSpeed = 1;
        double before = burst.Time;

        game.Run(1);

        Assert.Equal(1, burst.Time - before, .01);
    }
}
