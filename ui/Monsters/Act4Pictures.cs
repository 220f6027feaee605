/*
 * Holds the drawings for act 4 as one table, where each entry pairs settings such as light, weapon
 * and eyes with lambdas that do the drawing. The settings are worked out once, when the class is
 * initialised, while a lambda does nothing until it is called with a canvas. Inside a lambda later
 * calls paint over earlier ones, so the order of the lines is the stacking order from back to
 * front. Eyes are MonsterEye values, mostly made by EyePair, and the mouths drawn in Over come
 * from MonsterFaces.
 */
using static MorvellanUI.MonsterFaces;
using static MorvellanUI.MonsterParts;

namespace MorvellanUI;

/// <summary>The monster pictures of act 4, the Kiln Hills.</summary>
static class Act4Pictures
{
    /// <summary>
    /// Readonly protects the array reference, not its elements. Shapes and tones made inside a
    /// lambda are built anew on each call.
    /// </summary>
    public static readonly MonsterPicture[] All =
    [
        new("Bulsae", 4)
        {
            Light = Rgb(0xffe890),
            Weapon = "fried-eggs",
            Eyes = [new(208, 148, 42, Lid: .18f, Tilt: -8, LookX: .25f, LookY: -.1f)],
            Body = canvas =>
            {
                canvas.Piece("flame", 140, 110, 230, MonsterPapers.Flame, turn: -14);
                canvas.Piece("bird-twitter", 270, 210, 360, new(0xffa040, 0xc83a1c, 0xffe890));
                // The zigzag along the top is the broken edge of the shell. It is painted after
                // the bird, so it hides the part of the bird that sits inside.
                var egg = Hand(
                    "M76 320 L126 280 L172 330 L222 280 L270 330 L318 280 L366 330 L416 286 L432 330 C436 440 360 497 254 497 C148 497 72 440 76 320 Z"
                );
                canvas.Lantern(egg, MonsterPapers.Bone);
                // Each triple is a disc's centre x, centre y and radius, so "160 400 14" is a spot
                // of radius 14 low on the left of the shell.
                foreach (var (x, y, r) in Triples("160 400 14  330 440 18  360 380 10"))
                    canvas.Cuts(Rgb(0xffb050), Disc(x, y, r), 4);
            },
        },
        new("Poktan", 4)
        {
            Light = Rgb(0xffd070),
            Weapon = "rolling-bomb",
            Stance = 174,
            Eyes = EyePair(300, 66, 268, 46, lid: .06f, tilt: -16, lookX: -.45f, lookY: -.15f),
            Body = canvas =>
            {
                canvas.Shoes(MonsterPapers.Coral, 303, 63, 96);
                canvas.Piece("unlit-bomb", 256, 236, 500, new(0x7a6a90, 0x221830, 0xffd070));
                // Comes before the explosion at the same point (34, 262), so the light spreads out
                // from behind it. Move the two together.
                canvas.Glow(34, 262, 110, Rgb(0xffe080));
                canvas.Piece("spiky-explosion", 34, 262, 170, MonsterPapers.Flame, border: 10);
            },
            Over = canvas => canvas.OpenMouth(302, 372, 46, 56),
        },
        new("Delgam", 4)
        {
            Light = Rgb(0xffc060),
            Weapon = "wood-axe",
            Lids = Rgb(0xb87a50),
            Eyes = EyePair(256, 56, 294, 36, lid: .5f, lookY: .1f),
            Body = canvas =>
            {
                canvas.Piece("small-fire", 100, 392, 180, MonsterPapers.Flame);
                canvas.Piece("small-fire", 414, 396, 160, MonsterPapers.Flame, flipped: true);
                var trunk = Hand(
                    "M124 190 C160 160 352 160 388 190 C380 300 390 380 440 480 C400 497 360 470 330 497 C300 480 270 470 246 497 C220 480 190 470 160 497 C130 480 100 500 70 480 C120 380 132 300 124 190 Z"
                );
                canvas.Lantern(trunk, new(0xc88a5a, 0x5a2a20, 0xffc060));
                // The sawn face spans x 128 to 384, just inside the trunk's upper corners at 124
                // and 388. Reshaping the trunk means refitting this oval and the ring in it.
                canvas.Lantern(Oval(256, 190, 128, 36), new(0xffe0b0, 0xd09a60, 0xffffff), 10);
                using (var ring = Line(Rgb(0x9a5a30), 5))
                    canvas.DrawOval(256, 190, 92, 22, ring);
                // The filter passes only parts whose bounds end above 280, which selects the axe
                // side of the icon and leaves its lower parts out.
                canvas.Lantern(
                    Shape("axe-in-stump", 290, 176, 430, only: r => r.Bottom < 280),
                    MonsterPapers.Steel
                );
            },
            Over = canvas => canvas.Lips(256, 374, 34, 0),
        },
        new("Syasya", 4)
        {
            Light = Rgb(0xffe0a0),
            Weapon = "boiling-bubbles",
            Foot = 451,
            Eyes = EyePair(236, 62, 270, 40, lid: .45f, tilt: 16),
            Body = canvas =>
            {
                // Shared by both teapot calls below, so the lid and the pot keep the same colours.
                var tin = new Tones(0xff8a50, 0xa82a2a, 0xffe0a0);
                canvas.Piece("steam", 150, 66, 130, MonsterPapers.Steam, turn: -20, flipped: true);
                canvas.Piece("steam", 494, 90, 170, MonsterPapers.Steam, turn: 6);
                // The teapot is drawn in two goes so that its upper parts can be tipped by 10
                // degrees and moved 30 to the right, as if the lid were lifting.
                canvas.Lantern(
                    Shape("teapot", 286, 260, 512, turn: 10, only: r => r.Bottom < 200),
                    tin
                );
                // This test is not the exact opposite of the one above: a part lying wholly
                // between 160 and 200 passes both, and one reaching across that whole range passes
                // neither.
                canvas.Lantern(Shape("teapot", 256, 256, 512, only: r => r.Top > 160), tin);
            },
            Over = canvas => canvas.Grin(236, 338, 46, 22),
        },
        new("DokJr", 4)
        {
            Light = Rgb(0xffd070),
            Weapon = "chili-pepper",
            Size = 240,
            Stance = 102,
            Eyes = EyePair(262, 44, 196, 34, lid: .4f, tilt: 14, lookX: .2f),
            Body = canvas =>
            {
                // The legs start at y 380 and are drawn before the pod, which covers their upper
                // ends.
                canvas.Limb(Rgb(0x4f9a4a), (240, 380), (220, 440), (214, 480));
                canvas.Limb(Rgb(0x4f9a4a), (270, 380), (300, 440), (306, 480));
                canvas.Shoes(MonsterPapers.Leaf, 257, 57, 76);
                // Kept in a variable because the body and the leaf band must be given the same
                // outline.
                var pod = Shape("chili-pepper", 256, 226, 440, turn: -32);
                canvas.Lantern(pod, new(0xff6a3a, 0xa81a1c, 0xffe0a0));
                canvas.Band(pod, -60, 104, MonsterPapers.Leaf);
            },
            Over = canvas => canvas.OpenMouth(284, 262, 30, 36, 3),
        },
        new("Dok", 4, MonsterRank.Elite)
        {
            Light = Rgb(0xffc060),
            Weapon = "amphora",
            Eyes = EyePair(256, 72, 290, 40, lid: .45f, tilt: 14),
            Body = canvas =>
            {
                var horn = new Tones(0xff6a3a, 0xa81a1c, 0xffe0a0);
                // The horns mirror each other about x 256, at 160 to either side with opposite
                // turns and one flipped. The jar comes later and hides their inner ends.
                canvas.Piece("chili-pepper", 96, 96, 210, horn, turn: 100);
                canvas.Piece("chili-pepper", 416, 96, 210, horn, turn: -100, flipped: true);
                canvas.Piece("covered-jar", 256, 256, 500, new(0xb8744a, 0x3a1a1c, 0xffc060));
                canvas.Limb(Rgb(0xe8c070), (96, 214), (256, 262), (416, 214));
            },
            Over = canvas => canvas.OpenMouth(256, 380, 86, 66, 5),
        },
        new("Bul", 4, MonsterRank.Boss)
        {
            Light = Rgb(0xffb040),
            Weapon = "bread",
            Stance = 236,
            Eyes = EyePair(256, 70, 236, 38, lid: .42f, tilt: 14),
            Body = canvas =>
            {
                var iron = new Tones(0xa88690, 0x2e1a28, 0xffb040);
                canvas.Piece("steam", 286, 44, 150, new(0x8a6a78, 0x3a2434, 0xffb080));
                // The arms end near (50, 400) and (470, 240), where the gloves are placed further
                // down. Moving an arm means moving its glove.
                canvas.Limb(Rgb(0x5a3a48), (110, 330), (40, 350), (50, 400));
                canvas.Limb(Rgb(0x5a3a48), (400, 330), (476, 300), (470, 240));
                canvas.Shoes(iron, 256, 90, 104, 502);
                canvas.Lantern(Shape("furnace", 256, 282, 440, only: r => r.Top < 140), iron);
                canvas.Piece("cooking-glove", 50, 420, 150, MonsterPapers.Coral, turn: 160);
                canvas.Piece("cooking-glove", 470, 206, 150, MonsterPapers.Coral, flipped: true);
            },
            Over = canvas =>
            {
                // One outline serves as both the glowing door and the clip for the fires inside
                // it.
                var door = Hand(
                    "M136 326 C190 308 322 308 376 326 L386 440 C320 458 192 458 126 440 Z"
                );
                canvas.Lantern(door, new(0xfff0a0, 0xff6a1c, 0xffffff), 12);
                // Saved after the door is painted, so the clip cuts the fires but not the door's
                // own edge.
                canvas.Save();
                canvas.ClipPath(door, antialias: true);
                canvas.Piece("small-fire", 204, 396, 134, MonsterPapers.Flame, border: 5);
                canvas.Piece(
                    "small-fire",
                    314,
                    400,
                    124,
                    MonsterPapers.Flame,
                    flipped: true,
                    border: 5
                );
                // Drops the clip; without it, whatever is drawn next on this canvas would show
                // only inside the door.
                canvas.Restore();
            },
            FuryBehind = canvas =>
                canvas.Piece("harpoon-trident", 474, 104, 250, MonsterPapers.Steel, turn: -135),
            FuryOver = canvas => canvas.Piece("flame", 256, 26, 190, MonsterPapers.Flame),
        },
        new("BulsaeBoss", 4, MonsterRank.Boss)
        {
            Light = Rgb(0xffe890),
            Weapon = "feather",
            Stance = 154,
            Eyes = [new(282, 124, 26, Lid: .36f, Tilt: 14, LookX: .2f)],
            Body = canvas =>
            {
                canvas.Piece("eagle-emblem", 256, 250, 540, new(0xffb040, 0xb81f1c, 0xffe890));
                canvas.Piece("flame", 256, 440, 200, MonsterPapers.Flame);
                // The head goes on last, over the emblem and the flame. The single eye at (282,
                // 124) is placed to fit it, so shift both together.
                canvas.Piece("eagle-head", 262, 142, 210, new(0xffc860, 0xc8341c, 0xfff0b0));
            },
            FuryBehind = canvas => canvas.Piece("sun", 256, 156, 460, MonsterPapers.Gold, turn: 12),
            FuryOver = canvas => canvas.Piece("flame", 236, 22, 140, MonsterPapers.Flame, turn: -6),
        },
    ];
}
