using MorvellanLogic;
using static MorvellanLogic.ESpellSelectFilter;

namespace Morvellan.Bench;

/// Somebody on a climb who takes what rewards offer. Two of them never have the same.
sealed class Climber : NoRunScreen
{
    /// how many fights an act brings, without its boss
    static readonly int[] fights = [3, 4, 5, 6, 8],
        elites = [0, 0, 1, 1, 2];

    readonly Random taste;

    Climber(int seed) => taste = new(seed);

    /// The run of somebody who has come so far into an act, with so much of the health.
    public static PlayerJourney At(int act, float progress, float health, int seed)
    {
        var climber = new Climber(seed);
        IRunScreen.Current = climber;
        ICombatScreen.Current = new NoScreen();
        PlayerJourney.StartGame(new PlayerCostume());
        Player.Instance!.randomGenerator.Reset(seed + 1, null);
        Player.SetDifficulty(1, -1);
        PoolManager.ResetPool([], [], false);
        for (int past = 0; past < act; past++)
        {
            climber.Pass(past, 1);
            BeatBoss(past);
        }
        climber.Pass(act, progress);
        Player.Health = (int)(Player.HealthMax * health);
        return (PlayerJourney)Player.Instance;
    }

    void Pass(int act, float progress)
    {
        PlayerJourney.StartAct(act);
        PoolManager.FlushAuxiliary();
        PoolManager.priorityFilter = act == 0 ? 1 : 0;
        for (int i = 0; i < fights[act] * progress; i++)
            Win(18, Colorful | ExceptTop);
        for (int i = 0; i < elites[act] * progress; i++)
            Win(38, Colorful | ExceptTop, ExceptTop);
        if (progress < .5f)
            return;
        // a treasure, two events, two lakes and the merchant
        Win(18, Colorful | ExceptTop, ExceptTop);
        PlayerJourney.Gain(new() { Gold = 40, HealthMax = 3 });
        Strengthen(2);
        Buy();
    }

    static void BeatBoss(int act)
    {
        Win(48, Colorful | ExceptLow | (act > 0 ? ExceptMid : ExceptTop), ExceptLow | (act > 1 ? ExceptMid : ExceptTop));
        PlayerJourney.Gain(new() { Ether = 1 });
    }

    static void Win(int gold, ESpellSelectFilter spell, ESpellSelectFilter? relic = null)
    {
        var reward = Reward.Init();
        reward.Gold = gold;
        reward.AddSpell(1, spell);
        if (relic is { } filter)
            reward.AddRelic(1, filter);
        PlayerJourney.Gain(reward, isCombatReward: true);
    }

    static void Strengthen(int count)
    {
        var reward = Reward.Init();
        reward.AddReinforce(count, true);
        PlayerJourney.Gain(reward);
    }

    static void Buy()
    {
        var offered = PoolManager.GetRelics(3, ExceptTop);
        if (offered.Find(relic => relic.Price <= PlayerJourney.Gold) is { Relic: { } relic, Price: var price })
        {
            PlayerJourney.Gold -= price;
            PlayerJourney.Gain(new() { Relics = [relic] });
        }
        PoolManager.FlushDrawReserved();
    }

    protected override List<string> Choose(IReadOnlyList<string> offered, int count) =>
        [.. offered.OrderByDescending(Liking).Take(count)];

    /// Better tiers, what goes with the rest, and of each colour enough.
    float Liking(string id)
    {
        var held = Player.Spells.Select(SpellManager.GetInfo).ToArray();
        var tags = held.Select(spell => spell.tags)
            .Concat(Relic.Held().Select(relic => relic.Info.tags))
            .SelectMany(tags => tags?.Keys.ToArray() ?? []);
        float liking = taste.NextSingle();
        if (SpellManager.TryGetInfo(id, out var info))
        {
            int same = held.Count(spell => spell.type == info.type),
                enough = info.type switch
                {
                    ESpellType.Red => 2 + held.Length * 2 / 5,
                    ESpellType.Blue => 1 + held.Length / 4,
                    _ => 1 + held.Length / 5,
                };
            liking += (int)info.DropType * .5f + (same < enough ? 1 : 0);
            liking += .2f * tags.Count(tag => tag != ESpellTag.None && info.tags?.ContainsKey(tag) == true);
        }
        else if (RelicManager.TryGetInfo(id, out var relic))
            liking +=
                (int)relic.dropType * .5f
                + .2f * tags.Count(tag => tag != ESpellTag.None && relic.tags?.ContainsKey(tag) == true);
        return liking;
    }
}
