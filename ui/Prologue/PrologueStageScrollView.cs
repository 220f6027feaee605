namespace MorvellanUI;

/// <summary>The stages of the prologue, one on each shelf, with the first at the bottom.</summary>
public sealed class PrologueStageScrollView : ListView<PrologueStageItem>
{
    readonly PrologueBackScrollView backScrollView;

    /// <summary>Shines behind all entries, from the current one.</summary>
    readonly LightRays rays = new()
    {
        Size = (1100, 1100),
        Colour = Lamp.Fade(.66f),
        Order = -1,
    };

    public PrologueStageScrollView(PrologueBackScrollView backScrollView)
        : base(() => new StageScrollViewHolder())
    {
        this.backScrollView = backScrollView;
        this.CoveringPage();
        (PaddingStart, PaddingEnd) = (330, 330);
        Content.Add(rays);
        Items = [.. PrologueStageItem.All.Reverse()];
        Scrolled += OnScrollPositionChanged;
    }

    /// <summary>Raised when a passed or the current entry is pressed.</summary>
    public event Action<PrologueStageItem>? Chosen;

    /// <summary>The first stage that is not passed. After the last one it names no stage.</summary>
    public static (int Group, int Stage) CurrentStage
    {
        get
        {
            var (group, stage) = ClientData.GetLastClearedPrologueStage();
            return StageManager.GetNextPrologueStageId(group, stage);
        }
    }

    public void SetFocus_FirstStage(TutorialState state)
    {
        ScrollTo(Items.Count - 1, .5f, .5f);
        state.focus = CellOf(Items.Count - 1)?.Find<Button>();
        (state.focusDelta, state.handOffset) = ((90, 60), (190, 110));
    }

    public void SetScrollEnable(bool enabled) => CanScroll = enabled;

    internal void OnViewHolderClicked(PrologueStageItem item) => Chosen?.Invoke(item);

    protected override void OnEnable()
    {
        base.OnEnable();
        Watch(
            typeof(ClientData),
            nameof(ClientData.OnUpdatePrologue),
            (int _, int _) => UpdateStages(seconds: .5f)
        );
        UpdateStages(seconds: 0);
    }

    protected override void Arrange()
    {
        base.Arrange();
        OnScrollPositionChanged();
    }

    /// <summary>Centres the current stage, or the last one when all are passed.</summary>
    void UpdateStages(float seconds)
    {
        var current = CurrentStage;
        int index = IndexOf(item => item.Id == current);
        rays.Active = index >= 0;
        if (rays.Active)
            rays.At = (
                StageScrollViewHolder.PlaceOf(Items[index]),
                PaddingStart + index * Bookcase.ShelfStep + Bookcase.Shelf / 2
            );
        Refresh();
        ScrollTo(Math.Max(0, index), .5f, .5f, seconds);
    }

    void OnScrollPositionChanged() => backScrollView.Follow(Offset.Y - PaddingStart);
}
