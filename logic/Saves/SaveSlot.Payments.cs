namespace MorvellanLogic;

/// <summary>Identifies a payment within a run to the server. Payments count from 1.</summary>
public sealed record PaymentKey(string saveKey, int payment);

/// <summary>
/// Keeps the server's payments and the saved run in step: what was paid is either in the save or
/// refunded.
/// </summary>
partial class SaveSlot
{
    /// <summary>
    /// Whether the server may hold a payment for which the run has received nothing.
    /// </summary>
    bool isPaymentInDoubt;

    /// <inheritdoc cref="SaveSlotData.payments"/>
    public int Payments => slotInfo?.payments ?? 0;

    /// <summary>Returns the key to send with the next payment, or null without a run.</summary>
    public PaymentKey? BeginPayment()
    {
        isPaymentInDoubt = true;
        return slotInfo == null ? null : new(SaveKey, slotInfo.payments + 1);
    }

    /// <summary>
    /// Call this right before the change that was paid for, which must save in full.
    /// </summary>
    public void CompletePayment()
    {
        slotInfo?.payments += 1;
        isPaymentInDoubt = false;
    }

    /// <summary>Has the server refund a payment that was never completed.</summary>
    public async Task SettlePayments()
    {
        if (!isPaymentInDoubt || slotInfo == null || !ClientData.IsInitalized)
            return;
        await FirebaseFunc.SettleRunPayments(slotInfo.saveKey, slotInfo.payments);
        isPaymentInDoubt = false;
    }
}
