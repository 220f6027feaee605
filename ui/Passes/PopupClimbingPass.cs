namespace MorvellanUI;

/// <summary>The climbing pass, which pays for each height that is cleared in a season.</summary>
[Popup("ClimbingPass")]
public sealed partial class PopupClimbingPass : PeriodPopup
{
    const string PassId = "morvellan_climbing_pass";
    const float ScrollSeconds = .3f;

    static readonly string[] forceAuxTerms = [$"IAP/{PassId}_sub", "PopupClimbingPass/#Season"];

    static readonly Product[] rewards =
    [
        .. Products
            .All.Values.Where(product => product.Kind == ProductKind.ClimbingReward)
            .OrderBy(product => product.Level),
    ];

    /// <summary>The row that the list was last scrolled to.</summary>
    int? target;

    internal static bool IsOwned => ClientData.IsAlreadyPurchased(PassId);

    protected override DateTime PeriodEnd => ClientData.SeasonEndUtc;

    public void ReceiveAll()
    {
        string[] ids = [.. rewards.Where(ClimbingPassItem.CanAcquire).Select(reward => reward.Id)];
        if (ids.Length > 0)
            FirebaseFunc.PurchaseItems(ids, merge: true).Forget();
    }

    protected override void Reload()
    {
        climbingPassButton.Reload();
        auxPanel.Text = climbingPassButton.auxDesc;
        lockOverlay.Active = invitation.Active = !IsOwned;
        receiveAll.Active = IsOwned;
        receiveAll.Interactable = ClientData.HasAnyUnusedClimbingPassCoupon;
        list.PaddingEnd = IsOwned ? 0 : 96;
        list.Refresh();

        // Heights are cleared in order, so a row that can be received lies before all that cannot.
        int first = IsOwned ? Array.FindIndex(rewards, it => !ClimbingPassItem.IsAcquired(it)) : 0;
        if (first != target)
            list.ScrollTo(first, seconds: target == null ? 0 : ScrollSeconds);
        target = first;
    }
}
