namespace MorvellanUI;

/// <summary>
/// An exclusion slot for a spell or a relic. A click takes the selection if the slot offers to, and
/// otherwise explains its item, or what the slot takes, or what opens it.
/// </summary>
public abstract class BanSlot : Pocket
{
    readonly Exclusions exclusions;
    PickItem? item;
    bool refusesSelection;

    protected BanSlot(PickKind kind)
    {
        exclusions = new(kind);
        Clicked += OnClick;
        Add(new LongPress(Explain));
    }

    public static BanSlot Of(PickKind kind) =>
        kind == PickKind.Spells ? new BanSpellSlot() : new BanRelicSlot();

    public int index { get; private set; }

    /// <summary>Shows an item without any button.</summary>
    public virtual void Show(int index, int key, int openCount)
    {
        (this.index, item) = (index, PickItem.Find(exclusions.Kind, key));
        (IsLocked, IsBoss) = (index >= openCount, Exclusions.isBossSlot(index));
        Gateway.Level = IsLocked ? Exclusions.requiredGateway(index) : null;
        Picture.Path = item == null || IsLocked ? "" : item.PicturePath;
        Unsettle();
    }

    /// <summary>
    /// Shows a slot of the current page, with the buttons that the selection allows.
    /// </summary>
    public BanSlot Init(int index, PickItem? selected = null)
    {
        Show(index, exclusions.Slots[index].itemId, exclusions.OpenCount);
        PutButton.Active = selected != null && exclusions.CanPut(index, selected);
        refusesSelection = !IsLocked && !IsBoss && selected is { isTop: true };
        ClearButton.Active = !IsLocked && item != null && (selected == null || selected == item);
        BuyButton.Active = index == exclusions.OpenCount;
        if (BuyButton.Active)
            (BuyButton.Icon, BuyButton.Paper) =
                Exclusions.Price(index) > 0
                    ? ("Goods/ethericKey", ButtonPaper.Page)
                    : ("Icon/padlock-open", ButtonPaper.Leaf);
        return this;
    }

    void OnClick()
    {
        if (PutButton.Active)
            PutButton.Click();
        else if (refusesSelection)
            ExplainSlot("Refused");
        else
            Explain();
    }

    void Explain()
    {
        if (item != null && !IsLocked)
            TooltipManager.Explain(item.Tooltip, this);
        else
            ExplainSlot(
                !IsLocked ? (IsBoss ? "Boss" : "Open")
                : Exclusions.Price(index) > 0 ? "Locked"
                : "Earned"
            );
    }

    void ExplainSlot(string state)
    {
        var box = new TooltipBox();
        TextParameters.On(box).Set("LEVEL", $"{Exclusions.requiredGateway(index)}");
        box.SetTerms($"Goods/{exclusions.GoodsId}", $"Loadout/#BanSlot_{state}");
        TooltipManager.Instance?.ShowCustomTooltip(box, this);
    }
}

public sealed class BanRelicSlot() : BanSlot(PickKind.Relics);

/// <summary>The pictures of spells are drawn to stand on their card's colour.</summary>
public sealed class BanSpellSlot : BanSlot
{
    readonly Drawing<EElement> window = new(PaintWindow, default)
    {
        Anchor = Vec2.Half,
        Size = (104, 104),
    };

    public BanSpellSlot()
        : base(PickKind.Spells) => Hollow.Add(window);

    public override void Show(int index, int key, int openCount)
    {
        base.Show(index, key, openCount);
        window.Active = Picture.Path != "";
        if (window.Active)
            window.Value = SpellManager.GetInfo(key).type.Element;
    }

    static void PaintWindow(SKCanvas canvas, SKRect box, EElement element)
    {
        using var light = Radial(
            box.MidX,
            box.MidY,
            box.Width * .7f,
            element.Tones.Main,
            element.Tones.Deep
        );
        canvas.DrawRoundRect(box, 15, 15, light);
    }
}
