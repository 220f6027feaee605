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
        UnlockSlotBtn.Clicked += () =>
            Buy(() => FirebaseFunc.UnlockSnackSlot(requireKeyAmount)).Forget();
    }

    protected override void OnStart() => Refresh(isAnim: false);

    Task Charge(int ashes) =>
        Buy(async () => (await FirebaseFunc.ChargeSnackSlot(ashes)).chargedAmount);

    /// <summary>The call gives the whole charge, or 0 if the server refuses.</summary>
    async Task Buy(Func<Task<int>> call)
    {
        int open = SnackManager.GetUnlockedSlotCount();
        bool isCharged = await ServerCall.IsAccepted(async () =>
            await call() > 0 ? ResultCode.Success : ResultCode.NothingToDo
        );
        if (isCharged && SnackManager.GetUnlockedSlotCount() > open)
            ViewManager
                .Show<PopupNotice>()
                .SetTitleAndMessage("Snack_UI/#Snack", "PopupNotice/#Notice_Unlock_SnackSlot");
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
        Price(ChargeSlot10Btn, stepCharge, ClientData.BossAshes >= ChargeStep);
        Price(ChargeSlotMaxBtn, maxCharge, isAffordable: true);
        Price(UnlockSlotBtn, requireKeyAmount, ClientData.KeysTotalAmount >= requireKeyAmount);
    }

    static void Price(PaperButton button, int amount, bool isAffordable)
    {
        TextParameters.On(button).Set("N", $"{amount}");
        button.Interactable = amount > 0 && isAffordable;
    }

    static void ShowProgress(Bar bar, int amount, int max, bool isAnim)
    {
        bar.Text = $"{amount}/{max}";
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
