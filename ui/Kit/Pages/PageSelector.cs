/*
 * Lets a player switch between named pages, rename the current one and buy another, all on the
 * data object handed over by Init. Init only stores that object; Reload fills the dropdown from it
 * and runs when the node starts, after a rename and when the language changes. Choices and names
 * are written straight into the shared object, and the events tell the owner when to act. The
 * dropdown and the input field share one place, and SetEditing shows one of them at a time.
 */
namespace MorvellanUI;

/// <summary>
/// Chooses, renames and buys the pages of a loadout. It stands at the upper right of a lobby page;
/// its owner saves the changes.
/// </summary>
public sealed class PageSelector : Node
{
    const int NameLimit = 12;

    readonly FilterChoice dropdown = new() { At = (156, 40), Size = (312, 80) };
    UserPageData? pageData;

    public PageSelector()
    {
        (At, Size) = ((807, 274), (494, 80));
        dropdown.Changed += OnValueChanged;
        EditButton.Clicked += OnClickEditPageName;
        AddButton.Clicked += () => OnClickAddRunePage().Forget();
        InputField.Ended += OnPageNameChanged;
    }

    /// <summary>Raised with the chosen page, and with the current one after every reload.</summary>
    public event Action<int>? onValueChanged;

    /// <summary>Raised after a purchase has been tried, whatever its result.</summary>
    public event Action? onPageAdded;

    public event Action? onPageNameChanged;

    public SlotButton EditButton { get; } =
        new("Icon/quill") { At = (364, 38), Paper = ButtonPaper.Night };
    public SlotButton AddButton { get; } =
        new(SlotButton.Put) { At = (456, 38), Paper = ButtonPaper.Night };
    public PaperField InputField { get; } =
        new()
        {
            At = (156, 40),
            Size = (312, 80),
            Limit = NameLimit,
            Label = { TextSize = 30 },
            Active = false,
        };

    /// <summary>
    /// Without data the count and the index both read 0, so an index of 0 does not prove that a
    /// page exists.
    /// </summary>
    public int MaxPageCount => pageData?.maxPage ?? 0;
    public int CurrentIndex => pageData?.currentPage ?? 0;

    protected override Node[] Nodes => [dropdown, InputField, EditButton, AddButton];

    /// <summary>
    /// Editable sets Active on both buttons, while editing and the page limit set Interactable, so
    /// neither overwrites the other. After new data is given to a running selector, Reload must
    /// follow to show it.
    /// </summary>
    public void Init(UserPageData data, bool editable) =>
        (pageData, EditButton.Active, AddButton.Active) = (data, editable, editable);

    public void Reload()
    {
        if (pageData == null)
            return;
        dropdown.Options =
        [
            .. Enumerable
                .Range(0, MaxPageCount)
                .Select(page => new Option("") { Text = pageData.NameOf(page) }),
        ];
        AddButton.Interactable = MaxPageCount < Products.MaxPages;
        // Goes through the common path so that listeners hear of the current page even when its
        // index is unchanged, since its name or data may differ.
        OnValueChanged(CurrentIndex);
    }

    public void OnValueChanged(int index)
    {
        // The index is stored before the event is raised, so a listener that reads CurrentIndex
        // sees the new page. The dropdown is set quietly because its own Changed event leads here.
        pageData?.currentPage = index;
        dropdown.SetQuietly(index);
        onValueChanged?.Invoke(index);
    }

    /// <summary>A blank name restores the default one, which follows the language.</summary>
    public void SetPageName(string PageName, int PageIndex = -1)
    {
        int page = PageIndex < 0 ? CurrentIndex : PageIndex;
        string name = PageName.Trim();
        // The editor opens with the shown name, so closing it unchanged on an unnamed page hands
        // the default name back. Storing that would fix it in one language, so the entry is
        // removed instead.
        if (name == "" || name == UserPageData.DefaultNameOf(page))
            pageData?.pageNames.Remove(page);
        else
            pageData?.pageNames[page] = name;
        Reload();
    }

    public string GetCurrentPageName() => pageData?.NameOf(CurrentIndex) ?? "";

    protected override void OnCreate() =>
        Watch(typeof(Terms), nameof(Terms.LanguageChanged), Reload);

    /// <summary>
    /// An edit that was open when the selector was hidden is not resumed; it comes back with the
    /// dropdown.
    /// </summary>
    protected override void OnEnable() => SetEditing(false);

    protected override void OnStart() => Reload();

    void SetEditing(bool isEditing) =>
        (InputField.Active, dropdown.Active, EditButton.Interactable) = (
            isEditing,
            !isEditing,
            !isEditing
        );

    void OnClickEditPageName()
    {
        // The field is made active first, then filled and focused.
        SetEditing(true);
        InputField.SetQuietly(GetCurrentPageName());
        InputField.Focus();
    }

    void OnPageNameChanged(string? name)
    {
        // The dropdown returns even when the name is null, which leaves the stored name alone and
        // raises nothing.
        SetEditing(false);
        if (name == null)
            return;
        SetPageName(name);
        onPageNameChanged?.Invoke();
    }

    async Task OnClickAddRunePage()
    {
        if (pageData?.pageAddProductId is not { } product)
            return;
        string term = $"PopupCashshop/#{product}";
        var question = ViewManager.Show<PopupYesNo>();
        question.SetAddPage(term);
        (question.MessageTerm, question.OkTerm) = (term + "_aux", "PopupYesNo/#Buy");
        (question.NoPay, question.Heart) = (true, Products.PageKeys);
        if (!await question.IsConfirmed(Gone))
            return;
        await FirebaseFunc.PurchaseItem(product);
        // No page is added here. The list grows only when the data holds a higher maxPage and
        // Reload runs again.
        onPageAdded?.Invoke();
    }
}
