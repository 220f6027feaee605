/*
 * Drives one run from its payment to its end, and adds its own decisions on tiles and rewards to
 * those of the base class. Play registers itself as the current run screen, pays, creates the
 * player, chooses hardships, climbs and then settles the results. PlayToEnd repeats Climb after a
 * paid revival. The run lives in static state such as Player and SaveSlot, so one run must be over
 * before the next begins.
 */
using Microsoft.Extensions.Time.Testing;
using static MorvellanLogic.ConsumeStonesType;

namespace Morvellan.Drivers;

/// <summary>
/// Plays whole runs with what the signed-in account brings. It pays, opens boss boxes, revives and
/// reports through the same calls as the screens.
/// </summary>
public sealed class AccountClimber(FakeTimeProvider clock) : ThinkingClimber(seed: 1, fights: 3)
{
    /// <summary>How many offers it pays to have renewed in each act.</summary>
    const int NewOffersPerAct = 2,
        MaxRevives = 1;

    /// <summary>
    /// The order matters: ChooseHardships takes these from the top until the gateway has enough
    /// points, so moving an entry changes which hardships a run gets.
    /// </summary>
    static readonly EOptionType[] mildHardships =
    [
        EOptionType.ShopHighCostDecompose,
        EOptionType.ShopHighCostReinforce,
        EOptionType.EventDamge,
        EOptionType.LakeHeavyFog_Lv1,
        EOptionType.EliteEffectedDamage,
        EOptionType.FogDamage,
        EOptionType.LakeLowMaxHealth,
        EOptionType.RewardFewSpells,
        EOptionType.ShopHighCostRelic,
        EOptionType.AdmissionFee,
        EOptionType.Stakeout,
        EOptionType.TollFee,
        EOptionType.RippedPaper,
        EOptionType.Shackles,
        EOptionType.ChronicFatigue,
        EOptionType.PollutedLake,
        EOptionType.EtherRejection,
        EOptionType.EliteEffectedRange,
        EOptionType.LakeLowHeal,
        EOptionType.RewardFewRelics,
        EOptionType.MaxHealth,
        EOptionType.Health,
    ];

    static readonly TimeSpan perMove = TimeSpan.FromMinutes(1);

    int newOffers,
        actOfOffers;

    static bool IsHurt => Player.Health < Player.HealthMax / 2;

    /// <summary>
    /// Plays a new run to its end. The gateway level is -1 outside the gateway. Returns null if the
    /// account could not pay for it.
    /// </summary>
    public async Task<bool?> Play(int difficulty, int gatewayLevel)
    {
        IRunScreen.Current = this;
        SaveSlot.CurrentSlotIdx = gatewayLevel > 0 ? SaveSlot.Gateway : SaveSlot.Challenge;
        bool isFirst = ClientData.IsNewUserFirstGame;
        // A new user's first game skips the payment, so only later runs can end here with null.
        if (!isFirst && !await Pay(gatewayLevel > 0 ? BEGIN_NEW_GAME_GATEWAY : BEGIN_NEW_GAME))
            return null;
        var slot = SaveSlot.Current!;
        NewRun.CreatePlayer(difficulty, gatewayLevel);
        ChooseHardships();
        await NewRun.Begin(slot, isFirst, call => call());
        var end = await PlayToEnd(slot);
        await RunEnd.Report(end);
        // The experience is worked out from Player, so this has to come before Player.Clear.
        await UseExperienceTicket(slot.SaveKey);
        // The call in the condition does the work: it pops unlocked books until an entry without a
        // condition comes back.
        while (UnlockManager.PopLastUnlockedBook().Condition != null) { }
        ClientData.GetBossAshesReward();
        Player.Clear();
        return end == EGameEndType.Win;
    }

    public override async Task<MapTileData> ChooseTile(CancellationToken token)
    {
        clock.Advance(perMove);
        // Lets the answers of the server arrive.
        await Frames.Next(token);
        // Health is read again after each jelly, so no more are eaten once it reaches half of the
        // maximum.
        while (IsHurt && SnackManager.CanUse(ESnack.HealJelly))
            SnackManager.UseSnack(ESnack.HealJelly);
        return await base.ChooseTile(token);
    }

    public override async Task OfferReward(Reward reward, bool isCombatReward)
    {
        if (reward.BossBox > 0)
            await OpenBossBox();
        // The copy lets a renewal change the list without breaking the loop, and a missing list
        // counts as empty.
        foreach (var choice in reward.RelicItems?.ToArray() ?? [])
            await Renew(choice, REFRESH_RELICS, REFRESH_RELICS_IN_BOSS_REWARD);
        foreach (var choice in reward.SpellItems?.ToArray() ?? [])
            await Renew(choice, REFRESH_SPELLS, REFRESH_SPELLS_IN_BOSS_REWARD);
        await base.OfferReward(reward, isCombatReward);
    }

    /// <summary>
    /// A gateway run needs a number of points: the mild hardships come first, then the weak forms of
    /// the others, and at last their strong ones.
    /// </summary>
    static void ChooseHardships()
    {
        StoredOptions.KeepDraw();
        if (!Player.IsGatewayRun)
            return;
        var choice = new PenaltyChoice(Player.GetGatewayLevel());
        choice.ApplyOptions([]);
        // A row with a single option that is not optional leaves nothing to decide, so it is left
        // out.
        var free = choice.Rows.Where(row => row.Options.Length > 1 || row.IsOptional).ToArray();
        // Starting from the types keeps the order of mildHardships; a row's type is that of its
        // first option.
        var mild = mildHardships
            .SelectMany(type =>
                free.Where(row => DifficultyManager.GetType(row.Options[0]) == type)
            )
            .ToArray();
        // TakeWhile asks IsEnough before each row, after the row before it was set, so the choice
        // stops as soon as the points suffice. A row with three options gets level 2, its last.
        foreach (var row in mild.TakeWhile(_ => !choice.IsEnough))
            (row.IsSelected, row.Level) = (true, row.Options.Length - 1);
        // The gateway's own hardships are many, and weak ones cost little.
        var others = free.Except(mild).OrderByDescending(row => row.IsGateway).ToArray();
        foreach (var row in others.TakeWhile(_ => !choice.IsEnough))
            row.IsSelected = true;
        // Changes something only if the points are still too few with all the others selected.
        foreach (var row in others.TakeWhile(_ => !choice.IsEnough))
            row.Level = row.Options.Length - 1;
        choice.Commit();
    }

    async Task<EGameEndType> PlayToEnd(SaveSlot slot)
    {
        try
        {
            // Climb returns false on a defeat; a paid revival goes back to the checkpoint and
            // climbs again.
            while (!await Climb(slot))
                if (!await Revive(slot))
                    return EGameEndType.Defeat;
            await OpenBossBox();
            return EGameEndType.Win;
        }
        catch (StalemateException)
        {
            return EGameEndType.Withdraw;
        }
    }

    /// <summary>
    /// A revived run passes here again, so its count of renewed offers starts from zero even within
    /// the same act.
    /// </summary>
    async Task<bool> Climb(SaveSlot slot)
    {
        (newOffers, actOfOffers) = (0, -1);
        await RunIntro.Begin(slot.StartType);
        await RunIntro.Finish();
        return await TileLoop.Play();
    }

    static async Task<bool> Revive(SaveSlot slot)
    {
        int revives = Player.GetFlagValue("ReviveCount");
        // Pay stands last, so that nothing is charged when the limit is reached or no checkpoint
        // exists. The first revival has revives at 0 and costs the price ending in 1.
        if (
            revives >= MaxRevives
            || !slot.HasCheckPoint
            || !await Pay(
                revives + (Player.IsGatewayRun ? DEATH_AND_REVIVAL_GATEWAY_1 : DEATH_AND_REVIVAL_1),
                slot
            )
        )
            return false;
        slot.CompletePayment();
        slot.LoadCheckPointGame();
        SaveSlot.SaveCurrent();
        return true;
    }

    static async Task OpenBossBox()
    {
        if (BossBox.CanAcquire && ClientData.GetLongResource("bossBoxTicket") > 0)
            await BossBox.Open(paysTicket: true);
    }

    async Task Renew(RewardItem choice, ConsumeStonesType price, ConsumeStonesType priceOfBoss)
    {
        // After two renewals a third is refused until the act changes, which sets the count back
        // to 0.
        if (actOfOffers != TileLoop.Act)
            (newOffers, actOfOffers) = (0, TileLoop.Act);
        var slot = SaveSlot.Current!;
        if (
            !choice.refreshable
            || newOffers == NewOffersPerAct
            || !await Pay(choice.IsBossReward() ? priceOfBoss : price, slot)
        )
            return;
        newOffers++;
        slot.CompletePayment();
        RewardOffer.Refresh(choice);
    }

    static async Task UseExperienceTicket(string saveKey)
    {
        int exp = RunEnd.IsZeroExp
            ? 0
            : ClientData.GetRunExp(
                Math.Max(0, PlayerJourney.GetTotalScore()),
                Player.GetDifficulty(),
                Player.GetGatewayLevel()
            );
        // A ticket is kept when the run brought no experience.
        if (exp > 0 && ClientData.ExpTickets > 0)
            await FirebaseFunc.UseExpBoosterTicket(saveKey, exp, ticketUsed: 1);
    }

    /// <summary>Takes nothing if the account holds too few stones.</summary>
    static async Task<bool> Pay(ConsumeStonesType type, SaveSlot? run = null) =>
        (await FirebaseFunc.SendConsumeStones(type, run?.BeginPayment())).resultCode
        == fb_ConsumeStonesResultCode.Succeed;
}
