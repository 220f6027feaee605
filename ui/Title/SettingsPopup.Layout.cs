using MorvellanEngine;
using MorvellanEngine.Paper;

namespace MorvellanUI;

partial class SettingsPopup
{
    const float FirstRow = 160,
        RowHeight = 108;

    readonly Backdrop backdrop = new();
    readonly PaperDropDown language = new()
    {
        Size = (440, 88),
        Options = [.. LanguageSetting.languageSetting.Select(it => new Option("") { Text = it.displayText })],
    };
    readonly PaperSlider masterVol = Volume(),
        BGMVol = Volume(),
        SFXVol = Volume(),
        UIVol = Volume();

    protected override Node[] Nodes =>
        [
            backdrop,
            new PopupPage
            {
                At = (540, 960),
                Size = (860, 720),
                IsTouchable = true,
                TitleTerm = "PopupMenu/#PopupMenu_Settings",
                Children =
                [
                    .. Row(0, "Language", language),
                    .. Row(1, "MasterVolume", masterVol),
                    .. Row(2, "BGMVolume", BGMVol),
                    .. Row(3, "SFXVolume", SFXVol),
                    .. Row(4, "UIVolume", UIVol),
                ],
            },
        ];

    static PaperSlider Volume() => new() { Size = (440, 60), Steps = 20 };

    static Node[] Row(int row, string name, Widget control)
    {
        float middle = FirstRow + row * RowHeight;
        control.At = (580, middle);
        return
        [
            new Label
            {
                At = (200, middle),
                Size = (280, 60),
                Face = Fonts.Label,
                TextSize = 36,
                MinSize = 24,
                Colour = Colours.Text,
                Align = (0, .5f),
                Term = $"PopupMenu/#PopupMenu_{name}",
            },
            control,
        ];
    }
}
