namespace MorvellanUI;

/// <summary>
/// One shelf of the list. A passed or current fight is an open book, a story a toy theatre, and a
/// locked entry a clasped book.
/// </summary>
sealed class StageScrollViewHolder : Cell<PrologueStageItem>
{
    /// <summary>How far the books of a group step to either side.</summary>
    const float Amplitude = 220;
    const float Middle = Screen.Width / 2,
        Shelf = Bookcase.Shelf;

    GuideHand? touchGuide;

    public StageScrollViewHolder() => Size = (Screen.Width, Bookcase.ShelfStep);

    /// <summary>
    /// Below 0 for a passed entry, 0 for the current one, above 0 for a locked one.
    /// </summary>
    int State => Item.Id.CompareTo(PrologueStageScrollView.CurrentStage);

    /// <summary>Where on its shelf an entry stands.</summary>
    public static float PlaceOf(PrologueStageItem item)
    {
        float along =
            (item.Stage.StageId - 1f) / StageManager.GetPrologueStageCount(item.StageGroupId);
        return item.Stage.IsDummyStage ? Middle : Middle + Amplitude * (2 * along - 1);
    }

    protected override void Show()
    {
        Clear();
        var (state, x) = (State, PlaceOf(Item));
        // The hand reaches over the shelf below.
        Order = state == 0 ? 1 : 0;
        float ladderX = x <= Middle ? 920 : 130;
        if (!Item.IsLast)
            Add(Bookcase.Ladder(isClimbed: state < 0, at: (ladderX, Shelf)));
        if (state <= 0 && x is > Middle - 100 and < Middle)
            Add(Bookcase.Candle(at: (Screen.Width - ladderX, Shelf)));
        var button = Add(
            new Button
            {
                At = (x, Shelf - 96),
                Size = (400, 320),
                Interactable = state <= 0,
                Children = [Exhibit(state), Plate(state)],
            }
        );
        button.Clicked += Choose;
        if (state < 0 && !Item.Stage.IsDummyStage)
            AddResult(x);
        touchGuide =
            state == 0
                ? Add(new GuideHand { At = (x + 200, Shelf + 40), LetsTouchesThrough = true })
                : null;
        touchGuide?.Touch();
    }

    /// <summary>A tutorial brings a hand of its own.</summary>
    protected override void OnUpdate() =>
        touchGuide?.Alpha = TutorialFlow.NowPlaying == null ? 1 : 0;

    void Choose() => FindAbove<PrologueStageScrollView>()!.OnViewHolderClicked(Item);

    Node Exhibit(int state)
    {
        Node exhibit =
            state > 0 ? Bookcase.ClaspedBook()
            : Item.Stage.IsDummyStage ? new ToyTheatre(Item.Story)
            : new PopUpBook(Item.Stage, isLit: state == 0);
        exhibit.At = (200, 256);
        if (state == 0)
        {
            exhibit.Scale = (1, .1f);
            exhibit.ScaleTo(1, .4f, Ease.BackOut).InRealTime();
        }
        return exhibit;
    }

    PaperButton Plate(int state)
    {
        string title = Terms.Has(Item.TitleTerm) ? Item.TitleTerm : "";
        var plate = new PaperButton
        {
            At = (200, 280),
            Size = state == 0 ? (460, 88) : (380, 64),
            TextSize = state == 0 ? 42 : 32,
            Paper = state == 0 ? ButtonPaper.Lamp : ButtonPaper.Page,
            Interactable = state <= 0,
            Term = title,
        };
        if (title == "")
            plate.Text = $"{Item.StageGroupId}-{Item.Stage.StageId}. Missing";
        plate.Clicked += Choose;
        return plate;
    }

    void AddResult(float x)
    {
        Add(new TakenTick { At = (x - 140, Shelf - 190), Size = (56, 56) });
        for (int i = 0; i < Economy.Prologue.StarsPerFight; i++)
            Add(
                new GoalStar
                {
                    At = (x + 146 + i * 34 - i * i * 6, Shelf - 208 + i * 66),
                    Size = (68, 68),
                    IsLit = i < Item.StarCount,
                }
            );
    }
}
