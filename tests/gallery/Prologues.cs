/*
 * Plays the prologue: its stage list, the tabs of a stage, the results and the lessons. Every
 * scene starts in Open, which marks a number of stages as passed in a new account, sets up the
 * views and goes to the prologue view. ShowStage goes on to unfold a stage and choose a tab, and
 * Teach enters a stage with tutorials on. Open returns the account, so a scene can still edit it
 * while the view is showing.
 */
using MorvellanServer;

namespace Morvellan.Gallery;

public static class Prologues
{
    public static void PrologueNew(Headless game) => Open(game, passed: 0);

    public static void PrologueShelves(Headless game) => Open(game, passed: 10);

    /// <summary>
    /// Take stops at the end of the list, so a count above the number of stages passes them all
    /// without failing.
    /// </summary>
    public static void PrologueFinished(Headless game) => Open(game, passed: 99);

    public static void PrologueStage(Headless game) => ShowStage(game, (2, 1));

    public static void PrologueStageLong(Headless game) => ShowStage(game, (5, 4));

    public static void PrologueWithoutAdverts(Headless game)
    {
        // The edit is made with the view already open, and before the stage is unfolded.
        Open(game, passed: 0).Edit(it => it.Own("morvellan_noads_1x"));
        PrologueView.ToggleStage(Item((1, 1)));
        game.Run(1);
    }

    public static void PrologueWithoutTickets(Headless game)
    {
        Open(game, passed: 0).Edit(it => it.Pay("prologueTicket", 10));
        PrologueView.ToggleStage(Item((1, 1)));
        game.Run(1);
    }

    public static void PrologueStartPrice(Headless game)
    {
        PrologueWithoutTickets(game);
        // Relies on the stage that PrologueWithoutTickets left unfolded, which has the start
        // button.
        game.Click("Prologue/#Start");
        game.Run(1);
    }

    public static void PrologueRelics(Headless game) => ShowStage(game, (1, 8), "Relics");

    public static void PrologueHardships(Headless game) => ShowStage(game, (5, 4), "Difficulty");

    public static void PrologueOrbs(Headless game) => ShowStage(game, (1, 8), "Orbs");

    public static void PrologueMonsters(Headless game) => ShowStage(game, (4, 3), "Monsters");

    public static void PrologueWon(Headless game)
    {
        Open(game, passed: 4);
        // Shows the result popup directly with made-up results; no fight is played.
        ViewManager.Show<PopupPrologueResult>().StagePass(Item((1, 5)), [0, 2], 0, 2);
        game.Run(2);
    }

    public static void PrologueLost(Headless game)
    {
        Open(game, passed: 4);
        ViewManager.Show<PopupPrologueResult>().StageFail(Item((4, 3)));
        game.Run(1);
    }

    public static void PrologueMenu(Headless game)
    {
        Open(game, passed: 1).Edit(TestAccount.Cleared(1));
        PlayManager.GoToPrologueStage(1, 1, forceTutorial: false);
        game.Run(4, frame: .1f);
        ViewManager.Show<Menu>();
        game.Run(1);
    }

    public static void PrologueRelicLesson(Headless game) => Teach(game, 7);

    public static void PrologueBuffLesson(Headless game)
    {
        Teach(game, 4);
        // Goes on from the lesson that Teach has opened, with an upward drag of 800 in four
        // frames.
        game.Drag((540, 1450), (540, 650), frames: 4);
        game.Run(6, frame: .1f);
    }

    static void Teach(Headless game, int stage)
    {
        // Marks the stages before the lesson as passed: for stage 7, the first six items of the
        // list.
        Open(game, passed: stage - 1);
        // Has to be set before the stage is entered, which is where the lesson is asked for.
        TooltipManager.ShowsTutorials = true;
        PlayManager.GoToPrologueStage(1, stage, forceTutorial: true);
        game.Run(6, frame: .1f);
    }

    /// <summary>
    /// An id without an item gives null in spite of the "!", and fails where the item is used.
    /// </summary>
    static PrologueStageItem Item((int, int) id) => PrologueStageItem.Find(id)!;

    static void ShowStage(Headless game, (int, int) id, string tab = "Spells")
    {
        Open(game, passed: 10);
        PrologueView.ToggleStage(Item(id));
        game.Run(.5f);
        // The tab completes the button's name, as in "Prologue/#Tab_Relics", so a new tab needs a
        // button named that way. Spells is clicked too, rather than taken for granted.
        game.Click($"Prologue/#Tab_{tab}");
        game.Run(.5f);
    }

    static TestAccount Open(Headless game, int passed)
    {
        var account = new TestAccount(game, it => Pass(it, passed));
        var views = new ViewManager
        {
            Views =
            [
                new PrologueView(),
                new CombatView { showEnemyExplanation = false },
                new InventoryView(),
                new TopView(),
            ],
        };
        game.Open(views);
        // The managers are added once the game has opened the views, and before the prologue view
        // is asked for.
        views.Add(new PlayManager());
        views.Add(Stories.CreateManager());
        views.GoToPrologueView();
        game.Run(1.5f);
        return account;
    }

    static void Pass(Account account, int count)
    {
        foreach (var (i, item) in PrologueStageItem.All.Take(count).Index())
        {
            // Cycles through 3, 2 and 1 stars so that the list shows each count: items 0, 1, 2 and
            // 3 get 3, 2, 1 and 3. Dummy stages get none, yet still count as cleared.
            int starCount = item.Stage.IsDummyStage ? 0 : 3 - i % 3;
            account.Set(
                $"Prologues/{item.StageGroupId}/{item.Stage.StageId}",
                new { isCleared = true, starCount }
            );
            // True for the first group alone; later groups get an explicit false.
            account.Set($"tutorials/{item.TutorialName}", item.StageGroupId == 1);
        }
        // Stands outside the loop, so it is set even when no stage is passed.
        account.Set("tutorials/PrologueKeyReward", true);
    }
}
