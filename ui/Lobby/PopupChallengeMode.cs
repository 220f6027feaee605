namespace MorvellanUI;

[Popup("ChallengeMode")]
public sealed class PopupChallengeMode()
    : PopupRunMode("Challenge", SaveSlot.Challenge, ConsumeStonesType.BEGIN_NEW_GAME)
{
    static readonly Vec2 cardSize = (296, 360);

    readonly DifficultyCard[] startButtons =
    [
        .. Enumerable.Range(0, 6).Select(static i => new DifficultyCard(i) { Size = cardSize }),
    ];

    protected override bool HasPass => ClientData.Playpass;

    protected override Node[] NewRunNodes =>
        [
            new Grid
            {
                CellSize = cardSize,
                Columns = 3,
                Spacing = (16, 16),
                Fit = Fit.Both,
                Children = startButtons,
            },
        ];

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var (difficulty, button) in startButtons.Index())
            button.Clicked += () => OnStartGameNew(difficulty, gatewayLevel: -1);
    }

    protected override void ShowRedDots(int newLevel)
    {
        foreach (var (difficulty, button) in startButtons.Index())
            button.RedDot.Active = difficulty == newLevel;
    }

    /// <summary>A locked card says what opens it, and an open one what awaits the player.</summary>
    sealed class DifficultyCard(int difficulty) : StiffButton
    {
        public RedDot RedDot { get; } = new();

        protected override float Depth => 10;

        protected override void OnCreate()
        {
            bool isLocked = !IsUnlocked(difficulty);
            (Paper, Interactable) = (ButtonPaper.Night, !isLocked);
            Face.Add(
                new DifficultyWindow(difficulty, isLocked) { At = (148, 112), Size = (268, 196) }
            );
            Face.Add(
                new Picture("Goods/lock")
                {
                    At = (148, 112),
                    Size = (96, 96),
                    Active = isLocked,
                }
            );
            var name = Face.Add(Line(240, 56, DifficultyManager.GetDifficultyTerm(difficulty)));
            (name.Face, name.TextSize) = (Fonts.Title, 38);
            name.Colour = isLocked ? CreamQuiet : DifficultyManager.DifficultyColors[difficulty];
            string note =
                !isLocked && difficulty == 5 && ClientData.IsDifficultyCleared(5) ? "NoteWon5"
                : !isLocked ? $"Note{difficulty}"
                : difficulty == 0 ? "LockedEasy"
                : "Locked";
            Face.Add(Line(304, 76, $"ViewLobby/#Difficulty_{note}"))
                .Set("Before", $"{{[{DifficultyManager.GetDifficultyTerm(difficulty - 1)}]}}");
            Add(RedDot);
        }

        static Label Line(float y, float height, string term) =>
            new()
            {
                At = (148, y),
                Size = (272, height),
                Align = Vec2.Half,
                TextSize = 28,
                LineHeight = 1.15f,
                Colour = CreamQuiet,
                Term = term,
            };
    }
}
