using Amounts = System.Collections.Generic.Dictionary<string, long>;

namespace MorvellanServer;

/// <summary>The prices and rewards that the game shows and the server applies.</summary>
public static class Economy
{
    /// <param name="Start">What a new account holds.</param>
    /// <param name="ToppedUpDaily">Each day raises these goods to their amount.</param>
    /// <param name="DailyGift">The present of each day on which the player signs in.</param>
    /// <param name="FirstRuns">The goods that the first runs with experience pay, one each.</param>
    /// <param name="KeysForOwnedPet">Paid in place of a pet that the account has already.</param>
    public sealed record AccountTable(
        Amounts Start,
        Amounts ToppedUpDaily,
        Amounts DailyGift,
        string[] FirstRuns,
        int KeysForOwnedPet
    );

    /// <param name="Price">In stones.</param>
    /// <param name="Pass">The node of the level pass that lowers the price.</param>
    /// <param name="WithPass">The price for owners of that pass.</param>
    /// <param name="IsStart">Whether this is the fee of a new run.</param>
    public sealed record StonePrice(int Price, string? Pass, int WithPass, bool IsStart);

    public sealed record StoneTable(
        int PerCharge,
        int ChargeMinutes,
        int ChargeLimit,
        Dictionary<int, StonePrice> Prices
    );

    /// <param name="Places">How many daily quests an account can have.</param>
    /// <param name="PerHalfDay">How many are added at 06:00 and 18:00.</param>
    /// <param name="ExtraPrice">The price of one more, in etheric keys.</param>
    /// <param name="Tokens">The pass tokens that a claim pays.</param>
    /// <param name="Targets">The count that each quest starts from, by its code.</param>
    /// <param name="NeedsBossOfAct">Quests that are drawn only once such a boss has been beaten.</param>
    /// <param name="Milestones">The rewards of the weekly milestones, by their codes.</param>
    public sealed record QuestTable(
        int Places,
        int PerHalfDay,
        int ExtraPrice,
        int Tokens,
        Dictionary<int, int> Targets,
        Dictionary<int, int> NeedsBossOfAct,
        Dictionary<int, Amounts> Milestones
    );

    /// <summary>
    /// A row holds for the levels from a first one on that are multiples of a step.
    /// </summary>
    sealed record PassRow(int From, int Every, Dictionary<string, Amounts> Tracks);

    sealed record RankTable(
        int[] FirstPlace,
        int[] LessPerTier,
        int[] LastRankOfTier,
        double[] ShareOfTier
    );

    /// <param name="FightsOfGroups">How many fights each group has before its story.</param>
    /// <param name="StarsPerFight">The most stars that a fight can earn.</param>
    /// <param name="ExpPerStar">The experience for each star earned for the first time.</param>
    /// <param name="StarReward">What a full bar of stars pays.</param>
    public sealed record PrologueTable(
        int[] FightsOfGroups,
        int StarsPerFight,
        int ExpPerStar,
        Amounts StarReward
    );

    public sealed record AchievementTier(int Threshold, int Keys);

    public sealed record AchievementRow(
        int Id,
        string Type,
        string Category,
        int Order,
        AchievementTier[] Tiers
    );

    public const int TokensPerLevel = 100,
        LastPassLevel = 50;

    public static readonly string[] PassTracks = ["basic", "premium", "etheric"];

    public static readonly AccountTable Account = Tables.Load<AccountTable>("economy/account");
    public static readonly StoneTable Stones = Tables.Load<StoneTable>("economy/stones");
    public static readonly QuestTable Quests = Tables.Load<QuestTable>("economy/quests");
    public static readonly AchievementRow[] Achievements = Tables.Load<AchievementRow[]>(
        "economy/achievements"
    );
    public static readonly PrologueTable Prologue = Tables.Load<PrologueTable>("economy/prologue");
    static readonly PassRow[] passLadder = Tables.Load<PassRow[]>("economy/pass");
    static readonly RankTable ranks = Tables.Load<RankTable>("economy/ranks");

    /// <summary>
    /// What a level of a pass pays on one track. Levels after the last one all pay the same.
    /// </summary>
    public static List<Goods> PassReward(int pass, string track, int level)
    {
        var row = passLadder.First(row => level >= row.From && level % row.Every == 0);
        string pet = Goods.PetPrefix + Goods.Pets[(pass - 2) % Goods.Pets.Length];
        return Goods
            .From(row.Tracks[track])
            .ConvertAll(goods => goods.Id == Goods.PetPrefix ? goods with { Id = pet } : goods);
    }

    public static int BossAshes(int act, int difficulty, int gatewayLevel) =>
        act * (difficulty + 2 + Math.Max(0, gatewayLevel) / 10);

    /// <summary>
    /// The first tiers end at a rank, the next at a share of the entries, and one takes the rest.
    /// </summary>
    public static (int[] LastRanks, double[] Shares) WeeklyTierLimits =>
        (ranks.LastRankOfTier, ranks.ShareOfTier);

    public static int WeeklyTiers => ranks.LastRankOfTier.Length + ranks.ShareOfTier.Length + 1;

    /// <summary>The tier, from 0 to 9, of a rank on a weekly board with so many entries.</summary>
    public static int WeeklyTier(long rank, long entries) =>
        ranks.LastRankOfTier.Count(last => rank > last)
        + (
            rank > ranks.LastRankOfTier[^1]
                ? ranks.ShareOfTier.Count(share => rank > (long)(share * entries))
                : 0
        );

    public static int WeeklyKeys(int difficulty, int tier) =>
        ranks.FirstPlace[difficulty] - tier * ranks.LessPerTier[difficulty];
}
