namespace MorvellanUI;

partial class RunScreen
{
    public void ShowNewSnack(ESnack snack) =>
        ViewManager.Show<PopupNoticeGet>("NoticeGet").SetSnack((int)snack, 0);

    public void ShowNoSnackSlot() =>
        ViewManager
            .Show<PopupNotice>()
            .SetTitleAndMessage("Snack_UI/#Snack", "PopupNotice/#Notice_NotUseSnack_NoEmpty");
}
