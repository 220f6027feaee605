/*
 * Lays out the settings popup as a page of nine rows beside a full backdrop node. Row pairs a
 * heading with a control, and both take their height from Middle, so the row number alone places
 * them. The controls are fields because the handlers, the loading and the saving in the class's
 * other half need to reach them after Nodes has put them in the tree.
 */
namespace MorvellanUI;

partial class SettingsPopup
{
    /// <summary>
    /// Middle of row 0 and the distance between rows. Row 8 lies at 160 + 8 × 108 = 1024 on a page
    /// 1146 high, so a further row at 1132 needs a taller page.
    /// </summary>
    const float FirstRow = 160,
        RowHeight = 108;

    /// <summary>
    /// Also the scale of the speed conversions: three steps put the slider at 0, 1/3, 2/3 or 1, for
    /// speeds 1 to 4. Each speed needs its own heading term, which ShowSpeed looks up by number.
    /// </summary>
    const int HighestSpeed = 4;

    readonly Backdrop backdrop = new();
    /// <summary>
    /// The options must keep the order of languageSetting, because the Changed handler uses the
    /// chosen index on that same list.
    /// </summary>
    readonly PaperDropDown language = new()
    {
        Size = (440, 88),
        Options =
        [
            .. LanguageSetting.languageSetting.Select(it => new Option("")
            {
                Text = it.displayText,
            }),
        ],
    };
    readonly PaperSlider masterVol = Volume(),
        BGMVol = Volume(),
        SFXVol = Volume(),
        UIVol = Volume(),
        gameSpeedSlider = new() { Size = (440, 60), Steps = HighestSpeed - 1 };
    readonly PaperToggle fps30 = new(),
        rewardPassWarning = new(),
        spellRewardPassWarning = new();
    /// <summary>
    /// Starts without a term because ShowSpeed sets one that names the current speed.
    /// </summary>
    readonly Label gameSpeedText = Heading(5);

    protected override Node[] Nodes =>
        [
            backdrop,
            new PopupPage
            {
                At = (540, 960),
                Size = (860, 1146),
                IsTouchable = true,
                TitleTerm = "PopupMenu/#PopupMenu_Settings",
                Children =
                [
                    .. Row(0, "Language", language),
                    .. Row(1, "MasterVolume", masterVol),
                    .. Row(2, "BGMVolume", BGMVol),
                    .. Row(3, "SFXVolume", SFXVol),
                    .. Row(4, "UIVolume", UIVol),
                    gameSpeedText,
                    Control(5, gameSpeedSlider),
                    .. Row(6, "FPS30", fps30),
                    .. Row(7, "RewardPassWarning", rewardPassWarning),
                    .. Row(8, "SpellRewardPassWarning", spellRewardPassWarning),
                ],
            },
        ];

    static PaperSlider Volume() => new() { Size = (440, 60), Steps = 20 };

    static Node[] Row(int row, string name, Widget control) =>
        [Heading(row, $"PopupMenu/#PopupMenu_{name}"), Control(row, control)];

    static Label Heading(int row, string term = "") =>
        new()
        {
            At = (200, Middle(row)),
            Size = (280, 96),
            Face = Fonts.Label,
            TextSize = 36,
            MinSize = 28,
            Colour = Colours.Text,
            Align = (0, .5f),
            Term = term,
        };

    /// <summary>Places a control in a row, left-aligned with the other controls.</summary>
    static Widget Control(int row, Widget control)
    {
        // The position is the control's centre, so half its width is added: a slider 440 wide is
        // centred on 580 and spans 360 to 800.
        control.At = (360 + control.Width / 2, Middle(row));
        return control;
    }

    static float Middle(int row) => FirstRow + row * RowHeight;
}
