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

    internal ELocationOfUseSnack Location =>
        SnackManager.GetSnackInfo(snackType).LocationOfUseSnack;

    /// <summary>
    /// The term that tells what keeps a use from taking effect, or how else the snack is used; null
    /// if there is nothing to say.
    /// </summary>
    internal string? Hint =>
        isHeld ? "Snack_UI/#Held"
        : Location == ELocationOfUseSnack.AnyWhere && SnackManager.IsAtOpening ? "Snack_UI/#Opening"
        : !SnackManager.CheckLocation(Location) ? "Snack_UI/#NotNow"
        : SnackManager.IsHeld(SnackManager.GetSnackId(0)) ? "Snack_UI/#AfterMove"
        : !CanUse || !SnackManager.IsEffective(snackType) ? $"Snack_UI/#Unmet_{snackType}"
        : Location == ELocationOfUseSnack.Combat ? "Snack_UI/#CastIt"
        : null;

    /// <summary>In a fight, a click on a snack for fights scrolls the hand to its card.</summary>
    public override void Click()
    {
        if (
            Location == ELocationOfUseSnack.Combat
            && CombatView.Instance is { IsShown: true } fight
            && ViewManager.Instance?.GetPopup("Reward") == null
        )
            fight.Find<SpellBookScrollView>()?.GotoSnackSpell(snackType);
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

/// <summary>A snack's card, and below it what there is to know of its use, and the use button.</summary>
public sealed class UseSnackTooltip : Column
{
    readonly UseSnackSlot slot;
    readonly Label hint = new()
    {
        Face = Fonts.Label,
        TextSize = 28,
        Colour = Cream,
        Align = Vec2.Half,
    };
    readonly Node note;
    readonly PaperButton useButton;

    /// <summary>A passive tooltip closes before its button could be reached.</summary>
    readonly bool isPassive = TooltipManager.IsPointing;

    public UseSnackTooltip(UseSnackSlot slot)
    {
        this.slot = slot;
        (Fit, Spacing) = (Fit.Both, (0, 14));
        var box = Add(new TooltipBox());
        box.SetSnack(slot.snackType, SnackManager.GradeOf(slot.snackGrade));
        note = Add(
            new Node { Size = (box.Width, 84), Children = [new TooltipPaper().Filling(), hint] }
        );
        hint.Fill(24, 8, 24, 8);
        useButton = Add(
            new PaperButton
            {
                Name = "useButton",
                Size = (box.Width, 100),
                Paper = ButtonPaper.Lamp,
            }
        );
        useButton.Clicked += OnUseSnack;
        Refresh();
    }

    /// <summary>The run goes on under the tooltip, so the player's turn may begin or end.</summary>
    protected override void OnUpdate() => Refresh();

    void Refresh()
    {
        // The snacks for fights are used from the book.
        useButton.Active = slot.CanUse && !isPassive && slot.Location != ELocationOfUseSnack.Combat;
        string? term = slot.Hint ?? (isPassive ? "Snack_UI/#Click" : null);
        note.Active = term != null;
        hint.Term = term ?? Label.NoTerm;
        bool healsInVain = slot.snackType == ESnack.HealJelly && Player.Health >= Player.HealthMax;
        (useButton.Term, useButton.TextSize) = healsInVain
            ? ("Snack_UI/#UseAtFullHealth", 28)
            : ("Snack_UI/#Use", 44);
    }

    void OnUseSnack()
    {
        TooltipManager.ClearTooltips();
        SnackManager.UseSnack(slot.snackType);
    }
}
