namespace MorvellanLogic;

public enum fb_ReceiveNoticesResultCode
{
    Succeed = 0,
    NothingToReceive = -1,
    UpdateKeyError = -9,
    None = -99,
}

public enum fb_AchievementRewardResultCode
{
    Succeed = 0,
    NothingToReward = -1,
    UpdateKeyError = -9,
    None = -99,
}

public sealed record fb_ReceiveNoticesResult(
    fb_ReceiveNoticesResultCode resultCode,
    int receivedCount,
    long[]? fromCodes = null
);

public sealed record fb_SendAchievementReward(
    bool AllReward,
    int AchievementId = -1,
    int AchievementLevel = 0
);

public sealed record fb_AchievementRewardResult(
    fb_AchievementRewardResultCode resultCode,
    List<(int Id, int Level)> receivedList
);

/// <summary>
/// A present that waits for the player. Its texts come from outside: never show them as markup.
/// </summary>
public sealed class ReceiveNoticeData
{
    public const int MAX_COUNT = 10;

    public string key = "";
    public string? userID;
    public long userCode;
    public long date;
    public bool noticeReceived;
    public int keyAmount;
    public string? term;
    public string? titleTerm;
    public string? title;
    public string? message;
    public int runeBoxAmount;
    public int snackBoxAmount;
    public Dictionary<string, int> rewards = [];

    /// <summary>What the present holds, without goods that this version does not know.</summary>
    public IEnumerable<Goods> GetGoods() =>
        new Goods[]
        {
            new(Goods.Key, keyAmount),
            new("runeBoxT12345", runeBoxAmount),
            new("snackBoxT12345", snackBoxAmount),
        }
            .Concat(rewards.Select(reward => new Goods(reward.Key, reward.Value)))
            .Where(goods => goods.Amount > 0 && ClientData.resourceIds.Contains(goods.Id));

    /// <summary>Null for a node that is no present.</summary>
    public static ReceiveNoticeData? From(Snapshot node)
    {
        try
        {
            var present = node.As<ReceiveNoticeData>();
            present?.key = node.Key;
            return present;
        }
        catch (System.Text.Json.JsonException error)
        {
            Log.Error($"The present {node.Key} cannot be read: {error.Message}");
            return null;
        }
    }
}

partial class FirebaseDatabase
{
    /// <summary>Takes one present by its key, or "all".</summary>
    public static async Task<fb_ReceiveNoticesResult> SendReceiveNotices(string noticeKey)
    {
        Log.Info("CoSendReceiveNotices noticeKey:" + noticeKey);
        var answer = await CallHttpsFunction(
            "ReceiveNotices",
            new { noticeKey },
            envelope: Envelope.User
        );
        return new(
            (fb_ReceiveNoticesResultCode)answer.ResultCode,
            answer["receivedCount"].Int ?? 0,
            answer["fromCodes"].Exists ? answer["fromCodes"].Value.Wholes : null
        );
    }

    public static void RemoveNotice(string key) => SetUserValue("notices/" + key, null);

    public static Task<int> RequestAchievement(int id, int value) =>
        CallForCode("RequestAchievement", new { aid = $"{id}", value }, Envelope.User);

    public static Task<int> RequestAchievementReward(int id) =>
        CallForCode("RequestAchievementReward", new { aid = $"{id}" }, Envelope.User);

    public static async Task<fb_AchievementRewardResult> SendGetAchievementRewards(
        fb_SendAchievementReward request
    )
    {
        Log.Info($"CoSendGetAchievementRewards data:{request}");
        var answer = await CallHttpsFunction(
            "GetAchievementRewards",
            new
            {
                achievementId = $"{request.AchievementId}",
                achievementLevel = $"{request.AchievementLevel}",
                isAllReward = $"{request.AllReward}",
            },
            envelope: Envelope.User
        );
        var received = answer["receivedList"]
            .Children.Select(item =>
                (item["achievementId"].Int ?? 0, item["achievementLevel"].Int ?? 0)
            );
        return new((fb_AchievementRewardResultCode)answer.ResultCode, [.. received]);
    }

    public static Task<int> SendKillBoss(
        string saveKey,
        int saveSlot,
        int difficulty,
        int gatewayLevel,
        int act
    ) =>
        CallForCode(
            "KillBossProcess",
            new
            {
                systemId = DeviceId,
                saveSlot,
                saveKey,
                bossAct = act,
                difficulty,
                gatewayLevel,
            },
            Envelope.Code
        );

    public static void SetEventSel(IEnumerable<int> ids) => SetIdList("eventSels", ids);

    public static void SetEnemyMeet(IEnumerable<int> ids) => SetIdList("enemyMeet", ids);

    public static void SetEnemyKill(IEnumerable<int> ids) => SetIdList("enemyKill", ids);

    public static void SetRelicAcquired(IEnumerable<int> ids) => SetIdList("relicAcquired", ids);

    public static void SetSpellAcquired(IEnumerable<int> ids) => SetIdList("spellAcquired", ids);

    static void SetIdList(string node, IEnumerable<int> ids)
    {
        UIntList list = [.. ids];
        SetUserValue(node, list.Encoded);
    }
}
