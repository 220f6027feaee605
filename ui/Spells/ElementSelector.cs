namespace MorvellanUI;

/// <summary>
/// Asks which orbs to keep at the end of the turn. Clicking a colour keeps one orb; clicking a kept
/// orb releases it.
/// </summary>
[Popup("ElementSelector")]
public sealed partial class ElementSelector : PopupBase<IReadOnlyDictionary<EElement, int>?>
{
    readonly Dictionary<EElement, int> maxCounts = [],
        selectCounts = [];

    /// <summary>Raised on confirmation with the number of orbs to keep of each colour.</summary>
    public event Action<IEnumerable<(EElement Element, int Count)>>? OnConfirmEvent;

    /// <summary>How many orbs may be kept in all.</summary>
    int fullCount;

    /// <summary>How many more orbs may be kept.</summary>
    public int SelectCount
    {
        get;
        set
        {
            field = value;
            ShowRemaining();
        }
    }

    /// <summary>Whether the player must choose and cannot go back to the turn.</summary>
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

    /// <summary>Whether no more orbs can be kept.</summary>
    bool IsComplete => SelectCount < 1 || selectCounts.Values.Sum() == maxCounts.Values.Sum();

    public void OnConfirm()
    {
        OnConfirmEvent?.Invoke(Selections);
        Reply(Selections.ToDictionary());
    }

    protected override void OnStart()
    {
        fullCount = SelectCount;
        ShowRemaining();
        TutorialGuide.ShowOnce("combatRemainTutorial", "Tutorial/#Combat_Keep", container);
    }

    /// <summary>Returns the orbs to keep, or null if the player goes back to the turn.</summary>
    public static Task<IReadOnlyDictionary<EElement, int>?> Choose(
        IReadOnlyDictionary<EElement, int> drawn,
        int count,
        bool isForced,
        CancellationToken owner = default
    )
    {
        var popup = ViewManager.Show<ElementSelector>();
        popup.ForceSelect = isForced;
        popup.SelectCount = count;
        foreach (var (element, held) in drawn)
            popup.AddElement(element, held);
        return popup.Answer(owner);
    }
}
