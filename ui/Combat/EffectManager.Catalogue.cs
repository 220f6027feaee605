using MorvellanCore;
using MorvellanEngine;
using MorvellanEngine.Paper;
using SkiaSharp;
using static MorvellanEngine.Paper.Colours;

namespace MorvellanUI;

partial class EffectManager
{
    static readonly Texture glow = new("Glow", (canvas, size) =>
    {
        using var light = Paints.Radial(
            size.X / 2,
            size.Y / 2,
            size.X / 2,
            SKColors.White,
            SKColors.White.Fade(0)
        );
        canvas.DrawRect(0, 0, size.X, size.Y, light);
    });

    /// all effects of fights
    public static readonly Dictionary<string, EffectSequence> effectSequences = new()
    {
        ["Attack"] = Shot("fire", Rgb(0xff8a4a), Sounds.Red),
        ["Damaged_Default"] = Hit("claws", Rgb(0xffe0c0)),
        ["Damaged_Pierce"] = Hit("plain-dagger", Rgb(0xfff0b4)),
        ["Damaged_Scald"] = Hit("droplets", Rgb(0xffb0c0)),
        ["Damaged_Fire"] = Hit("fire", Rgb(0xff8a3a)),
        ["Damaged_Reflect"] = Hit("shield-reflect", Rgb(0x9fdcff)),
        ["Shock"] = Hit("lightning-trio", Rgb(0xffe24a)),
        ["Shield"] = Rise("shield", Colours.Shield, Sounds.Blue),
        ["Heal"] = Rise("hearts", Rgb(0x8ce06a), Sounds.Gain),
        ["Buffed"] = Rise("upgrade", Lamp, Sounds.Yellow),
        ["Steal"] = Shot("grab", Rgb(0xc9a0ff), Sounds.Purple),
        ["Activated"] = new()
        {
            explosion = new()
            {
                particleSystem = Sparks(Lamp) with { Count = 14 },
                minimumWaitTime = .12f,
            },
        },
        ["Attack_BossSpell_SpiritBomb"] = Shot("burning-meteor", Rgb(0xffd27a), Sounds.Red, 2),
        ["PageActivated_Red"] = Page(Rgb(0xff6a4a), Sounds.Red),
        ["PageActivated_Blue"] = Page(Rgb(0x45b4f5), Sounds.Blue),
        ["PageActivated_Yellow"] = Page(Rgb(0xffc93a), Sounds.Yellow),
        ["PageActivated_Purple"] = Page(Rgb(0xb07af2), Sounds.Purple),
    };

    static Spray Sparks(SKColor colour) =>
        new()
        {
            Material = new()
            {
                Texture = glow,
                Colour = colour,
                IsLight = true,
            },
            Count = 22,
            Size = 46,
            Speed = 420,
            Life = .6f,
            Growth = static t => 1 - t,
        };

    static Spray Icons(string icon, SKColor colour, int count) =>
        new()
        {
            Material = new($"Sticker/{icon}") { Colour = colour },
            Count = count,
            Size = 74,
            Speed = 240,
            Life = .55f,
            Spin = 60,
            Gravity = (0, 300),
            Parts = [Sparks(colour)],
        };

    /// something that flies to its targets
    static EffectSequence Shot(string icon, SKColor colour, AudioClip sound, float scale = 1) =>
        new()
        {
            loop = new()
            {
                particleSystem = Icons(icon, colour, 1) with
                {
                    Size = 120,
                    Speed = 0,
                    Gravity = (0, 0),
                    Parts = [Sparks(colour) with { Over = .3f, Trails = true, Speed = 60 }],
                },
                sound = sound,
                waitTime = .3f,
                scale = scale,
                useDynamicScale = true,
            },
            explosion = new() { particleSystem = Sparks(colour), scale = scale },
        };

    /// something that bursts where it hits
    static EffectSequence Hit(string icon, SKColor colour) =>
        new()
        {
            explosion = new()
            {
                particleSystem = Icons(icon, colour, 3),
                minimumWaitTime = .1f,
                useDynamicScale = true,
            },
        };

    /// something that rises from whoever gets it
    static EffectSequence Rise(string icon, SKColor colour, AudioClip sound) =>
        new()
        {
            explosion = new()
            {
                particleSystem = Icons(icon, colour, 4) with
                {
                    Spread = 70,
                    Gravity = (0, -200),
                    Spin = 0,
                },
                sound = sound,
                minimumWaitTime = .12f,
            },
        };

    /// the light of a card that is cast
    static EffectSequence Page(SKColor colour, AudioClip sound) =>
        new()
        {
            explosion = new()
            {
                particleSystem = Sparks(colour) with { Count = 40, Size = 70, Speed = 620 },
                sound = sound,
                minimumWaitTime = .15f,
            },
        };
}
