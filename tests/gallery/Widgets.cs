using MorvellanEngine;
using MorvellanEngine.Paper;

namespace Morvellan.Gallery;

public static class Widgets
{
    public static Node Sheets() =>
        new Board
        {
            Children =
            [
                new Sheet { At = (540, 420), Size = (900, 600) },
                new Sheet { At = (300, 920), Size = (420, 240), Pages = 1, Bite = 24 },
                new NightSheet { At = (780, 920), Size = (420, 240) },
                new Slot { At = (300, 1150), Size = (420, 90) },
                new Slot { At = (780, 1150), Size = (420, 90), Round = 24, Rim = Colours.HealthHigh },
                new Picture("Relic/Potato") { At = (200, 1400), Size = (200, 200) },
                new Picture("Relic/Potato") { At = (450, 1400), Size = (200, 200), Lit = false },
                new Picture("Relic/None") { At = (700, 1400), Size = (200, 200) },
                new Picture("Relic/Potato") { At = (900, 1400), Size = (60, 60), Halo = .4f },
                new Picture("Icon/hamburger-menu") { At = (900, 1500), Size = (60, 60), Colour = Colours.Lamp },
                new Picture("Sticker/hearts") { At = (980, 1500), Size = (60, 60), Colour = Colours.HealthHigh },
            ],
        };
}
