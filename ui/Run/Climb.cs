using MorvellanCore;
using MorvellanEngine;
using MorvellanLogic;

namespace MorvellanUI;

/// A run through the camps of the first act, one after the other, until a fight is lost or none is left.
public static class Climb
{
    public static async Task Begin(CombatView view)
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
