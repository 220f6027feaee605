namespace MorvellanUI;

/// <summary>A row of choices; each click selects the next one.</summary>
public sealed class ButtonGroup : Button
{
    readonly Row row = new() { Spacing = (8, 0), LetsTouchesThrough = true };
    PaperButton[] graphics = [];

    public ButtonGroup(params string[] texts)
    {
        Size = (400, 80);
        row.Fill();
        Init(texts);
        IsOn(0);
    }

    public event Action<int>? OnValueChanged;

    /// <summary>The index of the selected choice.</summary>
    public int On { get; private set; } = -1;

    protected override Node[] Nodes => [row];

    /// <summary>Replaces the choices and keeps the selected index.</summary>
    public void Init(params string[] texts)
    {
        row.Clear();
        graphics = Array.ConvertAll(texts, text => row.Add(new PaperButton { Text = text }));
        Paint();
        Unsettle();
    }

    public void IsOn(int idx)
    {
        if (idx == On)
            return;
        On = idx;
        Paint();
        OnValueChanged?.Invoke(idx);
    }

    public void Next() => IsOn(On + 1 < graphics.Length ? On + 1 : 0);

    public override void Click()
    {
        base.Click();
        if (Interactable)
            Next();
    }

    protected override void OnStateChange() => Paint();

    protected override void Arrange()
    {
        float width = (Width + row.Spacing.X) / Math.Max(1, graphics.Length) - row.Spacing.X;
        foreach (var graphic in graphics)
            graphic.Size = (width, Height);
    }

    void Paint()
    {
        foreach (var (i, graphic) in graphics.Index())
        {
            graphic.Interactable = Interactable;
            graphic.Paper = i == On ? ButtonPaper.Page : ButtonPaper.Night;
        }
    }
}
