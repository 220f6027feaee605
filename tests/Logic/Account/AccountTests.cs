/*
 * Plays account scenarios through the client's static state in ClientData and the managers around
 * it, and checks the results against a server reached over TestAccount's link. The constructor
 * sets the shared clock, ties ClientData.Tick to the headless game and creates the account, so a
 * test starts with a loaded user. Tests change the server's side with account.Edit, lose or refuse
 * traffic through predicates on account.Link, and move time with Pass. Many sign in again before
 * asserting, so that the values come from the server and not from what the client still held.
 */
using MorvellanServer;

namespace Morvellan.Tests;

/// <summary>The game's copy of the account, against the real server.</summary>
public sealed class AccountTests
{
    readonly Headless game = new(270, 480);
    readonly TestAccount account;

    public AccountTests()
    {
        // The clock must be set before the account is created, since season, pass and quests
        // follow from it. This day is a Monday, so Pass(6) reaches the last day of the week and
        // seven days in all cross into the next one.
        FreshStateAttribute.Time.AdjustTime(new(2026, 1, 12, 0, 0, 0, TimeSpan.Zero));
        // Lets ClientData do its periodic work whenever the game steps. Without this, running the
        // game after a clock jump would not make the client notice the new time.
        game.Stepped += ClientData.Tick;
        account = new(game);
    }

    /// <summary>
    /// Looks the list up on each use, because an answer from the server or a new sign-in can
    /// replace it. Keep a quest or its type in a local to compare across such a change.
    /// </summary>
    static List<UserQuestItemData> Quests => ClientData.globalUserData.userQuestData.dailyQuests;

    /// <summary>
    /// The key identifies the run to the server: a second call with the same key is taken as a
    /// repeat and not counted again. Separate runs within a test therefore need separate keys.
    /// </summary>
    bool EndRun(string key, int score = 1000, int difficulty = 2) =>
        account.Await(
            ClientData.EndGameProcess(key, EGameEndType.Win, score, difficulty, -1, false)
        );

    /// <summary>
    /// Takes days, not hours or weeks. The clock jumps in a single move, and only the game.Run
    /// afterwards gives the client a chance to react, so a test that wants the client to miss the
    /// change advances the clock directly.
    /// </summary>
    void Pass(double days)
    {
        FreshStateAttribute.Time.Advance(TimeSpan.FromDays(days));
        game.Run(2);
    }

    [Fact]
    public void A_new_account_is_whole_in_its_first_session()
    {
        // Other tests build on these amounts. The 150 stones and eight quests are expected again
        // after a repeated load, and the 100 keys are the base for the predicted totals of 103 and
        // 105.
        Assert.Equal(
            (100, 150, 10, 2),
            (
                ClientData.KeysTotalAmount,
                ClientData.Stones,
                ClientData.GetLongResource("bossBoxTicket"),
                ClientData.SeasonId
            )
        );
        Assert.Equal(
            (4, -1, 8),
            (ClientData.GetRuneSlotRank(0), ClientData.GetRuneSlotRank(1), Quests.Count)
        );
        Assert.True(ClientData.IsFirstUser && ClientData.IsNewUserFirstGame);
        Assert.Equal("DailyAttend", Assert.Single(ClientData.GetReceivedNoticeList()).term);
        Assert.Equal(ClientData.MyUserData.code, SaveManager.UserCode);
    }

    [Fact]
    public void Whatever_the_client_writes_is_allowed_and_found_again_after_a_sign_out()
    {
        // The pet is granted on the server first, so that the account owns it when SetPet equips
        // it below.
        account.Edit(it => it.Grant("petPopo", 1));
        var documents = ClientData.globalUserData;
        ClientData.EquipRune(0, 7, 4);
        documents.userRuneData.pageNames[0] = "Fire";
        documents.userSpellData.pages[0].spells[3] = 9;
        documents.userBanData.pages[0].relicSlots[6] = new(12, true);
        documents.userSnackData.equippedSnacks[1] = 31;
        account.Await(MorvellanFirestore.SaveUserRune(documents.userRuneData));
        account.Await(MorvellanFirestore.SaveUserSpell(documents.userSpellData));
        account.Await(MorvellanFirestore.SaveUserBan(documents.userBanData));
        account.Await(
            MorvellanFirestore.UpdateUserSnacks(
                documents.userSnackData,
                ESnackSaveType.SAVE_EQUIPPED_SNACKS
            )
        );
        account.Await(ClientData.UpdateUnlockItem("Monsters", "Nono", ("killed", true)));
        account.Await(ClientData.ResetBossBox(isGateway: true));
        ClientData.ResetRestartCounts(isGateway: true);
        ClientData.SaveTutorial("etherTutorial", true);
        ClientData.SetPet(EPet.Popo);
        ClientData.SetIsNewUser(false);
        // Play times add up: 1500 and 500 are expected as 2000 after the sign-in.
        ClientData.UpdatePlayTime(1500);
        ClientData.UpdatePlayTime(500);
        ClientData.UpdateLastLoc("1-2");
        FirebaseDatabase.SetEnemyKill([300, 400, 500, 600, 700]);
        // The quest object is kept so that its remaining count, lowered by one here, can be
        // compared with the one loaded later.
        var quest = Quests[0];
        ClientData.ClearQuest(quest.type, 1);

        // Several of the writes above are not awaited, so this also checks that a sign-out
        // straight after them loses nothing.
        ClientData.Logout();
        // Shows that the sign-out emptied the client's state. Otherwise the assertions below could
        // pass on leftovers without anything having been stored.
        Assert.Equal(
            (0, false, EPet.None),
            (ClientData.Stones, ClientData.CheckTutorial("etherTutorial"), ClientData.PetEquipped)
        );
        account.SignIn();

        // Reassigned so that the assertions read the documents loaded by the sign-in, not the ones
        // edited above.
        documents = ClientData.globalUserData;
        Assert.Equal(
            ((7, 4), "Fire"),
            (ClientData.GetEquippedRune(0), documents.userRuneData.pageNames[0])
        );
        // Only index 3 was written. The first three entries are what the page held before.
        Assert.Equal([1, 1, 5, 9], documents.userSpellData.pages[0].spells);
        Assert.Equal(
            (new(12, true), 31),
            (
                documents.userBanData.pages[0].relicSlots[6],
                documents.userSnackData.equippedSnacks[1]
            )
        );
        Assert.Equal(
            (true, EPet.Popo, false),
            (
                ClientData.CheckTutorial("etherTutorial"),
                ClientData.PetEquipped,
                ClientData.IsFirstUser
            )
        );
        Assert.Equal(
            (5, 2000, quest.remainCount),
            (
                ClientData.GetSeedResetRemain(true),
                ClientData.MyUserData.CurrentSeason!.playTime,
                Quests[0].remainCount
            )
        );
        Assert.Equal([300, 400, 500, 600, 700], ClientData.EnemyKill);
        Assert.Equal(["Nono"], account.Await(ClientData.LoadUnlock()).MonsterKilled);
    }

    /// <summary>
    /// Each text picks out a different request of the sign-in, so the load is interrupted at
    /// several stages and must leave nothing half loaded at any of them.
    /// </summary>
    [Theory]
    [InlineData("\"Login\"")]
    [InlineData("\"UserInfo\"")]
    [InlineData("Users-Quest")]
    [InlineData("GlobalVariables/Season")]
    public void A_failed_load_leaves_the_account_unloaded_and_can_be_repeated(string failing)
    {
        ClientData.Logout();
        account.Link.LosesRequest = request => request.Contains(failing);
        Assert.Throws<ServerException>(() => account.SignIn());
        Assert.Equal((false, 0), (ClientData.IsInitalized, SaveManager.UserCode));

        // Only the load is repeated here, with Init in place of a whole new sign-in, and it must
        // yield the same starting values as an undisturbed one.
        account.Link.LosesRequest = null;
        account.Await(ClientData.Init());

        Assert.Equal((150, 8, 0), (ClientData.Stones, Quests.Count, ClientData.CombatCount));
    }

    /// <summary>A broken connection also loses what is sent before the game notices.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void What_a_broken_connection_loses_is_sent_again_in_its_order(
        bool isAnswerLost,
        bool signsOut
    )
    {
        const string location = "record/lastLoc",
            email = "ann@example.com",
            password = "a long password";
        // The account needs a password because the end of the test signs in over a new connection,
        // which has to reach the same user.
        account.Await(FirebaseAuth.Link(email, password));
        // Read while signed in, since the path belongs to the current user and one case signs out
        // before the path is used.
        string user = FirebaseDatabase.GetUserPath();
        bool Breaks(string request) => request.Contains(location);
        // A lost request never takes effect on the server, while a lost answer hides one that did.
        // Resending has to end in the same stored state either way.
        account.Link.LosesRequest = isAnswerLost ? null : Breaks;
        account.Link.LosesAnswer = isAnswerLost ? Breaks : null;
        ClientData.UpdateLastLoc("1-1");
        ClientData.UpdateLastLoc("1-2");
        AchievementManager.SetAchievement(EAchievement.BossWin, 1);
        // A single step sends the writes into the broken link. The faults are lifted right after
        // it, so that what is sent again can arrive.
        game.Step();
        (account.Link.LosesRequest, account.Link.LosesAnswer) = (null, null);

        if (signsOut)
            ClientData.Logout();
        FirebaseApp.GetAppInstance().WaitForAnswers(TimeSpan.FromSeconds(30));
        // The next start of the game has forgotten what was still to be sent.
        FirebaseApp.Connect(account.Link);
        account.Await(FirebaseApp.GetAppInstance().SignInWithPassword(email, password));

        var stored = account.Await(FirebaseDatabase.GetValue(user));
        // Both writes go to the same place, so the order shows in the result: if "1-1" were sent
        // again after "1-2", it would be the value left here.
        Assert.Equal("1-2", stored[location].Text);
        Assert.Equal(1, stored[$"achieves/{(int)EAchievement.BossWin}/value"].Int);
    }

    [Fact]
    public void A_run_whose_answer_was_lost_is_counted_once()
    {
        // The server finishes the run and only its answer is dropped, so the client sees a
        // failure. The second call must succeed, yet experience and combat count may reflect one
        // run only.
        account.Link.LosesAnswer = request => request.Contains("EndGameProcess");
        Assert.Throws<ServerException>(() => EndRun("run"));
        account.Link.LosesAnswer = null;

        Assert.True(EndRun("run"));

        Assert.Equal((1500, 1), (ClientData.Exp, ClientData.CombatCount));
        Assert.True(ClientData.IsDifficultyCleared(2) && !ClientData.IsDifficultyCleared(0));
        // With difficulty 2 won, the next new one is 2 + 1 = 3.
        Assert.Equal(3, ClientData.GetNewDifficultyLevel());
    }

    [Fact]
    public void Quest_progress_survives_a_claim_and_tokens_become_levels()
    {
        // The third quest must differ from the two being claimed and need more than one step, so
        // that a single step leaves it started but unfinished.
        var (first, second, third) = (
            Quests[0].type,
            Quests[1].type,
            Quests.First(quest => quest.remainCount > 1 && Quests.IndexOf(quest) > 1)
        );
        ClientData.ClearQuest(first, 1000);
        ClientData.ClearQuest(second, 1000);
        // The claims are started but not awaited, so that the progress on the third quest falls
        // between the requests and their answers. An answer that simply replaced the quest list
        // would undo that step.
        var claims = Task.WhenAll(
            ClientData.RequestQuestReward(first),
            ClientData.RequestQuestReward(second)
        );
        ClientData.ClearQuest(third.type, 1);
        int remaining = third.remainCount;

        Assert.Equal([0, 0], account.Await(claims));
        game.Run(1);

        // Two of the eight quests were claimed, which leaves six.
        Assert.Equal(
            (6, remaining),
            (Quests.Count, Quests.Single(quest => quest.type == third.type).remainCount)
        );
        // The tokens from both rewards were turned into one level with none left over.
        Assert.Equal(
            (1, 0),
            (ClientData.globalUserData.userPlayPassData.level, ClientData.PassTokens)
        );
    }

    /// <summary>
    /// At 18:00 the game asks for new quests, and that request is the first to arrive on Monday.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("UpdateDailyInfos")]
    [InlineData("Users-Quest")]
    [MayLog("Unavailable")]
    public void Quests_finished_without_a_connection_outlast_the_turn_of_the_week(
        string breaksAgainAt
    )
    {
        // Six days lead to the last day of the week, half a day passes without a connection, three
        // quests are finished, and another half day crosses into Monday while still offline.
        Pass(6);
        account.Link.LosesRequest = _ => true;
        Pass(.5);
        var finished = FinishThree();
        game.Run(1);
        Pass(.5);

        account.Link.LosesRequest = null;
        if (breaksAgainAt != "")
        {
            // Here the first attempt to reconnect fails after the server has handled the matching
            // request, because only the answer is lost. The second attempt must cope with work
            // that is already done.
            account.Link.LosesAnswer = request => request.Contains(breaksAgainAt);
            Assert.Throws<ServerException>(account.Reconnect);
            account.Link.LosesAnswer = null;
        }
        account.Reconnect();
        game.Run(5);

        Assert.Equal(finished, Finished);
    }

    [Fact]
    public void Quests_finished_in_the_last_moment_outlast_the_turn_of_the_week()
    {
        // Stops 0.2 days, or 4.8 hours, before the week turns.
        Pass(6.8);
        var finished = FinishThree();
        // Moves the clock without running the game, so the client has not noticed the new week
        // when ChargeStones becomes its first request there.
        FreshStateAttribute.Time.Advance(TimeSpan.FromDays(.2));

        account.Await(FirebaseFunc.ChargeStones());
        game.Run(1);

        Assert.Equal(finished, Finished);
    }

    /// <summary>
    /// Sorted, so that two results can be compared even if the quests have changed places in the
    /// list.
    /// </summary>
    static List<QuestType> Finished =>
        [.. Quests.Where(quest => quest.IsCompleted).Select(quest => quest.type).Order()];

    static List<QuestType> FinishThree()
    {
        // Copied to an array first, so that the loop does not depend on the live list staying
        // unchanged while ClearQuest works on it.
        foreach (var quest in Quests.Take(3).ToArray())
            ClientData.ClearQuest(quest.type, 999);
        return Finished;
    }

    [Fact]
    public void An_open_game_follows_the_clock_into_a_new_pass_and_season()
    {
        // These tokens belong to the old pass. They must not show up in the level or tokens
        // asserted after the change.
        account.Edit(it => it.Grant("passToken", 250));
        account.Edit(it => it.Set("Passes/Premium", MorvellanCoreUtil.GetCurrentTimeKSTString()));
        EndRun("old season");
        Assert.True(ClientData.IsPlayPassPurchased(PlayPassRewardType.premium));

        // The argument counts days, so this is 168 days or 24 weeks, enough to leave both the
        // season and the pass.
        Pass(24 * 7);
        account.Edit(it => it.Grant("passToken", 30));

        Assert.Equal(
            (3, 0, 30),
            (ClientData.SeasonId, ClientData.GetPlayPassLevel(), ClientData.PassTokens)
        );
        Assert.False(
            ClientData.IsPlayPassPurchased(PlayPassRewardType.premium)
                || ClientData.IsDifficultyCleared(1)
        );
        Assert.Contains(ClientData.GetReceivedNoticeList(), present => present.term == "PassEnded");
        Assert.True(EndRun("new season"));
        // The combat count starts over, so only the new run is in it, while the season in which
        // the user began stays 2.
        Assert.Equal((1, 2), (ClientData.CombatCount, ClientData.UserStartSeason));
    }

    [Fact]
    [MayLog("Failed To Load UserData")]
    public void The_first_run_of_a_week_counts_even_while_the_turn_cannot_be_read()
    {
        int[] Scores() =>
            [
                ClientData.MyUserData.prevWeeklyScoreData.score,
                ClientData.MyUserData.currWeeklyScoreData.score,
            ];
        // The second week's score is lower on purpose. Were the 500 still measured against the old
        // week, it would not beat 900 and would vanish.
        Rank(900);
        // Refusing this request keeps the client from reading the new week, so it ranks the next
        // run while still holding last week's scores.
        account.Link.Refuses = request => request.Contains("\"UserInfo\"");
        Pass(7);
        Rank(500);
        account.Link.Refuses = null;
        // Blanks the client's copy, so that the 500 asserted below has to come from the server
        // once the game has run long enough to read it.
        ClientData.MyUserData.currWeeklyScoreData = new();
        game.Run(10, frame: .1f);

        Assert.Equal([900, 500], Scores());

        void Rank(int score) =>
            account.Await(
                ClientData.CheckHighScore(1, 2, 2, -1, score, EGameEndType.Win, updateWeekly: true)
            );
    }

    [Fact]
    public void The_game_keeps_the_calendar_of_its_host()
    {
        // In Korea a new pass has begun, in Chicago not yet.
        FreshStateAttribute.Time.SetUtcNow(FirebaseApp.Calendar.PassStart(3).AddHours(3));
        // Chicago is 15 hours behind Korea in winter. Three hours after the Korean start, 12 hours
        // therefore remain there, which is what the last assertion measures.
        ServerOptions options = new() { Clock = WallClock.Provider, Location = "us-central1" };
        using AccountServer host = new(options);
        // The new host must be connected before signing in, because the client takes its calendar
        // from the host it talks to.
        FirebaseApp.Connect(host);
        FirebaseAuth.BeginAnew();
        account.SignIn();
        account.Await(host.Edit(FirebaseDatabase.userID, it => it.Grant("passToken", 230)));
        game.Step();

        // Pass 2 is still running for this host although pass 3 has begun in Korea, and the 230
        // tokens make two levels.
        Assert.Equal((2, 2), (ClientData.GetPlayPassID(), ClientData.GetPlayPassLevel()));
        Assert.Equal(TimeSpan.FromHours(12), ClientData.NextDayUtc - WallClock.UtcNow);
    }

    [Fact]
    public void Only_what_arrives_after_the_sign_in_is_announced_as_a_gain()
    {
        // The account is filled before the sign-in under test, so that there is plenty that could
        // wrongly be announced as a gain.
        account.Edit(TestAccount.Rich);
        List<string> gains = [];
        void NoteGoods(string id, long before, long now) => gains.Add(id);
        void NoteRune(int rank, int key) => gains.Add("rune");
        void NoteSnacks(Dictionary<int, int> counts) => gains.Add("snack");
        void NotePass(string id) => gains.Add($"the {id}");
        ClientData.OnChangedGoods += NoteGoods;
        ClientData.OnChangedRune += NoteRune;
        ClientData.OnChangedSnackList += NoteSnacks;
        ClientData.OnChangedPassOwnership += NotePass;
        AccountState.Reset();

        account.SignIn();
        Assert.Empty(gains);
        // Guards the empty list above: it means something only if runes and snacks were in fact
        // loaded.
        Assert.True(ClientData.runes.Count > 0 && ClientData.snacks.Count > 0);

        account.Edit(it =>
        {
            it.Grant("bossAsh", 7);
            it.Runes.Add(RuneDef.GetKey("Rune_Attack"), 1);
            it.Snacks.Add(12, 1);
            it.Set("Passes/Etheric", "until March");
        });
        // The events are static and outlive the test, so the handlers have to be taken off again.
        ClientData.OnChangedGoods -= NoteGoods;
        ClientData.OnChangedRune -= NoteRune;
        ClientData.OnChangedSnackList -= NoteSnacks;
        ClientData.OnChangedPassOwnership -= NotePass;
        // Sorted, as the order in which the different gains are announced does not matter here.
        Assert.Equal(["bossAsh", "rune", "snack", "the ethericPass"], gains.Order());
    }

    [Fact]
    public void Pass_tokens_are_announced_whenever_they_are_read()
    {
        List<(long, long)> announced = [];
        void Note(long before, long now) => announced.Add((before, now));
        account.Edit(it => it.Grant("passToken", 30));
        ClientData.OnChangedPassTokens += Note;

        // Only the level changes. The tokens stay at 30, yet the event is expected with 30 both
        // before and after.
        account.Edit(it =>
            it.SetField("PlayPass", $"/{ClientData.GetPlayPassID()}/progress", "level", 1)
        );

        ClientData.OnChangedPassTokens -= Note;
        Assert.Equal([(30, 30)], announced);
    }

    [Fact]
    public void A_predicted_gain_is_shown_once_and_swallows_no_other_goods()
    {
        List<string> announced = [];
        void Note(string goods, long before, long now) => announced.Add($"{goods} {now - before}");
        ClientData.OnChangedGoods += Note;
        // The two predictions stand on the starting 100 keys, and the later one decides the shown
        // total while both are held. Disposing them brings back the server's figure, 100 + 3 =
        // 103.
        using (ClientData.SetKeysTotalAmountClientNotByServerValue(103))
        using (ClientData.SetKeysTotalAmountClientNotByServerValue(105))
        {
            // The ethericKey is not part of the prediction, so it must be announced, whereas the
            // three keys were already shown in advance and must stay silent.
            account.Edit(it => it.Grant("ethericKey", 3));
            account.Edit(it => it.Grant("key", 3));
            Assert.Equal(105, ClientData.KeysTotalAmountClient);
        }
        ClientData.OnChangedGoods -= Note;

        Assert.Equal(["ethericKey 3"], announced);
        Assert.Equal(103, ClientData.KeysTotalAmountClient);
    }

    [Fact]
    public void Quests_of_one_type_all_count_and_torn_lists_are_empty()
    {
        var quests = new UserQuestData(
            new(
                "Quest",
                Json.From(
                    new
                    {
                        daily = new { itemTypes = (int[])[1, 1], itemRemains = (int[])[5, 9] },
                        weekly = new { itemTypes = (int[])[1], itemRemains = (int[])[7] },
                    }
                )
            )
        );

        // Each quest of type 1 receives the full 6 steps, which are not shared out: 5 stops at 0,
        // 9 becomes 3 and the weekly 7 becomes 1.
        Assert.True(quests.Clear(UserQuestItemData.TypeOf(1), 6));
        Assert.Equal(
            [0, 3, 1],
            quests.dailyQuests.Concat(quests.weeklyQuests).Select(quest => quest.remainCount)
        );
        // Three types but only two remaining counts give an empty list, not the two quests that
        // could still be paired.
        Assert.Empty(
            new UserQuestData(
                new(
                    "Quest",
                    Json.From(
                        new
                        {
                            daily = new
                            {
                                itemTypes = (int[])[1, 2, 3],
                                itemRemains = (int[])[1, 2],
                            },
                        }
                    )
                )
            ).dailyQuests
        );
    }

    /// <summary>
    /// Each gateway level is worth 20,000, so level 6 starts at 120,000. A score of -80 counts as 0
    /// and stays on that floor, where adding it as it is would give 119,920, inside level 5.
    /// </summary>
    [Theory]
    [InlineData(-80, 120_000)]
    [InlineData(0, 120_000)]
    [InlineData(1, 120_001)]
    public void A_gateway_run_is_never_ranked_a_level_lower(int score, int ranked)
    {
        account.Await(ClientData.CheckHighScore(1, 2, 6, 6, score, EGameEndType.Withdraw, true));
        game.Step();

        Assert.Equal(ranked, ClientData.MyUserData.CurrentSeason!.scoreData.scores[6]);
        Assert.Equal(ranked, ClientData.MyUserData.currWeeklyScoreData.score);
    }

    /// <summary>
    /// Without a version, 1005 becomes 5 × 10 + 1 = 51 and 2003 becomes 3 × 10 + 2 = 32, and the
    /// six slots are padded to twelve. The second version already has the new numbers and is only
    /// padded. The third is taken as it is, even with two slots.
    /// </summary>
    [Theory]
    [InlineData(
        null,
        new[] { 1005, 2003, 0, 0, 0, 0 },
        new[] { 51, 32, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0 }
    )]
    [InlineData(
        20240218,
        new[] { 51, 32, 0, 0, 0, 0 },
        new[] { 51, 32, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0 }
    )]
    [InlineData(20240219, new[] { 51, 32 }, new[] { 51, 32 })]
    public void Rune_pages_of_older_documents_are_converted(
        int? runePageVersion,
        int[] runePage0,
        int[] slots
    ) =>
        Assert.Equal(
            slots,
            new UserRuneData(new("", Json.From(new { runePageVersion, runePage0 }))).pages[0].Runes
        );

    [Fact]
    public void Half_a_page_of_exclusions_is_an_empty_one()
    {
        // Only the spells are present. With the relics missing the whole page is dropped, so the
        // 1230 must not survive either.
        Dictionary<string, int[]> half = new() { ["banPage0-spells"] = [1230] };
        var page = new UserBanData(new("", Json.From(half))).pages[0];

        Assert.Equal(21, page.relicSlots.Count);
        Assert.All(page.spellSlots, slot => Assert.Equal(UserBanSlotData.Empty, slot.itemId));
    }

    [Fact]
    public void A_finished_run_reaches_the_boards_and_its_record_can_be_read_back()
    {
        PlayerJourney.StartGame(new());
        // The saved record takes its gateway level from the player, which is the 3 expected at the
        // end.
        Player.SetDifficulty(6, 3);
        MorvellanFirestore.SendNewGameLog();
        MorvellanFirestore.SendPlayerDiedLog();
        using var rival = TestAccount.Elsewhere(() => RawClient.LogIn(account.Server));
        // The rival's 90,000 beats the 60,000 + 17,000 = 77,000 of the run below, which puts the
        // player second.
        TestAccount.Elsewhere(() => rival.Rank(90_000, difficulty: 6));

        account.Await(
            ClientData.CheckHighScore(77, 2, 6, 3, 17_000, EGameEndType.Win, updateWeekly: true)
        );
        PlayRecordManager.SaveRecord(77, EGameEndType.Win);
        account.Await(RankManager.RequestMyRankAndRankTable(RankType.Weekly, 2, 6));

        // Nobody has a score on this board, and its count is then -1 rather than 0.
        account.Await(RankManager.RequestMyRankAndRankTable(RankType.Season_Local, 2, 3));

        Assert.Equal(-1, RankManager.GetRankTableEntityCount(RankType.Season_Local, 2, 3));
        var row = RankManager.GetRankData(RankType.Weekly, 2, 6, ClientData.MyUserData.id)!;
        Assert.Equal(
            (77_000, 2, 2),
            (row.score, row.rank, ClientData.MyUserData.currWeeklyScoreData.rank)
        );
        // The path is built from the ranking row, so this also checks that the record was stored
        // under the same user, time and nation as the row shows.
        var stored = PlayRecord.FromBytes(
            account.Await(
                FirebaseCloudStorage.LoadBytesToFile(
                    $"PlayRecords/{row.id}/{row.dateTime}.json",
                    row.nation
                )
            )
        );
        Assert.Equal(
            (3, 3),
            (stored!.gatewayLevel, Assert.Single(PlayRecordManager.LoadRecord()).gatewayLevel)
        );
    }

    /// <summary>
    /// The three values vary independently: the reward variant raises only the multiplier beyond
    /// the daily one yet keeps 10 boxes, and an unrelated product leaves 0, 0 and 10.
    /// </summary>
    [Theory]
    [InlineData("morvellan_noads_1x3x", 3, 3, 30)]
    [InlineData("morvellan_noads_3x5x_discount", 5, 5, 50)]
    [InlineData("morvellan_noads_daily", 1, 1, 50)]
    [InlineData("morvellan_noads_reward", 1, 3, 10)]
    [InlineData("morvellan_chicken", 0, 0, 10)]
    public void Variants_of_a_product_count_as_that_product(
        string bought,
        int level,
        int multiplier,
        int dailyBoxes
    )
    {
        account.Edit(it => it.Own(bought));
        Assert.Equal(
            (level, multiplier, dailyBoxes),
            (ClientData.NoAdsLevel, ClientData.BossBoxMultiplier, ClientData.MaxDailyBoxCount)
        );
    }

    [Fact]
    public void A_page_that_is_bought_does_not_undo_unsaved_edits()
    {
        // This edit is not saved yet when the server's change to the same document arrives. The
        // client must take over the new page count and keep its own rune.
        ClientData.EquipRune(0, 7, 2);
        account.Edit(it => it.SetField("Rune", "", "maxPage", 2));
        Assert.Equal(
            ((7, 2), 2),
            (ClientData.GetEquippedRune(0), ClientData.globalUserData.userRuneData.pages.Count)
        );
    }

    /// <summary>
    /// In r and e the rank precedes the key, so r3:10203 is key 10203 of rank 3. The empty part and
    /// the unknown x yield nothing, and c without a number counts as one.
    /// </summary>
    [Fact]
    public void The_prizes_of_a_rune_box_are_read_in_order() =>
        Assert.Equal(
            [new(10203, 3), new(7, 1, 10), new(runePiece: 15), new(runeFusionCoupon: 1)],
            RuneBoxReturnData.Parse("r3:10203/e1:7:10//x/p:15/c")
        );
}
