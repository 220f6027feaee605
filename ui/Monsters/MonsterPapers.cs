namespace MorvellanUI;

/// <summary>Paper colours that several monsters share.</summary>
static class MonsterPapers
{
    public static readonly Tones Gold = new(0xffe27a, 0xc9800e, 0xfff6c8),
        Leaf = new(0x9fdc6a, 0x2c7a3c, 0xe9ffb0),
        Bone = new(0xfff2d8, 0xc99a6a, 0xfff6e0),
        Steel = new(0xd6e6ee, 0x5a7890, 0xffffff),
        Wood = new(0xc98a54, 0x6a3a1e, 0xffd9a0),
        Flame = new(0xffd24a, 0xe2471c, 0xfff3b0),
        Coral = new(0xff7a56, 0xb32a26, 0xffd2a0),
        Snow = new(0xffffff, 0x90b6d6, 0xdcf6ff),
        Petal = new(0xffd44a, 0xe8701c, 0xfff3a8),
        Ice = new(0xc8f4ff, 0x3a8ac8, 0xffffff),
        Sheet = new(0xfcf8ff, 0x9a8ce4, 0xe8fbff),
        Steam = new(0xffffff, 0xe8c0a8, 0xffffff),
        Page = new(0xfff6e0, 0xd8b080, 0xffffff);
}
