/*
 * Logs up to two analytics events when the component starts, chosen by its reward type and by
 * whether the current map event is a boss. Kind turns that pair into the use of stones to report,
 * and Report adds the difficulty and the map location to each event.
 */
using static MorvellanLogic.ConsumeStonesType;

namespace MorvellanUI;

public enum AnalyticsRewardType
{
    none,
    Spell,
    Relic,
    StartEvent,
    Shop,
    EventUnlock,
}

/// <summary>Reports that the reward button which it stands on has been displayed.</summary>
public sealed class RewardAnalyticsChecker(AnalyticsRewardType rewardType) : Component
{
    /// <summary>
    /// Pairs that are not listed give ConsumeStonesType.none, and OnStart then skips the first
    /// event. A Relic outside a boss is such a pair, as is a Shop during one.
    /// </summary>
    ConsumeStonesType Kind =>
        (PlayRecordManager.mapEvent == EMapEvent.BOSS, rewardType) switch
        {
            (true, AnalyticsRewardType.Spell) => REFRESH_SPELLS_IN_BOSS_REWARD,
            (true, AnalyticsRewardType.Relic) => REFRESH_RELICS_IN_BOSS_REWARD,
            (false, AnalyticsRewardType.Spell) => GAIN_A_ADDITIONAL_SPELL_IN_REWARD,
            (false, AnalyticsRewardType.StartEvent) => REFRESH_STARTING_EVENT_CHOICES,
            (false, AnalyticsRewardType.Shop) => REFRESH_ITEMS_IN_SHOP,
            (false, AnalyticsRewardType.EventUnlock) => UNLOCK_EVENT_RESULT_EFFECT,
            _ => none,
        };

    protected override void OnStart()
    {
        Log.Info(
            $"CheckAnalytics rewardType:{rewardType}, currMapEvent:{PlayRecordManager.mapEvent}"
        );
        if (Kind != none)
            Report("c_KeyUnlock_ButtonDisplayed", $"{Kind}");
        // The "or" belongs to the pattern, so NoAds rules out both types. Without NoAds, a Spell
        // logs both events, this one as ShortAds_spell.
        if (
            !ClientData.NoAds
            && rewardType is AnalyticsRewardType.Spell or AnalyticsRewardType.Relic
        )
            Report("c_ShortAds_ButtonDisplayed", $"ShortAds_{$"{rewardType}".ToLowerInvariant()}");
    }

    static void Report(string name, string whereType) =>
        Analytics.LogEvent(
            name,
            ("whereType", whereType),
            ("Difficulty", Player.GetDifficulty()),
            ("MapLocation", TileLoop.GetCurrentLocation())
        );
}
