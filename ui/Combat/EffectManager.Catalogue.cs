using static MorvellanEngine.Colours;
using static MorvellanUI.Films;
using static MorvellanUI.Sprays;

namespace MorvellanUI;

partial class EffectManager
{
    static readonly SKColor warm = Rgb(0xff8a3a),
        blood = Rgb(0xff4a3a),
        sky = Rgb(0x45b4f5),
        leaf = Rgb(0x8ce06a),
        sun = Rgb(0xffd24a),
        violet = Rgb(0xb07af2),
        shadow = Rgb(0x4a2a8a);
    static readonly SKColor[] rainbow = [blood, warm, sun, leaf, sky];

    static readonly SEffect hurt = Strike(blood);

    /// <summary>all effects of fights by their names</summary>
    public static readonly Dictionary<string, EffectSequence> effectSequences = (
        (EffectSequence[])
            [
                new("Attack") { loop = Fly(Comet(warm), Sounds.Swing), explosion = Strike(warm) },
                new("Damaged_Default")
                {
                    loop = Fly(Comet(warm), Sounds.Swing),
                    explosion = Strike(warm),
                },
                new("Damaged_Pierce")
                {
                    explosion = Happen(.16f, Sounds.Pierce, Show(Needle()), Scraps(Cream, 5)),
                },
                new("Damaged_Scald")
                {
                    explosion = Happen(.14f, Sounds.Tear, Show(Tear()), Drops(blood, 8)),
                },
                new("Damaged_Fire")
                {
                    explosion = Happen(.2f, Sounds.Burn, Show(Flames()), Embers(warm, 9)),
                },
                new("Damaged_Reflect")
                {
                    start = Happen(0, Sounds.Glass, Ring(sky)),
                    loop = Fly(Comet(sky)),
                    explosion = Happen(.08f, null, Show(Blow(sky, 90)), Scraps(Shield, 7)),
                },
                new("Shock")
                {
                    explosion = Happen(.18f, Sounds.Shock, Show(Bolt()), Embers(sun, 8)),
                },
                new("Shield") { explosion = Happen(.2f, Sounds.Shield, Show(ShieldUp())) },
                new("Heal")
                {
                    explosion = Happen(
                        .2f,
                        Sounds.Heal,
                        Ring(leaf, 110),
                        Rising("hearts", leaf, 5)
                    ),
                },
                new("Buffed")
                {
                    loop = Fly(Given(), Sounds.Buff),
                    explosion = Happen(.12f, null, Got(), Ring(Lamp, 90), Twinkles(Lamp, 5)),
                },
                new("Steal")
                {
                    loop = Fly(Thrown("grab", violet), Sounds.Steal),
                    explosion = Happen(.1f, null, Ring(violet)),
                    end = Happen(.25f, null, Gathering(violet, 9)),
                },
                new("Activated")
                {
                    explosion = Happen(.1f, Sounds.Tick, Ring(Lamp, 70), Twinkles(Lamp, 4)),
                },
                // cards that are cast
                Page("Red", blood, "fire", Sounds.Red),
                Page("Blue", sky, "drop", Sounds.Blue),
                Page("Yellow", sun, "round-star", Sounds.Yellow),
                Page("Purple", violet, "moon", Sounds.Purple),
                // spells with a blow of their own
                new("Attack_BossSpell_SpiritBomb")
                {
                    start = Happen(.25f, Sounds.Burn, Gathering(warm, 16)),
                    loop = Fly(Thrown("fireball", warm, 170), Sounds.Swing, .28f) with
                    {
                        delayTime = .25f,
                    },
                    explosion = Happen(
                        .3f,
                        Sounds.Boom,
                        Large(Blow(warm)),
                        Show(Flames(), .08f),
                        Scraps(warm, 14),
                        Embers(sun, 14)
                    ),
                },
                new("Attack_BossSpell_LastShot")
                {
                    loop = Fly(Comet(blood, 48), Sounds.Swing, .1f),
                    explosion = Happen(.04f, null, Show(Blow(sun, 90)), Scraps(blood, 6)),
                },
                new("Attack_BossSpell_ShadowSplit")
                {
                    explosion = Happen(
                        .28f,
                        Sounds.Tear,
                        Large(Slash(violet)),
                        Large(Slash(shadow, isMirrored: true)) with
                        {
                            Delay = .12f,
                        },
                        Scraps(shadow, 14) with
                        {
                            Delay = .12f,
                        }
                    ),
                },
                new("Attack_BossSpell_RainbowHit")
                {
                    start = Happen(.1f, Sounds.Glass, Ring(SKColors.White)),
                    loop = Fly(Comet(SKColors.White, 80), Sounds.Yellow, .2f) with
                    {
                        delayTime = .1f,
                    },
                    explosion = Happen(
                        .25f,
                        null,
                        Large(Blow(SKColors.White)),
                        [
                            .. rainbow.Select((colour, i) => Ray(colour, (i - 2) * 34)),
                            Twinkles(sun, 8),
                        ]
                    ),
                },
                new("Attack_BossSpell_IgniteAttackG")
                {
                    loop = Fly(Thrown("fire", warm), Sounds.Burn, .14f),
                    explosion = Happen(.14f, null, Large(Flames()), Ring(warm), Embers(sun, 12)),
                },
                new("Attack_BossSpell_ShieldIgnoreD")
                {
                    explosion = Happen(
                        .3f,
                        Sounds.Pierce,
                        Show(Needle()),
                        Show(Needle(), .08f),
                        Show(Needle(isMirrored: true), .16f),
                        Scraps(Cream, 9)
                    ),
                },
                new("Attack_BossSpell_BerserkerAttack")
                {
                    explosion = Happen(.2f, Sounds.Tear, Large(Slash(blood, 3)), Drops(blood, 12)),
                },
                // monsters strike with what they have
                .. MonsterPicture.All.Values.Select(monster => new EffectSequence(
                    $"Damaged_{monster.Key}"
                )
                {
                    loop = Fly(
                        Thrown(
                            monster.Weapon,
                            monster.Light,
                            monster.Rank == Rank.Boss ? 140 : 100
                        ),
                        Sounds.Swing,
                        .2f
                    ),
                    explosion = hurt,
                }),
            ]
    ).ToDictionary(sequence => sequence.id);

    /// <summary>
    /// From one to the other. At any speed of the game, what follows waits until it has arrived.
    /// </summary>
    static SEffect Fly(Spray thrown, AudioClip? sound = null, float seconds = .17f) =>
        new()
        {
            particleSystem = thrown,
            sound = sound,
            waitTime = seconds,
            minimumWaitTime = seconds,
            useDynamicScale = true,
        };

    static SEffect Strike(SKColor colour) =>
        Happen(.08f, null, Show(Blow(colour)), Scraps(colour, 9)) with
        {
            useDynamicScale = true,
        };

    /// <summary>the light of a card that is cast, all around it</summary>
    static EffectSequence Page(string colour, SKColor light, string motif, AudioClip sound) =>
        new($"PageActivated_{colour}")
        {
            explosion = Happen(
                .15f,
                sound,
                Rays(light, 14),
                Motifs(motif, light, 10),
                Embers(light, 12) with
                {
                    Reach = 200,
                    Speed = 420,
                }
            ),
        };

    /// <summary>on the spot; the fight goes on after these seconds, while it still plays</summary>
    static SEffect Happen(float wait, AudioClip? sound, Spray spray, params Spray[] others) =>
        new()
        {
            particleSystem = spray with { Parts = others },
            sound = sound,
            minimumWaitTime = wait,
        };
}
