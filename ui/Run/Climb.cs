namespace MorvellanUI;

/// <summary>Plays the fights of all acts in order, until one is lost or none is left.</summary>
public static class Climb
{
    /// <summary>
    /// Loads the catalogues, one per frame, so that the first fight starts without a stall.
    /// </summary>
    public static async Task Prepare()
    {
        foreach (
            var load in (Func<bool>[])
                [
                    () => ViewManager.Catalogue.Any(),
                    SpellManager.AllSpells.Any,
                    () => Relic.infos.Any(),
                    EnemyManager.AllEnemies.Any,
                    StageManager.GetAllJourneyStages().Any,
                ]
        )
        {
            load();
            await Frames.Next();
        }
    }

    /// <summary>Plays a run. An exception returns to the title with an error notice.</summary>
    public static async Task Begin(CombatView view)
    {
        try
        {
            await Play(view);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            Log.Exception(error);
            ViewManager.Instance?.GoToMainView();
            ViewManager.Show<PopupNoticeNo>().SetError("PopupNotice/#UI_Error", error.Message);
        }
    }

    static async Task Play(CombatView view)
    {
        PlayerJourney.StartGame(new PlayerCostume());
        PlayerJourney.SetDifficulty(0, -1);
        PlayerJourney.StartAct(0);
        PoolManager.ResetPool([], [], clearOnly: false);
        ViewManager.Instance?.GoToCombatView();
        if (!EnemyManager.AllEnemies.Any())
        {
            ViewManager.Instance?.GoToMainView();
            ViewManager
                .Show<PopupNotice>()
                .SetTitleAndMessage(
                    "PopupNotice/#Notice_NoMonsters_Title",
                    "PopupNotice/#Notice_NoMonsters_Message"
                );
            return;
        }
        foreach (
            var (type, act, stage) in StageManager
                .GetAllJourneyStages()
                .OrderBy(static camp => camp.Group)
        )
        {
            if (PlayerJourney.Act != act)
                PlayerJourney.StartAct(act);
            var visit = StageRuntime.Init(type, act, stage, EMapTile.EMPTY);
            bool? isWon = await view.StartCombat(CombatData.Init(visit));
            if (isWon == null)
                return;
            if (isWon == false)
                break;
        }
        ViewManager.Instance?.GoToMainView();
    }
}
