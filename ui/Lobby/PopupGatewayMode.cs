namespace MorvellanUI;

[Popup("GatewayMode")]
public sealed class PopupGatewayMode()
    : PopupRunMode("Gateway", SaveSlot.Gateway, ConsumeStonesType.BEGIN_NEW_GAME_GATEWAY)
{
    const int Difficulty = PlayRecord.Gateway,
        MaxLevel = 100;

    readonly PaperDropDown gatewayDropdown = new() { Size = (450, 108) };
    readonly PaperButton startButton = new() { Size = (450, 108), Term = "ViewLobby/#Enter" };

    readonly RedDot redDot = new();

    /// <summary>A new season closes the gateway again, but not the climb that was saved before.</summary>
    readonly bool isLocked = !IsUnlocked(Difficulty);

    readonly int[] levels = OpenLevels;

    /// <summary>The levels that can be chosen, highest first.</summary>
    public static int[] OpenLevels =>
        [
            .. Enumerable
                .Range(1, MaxLevel)
                .Where(level => level == 1 || ClientData.IsGatewayCleared(level - 1))
                .Reverse(),
        ];

    static ChosenEntry Chosen => AccountState.Current.Get<ChosenEntry>();

    protected override bool HasPass => ClientData.Playpass2;

    protected override Node[] NewRunNodes =>
        [
            new DifficultyWindow(Difficulty, isLocked) { Size = (InnerWidth, 440) },
            NoticePage.Text(32, $"ViewLobby/#Gateway_{(isLocked ? "Closed" : "Note")}"),
            new Row
            {
                Fit = Fit.Both,
                Spacing = (20, 0),
                Children = [gatewayDropdown, startButton],
            },
        ];

    protected override void OnCreate()
    {
        base.OnCreate();
        string unit = Terms.Translate("Common/#GatewayLv");
        gatewayDropdown.Options =
        [
            .. levels.Select(level => new Option("") { Text = $"{level}{unit}" }),
        ];
        gatewayDropdown.SetQuietly(Math.Min(Chosen.Index, levels.Length - 1));
        gatewayDropdown.Changed += index => Chosen.Index = index;
        startButton.Paper = HasSavedRun ? ButtonPaper.Page : ButtonPaper.Lamp;
        startButton.Add(redDot);
        startButton.Interactable = gatewayDropdown.Interactable = !isLocked;
        startButton.Clicked += () => OnStartGameNew(Difficulty, levels[gatewayDropdown.Value]);
    }

    protected override void ShowRedDots(int newLevel) => redDot.Active = newLevel > 5;

    protected override void OnShown()
    {
        base.OnShown();
        new Node { Children = DifficultyLooks.Place(Difficulty) }
            .PaintAhead(UntilHidden)
            .Forget();
    }

    /// <summary>
    /// The entry that the list last showed. It is kept instead of the level, so that the highest one
    /// stays chosen when a win adds another.
    /// </summary>
    sealed class ChosenEntry
    {
        public int Index { get; set; }
    }
}
