namespace MorvellanUI;

/// <summary>
/// A popup's page, with its title on a ribbon over the upper edge. Put a Backdrop behind it.
/// </summary>
public class PopupPage : Node
{
    readonly Sheet sheet = new();
    readonly Ribbon ribbon = new()
    {
        Anchor = (.5f, 0),
        Order = 1,
        Active = false,
    };
    Tween? folding;
    float foldOffset;

    public string Title
    {
        get => ribbon.Text;
        set
        {
            ribbon.Text = value;
            ribbon.Active = value != "";
        }
    }

    /// <summary>The term of the title.</summary>
    public string TitleTerm
    {
        get => ribbon.Term;
        set
        {
            ribbon.Term = value;
            ribbon.Active = value != "";
        }
    }

    public float TitleSize
    {
        get => ribbon.TextSize;
        set => ribbon.TextSize = value;
    }

    /// <inheritdoc cref="Sheet.Paper"/>
    public (SKColor Top, SKColor Low) Paper
    {
        set => sheet.Paper = value;
    }

    protected override Node[] Nodes => [sheet, ribbon];

    protected override void OnCreate() => sheet.Fill();

    protected override void OnEnable() => Unfold();

    public Tween Unfold(float seconds = .28f) => Fold(.05f, 1, seconds, Ease.BackOut);

    public Tween Fold(float seconds = .16f) => Fold(Scale.Y, .05f, seconds, Ease.QuadIn);

    /// <summary>Moves the page, which may be unfolding.</summary>
    public void PlaceAt(Vec2 place) => At = place + (0, foldOffset);

    Tween Fold(float from, float to, float seconds, Ease ease)
    {
        folding?.Kill();
        FoldTo(from);
        folding = Tween
            .Run(seconds, t => FoldTo(from + (to - from) * t), ease)
            .InRealTime()
            .OwnedBy(this);
        return folding;
    }

    /// <summary>
    /// Scales the page to this fraction of its height, keeping its lower edge in place.
    /// </summary>
    void FoldTo(float height)
    {
        float offset = Height * (1 - Pivot.Y) * (1 - height);
        Scale = (1, height);
        At += (0, offset - foldOffset);
        foldOffset = offset;
    }
}
