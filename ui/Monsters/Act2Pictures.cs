using static MorvellanUI.MonsterFaces;
using static MorvellanUI.MonsterParts;

namespace MorvellanUI;

/// <summary>The monster pictures of act 2, the Lantern Marsh.</summary>
static class Act2Pictures
{
    public static readonly MonsterPicture[] All =
    [
        new("Gasi", 2)
        {
            Light = Rgb(0xffe0b0),
            Weapon = "spikeball",
            Eyes = [new(410, 244, 30, Lid: .25f, Tilt: -10, LookX: .2f, LookY: .1f)],
            Body = canvas =>
            {
                var quills = Shape("porcupine", 256, 256, 520);
                canvas.Lantern(quills, new(0xb07ab8, 0x3a2458, 0xffd0a0));
                var face = Hand(
                    "M344 170 L400 190 L520 200 L520 340 L440 330 C400 330 380 300 330 300 Z"
                );
                canvas.Repaint(quills, face, new(0xffe8c8, 0xd89a80, 0xffd0a0));
                canvas.Piece("shiny-apple", 150, 140, 120, MonsterPapers.Coral, turn: -20);
            },
        },
        new("Dudu", 2)
        {
            Light = Rgb(0xffe6a0),
            Weapon = "spade",
            Stance = 256,
            Eyes = EyePair(256, 50, 236, 30, lid: .4f, tilt: -12),
            Body = canvas =>
            {
                canvas.Piece("trench-spade", 420, 210, 360, MonsterPapers.Steel, turn: -24);
                var paw = new Tones(0xffc8b0, 0xc0606a, 0xfff0e0);
                var fur = Hand(
                    "M256 96 C356 96 388 210 394 330 L400 450 L112 450 L118 330 C124 210 156 96 256 96 Z"
                );
                canvas.Lantern(fur, new(0x9a7ab0, 0x3a2450, 0xffd0e0));
                var soil = Hand(
                    "M14 497 C50 408 120 384 196 402 C236 372 290 374 326 402 C400 384 462 412 498 497 Z"
                );
                canvas.Lantern(soil, new(0xb87850, 0x5a2c24, 0xffd0a0));
                canvas.Lantern(
                    Shape("mole", 290, 300, 400, only: r => r.Right < 210 && r.Left < 60),
                    paw
                );
                canvas.Lantern(Shape("mole", 222, 300, 400, only: r => r.Left > 300), paw);
                canvas.Glow(330, 96, 130, Rgb(0xfff0a0));
                canvas.Piece("mining-helmet", 262, 96, 250, MonsterPapers.Gold, turn: 6);
            },
            Over = canvas =>
            {
                canvas.Lips(256, 330, 26, 10);
                canvas.Lantern(Oval(256, 290, 34, 26), new(0xff9ab0, 0xc03a6a, 0xffffff), 9);
            },
        },
        new("Bamn", 2)
        {
            Light = Rgb(0xffd890),
            Weapon = "acorn",
            Eyes = EyePair(256, 52, 258, 34, lid: .42f, tilt: 14),
            Body = canvas =>
            {
                canvas.Shoes(MonsterPapers.Wood, 256, 50, 80);
                canvas.Limb(Rgb(0xb06a3a), (130, 290), (80, 330), (90, 340));
                canvas.Limb(Rgb(0xb06a3a), (380, 290), (440, 290), (436, 250));
                canvas.Piece("acorn", 256, 246, 430, new(0xe8ac6a, 0x8a4426, 0xffd890), turn: -38);
                canvas.Piece("boxing-glove", 76, 348, 170, MonsterPapers.Coral, flipped: true);
                canvas.Piece("boxing-glove", 446, 222, 170, MonsterPapers.Coral, turn: -30);
            },
            Over = canvas =>
            {
                canvas.Lips(262, 330, 28, 9);
                canvas.Piece("sticking-plaster", 180, 330, 70, MonsterPapers.Bone, turn: 20);
            },
        },
        new("Chung", 2)
        {
            Light = Rgb(0xcfeeff),
            Weapon = "umbrella",
            Stance = 154,
            Eyes = EyePair(259, 60, 166, 36, lid: .32f, tilt: -10),
            Body = canvas =>
            {
                canvas.Limb(Rgb(0xb07a4a), (258, 200), (258, 300), (258, 400));
                canvas.Piece("rubber-boot", 290, 408, 190, MonsterPapers.Gold);
                canvas.Limb(Rgb(0xb07a4a), (258, 316), (340, 350), (372, 270));
                canvas.Limb(Rgb(0xb07a4a), (258, 316), (180, 350), (146, 270));
                var canopy = Shape("umbrella", 256, 262, 520, only: r => r.Top < 240);
                canvas.Lantern(canopy, new(0x7cc4e0, 0x2a4a8a, 0xd0f0ff));
            },
            Over = canvas => canvas.Lips(259, 214, 18, 5, 8),
        },
        new("Mogi", 2)
        {
            Light = Rgb(0xffd0f0),
            Weapon = "quill-ink",
            Size = 260,
            Hover = 51,
            Eyes = [new(332, 140, 42, Lid: .35f, Tilt: 12, LookX: .3f, LookY: .2f)],
            Body = canvas =>
            {
                canvas.Piece("hummingbird", 240, 256, 540, new(0xd880c8, 0x50286a, 0xffd0f0));
                canvas.Piece("drop", 494, 340, 80, MonsterPapers.Coral);
            },
        },
        new("SikkoJr", 2)
        {
            Light = Rgb(0xffe8b0),
            Weapon = "dumpling",
            Size = 230,
            Eyes = EyePair(256, 62, 350, 32, lid: .08f, tilt: -12, lookY: -.25f),
            Body = canvas =>
            {
                canvas.Shoes(MonsterPapers.Coral, 256, 66, 80);
                canvas.Piece("steam", 256, 20, 130, MonsterPapers.Steam);
                canvas.Piece("dumpling-bao", 256, 250, 500, new(0xfff4e0, 0xd89a70, 0xffe0a0));
            },
            Over = canvas =>
            {
                canvas.Blush(256, 118, 390, 30);
                canvas.OpenMouth(256, 410, 24, 34);
            },
        },
        new("Sikko", 2, MonsterRank.Elite)
        {
            Light = Rgb(0xc8ff9a),
            Weapon = "cooking-pot",
            Overhang = 40,
            Eyes = EyePair(256, 78, 258, 42, lid: .42f, tilt: 13),
            Body = canvas =>
            {
                canvas.Piece("ladle", 420, 130, 300, MonsterPapers.Steel, turn: 20, flipped: true);
                canvas.Piece("cauldron", 256, 262, 500, new(0x8a7aaa, 0x2a2048, 0xb8ff8a));
                foreach (var (x, y, r) in Triples("200 100 26  280 86 34  330 112 20"))
                    canvas.Lantern(Disc(x, y, r), new(0xe0ffb0, 0x6ac04a, 0xffffff), 8);
                canvas.Limb(Rgb(0x6a5a8a), (60, 300), (10, 350), (40, 400));
                canvas.Piece("round-shield", 40, 400, 170, MonsterPapers.Wood);
            },
            Over = canvas => canvas.OpenMouth(256, 356, 104, 84, 6),
        },
        new("Sung-i", 2, MonsterRank.Elite)
        {
            Light = Rgb(0xffe8d0),
            Weapon = "snatch",
            Stance = 236,
            Eyes = EyePair(206, 54, 206, 31, lid: .42f, tilt: 10, lookX: .45f),
            Body = canvas =>
            {
                var fur = new Tones(0xa890a8, 0x3a2c50, 0xffe8d0);
                for (int i = 0; i < 5; i++)
                    canvas.Lantern(
                        Oval(56 - 46 * MathF.Sin(i * .8f), 456 - i * 46, 54 - i * 3, 38),
                        i % 2 == 0 ? fur : MonsterPapers.Bone
                    );
                canvas.Piece("swap-bag", 386, 286, 410, new(0xe8b070, 0x8a4a2c, 0xffe0a0));
                canvas.Lantern(
                    Hand("M206 280 C300 280 326 390 320 497 L96 497 C90 390 112 280 206 280 Z"),
                    fur
                );
                canvas.Lantern(
                    Hand(
                        "M206 120 C300 120 362 190 376 262 C350 280 310 340 206 344 C102 340 62 280 36 262 C50 190 112 120 206 120 Z"
                    ),
                    MonsterPapers.Bone
                );
                canvas.Piece("raccoon-head", 206, 200, 370, fur, border: 9);
                canvas.Piece("crown", 292, 62, 110, MonsterPapers.Gold, turn: 28);
            },
            Over = canvas =>
            {
                canvas.Arm(Rgb(0x8a7090), (290, 400), (340, 440), (382, 384));
                canvas.Orb(394, 357, 42, 3, "fire", new(0xee4b33, 0x8c1a22, 0xffc27a));
            },
        },
    ];
}
