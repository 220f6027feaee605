namespace MorvellanUI;

/// <summary>
/// A full-screen panel that edits a loadout with several pages. It switches, renames, buys and
/// saves the pages; a subclass shows and edits what stands on the current one.
/// </summary>
public abstract class LoadoutPanel : Node
{
    /// <summary>Stands at the upper right. A subclass lists it among its nodes.</summary>
    protected readonly PageSelector pageSelector = new();

    int pageCount,
        shownPage;

    protected LoadoutPanel()
    {
        Fill();
        pageSelector.onValueChanged += _ => OnPageChosen();
        pageSelector.onPageAdded += SaveToFirestore;
        pageSelector.onPageNameChanged += SaveToFirestore;
    }

    protected abstract UserPageData Pages { get; }

    /// <summary>Saves all pages without waiting. A failure is logged.</summary>
    public void SaveToFirestore() => FirebaseDatabase.Send(Pages.Save);

    /// <summary>
    /// Shows the current page anew. Called when the panel is enabled and when the page changes.
    /// </summary>
    protected abstract void OnPageSelectionChanged();

    /// <summary>
    /// Called when the server delivers the document, which it also does after a save.
    /// </summary>
    protected virtual void OnDocumentChanged() { }

    protected override void OnCreate() =>
        Watch(
            typeof(ClientData),
            nameof(ClientData.OnDocumentChanged),
            (string kind) =>
            {
                if (kind != Pages.Kind)
                    return;
                if (pageCount != Pages.maxPage)
                {
                    for (int page = pageCount; page < Pages.maxPage; page++)
                        AnnouncePage();
                    pageCount = Pages.maxPage;
                    pageSelector.Reload();
                }
                OnDocumentChanged();
            }
        );

    protected override void OnEnable()
    {
        (pageCount, shownPage) = (Pages.maxPage, Pages.currentPage);
        pageSelector.Init(Pages, editable: true);
        pageSelector.Reload();
    }

    /// <summary>Says where a new page is found, because the current one stays open.</summary>
    void AnnouncePage()
    {
        Log.Info($"Add{Pages.Kind}Page");
        var notice = ViewManager.Show<PopupNoticeGet>();
        notice.SetNotice($"PopupCashshop/#UI_CashShop_{Pages.Kind}PagePurchased");
        notice.SetTitle($"PopupCashshop/#UI_CashShop_Add{Pages.Kind}Page");
    }

    void OnPageChosen()
    {
        if (shownPage != Pages.currentPage)
            SaveToFirestore();
        shownPage = Pages.currentPage;
        OnPageSelectionChanged();
    }
}
