/*
 * Leads each map event to its visit; battles, elites and bosses go on to Fight. Lake, merchant and
 * treasure share a pattern: the arrival applies fees and gains, stores a record in Curr and saves,
 * then the screen runs, and the record is cleared. A visit resumed with its record therefore does
 * not pay or gain twice. Gains only queue notices, which appear when Announce or WaitForNotices is
 * called. A treasure can turn into an ambush, which prepares a combat and adds a BATTLE event for
 * it.
 */
using static MorvellanLogic.EOption;
using static MorvellanLogic.ESpellSelectFilter;
using static MorvellanLogic.RelicId;
using static MorvellanLogic.RuneId;

namespace MorvellanLogic;

/// <summary>The events without a fight. A visit that has a record skips its arrival.</summary>
partial class TileLoop
{
    /// <summary>
    /// The card needs more than this: exactly 500 paid gold is not enough.
    /// </summary>
    const int GoldForVip = 500;

    Task Visit(EMapEvent mapEvent) =>
        mapEvent switch
        {
            EMapEvent.SPECIAL => VisitSpecialEvent(),
            EMapEvent.LAKE => VisitLake(),
            EMapEvent.SHOP => VisitMerchant(),
            EMapEvent.TREASURE => VisitTreasure(),
            EMapEvent.CANAL => VisitCanal(),
            EMapEvent.BATTLE or EMapEvent.ELITE or EMapEvent.BOSS => Fight(mapEvent),
            _ => Task.CompletedTask,
        };

    async Task VisitSpecialEvent()
    {
        if (!SpecialEventManager.HasCurrentEvent)
        {
            // The three levels must be consecutive in EOption. Their penalties are 1, 2 and 3
            // health.
            for (int level = 0; level < 3; level++)
                Penalize(EventDamge_Lv1 + level, new() { Health = level + 1 });
            await Announce(EMapEvent.SPECIAL);
            if (Curr.GetCurrentTile().Type == EMapTile.FIELD)
                Player.AddFlag("Count_EventAtField", 1);
            CountVisit(EAchievement.VisitEvent, QuestType.EventOccurred);
            // The penalties may have killed the player, and then no event must begin.
            if (Player.IsDead())
                return;
            SpecialEventManager.BeginEvent();
        }
        await Wait(Screen.PlayEvent());
    }

    async Task VisitLake()
    {
        if (Curr.CurrentLake == null)
        {
            // The gains come before Announce, which shows their notices ahead of the banner.
            HealByRune(Rune_HealByOasis);
            if (Hook(FrogDoll) is { } frog)
                Gain(
                    frog,
                    new() { Health = frog.Func("Health"), HealthMax = frog.Func("MaxHealth") }
                );
            if (Hook(TreasureMap) is { } chart)
                Gain(chart, new() { HealthMax = chart.Func("HealMax") });
            await Announce(EMapEvent.LAKE);
            Player.AddFlag("Lake", 1);
            CountVisit(EAchievement.VisitLake, QuestType.VisitLakeTile);
            // Set just before the save, so that the record and the effects of the arrival are
            // stored together.
            Curr.CurrentLake = new();
            SaveSlot.SaveCurrent();
        }
        await WaitOnMap(Screen.VisitLake(Curr.CurrentLake));
        // Without this the next lake would be taken for a resumed visit and skip its arrival.
        Curr.CurrentLake = null;
    }

    async Task VisitMerchant()
    {
        if (Curr.CurrentMerchant == null)
        {
            Curr.CurrentMerchant = new();
            Curr.CurrentMerchant.Init(CanDecompose: true);
            HealByRune(Rune_HealByMerchant);
            // This gold arrives before the admission is worked out, so the fee is also taken from
            // it.
            if (Hook(TreasureMap) is { } chart)
                Gain(chart, new() { Gold = chart.Func("Gold") });
            await Announce(EMapEvent.SHOP);
            PayAdmission(.1f, .5f);
            Player.AddFlag("Merchant", 1);
            CountVisit(EAchievement.VisitShop, QuestType.VisitMerchant);
            SaveSlot.SaveCurrent();
            // The fee was charged after the banner, so its notices need a wait of their own.
            await WaitForNotices();
        }
        await WaitOnMap(Screen.VisitMerchant(Curr.CurrentMerchant));
        // Checked after shopping, so that gold spent on this visit counts. Owning the card
        // prevents a second one.
        if (Player.GetFlagValue("PaidGold") > GoldForVip && !Player.HasRelic(VIPMembershipCard))
        {
            notices.AddRange(PlayerJourney.Gain(new() { Relics = [VIPMembershipCard] }));
            PlayerJourney.AchieveScore(EScore.ShopUsedGoldOver500, 1);
        }
        Curr.CurrentMerchant = null;
    }

    async Task VisitTreasure()
    {
        if (Curr.CurrentTresure == null)
        {
            // The fee comes first here, so the gold of the detector below is not part of its base.
            PayAdmission(.05f, .25f);
            HealByRune(Rune_HealByRelicBox);
            if (Hook(GoldDetector, relic => relic.value < relic.Func("MaxCount")) is { } detector)
            {
                Player.AddRelicValue(detector.name, 1);
                Gain(detector, new() { Gold = detector.Func("Gold") });
            }
            bool isAmbush = IsAmbush();
            // An ambush shows the pending notices but no treasure banner.
            await (isAmbush ? WaitForNotices() : Announce(EMapEvent.TREASURE));
            Player.AddFlag("Treasure", 1);
            CountVisit(EAchievement.VisitTresure, QuestType.VisitTreasureBox);
            Curr.CurrentTresure = isAmbush ? PrepareAmbush() : FillChest();
            SaveSlot.SaveCurrent();
        }
        await WaitOnMap(Offer(Curr.CurrentTresure.Reward, isCombatReward: false));
        Curr.CurrentTresure = null;
    }

    /// <summary>The visit stands in the save, so snacks may be used and saved meanwhile.</summary>
    async Task WaitOnMap(Task visit)
    {
        SnackManager.SetMapGameState(true);
        await Wait(visit);
        SnackManager.SetMapGameState(false);
    }

    /// <summary>
    /// The random number is drawn only if an option is active and a spare camp is left.
    /// </summary>
    static bool IsAmbush() =>
        (Player.HasOption(Stakeout_Lv1) || Player.HasOption(Stakeout_Lv2))
        && Curr.HasSpareCamp()
        && Player.Random("잠복") < .5f;

    static Tresure PrepareAmbush()
    {
        // The second level makes a second draw, so an ambush does not always hide a fake relic.
        bool fakeRelic = Player.HasOption(Stakeout_Lv2) && Player.Random("잠복") < .5f;
        // GetStage has already made the combat record, so the added BATTLE finds it and skips
        // PrepareFight. A camp without monsters adds no event, and the visit ends without a fight.
        if (GetStage(EMapEvent.TREASURE, fakeRelic) != null)
            AddEvent(EMapEvent.BATTLE);
        return new() { IsBattle = true };
    }

    static Tresure FillChest()
    {
        var reward = Reward.Init();
        reward.RelicItems!.Add(RewardItem.GetRelicItem(ExceptTop, isRefreshable: true));
        AddTreasureBonuses(reward);
        return new() { Reward = reward };
    }

    async Task VisitCanal()
    {
        // The crossing is tried only after a yes, and a failed one shows no move. The fog does not
        // advance here, unlike in Move.
        if (await Screen.AskCanal(token).Unless(token) && Curr.GoToOppositeCanal())
            await Wait(Screen.ShowMove(isByCanal: true, token));
    }

    /// <summary>
    /// The offer empties the reward and saves as it goes, so it can be made again.
    /// </summary>
    Task Offer(Reward? reward, bool isCombatReward) =>
        reward != null && new RewardOffer(reward, isCombatReward).HasContent && !Player.IsDead()
            ? Wait(Screen.OfferReward(reward, isCombatReward))
            : Task.CompletedTask;

    async Task Announce(EMapEvent visit)
    {
        await WaitForNotices();
        await Wait(Screen.ShowBanner(visit, token));
    }

    void HealByRune(string runeId) =>
        Player.OnCustomRune(
            runeId,
            (rune, _, rank) =>
                notices.AddRange(
                    PlayerJourney.Gain(
                        new() { Health = rune.GetValue(rank) },
                        SRewardReason.FromRune(runeId, rank)
                    )
                )
        );

    /// <summary>The second fee is a share of what the first one leaves.</summary>
    void PayAdmission(float first, float second)
    {
        // With 95 gold, the shares .1 and .5 take 10 and then 43 of the remaining 85, as both are
        // rounded up.
        Penalize(AdmissionFee_Lv1, new() { Gold = (int)MathF.Ceiling(PlayerJourney.Gold * first) });
        Penalize(
            AdmissionFee_Lv2,
            new() { Gold = (int)MathF.Ceiling(PlayerJourney.Gold * second) }
        );
    }

    static void CountVisit(EAchievement achievement, QuestType quest)
    {
        AchievementManager.SetAchievement(achievement, 1);
        ClientData.ClearQuest(quest, 1);
    }
}
