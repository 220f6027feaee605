namespace MorvellanUI;

/// <summary>
/// A snack slot of the run with the remaining uses, lit while its snack can be used.
/// </summary>
[Allows(LayoutFault.Miscoloured, "The uses stay readable while the snack cannot be used")]
public sealed class UseSnackSlot : SnackPocket
{
    readonly bool isHeld;

    public UseSnackSlot(int snackId)
    {
        (snackType, snackGrade) = SnackManager.snackIdToTypeGrade(snackId);
        isHeld = SnackManager.IsHeld(snackId);
        Picture.Path = snackType == ESnack.None ? "" : $"Snack/{snackType}";
        if (SnackManager.GetSnackUseCount(snackType, snackGrade) is > 1 and var uses)
            Value.Text = $"{uses}";
        Interactable = snackType != ESnack.None;
        Picture.Lit = CanUse;
    }

    public ESnack snackType { get; }
    public int snackGrade { get; }

    public bool CanUse => SnackManager.CanUse(snackType);

    ELocationOfUseSnack Location => SnackManager.GetSnackInfo(snackType).LocationOfUseSnack;

    /// <summary>
    /// The term that tells why the snack cannot be used from its tooltip, or null.
    /// </summary>
    internal string? Obstacle =>
        isHeld ? "Snack_UI/#Held"
        : Location == ELocationOfUseSnack.AnyWhere && SnackManager.IsAtOpening ? "Snack_UI/#Opening"
        : !SnackManager.CheckLocation(Location) ? "Snack_UI/#NotNow"
        : !CanUse ? $"Snack_UI/#Unmet_{snackType}"
        : Location == ELocationOfUseSnack.Combat ? "Snack_UI/#CastIt"
        : null;

    /// <summary>
    /// In the player's turn, a click on a snack for fights scrolls the hand to its card.
    /// </summary>
    public override void Click()
    {
        if (Location == ELocationOfUseSnack.Combat && CanUse)
            CombatView.Instance?.Find<SpellBookScrollView>()?.GotoSnackSpell(snackType);
        else
            base.Click();
    }

    public void ShowTooltip()
    {
        TooltipManager.ClearTooltips();
        if (snackType != ESnack.None)
            TooltipManager.Instance?.ShowCustomTooltip(new UseSnackTooltip(this), this);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        Picture.Lit = CanUse;
    }
}

/// <summary>A snack's card, and below it the use button or the reason why there is none.</summary>
public sealed class UseSnackTooltip : Column
{
    readonly UseSnackSlot slot;
    readonly PaperButton useButton;

    /// <summary>A passive tooltip closes before its button could be reached.</summary>
    readonly bool isPassive = TooltipManager.IsPointing;

    public UseSnackTooltip(UseSnackSlot slot)
    {
        this.slot = slot;
        (Fit, Spacing) = (Fit.Both, (0, 14));
        var box = Add(new TooltipBox());
        box.SetSnack(slot.snackType, slot.snackGrade);
        useButton = Add(new PaperButton { Size = (box.Width, 100), Paper = ButtonPaper.Lamp });
        useButton.Clicked += OnUseSnack;
        ShowObstacle();
    }

    /// <summary>The run goes on under the tooltip, so the player's turn may begin or end.</summary>
    protected override void OnUpdate() => ShowObstacle();

    void ShowObstacle()
    {
        string? obstacle = slot.Obstacle ?? (isPassive ? "Snack_UI/#Click" : null);
        bool healsInVain = slot.snackType == ESnack.HealJelly && Player.Health >= Player.HealthMax;
        string term = obstacle ?? (healsInVain ? "Snack_UI/#UseAtFullHealth" : "Snack_UI/#Use");
        if (useButton.Term == term)
            return;
        useButton.TextSize = term == "Snack_UI/#Use" ? 44 : 28;
        useButton.Term = term;
        useButton.Interactable = obstacle == null;
    }

    void OnUseSnack()
    {
        TooltipManager.ClearTooltips();
        SnackManager.UseSnack(slot.snackType);
    }
}
