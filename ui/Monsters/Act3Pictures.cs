using static MorvellanUI.MonsterFaces;
using static MorvellanUI.MonsterParts;

namespace MorvellanUI;

/// <summary>The monster pictures of act 3, the Paper Snow.</summary>
static class Act3Pictures
{
    public static readonly MonsterPicture[] All =
    [
        new("Bimann", 3)
        {
            Light = Rgb(0xd8f6ff),
            Weapon = "top-hat",
            Eyes = EyePair(256, 46, 176, 24, lid: .3f, tilt: 8),
            Body = canvas =>
            {
                canvas.Limb(Rgb(0x8a5a3a), (130, 340), (50, 330), (26, 240));
                canvas.Limb(Rgb(0x8a5a3a), (380, 340), (450, 320), (470, 160));
                var balls = Oval(256, 372, 162, 125).Join(Disc(256, 196, 110));
                canvas.Lantern(balls, MonsterPapers.Snow);
                var scarf = Hand(
                    "M150 262 C200 306 312 306 362 262 L374 300 C356 318 330 328 316 330 L330 404 L276 410 L270 336 C214 336 166 322 138 300 Z"
                );
                canvas.Lantern(scarf, MonsterPapers.Coral);
                canvas.Piece("top-hat", 440, 110, 220, new(0x3a5a78, 0x12283e, 0xbfe4ff), turn: 24);
            },
            Over = canvas =>
            {
                canvas.Lantern(
                    Poly("250 196  346 214  252 230"),
                    new(0xffa040, 0xd0541c, 0xffe0a0),
                    9
                );
                canvas.Lips(246, 250, 20, 7, 8);
                canvas.Tint(Disc(226, 356, 9).Disc(226, 396, 9).Disc(226, 436, 9), Ink);
            },
        },
        new("Dandan", 3)
        {
            Light = Rgb(0xfff0b0),
            Weapon = "crab-claw",
            Stance = 256,
            Eyes = [new(312, 226, 30, Lid: .3f, Tilt: 12), new(392, 226, 30, Lid: .3f, Tilt: -12)],
            Body = canvas =>
            {
                canvas.Piece("igloo", 240, 276, 560, new(0xf4ffff, 0x7ab0d8, 0xfff0b0));
                canvas.Limb(Rgb(0xe0583a), (346, 390), (314, 330), (312, 250));
                canvas.Limb(Rgb(0xe0583a), (362, 390), (394, 330), (392, 250));
                canvas.Lantern(Oval(354, 420, 88, 64), MonsterPapers.Coral);
                canvas.Piece("crab-claw", 452, 396, 180, MonsterPapers.Coral, turn: -60);
                canvas.Piece(
                    "crab-claw",
                    244,
                    432,
                    150,
                    MonsterPapers.Coral,
                    turn: 50,
                    flipped: true
                );
            },
            Over = canvas => canvas.Lips(354, 414, 26, -8),
        },
        new("Haefal", 3)
        {
            Light = Rgb(0xffe0ff),
            Weapon = "tentacurl",
            Hover = 51,
            Eyes = EyePair(254, 64, 130, 36, lid: .5f, tilt: -8),
            Body = canvas =>
            {
                var veil = Shape("jellyfish", 256, 256, 512, only: r => r.Bottom > 200);
                canvas.Lantern(veil, new(0xc79bff, 0x5a2fb0, 0xffe0ff));
            },
            Over = canvas => canvas.Lips(254, 182, 20, 7, 8),
        },
        new("Nakji", 3)
        {
            Light = Rgb(0xffe0d0),
            Weapon = "snowflake-1",
            Eyes =
            [
                new(196, 184, 32, Lid: .36f, Tilt: 12, LookX: -.1f),
                new(272, 174, 32, Lid: .36f, Tilt: -14, LookX: -.1f),
            ],
            Body = canvas =>
                canvas.Piece("octopus", 256, 256, 512, new(0xff8a78, 0xb02a50, 0xffe0d0)),
            Over = canvas =>
            {
                canvas.Piece(
                    "winter-hat",
                    158,
                    34,
                    220,
                    new(0x6ad0e0, 0x1f6a98, 0xffffff),
                    turn: -22
                );
                canvas.Lantern(Disc(364, 120, 34), MonsterPapers.Snow);
                canvas.Lantern(Disc(446, 296, 34), MonsterPapers.Snow);
                canvas.Lips(240, 232, 18, 6, 8);
            },
        },
        new("Gusal", 3)
        {
            Light = Rgb(0xffd0e8),
            Weapon = "oyster-pearl",
            Eyes = EyePair(256, 62, 126, 34, lid: .45f, tilt: 12, lookY: .3f),
            Body = canvas =>
                canvas.Piece("oyster-pearl", 256, 256, 512, new(0x9ae0e0, 0x2a5a8a, 0xffd0e8)),
            Over = canvas => canvas.Orb(256, 266, 59, 4, "moon", new(0x9a55e6, 0x43208a, 0xf4c4ff)),
        },
        new("Gum", 3, MonsterRank.Elite)
        {
            Light = Rgb(0xfff6e0),
            Weapon = "bubbles",
            Lids = Rgb(0xa88e92),
            Eyes = EyePair(256, 80, 142, 36, lid: .5f, lookY: .2f),
            Body = canvas =>
                canvas.Piece("walrus-head", 256, 256, 512, new(0xc0a4a0, 0x4a3a5a, 0xfff6e0)),
            Over = canvas =>
            {
                canvas.Lantern(Disc(392, 336, 112), new(0xffb8dc, 0xe0609a, 0xffffff));
                canvas.Tint(Oval(346, 288, 24, 16), SKColors.White.Fade(.8f));
                canvas.Piece("queen-crown", 262, 14, 160, MonsterPapers.Gold, turn: 6);
            },
        },
        new("Geom", 3, MonsterRank.Boss)
        {
            Light = Rgb(0xd8f6ff),
            Weapon = "paw",
            Stance = 256,
            Eyes = EyePair(236, 60, 196, 29, lid: .42f, tilt: 14),
            Body = canvas =>
            {
                var cape = Hand(
                    "M236 200 C360 196 440 300 478 484 C400 510 330 470 236 490 C142 470 72 510 -6 484 C32 300 112 196 236 200 Z"
                );
                canvas.Lantern(cape, new(0xe0504a, 0x7a1a34, 0xffb0a0));
                canvas.Piece("crystal-growth", 236, 52, 160, MonsterPapers.Ice);
                var belly = Hand(
                    "M236 260 C340 260 404 330 404 424 C404 482 360 497 236 497 C112 497 68 482 68 424 C68 330 132 260 236 260 Z"
                );
                canvas.Lantern(belly, MonsterPapers.Snow);
                canvas.Lantern(Oval(150, 474, 58, 38), MonsterPapers.Snow);
                canvas.Lantern(Oval(322, 474, 58, 38), MonsterPapers.Snow);
                canvas.Piece("bear-face", 236, 210, 330, MonsterPapers.Snow);
                canvas.Piece("broadsword", 450, 224, 340, MonsterPapers.Steel, turn: -45);
                canvas.Lantern(Oval(438, 374, 50, 38), MonsterPapers.Snow);
                canvas.Lantern(Oval(58, 388, 50, 42), MonsterPapers.Snow);
            },
            Over = canvas =>
            {
                canvas.Tint(Oval(236, 238, 30, 20), Ink);
                canvas.Grin(236, 286, 40, 20);
            },
            FuryBehind = canvas =>
            {
                canvas.Piece("crystal-growth", 60, 200, 260, MonsterPapers.Ice, turn: -40);
                canvas.Piece("crystal-growth", 390, 170, 220, MonsterPapers.Ice, turn: 30);
            },
            FuryOver = canvas => canvas.OpenMouth(236, 292, 50, 58, 4),
        },
        new("Mul", 3, MonsterRank.Boss)
        {
            Light = Rgb(0xd8f6ff),
            Weapon = "big-wave",
            Stance = 256,
            Eyes = [new(404, 372, 27, Lid: .36f, Tilt: 12, LookX: .1f)],
            Body = canvas =>
            {
                canvas.Beam(300, 66, 280, Rgb(0xfff0a0));
                var tower = Poly("262 92  332 92  354 300  240 300");
                canvas.Lantern(tower, new(0xfff4e8, 0xc0b0c8, 0xffffff));
                canvas.Band(tower, 134, 180, MonsterPapers.Coral);
                canvas.Band(tower, 226, 272, MonsterPapers.Coral);
                var lamp = Shape(
                    "lighthouse",
                    370,
                    130,
                    310,
                    only: r => r.Right < 230 && r.Bottom < 190
                );
                canvas.Lantern(lamp, new(0xff7a56, 0xb32a26, 0xfff0a0));
                var whale = Shape("sperm-whale", 256, 314, 530, only: r => r.Top > 200);
                canvas.Lantern(whale, new(0x6aa8d0, 0x1f3a78, 0xd8f6ff));
            },
            FuryBehind = canvas =>
                canvas.Piece("anchor", 78, 196, 190, MonsterPapers.Steel, turn: 150),
            FuryOver = canvas => canvas.Beam(296, 66, -280, Rgb(0xff9060)),
        },
    ];
}
