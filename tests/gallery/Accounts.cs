/*
 * Stages the title screen in a headless game and puts one popup, message or group of account
 * widgets over it. Scenes go through OverTitle, directly or by way of Trouble: it opens the views,
 * moves to the main view, runs the scene's action and then lets one second pass. Whatever the
 * popup depends on, such as a TestAccount, is therefore prepared before that call, while typing
 * and key presses come after it.
 */
using MorvellanServer;

namespace Morvellan.Gallery;

public static class Accounts
{
    [Idle("MainView > Button start", "There is no application to start.")]
    [Idle("accountButton", "There is no application to start.")]
    public static void Title(Headless game) => OverTitle(game, () => { });

    public static void Login(Headless game) =>
        OverTitle(game, () => ViewManager.Show<PopupLogin>());

    public static void LoginOfGuest(Headless game)
    {
        // The instance is discarded because only the effect of creating it on the game is wanted;
        // it has to exist before the title opens and UpdateButtons runs.
        _ = new TestAccount(game);
        OverTitle(game, () => ViewManager.Show<PopupLogin>().UpdateButtons());
    }

    public static void LoginWaiting(Headless game)
    {
        var account = new TestAccount(game);
        // Set before OverTitle, so that the link is already slow when UpdateButtons runs.
        account.Link.IsSlow = true;
        OverTitle(game, () => ViewManager.Show<PopupLogin>().UpdateButtons());
    }

    public static void EmailLogin(Headless game)
    {
        OverTitle(game, () => ViewManager.Show<PopupEmailLogin>());
        // Input follows OverTitle, so the popup has been on screen for a second before the first
        // key arrives.
        game.Type("moth@example.org");
        game.Press(Key.Tab);
        game.Type("a secret");
    }

    public static void EmailLink(Headless game) =>
        OverTitle(game, () => ViewManager.Show<PopupAccountConversion>());

    public static void TooLongName(Headless game)
    {
        OverTitle(
            game,
            () =>
            {
                var popup = PopupInputField.Open("PopupUserInfo/#UserInfo_ChangeNickName");
                // The limit and the filter are in place before any typing. The name typed below
                // has 22 letters, 6 more than the limit of 16.
                popup.CharacterLimit = 16;
                popup.ApplyFilterPatternNickname(EServiceCountries.KR);
            }
        );
        game.Type("MoonquillOfTheLampRoom");
    }

    public static void HostDown(Headless game) =>
        Trouble(game, ServerError.Unavailable, "127.0.0.1:5075");

    public static void Maintenance(Headless game) =>
        OverTitle(game, () => TopView.QuitForMaintenance("2027-01-01 06:00 KST", alpha: .7f));

    /// <summary>
    /// The attempt waits nine seconds but OverTitle runs only one, so the scene ends while the
    /// attempt is still pending. Forget is needed because the action can't await it.
    /// </summary>
    public static void SigningIn(Headless game) =>
        OverTitle(
            game,
            () => PopupRetry.Attempt(() => Frames.Seconds(9, default), default).Forget()
        );

    public static void OldVersion(Headless game) =>
        OverTitle(game, () => TopView.RequireUpdate("1.3.0"));

    public static void GuestUnknown(Headless game) =>
        Trouble(game, ServerError.Unauthenticated, "");

    public static void AccountUnknown(Headless game) =>
        OverTitle(
            game,
            () => PopupRetry.Open(new ServerException(ServerError.Unauthenticated), true)
        );

    public static void OpenedElsewhere(Headless game) =>
        Trouble(game, ServerError.OpenedElsewhere, "");

    public static void AccountDeleted(Headless game) =>
        Trouble(game, ServerError.AccountDeleted, "");

    public static void LaterBookmark(Headless game) =>
        OverTitle(
            game,
            () =>
            {
                var notice = ViewManager.Show<PopupNotice>();
                notice.SetTitle("PopupNotice/#Notice_SaveNewer_Title");
                notice.SetMessage(
                    "PopupNotice/#Notice_SaveNewer_Message",
                    ("VERSION", "1.3.0"),
                    ("FOLDER", "/home/moth/.local/share/morvellan/Newer")
                );
            }
        );

    public static void AccountPieces(Headless game)
    {
        var countries = new CountrySelector { Size = (700, 88) };
        countries.Init();
        countries.country = "jp";
        Node[] pieces =
        [
            new PlayerLevel(),
            new ExpBar { customExp = 1234 },
            new ConsumableViewer("runeTicket3"),
            new ExpBoosterTicket(),
            new RegionDropdown(),
            countries,
        ];
        // The empty action leaves the title bare; the returned view is needed to change its
        // background.
        var title = OverTitle(game, () => { });
        title.mainBGManager.OpenWormHole = true;
        var column = new Column
        {
            At = (540, 400),
            Fit = Fit.Both,
            Spacing = (0, 20),
            Children = pieces,
        };
        game.Open(new NightSheet { At = (540, 400), Size = (800, 560) }, column);
        // A frame passes between adding the column and opening the selector, so that the selector
        // is already part of a running scene.
        game.Step();
        countries.Open();
        game.Run(1);
    }

    /// <summary>
    /// Wraps the code and detail in a ServerException. AccountUnknown opens PopupRetry itself
    /// because it passes a second argument.
    /// </summary>
    static void Trouble(Headless game, ServerError code, string detail) =>
        OverTitle(game, () => PopupRetry.Open(new ServerException(code, detail)));

    internal static MainView OverTitle(Headless game, Action show)
    {
        var title = new MainView();
        var views = new ViewManager { Views = [title, new TopView()] };
        game.Open(views);
        // The manager is opened in the game first and the main view entered next; only then may
        // show run, since the actions reach the views through static calls such as
        // ViewManager.Show.
        views.GoToMainView();
        show();
        game.Run(1);
        return title;
    }
}
