namespace MorvellanUI;

partial class RuneSlot
{
    readonly Drawing<(bool IsLocked, ButtonPaper? Frame)> hollow = new Drawing<(
        bool,
        ButtonPaper?
    )>(PaintHollow, (false, null), 52).Filling();

    [Allows(LayoutFault.Loose, "The slot's level hangs below it")]
    readonly Drawing<(int Level, bool HasButton)> pips = new(PaintPips, (0, false), 16)
    {
        At = (76, 181),
        Size = (160, 38),
        Active = false,
    };
    readonly RuneStone rune = new() { At = (76, 82), IsTouchable = false };
    readonly Picture SlotLockImage = new("Goods/lock")
    {
        At = (76, 80),
        Size = (72, 72),
        Active = false,
    };
    readonly SlotButton equipButton = new(SlotButton.Put) { At = (76, 82), Active = false },
        changeButton = new(SlotButton.Swap, 56) { At = (134, 24), Active = false },
        SlotUnlockBtn = new("Icon/padlock-open", 56) { At = (134, 24), Active = false },
        SlotUpgradeBtn =
            new("Icon/upgrade", 48)
            {
                At = (134, 179),
                Paper = ButtonPaper.Page,
                Active = false,
            };
    readonly ClearButton clearButton = new() { At = (134, 24), Active = false };
    readonly AppearenceImage appearenceImage = new() { At = (76, 181) };

    protected override Node[] Nodes =>
        [
            hollow,
            pips,
            SlotLockImage,
            appearenceImage,
            rune,
            equipButton,
            SlotUnlockBtn,
            changeButton,
            clearButton,
            SlotUpgradeBtn,
        ];

    void ShowCondition(int? requiredClear)
    {
        var (kind, level) = requiredClear switch
        {
            null => (EUnlockAppearence.Always, -1),
            > LastDifficulty => (EUnlockAppearence.Gateway, requiredClear.Value - LastDifficulty),
            _ => (EUnlockAppearence.Challenge, requiredClear.Value),
        };
        appearenceImage.SetAppearence(kind, level);
    }

    /// <summary>
    /// A copy of this slot for the upgrade dialog, and what would open it for free.
    /// </summary>
    Column Preview()
    {
        var copy = new RuneSlot { At = (100, 90) };
        copy.Init(slotId, SlotRank);
        copy.SetRune(Id, Rank);
        var preview = new Column
        {
            Fit = Fit.Both,
            Align = (.5f, 0),
            Spacing = (0, 20),
            Children = [new Node { Size = (200, 212), Children = [copy] }],
        };
        if (ConditionTerm(TextParameters.On(preview)) is { } condition)
            preview.Add(NoticePage.Text(term: condition));
        return preview;
    }

    /// <summary>
    /// The text about the win that opens this locked slot for free, or null for a slot that is always
    /// bought.
    /// </summary>
    string? ConditionTerm(TextParameters texts)
    {
        if (RequiredClear is not { } required)
            return null;
        bool isGateway = required > LastDifficulty;
        texts.Set(
            "Level",
            isGateway
                ? $"{required - LastDifficulty}"
                : $"{{[{DifficultyManager.GetDifficultyTerm(required)}]}}"
        );
        return $"Rune_UI/#Slot_{(IsFree ? "Earned_" : "")}{(isGateway ? "Gateway" : "Challenge")}";
    }

    static void PaintHollow(SKCanvas canvas, SKRect box, (bool IsLocked, ButtonPaper? Frame) look)
    {
        if (look.Frame is { } paper)
        {
            var frame = PagePaper.Hexagon(box, 96);
            canvas.Glow(frame, paper.Low, 12);
            canvas.Lay(frame, paper.High, paper.Low, SKColors.White, strength: 0);
        }
        canvas.Socket(PagePaper.Hexagon(box, 86), look.IsLocked);
        if (!look.IsLocked)
            canvas.Stitch(PagePaper.Hexagon(box, 75), (look.Frame?.High ?? Haze).Fade(.8f));
    }

    static void PaintPips(SKCanvas canvas, SKRect box, (int Level, bool HasButton) look)
    {
        float left = look.HasButton ? 18 : 38;
        canvas.Lay(Box(box, 19), Dusk, Night, Haze.Fade(.5f), 2, 3, 5, .5f);
        for (int pip = 0; pip <= RuneSlots.MaxLevel; pip++)
            canvas.Tint(
                Regular(left + pip * 21, box.MidY, 11, 4, .1f),
                pip <= look.Level ? GradeTab.ColourOf(pip) : Ink
            );
    }
}
