namespace MorvellanUI;

/// <summary>The exclusion slots of spells or of relics, above the grid that fills them.</summary>
public abstract class BanPanel : Node
{
    readonly Exclusions exclusions;
    readonly BanSlot[] slots;
    readonly PickGrid grid;

    protected BanPanel(PickKind kind)
    {
        Fill();
        exclusions = new(kind);
        slots = [.. Enumerable.Range(0, UserBanData.SlotCount).Select(NewSlot)];
        grid = new(kind, top: 916)
        {
            Favorites = () => exclusions.Favorites,
            IsExcluded = key => exclusions.Keys.Contains(key),
        };
        grid.onSelectionChanged += UpdateSlots;
        grid.onFavoriteChanged += () => Changed?.Invoke();
    }

    /// <summary>Raised when the page or the favourites have been edited.</summary>
    public event Action? Changed;

    protected override Node[] Nodes => [.. slots, grid];

    public void Reload()
    {
        grid.Init(exclusions.Candidates);
        UpdateSlots();
    }

    public void Refresh()
    {
        UpdateSlots();
        grid.Refresh();
    }

    void UpdateSlots()
    {
        foreach (var (index, slot) in slots.Index())
            slot.Init(index, grid.Selected);
    }

    BanSlot NewSlot(int index)
    {
        var slot = BanSlot.Of(exclusions.Kind);
        slot.At = (96 + index % 7 * 148, 506 + index / 7 * 152);
        slot.PutButton.Clicked += () =>
        {
            exclusions.Put(index, grid.Selected!);
            OnSlotChanged();
            slot.Picture.Punch((.15f, .15f), .3f, 2);
        };
        slot.ClearButton.Clicked += () =>
        {
            exclusions.Clear(index);
            OnSlotChanged();
        };
        slot.BuyButton.Clicked += () => OnClickUnlock(index).Forget();
        return slot;
    }

    void OnSlotChanged()
    {
        Changed?.Invoke();
        Refresh();
    }

    /// <summary>The slot opens on screen when the server delivers the new count.</summary>
    async Task OnClickUnlock(int index)
    {
        bool paidUnlock = Exclusions.Price(index) > 0;
        if (paidUnlock && !await AskToPay(index))
            return;
        if (await ServerCall.IsAccepted(() => exclusions.Unlock(index, paidUnlock)))
            ViewManager
                .Show<PopupNoticeGet>()
                .SetContent(exclusions.GoodsId, showIconAndAmount: false);
    }

    Task<bool> AskToPay(int index)
    {
        var question = ViewManager.Show<PopupYesNo>();
        question.manager.Set("LEVEL", $"{Exclusions.requiredGateway(index)}");
        question.TitleTerm = $"Goods/{exclusions.GoodsId}";
        question.MessageTerm = "PopupYesNo/차원의관문단계승리시무료";
        question.NoPay = true;
        var slot = BanSlot.Of(exclusions.Kind).Init(index);
        slot.LetsTouchesThrough = true;
        question.SetCustomContent(slot);
        question.SetButton(CostType.ethericKey, Exclusions.Price(index), "Common/즉시개방");
        return question.IsConfirmed(Gone);
    }
}

public sealed class LobbyBanSpell() : BanPanel(PickKind.Spells);

public sealed class LobbyBanRelic() : BanPanel(PickKind.Relics);
