using static MorvellanLogic.FirebaseDatabase;

namespace MorvellanLogic;

public enum fb_ConsumeStonesResultCode
{
    Succeed = 0,
    NotEnoughStones = -2,
    WrongStoneType = -3,
    WrongSumAmount = -4,
}

public enum fb_ConsumeKeysResultCode
{
    Succeed = 0,
    NotEnoughKeys = -2,
    WrongKeyType = -3,
    WrongSumAmount = -4,
}

public enum fb_LevelUpRewardResultCode
{
    Succeed = 0,
    IsAlreadyReceived = -1,
    NotEnoughLevel = -2,
    UpdateKeyError = -9,
    None = -99,
}

public enum LevelUpRewardType
{
    Base,
    Playpass,
    Playpass2,
}

public sealed record fb_ConsumeStonesResult(fb_ConsumeStonesResultCode resultCode, int afterAmount);

/// <param name="chargedAmount">The whole charge; 0 if the server refuses.</param>
/// <param name="lastStandardDayTime">When the day's charge began, in local time.</param>
public readonly record struct SnackSlotChargeData(int chargedAmount, DateTime lastStandardDayTime);

/// <summary>
/// One prize of a rune box: a rune, a rune that was turned into pieces, pieces, or a coupon.
/// </summary>
public sealed record RuneBoxReturnData(
    int rune = -1,
    int runeRank = -1,
    int runePiece = 0,
    int runeFusionCoupon = 0,
    bool openReward = false
)
{
    /// <summary>
    /// Reads a text such as "r3:10203/e1:7:10/p:15/c". Unknown kinds are skipped.
    /// </summary>
    public static List<RuneBoxReturnData> Parse(string text) =>
        [.. text.Split('/').Select(ParseEntry).OfType<RuneBoxReturnData>()];

    /// <summary>Reads an element of a purchase's "randomRuneResult".</summary>
    public static RuneBoxReturnData OfRune(Snapshot rune) =>
        new(
            rune["runeId"].Int ?? -1,
            rune["runeGrade"].Int ?? -1,
            rune["sumPiecesAmount"].Int ?? 0
        );

    /// <summary>Reads an element of "pulledItems".</summary>
    public static RuneBoxReturnData OfPulledItem(Snapshot item) =>
        item["type"].Text switch
        {
            "runePiece" => new(runePiece: item["amount"].Int ?? 0),
            "runeFusionCoupon" => new(runeFusionCoupon: item["amount"].Int ?? 0),
            _ => OfRune(item["result"].Children.LastOrDefault(Snapshot.Missing)),
        };

    static RuneBoxReturnData? ParseEntry(string entry) =>
        entry switch
        {
            ['c', ..] => new(runeFusionCoupon: 1),
            ['e', var rank, ..] => new(
                int.Parse(entry.Split(':')[1]),
                rank - '0',
                int.Parse(entry.Split(':')[2])
            ),
            ['p', _, .. var pieces] => new(runePiece: int.Parse(pieces)),
            ['r', var rank, _, .. var key] => new(int.Parse(key), rank - '0'),
            _ => null,
        };
}

/// <summary>
/// The client's side of the server's functions. What they change reaches <see cref="ClientData"/>
/// before their answer does. A refused call gives its code or its empty result; a failed one throws.
/// New calls belong here. <see cref="ClientData"/> and <see cref="FirebaseDatabase"/> hold only those
/// that are agreed to be theirs.
/// </summary>
public static class FirebaseFunc
{
    public static async Task<fb_ConsumeStonesResult> SendConsumeStones(
        ConsumeStonesType type,
        PaymentKey? key = null
    )
    {
        Log.Info($"consumeStonesType:{type}");
        Snapshot answer;
        try
        {
            answer = await CallHttpsFunction(
                "ConsumeStones",
                new
                {
                    type = $"{(int)type}",
                    key?.saveKey,
                    key?.payment,
                },
                envelope: Envelope.User
            );
        }
        catch (ServerException error)
        {
            Log.Warning($"consume stones failed with exception: {error.Message}");
            throw;
        }
        var result = new fb_ConsumeStonesResult(
            (fb_ConsumeStonesResultCode)answer.ResultCode,
            answer["afterAmount"].Int ?? 0
        );
        Log.Info($"resultData:{result}");
        if (result.resultCode == 0)
            Log.Info("confirm");
        return result;
    }

    /// <summary>Whether a new run's fee has been paid for a run that never began.</summary>
    public static bool IsPrepaid(ConsumeStonesType type) =>
        ClientData.Node($"PaidStarts/{(int)type}").Flag == true;

    public static Task PayStartByAdvert(ConsumeStonesType type) =>
        CallHttpsFunction("PayStartByAdvert", new { type = (int)type });

    /// <summary>Tells the server that the fee has bought its run.</summary>
    public static Task UsePaidStart(ConsumeStonesType type) =>
        CallHttpsFunction("UsePaidStart", new { type = (int)type });

    /// <summary>Has the server refund the run's payments beyond those that were delivered.</summary>
    public static Task SettleRunPayments(string saveKey, int delivered) =>
        CallHttpsFunction("SettleRunPayments", new { saveKey, delivered });

    /// <summary>Adds the stones that have grown since the last call.</summary>
    public static Task ChargeStones() => CallHttpsFunction("ChargeStones");

    /// <summary>Turns the collected stamps into levels of the pass.</summary>
    public static Task ProcessPassToken() => CallHttpsFunction("ProcessPassToken");

    public static Task<Snapshot> RequestLoginDaysReward(int[] days) =>
        CallHttpsFunction("RequestLoginDaysReward", new { days });

    public static async Task<CouponResult> RedeemCoupon(string couponCode) =>
        (CouponResult)await CallForCode("RedeemCoupon", new { couponCode });

    /// <summary>Erases the account.</summary>
    public static Task<int> RemoveUser() => CallForCode("RemoveUser");

    /// <summary>What the server will charge this account.</summary>
    public static int GetStonePrice(ConsumeStonesType type) =>
        IsPrepaid(type) ? 0
        : Economy.Stones.Prices[(int)type] is var price
        && price.Pass != null
        && ClientData.Node(price.Pass).Flag == true
            ? price.WithPass
        : price.Price;

    public static async Task<(
        fb_LevelUpRewardResultCode Code,
        int Keys,
        int Boxes
    )> SendLevelUpReward(int[] levels, LevelUpRewardType rewardType)
    {
        var answer = await CallHttpsFunction(
            "LevelUpReward",
            new { levels, rewardType },
            envelope: Envelope.User
        );
        var result = (
            Code: (fb_LevelUpRewardResultCode)answer.ResultCode,
            Keys: answer["keyAmount"].Int ?? 0,
            Boxes: answer["boxAmount"].Int ?? 0
        );
        Log.Info($"LevelUpReward finished resultData: {result}");
        return result;
    }

    public static Task<int> UseExpBoosterTicket(string saveKey, int exp, int ticketUsed) =>
        CallForCode(
            "UseExpTicket",
            new
            {
                saveKey,
                exp,
                ticketUsed,
            }
        );

    public static Task<int> UpgradeRuneSlot(int slotId, int level, RuneSlotPayment payment) =>
        CallForCode(
            "UpgradeRuneSlot",
            new
            {
                slotId,
                level,
                payType = (int)payment,
            },
            Envelope.None
        );

    public static Task<int> UnlockBanSlot(string slotType, int slotId, bool paidUnlock) =>
        CallForCode(
            "UnlockBanSlot",
            new
            {
                slotType,
                slotId,
                paidUnlock,
            },
            Envelope.None
        );

    public static Task<Snapshot> GetRandomBox(int count, string boxType) =>
        CallHttpsFunction(
            "GetRandomBox",
            new
            {
                count,
                nopay = true,
                boxType,
            }
        );

    /// <summary>Returns null if the server refuses.</summary>
    public static async Task<BossBoxPrize?> GetBossBox(
        string saveKey,
        int act,
        int difficulty,
        int gatewayLevel,
        bool adsWatched
    )
    {
        var answer = await CallHttpsFunction(
            "GetRandomBossBox",
            new
            {
                saveKey,
                act,
                difficulty,
                gatewayLevel,
                deviceId = DeviceId,
                adsWatched,
            }
        );
        return answer.IsSuccess && answer["pulledIndex"].Int is { } index
            ? new(index, answer["amount"].Int ?? 0)
            : null;
    }

    public static async Task<List<RuneBoxReturnData>> GetRuneRandomBox(string boxType, int count)
    {
        var answer = await CallHttpsFunction(
            boxType == "Etheric" ? "GetEthericRuneBox" : "GetRuneRandomBox",
            new { count, boxType }
        );
        return answer.IsSuccess ? RuneBoxReturnData.Parse(answer["rewards"].Text ?? "") : [];
    }

    public static async Task<List<int>> GetSnackRandomBox(string boxType, int count)
    {
        var answer = await CallHttpsFunction("GetSnackRandomBox", new { count, boxType });
        return answer.IsSuccess ? answer["rewards"].Ints : [];
    }

    /// <summary>
    /// Asks for a change of the owned snacks by their ids, such as -1 for one that the run takes.
    /// Returns the changes made: those of the first call for this "saveKey".
    /// </summary>
    public static async Task<Dictionary<int, int>> UpdateOwnedSnack(
        string saveKey,
        Dictionary<int, int> updateSnackList
    )
    {
        var request = Json.From(updateSnackList)!.AsObject();
        request["saveKey"] = saveKey;
        var answer = await CallHttpsFunction("UpdateOwnedSnack", request);
        var changes = Changes("increaseSnacks", 1)
            .Concat(Changes("decreaseSnacks", -1))
            .Concat(Changes("decreaseAndIncreaseSnacks", 0));
        return answer.IsConfirmed ? changes.ToDictionary() : [];

        IEnumerable<(int, int)> Changes(string list, int change) =>
            answer[list].Ints.Select(id => (id, change));
    }

    public static async Task<SnackSlotChargeData> ChargeSnackSlot(int chargeAmount)
    {
        var answer = await CallHttpsFunction("ChargeSnackSlot", new { chargeAmount });
        return new(
            answer["chargedAmount"].Int ?? 0,
            answer["chargedDate"].Whole is { } date
                ? WallClock.ToLocal(DateTime.UnixEpoch.AddMilliseconds(date))
                : default
        );
    }

    /// <summary>Returns the whole charge, or 0 if the server refuses.</summary>
    public static async Task<int> UnlockSnackSlot(int keyAmount) =>
        (await CallHttpsFunction("UnlockSnackSlot", new { keyAmount }))["chargedAmount"].Int ?? 0;

    public static Task<List<int>> ComposeSnack(
        List<int> composeSnackList,
        bool isGeneralCompose,
        string paymentKey
    ) =>
        CallForSnacks(
            isGeneralCompose ? "ComposeSnack" : "ReinforcedComposeSnack",
            new { composeSnackList, paymentKey },
            "updatedSnack"
        );

    public static Task<List<int>> ReturnSnack(string saveKey, List<int> returnSnackList) =>
        CallForSnacks("ReturnSnack", new { saveKey, returnSnackList }, "returnSnacks");

    static async Task<List<int>> CallForSnacks(string name, object parameters, string list)
    {
        var answer = await CallHttpsFunction(name, parameters);
        return answer.IsConfirmed ? answer[list].Ints : [];
    }
}
