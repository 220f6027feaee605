/*
 * Builds scenes in which a real combat starts by itself once the scene runs. Start begins a run
 * and returns a ViewManager; in the first frame an AtStart component calls GoToCombatView, and the
 * combat is started from the view's ShowStarted event. Callers get the manager before any of this
 * has happened, so they postpone work that needs the running scene or the fighters. Game speed,
 * run and player are reached statically and not through the returned node.
 */
namespace Morvellan.Gallery;

/// <summary>Real fights at the start of a turn.</summary>
public static class Battle
{
    public static Node Fight() => Start(EStageType.Journey, 0, 4);

    /// <summary>A fight with more relics than fit into one row, one of them disabled.</summary>
    public static Node Relics40()
    {
        var fight = Start(EStageType.Journey, 0, 4);
        // The relics follow Start because it begins the run they belong to.
        foreach (var relic in Relic.infos.Skip(8).Take(34))
            Player.AddRelic(relic.name, -1);
        Player.DisableRelic("GlassGloves");
        var bar = ((ViewManager)fight).Views.OfType<InventoryView>().First();
        // The click waits for the first frame, since the button may not be found before the scene
        // has been created.
        bar.Add(new AtStart(() => bar.Find<RoundButton>()!.Click()));
        return fight;
    }

    public static Node Boss() => Start(EStageType.JourneyBoss, 0, 0);

    /// <summary>The introduction of the monsters before a fight.</summary>
    public static Node Opening() => Start(EStageType.Journey, 0, 4, isIntroduced: true);

    static Node Start(EStageType type, int group, int stage, bool isIntroduced = false)
    {
        EffectManager.gameSpeed = 6;
        RunBar.BeginRun();
        var view = new CombatView { showEnemyExplanation = isIntroduced };
        var manager = new ViewManager { Views = [view, new InventoryView(), new TopView()] };
        // Subscribed before the component that enters the combat view is added, so the event can't
        // be missed.
        view.ShowStarted += () =>
            view.StartCombat(CombatData.Init(StageRuntime.Init(type, group, stage, EMapTile.EMPTY)))
                .Forget();
        manager.Add(new AtStart(manager.GoToCombatView));
        return manager;
    }

    /// <summary>A worst case for effects: every character attacks and is hit at once.</summary>
    public static Node FightEffects()
    {
        var fight = Start(EStageType.Journey, 0, 4);
        // The tween changes nothing and serves as a delay: the combat that Strike looks up doesn't
        // exist yet when this method returns.
        Tween.Run(1.12f, static _ => { }).Then(Strike);
        return fight;

        static void Strike()
        {
            var (screen, player) = (ICombatScreen.Current, CharacterPlayer.Instance!);
            // Keeps only the tiles that are enemies. At least one is needed for the indexing
            // below; with exactly one, enemies[0] and enemies[^1] are the same.
            var enemies = Combat.Current!.EnemyCamp.Tiles.OfType<CharacterEnemy>().ToArray();
            Play("Damaged_Default", player, enemies);
            Play("Damaged_Fire", enemies[0], enemies[0]);
            Play("Damaged_Pierce", enemies[^1], enemies[^1]);
            Play("Shield", player, player);
            foreach (var enemy in enemies)
                Play(enemy.damageEffectName, enemy, player);

            void Play(string id, Character from, params Character[] to) =>
                screen.PlayEffect(id, from, to, new(scale: 1.3f)).AsTask().Forget();
        }
    }
}
