using System.Globalization;

namespace MorvellanUI;

/// <summary>A finished run in the history. A click opens its record.</summary>
public sealed class LibraryHistoryItem : Cell<PlayRecord>
{
    readonly ListRow row = new ListRow { IsTouchable = true }.Filling();
    readonly Drawing<int> picture = new(
        static (canvas, box, difficulty) => DifficultyLooks.Window(canvas, difficulty, box, 36),
        0,
        0
    )
    {
        At = (90, 66),
        Size = (152, 108),
    };
    readonly Label difficultyText = Labels.Title((188, 42), 330, 38, Colours.Text, 0),
        dateTimeText = Labels.Words((188, 92), 330, 28, TextQuiet, 0),
        scoreText = Labels
            .Title((850, 42), 320, 38, Colours.Text, 1)
            .Saying("PopupUserInfo/#USERINFO_SCORE"),
        endTypeText = Labels.Words((850, 92), 320, 28, TextQuiet, 1);
    readonly Seal rank = new(96) { At = (918, 66), Colour = CoralLow };

    public LibraryHistoryItem()
    {
        Size = (984, 132);
        foreach (
            var part in (Node[])
                [picture, difficultyText, dateTimeText, scoreText, endTypeText, rank]
        )
            row.Add(part);
        row.Clicked += OnClick;
    }

    protected override Node[] Nodes => [row];

    protected override void Show()
    {
        (row.IsOdd, picture.Value) = (Index % 2 == 1, Item.difficulty);
        dateTimeText.Text = Item.dateTime1.ToString(
            "yyyy-MM-dd HH:mm:ss",
            CultureInfo.InvariantCulture
        );
        difficultyText.Set("N", $"{Item.gatewayLevel}");
        difficultyText.Term = Item is { difficulty: PlayRecord.Gateway, gatewayLevel: >= 0 }
            ? "Common/#GatewayLvN"
            : DifficultyManager.GetDifficultyTerm(Item.difficulty);
        scoreText.Set("SCORE", $"{Item.score}");
        (endTypeText.Term, endTypeText.Colour) = (
            Item.GetEndTypeTerm(),
            Item.gameEndType == (int)EGameEndType.Win ? GainLow : TextQuiet
        );
        rank.Text = PlayerJourney.ScoreToRank(Item.score);
    }

    void OnClick()
    {
        var detail = ViewManager.Show<PopupLibraryRecordDetail>();
        (detail.Record, detail.nickname) = (Item, ClientData.MyUserData.nickname);
    }
}
