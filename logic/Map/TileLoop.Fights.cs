/*
 * Runs a fight in stages: prepare the camp and its reward, apply what precedes the fight, show it,
 * then pay out. The stages share CombatData.Instance, whose flags tell Fight which of them are
 * still due, so a fight can be resumed midway. GetStage creates that record from a camp of the
 * map. OnReward marks it as ended before saving, so that victory effects and boss penalties are
 * applied once. A surviving player's combat is stopped last, when the reward no longer needs the
 * record.
 */
using static MorvellanLogic.EOption;
using static MorvellanLogic.RelicId;

namespace MorvellanLogic;

/// <summary>The fights of the map, from taking a camp to the end of the reward.</summary>
partial class TileLoop
{
    /// <summary>How much stronger monsters are within the range of an elite.</summary>
    const float EliteAmplification = .1f;

    async Task Fight(EMapEvent mapEvent)
    {
        if (!CombatData.HasCurrentCombat && !PrepareFight(mapEvent))
            return;
        // An ambush was prepared by the treasure, before the player met it.
        if (CombatData.Instance is { isFirst: true } && !await Approach(mapEvent))
            return;
        // A resumed fight that is already decided goes straight on to its reward.
        if (CombatData.Instance is { IsDecided: false } undecided)
        {
            await Wait(Screen.Fight(undecided, token));
            if (mapEvent == EMapEvent.BOSS && ClientData.IsNewUserFirstGame)
                MeasurementManager.TrackEventFirebase(
                    $"{(Player.IsDead() ? "FirstGameDeathAt" : "FirstClearAct")}{Act}"
                );
        }
        // A dead player leaves without a reward, and the combat is not stopped here.
        if (Player.IsDead())
            return;
        // A restart has replaced the record.
        if (CombatData.Instance is { isGiveup: false } won)
            await OnReward(won, isBoss: mapEvent == EMapEvent.BOSS);
        Combat.Stop();
        SpecialEventManager.CancelReservedEvent();
    }

    /// <summary>Builds the fight. Returns false if there is none.</summary>
    static bool PrepareFight(EMapEvent mapEvent)
    {
        bool isBoss = mapEvent == EMapEvent.BOSS;
        if (isBoss)
        {
            PoolManager.priorityFilter = 0;
            PlayerJourney.AchieveScore(EScore.SafeTile, Curr.SafeTileCount);
        }
        // A boss is indispensable, so its absence throws. Any other fight without monsters is
        // dropped, and the event ends quietly.
        if (GetStage(mapEvent) != null)
            return true;
        return isBoss ? throw new InvalidDataException($"Act {Act + 1} has no boss.") : false;
    }

    /// <summary>Applies what precedes a new fight. Returns false if the player dies.</summary>
    async Task<bool> Approach(EMapEvent mapEvent)
    {
        // Each tile whose visit is not over counts for one health: 12 such tiles make a penalty of
        // 12.
        if (mapEvent == EMapEvent.BOSS)
            Penalize(Waiter_Lv2, new() { Health = Curr.GetTiles(tile => !tile.IsClosed).Count() });
        // The tile itself has to be a FIELD, so a battle in a forest brings neither the ring's
        // gain nor the ambush penalties.
        if (mapEvent == EMapEvent.BATTLE && Curr.GetCurrentTile().Type == EMapTile.FIELD)
        {
            if (Hook(StrongHeartRing) is { } ring)
                Gain(ring, new() { HealthMax = ring.Func("MaxHealth") });
            Penalize(Ambush_Lv1, new() { Health = 4 });
            Penalize(Ambush_Lv2, new() { Health = 20 });
        }
        await WaitForNotices();
        // The penalties above can kill, and then the fight must not start.
        return !Player.IsDead();
    }

    /// <summary>
    /// Makes the next camp of the event's kind the current fight, with its reward. Returns null if
    /// the camp has no monsters.
    /// </summary>
    static CombatData? GetStage(EMapEvent mapEvent, bool fakeRelic = false)
    {
        // A debug stage goes first and leaves the camps of the map untouched.
        var stage = TakeDebugStage() ?? TakeStage(mapEvent);
        if (stage.Enemies.Count == 0)
        {
            MorvellanCoreUtil.LogError($"No monsters for {mapEvent} at {GetCurrentLocation()}.");
            return null;
        }
        var data = CombatData.Init(stage);
        // The reward is drawn now and kept in the record. The boss of the last act gets none, so
        // later steps have to accept null.
        if (mapEvent != EMapEvent.BOSS || Act < MaxAct)
            data.reward = PrepareRewards(mapEvent, stage.tileType, fakeRelic);
        return data;
    }

    static StageRuntime? TakeDebugStage()
    {
        if (
            CampData.Instance
            is not { debugStage: (not EStageType.None and var type, var group, var id) } camps
        )
            return null;
        // Cleared on use, so that it replaces a single fight.
        camps.debugStage = (EStageType.None, -1, -1);
        return StageRuntime.Init(type, group, id, Curr.GetCurrentTile().Type);
    }

    static StageRuntime TakeStage(EMapEvent mapEvent)
    {
        // Popping uses up a camp, so the next fight of that kind meets another one. A group below
        // 0 means that none is left, and OrFirst then returns to the first camp of the list. The
        // boss camp has no such fallback.
        var (type, (group, id)) = mapEvent switch
        {
            EMapEvent.BOSS => (EStageType.JourneyBoss, Curr.GetFinalCamp()),
            EMapEvent.ELITE => (
                EStageType.JourneyElite,
                OrFirst(Curr.PopEliteCamp(), Curr.EliteCamps)
            ),
            EMapEvent.TREASURE => (
                EStageType.Journey,
                OrFirst(Curr.PopSpareBattleCamp(), Curr.SpareCamps)
            ),
            _ => (EStageType.Journey, OrFirst(Curr.PopBattleCamp(), Curr.BattleCamps)),
        };
        var tile = Curr.GetCurrentTile();
        var stage = StageRuntime.Init(
            type,
            type == EStageType.JourneyBoss && Act < 2 ? EStageType.JourneyElite : type,
            group,
            id,
            mapEvent == EMapEvent.TREASURE ? EMapTile.TREASURE : tile.Type
        );
        // Ambushes count as Journey stages too, so they are amplified within an elite's range.
        // Elites and bosses are not.
        if (type == EStageType.Journey && Curr.IsEffected(tile))
            stage.AddAmplificationRate(EliteAmplification);
        return stage;

        // No fight is without monsters, even if all camps of the map have been met.
        static (int, int) OrFirst((int Group, int Stage) camp, List<int[]> camps) =>
            camp.Group < 0 ? MapData.Camp(camps, 0) : camp;
    }

    async Task OnReward(CombatData data, bool isBoss)
    {
        // The mark is set and saved together with the effects of this block. After a reload only
        // the offer below is repeated, not the penalties.
        if (!data.isSavedEnd)
        {
            if (data.reward?.HasContent() == true)
            {
                RaiseFlagOfVictory();
                if (isBoss)
                    ApplyBossPenalties(data.reward);
            }
            data.isSavedEnd = true;
            SaveSlot.SaveCurrent();
            await WaitForNotices();
        }
        await Offer(data.reward, isCombatReward: true);
        if (!isBoss)
            return;
        AchievementManager.SetAchievement(EAchievement.FirstKillCh1Boss + Act, 1);
        FirebaseDatabase.Send(() => RunEnd.ReportBoss(Act + 1));
    }

    void RaiseFlagOfVictory()
    {
        // The order matters: CountUp runs before the spells are checked, so the flag counts this
        // victory even if no spell can be reinforced.
        if (
            Hook(FlagOfVictory) is { } flag
            && CountUp(flag, flag.Func("Count")) > 0
            && Player.ReinforcableSpells is { Length: > 0 } spells
        )
            notices.AddRange(
                PlayerJourney.Gain(
                    new()
                    {
                        SpellsReinforce =
                        [
                            SpellDef.GetKey(spells[Player.Range(0, spells.Length, "")]),
                        ],
                    }
                )
            );
    }

    void ApplyBossPenalties(Reward reward)
    {
        // Of the relics, those with drop type Low or Mid can be lost; of the spells below, those
        // with a rank under 1.
        Forget(
            LostMemory_Lv1,
            [.. Player.Relics.Select(relic => RelicDef.GetKey(relic.key))],
            relic => RelicManager.GetInfo(relic).dropType is EDropType.Low or EDropType.Mid,
            relics => new() { Relics = relics }
        );
        Forget(
            Morvellan_Lv1,
            [.. Player.Spells.Select(SpellDef.GetKey)],
            spell => SpellManager.GetInfo(spell).rank < 1,
            spells => new() { Spells = spells }
        );
        // Replaces the full heal of the boss reward by a share of the missing health. With a cut
        // of 20 and 40 of 100 health left, 80% of 60 gives 48.
        if (Player.SumOptions(AfterEffect_Lv1, 20, 100) is > 0 and var cut)
            reward.Health = (int)
                MathF.Floor((100 - cut) / 100f * (Player.HealthMax - Player.Health));
        reward.AddBossBox(1);

        // The cast drops the fraction: a tenth of 75 maximum health is 7.
        Penalize(CurseOfDeath_Lv1, new() { HealthMax = (int)(Player.HealthMax * .1f) });
        Penalize(CurseOfDeath_Lv2, new() { HealthMax = (int)(Player.HealthMax * .35f) });
    }

    /// <summary>
    /// The option's first level takes one item, the second up to five. The second skips as many
    /// places as the first took items, so it can name the same item again.
    /// </summary>
    void Forget(
        EOption first,
        string[] owned,
        Func<string, bool> canBeLost,
        Func<List<string>, Reward> penalty
    )
    {
        // If A cannot be lost but B and C can, the first level takes B. The second skips one
        // place, which is A, and so names B and C.
        List<string> taken = Player.HasOption(first) ? [.. owned.Where(canBeLost).Take(1)] : [];
        List<string> more = [.. owned.Skip(taken.Count).Where(canBeLost).Take(5)];
        Penalize(first, penalty(taken));
        // Relies on the second level following directly after the first in EOption.
        Penalize(first + 1, penalty(more));
    }
}
