/*
 * Shows parts that are used across the game: tooltips, a blocker and a notice over the title, and
 * a board of buttons in their various states. The tooltip scenes go through Tip, which opens the
 * title, puts an empty node at a chosen place and has TooltipManager explain the given content
 * beside it. ShellButtons plays nothing and just returns its board, which Scenes opens.
 */
namespace Morvellan.Gallery;

public static class Shell
{
    /// <summary>
    /// Built once and shared by every use in the process, so it must not be changed by a scene. It
    /// skips three buffs and takes the next twelve, each with an amount of 3.
    /// </summary>
    static readonly STooltip twelve = new()
    {
        buffs = BuffManager.AllBuffs.Skip(3).Take(12).ToDictionary(buff => buff, _ => 3),
    };

    static void Tip(Headless game, Vec2 at, STooltip info)
    {
        Accounts.Title(game);
        // The node draws nothing of its own; it gives the tooltip a 70 by 70 target. The title has
        // to be opened first, because ViewManager.Instance is used without a null check.
        var focus = ViewManager.Instance!.Add(new Node { At = at, Size = (70, 70) });
        TooltipManager.Explain(info, focus);
        game.Run(1);
    }

    public static void TooltipTwelve(Headless game) => Tip(game, (540, 400), twelve);

    /// <summary>
    /// Sits close to the left edge, where a tooltip has little room on that side. The braces
    /// without "new" add to the dictionaries that STooltip already holds, rather than replacing
    /// them.
    /// </summary>
    public static void TooltipLeft(Headless game) =>
        Tip(
            game,
            (50, 300),
            new() { buffs = { [EBuff.BloodyShield] = 12 }, relics = { ["Potato"] = (3, false) } }
        );

    /// <summary>
    /// The counterpart near the right edge, low on the screen. The second intention is all zeros,
    /// which puts an empty entry beside a real one.
    /// </summary>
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
        // Asks the first box for its nested tooltips directly, so no press is needed.
        Playing.OnScreen<TooltipBox>().First().ShowTooltip(false);
        game.Run(1);
    }

    public static void BlockerInvalidClient(Headless game) =>
        Accounts.OverTitle(game, () => TopView.ShowInvalidClient().Forget());

    public static void NoticeOverScreen(Headless game) =>
        Accounts.OverTitle(game, () => ViewManager.Show<PopupNoticeGet>().SetRelic("Potato"));

    [IntendedFault("TooSmall", "Empty")]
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

    /// <summary>
    /// Makes a button with a title and a price of five stones below it; isOn decides whether it can
    /// be pressed.
    /// </summary>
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
