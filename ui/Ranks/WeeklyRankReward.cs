namespace MorvellanUI;

/// <summary>
/// Shows the keys that the player's place in this week earns, and opens the table of all rewards.
/// </summary>
public sealed class WeeklyRankReward : PaperButton
{
    public WeeklyRankReward()
    {
        (Size, Icon, Paper) = ((240, 80), "Goods/key", ButtonPaper.Page);
        Clicked += static () => ViewManager.Show<PopupWeeklyRankReward>();
    }

    /// <summary>The tier of the player's entry of this week, or -1 without one.</summary>
    public static int GetLevel() =>
        ClientData.MyUserData.currWeeklyScoreData
            is { score: > 0, rank: > 0, difficulty: >= 0 and <= DifficultyLooks.Gateway } entry
            ? Economy.WeeklyTier(
                entry.rank,
                RankManager.GetRankTableEntityCount(
                    RankType.Weekly,
                    ClientData.SeasonId,
                    entry.difficulty
                )
            )
            : -1;

    public static int Keys =>
        GetLevel() is >= 0 and var tier
            ? Economy.WeeklyKeys(ClientData.MyUserData.currWeeklyScoreData.difficulty, tier)
            : 0;

    protected override void OnEnable()
    {
        base.OnEnable();
        Watch(typeof(RankManager), nameof(RankManager.OnUpdateRankTable), OnUpdateRankTable);
        Text = $"{Keys}";
    }

    void OnUpdateRankTable(RankType rankType, int difficulty)
    {
        if (
            rankType == RankType.Weekly
            && difficulty == ClientData.MyUserData.currWeeklyScoreData.difficulty
        )
            Text = $"{Keys}";
    }
}

/// <summary>The keys of every tier at every difficulty, with the player's own cell lit.</summary>
[Popup("WeeklyRankReward")]
public sealed class PopupWeeklyRankReward : PopupBase
{
    const string Texts = "PopupWeeklyRankReward/#";
    const float HeadY = 362,
        LineHeight = 94,
        FirstColumn = 284,
        ColumnWidth = 105;

    static readonly Scenery scenery = Horizon.Of(LanternMarsh.Colours, 210, 0);

    readonly AccountPage page = new(Texts + "Title", scenery, 260);
    readonly Node tiers = new();
    readonly Label mine = Labels.Words((AccountPage.Middle, 1410), 900, 34, Colours.Text);

    public PopupWeeklyRankReward()
    {
        ShowsBars = true;
        page.Add(new Picture("Goods/key") { At = (160, 190), Size = (160, 160) });
        page.Add(new NightSheet { At = (600, 190), Size = (680, 160) });
        page.Add(
            new Label
            {
                At = (600, 190),
                Size = (630, 140),
                Align = Vec2.Half,
                Face = Fonts.Label,
                TextSize = 32,
                Colour = Cream,
                Term = Texts + "Rule",
            }
        );
        page.Add(Labels.Title((134, HeadY), 190, 34, TextQuiet).Saying(Texts + "Rank"));
        for (int difficulty = 0; difficulty <= DifficultyLooks.Gateway; difficulty++)
            page.Add(Head(difficulty));
        page.Add(tiers);
        page.Add(mine);
        page.AddButton("Common/#Close", () => Hide());
    }

    protected override Node Page => page;

    protected override void OnCreate()
    {
        Watch(typeof(ClientData), nameof(ClientData.OnWeeklyRankChanged), ShowEntry);
        ShowEntry();
    }

    void ShowEntry()
    {
        var entry = ClientData.MyUserData.currWeeklyScoreData;
        int level = WeeklyRankReward.GetLevel();
        tiers.Clear();
        for (int tier = 0; tier < Economy.WeeklyTiers; tier++)
            tiers.Add(TierRow(tier, tier == level ? entry.difficulty : -1));
        mine.Set("RANK", $"{entry.rank}");
        mine.Set("DIFFICULTY", $"{{[{DifficultyManager.GetDifficultyTerm(entry.difficulty)}]}}");
        mine.Set("KEYS", $"{WeeklyRankReward.Keys}");
        mine.Term = Texts + (level < 0 ? "None" : "Mine");
    }

    static Button Head(int difficulty)
    {
        var head = new Button
        {
            At = (FirstColumn + difficulty * ColumnWidth, HeadY),
            Size = (ColumnWidth, 96),
            Children = [new DifficultyEmblem(76) { Anchor = Vec2.Half, Difficulty = difficulty }],
        };
        head.ExplainBy(() =>
            NoteTooltip.Show(head, DifficultyManager.GetDifficultyString(difficulty))
        );
        return head;
    }

    static ListRow TierRow(int tier, int litDifficulty)
    {
        const float Height = LineHeight - 10,
            Left = AccountPage.Middle - 468;
        var row = new ListRow
        {
            At = (AccountPage.Middle, HeadY + 8 + (tier + 1) * LineHeight),
            Size = (936, Height),
            IsOdd = tier % 2 == 1,
            IsLit = litDifficulty >= 0,
        };
        row.Add(TierName(tier, (98, Height / 2)));
        for (int difficulty = 0; difficulty <= DifficultyLooks.Gateway; difficulty++)
        {
            Vec2 at = (FirstColumn - Left + difficulty * ColumnWidth, Height / 2);
            TextMark? lit =
                difficulty == litDifficulty
                    ? row.Add(new Seal(108) { At = at, Colour = CoralLow })
                    : null;
            (lit?.Label ?? row.Add(Labels.Title(at, ColumnWidth, 36, Colours.Text))).Text =
                $"{Economy.WeeklyKeys(difficulty, tier)}";
        }
        return row;
    }

    static Node TierName(int tier, Vec2 at)
    {
        var (lastRanks, shares) = Economy.WeeklyTierLimits;
        int first = lastRanks.ElementAtOrDefault(tier - 1) + 1,
            share = tier - lastRanks.Length;
        if (share < 0 && first == lastRanks[tier])
            return new Seal(72) { At = at, Text = $"{first}" };
        var name = Labels.Words(at, 180, 32, TextQuiet);
        if (share < 0)
            name.Text = $"{first}–{lastRanks[tier]}";
        else if (share < shares.Length)
            name.Saying(Texts + "Top").Set("N", $"{shares[share] * 100:0}");
        else
            name.Term = Texts + "Rest";
        return name;
    }
}
