/*
 * Plays effect sequences in a headless game and judges them by the places of nodes and by painted
 * pixels. Tests of timing and motion share the game, the manager and the two nodes of the class; a
 * call starts an effect and game.Run lets time pass for it. Tests of looks open a game of 108 by
 * 192 pixels instead, where Follow turns one spray into numbers per frame and ColourSeen sums up
 * the colour of a sequence. Loops over effectSequences take in a newly added sequence without a
 * change here.
 */
using SkiaSharp;

namespace Morvellan.Tests;

public sealed class EffectTests
{
    readonly Headless game = new();
    readonly EffectManager effects = new();
    readonly Node from = new() { At = (100, 900) },
        to = new() { At = (900, 300) };

    /// <summary>
    /// xUnit builds a new instance for each test case, so every case starts with fresh nodes that
    /// are already open in the game.
    /// </summary>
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
        // The rows agree with 1 + (s - 1)² for quad, 1 + (s - 1)³ for cubic and 1 + (s - 1) / 2
        // for ui, with speeds below 1 counting as 1. Speed 3 gives 5, 9 and 2. These values are
        // exact in binary, so no tolerance is needed.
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
            // After .9 seconds the sequence must be complete, but bursts may still be fading. They
            // have to stand exactly on one of the two nodes, so a projectile still on its way
            // fails.
            game.Run(.9f);
            Assert.True(played.IsCompletedSuccessfully, name);
            Assert.All(
                effects.Children.OfType<Burst>(),
                burst => Assert.True(burst.At == to.At || burst.At == from.At, name)
            );
            // The manager is shared by all rounds of the loop, so it must be empty again before
            // the next name is played.
            game.Run(3);
            Assert.Empty(effects.Children);
        }
    }

    [Fact]
    public void A_projectile_flies_from_the_caster_to_the_target()
    {
        // A projectile is recognised by its data: a loop phase whose particles repeat and start
        // without delay. NotEmpty keeps the test from passing when nothing fits this filter.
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
            // Lets this flight end, so that Last finds the burst of the next sequence and not a
            // leftover.
            game.Run(3);
        }
    }

    [Fact]
    public void A_second_blow_ends_the_jolt_of_the_first()
    {
        // A new punch comes every .1 seconds, so offsets would add up if an earlier jolt went on
        // or if a later one took the shifted place for its home.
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

    /// <summary>
    /// What a spray paints in each twentieth of a second: how much, how far out, and how far below
    /// the place of the effect.
    /// </summary>
    static (float Ink, float Reach, float Drop)[] Follow(Spray spray)
    {
        // The burst sits in the middle of a picture in which one pixel spans 10 units of the game.
        // Without parts and delay, only this spray is painted, from the start.
        var game = new Headless(108, 192);
        game.Open(new Burst(spray with { Parts = [], Delay = 0 }) { At = (540, 960) });
        var frames = new List<(float, float, float)>();
        for (int i = 0; i < 40; i++)
        {
            game.Run(.05f, frame: .05f);
            using var picture = game.Picture();
            using var pixels = SKBitmap.FromImage(picture);
            float ink = 0,
                reach = 0,
                drop = 0;
            foreach (var (place, pixel) in pixels.Pixels.Index())
                if (pixel.Alpha > 0)
                {
                    // Pixels come row by row, and 53.5 and 95.5 are the middle of 108 columns and
                    // 192 rows. Place 5886 is column 54 of row 54, hence (.5, -41.5); y grows
                    // downwards.
                    var (x, y) = (place % 108 - 53.5f, place / 108 - 95.5f);
                    ink += pixel.Alpha;
                    reach += pixel.Alpha * MathF.Sqrt(x * x + y * y);
                    drop += pixel.Alpha * y;
                }
            // A blank frame ends the record, which also avoids a division by zero. A spray that
            // paints nothing in its first frame gives an empty array.
            if (ink == 0)
                break;
            // Reach and drop are means weighted by alpha, so faint pixels count little; the factor
            // 10 turns pixels into units of the game.
            frames.Add((ink, 10 * reach / ink, 10 * drop / ink));
        }
        return [.. frames];
    }

    [Fact]
    public void Whatever_flies_about_fades_away_near_its_place()
    {
        // Prepend adds the main spray to its parts, since both paint. The loop phase is left out
        // because a repeating spray has no fading end.
        var sprays =
            from sequence in EffectManager.effectSequences.Values
            from phase in (SEffect[])[sequence.start, sequence.end, sequence.explosion]
            where phase.particleSystem != null
            from spray in phase.particleSystem!.Parts.Prepend(phase.particleSystem)
            where spray is { Film: null, Material.Texture: not null }
            select spray;
        foreach (var spray in sprays.DistinctBy(it => (it.Material.Texture, it.Size, it.Speed)))
        {
            var seen = Follow(spray);
            string name = spray.Material.Texture!.Path;
            // More than three frames must be seen, which also makes sure that the last frame below
            // exists. That frame may hold less than half of the strongest ink, so a spray that
            // vanishes at full strength fails.
            Assert.True(seen.Length > 3, $"{name} is hardly seen");
            Assert.True(seen[^1].Ink < .5f * seen.Max(it => it.Ink), $"{name} is cut off");
            Assert.All(seen, it => Assert.InRange(it.Reach, 0, 500));
        }
    }

    [Fact]
    public void Light_has_the_colour_of_what_it_does()
    {
        var game = new Headless(108, 192);
        var effects = new EffectManager();
        var place = new Node { At = (540, 960) };
        game.Open(place, effects);
        foreach (
            var (colour, names) in new[]
            {
                ("red", "Attack Damaged_Fire Damaged_Scald PageActivated_Red"),
                ("yellow", "Shock Buffed Activated PageActivated_Yellow"),
                ("green", "Heal"),
                ("blue", "Shield Damaged_Reflect PageActivated_Blue"),
                ("purple", "Steal PageActivated_Purple"),
            }
        )
        foreach (string name in names.Split(' '))
        {
            effects.PlayEffectSequence(name, place, [place], default, default);
            Assert.Equal((name, colour), (name, ColourSeen()));
        }

        string ColourSeen()
        {
            var (red, green, blue) = (0f, 0f, 0f);
            for (int i = 0; i < 20; i++)
            {
                game.Run(.05f, frame: .05f);
                using var picture = game.Picture();
                using var pixels = SKBitmap.FromImage(picture);
                foreach (var pixel in pixels.Pixels.Where(it => it.Alpha > 0))
                {
                    red += pixel.Red * pixel.Alpha;
                    green += pixel.Green * pixel.Alpha;
                    blue += pixel.Blue * pixel.Alpha;
                }
            }
            // Scales the sums so that the strongest channel becomes 255. Sums of 2000, 1000 and
            // 500 give about (255, 127, 64), a hue near 20, which is red.
            float full = MathF.Max(red, MathF.Max(green, blue)) / 255;
            new SKColor((byte)(red / full), (byte)(green / full), (byte)(blue / full)).ToHsl(
                out float hue,
                out _,
                out _
            );
            // The arms are tried from the top, so yellow means 30 up to 70. Red lies on both sides
            // of 0 and needs two ranges.
            return hue switch
            {
                < 30 or > 330 => "red",
                < 70 => "yellow",
                < 160 => "green",
                < 235 => "blue",
                _ => "purple",
            };
        }
    }

    /// <summary>What is thrown stays as it is until it arrives.</summary>
    [Fact]
    public void Paper_and_drops_fall_hearts_and_embers_rise_and_rings_widen()
    {
        var sprays =
            from sequence in EffectManager.effectSequences
            where !sequence.Key.StartsWith("PageActivated")
            let effect = sequence.Value
            from phase in (SEffect[])[effect.start, effect.loop, effect.end, effect.explosion]
            where phase.particleSystem != null
            from spray in phase.particleSystem!.Parts.Prepend(phase.particleSystem)
            select spray;
        // Loops is part of the key because a repeating spray is judged by another rule than the
        // same texture thrown once.
        foreach (
            var spray in sprays.DistinctBy(it => (it.Film, it.Material.Texture, it.Size, it.Loops))
        )
        {
            var seen = Follow(spray);
            if (seen is [])
                continue;
            // Drop counts downwards, so a positive fall sinks and a negative one rises. Growth is
            // the last mean distance divided by the first.
            float fall = seen[^1].Drop - seen[0].Drop,
                growth = seen[^1].Reach / seen[0].Reach;
            string name = spray.Material.Texture?.Path ?? "a film";
            // The arms for repeating sprays and films must come before those for textures, as they
            // hold whatever the texture is. Follow takes 20 frames a second, so a film of .5
            // seconds needs more than 8 frames.
            Assert.True(
                name switch
                {
                    _ when spray.Loops => seen.All(it => it == seen[0]),
                    _ when spray.Film is { } film => seen.Length > 20 * film.Seconds - 2,
                    "Scrap" or "Sticker/drop" => fall > 100,
                    "Sticker/hearts" => fall < -30,
                    // Light that gathers comes from all around.
                    "Glow" => spray.Speed < 0 || fall < 0,
                    "Ring" => MathF.Abs(fall) < 10 && growth > 1.8f,
                    _ => true,
                },
                $"{name} falls by {fall} and grows by {growth} in {seen.Length} frames"
            );
        }
    }

    [Theory]
    [InlineData("Steal", true)]
    [InlineData("Activated", false)]
    [InlineData("PageActivated_Red", false)]
    public void Stolen_light_gathers_and_all_other_light_spreads(string effect, bool gathers)
    {
        var sequence = EffectManager.effectSequences[effect];
        var spray = (gathers ? sequence.end : sequence.explosion).particleSystem!;
        // Takes the last part, or the main spray itself if it has no parts.
        var seen = Follow(spray.Parts.LastOrDefault(spray));
        Assert.Equal(gathers, seen[^1].Reach < seen[0].Reach);
    }
}
