using static MorvellanLogic.ESpellSelectFilter;

namespace Morvellan.Bench;

/// <summary>
/// Simulates a run's rewards by picking the offers that best fit the build, with seeded noise for
/// variety.
/// </summary>
sealed partial class Climber : NoRunScreen
{
    /// <summary>The number of fights in each act, not counting the boss.</summary>
    static readonly int[] battles = [3, 4, 5, 6, 8],
        elites = [0, 0, 1, 1, 2];

    readonly Random random;

    Climber(int seed) => random = new(seed);

    /// <summary>
    /// Builds a run at a point of an act. Progress and health are fractions from 0 to 1.
    /// </summary>
    public static PlayerJourney At(int act, float progress, float health, int seed)
    {
        IRunScreen.Current = new Climber(seed);
        ICombatScreen.Current = new NoScreen();
        PlayerJourney.StartGame(new PlayerCostume());
        Player.Instance!.randomGenerator.Reset(seed + 1, null);
        Player.SetDifficulty(1, -1);
        PoolManager.ResetPool([], [], false);
        for (int past = 0; past < act; past++)
        {
            Advance(past, 1);
            BeatBoss(past);
        }
        Advance(act, progress);
        Player.Health = (int)(Player.HealthMax * health);
        return (PlayerJourney)Player.Instance;
    }

    static void Advance(int act, float progress)
    {
        PlayerJourney.StartAct(act);
        PoolManager.FlushAuxiliary();
        PoolManager.priorityFilter = act == 0 ? 1 : 0;
        for (int i = 0; i < battles[act] * progress; i++)
            Win(18, ExceptTop);
        for (int i = 0; i < elites[act] * progress; i++)
            Win(38, ExceptTop, relic: ExceptTop);
        if (progress < .5f)
            return;
        // These rewards stand in for a treasure, some events, the lakes and the merchant.
        Win(18, ExceptTop, relic: ExceptTop);
        PlayerJourney.Gain(new() { Gold = 40, HealthMax = 3 });
        var training = Reward.Init();
        training.AddReinforce(2, true);
        PlayerJourney.Gain(training);
        BuyRelic();
    }

    static void BeatBoss(int act)
    {
        Win(
            48,
            ExceptLow | (act > 0 ? ExceptMid : ExceptTop),
            relic: ExceptLow | (act > 1 ? ExceptMid : ExceptTop)
        );
        PlayerJourney.Gain(new() { Ether = 1 });
    }

    static void Win(int gold, ESpellSelectFilter spell, ESpellSelectFilter? relic = null)
    {
        var reward = Reward.Init();
        reward.Gold = gold;
        reward.AddSpell(1, Colorful | spell);
        if (relic is { } filter)
            reward.AddRelic(1, filter);
        PlayerJourney.Gain(reward, isCombatReward: true);
    }

    static void BuyRelic()
    {
        var (relic, price) = PoolManager
            .GetRelics(3, ExceptTop)
            .Find(offer => offer.Price <= PlayerJourney.Gold);
        if (relic != null)
        {
            PlayerJourney.Gold -= price;
            PlayerJourney.Gain(new() { Relics = [relic] });
        }
        PoolManager.FlushDrawReserved();
    }
}
