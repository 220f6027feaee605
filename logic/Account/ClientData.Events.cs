namespace MorvellanLogic;

/// <summary>
/// Changes of the account. Balance events pass the old and the new amount. While the account
/// loads, no gain is announced; other events are raised with <see cref="IsInitalized"/> still false.
/// </summary>
partial class ClientData
{
    /// <summary>Any amount has changed: the id of the goods, the old and the new amount.</summary>
    public static event Action<string, long, long>? OnChangedGoods;

    public static event Action<long, long>? OnChangedKey,
        OnChangedKey_Client,
        OnChangedEthericKey,
        OnChangedEthericKey_Client,
        OnChangedStone,
        OnChangedExpTicket,
        OnChangedPassTokens,
        OnChangedRunePiece,
        OnChangedBossAsh,
        OnChangedRuneFusionToken,
        OnChangedRuneFusionCoupon;

    public static event Action<long[], long[]>? OnChangedRuneTicket;

    /// <summary>How many boxes of the kind wait to be opened.</summary>
    public static event Action<long>? OnChangedDailyBox,
        OnChangedPremiumBox,
        OnChangedEthericBox;

    /// <summary>The type of a box, such as "T12345", and how many of it wait.</summary>
    public static event Action<string, long>? OnChangedRuneBox,
        OnChangedSnackBox;

    /// <summary>The rank and the key of a rune that has been added.</summary>
    public static event Action<int, int>? OnChangedRune;
    public static event Action<int>? OnRuneSlotUpgraded;

    /// <summary>The new counts of the held snacks whose counts have changed.</summary>
    public static event Action<Dictionary<int, int>>? OnChangedSnackList;
    public static event Action<EPet>? OnPetAcquired;

    /// <summary>The group and the stage.</summary>
    public static event Action<int, int>? OnUpdatePrologue;

    /// <summary>A present, and whether it has arrived since the sign-in.</summary>
    public static event Action<ReceiveNoticeData, bool>? OnNewNotice;
    public static event Action<ReceiveNoticeData>? OnDelNotice;

    /// <summary>A quest has counted this amount.</summary>
    public static event Action<QuestType, int>? OnClearQuest;

    /// <summary>
    /// A difficulty, or 100 + a gateway level, has been cleared for the first time this season.
    /// </summary>
    public static event Action<int>? OnClearNewDifficulty;

    /// <summary>
    /// The server is under maintenance until the time that this text names, or open again if it is
    /// null.
    /// </summary>
    public static event Action<string?>? OnMaintenance;

    /// <summary>
    /// The server has delivered one of the documents: "Rune", "Spell", "Ban", "Snack", "Quest" or
    /// "PlayPass".
    /// </summary>
    public static event Action<string>? OnDocumentChanged;

    public static event Action? OnLoginDaysReceivedChanged,
        OnUpdateWatchingAds,
        OnUpdateNoAds,
        OnUpdateNoAdsSale,
        OnUpdatePremiumPassSale,
        OnUpdateEthericPassSale,
        OnUpdateNoRewardAds,
        OnUpdatePlaypass,
        OnUpdatePlaypass2,
        OnUpdateDaily,
        OnUpdateFixedTermProducts,
        OnNoAdsBossBoxChanged,
        OnNonConsumableChanged,
        OnChangedPet,
        OnUpdateExp,
        OnLUPReceived,
        OnLUPReceived2,
        OnRemovedRune,
        OnUpdatePrologueStarCount,
        OnWeeklyRankChanged,
        OnChangedClimbingPassCoupon,
        OnFinishFirstGame,
        OnChangedProfile;

    /// <summary>The id of a pass, such as "premiumPass", that was bought or has ended.</summary>
    public static event Action<string>? OnChangedPassOwnership;
}
