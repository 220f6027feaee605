namespace Morvellan.Gallery;

/// <summary>Tutorial steps on the real screens.</summary>
public static class Tutorials
{
    public static void TutorialFirst(Headless game)
    {
        _ = new PlayedFight(game);
        ViewManager.Show<PopupFirstTutorial>();
        game.Run(13.5f);
    }

    public static void TutorialCast(Headless game) => InFight(game, "Attack");

    public static void TutorialPlan(Headless game) => InFight(game, "Plan");

    public static void TutorialBook(Headless game) => InFight(game, "Book");

    public static void TutorialRainbow(Headless game)
    {
        var fight = new PlayedFight(game, stage: 2);
        // The bag is filled when a fight starts, so the ether needs a new fight.
        Player.EtherCount = 4;
        var stage = StageRuntime.Init(EStageType.Journey, 0, 2, EMapTile.EMPTY);
        fight.View.StartCombat(CombatData.Init(stage)).Forget();
        TooltipManager.ShowsTutorials = true;
        fight.PlayUntil(() => TutorialFlow.NowPlaying != null);
        Pupil.FollowTo(game, "Tutorial/#Combat_Rainbow");
    }

    public static void TutorialBoss(Headless game) => OnMap(game, "Boss");

    public static void TutorialMist(Headless game) => OnMap(game, "Mist");

    public static void TutorialLake(Headless game) => OnMap(game, "Lake");

    public static void TutorialMove(Headless game)
    {
        var map = new PlayedMap(game, act: 0, moves: 1);
        TooltipManager.ShowsTutorials = true;
        map.View.ChooseTile(default).Forget();
        Pupil.FollowTo(game, "Tutorial/#Map_Move");
    }

    public static void TutorialElite(Headless game)
    {
        var map = new PlayedMap(game, act: 2, moves: 5);
        TooltipManager.ShowsTutorials = true;
        map.View.ShowElites(default).Forget();
        Pupil.FollowTo(game, "Tutorial/#Map_EliteReach");
    }

    public static void TutorialEliteHere(Headless game)
    {
        var map = new PlayedMap(game, act: 2, moves: 5);
        TooltipManager.ShowsTutorials = true;
        map.Data.MoveTo(map.Data.GetTiles(tile => tile.Type == EMapTile.ELITE).First());
        map.View.MoveChar(isByCanal: false, default).Forget();
        game.Run(2);
        map.View.ShowElites(default).Forget();
        Pupil.FollowTo(game, "Tutorial/#Map_EliteHere");
    }

    public static void TutorialRelic(Headless game) =>
        InPopup(
            game,
            () => ViewManager.Show<RelicSelector>().AddRelics(["GoldenBell", "IceArmor", "Lever"])
        );

    public static void TutorialEther(Headless game) =>
        InPopup(game, () => ViewManager.Show<PopupNoticeGet>().SetElement(new(EElement.Rainbow)));

    static void InFight(Headless game, string step)
    {
        var fight = new PlayedFight(game, stage: 2);
        TooltipManager.ShowsTutorials = true;
        fight.PlayUntil(() => TutorialFlow.NowPlaying != null);
        Pupil.FollowTo(game, "Tutorial/#Combat_" + step);
    }

    static void OnMap(Headless game, string step)
    {
        var map = new PlayedMap(game, act: 0, moves: 1);
        TooltipManager.ShowsTutorials = true;
        map.View.GoToAct(EActOpenType.None, default).Forget();
        Pupil.FollowTo(game, "Tutorial/#Map_" + step);
    }

    static void InPopup(Headless game, Action open)
    {
        _ = new PlayedMap(game, act: 0);
        TooltipManager.ShowsTutorials = true;
        open();
        game.Run(5);
    }
}
