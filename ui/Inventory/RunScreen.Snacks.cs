/*
 * Opens the run's snack notices and passes an event change on to the map's event popup.
 */
namespace MorvellanUI;

partial class RunScreen
{
    public void ShowNewSnack(ESnack snack) =>
        ViewManager.Show<PopupNoticeGet>("NoticeGet").SetSnack((int)snack, 0);

    /// <summary>
    /// False if that popup is missing or of another type.
    /// </summary>
    public bool ChangeEvent() =>
        ViewManager.Instance?.GetPopup("Map_Event") is SpecialEventView view && view.ChangeEvent();

    public void ShowNoSnackSlot() =>
        ViewManager
            .Show<PopupNotice>()
            .SetTitleAndMessage("Snack_UI/#Snack", "PopupNotice/#Notice_NotUseSnack_NoEmpty");
}
