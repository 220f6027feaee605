namespace MorvellanEngine;

/// <summary>
/// What can be chosen: a term, or a text as it stands, which may come from a player.
/// </summary>
public sealed record Option(string Term, Texture? Picture = null)
{
    public string? Text { get; init; }

    public override string ToString() => Text ?? Terms.Translate(Term);
}

/// <summary>shows an option: its picture, if it has one, and its text</summary>
public sealed class OptionView : Node
{
    public Picture Picture { get; } = new() { Anchor = (0, .5f), Pivot = (0, .5f) };

    public Label Label { get; } =
        new()
        {
            Wraps = false,
            MaxLines = 1,
            Align = (0, .5f),
        };

    protected override Node[] Nodes => [Picture, Label];

    public void Show(Option? option)
    {
        Picture.Texture = option?.Picture;
        if (option is { Text: null })
            Label.Term = option.Term;
        else
            Label.Text = Markup.Escape(option?.Text ?? "");
        Unsettle();
    }

    protected override void Arrange()
    {
        float side = Picture.Texture == null ? 0 : Height * .7f;
        Picture.Size = (side, side);
        Label.Fill(left: side * 1.2f);
    }
}

/// <summary>
/// Shows one of several options and, when it is clicked, all of them in a list above everything. A
/// press elsewhere or the back key closes that.
/// </summary>
public class DropDown : Button, IKeyHandler
{
    internal const float Edge = 24;
    const float Gap = 8;

    Node? opened;
    int value;

    public event Action<int>? Changed;

    public IReadOnlyList<Option> Options
    {
        get;
        set
        {
            Close();
            field = [.. value];
            SetQuietly(this.value);
        }
    } = [];

    /// <summary>the place of the chosen one among the options</summary>
    public int Value
    {
        get => value;
        set
        {
            int old = this.value;
            SetQuietly(value);
            if (this.value != old)
                Changed?.Invoke(this.value);
        }
    }

    /// <summary>none while there are no options</summary>
    public Option? Chosen => value < Options.Count ? Options[value] : null;

    /// <summary>shows the chosen one</summary>
    public OptionView Caption { get; } = new();

    /// <summary>all options, while it is open</summary>
    public ListView<Option>? List { get; private set; }

    public bool IsOpen => List != null;

    /// <summary>the list never gets taller</summary>
    public float MaxHeight { get; init; } = 720;

    protected override Node[] Nodes => [Caption];

    /// <summary>sets it without Changed</summary>
    public void SetQuietly(int value)
    {
        this.value = Math.Clamp(value, 0, Math.Max(0, Options.Count - 1));
        Caption.Show(Chosen);
        OnStateChange();
    }

    public override void Click()
    {
        if (!Interactable)
            return;
        Open();
        base.Click();
    }

    public void Open()
    {
        if (IsOpen || Options.Count == 0 || !IsActive)
            return;
        List = new(MakeRow) { Name = "Dropdown List", Items = Options };
        var sheet = MakeSheet(List);
        opened = new Curtain(this) { Children = [sheet] };
        Loop.Scenes[^1].Add(opened);
        var window = Screen.Window;
        opened.Fill(
            window.Left,
            window.Top,
            Screen.Size.X - window.Right,
            Screen.Size.Y - window.Bottom
        );
        Stand(sheet, List);
        List.ScrollTo(value, viewport: .5f, point: .5f);
        Keys.Focus = this;
    }

    public void Close()
    {
        if (!IsOpen)
            return;
        opened?.Destroy();
        opened?.Active = false;
        (List, opened) = (null, null);
        if (Keys.Focus == this)
            Keys.Focus = null;
    }

    /// <summary>an option of the opened list was clicked</summary>
    internal void Choose(int index)
    {
        Close();
        Value = index;
    }

    /// <summary>one row of the opened list</summary>
    protected virtual OptionRow MakeRow() => new(this) { Size = Size };

    /// <summary>what the opened list lies on</summary>
    protected virtual Node MakeSheet(Node list)
    {
        list.Fill();
        return new() { Children = [list] };
    }

    protected override void Arrange() => Caption.Fill(left: Edge, right: Height);

    protected override void OnDisable() => Close();

    bool IKeyHandler.OnKey(Key key)
    {
        if (key == Key.Escape)
            Close();
        return key == Key.Escape;
    }

    void IKeyHandler.OnUnfocus() => Close();

    /// <summary>
    /// Places the list below the drop-down or, where there is more room, above it.
    /// </summary>
    void Stand(Node sheet, ListView<Option> list)
    {
        var place = ToScreen.MapRect(Bounds);
        float scale = place.Width / MathF.Max(1, Width),
            above = place.Top - Edge,
            below = Screen.Size.Y - place.Bottom - Edge;
        sheet.Size = (Width, 0);
        float margins = -list.Height,
            wanted = MathF.Min(MaxHeight, list.CellLength * Options.Count + margins) * scale;
        bool isBelow = below >= wanted || below >= above;
        sheet.Size = (Width, MathF.Min(wanted, (isBelow ? below : above) - Gap) / scale);
        sheet.Scale = (scale, scale);
        sheet.Pivot = (0, isBelow ? 0 : 1);
        sheet.At =
            new Vec2(place.Left, isBelow ? place.Bottom + Gap : place.Top - Gap)
            - new Vec2(Screen.Window.Left, Screen.Window.Top);
    }

    /// <summary>lies over everything while the list is open</summary>
    sealed class Curtain : Node, IPointerDown
    {
        readonly DropDown owner;

        public Curtain(DropDown owner)
        {
            this.owner = owner;
            (IsTouchable, Order) = (true, int.MaxValue);
        }

        public void OnPointerDown(PointerEvent touch)
        {
            if (touch.Target == this)
                owner.Close();
        }
    }
}

/// <summary>a row of an opened drop-down</summary>
public class OptionRow : Cell<Option>
{
    readonly DropDown owner;

    public OptionRow(DropDown owner)
    {
        this.owner = owner;
        Button.Clicked += () => owner.Choose(Index);
    }

    public Button Button { get; } = new();

    public OptionView Content { get; } = new();

    /// <summary>whether it shows the option that is chosen now</summary>
    public bool IsChosen => Index == owner.Value;

    protected override Node[] Nodes => [Button, Content];

    protected override void Show() => Content.Show(Item);

    protected override void Arrange()
    {
        Button.Fill();
        Content.Fill(left: DropDown.Edge, right: DropDown.Edge);
    }
}
