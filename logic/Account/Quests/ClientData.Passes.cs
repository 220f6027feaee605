namespace MorvellanLogic;

public enum PlayPassRewardType
{
    None,
    basic,
    premium,
    etheric,
    End,
}

/// <summary>The account's progress in one pass, from the documents of that pass.</summary>
public sealed class UserPlayPassData(int playPassID, Snapshot documents)
{
    public int playPassID { get; } = playPassID;
    public int level { get; } = documents["progress/level"].Int ?? 0;

    /// <summary>May hold whole levels until the server has converted them.</summary>
    public int token { get; } = documents["progress/token"].Int ?? 0;
    public Dictionary<string, List<int>> received { get; } =
        Economy.PassTracks.ToDictionary(track => track, track => documents[track]["received"].Ints);

    /// <summary>Whether the pet was owned already when its level was received.</summary>
    public bool isPetPaidInKeys { get; } =
        Economy.PassTracks.Any(track => documents[track]["isPetPaidInKeys"].Flag == true);
}

/// <summary>
/// The play passes. They follow one another by rule, so there always is a current one.
/// </summary>
partial class ClientData
{
    static readonly PlayPassRewardType[] tracks =
    [
        PlayPassRewardType.basic,
        PlayPassRewardType.premium,
        PlayPassRewardType.etheric,
    ];

    static UserPlayPassData Pass => globalUserData.userPlayPassData;

    public static DateTime currentPassBegin => Calendar.PassStart(GetPlayPassID());
    public static DateTime currentPassEnd => Calendar.PassStart(GetPlayPassID() + 1);

    public static int GetPlayPassID() => GetPlayPassID(WallClock.UtcNow);

    public static int GetPlayPassID(DateTime date) => Calendar.Pass(date);

    public static int GetPlayPassLevel() => Pass.level + Pass.token / Economy.TokensPerLevel;

    public static int GetPlayPassToken() => Pass.token % Economy.TokensPerLevel;

    /// <summary>The level whose reward repeats from then on.</summary>
    public static int GetMaxPlayPassLevel() => Economy.LastPassLevel + 1;

    public static bool IsPlayPassPurchased(PlayPassRewardType type) =>
        type == PlayPassRewardType.basic || tracks.Contains(type) && Owns($"{type}_pass");

    public static bool IsPlayPassRewardReceived(PlayPassRewardType type, int level) =>
        Pass.received.GetValueOrDefault($"{type}")?.Contains(level) == true;

    /// <summary>
    /// The highest level that may be claimed. A paid track opens the whole basic one.
    /// </summary>
    public static int GetMaxLevelPlayPassReward(PlayPassRewardType type) =>
        !IsPlayPassPurchased(type) ? 0
        : type == PlayPassRewardType.basic && tracks.Count(IsPlayPassPurchased) > 1
            ? Math.Max(Economy.LastPassLevel, GetPlayPassLevel())
        : GetPlayPassLevel();

    /// <summary>Whether a level that has been reached holds a reward. Later ones don't count.</summary>
    public static bool HasPlayPassRewardToReceive() =>
        tracks.Any(track => IsPlayPassPurchased(track) && HasRewardUpTo(GetPlayPassLevel(), track));

    /// <summary>Whether any reward may be claimed, those of later levels included.</summary>
    public static bool CanReceivePlayPassReward() =>
        tracks.Any(track => HasRewardUpTo(GetMaxLevelPlayPassReward(track), track));

    public static List<Goods> GetPlayPassReward(PlayPassRewardType type, int level) =>
        level > 0 && tracks.Contains(type)
            ? Economy.PassReward(GetPlayPassID(), $"{type}", level)
            : [];

    public static List<Goods>[] GetPlayPassReward(PlayPassRewardType type, int[] levels) =>
        tracks.Contains(type)
            ? Array.ConvertAll(levels, level => GetPlayPassReward(type, level))
            : [];

    /// <summary>The rewards of every level that doesn't repeat, by tracks.</summary>
    public static Dictionary<PlayPassRewardType, List<Goods>[]> GetAllPlayPassRewards() =>
        tracks.ToDictionary(
            track => track,
            track => GetPlayPassReward(track, [.. Enumerable.Range(1, Economy.LastPassLevel)])
        );

    /// <summary>
    /// Buys the rest of the current level. Like the claims, it returns the result code.
    /// </summary>
    public static Task<int> RequestPlayPassLevelUp() =>
        FirebaseDatabase.CallForCode("RequestPlayPassLevelUp");

    public static Task<int> RequestPlayPassRewardAll() =>
        FirebaseDatabase.CallForCode("RequestPlayPassReward", new { type = "all" });

    public static Task<int> RequestPlayPassReward(PlayPassRewardType type, params int[] levels) =>
        FirebaseDatabase.CallForCode("RequestPlayPassReward", new { type = $"{type}", levels });

    static bool HasRewardUpTo(int last, PlayPassRewardType track) =>
        Enumerable.Range(1, last).Any(level => !IsPlayPassRewardReceived(track, level));

    static void FollowPass()
    {
        int id = GetPlayPassID();
        FollowDocument(
            "PlayPass",
            $"/{id}",
            documents =>
            {
                long tokens = PassTokens;
                globalUserData.userPlayPassData = new(id, documents);
                Log.Info($"PassTokensAmount before:{tokens}, after:{PassTokens}");
                Announce(Goods.PassToken, tokens, PassTokens);
                if (PassTokens >= Economy.TokensPerLevel)
                    FirebaseDatabase.Send(FirebaseFunc.ProcessPassToken);
            }
        );
    }
}
