using MorvellanEngine;
using MorvellanEngine.Paper;
using MorvellanLogic;
using MorvellanUI.Kit;
using static MorvellanEngine.Paper.Colours;

namespace MorvellanUI;

partial class CombatView
{
    const float Ground = 800;

    readonly Node behind = new() { Name = "Behind" },
        before = new() { Name = "Before" },
        combatField = new() { Name = "CombatField" },
        redScreen = new RedScreen { Active = false, Alpha = .5f };
    readonly EffectManager effects = new();
    readonly Numbers numbers = new();
    readonly PlayerPanel playerPanel = new() { At = (0, 960) };
    readonly DrawnOrbs drawnOrbs = new() { At = (0, 1120) };
    readonly Pile bag = new("swap-bag", "ViewCombat/#Bag") { At = (96, 1836) },
        spent = new("recycle", "ViewCombat/#Spent") { At = (246, 1836) };
    readonly OrbCount[] shortcuts =
    [
        .. Enumerable
            .Range(0, 5)
            .Select(i => new OrbCount { At = (361 + i * 70, 1835), Element = (EElement)i }),
    ];
    readonly RoundButton restartButton = new()
    {
        At = (722, 1834),
        Size = (72, 72),
        Icon = "Icon/anticlockwise-rotation",
    };
    readonly PaperButton endTurnButton = new()
    {
        At = (916, 1836),
        Size = (280, 128),
        Paper = ButtonPaper.Lamp,
        TextSize = 46,
        Term = "ViewCombat/#EndTurn",
    };

    protected override Node[] Nodes =>
        [
            behind,
            combatField,
            before,
            numbers,
            new Valance
            {
                At = (540, 1458),
                Size = (Screen.Width, 924),
                StandsUp = true,
            },
            playerPanel,
            drawnOrbs,
            hand,
            bag,
            spent,
            .. shortcuts,
            restartButton,
            endTurnButton,
            spellEffectArea,
            effects,
            hand.Ghost,
            redScreen,
        ];

    /// a pile of orbs and how many are in it
    sealed class Pile : Node
    {
        readonly Picture picture;
        readonly Label number = new()
        {
            At = (106, 54),
            Size = (64, 50),
            Face = Fonts.Title,
            TextSize = 42,
            MinSize = 26,
            Align = (0, .5f),
        };
        readonly Label name = new()
        {
            At = (70, 110),
            Size = (130, 34),
            Face = Fonts.Label,
            TextSize = 24,
            MinSize = 16,
            MaxLines = 1,
            Colour = CreamQuiet,
            Align = (0, .5f),
        };

        public Pile(string icon, string term)
        {
            Size = (140, 130);
            picture = new($"Sticker/{icon}")
            {
                At = (35, 48),
                Size = (70, 70),
                Colour = Haze,
            };
            name.Term = term;
        }

        public int Count { set => number.Text = $"{value}"; }

        protected override Node[] Nodes => [picture, number, name];
    }

    /// flares up when the player is hurt
    sealed class RedScreen : Node
    {
        public RedScreen()
        {
            Fill();
            LetsTouchesThrough = true;
        }

        protected override void Draw(Canvas canvas)
        {
            using var red = Paints.Fill(HealthLow.Fade(canvas.Alpha));
            canvas.Live.DrawRect(Bounds, red);
        }
    }
}
