using System.Text;
using MorvellanServer;

namespace Morvellan.Drivers;

/// <summary>A signed-in guest on a real server in memory, which answers within a frame.</summary>
public sealed class TestAccount
{
    readonly Headless game;

    /// <summary>Signing in drops the current run, so start a run afterwards.</summary>
    public TestAccount(
        Headless game,
        Action<Account>? prepare = null,
        string? operatorFile = null,
        int seed = 1
    )
    {
        this.game = game;
        Current = this;
        ServerOptions options = new()
        {
            Clock = WallClock.Provider,
            Random = new(seed),
            Failed = Log.Exception,
        };
        Server = new(options with { OperatorFile = operatorFile ?? options.OperatorFile });
        FirebaseApp.Connect(Link = new(Server));
        CallGuard.Follow(game);
        FirebaseAuth.BeginAnew();
        SignIn(prepare);
    }

    /// <summary>The account that was made last.</summary>
    public static TestAccount? Current { get; private set; }

    public AccountServer Server { get; }

    /// <summary>Lets a test break the connection.</summary>
    public FaultyLink Link { get; }

    /// <summary>Writes an operator's file into the user's folder, and returns its path.</summary>
    public static string WriteOperatorFile(string json)
    {
        const string name = "operator.json";
        UserFolder.Write(name, Encoding.UTF8.GetBytes(json));
        return Path.Combine(UserFolder.Path, name);
    }

    /// <summary>Everything is open, and there is plenty of all that can be spent.</summary>
    public static void Rich(Account account)
    {
        foreach (
            string goods in Goods.Ids.Where(id =>
                !id.Contains("Pass") && !Goods.PathOf(id)!.StartsWith("AutoConsume")
            )
        )
            account.Grant(goods, Goods.PetOf(goods) != null ? 1 : 25_000);
        account.Set("exp", MorvellanGameUtil.LevelToExp(42) + 2000);
        account.SetField("Ban", "", "maxSpellSlot", 20);
        account.SetField("Ban", "", "maxRelicSlot", 20);
        Cleared(150)(account);
        GiveRunesAndSnacks(account);
    }

    /// <summary>
    /// Most kinds in most grades, some fused runes, and most slots. None is equipped.
    /// </summary>
    static void GiveRunesAndSnacks(Account account)
    {
        for (int grade = 0; grade < Kinds.Grades; grade++)
        {
            foreach (int rune in Kinds.Runes.At(grade).Where(rune => (rune + grade) % 4 > 0))
                account.Runes.Add(rune, grade);
            foreach (int snack in Kinds.Snacks.At(grade).Where(snack => (snack + grade) % 3 > 0))
                account.Snacks.Add(SnackHoldings.IdOf(snack, grade), 12 / (grade + 1));
        }
        account.Runes.Add(RuneDef.GetKey("Rune_Attack"), 2);
        account.Runes.Add(RuneDef.GetKey("Rune_Attack|Rune_Draw"), 2);
        account.Runes.Add(RuneDef.GetKey("Rune_Attack|Rune_HP|Rune_Golden|Rune_Resist"), 4);
        foreach (var (slot, level) in ((int[])[4, 4, 3, 2, 2, 2, 1, 1, 0]).Index())
            account.Set($"RuneSlots/{slot}/level", level);
        account.SetField("Snack", "", "slotChargeAmount", 1500);
    }

    /// <summary>A player who has won up to a difficulty, or 100 plus a gateway level.</summary>
    public static Action<Account> Cleared(int level) =>
        account =>
        {
            account.Set("isNewUser", false);
            string season = $"/{FirebaseApp.Calendar.Season(WallClock.UtcNow)}";
            account.SetField("Season", season + "/PlayData", "winCount", 60);
            account.SetField("Season", season + "/ClearData", "isClearedEasyMode", true);
            account.SetField("Season", season + "/ClearData", "highestClearedDifficulty", level);
        };

    /// <summary>Replaces the daily quests, each given with what remains of it.</summary>
    public static void SetQuests(
        Account account,
        int doneThisWeek,
        int milestonesTaken,
        params (QuestType Type, int Remaining)[] daily
    )
    {
        Set("daily", daily);
        Set(
            "weekly",
            [
                .. from goal in UserQuestItemData.QuestInfo
                where goal.Key >= QuestType.ClearQuests10 + milestonesTaken
                select (goal.Key, Math.Max(0, goal.Value - doneThisWeek)),
            ]
        );

        void Set(string list, (QuestType Type, int Remaining)[] quests) =>
            account.SetField(
                "Quest",
                "",
                list,
                new
                {
                    itemTypes = quests.Select(quest => UserQuestItemData.GetTypeAsInt(quest.Type)),
                    itemRemains = quests.Select(quest => quest.Remaining),
                }
            );
    }

    /// <summary>The account is old enough to have the log-in calendar.</summary>
    public static void Early(Account account) =>
        account.Set("CreatedAccountDate", "2024-01-15 12:00:00.000 KST");

    /// <summary>Signs the device's guest in, as after a restart of the game.</summary>
    public void SignIn(Action<Account>? prepare = null)
    {
        Await(FirebaseAuth.Login(FirebaseAuth.ELoginType.Anonymous));
        if (prepare != null)
        {
            Await(FirebaseDatabase.SendLogin());
            Edit(prepare);
        }
        Await(ClientData.Init());
        UserNoticeCheckSaveClass.Load();
        UnlockManager.Init(Await(ClientData.LoadUnlock()));
    }

    /// <summary>Opens the lobby under the top bar, on a page and one of its inner tabs.</summary>
    public LobbyView OpenLobby(ELobbyPage page = ELobbyPage.Play, int tab = 0)
    {
        var lobby = new LobbyView { lobbyNotice = { isDailyNotified = true } };
        var views = new ViewManager { Views = [lobby, new TopView()] };
        game.Open(views, new Node { Components = [new TempLocParamsManager()] });
        views.GoToLobbyView();
        lobby.GoToPage(page, instant: true);
        lobby.Find<TabbedPage>()?.CurrentTab = tab;
        lobby.Find<LobbyLibrary>()?.OnClickToggle(tab);
        game.Run(1, frame: .1f);
        return lobby;
    }

    /// <summary>
    /// Skips through the boxes that open by themselves, and the notices before them.
    /// </summary>
    public void CloseBoxes()
    {
        var views = ViewManager.Instance!;
        int quietFrames = 0;
        game.RunUntil(
            () => (quietFrames = views.IsPopupQueueEmpty ? quietFrames + 1 : 0) > 2,
            seconds: 30,
            step: () =>
            {
                if (!views.IsPopupQueueEmpty && !Playing.IsInTransition)
                    game.Press(Key.Escape);
            }
        );
    }

    /// <summary>
    /// Lets the game find a lost connection again now. By itself it would try so after two real
    /// seconds.
    /// </summary>
    public void Reconnect()
    {
        Await(FirebaseDatabase.GetValue(FirebaseDatabase.GetUserPath()));
        game.Step();
    }

    /// <summary>Changes the account on the server, and lets the game hear of it.</summary>
    public void Edit(Action<Account> edit)
    {
        Server.Edit(FirebaseDatabase.userID, edit).GetAwaiter().GetResult();
        game.Step();
    }

    /// <summary>
    /// Lets another player, such as a <see cref="RawClient"/>, act outside the game's loop.
    /// </summary>
    public static T Elsewhere<T>(Func<Task<T>> act) => Task.Run(act).GetAwaiter().GetResult();

    // The server answers within a frame, but a task may also write to the disk.
    public void Await(Task task) => game.WaitInRealTime(task);

    public T Await<T>(Task<T> task) => game.WaitInRealTime(task);
}
