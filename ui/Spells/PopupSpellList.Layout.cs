using MorvellanEngine;
using MorvellanEngine.Paper;

namespace MorvellanUI.Spells;

partial class PopupSpellList
{
    const int Columns = 3;
    const float SmallScale = .76f;

    static readonly Vec2 cell = (304, 380);

    readonly Spell preview = new() { At = (200, 290) };
    readonly Label counter = new()
    {
        At = (660, 300),
        Size = (480, 60),
        Colour = Colours.TextQuiet,
        Term = "PopupSelectSpell/#UI_SelectSpell_Remain",
    };
    readonly Toggle collapseTgl = new PaperToggle { At = (850, 500) };
    readonly ScrollArea area = new() { At = (0, 590), Pivot = Vec2.Zero, Size = (920, 760) };
    readonly PaperButton backBtn = new()
    {
        At = (230, 1430),
        Size = (380, 116),
        Term = "PopupSelectSpell/#UI_SelectSpell_Back",
    };
    readonly PaperButton confirmBtn = new()
    {
        At = (690, 1430),
        Size = (380, 116),
        Paper = ButtonPaper.Lamp,
        Term = "PopupSelectSpell/#UI_SelectSpell_Confirm",
    };

    public PopupSpellList()
    {
        Size = (920, 1500);
        area.Scrolled += Place;
        backBtn.Clicked += () => popup?.Hide();
        confirmBtn.Clicked += Confirm;
        collapseTgl.Changed += on => Collapse = on;
    }

    protected override Node[] Nodes =>
        [preview, counter, collapseTgl, area, backBtn, confirmBtn];
}
