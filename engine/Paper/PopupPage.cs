namespace MorvellanEngine.Paper;

/// The page of a popup, with its title on a ribbon over the upper edge. Put a Backdrop below it.
public class PopupPage : Node
{
    readonly Sheet sheet = new();
    readonly Ribbon ribbon = new() { Anchor = (.5f, 0), Active = false };
    Tween? folding;

    public string Title
    {
        get => ribbon.Text;
        set
        {
            ribbon.Text = value;
            ribbon.Active = value != "";
        }
    }

    /// the title as a term
    public string TitleTerm
    {
        get => ribbon.Term;
        set
        {
            ribbon.Term = value;
            ribbon.Active = value != "";
        }
    }

    public float TitleSize { get => ribbon.TextSize; set => ribbon.TextSize = value; }

    protected override Node[] Nodes => [sheet, ribbon];

    protected override void OnCreate() => sheet.Fill();

    protected override void OnEnable() => Unfold();

    public Tween Unfold() => Fold(.05f, 1, .28f, Ease.BackOut);

    public Tween Fold() => Fold(1, .05f, .16f, Ease.QuadIn);

    /// folds it about its lower edge
    Tween Fold(float from, float to, float seconds, Ease ease)
    {
        folding?.Kill(true);
        var (home, below) = (At, Height * (1 - Pivot.Y));
        folding = Tween
            .Run(
                seconds,
                t =>
                {
                    float height = from + (to - from) * t;
                    Scale = (1, height);
                    At = home + (0, below * (1 - height));
                },
                ease
            )
            .InRealTime()
            .OwnedBy(this);
        return folding;
    }
}
