using static MorvellanEngine.Icons;
using static MorvellanUI.MonsterFaces;
using static MorvellanUI.MonsterParts;

namespace MorvellanUI;

/// <summary>The monster pictures of act 1, the Fern Wood.</summary>
static class Act1Pictures
{
    public static readonly MonsterPicture[] All =
    [
        new("Nono", 1)
        {
            Light = Rgb(0xffb0cc),
            Weapon = "boot-kick",
            Stance = 133,
            Eyes = EyePair(252, 54, 268, 33, lid: .55f, tilt: 14),
            Body = canvas =>
            {
                canvas.Piece("sprout", 204, 70, 220, MonsterPapers.Leaf, turn: -6);
                var root = Shape("beet", 262, 224, 480, turn: -52);
                canvas.Lantern(root, new(0xf0609a, 0x8a1f56, 0xffc0d0));
                canvas.Band(root, -120, 110, MonsterPapers.Leaf);
            },
            Over = canvas =>
            {
                canvas.Lips(252, 336, 28, -11);
                canvas.Arm(Rgb(0xe0508a), (122, 314), (116, 412), (290, 384));
                canvas.Arm(Rgb(0xe0508a), (386, 314), (396, 416), (222, 390));
            },
        },
        new("Chocho", 1)
        {
            Light = Rgb(0xffdf8a),
            Weapon = "drop",
            Eyes = EyePair(256, 54, 300, 42, lid: .08f, tilt: -20, lookX: .15f, lookY: -.2f),
            Body = canvas =>
            {
                canvas.Glow(256, 110, 190, Rgb(0xffb040));
                canvas.Piece("fire", 256, 104, 216, MonsterPapers.Flame);
                var wax = Hand(
                    "M150 210 C200 184 312 184 362 210 L366 300 C368 330 398 330 396 368 C394 392 372 390 368 410 L372 456 C430 462 440 497 420 497 L92 497 C70 497 82 462 140 456 L146 352 C142 320 112 330 114 296 C116 270 146 276 148 250 Z"
                );
                canvas.Lantern(wax, new(0xfff4d8, 0xe0a868, 0xfff0b0));
            },
            Over = canvas =>
            {
                canvas.Lips(256, 388, 18, -12);
                canvas.Arm(Rgb(0xf0c890), (140, 440), (96, 410), (164, 366));
                canvas.Arm(Rgb(0xf0c890), (372, 440), (416, 410), (348, 366));
            },
        },
        new("Ggot", 1)
        {
            Light = Rgb(0xfff3a8),
            Weapon = "falling-leaf",
            Stance = 154,
            Eyes = EyePair(218, 33, 172, 27, lid: .45f, tilt: -8, lookX: .35f, lookY: -.1f),
            Body = canvas =>
            {
                canvas.Limb(Rgb(0x4f9a4a), (220, 300), (170, 400), (236, 484));
                canvas.Piece(
                    "solid-leaf",
                    118,
                    420,
                    150,
                    MonsterPapers.Leaf,
                    turn: 10,
                    flipped: true
                );
                canvas.Limb(Rgb(0x4f9a4a), (214, 420), (340, 450), (376, 350));
                canvas.Piece(
                    "magnifying-glass",
                    420,
                    250,
                    210,
                    new(0xffd884, 0xb0641c, 0xd8f4ff),
                    turn: -20
                );
                canvas.Piece("sunflower", 220, 184, 400, MonsterPapers.Petal);
                canvas.Lantern(Disc(220, 184, 68), new(0xfff0b8, 0xf0b040, 0xfff3a8), 8);
            },
            Over = canvas => canvas.Lips(224, 216, 20, 9, 8),
        },
        new("Pyogo", 1)
        {
            Light = Rgb(0xffd684),
            Weapon = "spotted-mushroom",
            Eyes = EyePair(260, 46, 408, 25, lid: .62f, tilt: 14),
            Behind = canvas =>
            {
                canvas.Limb(Rgb(0xd9ab7c), (180, 400), (96, 398), (70, 330));
                canvas.Limb(Rgb(0xd9ab7c), (335, 400), (424, 420), (440, 352));
                canvas.Piece(
                    "flamed-leaf",
                    457,
                    275,
                    170,
                    new(0x8fd06a, 0x2c7a3c, 0xe9ffb0),
                    border: 22
                );
            },
            Body = canvas =>
            {
                var mushroom = Icon("super-mushroom");
                canvas.Piece("super-mushroom", 256, 256, 512, new(0xff6a48, 0xa91f2c, 0xffd684));
                canvas.Band(mushroom, 335, 512, new(0xfbe6c4, 0xc99a6a, 0xffd684));
                using var underCap = Vertical(335, 387, Ink.Fade(.55f), Ink.Fade(0));
                canvas.DrawPath(
                    mushroom.Combined(Box(0, 335, 512, 512), SKPathOp.Intersect),
                    underCap
                );
            },
            Over = canvas => canvas.Grin(260, 446, 30, 15),
        },
        new("Ikki", 1)
        {
            Light = Rgb(0xf6f0a0),
            Weapon = "turtle-shell",
            Foot = 430,
            Stance = 256,
            Lids = Rgb(0x6ba850),
            Eyes = [new(444, 252, 22, Lid: .5f, LookX: .2f, LookY: .1f)],
            Body = canvas =>
            {
                canvas.Piece("grass-mushroom", 160, 92, 190, MonsterPapers.Coral);
                canvas.Piece("sprout", 268, 92, 110, MonsterPapers.Leaf, turn: 12);
                canvas.Piece("tortoise", 256, 256, 512, new(0x9ccf6a, 0x2f6a3a, 0xf6f0a0));
            },
            Over = canvas => canvas.Lips(466, 290, 16, 4, 7),
        },
        new("Horong", 1)
        {
            Light = Rgb(0xffe69a),
            Weapon = "sparkles",
            Hover = 51,
            Stance = 154,
            Eyes = EyePair(263, 27, 350, 25),
            Behind = canvas =>
            {
                var wing = new Tones(0xe8703a, 0x7a2416, 0xffd27a);
                for (int side = -1; side <= 1; side += 2)
                {
                    canvas.Save();
                    canvas.Translate(256, 250);
                    canvas.Scale(side, 1);
                    canvas.RotateDegrees(14);
                    canvas.Piece("bat-wing", 203, -65, 250, wing, border: 18);
                    canvas.Restore();
                }
            },
            Body = canvas =>
                canvas.Piece("lantern-flame", 256, 256, 512, new(0xffb84a, 0xa14a14, 0xffe69a)),
        },
        new("Horong_Prolog", 1)
        {
            Light = Rgb(0xffe69a),
            Weapon = "sparkles",
            Size = 240,
            Hover = 31,
            Stance = 133,
            Eyes = EyePair(256, 34, 330, 27),
            Body = canvas =>
            {
                var down = new Tones(0xffc070, 0xb8501e, 0xffe0a0);
                canvas.Piece("fluffy-wing", 96, 300, 150, down, turn: 20, flipped: true);
                canvas.Piece("fluffy-wing", 416, 300, 150, down, turn: -20);
                canvas.Piece("lantern", 256, 256, 500, new(0xffc45a, 0xb0541a, 0xffe69a));
            },
        },
        new("Gaegul", 1, MonsterRank.Elite)
        {
            Light = Rgb(0xfff08a),
            Weapon = "tongue",
            Foot = 461,
            Stance = 256,
            Eyes = EyePair(256, 115, 118, 31, lid: .44f, tilt: 10),
            Body = canvas => canvas.Piece("frog", 256, 256, 512, new(0x8ddc5a, 0x1f7a4a, 0xfff08a)),
            Over = canvas =>
            {
                var folds = Hand(
                    "M176 284 Q256 326 336 284 Q256 300 176 284Z M190 316 Q256 358 322 316 Q256 332 190 316Z M214 346 Q256 388 298 346 Q256 362 214 346Z"
                );
                canvas.Cuts(Rgb(0xfff08a), folds);
                var warts = Disc(92, 262, 10).Disc(78, 292, 6).Disc(112, 288, 5).Twin(256);
                canvas.Cuts(Rgb(0xfff08a), warts, 4);
                canvas.Piece("crown", 256, 46, 140, MonsterPapers.Gold, border: 30);
            },
        },
        new("Nochogopyo", 1)
        {
            Size = 340,
            Light = Rgb(0xffe08a),
            Weapon = "mushroom-gills",
            Body = canvas =>
            {
                canvas.Limb(Rgb(0x9a5a3a), (200, 400), (186, 440), (192, 480));
                canvas.Limb(Rgb(0x9a5a3a), (312, 400), (330, 440), (322, 480));
                canvas.Shoes(MonsterPapers.Coral, 256, 70, 96);
                canvas.Piece("fire", 392, 44, 110, MonsterPapers.Flame, turn: 6);
                canvas.Lantern(Poly("362 90  420 90  416 190  362 190"), MonsterPapers.Bone);
                var house = Shape("mushroom-house", 256, 226, 440);
                canvas.Lantern(house, new(0xff7a50, 0xb0242c, 0xffe08a));
                canvas.Band(house, 264, 480, new(0xfbe6c4, 0xc08a58, 0xffe08a));
                canvas.Limb(Rgb(0x4f9a4a), (176, 344), (124, 360), (92, 310));
                canvas.Piece("sunflower", 80, 286, 140, MonsterPapers.Petal);
                canvas.Piece("crown", 288, 4, 120, MonsterPapers.Gold, turn: 4);
            },
            Over = canvas =>
            {
                foreach (var eye in EyePair(212, 20, 314, 15, lid: .5f, tilt: 14))
                    canvas.OpenEye(eye, Rgb(0xffb0cc));
                foreach (var eye in EyePair(314, 18, 384, 15, lid: .5f, tilt: 14))
                    canvas.OpenEye(eye, Rgb(0xffd684));
            },
        },
    ];
}
