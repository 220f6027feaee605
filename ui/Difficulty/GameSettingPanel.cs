/*
 * Shows what the run takes along as strips of slots in a scrolling column. OnCreate adds a section
 * for each unlocked feature, with a title, a button and one or more strips. The button opens the
 * popup that edits the feature, and that popup's Written event calls Refresh on the strips, which
 * read the run's data again. SimpleSlotPanel does the clearing and refilling, while its subclasses
 * make the slots.
 */
namespace MorvellanUI;

/// <summary>
/// What the run takes along, in a section for each open feature. Before the start, each section has
/// a button to change it.
/// </summary>
public sealed class GameSettingPanel : ScrollArea
{
    const float InnerWidth = 944;

    readonly Column sections = new()
    {
        Fit = Fit.Height,
        Size = (984, 0),
        Align = (.5f, 0),
        Spacing = (0, 12),
        Padding = new(0, 12, 0, 24),
    };

    protected override void OnCreate()
    {
        Content = sections;
        Add(new ScrollThumb());
        if (ClientData.IsRuneUnlocked)
        {
            // The panel is kept in a local because it is needed twice: as the strip to show and as
            // the target of the refresh.
            var runes = new SimpleRuneSlotPanel();
            AddSection<PopupRuneSelect>("Rune_UI/#Title", runes.Refresh, runes);
        }
        if (ClientData.IsSnackUnlocked)
        {
            var snacks = new SimpleSnackSlotPanel();
            AddSection<PopupChangeSnack>("Snack_UI/#Title", snacks.Refresh, snacks);
        }
        if (ClientData.IsStartSpellUnlocked)
        {
            var spells = new SimpleStartSpellSlotPanel();
            AddSection<PopupStartSpell>("Common/StartSpell", spells.Refresh, spells);
        }
        if (ClientData.IsBanUnlocked)
        {
            var spells = new SimpleBanSpellSlotPanel();
            var relics = new SimpleBanRelicSlotPanel();
            // One popup edits both lists, so both refreshes are joined into one delegate. The cast
            // is needed because C# cannot add two bare method groups.
            AddSection<PopupBan>(
                "Common/SpellRelicExclusion",
                (Action)spells.Refresh + relics.Refresh,
                Caption("PopupDifficulty/#Spells"),
                spells,
                Caption("PopupDifficulty/#Relics"),
                relics
            );
        }
    }

    void AddSection<TPopup>(string term, Action refresh, params Node[] strips)
        where TPopup : PopupLoadout
    {
        // Whether the button shows is decided once, here. The panel must already be below its
        // popup and isStart must be set, and without such a popup the button stays hidden.
        var change = new PaperButton
        {
            Name = term,
            At = (InnerWidth - 120, 52),
            Size = (240, 84),
            Paper = ButtonPaper.Night,
            Term = "PopupDifficulty/#Change",
            TextSize = 34,
            Active = FindAbove<PopupDifficulty>() is { isStart: true },
        };
        // Each click subscribes to the popup it has just opened, so the strips are refreshed when
        // that popup reports a write.
        change.Clicked += () => ViewManager.Show<TPopup>().Written += refresh;
        var title = Labels.Title((8, 52), 640, 44, Colours.Text, align: 0).Saying(term);
        sections.Add(new Node { Size = (InnerWidth, 100), Children = [title, change] });
        foreach (var strip in strips)
            sections.Add(strip);
    }

    static Label Caption(string term) =>
        Labels.Words(Vec2.Zero, InnerWidth - 16, 30, TextQuiet, align: 0).Saying(term);
}

/// <summary>A grid of slots that only display what the current run holds.</summary>
abstract class SimpleSlotPanel : Grid
{
    protected SimpleSlotPanel(Vec2 cell, int columns, float gap) =>
        (CellSize, Columns, Spacing, Fit) = (cell, columns, (gap, gap), Fit.Both);

    /// <summary>
    /// Called for each refresh, so it has to read the current state of the run instead of
    /// remembering slots.
    /// </summary>
    protected abstract IEnumerable<Node> MakeSlots();

    public void Refresh()
    {
        // Without this the new slots would be added after the old ones.
        Clear();
        foreach (var slot in MakeSlots())
            Add(slot);
    }

    protected override void OnCreate() => Refresh();
}

/// <summary>The changeable start spells, and then the fixed ones.</summary>
sealed class SimpleStartSpellSlotPanel()
    : SimpleSlotPanel(new StartSpellSlot().Size, columns: 4, gap: 8)
{
    /// <summary>
    /// False sorts before true and the sort is stable, so the fixed spells at the head of the list
    /// move to the end, each group in its old order. With two fixed spells out of five, the order
    /// becomes 2, 3, 4, 0, 1. The index is taken before sorting, so it still tells which spells are
    /// fixed.
    /// </summary>
    protected override IEnumerable<Node> MakeSlots() =>
        PlayerJourney
            .GetStartSpellList()
            .Index()
            .OrderBy(spell => spell.Index < StartSpells.Fixed.Count)
            .Select(spell =>
            {
                var slot = new StartSpellSlot { IsFixed = spell.Index < StartSpells.Fixed.Count };
                slot.SetSpell(spell.Item);
                return slot;
            });
}

/// <summary>The spells or relics that the run leaves out.</summary>
abstract class SimpleBanSlotPanel(PickKind kind) : SimpleSlotPanel((132, 132), columns: 7, gap: 2)
{
    protected override IEnumerable<Node> MakeSlots()
    {
        // There may be no current run, in which case no slot counts as open.
        var journey = PlayerJourney.JInstance;
        var (keys, open) =
            kind == PickKind.Spells
                ? (PlayerJourney.GetBanSpellList(), journey?.maxBanSpellSlots ?? 0)
                : (PlayerJourney.GetBanRelicList(), journey?.maxBanRelicSlots ?? 0);
        // The number of slots does not depend on how many keys there are. With two keys, the slots
        // from index 2 on get the default value, and keys beyond SlotCount are not shown.
        for (int i = 0; i < UserBanData.SlotCount; i++)
        {
            var slot = BanSlot.Of(kind);
            slot.Show(i, keys.ElementAtOrDefault(i), open);
            yield return slot;
        }
    }
}

sealed class SimpleBanSpellSlotPanel() : SimpleBanSlotPanel(PickKind.Spells);

sealed class SimpleBanRelicSlotPanel() : SimpleBanSlotPanel(PickKind.Relics);
