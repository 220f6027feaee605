/*
 * Counts down beside a bar and tells its opener whether the player stayed to the end.
 * GoogleAds.ShowRewardedVideo shows the popup, waits until it has closed and then reads IsWatched,
 * so the flag must be set before the popup hides. The leave button only hides, which keeps the
 * flag false, while the end of the count sets it first.
 */
namespace MorvellanUI;

/// <summary>The intermission that stands in for a rewarded advert.</summary>
[Popup("BackupAds")]
public sealed class PopupBackupAds : PopupBase
{
    readonly NoticePage page = new() { TitleTerm = "Ads/#Intermission_Title" };
    readonly Bar progress = new()
    {
        Size = (600, 32),
        High = Rgb(0xffc65c),
        Low = Rgb(0xf2852b),
    };
    readonly CountDown countDown = new()
    {
        Size = (64, 64),
        Face = Fonts.Title,
        TextSize = 50,
        Colour = Colours.Text,
        Align = Vec2.Half,
    };

    public PopupBackupAds()
    {
        page.Body.Add(StoreScenes.Window(StoreScenes.Intermission));
        page.Body.Add(NoticePage.Text(term: "Ads/#Intermission_Message"));
        page.Body.Add(
            new Row
            {
                Fit = Fit.Both,
                Align = Vec2.Half,
                Spacing = (20, 0),
                Children = [progress, countDown],
            }
        );
        page.AddButton("Ads/#Intermission_Leave", () => Hide(), isNext: false).Size = (480, 104);
        countDown.onEnd += () =>
        {
            // IsShown is read before Hide changes it. A count that ends after the popup has closed
            // leaves the result false.
            IsWatched = IsShown;
            Hide();
        };
    }

    /// <summary>False if the intermission was closed before its end.</summary>
    public bool IsWatched { get; private set; }

    protected override Node Page => page;

    protected override void OnCreate() => Only<PopupBackupAds>.KeepNewest(this);

    protected override void OnUpdate()
    {
        base.OnUpdate();
        progress.Value = countDown.Progress;
    }
}
