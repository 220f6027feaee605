/*
 * Works through the account's goods in three steps, meant to run in the order Claim, Spend, Equip,
 * so that claimed goods can be spent and bought runes equipped. The steps read balances and
 * possessions from ClientData and rely on the server calls to bring it up to date: the loops in
 * Spend and OpenBoxes repeat until those values leave nothing to do. Purchases go through Buy, and
 * Require turns a refusal into an error in the log.
 */
using MorvellanServer;

namespace Morvellan.Drivers;

/// <summary>
/// Claims what waits for the signed-in account, spends what can be spent, and fills the loadout, as
/// a player does between two runs. A call that the screens would have offered must not be refused.
/// </summary>
public static class AccountKeeper
{
    /// <summary>
    /// Ranks count from 0 while product names count from 1, so rank 3 is bought as runeT4.
    /// </summary>
    const int FirstFusedRank = 2,
        EpicRank = 3,
        TokensInStock = 6,
        DearestSlot = 1500;

    /// <summary>The runes that help most to win, the best first.</summary>
    static readonly string[] usefulRunes =
    [
        "Rune_DrawTurnHalf",
        "Rune_Anger",
        "Rune_LightSourceEveryCombat",
        "Rune_RandomAttackEveryTurn",
        "Rune_Enchant",
        "Rune_RedPower",
        "Rune_Regeneration",
        "Rune_Attack",
        "Rune_BluePower",
        "Rune_ArmorEveryCombat",
        "Rune_Shield",
        "Rune_Ignite",
    ];

    /// <summary>The snacks to take along, most useful first.</summary>
    static readonly ESnack[] snacks =
    [
        ESnack.HealJelly,
        ESnack.AbsoluteBarrierCookie,
        ESnack.ShieldCookie,
        ESnack.MagicPowerCandy,
        ESnack.StrikeCandy,
        ESnack.SlashCandy,
        ESnack.ArmorCookie,
        ESnack.DrawChocoball,
        ESnack.RegenerationCandy,
        ESnack.FlameCandy,
        ESnack.MagicResistCandy,
        ESnack.WoundedCandy,
    ];

    /// <summary>Raised after a fusion, with the rank of the rune.</summary>
    public static event Action<int>? Fused;

    public static async Task Claim()
    {
        if (ClientData.GetReceivedNoticeList().Count > 0)
            Require((int)(await FirebaseDatabase.SendReceiveNotices("all")).resultCode);
        foreach (var quest in FinishedQuests(quests => quests.dailyQuests))
            Require(await ClientData.RequestQuestReward(quest));
        foreach (var quest in FinishedQuests(quests => quests.weeklyQuests))
            Require(await ClientData.RequestQuestReward(quest));
        if (ClientData.CanReceivePlayPassReward())
            Require(await ClientData.RequestPlayPassRewardAll());
        int[] levels = [.. ClientData.UnreceivedLevels(LevelUpRewardType.Base)];
        if (levels.Length > 0)
            Require(
                (int)(await FirebaseFunc.SendLevelUpReward(levels, LevelUpRewardType.Base)).Code
            );
        if (AchievementManager.CanReceive)
            Require((int)await AchievementManager.AllRewardsReceived());
        if (ClientData.DailyRemainNoAdsCount is > 0 and var amount)
            await Buy("daily_freebox_all", new { amount });
        if (
            ClientData.AchievedStarCount - ClientData.ReceivedStarCount
            >= ClientData.RequiredStarCount
        )
            Require(await ClientData.ReqeustPrologueReward());
        await OpenBoxes();
    }

    /// <summary>
    /// Buys etheric boxes, fuses, raises slots, and spends what is left on useful runes and on what
    /// the next fusion lacks.
    /// </summary>
    public static async Task Spend()
    {
        // No box is bought while some rune slot can be raised for at most 1500 etheric keys.
        while (!SavesForSlot && CanPay(Products.Get("runeBox_etheric")))
            await Buy("runeBox_etheric");
        await OpenBoxes();
        // WantedRune is asked again for each ticket, so that a rune just received gives way to one
        // still lacking.
        for (int rank = 0; rank < Kinds.Grades; rank++)
            while (ClientData.RuneTickets[rank] > 0)
                await Buy($"runeT{rank + 1}_by_runeTicket", new { runeId = WantedRune(rank) });
        // Higher ranks come first and so have first call on goods that the ranks share. Each rank
        // is repeated until Fuse finds nothing more to do.
        for (int rank = Kinds.Grades - 1; rank >= FirstFusedRank; rank--)
            while (await Fuse(rank)) { }
        while (await RaiseRuneSlot()) { }
        await OpenSnackSlots();
        while (await BuyUsefulRune()) { }
        if (ClientData.RuneFusionToken < TokensInStock && CanPay(Products.Get("fusion_seal")))
            await Buy("fusion_seal");
        await OpenExclusions("spellSlot", bans => bans.maxSpellSlot);
        await OpenExclusions("relicSlot", bans => bans.maxRelicSlot);
    }

    /// <summary>Puts the best runes and snacks into the slots, and takes a pet along.</summary>
    public static async Task Equip()
    {
        if (ClientData.PetEquipped == EPet.None && ClientData.pets.Any())
            ClientData.SetPet(ClientData.pets.First());
        var runes = ClientData.globalUserData.userRuneData;
        // The highest slots choose first. With slots of rank 4 and 2, and runes of rank 4, 3 and 2
        // in that order, the first slot takes the 4, and the second passes over the 3 and takes
        // the 2.
        var slots = Enumerable
            .Range(0, RuneSlots.Count)
            .OrderByDescending(ClientData.GetRuneSlotRank)
            .ToArray();
        // The slots are emptied before the first is filled, or runes of the old loadout would
        // count as rivals of the new ones.
        foreach (int slot in slots)
            RuneLoadout.Clear(slot);
        foreach (int slot in slots)
        foreach (var (id, rank) in OwnedRunes())
            if (
                rank <= ClientData.GetRuneSlotRank(slot)
                && !slots.Any(other => IsRival(RuneLoadout.RuneIn(other), id, rank))
            )
            {
                RuneLoadout.Equip(slot, id, rank);
                break;
            }
        await runes.Save();

        int open = SnackSlots
            .Progress(ClientData.globalUserData.userSnackData.slotChargeAmount)
            .Open;
        // Takes each snack at the highest grade held; -1 marks one that is not held and drops it.
        // The query is lazy and runs in the last loop, after the open slots were emptied.
        var equipped = (
            from snack in snacks
            let grade = Enumerable
                .Range(0, Kinds.Grades)
                .LastOrDefault(grade => ClientData.HasSnack(snack, grade), -1)
            where grade >= 0
            select (snack, grade)
        ).Take(open);
        for (int slot = 0; slot < open; slot++)
            SnackManager.EquipSnack(slot, false, ESnack.None, 0, isLobby: true);
        foreach (var (slot, (snack, grade)) in equipped.Index())
            SnackManager.EquipSnack(slot, true, snack, grade, isLobby: true);
    }

    /// <summary>
    /// A rune rivals itself, so none fills two slots. The same head option at another rank is no
    /// rival, and neither is an empty slot.
    /// </summary>
    static bool IsRival((string? Id, int Rank) held, string id, int rank) =>
        held.Id != null
        && held.Rank == rank
        && RuneDef.GetHeadOption(held.Id) == RuneDef.GetHeadOption(id);

    /// <summary>
    /// Gives an array and not a lazy query, because the caller claims between the elements and that
    /// may change the list.
    /// </summary>
    static QuestType[] FinishedQuests(Func<UserQuestData, List<UserQuestItemData>> list) =>
        [
            .. list(ClientData.globalUserData.userQuestData)
                .Where(quest => quest.IsCompleted)
                .Select(quest => quest.type),
        ];

    /// <summary>The account's runes, the best first.</summary>
    static IEnumerable<(string Id, int Rank)> OwnedRunes() =>
        from rune in ClientData.GetRuneList()
        from rank in rune.Value.Keys
        orderby RuneDef.GetLogicalRank(
            rank,
            RuneDef.GetLiveAdditionalOptionsCount(rune.Key)
        ) descending, PlaceOf(RuneDef.GetHeadOption(rune.Key)), rune.Key
        select (rune.Key, rank);

    /// <summary>The most useful kind that the account lacks at this rank.</summary>
    static int WantedRune(int rank) =>
        Kinds
            .Runes.At(rank)
            .OrderBy(key => ClientData.HasRune(RuneDef.GetId(key), rank))
            .ThenBy(key => PlaceOf(RuneDef.GetId(key)))
            .First();

    /// <summary>The rune's place among the useful ones; any other comes after them.</summary>
    static int PlaceOf(string rune) =>
        Array.IndexOf(usefulRunes, rune) is >= 0 and var place ? place : usefulRunes.Length;

    /// <summary>
    /// Buys a useful rune that the account lacks, of the highest rank that it can pay for.
    /// </summary>
    static async Task<bool> BuyUsefulRune()
    {
        // The order of the clauses is the order of preference: rank from the top, then pieces
        // before keys, then the place in usefulRunes. A rune owned at rank 4 is not offered again
        // at rank 3.
        var offers =
            from rank in Enumerable.Range(EpicRank, Kinds.Grades - EpicRank).Reverse()
            from payment in (string[])["runePiece", "key"]
            let product = Products.Get($"runeT{rank + 1}_by_{payment}")
            where CanPay(product)
            from id in usefulRunes
            where !OwnedRunes().Any(it => it.Rank >= rank && RuneDef.GetHeadOption(it.Id) == id)
            select (product, id);
        // The query stops at its first offer and is finished before the purchase changes the
        // account. Spend calls again until no offer is left.
        foreach (var (product, id) in offers.Take(1).ToArray())
        {
            await Buy(product.Name, new { runeId = RuneDef.GetKey(id) });
            return true;
        }
        return false;
    }

    /// <summary>Adds an option to the best rune of the rank that has room for one.</summary>
    static async Task<bool> Fuse(int rank)
    {
        foreach (var (id, _) in OwnedRunes().Where(rune => rune.Rank == rank))
        {
            // Options are added one by one: a rune at fusion level 1 asks for option 2, and is
            // passed over if that lies beyond the last possible one.
            int option = RuneDef.GetFusionLevel(id) + 1;
            if (option > FusionPlan.LastPossibleOption(id, rank))
                continue;
            var plan = new FusionPlan(id, rank, option) { UseCoupon = true };
            // The greatest place means the least useful rune, so that one is used up; runes off
            // the list share place 12 and go first. The result is null if no material fits.
            string? material = plan
                .Materials.Where(plan.CanFusion)
                .MaxBy(rune => PlaceOf(RuneDef.GetHeadOption(rune)));
            var product = Products.All[plan.GetProductID()];
            if (material == null || !CanPay(product))
                continue;
            await Buy(
                product.Name,
                new
                {
                    runeId = RuneDef.GetKey(id),
                    rank,
                    optionIndex = option,
                    costRuneId = RuneDef.GetKey(material),
                }
            );
            Fused?.Invoke(rank);
            return true;
        }
        return false;
    }

    /// <summary>Whether the next locked rune slot is worth more than etheric boxes.</summary>
    static bool SavesForSlot =>
        SlotOffers.Any(offer =>
            offer is { Payment: RuneSlotPayment.EthericKey, Price: <= DearestSlot }
        );

    /// <summary>Every way to raise or open a rune slot, the cheapest first.</summary>
    static IEnumerable<(int Slot, int Level, RuneSlotPayment Payment, int Price)> SlotOffers =>
        from slot in Enumerable.Range(0, RuneSlots.Count)
        let level = ClientData.GetRuneSlotRank(slot) + 1
        where level <= RuneSlots.MaxLevel
        from price in RuneSlots.Prices(
            slot,
            level,
            ClientData.GetLastClearedLevelSinceSeason2(allSeason: true)
        )
        // The ashes go into snack slots.
        where price.Key != RuneSlotPayment.BossAsh
        orderby price.Value
        select (slot, level, price.Key, price.Value);

    /// <summary>
    /// Raises one slot per call, because that changes the levels and prices that SlotOffers is
    /// built from. It takes the cheapest offer that the matching goods cover; a free one needs no
    /// balance.
    /// </summary>
    static async Task<bool> RaiseRuneSlot()
    {
        foreach (var (slot, level, payment, price) in SlotOffers.ToArray())
            if (
                payment == RuneSlotPayment.Free
                || ClientData.GetLongResource(RuneSlots.GoodsOf(payment)) >= price
            )
            {
                Require(await FirebaseFunc.UpgradeRuneSlot(slot, level, payment));
                return true;
            }
        return false;
    }

    static async Task OpenSnackSlots()
    {
        var snacks = ClientData.globalUserData.userSnackData;
        // The amount charged counts for one day from the standard time: with that at midnight, it
        // counts until just before the next midnight, and from then on as 0.
        int charged =
            snacks.lastStandardDayTime.AddDays(1) > WallClock.UtcNow
                ? snacks.dailyChargedAmount
                : 0;
        int amount = (int)
            Math.Min(ClientData.BossAshes, SnackSlots.ChargeRoom(snacks.slotChargeAmount, charged));
        // This call answers with an amount and not with a code, so the amount is turned into one
        // for Require.
        if (amount > 0)
            Require(
                (await FirebaseFunc.ChargeSnackSlot(amount)).chargedAmount > 0
                    ? ResultCode.Success
                    : ResultCode.NothingToDo,
                "a snack slot's charge"
            );
    }

    static async Task OpenExclusions(string type, Func<UserBanData, int> open)
    {
        var bans = ClientData.globalUserData.userBanData;
        // The number of open slots is also the index of the next: with two open, slot 2 is asked
        // for. The first slot with a price ends the loop.
        while (open(bans) < UserBanData.SlotCount && PriceOf(open(bans)) == 0)
            Require(await FirebaseFunc.UnlockBanSlot(type, open(bans), paidUnlock: false));

        static int PriceOf(int slot) => Exclusions.Price(slot);
    }

    /// <summary>Until none is left, because a box can hold another one.</summary>
    static async Task OpenBoxes()
    {
        while (
            BoxTable.Shipped.Keys.FirstOrDefault(box => ClientData.GetLongResource(box) > 0)
                is { } box
        )
        {
            int count = (int)Math.Min(ClientData.GetLongResource(box), RandomBoxes.MaxPerCall);
            // The text around "Box" chooses the call: a key runeBoxT4 splits into rune and T4 and
            // is bought as random_rune_T4, while a key that fits no pattern goes whole to
            // GetRandomBox.
            await (
                box.Split("Box") switch
                {
                    ["rune", ("T3" or "T4" or "T5") and var type] => Buy(
                        $"random_rune_{type}",
                        new { amount = count }
                    ),
                    ["rune", var type] => FirebaseFunc.GetRuneRandomBox(type, count),
                    ["snack", var type] => FirebaseFunc.GetSnackRandomBox(type, count),
                    _ => FirebaseFunc.GetRandomBox(count, box),
                }
            );
        }
    }

    /// <summary>
    /// Each part of the cost is compared by itself, and a product without a cost counts as payable.
    /// </summary>
    static bool CanPay(Product product) =>
        product.Cost.All(part => ClientData.GetLongResource(part.Id) >= part.Amount);

    /// <summary>
    /// Takes the product's name, but sends its Id. A null request starts as an empty object, and
    /// the name labels a refusal in the log.
    /// </summary>
    internal static async Task Buy(string product, object? request = null)
    {
        var data = Json.From(request)?.AsObject() ?? [];
        data["productIds"] = Json.From((string[])[Products.Get(product).Id]);
        Require(await FirebaseDatabase.CallForCode("PurchaseItems", data), product);
    }

    /// <summary>
    /// A refusal is logged and not thrown, so the caller goes on. Without a label, the log shows
    /// the source text of the argument passed as code.
    /// </summary>
    static void Require(
        int code,
        [System.Runtime.CompilerServices.CallerArgumentExpression(nameof(code))] string what = ""
    )
    {
        if (code != ResultCode.Success)
            Log.Error($"Refused with {code}: {what}");
    }
}
