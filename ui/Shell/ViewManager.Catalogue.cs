namespace MorvellanUI;

partial class ViewManager
{
    /// how to make each popup, by its name
    public static readonly Dictionary<string, Func<PopupBase>> Catalogue = new()
    {
        ["PopupNotice"] = () => new PopupNotice(),
        ["GMNotice"] = () => new PopupNotice(),
        ["NoticeNo"] = () => new PopupNoticeNo(),
        ["NoticeGet"] = () => new PopupNoticeGet(),
        ["NoticeLose"] = () => new PopupNoticeGet(),
    };
}
