using MorvellanEngine;
using MorvellanEngine.Paper;
using MorvellanUI.Kit;
using SkiaSharp;
using static MorvellanEngine.Paper.Colours;

namespace Morvellan.Gallery;

/// the top bar of a run, put together from its pieces
sealed class RunBar : Node
{
    public RunBar()
    {
        Pivot = Vec2.Zero;
        Size = (1080, 182);
    }

    static Counter Count(string icon, SKColor colour, string number, string rest = "") =>
        new()
        {
            Icon = { Path = $"Sticker/{icon}", Colour = colour },
            Number = { Text = number },
            Rest = { Text = rest },
        };

    static CarriedThing Snack(string path) => new SnackPocket { Picture = { Path = path } };

    static CarriedThing Rune(string id, int rank) => new RuneHexagon { Rune = id, Rank = rank };

    static CarriedThing Relic(string path, string value = "") =>
        new RelicCell { Picture = { Path = path }, Value = { Text = value } };

    protected override Node[] Nodes
    {
        get
        {
            var health = Count("hearts", Rgb(0xff6a52), "62", "/80");
            health.Number.TextSize = 38;
            var quests = Count("scroll-unfurled", Haze, "3/8");
            quests.HasNews = true;
            return
            [
                new Valance { At = (540, 91), Size = (1080, 182) },
                new Row
                {
                    At = (24, 46),
                    Pivot = (0, .5f),
                    Size = (948, 64),
                    Spacing = (27, 0),
                    Children =
                    [
                        health,
                        Count("two-coins", Gold, "214"),
                        Count("treasure-map", Rgb(0xe9cfa0), "Act 2"),
                        Count("boot-prints", Haze, "7"),
                        Count("horned-skull", Rgb(0xc9a0ff), "3"),
                        Count("cut-diamond", Rgb(0x7fd8ff), "12"),
                        quests,
                    ],
                },
                new RoundButton { At = (1028, 46), Icon = "Icon/hamburger-menu" },
                new Row
                {
                    At = (24, 96),
                    Pivot = Vec2.Zero,
                    Size = (1040, 66),
                    Spacing = (14.5f, 0),
                    Children =
                    [
                        Snack("Snack/HealJelly"),
                        Snack("Snack/RetainCookie"),
                        Snack(""),
                        Rune("Rune_Attack", 2),
                        Rune("Rune_HealByWin", 4),
                        Rune("Rune_RedPower", 1),
                        Relic("Relic/Potato"),
                        Relic("Relic/FourLeafClover", "2"),
                        Relic("Relic/GlassGloves"),
                        Relic("Relic/MagnifyingGlass"),
                        Relic("Relic/WitchSkullRing", "5"),
                        Relic("Relic/ConchShell"),
                    ],
                },
                new RoundButton
                {
                    At = (1023, 129),
                    Size = (54, 54),
                    Icon = "Icon/stack",
                },
            ];
        }
    }
}
