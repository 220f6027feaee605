namespace MorvellanLogic;

/// <summary>Sets up a new run, with or without a screen.</summary>
public static class NewRun
{
    /// <summary>Replaces the current run. The gateway level is -1 outside the gateway.</summary>
    public static void Start(int difficulty, int gatewayLevel)
    {
        CreatePlayer(difficulty, gatewayLevel);
        Deal();
    }

    /// <summary>After this step the player may still change the options and the bans.</summary>
    public static void CreatePlayer(int difficulty, int gatewayLevel)
    {
        var costume = new PlayerCostume();
        costume.Add(ClientData.BonusHealth, ClientData.BonusPower, ClientData.BonusResist);
        PlayerJourney.StartGame(costume);
        Player.GenerateGameId();
        Player.SetSeasonId();
        Player.SetDifficulty(difficulty, gatewayLevel);
        TakeRunePage();
        TakeBanPage();
        TakeSpellPage();
    }

    /// <summary>
    /// The page may name runes that have since been dissolved or fused, or that their slot does not
    /// take. These stay behind.
    /// </summary>
    public static void TakeRunePage()
    {
        Player.ClearRunes();
        for (int slot = 0; slot < UserRunePageData.SlotCount; slot++)
        {
            var (key, rank) = ClientData.GetEquippedRune(slot);
            int owned = ClientData.runes.GetValueOrDefault(key)?.GetValueOrDefault(rank) ?? 0,
                taken = Player.Runes.Count(rune => (rune.Key, rune.Rank) == (key, rank));
            if (taken < owned && rank <= ClientData.GetRuneSlotRank(slot))
                Player.AddRune(key, rank, slot);
        }
    }

    public static void TakeBanPage()
    {
        var bans = ClientData.globalUserData.userBanData;
        var page = bans.pages[bans.currentPage];
        PlayerJourney.SetBanList(
            Banned(page.spellSlots),
            Banned(page.relicSlots),
            bans.maxSpellSlot,
            bans.maxRelicSlot
        );

        static List<int> Banned(List<UserBanSlotData> slots) =>
            [.. slots.Select(slot => slot.itemId).Where(id => id > 0)];
    }

    public static void TakeSpellPage()
    {
        PlayerJourney.SetStartSpellList([.. StartSpells.All.Where(SpellDef.Contains)]);
        Player.Instance!.spells = [.. PlayerJourney.GetStartSpellList()];
    }

    /// <summary>Clears what the account remembers of the last run of this kind.</summary>
    static async Task ResetAccountRecords()
    {
        if (!ClientData.IsInitalized)
            return;
        await ClientData.ResetBossBox(Player.IsGatewayRun);
        ClientData.ResetRestartCounts(Player.IsGatewayRun);
    }

    /// <summary>
    /// Tells the server that the fee has bought its run. Until then the next start is free, so call
    /// this only after the first save has been requested.
    /// </summary>
    static async Task UsePaidStart()
    {
        var fee = Player.IsGatewayRun
            ? ConsumeStonesType.BEGIN_NEW_GAME_GATEWAY
            : ConsumeStonesType.BEGIN_NEW_GAME;
        if (!FirebaseFunc.IsPrepaid(fee))
            return;
        ClientData.FinishSaving();
        await FirebaseFunc.UsePaidStart(fee);
    }

    /// <summary>
    /// Deals the run and saves it into its slot. The slot is taken only once the run stands, so a
    /// failed start loses no saved run. The last argument repeats a server call until it is answered.
    /// </summary>
    public static async Task Begin(
        SaveSlot slot,
        bool isFirst,
        Func<Func<Task>, Task> untilAnswered
    )
    {
        Deal();
        await untilAnswered(ResetAccountRecords);
        slot.NewSave(isFirst);
        await untilAnswered(SnackManager.ResetEquippedSnacksInGame);
        SaveSlot.SaveCurrent();
        FirebaseDatabase.Send(UsePaidStart);
        StoredOptions.UseDraw();
        MorvellanFirestore.SendNewGameLog();
        Analytics.LogEvent("c_BeginNewGame", ("Difficulty", Player.GetDifficulty()));
    }

    /// <summary>Fills the pools and the decks of camps and events.</summary>
    public static void Deal()
    {
        PoolManager.ResetPool(
            [.. PlayerJourney.GetBanSpellList()],
            [.. PlayerJourney.GetBanRelicList()],
            clearOnly: false
        );
        foreach (int key in PlayerJourney.GetStartSpellList().Skip(StartSpells.Fixed.Count))
            RemoveFromPool(SpellManager.GetInfo(key));
        CampData.Init();
        SpecialEventManager.Init();
    }

    /// <summary>Replaces the current run with the player that a prologue stage describes.</summary>
    public static void StartPrologue(Stage stage)
    {
        Player.Clear();
        Player.Instance = new()
        {
            health = stage.PlayerHP[0],
            healthMax = stage.PlayerHP[1],
            etherCount = stage.NumOfEther,
            spells = [.. stage.SpellIds.Select(SpellDef.GetKey)],
            relics =
            [
                .. stage.RelicIds.Select(relic =>
                    (RelicDef.RequireKey(relic), RelicManager.GetInfo(relic).initValue)
                ),
            ],
        };
        if (stage.Seed > 0)
            Player.Instance.randomGenerator.Reset(stage.Seed, stage.OverrideRnds);
        Player.SetDifficulty(-1, -1);
        foreach (int id in stage.DifficultyOptionIds)
            Player.AddOption(DifficultyDef.keys[id]);
        PoolManager.ResetPool([], [], clearOnly: true);
        Player.Instance.InvokeAll();
    }

    static void RemoveFromPool(SSpellInfo spell)
    {
        if (spell.reference is { } plain)
            PoolManager.RemoveSpell(plain);
        PoolManager.RemoveSpell(spell.name);
    }
}
