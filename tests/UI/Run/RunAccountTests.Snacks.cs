using MorvellanServer;

namespace Morvellan.Tests;

/// <summary>Snacks and boss boxes.</summary>
partial class RunAccountTests
{
    const int Heal = 12,
        Jump = 60,
        Cookie = 150;

    /// <summary>
    /// Three slots are open. The second snack is not owned, and the last slot is locked.
    /// </summary>
    void PackSnacks()
    {
        account.Edit(server =>
        {
            server.SetField("Snack", "", "slotChargeAmount", 150);
            Array.ForEach([Heal, Jump, Cookie], id => server.Snacks.Add(id));
        });
        foreach (var (slot, id) in ((int[])[Heal, 110, Jump, Cookie]).Index())
            SnackManager.EquipSnack(slot, true, (ESnack)(id / 10), id % 10, isLobby: true);
        game.Run(.5f);
    }

    void Eat(ESnack snack)
    {
        game.Click(Playing.OnScreen<UseSnackSlot>().Single(slot => slot.snackType == snack));
        game.Click("Snack_UI/#Use");
        game.Run(2);
    }

    static int[] OwnedSnacks =>
        [.. ClientData.snacks.SelectMany(held => Enumerable.Repeat(held.Key, held.Value)).Order()];

    [Theory]
    [MemberData(nameof(Troubles))]
    [MayLog("Unavailable")]
    public void Snacks_are_taken_once_and_what_is_left_comes_back_once(Trouble trouble)
    {
        PackSnacks();
        Suffer(
            trouble,
            "UpdateOwnedSnack",
            static () => PlayManager.ResetAndEnterGame(1, -1, isFirst: true)
        );
        PlayToTurn();
        Assert.Equal([Heal, 0, Jump, -1, -1, -1], PlayerJourney.EquipSnacks);
        Assert.Equal([Cookie], OwnedSnacks);

        CharacterPlayer.Instance!.Health = 20;
        Eat(ESnack.HealJelly);
        Assert.Equal((35, 1), (Player.Health, CombatData.RoundCounter));
        Assert.False(SnackManager.CanUse(ESnack.JumpingMarshmallow));

        var hasStruck = Prepare(trouble, "ReturnSnack");
        GameOverView.GotoGameOver(EGameEndType.Withdraw);
        player.PlayUntil(hasStruck);
        if (trouble == Trouble.Killed)
        {
            Kill();
            player.PlayUntil(() => PlayManager.IsInGame);
        }
        player.PlayToLobby();
        Assert.Equal([Heal - 1, Jump, Cookie], OwnedSnacks);
    }

    [Fact]
    public void A_new_run_is_prepared_with_the_snacks_of_the_one_that_it_replaces()
    {
        account.SignIn(TestAccount.Cleared(1));
        PackSnacks();
        PlayManager.ResetAndEnterGame(1, -1, isFirst: false);
        PlayToTurn();
        PlayManager.ExitGame(goToLobby: true);
        game.Run(2);
        Assert.Equal(ESnack.None, SnackManager.GetPackedSnack(0).Type);
        PlayManager.ResetAndEnterGame(1, -1, isFirst: false);
        game.RunUntil(PlayedRun.Shows<PopupDifficulty>);
        game.Click("PopupDifficulty/#Next");
        game.Run(1);
        Assert.Equal([ESnack.HealJelly, ESnack.JumpingMarshmallow], Packed());
        ViewManager.Show<PopupChangeSnack>();
        game.Run(1);
        Assert.Equal([ESnack.HealJelly, ESnack.JumpingMarshmallow], Packed());
        game.Press(Key.Escape);
        game.Run(1);

        game.Click("Icon/hamburger-menu");
        game.Click("PopupMenu/#PopupMenu_Withdraw");
        game.RunUntil(() => !PlayManager.IsInGame);
        Assert.True(SaveSlot.Current!.CanContinue());

        static IEnumerable<ESnack> Packed() =>
            PlayedRun
                .Popup!.All<SnackSlot>()
                .Where(slot => !slot.IsEmpty)
                .Select(slot => slot.SnackIdAndGrade.Type);
    }

    [Fact]
    public void A_snacks_open_tooltip_offers_it_when_the_players_turn_begins()
    {
        PackSnacks();
        PlayManager.ResetAndEnterGame(1, -1, isFirst: true);
        player.PlayUntil(() => Playing.OnScreen<Label>().Any(it => it.Name == "CombatStartGuide"));
        game.Run(2, frame: .1f);
        game.Click(CombatView.Instance!);

        Playing.OnScreen<UseSnackSlot>().First().ShowTooltip();
        var tip = Playing.OnScreen<UseSnackTooltip>().Single();
        Assert.Null(tip.Find<PaperButton>());
        game.RunUntil(() => SnackManager.CanUse(ESnack.HealJelly));
        game.Step();
        Assert.NotNull(tip.Find<PaperButton>());
    }

    [Fact]
    public void A_run_that_asks_again_for_its_snacks_gets_the_same_though_the_lobby_has_changed()
    {
        PackSnacks();
        PlayManager.ResetAndEnterGame(1, -1, isFirst: false);
        PlayToTurn();
        SnackManager.PackSnack(0, (ESnack)(Cookie / 10), Cookie % 10);
        Player.SetFlag("SnacksDue", 1);

        account.Await(SnackManager.ResetEquippedSnacksInGame());

        Assert.Equal([Heal, 0, Jump, -1, -1, -1], PlayerJourney.EquipSnacks);
        Assert.Equal([Cookie], OwnedSnacks);
    }

    [Fact]
    public void The_server_takes_back_only_what_it_has_lent()
    {
        PackSnacks();
        account.Await(FirebaseFunc.UpdateOwnedSnack("run", new() { [Heal] = -1, [Jump] = -1 }));
        Assert.Empty(account.Await(FirebaseFunc.ReturnSnack("run", [Heal])));
        account.Await(ClientData.EndGameProcess("run", EGameEndType.Defeat, 0, 1, -1, true));

        Assert.Equal(
            [Heal - 2],
            account.Await(FirebaseFunc.ReturnSnack("run", [Jump + 1, Heal - 2, Heal, Cookie, 0]))
        );
        Assert.Equal([Heal - 2], account.Await(FirebaseFunc.ReturnSnack("run", [Jump])));
        Assert.Equal([Heal - 2, Cookie], OwnedSnacks);
    }

    void OfferBossBox()
    {
        player.PlayToMap();
        PlayerJourney.Gain(new() { BossBox = 1 });
        player.PlayUntil(PlayedRun.Shows<PopupNotice>);
        game.Click("Common/#Close");
        game.RunUntil(() => Playing.Says("Each boss leaves one box"));
        Assert.False(ClientData.CheckTutorial("bossbox"));
        TooltipManager.ClearTooltips();
        game.RunUntil(() => ClientData.CheckTutorial("bossbox"));
    }

    static long Wealth =>
        ((string[])[Goods.Key, Goods.Stone, "expBoosterTicket"]).Sum(ClientData.GetLongResource);

    [Theory]
    [MemberData(nameof(Troubles))]
    [MayLog("Unavailable")]
    public void A_boss_box_takes_one_ticket_and_pays_once(Trouble trouble)
    {
        player.PlayToMap();
        long before = Wealth;
        var hasStruck = Prepare(trouble, "GetRandomBossBox");

        PlayerJourney.Gain(new() { BossBox = 1 });
        player.PlayUntil(hasStruck);
        if (trouble == Trouble.Killed)
        {
            Kill();
            player.PlayToMap();
        }
        player.PlayUntil(() => PlayedRun.Popup == null);
        var repeated = account.Await(BossBox.Open(paysTicket: true))!;

        Assert.Equal([repeated.Index], BossBox.Won);
        Assert.Equal(((int[])[2, 2, 1, 5])[repeated.Index], Wealth - before);
        Assert.Equal(9, ClientData.GetLongResource("bossBoxTicket"));
        Assert.False(TopView.Instance!.HoldsStones);
    }

    [Fact, MayLog("which refuses it")]
    public void A_refused_boss_box_stops_its_strip_and_says_so()
    {
        OfferBossBox();
        account.Edit(server => server.Pay("bossBoxTicket", 9));
        account.Link.Requested += SpendLastTicket;
        player.PlayUntil(PlayedRun.Shows<PopupNotice>);
        Assert.True(BossBox.CanAcquire);

        // The advert takes the place of the ticket.
        account.Link.Requested -= SpendLastTicket;
        player.PlayUntil(() => !BossBox.CanAcquire);

        void SpendLastTicket(string request)
        {
            if (request.Contains("\"GetRandomBossBox\""))
                _ = account.Server.Edit(
                    FirebaseDatabase.userID,
                    server => server.Pay("bossBoxTicket", 1)
                );
        }
    }

    [Theory]
    [InlineData(4, -1, 1, 40)]
    [InlineData(6, 10, 2, 105)]
    [InlineData(0, -1, 0, 3)]
    public void The_grand_prize_grows_with_difficulty_and_step(
        int difficulty,
        int gatewayLevel,
        int step,
        int keys
    ) =>
        Assert.Equal(
            keys,
            BossBoxTable.Shipped.Amount(
                BossBoxTable.Shipped.Prizes[3],
                step,
                difficulty,
                gatewayLevel
            )
        );
}
