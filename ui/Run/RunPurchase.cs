namespace MorvellanUI;

/// <summary>Pays stones for something within the current run.</summary>
public static class RunPurchase
{
    /// <inheritdoc cref="Pay(long, Func{PaymentKey, Task{bool}}, bool)"/>
    public static Task<bool> Pay(ConsumeStonesType type) =>
        Pay(
            FirebaseFunc.GetStonePrice(type),
            key =>
                ServerCall.IsAccepted(async () =>
                    (await FirebaseFunc.SendConsumeStones(type, key)).resultCode
                )
        );

    /// <summary>
    /// Returns whether the stones were taken. Says why not, except for a quiet call that has failed.
    /// They are refunded unless the caller goes on with <see cref="Complete"/>.
    /// </summary>
    public static async Task<bool> Pay(
        long price,
        Func<PaymentKey?, Task<bool>> buy,
        bool isQuiet = false
    )
    {
        var slot = SaveSlot.Current;
        if (slot != null && !await ServerCall.Try(slot.SettlePayments, isQuiet))
            return false;
        if (ClientData.Stones >= price)
            return await buy(slot?.BeginPayment());
        ViewManager.Show<PopupNoticeNo>().SetStone();
        return false;
    }

    /// <inheritdoc cref="SaveSlot.CompletePayment"/>
    public static void Complete() => SaveSlot.Current?.CompletePayment();
}
