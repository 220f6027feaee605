namespace MorvellanUI;

/// <summary>
/// One leaderboard: the first three on books, the others in a list, and the own row below.
/// </summary>
public sealed partial class RankListAll : Node
{
    const string RankTerms = "ViewLobby/#ViewLobby_Rank_";

    public RankType rankType { get; private set; }
    public int currentSeasonId { get; private set; } = -1;
    public int rankTableDifficulty { get; private set; }
    public IReadOnlyList<RankTableItemData> itemDataList { get; private set; } = [];

    bool IsWeekly => rankType is RankType.Weekly or RankType.WeeklyPrev;
    bool IsPast => rankType == RankType.WeeklyPrev || currentSeasonId != ClientData.SeasonId;

    /// <summary>The options of a season drop-down, in which option i stands for season i.</summary>
    public static Option[] SeasonOptions() =>
        [
            .. Enumerable
                .Range(0, ClientData.SeasonId + 1)
                .Select(id => new Option("") { Text = SeasonName(id) }),
        ];

    public static string SeasonName(int id) => $"{Terms.Translate(RankTerms + "Season")} {id}";

    public void InitRankList()
    {
        if (!ClientData.IsInitalized)
            return;
        currentSeasonId = ClientData.SeasonId;
        RefreshLoc();
        if (IsWeekly)
            OnWeeklyModeChanged(weekSelector.Value);
        else
            OnChangeSeason(currentSeasonId);
    }

    public void ClickToggle(int index)
    {
        DifficultyToggle.SetQuietly(index);
        OnClickToggle(index);
    }

    protected override void OnCreate()
    {
        SeasonSelector.Changed += OnChangeSeason;
        GlobalSelector.Changed += OnChangeGlobal;
        weekSelector.Changed += OnWeeklyModeChanged;
        // Clicking the chosen difficulty again reloads its table.
        foreach (var (difficulty, chip) in DifficultyToggle.Tabs.Index())
            chip.Clicked += () => OnClickToggle(difficulty);
    }

    protected override void OnEnable()
    {
        Watch(typeof(RankManager), nameof(RankManager.OnUpdateRankTable), OnUpdateRankTable);
        Watch(typeof(ClientData), nameof(ClientData.OnWeeklyRankChanged), OnWeeklyRankChanged);
        Watch(
            typeof(ClientData),
            nameof(ClientData.OnChangedProfile),
            () => Request(force: true).Forget()
        );
        Watch(typeof(ClientData), nameof(ClientData.OnChangedPet), () => Request().Forget());
        Watch(typeof(Terms), nameof(Terms.LanguageChanged), RefreshLoc);
        InitRankList();
    }

    void RefreshLoc()
    {
        SeasonSelector.Options = SeasonOptions();
        SeasonSelector.SetQuietly(currentSeasonId);
    }

    void OnChangeSeason(int index)
    {
        currentSeasonId = index;
        Option local = new(RankTerms + "Local"),
            global = new(RankTerms + "Global");
        GlobalSelector.Options = index >= ClientData.GLOBAL_SEASON ? [local, global] : [local];
        GlobalSelector.SetQuietly(GlobalSelector.Options.Count - 1);
        OnChangeGlobal(GlobalSelector.Value);
    }

    void OnChangeGlobal(int index)
    {
        rankType = index == 0 ? RankType.Season_Local : RankType.Season_Global;
        ClickToggle(rankTableDifficulty);
    }

    void OnWeeklyRankChanged()
    {
        if (IsWeekly)
            OnWeeklyModeChanged(weekSelector.Value);
    }

    void OnWeeklyModeChanged(int index)
    {
        rankType = index == 1 ? RankType.WeeklyPrev : RankType.Weekly;
        // The button knows only what this week earns.
        weekReward.Active = rankType == RankType.Weekly;
        var entry = RankTableItemData.Of(ClientData.MyUserData, rankType, currentSeasonId, -1);
        ClickToggle(Math.Clamp(entry.difficulty, 0, DifficultyLooks.Gateway));
    }

    void OnClickToggle(int index)
    {
        rankTableDifficulty = index;
        rows.Stop();
        rows.Offset = Vec2.Zero;
        Request().Forget();
    }

    async Task Request(bool force = false)
    {
        var asked = (rankType, currentSeasonId, rankTableDifficulty);
        try
        {
            await RankManager.RequestMyRankAndRankTable(
                rankType,
                currentSeasonId,
                rankTableDifficulty,
                force
            );
        }
        catch (ServerException error)
        {
            Log.Warning($"Failed To Load Top Reference: {error.Message}");
            // The rows of the previous table would stand under the wrong difficulty.
            if (!IsDestroyed && asked == (rankType, currentSeasonId, rankTableDifficulty))
                Show([], "Failed");
        }
    }

    void OnUpdateRankTable(RankType type, int difficulty)
    {
        if ((type, difficulty) != (rankType, rankTableDifficulty))
            return;
        // The table that is ready can be that of another season.
        if (!RankManager.HasRankTable(type, currentSeasonId, difficulty))
            return;
        var table = RankManager.GetRankTableData(type, currentSeasonId, difficulty);
        Show(
            [.. table],
            table.Count > 0 ? "Few"
                : IsPast ? "Past"
                : IsWeekly ? "EmptyWeek"
                : "Empty"
        );
    }

    /// <summary>The name selects the texts that show if no rows are left for the list.</summary>
    void Show(RankTableItemData[] table, string emptyName)
    {
        itemDataList = table;
        foreach (var (i, podium) in podiums.Index())
            podium.Init(table.ElementAtOrDefault(i));
        rows.Items = [.. table.Skip(podiums.Length)];
        (empty.Active, empty.Title.Term, empty.Hint.Term) = (
            rows.Items.Count == 0,
            $"{RankTerms}{emptyName}_Title",
            $"{RankTerms}{emptyName}_Hint"
        );
        // A week has only one entry, so its row can show another difficulty than the board's.
        MyRank.Init(
            RankTableItemData.Of(
                ClientData.MyUserData,
                rankType,
                currentSeasonId,
                rankTableDifficulty
            )
        );
    }
}
