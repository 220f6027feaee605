using MorvellanEngine;
using MorvellanEngine.Paper;
using MorvellanLogic;
using MorvellanUI.Kit;

namespace MorvellanUI.Spells;

partial class ElementSelector
{
    readonly Label selectCountText = new()
    {
        At = (450, 110),
        Size = (800, 60),
        Colour = Colours.TextQuiet,
        Align = Vec2.Half,
    };
    readonly Row container = new()
    {
        At = (450, 230),
        Fit = Fit.Both,
        Spacing = (20, 0),
    };
    readonly Row keepContainer = new()
    {
        At = (450, 400),
        Fit = Fit.Both,
        Spacing = (20, 0),
    };
    readonly PaperButton backBtn = new()
    {
        At = (230, 560),
        Size = (360, 116),
        Term = "PopupSelectSpell/#UI_SelectSpell_Back",
    };
    readonly PaperButton confirmBtn = new()
    {
        At = (670, 560),
        Size = (360, 116),
        Paper = ButtonPaper.Lamp,
        Term = "PopupSelectSpell/#UI_SelectSpell_Confirm",
    };
    readonly Dictionary<EElement, OrbCount> choices = [];

    public ElementSelector()
    {
        Page = new PopupPage
        {
            Anchor = Vec2.Half,
            Size = (900, 660),
            TitleTerm = "PopupSelectElement/#UI_SelectElement_Title",
            Children = [selectCountText, container, keepContainer, backBtn, confirmBtn],
        };
        backBtn.Clicked += () => Hide();
        confirmBtn.Clicked += OnConfirm;
    }

    protected override Node Page { get; }

    public void AddElement(EElement element, int maxCount)
    {
        maxCounts[element] = maxCount;
        selectCounts[element] = 0;
        var choice = choices[element] = container.Add(new OrbCount { Element = element });
        choice.Clicked += () => OnElementClicked(element);
        ShowCount(element);
    }

    void ShowCount(EElement element) =>
        choices[element].Number.Text = $"{selectCounts[element]}/{maxCounts[element]}";

    void ShowRemaining() => selectCountText.Text = $"({SelectCount}/{fullCount})";

    void AddKept(EElement element)
    {
        var orb = new Button { Size = (60, 60), Children = [new Orb { Element = element, At = (30, 30) }] };
        orb.Clicked += () => OnElementKeepClicked(orb, element);
        keepContainer.Add(orb);
    }
}
