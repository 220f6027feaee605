namespace MorvellanUI;

/// <summary>A snack type in its grades, with its favourite and lock marks.</summary>
public sealed class LobbySnackScrollItem : HoldingsRow<SSnack>
{
    readonly ISnackListOwner owner;
    readonly SnackIcon[] cells =
    [
        .. Enumerable
            .Range(0, Snack.MAX_LVL)
            .Select(grade => new SnackIcon(96)
            {
                At = IconPlace(grade),
                ShowEquipped = true,
                // Each click on a chosen snack puts one more into the cauldron.
                TakesSeries = true,
            }),
    ];
    readonly LockToggle lockToggle = new() { At = (46, 122) };

    public LobbySnackScrollItem(ISnackListOwner owner)
    {
        this.owner = owner;
        (property.At, desc.At, desc.Size) = ((80, 84), (80, 102), (330, desc.Height));
        foreach (var cell in cells)
            cell.Clicked += () => owner.OnSnackClicked(cell);
        favoriteToggle.Changed += isOn => SetMark(SnackManager.SetFavoriteSnackTypes, isOn);
        lockToggle.Changed += isOn => SetMark(SnackManager.SetLockedSnackIds, isOn);
    }

    protected override Node[] Nodes => [.. base.Nodes, lockToggle, .. cells];

    protected override void Show()
    {
        var type = Item.Type;
        (title.Term, desc.Term) = (Item.GetLocalizedNameTerm(), Item.GetLocalizedSummaryTerm());
        string place = Terms.Translate(SSnack.GetLocalizedLocationTerm(Item.LocationOfUseSnack));
        property.Text = $"{Terms.Translate(Item.GetLocalizedTypeTerm())} · {place}";
        favoriteToggle.SetQuietly(SnackManager.IsFavoriteSnack(type));
        lockToggle.SetQuietly(SnackManager.IsLockedSnack(type));
        foreach (var (grade, cell) in cells.Index())
        {
            cell.UpdateSnackInfo(
                type,
                grade,
                owner.GetSnackState(type, grade),
                owner.CountInSlots(type, grade)
            );
            cell.IsSelected = owner.Selected == (type, grade);
        }
        dummy.Active = !cells[0].Active;
        ShowPaper(owner.Selected.Type == type);
    }

    protected override void SelectBest()
    {
        var best = cells.LastOrDefault(cell => ClientData.GetSnackCount(cell.Type, cell.Grade) > 0);
        owner.OnSnackClicked(best ?? cells.First(cell => cell.Active));
    }

    void SetMark(Action<ESnack, bool> store, bool isOn)
    {
        store(Item.Type, isOn);
        owner.OnMarksChanged(Item.Type);
    }

    sealed class LockToggle : Toggle
    {
        readonly Picture padlock = new("Goods/lock")
        {
            Anchor = Vec2.Half,
            Size = (46, 46),
            IsOnPage = true,
        };

        public LockToggle()
        {
            Size = (72, 80);
            OnStateChange();
        }

        protected override Node[] Nodes => [padlock];

        protected override void OnStateChange() =>
            (padlock.Lit, padlock.Alpha) = (IsOn, IsOn ? 1 : .35f);
    }
}
