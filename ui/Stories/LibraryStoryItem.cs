/*
 * Fills a row from its story and opens the story's popup on a click. IsUnlocked is worked out
 * afresh from ClientData at each use, and Show, OnUpdate and OnClick all rely on it.
 */
namespace MorvellanUI;

/// <summary>A story's row. A locked one says what opens it.</summary>
sealed partial class LibraryStoryItem : Cell<VideoAndCaption>
{
    bool IsOpening => Item.difficultyCondition == Stories.NoCondition;

    /// <summary>
    /// A prologue is tested first, so it asks for its cleared group even if its condition is
    /// NoCondition.
    /// </summary>
    bool IsUnlocked =>
        Item.isPrologue
            ? ClientData.IsPrologueGroupCleared(Item.difficultyCondition)
            : IsOpening || ClientData.IsDifficultyCleared(Item.difficultyCondition);

    protected override void OnCreate()
    {
        row.Clicked += OnClick;
        playButton.Clicked += OnClick;
    }

    protected override void Show()
    {
        bool isUnlocked = IsUnlocked;
        string kind =
            IsOpening ? "Opening"
            : Item.isPrologue ? "Prologue"
            : "Challenge";
        row.IsOdd = Index % 2 == 1;
        title.Term = Item.clipTitle;
        note.Set("N", $"{Item.difficultyCondition}");
        if (kind == "Challenge")
            note.Set(
                "DIFFICULTY",
                $"{{[{DifficultyManager.GetDifficultyTerm(Item.difficultyCondition)}]}}"
            );
        // The state and the kind together pick the text: a locked challenge gets
        // Story/#Locked_Challenge, an unlocked prologue Story/#Tab_Prologue.
        note.Term = $"Story/#{(isUnlocked ? "Tab" : "Locked")}_{kind}";
        still.Story = Item;
        (playButton.Active, lockGO.Active) = (isUnlocked, !isUnlocked);
        row.Interactable = isUnlocked;
    }

    /// <summary>A climb or a lesson may have been won since the tab was opened.</summary>
    protected override void OnUpdate()
    {
        // Interactable holds the state that Show last drew, so the row is refilled only when that
        // state changes.
        if (row.Interactable != IsUnlocked)
            Show();
    }

    void OnClick()
    {
        if (IsUnlocked)
            ViewManager.Show<PopupStory>(onTopLayer: true).SetVideoAndCaption(Item);
    }
}
