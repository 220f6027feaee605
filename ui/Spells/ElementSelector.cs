namespace MorvellanUI;

/// <summary>
/// Asks which orbs to keep over the end of the turn. A tap on a colour keeps one, a tap on a kept
/// one lets it go again.
/// </summary>
public sealed partial class ElementSelector : PopupBase
{
    readonly Dictionary<EElement, int> maxCounts = [],
        selectCounts = [];
    int fullCount;

    /// <summary>the colours and how many of each to keep</summary>
    public event Action<IEnumerable<(EElement Element, int Count)>>? OnConfirmEvent;

    /// <summary>how many more may be kept</summary>
    public int SelectCount
    {
        get;
        set
        {
            field = value;
            ShowRemaining();
        }
    }

    /// <summary>whether the player cannot go back to the turn</summary>
    public bool ForceSelect
    {
        set
        {
            HidesOnBack = !value;
            backBtn.Active = !value;
            confirmBtn.At = (value ? page.X / 2 : confirmBtn.At.X, confirmBtn.At.Y);
        }
    }

    public IEnumerable<(EElement Element, int Count)> Selections =>
        maxCounts
            .Keys.Where(element => selectCounts[element] > 0)
            .Select(element => (element, selectCounts[element]));

    public void AddElement(EElement element, int maxCount)
    {
        maxCounts[element] = maxCount;
        selectCounts[element] = 0;
        AddChoice(element);
        ShowCount(element);
    }

    public void OnElementClicked(EElement element)
    {
        if (SelectCount < 1 || selectCounts[element] >= maxCounts[element])
            return;
        Keep(element, 1);
        AddKept(element);
    }

    void OnElementKeepClicked(KeptOrb kept)
    {
        if (selectCounts[kept.Element] < 1)
            return;
        kept.Destroy();
        kept.Detach();
        Keep(kept.Element, -1);
    }

    void Keep(EElement element, int more)
    {
        selectCounts[element] += more;
        ShowCount(element);
        SelectCount -= more;
    }

    /// <summary>whether nothing more can be kept</summary>
    bool IsComplete => SelectCount < 1 || selectCounts.Values.Sum() == maxCounts.Values.Sum();

    public void OnConfirm()
    {
        OnConfirmEvent?.Invoke(Selections);
        Hide();
    }

    protected override void OnStart()
    {
        fullCount = SelectCount;
        ShowRemaining();
    }

    /// <summary>null when the player goes back to the turn</summary>
    public static async Task<IReadOnlyDictionary<EElement, int>?> Choose(
        IReadOnlyDictionary<EElement, int> drawn,
        int count,
        bool isForced
    )
    {
        if (ViewManager.Instance?.ShowPopup("ElementSelector", true) is not ElementSelector popup)
            return null;
        Dictionary<EElement, int>? kept = null;
        popup.OnConfirmEvent += chosen =>
            kept = chosen.ToDictionary(static it => it.Element, static it => it.Count);
        popup.ForceSelect = isForced;
        popup.SelectCount = count;
        foreach (var (element, held) in drawn)
            popup.AddElement(element, held);
        await Frames.Until(() => !popup.Exists());
        return kept;
    }
}
