namespace IAP;

/// <summary>
/// Carries the simulated real-money purchases to the server. A purchase is pending from the moment
/// the player confirms it until the server has granted it, or has said that it never will.
/// </summary>
public static partial class IAPManager
{
    sealed class State
    {
        public bool IsProcessingPurchase;
        public string LastPurchasedProductId = "";
    }

    /// <summary>Tells whether a restore has delivered all that was pending.</summary>
    public static event Action<bool>? OnRestoreCompleted;

    public static bool IsProcessingCashPurchase => Current.IsProcessingPurchase;

    /// <summary>The first product of the latest request, for the buttons that buy again.</summary>
    public static string lastPurchasedProductId
    {
        get => Current.LastPurchasedProductId;
        set => Current.LastPurchasedProductId = value;
    }

    static State Current => AccountState.Current.Get<State>();
    static PendingReceipts Pending => new(FirebaseDatabase.userID);

    /// <summary>
    /// Delivers what an earlier session has left pending, and returns whether nothing is left. A
    /// failure does not throw: the purchases stay for the next try.
    /// </summary>
    public static async Task<bool> InitializeIAP()
    {
        try
        {
            var pending = Pending;
            foreach (var receipt in pending.All)
                if (receipt.UserId == FirebaseAuth.UserId)
                    await PurchaseItem(pending, receipt);
            return pending.All.Length == 0;
        }
        catch (Exception error)
            when (error is ServerException or IOException or UnauthorizedAccessException)
        {
            Log.Warning($"Pending purchases are not delivered yet: {error.Message}");
            return false;
        }
    }

    /// <summary>
    /// What was granted is part of the account, so only pending purchases remain.
    /// </summary>
    public static async Task RestorePurchasedItems()
    {
        bool isComplete = await InitializeIAP();
        OnRestoreCompleted?.Invoke(isComplete);
    }

    /// <summary>
    /// Buys a product that is sold for cash. Returns the server's answer, or null if another
    /// purchase is running. A failed call throws and leaves the purchase pending.
    /// </summary>
    public static async Task<Snapshot?> InitiatePurchase(string id)
    {
        var state = Current;
        if (state.IsProcessingPurchase)
            return null;
        state.IsProcessingPurchase = true;
        try
        {
            var pending = Pending;
            return await PurchaseItem(pending, pending.Issue(id));
        }
        finally
        {
            state.IsProcessingPurchase = false;
        }
    }

    static async Task<Snapshot> PurchaseItem(PendingReceipts pending, Receipt receipt)
    {
        var answer = await FirebaseDatabase.CallHttpsFunction(
            "PurchaseItems",
            new
            {
                receipt = receipt.Text,
                productIds = (string[])[receipt.ProductId],
                platform = Receipt.Platform,
            }
        );
        // A host may honour receipts later; every other refusal would only be repeated.
        // A receipt that cannot be removed does no harm, because the server grants each only once.
        if ((PurchaseState)answer.ResultCode != PurchaseState.error_IAP_server)
            Log.Guard(() => pending.Finish(receipt));
        if (
            answer["isRepeat"].Flag == false
            && GetCashProductInfo(receipt.ProductId) is { } product
        )
            MeasurementManager.TrackRevenueEventAll(product);
        return answer;
    }
}
