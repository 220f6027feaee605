namespace MorvellanUI;

/// <summary>A pet's cell. Its tooltip offers to take an owned pet along or to leave it.</summary>
public sealed class PetItem : ProfileCell
{
    readonly Picture equippedMark = new("Sprite/equipped") { At = (164, 28), Size = (52, 52) };

    public PetItem(EPet pet)
    {
        id = pet;
        Show($"Relic/{Relic}", RelicManager.GetInfo(Relic).GetLocalizedNameTerm());
    }

    public EPet id { get; }

    /// <summary>Otherwise a pet that is not owned is faded.</summary>
    public bool AlwaysOpaque { get; init; }
    public bool HasPet => ClientData.pets.Contains(id);
    public bool IsEquipped => ClientData.PetEquipped == id;

    string Relic => Goods.PetPrefix + id;

    protected override Node[] Nodes => [.. base.Nodes, equippedMark];

    protected override void OnEnable()
    {
        base.OnEnable();
        Watch(typeof(ClientData), nameof(ClientData.OnChangedPet), UpdateState);
        Watch(typeof(ClientData), nameof(ClientData.OnPetAcquired), (EPet _) => UpdateState());
        UpdateState();
    }

    protected override Node CreateTooltip()
    {
        var tooltip = new Column
        {
            Fit = Fit.Both,
            Align = (.5f, 0),
            Spacing = (0, 12),
            Children = [NoticePage.Box(box => box.SetRelic(Relic, -1, true))],
        };
        if (!HasPet)
            return tooltip;
        var button = new PaperButton
        {
            Size = (380, 92),
            Paper = IsEquipped ? ButtonPaper.Page : ButtonPaper.Lamp,
            Term = IsEquipped ? "PopupUserInfo/#Pet_Clear" : "PopupUserInfo/#Pet_Equip",
        };
        button.Clicked += IsEquipped ? OnClickClear : OnClickEquip;
        tooltip.Add(button);
        return tooltip;
    }

    public void OnClickEquip() => Take(id);

    public void OnClickClear() => Take(EPet.None);

    static void Take(EPet pet)
    {
        ClientData.SetPet(pet);
        TooltipManager.ClearTooltips();
    }

    public void UpdateState() =>
        (Alpha, equippedMark.Active) = (HasPet || AlwaysOpaque ? 1 : .25f, IsEquipped);
}
