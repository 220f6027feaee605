using MorvellanServer;

namespace Morvellan.Gallery;

public static class Library
{
    public static void LibrarySpells(Headless game) => Open(game, ELibraryTab.Spells);

    public static void LibraryRelics(Headless game) => Open(game, ELibraryTab.Relics, scroll: .3f);

    public static void LibraryUnseen(Headless game)
    {
        Open(game, ELibraryTab.Spells);
        Playing
            .OnScreen<FilterChoice>()
            .Single(it => it.Options[0].Term == "Library/#AllStates")
            .Value = 2;
        game.Run(.2f);
    }

    public static void LibraryLocked(Headless game) => Open(game, ELibraryTab.Relics, scroll: 1);

    public static void LibraryBuffs(Headless game) => Open(game, ELibraryTab.Buffs);

    public static void LibraryEvents(Headless game) => Open(game, ELibraryTab.Events);

    public static void LibraryMonsters(Headless game) =>
        Open(game, ELibraryTab.Monsters, scroll: .1f);

    public static void LibraryNoMatch(Headless game)
    {
        Open(game, ELibraryTab.Relics);
        Playing.OnScreen<SearchField>().Single().Text = "no such relic";
        game.Run(.2f);
    }

    public static void LibraryStories(Headless game) =>
        Open(game, ELibraryTab.Stories, scroll: .5f);

    public static void LibraryHistory(Headless game) => Open(game, ELibraryTab.History);

    public static void LibraryHistoryNew(Headless game) =>
        new TestAccount(game).OpenLobby(ELobbyPage.Library, (int)ELibraryTab.History);

    public static void RecordDetail(Headless game) => OpenRecord(game, 0);

    public static void RecordDetailEnd(Headless game) => OpenRecord(game, .68f);

    public static void FeatsNew(Headless game) => OpenFeats(game, null);

    public static void FeatsNoneReached(Headless game)
    {
        FeatsNew(game);
        Playing.OnScreen<FilterChoice>().First().Value = 2;
        game.Run(.2f);
    }

    public static void Feats(Headless game) => OpenFeats(game, SampleProgress.FillAchievements);

    public static void FeatsAllTaken(Headless game) =>
        OpenFeats(
            game,
            static account =>
            {
                foreach (var (feat, row) in AchievementManager.achievements)
                foreach (var (tier, reached) in row.values.Index())
                {
                    account.Set($"achieves/{(int)feat}/value", reached.Threshold);
                    account.Set($"achieves/{(int)feat}/cleared/{tier}/received", true);
                }
            }
        );

    /// <summary>A player who has opened the first books and met some of what is in them.</summary>
    static void Open(Headless game, ELibraryTab tab, float scroll = 0)
    {
        var player = new TestAccount(game, TestAccount.Cleared(3));
        UnlockManager.UnlockDebug(UnlockManager.DefeatCountInChallengeAfterFirstBoss, 3);
        UnlockManager.UnlockDebug(UnlockManager.WinDifficulty, 1);
        UnlockManager.UnlockDebug(UnlockManager.WinDifficulty, 3);
        foreach (string monster in EnemyManager.AllEnemies.Where((_, i) => i % 4 != 0))
            UnlockManager.MeetMonster(monster);
        if (tab == ELibraryTab.History)
            SampleRecords.StoreHistory(12);
        var lobby = player.OpenLobby(ELobbyPage.Library);
        game.Open(new Node { Components = [Stories.CreateManager()] });
        lobby.lobbyLibrary.OnClickToggle((int)tab);
        Scroll(game, lobby.lobbyLibrary, scroll);
    }

    static void OpenRecord(Headless game, float scroll)
    {
        new TestAccount(game).OpenLobby();
        var detail = ViewManager.Show<PopupLibraryRecordDetail>();
        SampleContent.Give(detail);
        Scroll(game, detail, scroll);
    }

    static void OpenFeats(Headless game, Action<Account>? prepare)
    {
        new TestAccount(game, prepare).OpenLobby();
        ViewManager.Show<AchievementPanel>();
        game.Run(1, frame: .1f);
    }

    static void Scroll(Headless game, Node screen, float share)
    {
        game.Step();
        var list = screen.Find<ScrollArea>()!;
        list.ScrollTo((list.ContentSize - list.ViewportSize) * share);
        game.Run(1, frame: .1f);
    }
}
