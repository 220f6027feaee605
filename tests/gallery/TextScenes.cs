namespace Morvellan.Gallery;

public static class TextScenes
{
    const string Owl =
            "An owl as wide as a barn door sits across the footbridge. “Light is dear this deep in the marsh,” it says, and one lamp-bright eye settles on your spell book. “The mist took three travellers before supper. Pay me, and my lantern burns until you are across. Or get your boots wet. I shall watch either way.”",
        Moth =
            "모자만 한 나방이 이정표 등불에 갇혀 있습니다. 날개 그림자가 길 위에 글자를 흩뿌립니다. “유리 조심하세요.” 나방이 말합니다. “한창 읽는 중이거든요.”";

    static readonly TextStyle reading = new() { Colour = Colours.Text, LineHeight = 42 / 31f },
        card =
            new()
            {
                Colour = Colours.Text,
                Size = 28,
                LineHeight = 33 / 27f,
                Align = (.5f, 0),
            },
        name =
            new()
            {
                Face = Fonts.Title,
                Colour = Colours.Text,
                Size = 38,
                Align = (.5f, .5f),
            },
        title =
            new()
            {
                Face = Fonts.Title,
                Size = 56,
                Outline = 4,
                Align = (.5f, .5f),
            },
        tooltip = new() { Size = 29, LineHeight = 37 / 29f };

    /// <summary>The text styles on light and dark paper, in both languages.</summary>
    [IntendedFault("An owl as wide", "모자만 한 나방")]
    public static Node Texts() =>
        new Board
        {
            Children =
            [
                new Sheet { At = (540, 510), Size = (1000, 940) },
                Write(Owl, reading, 88, 90, 900, 260),
                Write(Moth, reading, 88, 360, 900, 140),
                Write("Growing Flame", name, 88, 520, 320, 50),
                Write(
                    "Deal <color=#cc2222>9</color> damage. Each cast adds <color=#cc2222>3</color> more until the fight ends.",
                    card,
                    88,
                    580,
                    320,
                    110
                ),
                Write("손 쬐기 +", name, 440, 520, 320, 50),
                Write(
                    "피해를 <color=#cc2222>8</color> 줍니다. 대상에게 <color=#ffee5b>화상</color>이 있으면 구슬을 <color=#cc2222>2</color>개 뽑습니다.",
                    card,
                    440,
                    580,
                    320,
                    110
                ),
                Write(
                    "Names on a card: <color=#F4B801>top</color>, <color=#01AAE7>middle</color>, <color=white>low</color>, <color=#228822>gain</color>, <color=#0000aa>Fireball</color>, <color=#dddddd>pale</color>",
                    reading,
                    88,
                    730,
                    900,
                    90
                ),
                Write(
                    "<size=150%><sprite name=key></size>x5   <sprite name=gold> 237   <sprite name=\"stone\">5   <sprite name=sandglass> 3",
                    reading,
                    88,
                    840,
                    900,
                    60
                ),
                new NightSheet { At = (540, 1190), Size = (1000, 340) },
                Write(
                    "At the start of each fight gain <color=#ffee5b>3 Light</color>. <color=#0000aa>Spell</color>, <color=#cc2222>loss</color>, <color=#228822>gain</color>.",
                    tooltip,
                    88,
                    1050,
                    900,
                    90
                ),
                Write(
                    "턴 끝: <color=#ffee5b>빛</color>을 <nobr>3</nobr> 소모하고 <color=#ffee5b>수액</color>을 1 얻습니다.",
                    tooltip,
                    88,
                    1140,
                    900,
                    50
                ),
                Write(
                    "Choose 1 of 3 · 3장 중 1장",
                    tooltip with
                    {
                        Face = Fonts.Label,
                        Size = 28,
                    },
                    88,
                    1190,
                    900,
                    50
                ),
                Write(
                    "Half of this has been <color=yellow>typed by now</color>, and the rest will follow.",
                    tooltip,
                    88,
                    1240,
                    900,
                    50,
                    32
                ),
                Write("Привет, こんにちは, ★ → ♥", tooltip, 88, 1290, 900, 50),
                Write("The Toll Keeper", title, 40, 1400, 500, 80),
                Write("웅덩이 왕", title, 540, 1400, 500, 80),
                Write("+23", title with { Colour = Colours.Lamp }, 40, 1500, 200, 80),
                Write("Strengthen everything", title with { MinSize = 28 }, 260, 1500, 240, 80),
                Write(Moth, tooltip with { MinSize = 28, Align = (.5f, .5f) }, 540, 1490, 500, 110),
                Write(Owl, tooltip with { MaxLines = 2 }, 40, 1640, 1000, 80),
            ],
        };

    static Label Write(
        string text,
        TextStyle style,
        float x,
        float y,
        float width,
        float height,
        int letters = int.MaxValue
    ) =>
        new()
        {
            Text = text,
            Style = style,
            Pivot = Vec2.Zero,
            At = (x, y),
            Size = (width, height),
            Typed = letters,
        };
}
