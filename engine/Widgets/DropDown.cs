namespace MorvellanEngine;

/// <summary>
/// An option of a drop-down: a term, or a literal Text that may come from a player.
/// </summary>
public sealed record Option(string Term, Texture? Picture = null)
{
    public string? Text { get; init; }

    public override string ToString() => Text ?? Terms.Translate(Term);
}

/// <summary>Shows an option's text and its picture, if it has one.</summary>
public sealed class OptionView : Node
{
    public Picture Picture { get; } = new() { Anchor = (0, .5f), Pivot = (0, .5f) };

    public Label Label { get; } = new() { MaxLines = 2, Align = (0, .5f) };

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
/// Shows the chosen option and, when clicked, a list of all options on top of everything. A press
/// elsewhere or the back key closes the list.
/// </summary>
public class DropDown : Button, IKeyHandler
{
    internal const float Edge = 24;
    const float Gap = 8;

    Node? overlay;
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

    /// <summary>The index of the chosen option.</summary>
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

    /// <summary>The chosen option, or null if there are no options.</summary>
    public Option? Chosen => value < Options.Count ? Options[value] : null;

    /// <summary>The view of the chosen option.</summary>
    public OptionView Caption { get; } = new();

    /// <summary>The list of options, or null while the drop-down is closed.</summary>
    public ListView<Option>? List { get; private set; }

    public bool IsOpen => List != null;

    /// <summary>The maximum height of the open list.</summary>
    public float MaxHeight { get; init; } = 720;

    protected override Node[] Nodes => [Caption];

    /// <summary>Sets the value without raising Changed.</summary>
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
        overlay = new Overlay(this) { Children = [sheet] };
        Loop.Scenes[^1].Add(overlay);
        var window = Screen.Window;
        overlay.Fill(
            window.Left,
            window.Top,
            Screen.Size.X - window.Right,
            Screen.Size.Y - window.Bottom
        );
        PositionList(sheet, List);
        List.ScrollTo(value, viewport: .5f, point: .5f);
        Keys.Focus = this;
    }

    public void Close()
    {
        if (!IsOpen)
            return;
        overlay?.Destroy();
        overlay?.Active = false;
        (List, overlay) = (null, null);
        if (Keys.Focus == this)
            Keys.Focus = null;
    }

    /// <summary>Called when an option of the open list is clicked.</summary>
    internal void Choose(int index)
    {
        Close();
        Value = index;
    }

    /// <summary>Creates one row of the open list.</summary>
    protected virtual OptionRow MakeRow() => new(this) { Size = Size };

    /// <summary>Creates the panel that holds the open list.</summary>
    protected virtual Node MakeSheet(Node list)
    {
        list.Fill();
        return new() { Children = [list] };
    }

    /// <summary>The room beside the caption.</summary>
    protected virtual (float Left, float Right) CaptionMargins => (Edge, Height);

    protected override void Arrange() =>
        Caption.Fill(left: CaptionMargins.Left, right: CaptionMargins.Right);

    protected override void OnDisable() => Close();

    bool IKeyHandler.OnKey(Key key)
    {
        if (key == Key.Escape)
            Close();
        return key == Key.Escape;
    }

    void IKeyHandler.OnUnfocus() => Close();

    /// <summary>
    /// Places the list below the drop-down, or above if it does not fit and there is more room
    /// there.
    /// </summary>
    void PositionList(Node sheet, ListView<Option> list)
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

    /// <summary>
    /// Covers the window while the list is open, and closes the list when pressed.
    /// </summary>
    [CoversScreen]
    sealed class Overlay : Node, IPointerDown
    {
        readonly DropDown owner;

        public Overlay(DropDown owner)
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

/// <summary>A row of an open drop-down.</summary>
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

    /// <summary>Whether this row shows the chosen option.</summary>
    public bool IsChosen => Index == owner.Value;

    protected override Node[] Nodes => [Button, Content];

    protected override void Show() => Content.Show(Item);

    protected override void Arrange()
    {
        Button.Fill();
        Content.Fill(left: DropDown.Edge, right: DropDown.Edge);
    }
}
