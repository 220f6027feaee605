using MorvellanCore;
using MorvellanEngine;
using MorvellanLogic;
using MorvellanUI;

namespace Morvellan.Gallery;

/// real fights, as they stand at the beginning of a turn
public static class Battle
{
    public static Node Fight() => Start(EStageType.Journey, 0, 4);

    public static Node Boss() => Start(EStageType.JourneyBoss, 0, 0);

    static Node Start(EStageType type, int group, int stage)
    {
        EffectManager.gameSpeed = 6;
        Player.Instance = new PlayerJourney { spells = [1, 1, 3, 5, 5, 19, 29, 51] };
        Player.Instance.randomGenerator.Reset(7, null);
        var view = new CombatView();
        var manager = new ViewManager { Views = [view] };
        view.ShowStarted += () =>
            view.StartCombat(CombatData.Init(StageRuntime.Init(type, group, stage, EMapTile.EMPTY)))
                .Forget();
        manager.Add(new Starter());
        return manager;
    }

    sealed class Starter : Component
    {
        protected override void OnStart() => ViewManager.Instance!.GoToCombatView();
    }
}
