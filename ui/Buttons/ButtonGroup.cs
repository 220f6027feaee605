namespace MorvellanUI;

/// <summary>
/// A row of choices in a groove. A click selects the one under the pointer or, if it was selected
/// already, the next one.
/// </summary>
public sealed class ButtonGroup : Button
{
    const float Inset = 6;

    readonly Slot groove = new Slot { Round = 20 }.Filling();
    readonly ButtonFace knob = new() { Round = 15 };
    readonly List<Label> labels = [];
    int count;

    public ButtonGroup(params string[] texts)
    {
        Size = (400, 80);
        Init(texts);
        IsOn(0);
    }

    public event Action<int>? OnValueChanged;

    /// <summary>The index of the selected choice.</summary>
    public int On { get; private set; } = -1;

    /// <summary>Whether the group lies unlit on a light page.</summary>
    public bool IsFlat
    {
        get;
        set
        {
            field = value;
            Unsettle();
        }
    }

    protected override Node[] Nodes => [groove, knob];

    float Step => (Width - 2 * Inset) / Math.Max(1, count);

    /// <summary>Replaces the choices and keeps the selected index.</summary>
    public void Init(params string[] texts)
    {
        count = texts.Length;
        while (labels.Count < count)
            labels.Add(Add(Labels.Words(Vec2.Zero, 80, 36, Cream)));
        foreach (var (i, label) in labels.Index())
            label.Text = texts.ElementAtOrDefault(i) ?? "";
        Unsettle();
    }

    public void IsOn(int idx)
    {
        if (idx == On)
            return;
        On = idx;
        Unsettle();
        OnValueChanged?.Invoke(idx);
    }

    public void Next() => IsOn(On + 1 < count ? On + 1 : 0);

    public override void OnPointerClick(PointerEvent touch)
    {
        int pointed = Math.Min((int)((FromScreen(touch.Position).X - Inset) / Step), count - 1);
        if (Interactable && pointed != On)
            On = pointed - 1;
        base.OnPointerClick(touch);
    }

    /// <summary>Selects the next choice before it raises Clicked.</summary>
    public override void Click()
    {
        if (Interactable)
            Next();
        base.Click();
    }

    protected override void OnStateChange() => Unsettle();

    protected override void Arrange()
    {
        groove.Depth = IsFlat ? .14f : .55f;
        knob.Paper = Interactable && !IsFlat ? ButtonPaper.Lamp : ButtonPaper.Page;
        (knob.At, knob.Size) = (MiddleOf(On), (Step, Height - 2 * Inset));
        foreach (var (i, label) in labels.Index())
        {
            (label.At, label.Size) = (MiddleOf(i), knob.Size);
            label.Colour =
                IsFlat ? TextQuiet
                : i == On ? LampText
                : CreamQuiet;
        }

        Vec2 MiddleOf(int index) => (Inset + Step * (index + .5f), Height / 2);
    }
}
