namespace MorvellanUI;

/// <summary>
/// The tally at the end of a run: the scores row by row, then the grade, then the experience.
/// </summary>
public sealed partial class ScoreViewer : Node
{
    const float FirstRowSeconds = .5f,
        RowSpeedUp = .01f,
        StampSeconds = .5f,
        CountSeconds = .5f,
        SealSize = .86f;

    int expAppliedCount;
    bool isHurried;

    /// <summary>
    /// The run's experience before any booster, which is also what one booster adds.
    /// </summary>
    public int BoosterExp { get; private set; }

    /// <summary>Ends when the grade is stamped. The experience goes on counting.</summary>
    public async Task SetScores(bool isZeroExp, CancellationToken stop)
    {
        int exp = isZeroExp ? 0 : Math.Max(0, PlayerJourney.GetTotalScore());
        BoosterExp = ClientData.GetRunExp(exp, Player.GetDifficulty(), Player.GetGatewayLevel());
        expAppliedCount = 0;
        ExpDifficulty.Caption.Set("DIFFICULTY", DifficultyName());
        scoreRank.Grade = PlayerJourney.GetScoreRank();
        await RevealRows(stop);
        await Stamp(stop);
        _ = new Sequence()
            .Wait(CountSeconds)
            .Append(ExpDifficulty.CountTo(BoosterExp))
            .Append(ExpBooster.CountTo(0))
            .Append(ExpTotal.CountTo(BoosterExp))
            .OwnedBy(this);
    }

    /// <summary>Shows the effect of one more experience booster.</summary>
    public void SetBoostScore()
    {
        isHurried = true;
        expAppliedCount++;
        new Sequence()
            .Append(ExpBooster.CountTo(BoosterExp * expAppliedCount))
            .Append(ExpTotal.CountTo(BoosterExp * (1 + expAppliedCount)))
            .OwnedBy(this);
    }

    internal static string DifficultyName() =>
        Player.GetGatewayLevel() is >= 0 and var level
            ? MorvellanCoreUtil.loc("Common/#GatewayLvN", [new("N", $"{level}")])
            : MorvellanCoreUtil.loc($"Common/#Level{Player.GetDifficulty()}");

    protected override void OnCreate() => totalText.Text = Points(0);

    protected override void OnUpdate() => isHurried |= Pointer.WentUp();

    async Task RevealRows(CancellationToken stop)
    {
        isHurried = false;
        int total = 0;
        foreach (var (i, (score, times)) in (PlayerJourney.GetAchievedScores() ?? []).Index())
        {
            float seconds = MathF.Max(FirstRowSeconds - i * RowSpeedUp, RowSpeedUp);
            var row = AddRow(new(score, times, isStriped: i % 2 == 1));
            var count = totalText.Count(total, total += row.TotalScore, seconds, Points);
            if (!isHurried)
            {
                SoundPlayer.Instance?.PlayUISound(Sounds.Tick);
                await Frames.Until(() => isHurried || count.IsOver, stop);
            }
            count.Complete();
        }
    }

    ScoreElement AddRow(ScoreElement row)
    {
        float top = rows.Content.Children.Count * ScoreElement.RowHeight;
        (row.At, row.Alpha) = ((0, top + 28), 0);
        rows.Content.Add(row);
        rows.Content.Size = (row.Width, top + row.Height);
        row.MoveTo((0, top), .2f);
        row.FadeTo(1, .2f);
        rows.ScrollTo(new Vec2(0, MathF.Max(0, rows.Content.Height - rows.Height)), .2f);
        return row;
    }

    async Task Stamp(CancellationToken stop)
    {
        (scoreRank.Active, scoreRank.Alpha, scoreRank.Scale) = (true, 0, (3, 3));
        _ = scoreRank.FadeTo(1, StampSeconds, Ease.ExpoIn);
        var fall = scoreRank.ScaleTo(SealSize, StampSeconds, Ease.ExpoIn);
        await Frames.Until(() => fall.IsOver, stop);
        SoundPlayer.Instance?.PlayUISound(Sounds.Hit);
        _ = this.Shake(6, .3f);
        if (PlayerJourney.NextRank(PlayerJourney.GetTotalScore()) is not var (from, rank))
            return;
        nextRank.Set("RANK", rank);
        nextRank.Set("POINTS", $"{from}");
        nextRank.Active = true;
    }

    static string Points(int score) =>
        $"{score} <size=40>{MorvellanCoreUtil.loc("PopupScore/#UI_ScorePoint_Postfix")}</size>";
}
