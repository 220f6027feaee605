using MorvellanEngine;
using MorvellanEngine.Paper;

namespace Morvellan.Gallery;

public static class Popups
{
    public static Node Popup() =>
        new Board
        {
            Children =
            [
                new PaperButton { At = (300, 1800), Size = (420, 116), Text = "Leave the rest" },
                new Ribbon { At = (540, 300), Text = "The Lantern Marsh" },
                new Backdrop(),
                new PopupPage
                {
                    At = (540, 991),
                    Size = (968, 1042),
                    Title = "Victory!",
                    TitleSize = 72,
                    Children =
                    [
                        new Tooltip
                        {
                            At = (500, 500),
                            Picture = "Relic/Potato",
                            Title = "Small Light",
                            Kind = "Relic",
                            Text = "At the start of each fight gain <color=yellow>3 Light Source</color>.",
                            PointerX = 750,
                        },
                        new Tooltip
                        {
                            At = (500, 750),
                            Size = (700, 100),
                            Title = "작은 빛",
                            Kind = "유물",
                            Text = "전투 시작: <color=yellow>광원</color>을 3 얻습니다. 턴이 끝날 때마다 광원이 1 줄어들고, 광원이 없으면 다음 마법이 어둡습니다.",
                            PointsUp = false,
                        },
                    ],
                },
            ],
        };
}
