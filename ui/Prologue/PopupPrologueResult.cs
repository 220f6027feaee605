namespace MorvellanUI;

/// <summary>How a prologue stage went. The answer is what the player wants to do next.</summary>
[Popup("PrologueResult")]
public sealed partial class PopupPrologueResult : PopupBase<PopupPrologueResult.NextAction>
{
    public enum NextAction
    {
        None,
        Retry,
        NextStage,
    }

    const int Tips = 6;
    const float starDelay = .5f;

    /// <summary>
    /// The counts are the account's best for the stage, before and after this fight.
    /// </summary>
    public void StagePass(
        PrologueStageItem item,
        List<int> achieved,
        int prevStarCount,
        int newStarCount
    )
    {
        UpdateStage(item, achieved, "Common/#Passed", Sounds.StageWon);
        int gainExp = (newStarCount - prevStarCount) * Economy.Prologue.ExpPerStar;
        if (gainExp > 0)
            AddExperience(prevStarCount, newStarCount, gainExp);
        else
            AddNote(
                newStarCount < item.Stage.StageGoals.Length
                    ? "Prologue/#NoNewStar"
                    : "Prologue/#AllStars"
            );
        retryButton.Paper = ButtonPaper.Page;
        nextButton.Interactable = !item.IsLast;
        ShowFinished += () => StarAnimation(achieved.Count).Forget();
    }

    public void StageFail(PrologueStageItem item)
    {
        UpdateStage(item, [], "Common/#Failed", Sounds.StageLost);
        page.Body.Add(NoticePage.Text(term: item.HintTerm));
        AddNote($"Prologue/#Tips{MorvellanCoreUtil.SharedRandom.Next(Tips)}");
        nextButton.Active = false;
    }

    void UpdateStage(PrologueStageItem item, List<int> achieved, string resultTerm, AudioClip sound)
    {
        (page.TitleTerm, result.Term) = (item.TitleTerm, resultTerm);
        page.Body.Add(new GoalList(item.Stage, achieved, Line));
        SoundPlayer.Instance?.PlaySFX(sound);
    }

    protected override void OnStart() => page.Body.Add(retryButton.Balance);

    async Task StarAnimation(int count)
    {
        foreach (var star in stars.Children.OfType<GoalStar>().Take(count).ToArray())
        {
            Light(star);
            double next = Clock.RealNow + starDelay;
            await Frames.Until(() => Clock.RealNow >= next, UntilHidden);
        }
    }
}
