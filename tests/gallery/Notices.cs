/*
 * Lays notices out side by side as still sheets, and plays the unlock notice on a running game.
 * Get and No make a notice and hand it to a setter; Run and Account collect eight each. Sheet
 * calls such a maker, strips what a notice needs only when it stands alone, and puts each one into
 * a cell of a grid.
 */
namespace Morvellan.Gallery;

/// <summary>All kinds of notices, eight per scene.</summary>
public static class Notices
{
    /// <summary>
    /// Takes a maker instead of finished notices, so they are built only when the sheet is.
    /// </summary>
    static Node Sheet(Func<NoticeBase[]> make)
    {
        var notices = make();
        foreach (var notice in notices)
        {
            // Every notice passed in must contain a Backdrop, or this line throws; NoticePage may
            // be missing.
            notice.Find<Backdrop>()!.Active = false;
            // The brief ones stand higher in the window.
            notice.Find<NoticePage>()?.Anchor = Vec2.Half;
        }
        // Two columns filled row by row: notice 3 goes to (540, 480). A window of 900 by 800 at
        // scale .6 covers 540 by 480, exactly the grid's step, and clipping keeps a notice out of
        // its neighbour's cell. Change these numbers together.
        return new Board
        {
            Components = [new LocalizationGlobalParamsManager()],
            Children =
            [
                .. notices.Select(
                    (notice, i) =>
                        new Node
                        {
                            At = (i % 2 * 540, i / 2 * 480),
                            Pivot = Vec2.Zero,
                            Size = (900, 800),
                            Scale = (.6f, .6f),
                            Clips = true,
                            Children = [notice],
                        }
                ),
            ],
        };
    }

    /// <summary>
    /// Loss or gain is fixed in the constructor, before the setter fills in the content.
    /// </summary>
    static PopupNoticeGet Get(Action<PopupNoticeGet> set, bool isLoss = false)
    {
        var notice = new PopupNoticeGet(isLoss);
        set(notice);
        return notice;
    }

    static PopupNoticeNo No(Action<PopupNoticeNo> set)
    {
        var notice = new PopupNoticeNo();
        set(notice);
        return notice;
    }

    static NoticeBase[] Run() =>
        [
            Get(it => it.SetGold(120)),
            Get(
                it =>
                {
                    // The content comes first and the title after it, so that the title given here
                    // is the one that stays.
                    it.SetHealthMax(-3);
                    it.SetTitle("PopupNotice/#Notice_LoseMaxHealth_Title");
                },
                isLoss: true
            ),
            Get(it =>
            {
                it.SetSpell("GrowingFlame");
                it.SetTitle(
                    "PopupNotice/#Notice_GetSpell_Title",
                    SRewardReason.FromRelic("Potato")
                );
            }),
            Get(it => it.SetRelic("Potato")),
            Get(it => it.SetElement(SElement.Rainbow)),
            Get(it => it.SetStat(true, 2)),
            Get(it => it.SetRune("Rune_Reflect|Rune_HP|Rune_Draw", 3)),
            Get(it => it.SetSnack((int)ESnack.FlameCandy, 2)),
        ];

    static NoticeBase[] Account() =>
        [
            Get(it => it.SetKey(3)),
            Get(it => it.SetRuneTicket(3, 2)),
            Get(it => it.SetBossAshes(new(2, [1, 2, 3, 4, 5]))),
            Get(it => it.SetNewDifficulty(3, 0)),
            Get(it => it.SetContent("passToken", "5")),
            No(it => it.SetStone()),
            No(it => it.SetRuneTicket(2)),
            No(it =>
            {
                // The message carries a tag and a parameter in braces, to show how raw error text
                // comes out. NoticesAccount declares the braces as an intended fault for this
                // reason.
                it.SetError("Common/#FailedToServerCall", "Timeout after 30 s <b>{[x]}");
                it.TitleTerm = "Common/#FailedToServerCall_Title";
            }),
        ];

    public static void NoticeUnlock(Headless game)
    {
        new TestAccount(game).OpenLobby();
        // The call is not awaited, and the second of game time below brings the notice on screen.
        PopupNotice
            .AnnounceUnlock(
                "Goods/snack",
                new Picture("Snack/HealJelly") { Size = (220, 220), IsOnPage = true },
                static () => { },
                default
            )
            .Forget();
        game.Run(1, frame: .1f);
    }

    /// <summary>
    /// The sheet shrinks its notices to .6, so small sizes are expected here. With three notices,
    /// the last stands alone in the second row.
    /// </summary>
    [IntendedFault("TooSmall")]
    public static Node NoticesOutcomes() =>
        Sheet(() =>
            [
                Get(it => it.SetHealth(31)),
                Get(it => it.SetLevel(7)),
                Get(
                    it =>
                    {
                        // The same element as in Run, but built as a loss and titled with a relic
                        // as the reason.
                        it.SetElement(SElement.Rainbow);
                        it.SetTitle(
                            "PopupNotice/#Notice_LoseEther_Title",
                            SRewardReason.FromRelic("Leaf")
                        );
                    },
                    isLoss: true
                ),
            ]
        );

    [IntendedFault("TooSmall")]
    public static Node NoticesRun() => Sheet(Run);

    [IntendedFault("{[x]}", "TooSmall")]
    public static Node NoticesAccount() => Sheet(Account);
}
