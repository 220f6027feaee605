namespace MorvellanUI;

/// <summary>Opens the next snack slot, bit by bit with boss ashes or at once with keys.</summary>
[Popup("UnlockSnackSlot")]
public sealed partial class PopupUnlockSnackSlot : PopupBase
{
    const int ChargeStep = 50;

    int stepCharge,
        maxCharge,
        requireKeyAmount;

    protected override void OnCreate()
    {
        ChargeSlot10Btn.Clicked += () => Charge(stepCharge).Forget();
        ChargeSlotMaxBtn.Clicked += () => Charge(maxCharge).Forget();
        UnlockSlotBtn.Clicked += () => UnlockNow().Forget();
    }

    protected override void OnStart() => Refresh(isAnim: false);

    async Task Charge(int ashes)
    {
        if (await PopupYesNo.Ask("Snack_UI/#Charge_YesNo", CostType.bossAsh, ashes, UntilHidden))
            await Buy(() => FirebaseFunc.ChargeSnackSlot(ashes));
    }

    async Task UnlockNow()
    {
        int price = requireKeyAmount;
        if (await PopupYesNo.Ask("Snack_UI/#Unlock_YesNo", CostType.key, price, UntilHidden))
            await Buy(() => FirebaseFunc.UnlockSnackSlot(price));
    }

    async Task Buy(Func<Task<int>> call)
    {
        if (await ServerCall.IsAccepted(call))
            SoundPlayer.Instance?.PlayUISound(Sounds.Gain);
        if (IsShown)
            Refresh(isAnim: true);
    }

    void Refresh(bool isAnim)
    {
        if (SnackManager.GetUnlockedSlotCount() == SnackSlots.Count)
        {
            Hide();
            return;
        }
        int charge = SnackManager.userSnackData.slotChargeAmount,
            today = SnackManager.ChargedToday,
            room = SnackSlots.ChargeRoom(charge, today);
        SnackManager.GetSnackSlotChargeAmount(out int current, out int max);
        ShowProgress(totalCharge, current, max, isAnim);
        ShowProgress(dailyCharge, today, SnackSlots.DailyCharge, isAnim);
        pockets.Refresh();

        stepCharge = Math.Min(room, ChargeStep);
        maxCharge = (int)Math.Min(room, ClientData.BossAshes);
        requireKeyAmount = SnackSlots.KeyPrice(charge);
        Offer(ChargeSlot10Btn, stepCharge, ClientData.BossAshes >= ChargeStep);
        Offer(ChargeSlotMaxBtn, maxCharge, isAffordable: true);
        // Beside "all", the same amount offers no choice.
        ChargeSlot10Btn.Active = stepCharge != maxCharge;
        Offer(UnlockSlotBtn, requireKeyAmount, ClientData.KeysTotalAmount >= requireKeyAmount);
    }

    static void Offer(PaperButton button, int amount, bool isAffordable)
    {
        TextParameters.On(button).Set("N", $"{amount:N0}");
        button.Interactable = amount > 0 && isAffordable;
    }

    static void ShowProgress(Bar bar, int amount, int max, bool isAnim)
    {
        bar.Text = $"{amount:N0}/{max:N0}";
        float from = bar.Value,
            to = amount / (float)max;
        if (isAnim)
            Tween
                .Run(.5f, t => bar.Value = float.Lerp(from, to, t), Ease.CubicInOut)
                .After(.1f)
                .OwnedBy(bar);
        else
            bar.Value = to;
    }
}
