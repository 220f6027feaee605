namespace MorvellanUI;

/// <summary>
/// An entry of a leaderboard. A click opens the player's profile, and one on the score the run.
/// </summary>
public abstract class RankListItem : Node
{
    protected sealed record EntryParts(
        Button Body,
        PlayerFace Face,
        Picture Flag,
        Label Name,
        Label Score,
        Seal Stamp
    );

    /// <summary>A row that is scrolled past faster than this reads no profile.</summary>
    const float MarksDelay = .15f;

    protected readonly Button scoreButton = new();
    protected readonly DifficultyEmblem emblem = new();
    protected readonly Row marks;

    readonly TextTag Me = new(CoralLow) { Term = "ViewLobby/#ViewLobby_Rank_Me", Active = false };
    readonly GatewayBadge gateway = new() { Active = false };
    readonly Picture supporterGO = new($"IAP/{Products.Supporter}")
    {
        Size = (44, 44),
        Active = false,
    };
    readonly PopupUserInfo_SeasonBadge seasonBadge = new() { Active = false };

    /// <summary>The profile that a click has read, until the row shows something else.</summary>
    UserData? loaded;

    protected RankListItem()
    {
        gateway.ExplainAs("RankGateway");
        scoreButton.ExplainAside("RunGrade");
        marks = new()
        {
            Fit = Fit.Both,
            Align = Vec2.Half,
            Spacing = (8, 0),
            Children = [Me, gateway, seasonBadge, supporterGO],
        };
    }

    /// <summary>Null for a place that nobody holds.</summary>
    public RankTableItemData? ItemData { get; private set; }

    protected abstract EntryParts Parts { get; }

    protected bool IsMine => ItemData?.id == ClientData.MyUserData.id;

    public void Init(RankTableItemData? itemData)
    {
        var (body, _, flag, name, score, stamp) = Parts;
        bool isSamePlayer = ItemData?.id == itemData?.id,
            hasScore = itemData?.score > 0;
        if (itemData != ItemData)
            loaded = null;
        ItemData = itemData;
        body.IsTouchable = flag.Active = itemData != null;
        scoreButton.Active = emblem.Active = itemData != null;
        scoreButton.IsTouchable = stamp.Active = hasScore;
        Me.Active = IsMine;
        gateway.Level = itemData is { GatewayLevel: > 0 and var level } ? level : null;
        if (!isSamePlayer || itemData == null)
            ShowMarks(null);
        if (itemData == null)
        {
            (name.Term, score.Text) = ("ViewLobby/#ViewLobby_Rank_Vacant", "");
            ShowRank(null);
            return;
        }
        ShowName(itemData.nickname);
        flag.Texture = Countries.GetFlag(itemData.country);
        (score.Text, stamp.Text) = (
            $"{itemData.RunScore}",
            PlayerJourney.ScoreToRank(itemData.RunScore)
        );
        emblem.Difficulty = itemData.difficulty;
        ShowRank(hasScore && itemData.rank > 0 ? $"{itemData.rank}" : "-");
        LoadMarks(itemData).Forget();
    }

    public async Task OnClick()
    {
        if (ItemData is not { } row)
            return;
        var user = IsMine ? ClientData.MyUserData : row.userData ?? loaded;
        try
        {
            if (user == null)
            {
                using var _ = TopView.Block();
                user = await FirebaseDatabase.ReadUserData(row.id, row.nation);
                // Another player can stand here by now.
                if (ItemData == row)
                    loaded = user;
            }
        }
        catch (ServerException error)
        {
            Log.Warning($"A player's profile cannot be read: {error.Message}");
        }
        if (user != null)
            ViewManager.Show<PopupUserInfo>().SetUserData(user);
    }

    public async Task OnClickScore()
    {
        if (ItemData is not { } row)
            return;
        var list = FindAbove<RankListAll>();
        PlayRecord? record = null;
        try
        {
            using var _ = TopView.Block(Terms.Translate("PopupNotice/#Notice_RecordLoading"));
            record = await FirebaseDatabase.LoadRecord(
                row,
                list?.rankType ?? RankType.Season_Local,
                list?.currentSeasonId ?? 0
            );
        }
        catch (ServerException error)
        {
            Log.Warning($"A run's record cannot be loaded: {error.Message}");
        }
        if (record != null)
            PopupUserInfo.ShowRecord(record, row.nickname);
        else
            ViewManager
                .Show<PopupNotice>()
                .SetTitleAndMessage(
                    "PopupNotice/#Notice_RecordLoadFailed_Title",
                    "PopupNotice/#Notice_RecordLoadFailed_Message"
                );
    }

    /// <summary>The rank is null for a place that nobody holds.</summary>
    protected abstract void ShowRank(string? rank);

    protected override void OnCreate()
    {
        Parts.Body.Clicked += () => OnClick().Forget();
        scoreButton.Clicked += () => OnClickScore().Forget();
    }

    async Task LoadMarks(RankTableItemData row)
    {
        if (!IsMine)
            await Frames.Seconds(MarksDelay, Gone);
        if (
            ItemData == row
            && await RankManager.GetUser(row) is { } user
            && ItemData == row
            && !IsDestroyed
        )
        {
            ShowMarks(user);
            if (row.nickname == "")
                ShowName(user.nickname);
        }
    }

    void ShowName(string nickname) =>
        Parts.Name.Text = Markup.Escape(nickname == "" ? ItemData!.id : nickname);

    void ShowMarks(UserData? user)
    {
        Parts.Face.Show(user?.Belongings.Pet ?? EPet.None);
        supporterGO.Active = user?.Belongings.IsSupporter == true;
        seasonBadge.Init(user, ClientData.SeasonId - 1);
        Unsettle();
    }
}

public sealed class RankRow : RankListItem
{
    readonly ListRow paper = new() { Anchor = Vec2.Half };
    readonly Label rankText = Labels.Title((54, 52), 100, 44, TextQuiet);

    public RankRow()
    {
        Parts = new(
            paper,
            new() { At = (152, 52) },
            new() { At = (190, 80), Size = (48, 32) },
            Labels.Title((226, 52), 396, 36, Colours.Text, 0),
            Labels.Title((172, 52), 168, 42, Colours.Text, 1),
            new(92) { At = (234, 52), Colour = CoralLow }
        );
        (Size, emblem.At, marks.Pivot, marks.At) = (paper.Size, (654, 52), (0, .5f), (226, 74));
        (scoreButton.At, scoreButton.Size) = ((836, 52), (296, 104));
        foreach (var node in (Node[])[rankText, Parts.Face, Parts.Flag, Parts.Name, marks, emblem])
            paper.Add(node);
        scoreButton.Add(Parts.Score);
        scoreButton.Add(Parts.Stamp);
    }

    public bool IsOdd
    {
        set => paper.IsOdd = value;
    }

    protected override EntryParts Parts { get; }

    protected override Node[] Nodes => [paper, scoreButton];

    protected override void ShowRank(string? rank) =>
        (rankText.Text, paper.IsLit) = (rank ?? "", IsMine);

    protected override void Arrange() =>
        Parts.Name.At = (226, marks.Children.Any(static mark => mark.Active) ? 29 : 52);
}

/// <summary>One of the first three. At is the top of its pile of books.</summary>
public sealed class RankPodium : RankListItem
{
    readonly Podium podium;
    readonly int place;

    public RankPodium(int place)
    {
        podium = new(place);
        this.place = place;
        (scoreButton.At, scoreButton.Size, emblem.At, marks.At) = (
            (0, 124),
            (328, 84),
            (-122, 124),
            (0, 188)
        );
        Init(null);
    }

    protected override EntryParts Parts =>
        new(podium, podium.Face, podium.Flag, podium.Title, podium.Score, podium.Grade);

    protected override Node[] Nodes => [podium, emblem, marks, scoreButton];

    protected override void ShowRank(string? rank) =>
        (podium.Rank.Text, podium.IsTaken) = (rank ?? $"{place}", rank != null);
}

sealed class RankCell : Cell<RankTableItemData>
{
    readonly RankRow row = new() { Anchor = Vec2.Half };

    public RankCell() => (Size, Children) = (row.Size, [row]);

    protected override void Show()
    {
        row.IsOdd = Index % 2 == 1;
        row.Init(Item);
    }
}

/// <summary>Ranks given users by the best result of their season.</summary>
public sealed class UserList() : ListView<RankTableItemData>(() => new RankCell())
{
    public List<UserData> users { get; } = [];

    public void UpdatePanel()
    {
        RankTableItemData[] rows =
        [
            .. users.Select(user => RankTableItemData.Of(user, RankType.Season_Global, -1, -1)),
        ];
        Items =
        [
            .. rows.Select(row =>
                    row with
                    {
                        rank =
                            1
                            + rows.Count(other =>
                                (other.difficulty, other.score).CompareTo(
                                    (row.difficulty, row.score)
                                ) > 0
                            ),
                    }
                )
                .OrderBy(row => row.rank),
        ];
    }
}
