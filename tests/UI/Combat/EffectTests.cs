namespace Morvellan.Tests;

public sealed class EffectTests
{
    readonly Headless game = new();
    readonly EffectManager effects = new();
    readonly Node from = new() { At = (100, 900) },
        to = new() { At = (900, 300) };

    public EffectTests() => game.Open(from, to, effects);

    [Theory]
    [InlineData(.5f, 1, 1, 1)]
    [InlineData(1.5f, 1.25f, 1.125f, 1.25f)]
    [InlineData(3, 5, 9, 2)]
    public void Times_shrink_with_the_speed_of_the_game(
        float speed,
        float quad,
        float cubic,
        float ui
    )
    {
        EffectManager.gameSpeed = speed;
        Assert.Equal(
            (quad, cubic, ui),
            (EffectManager.gameSpeedQuad, EffectManager.gameSpeedCubic, EffectManager.UIEffectSpeed)
        );
    }

    /// <summary>At any game speed, the impact plays where the projectile arrives.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    public void Every_effect_ends_soon_and_leaves_nothing_behind(float speed)
    {
        EffectManager.gameSpeed = speed;
        foreach (string name in EffectManager.effectSequences.Keys)
        {
            var played = effects.PlayEffectSequence(name, from, [to], new(scale: 2), default);
            game.Run(.9f);
            Assert.True(played.IsCompletedSuccessfully, name);
            Assert.All(
                effects.Children.OfType<Burst>(),
                burst => Assert.True(burst.At == to.At || burst.At == from.At, name)
            );
            game.Run(3);
            Assert.Empty(effects.Children);
        }
    }

    [Fact]
    public void A_projectile_flies_from_the_caster_to_the_target()
    {
        var flights = EffectManager.effectSequences.Where(it =>
            it.Value.loop is { particleSystem.Loops: true, delayTime: 0 }
        );
        Assert.NotEmpty(flights);
        foreach (var (name, _) in flights)
        {
            effects.PlayEffectSequence(name, from, [to], default, default);
            var projectile = effects.Children.OfType<Burst>().Last();
            float before = (projectile.At - to.At).Length;
            game.Run(.1f);
            Assert.True((projectile.At - to.At).Length < before, name);
            game.Run(3);
        }
    }

    [Fact]
    public void A_second_blow_ends_the_jolt_of_the_first()
    {
        for (int i = 0; i < 3; i++)
        {
            effects.CameraEffect(ECameraEffect.Punch, to);
            effects.CameraEffect(ECameraEffect.RedOut, from);
            game.Run(.1f);
        }
        game.Run(.5f);
        Assert.Equal(0, (to.At - (900, 300)).Length, .01f);
        Assert.Equal((false, .5f), (from.Active, from.Alpha));
    }
}
