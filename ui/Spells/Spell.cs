namespace MorvellanUI;

/// <summary>
/// A spell's card on the screen. It shows a <see cref="SpellCore"/> and follows its changes.
/// </summary>
[Allows(LayoutFault.WrongTip, "Its text says what it does, so only what it mentions is explained")]
public sealed partial class Spell : Node, IExplained, ILongPress
{
    Spell? reference;
    SpellCore? core;
    bool isStale = true,
        isDragging,
        isDropped;

    /// <summary>
    /// Whether the card is shown in a fight, where its numbers include the current modifiers and
    /// the orbs missing from its cost are drawn hollow.
    /// </summary>
    public bool forCombat { get; init; }

    /// <summary>Whether a full card has a "?" that explains what it mentions.</summary>
    public bool HasHelp { get; init; } = true;

    /// <summary>Whether the spell has left the book during the turn, as purple ones do.</summary>
    public bool IsGone
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            UpdateUI(false);
        }
    }

    public string Id
    {
        get => core?.Id ?? SSpellInfo.NoName;
        set => SetCore(new(value));
    }

    public SSpellInfo Info => core?.Info ?? SSpellInfo.None;

    public int Cooltime
    {
        get => core?.Cooltime ?? 0;
        set => core?.Cooltime = value;
    }

    public ESpellState State
    {
        get => core?.State ?? ESpellState.Invalid;
        set => core?.State = value;
    }

    /// <summary>The card that this card mirrors, or this card if it mirrors none.</summary>
    public Spell Reference => reference ?? this;

    public bool IsDragging
    {
        get => Reference.isDragging;
        set => Reference.isDragging = value;
    }
    public bool IsDropped
    {
        get => Reference.isDropped;
        set => Reference.isDropped = value;
    }

    public SpellCore? GetCore() => core;

    public void SetCore(SpellCore? shown)
    {
        Unwatch(core);
        if (!IsActive)
        {
            (core, isStale) = (shown, true);
            return;
        }
        core = shown;
        Watch(core, nameof(core.OnUpdate), UpdateUI);
        UpdateUI(true);
    }

    /// <summary>Mirrors another card. With null, no spell is shown.</summary>
    public void SetSpell(Spell? spell)
    {
        reference = spell;
        SetCore(spell?.core ?? new(SSpellInfo.NoName));
    }

    public void ShowOutline(bool on) => outline.Active = on;

    protected override void OnEnable()
    {
        Watch(core, nameof(core.OnUpdate), UpdateUI);
        UpdateUI(isStale);
        isStale = false;
    }

    protected override void OnDisable() => isStale = true;

    public void Explain(STooltip info)
    {
        if (core == null)
            return;
        info.AddMentionsOf(core);
        // In a fight nothing depends on the badge.
        if (!forCombat && Info.SpellLevel != ESpellLevel.Normal)
            info.keywords.Add($"Spell{Info.SpellLevel}");
    }

    bool IsExplained
    {
        get
        {
            var info = new STooltip();
            Explain(info);
            return info.HasContent();
        }
    }

    /// <summary>Whether a screen point is on the card's tooltip button.</summary>
    public bool IsOnTooltipButton(Vec2 point) =>
        tooltipBtn.Active && tooltipBtn.Covers(tooltipBtn.FromScreen(point));

    public void OnLongPress(PointerEvent touch) => ShowTooltip();

    /// <summary>Shows the tooltip of the buffs that the card gives or mentions.</summary>
    public void ShowTooltip() => TooltipManager.Instance?.ShowTooltipGameObject(this);

    /// <summary>Shows the spell's own tooltip, for cards too small to show the full text.</summary>
    public void ShowSelfTooltip() =>
        TooltipManager.Instance?.ShowTooltipStruct(new() { spells = { Id } }, this);

    public static readonly Comparer<string> idcomparer = SpellCore.idcomparer;

    public static readonly Comparer<int> keycomparer = Comparer<int>.Create(
        static (a, b) => idcomparer.Compare(SpellDef.GetKey(a), SpellDef.GetKey(b))
    );

    public static readonly Comparer<Spell?> comparer = Comparer<Spell?>.Create(Compare);

    static int Compare(Spell? a, Spell? b)
    {
        if (a == b)
            return 0;
        if (a == null || b == null)
            return a == null ? 1 : -1;
        if (a.State != b.State)
            return a.State.CompareTo(b.State);
        return a.Cooltime == b.Cooltime
            ? idcomparer.Compare(a.Id, b.Id)
            : a.Cooltime.CompareTo(b.Cooltime);
    }
}
