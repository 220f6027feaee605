using MorvellanCore;
using MorvellanEngine;
using MorvellanEngine.Paper;
using MorvellanLogic;
using MorvellanUI;

namespace Morvellan.Gallery;

/// real fights, as they stand at the beginning of a turn
public static class Battle
{
    public static Node Fight() => Start(EStageType.Journey, 0, 4);

    /// with more relics than fit into a row, and one of them disabled
    public static Node Relics40()
    {
        var fight = Start(EStageType.Journey, 0, 4);
        foreach (var relic in Relic.infos.Skip(8).Take(34))
            Player.AddRelic(relic.name, -1);
        Player.DisableRelic("GlassGloves");
        ((ViewManager)fight).Views.OfType<InventoryView>().First().Add(new Opened());
        return fight;
    }

    public static Node Boss() => Start(EStageType.JourneyBoss, 0, 0);

    static Node Start(EStageType type, int group, int stage)
    {
        EffectManager.gameSpeed = 6;
        Player.Instance = new PlayerJourney
        {
            spells = [1, 1, 3, 5, 5, 19, 29, 51],
            snacks = [60, 71, 0, -1, -1, -1],
            runes = [(1, 2), (2, 1), (7, 3)],
            relics = [(1, 0), (20, 2), (66, 0), (68, 0), (79, 0), (85, 4), (30, 0), (90, 7)],
        };
        Player.Instance.randomGenerator.Reset(7, null);
        PlayerJourney.StartAct(0);
        var view = new CombatView();
        var manager = new ViewManager { Views = [view, new InventoryView(), new TopView()] };
        view.ShowStarted += () =>
            view.StartCombat(CombatData.Init(StageRuntime.Init(type, group, stage, EMapTile.EMPTY)))
                .Forget();
        manager.Add(new Starter());
        return manager;
    }

    sealed class Opened : Component
    {
        protected override void OnStart() => Owner.Find<RoundButton>()!.Click();
    }

    sealed class Starter : Component
    {
        protected override void OnStart() => ViewManager.Instance!.GoToCombatView();
    }
}
