/*
 * Draws the reward of a fight from the kind of event, the act, and the player's runes and relics.
 * PrepareRewards sets the base values, lets one helper per event add to them, and then adds the
 * spells. The order counts, because later steps add to or overwrite earlier ones. Drawing also
 * changes the player: a clover pick spends a charge at once, before the fight is won.
 */
using static MorvellanLogic.ESpellSelectFilter;
using static MorvellanLogic.RelicId;
using static MorvellanLogic.RuneId;

namespace MorvellanLogic;

/// <summary>The reward of a fight, which is drawn before the fight begins.</summary>
partial class TileLoop
{
    /// <summary>
    /// Excluding two tiers leaves the third.
    /// </summary>
    const ESpellSelectFilter MidTier = ExceptLow | ExceptTop,
        TopTier = ExceptLow | ExceptMid;

    static Reward PrepareRewards(EMapEvent mapEvent, EMapTile tileType, bool fakeRelic)
    {
        var reward = Reward.Init();
        reward.Gold = Player.Range(15, 25, "골드보상");
        if (Hook(Shredder) != null)
            reward.AddRemove(1, Reward.AllColours);
        // This assigns, whereas the elite and boss helpers add, so it has to come before the
        // switch.
        if (tileType is EMapTile.FIELD or EMapTile.TREASURE)
            reward.HealthMax = Player.GetRuneValue(Rune_MaxHpByEventCombatWin);
        switch (mapEvent)
        {
            // A fake relic takes the place of the real one and of the treasure bonuses, so no
            // clover charge is spent.
            case EMapEvent.TREASURE when fakeRelic:
                reward.FakeRelic = 1;
                break;
            case EMapEvent.TREASURE:
                AddTreasureBonuses(reward);
                reward.AddRelic(1, ExceptTop);
                break;
            case EMapEvent.ELITE:
                AddEliteReward(reward);
                break;
            case EMapEvent.BOSS:
                AddBossReward(reward);
                break;
        }
        // Spells reach the top tier with the second boss, while AddBossReward keeps relics at the
        // middle tier until the third.
        var tiers =
            mapEvent != EMapEvent.BOSS ? ExceptTop
            : Act == 0 ? MidTier
            : TopTier;
        reward.AddSpell(1, Colorful | tiers);
        reward.AddSpell(Hook(MagnifyingGlass)?.Func(0) ?? 0, Colorful | ExceptTop);
        // Has to follow all additions of gold, since it wipes out the whole sum.
        if (Hook(GoldTaxContract) != null)
            reward.Gold = 0;
        return reward;
    }

    static void AddTreasureBonuses(Reward reward)
    {
        AddCloverPick(reward, Hook(FourLeafClover, clover => clover.Func(1) > 0));
        if (Hook(TreasureMap) != null)
            reward.AddSpell(1, ExceptTop);
    }

    static void AddEliteReward(Reward reward)
    {
        reward.HealthMax += Player.GetRuneValue(Rune_MaxHpByEliteWin);
        reward.Gold += Player.GetRuneValue(Rune_GoldFromBossElite) + 20;
        AddCloverPick(reward, Hook(BlackFourLeafClover, clover => clover.Func("Remain") > 0));
        reward.AddRelic(1, ExceptTop);
    }

    static void AddBossReward(Reward reward)
    {
        reward.HealthMax += Player.GetRuneValue(Rune_MaxHpByBossWin);
        // An amount of 2 with 5 reinforced spells adds 10 maximum health.
        if (Hook(RingOfPunishment) is { } ring)
            reward.HealthMax += ring.Func("Amount") * Player.ReinforcedSpells.Length;
        reward.Gold += Player.GetRuneValue(Rune_GoldFromBossElite) + 30;
        // A full heal, which ApplyBossPenalties may later replace by a smaller one.
        reward.Health = Player.HealthMax;
        reward.Ether = 1;
        reward.AddRelic(1, Act < 2 ? MidTier : TopTier);
    }

    /// <summary>
    /// Without a clover that has picks left, the caller passes null and nothing happens.
    /// </summary>
    static void AddCloverPick(Reward reward, SRelic? clover)
    {
        if (clover == null)
            return;
        reward.RelicItems!.Add(RewardItem.GetRelicItem(ExceptTop, isRefreshable: true));
        Player.AddRelicValue(clover.name, -1);
    }
}
