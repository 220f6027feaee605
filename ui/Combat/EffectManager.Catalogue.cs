/*
 * Builds the table of fight effects that PlayEffectSequence looks up by id. Each entry fills some
 * of four phases: start, on the caster, and loop, from the caster to each target, begin together;
 * when both have finished waiting, end plays on the caster and explosion on each target.
 * Projectile makes the loop phases and InPlace the stationary ones, with Strike and CardCast built
 * on InPlace. The table is built once, with the static fields of the class, and a duplicate id
 * makes ToDictionary throw. A monster's key must therefore not repeat an ending already in use,
 * such as Fire in Damaged_Fire.
 */
using static MorvellanUI.EffectFilms;
using static MorvellanUI.EffectSprays;

namespace MorvellanUI;

partial class EffectManager
{
    /// <summary>
    /// Static fields are initialised from top to bottom, so the colours must stay above rainbow,
    /// hurt and effectSequences, which read them while being built. Moved below, they would still
    /// hold their default value, and the effects would be built with it without any error. A change
    /// here reaches each entry that uses the colour: warm, for example, tints Attack, Damaged_Fire
    /// and the fireball of Attack_BossSpell_SpiritBomb.
    /// </summary>
    static readonly SKColor warm = Rgb(0xff8a3a),
        blood = Rgb(0xff4a3a),
        sky = Rgb(0x45b4f5),
        leaf = Rgb(0x8ce06a),
        sun = Rgb(0xffd24a),
        violet = Rgb(0xb07af2),
        shadow = Rgb(0x4a2a8a);
    /// <summary>
    /// Attack_BossSpell_RainbowHit makes one Ray per colour and passes it (i - 2) * 34, which gives
    /// -68, -34, 0, 34 and 68, with sun in the middle. The 2 is the middle index and has to change
    /// with the length: a sixth colour would get 102 and make the values lopsided.
    /// </summary>
    static readonly SKColor[] rainbow = [blood, warm, sun, leaf, sky];

    /// <summary>
    /// Serves as the explosion of each monster's Damaged_ entry, where only the thrown weapon, its
    /// colour and its size differ. It is silent, because Strike passes no sound, so the Swing of
    /// the projectile is the one sound of such an entry. It must stay above effectSequences, which
    /// would otherwise read it before it is set.
    /// </summary>
    static readonly SEffect hurt = Strike(blood);

    /// <summary>All fight effects, by id.</summary>
    public static readonly Dictionary<string, EffectSequence> effectSequences = (
        (EffectSequence[])
            [
                new("Attack")
                {
                    // Projectile's default of .08 seconds is the wait before the explosion may
                    // start. PlayEffect divides it by gameSpeedCubic but never goes below .3 of
                    // it: at game speed 2 the divisor is 2 and the wait .04, at speed 3 the
                    // divisor is 9 and the floor of .024 holds. A projectile that should follow a
                    // start phase needs a delayTime, since both begin together;
                    // Attack_BossSpell_SpiritBomb sets .25 to match the wait of its start.
                    loop = Projectile(Comet(warm), Sounds.Swing),
                    explosion = Strike(warm),
                },
                new("Damaged_Default")
                {
                    loop = Projectile(Comet(warm), Sounds.Swing),
                    explosion = Strike(warm),
                },
                new("Damaged_Pierce")
                {
                    explosion = InPlace(.16f, Sounds.Pierce, Show(Needle()), Scraps(Cream, 5)),
                },
                new("Damaged_Scald")
                {
                    explosion = InPlace(.14f, Sounds.Tear, Show(Tear()), Drops(blood, 8)),
                },
                new("Damaged_Fire")
                {
                    explosion = InPlace(.2f, Sounds.Burn, Show(Flames()), Embers(warm, 9)),
                },
                new("Damaged_Reflect")
                {
                    start = InPlace(0, Sounds.Glass, Ring(sky)),
                    loop = Projectile(Comet(sky)),
                    explosion = InPlace(.08f, null, Show(Blow(sky, 90)), Scraps(Shield, 7)),
                },
                new("Shock")
                {
                    explosion = InPlace(.18f, Sounds.Shock, Show(Bolt()), Embers(sun, 8)),
                },
                new("Shield") { explosion = InPlace(.1f, Sounds.Shield, Show(ShieldUp())) },
                new("Heal")
                {
                    // The rising number brings the sound, because some heals have no effect.
                    explosion = InPlace(.03f, null, Ring(leaf, 110), Rising("hearts", leaf, 5)),
                },
                new("Buffed")
                {
                    loop = Projectile(ThrownBuff(), Sounds.Buff),
                    explosion = InPlace(
                        .08f,
                        null,
                        ReceivedBuff(),
                        Ring(Lamp, 90),
                        Twinkles(Lamp, 5)
                    ),
                },
                new("Steal")
                {
                    loop = Projectile(Thrown("grab", violet), Sounds.Steal),
                    explosion = InPlace(.1f, null, Ring(violet)),
                    end = InPlace(.25f, null, Gathering(violet, 9)),
                },
                new("Activated")
                {
                    explosion = InPlace(.03f, Sounds.Tick, Ring(Lamp, 70), Twinkles(Lamp, 4)),
                },
                // Effects of casting a card.
                CardCast("Red", blood, "fire", Sounds.Red),
                CardCast("Blue", sky, "drop", Sounds.Blue),
                CardCast("Yellow", sun, "round-star", Sounds.Yellow),
                CardCast("Purple", violet, "moon", Sounds.Purple),
                // Spells with their own attack effect.
                new("Attack_BossSpell_SpiritBomb")
                {
                    start = InPlace(.25f, Sounds.Burn, Gathering(warm, 16)),
                    loop = Projectile(Thrown("fireball", warm, 170), Sounds.Swing, .28f) with
                    {
                        delayTime = .25f,
                    },
                    explosion = InPlace(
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
                    loop = Projectile(Comet(blood, 48), Sounds.Swing, .1f),
                    explosion = InPlace(.04f, null, Show(Blow(sun, 90)), Scraps(blood, 6)),
                },
                new("Attack_BossSpell_ShadowSplit")
                {
                    explosion = InPlace(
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
                    start = InPlace(.1f, Sounds.Glass, Ring(SKColors.White)),
                    loop = Projectile(Comet(SKColors.White, 80), Sounds.Yellow, .2f) with
                    {
                        delayTime = .1f,
                    },
                    explosion = InPlace(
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
                    loop = Projectile(Thrown("fire", warm), Sounds.Burn, .14f),
                    explosion = InPlace(.14f, null, Large(Flames()), Ring(warm), Embers(sun, 12)),
                },
                new("Attack_BossSpell_ShieldIgnoreD")
                {
                    explosion = InPlace(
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
                    explosion = InPlace(.2f, Sounds.Tear, Large(Slash(blood, 3)), Drops(blood, 12)),
                },
                // Each monster throws its own weapon.
                .. MonsterPicture.All.Values.Select(monster => new EffectSequence(
                    $"Damaged_{monster.Key}"
                )
                {
                    loop = Projectile(
                        Thrown(
                            monster.Weapon,
                            monster.Light,
                            monster.Rank == MonsterRank.Boss ? 140 : 100
                        ),
                        Sounds.Swing
                    ),
                    explosion = hurt,
                }),
            ]
    ).ToDictionary(sequence => sequence.id);

    /// <summary>
    /// A projectile from caster to target. The next phase waits for its arrival. It flies faster with
    /// the game speed, but never so fast that it cannot be seen.
    /// </summary>
    static SEffect Projectile(Spray thrown, AudioClip? sound = null, float seconds = .08f) =>
        new()
        {
            particleSystem = thrown,
            sound = sound,
            waitTime = seconds,
            minimumWaitTime = .3f * seconds,
            useDynamicScale = true,
        };

    /// <summary>
    /// Blow is the main spray and the scraps become its Parts, so Spawn creates one Burst per
    /// target for both. With useDynamicScale, Spawn multiplies the scale by extra.scale, raised to
    /// at least 1, just as it does for Projectile, so missile and impact grow together: an
    /// extra.scale of 3 makes both three times as large and plays them at a third of the speed.
    /// Without the flag, an InPlace effect slows down in the same way but keeps its size.
    /// </summary>
    static SEffect Strike(SKColor colour) =>
        InPlace(.06f, null, Show(Blow(colour)), Scraps(colour, 9)) with
        {
            useDynamicScale = true,
        };

    /// <summary>The burst of light around a card that is cast.</summary>
    static EffectSequence CardCast(string colour, SKColor light, string motif, AudioClip sound) =>
        new($"PageActivated_{colour}")
        {
            explosion = InPlace(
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

    /// <summary>
    /// A stationary effect. The fight continues after the wait, which shrinks with the game speed,
    /// while the effect may still be playing.
    /// </summary>
    static SEffect InPlace(float wait, AudioClip? sound, Spray spray, params Spray[] others) =>
        new()
        {
            particleSystem = spray with { Parts = others },
            sound = sound,
            waitTime = wait,
        };
}
