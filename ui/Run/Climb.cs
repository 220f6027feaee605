using MorvellanCore;
using MorvellanEngine;
using MorvellanLogic;

namespace MorvellanUI;

/// A run through the camps of the first act, one after the other, until a fight is lost or none is left.
public static class Climb
{
    /// What goes wrong ends the run with a message, not with a fight that stands still.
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
            (ViewManager.Instance?.ShowPopup("NoticeNo", forceToMake: true) as PopupNoticeNo)?.SetError(
                "PopupNotice/#UI_Error",
                error.Message
            );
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
            (ViewManager.Instance?.ShowPopup("PopupNotice") as PopupNotice)?.SetTitleAndMessage(
                "PopupNotice/#Notice_NoMonsters_Title",
                "PopupNotice/#Notice_NoMonsters_Message"
            );
            return;
        }
        foreach (var (type, group, stage) in StageManager.GetAllJourneyStages())
        {
            var visit = StageRuntime.Init(type, group, stage, EMapTile.EMPTY);
            bool? isWon = await view.StartCombat(CombatData.Init(visit));
            if (isWon == null)
                return;
            ViewManager.Instance?.ShowPopup(isWon.Value ? "CombatEnd" : "CombatEndDefeat", onTopLayer: true);
            await Frames.Seconds(1.4f);
            if (!isWon.Value)
                break;
        }
        ViewManager.Instance?.GoToMainView();
    }
}
