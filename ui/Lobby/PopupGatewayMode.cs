namespace MorvellanUI;

[Popup("GatewayMode")]
public sealed class PopupGatewayMode()
    : PopupRunMode("Gateway", SaveSlot.Gateway, ConsumeStonesType.BEGIN_NEW_GAME_GATEWAY)
{
    const int Difficulty = PlayRecord.Gateway,
        MaxLevel = 100;

    readonly PaperDropDown gatewayDropdown = new() { Size = (450, 108) };
    readonly PaperButton startButton = new() { Size = (450, 108), Term = "ViewLobby/#Enter" };

    readonly int[] levels = OpenLevels;

    /// <summary>The levels that can be chosen, highest first.</summary>
    public static int[] OpenLevels =>
        [
            .. Enumerable
                .Range(1, MaxLevel)
                .Where(level => level == 1 || ClientData.IsGatewayCleared(level - 1))
                .Reverse(),
        ];

    static ChosenLevel Chosen => AccountState.Current.Get<ChosenLevel>();

    protected override bool HasPass => ClientData.Playpass2;

    protected override Node[] NewRunNodes =>
        [
            new DifficultyWindow(Difficulty) { Size = (InnerWidth, 440) },
            NoticePage.Text(32, "ViewLobby/#Gateway_Note"),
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
            .. levels.Select(level => new Option("") { Text = $"{level} {unit}" }),
        ];
        gatewayDropdown.SetQuietly(Array.IndexOf(levels, Chosen.Level ?? levels[0]));
        gatewayDropdown.Changed += index => Chosen.Level = index == 0 ? null : levels[index];
        startButton.Paper = HasSavedRun ? ButtonPaper.Page : ButtonPaper.Lamp;
        startButton.Add(new RedDot { Active = ClientData.GetNewDifficultyLevel() > 5 });
        startButton.Clicked += () => OnStartGameNew(Difficulty, levels[gatewayDropdown.Value]);
    }

    protected override void OnShown()
    {
        base.OnShown();
        new Node { Children = DifficultyLooks.Place(Difficulty) }
            .PaintAhead(UntilHidden)
            .Forget();
    }

    /// <summary>
    /// The level that the list last showed, for a player who turns back before the climb begins.
    /// </summary>
    sealed class ChosenLevel
    {
        /// <summary>Null for the highest, which a won climb raises.</summary>
        public int? Level { get; set; }
    }
}
