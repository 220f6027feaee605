namespace MorvellanUI;

/// <summary>The lobby's page of the season's and the week's leaderboards.</summary>
public sealed class LobbyRank : TabbedPage
{
    public const int SeasonTab = 0,
        WeeklyTab = 1;

    public readonly RankListAll season = new(RankType.Season_Global);
    public readonly RankListAll weekly = new(RankType.Weekly);

    protected override LobbyTab[] Tabs =>
        [
            new("laurel-crown", "SeasonRanks", season, () => true),
            new("calendar", "WeeklyRanks", weekly, () => true),
        ];
}
