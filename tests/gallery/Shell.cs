namespace Morvellan.Gallery;

public static class Shell
{
    static readonly STooltip twelve = new()
    {
        buffs = BuffManager.AllBuffs.Skip(3).Take(12).ToDictionary(buff => buff, _ => 3),
    };

    static void Tip(Headless game, Vec2 at, STooltip info)
    {
        Accounts.Title(game);
        var focus = ViewManager.Instance!.Add(new Node { At = at, Size = (70, 70) });
        TooltipManager.Explain(info, focus);
        game.Run(1);
    }

    public static void TooltipTwelve(Headless game) => Tip(game, (540, 400), twelve);

    public static void TooltipLeft(Headless game) =>
        Tip(
            game,
            (50, 300),
            new() { buffs = { [EBuff.BloodyShield] = 12 }, relics = { ["Potato"] = (3, false) } }
        );

    public static void TooltipRight(Headless game) =>
        Tip(
            game,
            (1020, 1700),
            new()
            {
                intentions = { (EEnemyActionType.Attack, 12, 3), (0, 0, 0) },
                keywords = { "관통" },
            }
        );

    /// <summary>A tooltip with the nested tooltips for the terms in its text.</summary>
    public static void TooltipSecond(Headless game)
    {
        Tip(game, (300, 700), new() { buffs = { [EBuff.BloodyShield] = 12 } });
        Playing.OnScreen<TooltipBox>().First().ShowTooltip(false);
        game.Run(1);
    }

    public static void Blocker(Headless game) =>
        Accounts.OverTitle(
            game,
            () =>
                TopView.SetBlockInteraction(
                    true,
                    "The shop opens again at nine.\nUntil then your book stays as it is.",
                    "Sweeping the floor",
                    .7f,
                    timer: 10
                )
        );

    public static void NoticeOverScreen(Headless game) =>
        Accounts.OverTitle(game, () => ViewManager.Show<PopupNoticeGet>().SetRelic("Potato"));

    public static Node ShellButtons() =>
        new Board
        {
            Children =
            [
                new ButtonGroup("1", "2", "3") { At = (540, 200) },
                new SeasonButton
                {
                    At = (540, 340),
                    Size = (300, 110),
                    Text = "Season",
                    targetDateTime = WallClock.UtcNow.AddDays(12),
                },
                Priced("Look again", true, 480),
                Priced("이어서 다시 도전하기", false, 620),
                new RelicButton
                {
                    Id = "Potato",
                    At = (440, 760),
                    Size = (100, 100),
                },
                new RelicButton { At = (640, 760), Size = (100, 100) },
                new LobbyToggleButton { At = (430, 900), Label = { Text = "Runes" } },
                new LobbyToggleButton
                {
                    At = (650, 900),
                    Label = { Text = "Deck" },
                    IsOn = true,
                },
                new SpellButton { Id = "Shield", At = (540, 1280) },
            ],
        };

    static MorvellanButton Priced(string title, bool isOn, float y)
    {
        var button = new MorvellanButton { At = (540, y), Interactable = isOn };
        button.SetTitle(title);
        button.SetAux("<sprite name=stone>5");
        return button;
    }

    public static void TooltipSpell(Headless game) =>
        Tip(game, (300, 700), new() { spells = { "GrowingFlame" } });
}

/// <summary>All kinds of notices, eight per scene.</summary>
public static class Notices
{
    static Node Sheet(Func<NoticeBase[]> make)
    {
        var notices = make();
        foreach (var notice in notices)
            notice.Find<Backdrop>()!.Active = false;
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
            Get(it => it.SetHealthMax(-3), isLoss: true),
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
            Get(it => it.SetBossAshes(2, [1, 2, 3, 4, 5])),
            Get(it => it.SetNewDifficulty(3, 0)),
            Get(it => it.SetContent("passToken", "5")),
            No(it => it.SetStone()),
            No(it => it.SetRuneTicket(2)),
            No(it => it.SetError("Common/#FailedToServerCall", "Timeout after 30 s <b>{[x]}")),
        ];

    public static Node NoticesOutcomes() =>
        Sheet(() =>
            [
                Get(it => it.SetHealth(31)),
                Get(it => it.SetHealth(0)),
                Get(it => it.SetLuck(true)),
                Get(it => it.SetLuck(false), isLoss: true),
            ]
        );

    public static Node NoticesRun() => Sheet(Run);

    [IntendedFault("{[x]}")]
    public static Node NoticesAccount() => Sheet(Account);
}
