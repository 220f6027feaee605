namespace MorvellanUI;

/// <summary>Shows the spells, relics or events of a book that the run has unlocked.</summary>
[Popup("UnlockedSpells")]
[Popup("UnlockedRelics")]
[Popup("UnlockedEvents")]
public sealed partial class PopupUnlocked : PopupBase
{
    /// <summary>Shows what the latest result has unlocked, one popup after another.</summary>
    public static async Task ShowNewBooks(CancellationToken stop)
    {
        var (condition, value, books) = UnlockManager.PopLastUnlockedBook();
        if (books is not [_, ..])
            return;
        foreach (var added in books.Select(static book => book.Additions))
        {
            if (added.StartSpellChangeCount > 0)
                await Announce("Common/시작마법진최대교체수+1").Closed(stop);
            if (NewBanSlots(added.BanSlots) is { Children.Count: > 0 } slots)
            {
                var announcement = Announce("Common/신규제외슬롯");
                announcement.SetCustomContent(slots);
                await announcement.Closed(stop);
            }
            await Show("Spells", added.Spells);
            await Show("Relics", added.Relics);
            await Show("Events", added.Events);
        }
        UnlockManager.SetNeedRefreshLibrary();

        async Task Show(string kind, string[] ids)
        {
            if (ids.Length == 0)
                return;
            var popup = ViewManager.Show<PopupUnlocked>("Unlocked" + kind);
            popup.conditionText.Set("N", $"{value}");
            popup.conditionText.Set(
                "DIFFICULTY",
                $"{{[{DifficultyManager.GetDifficultyTerm(value)}]}}"
            );
            popup.conditionText.Term = $"Unlock/#Popup_{condition}";
            popup.SetAdditions(ids);
            await popup.Closed(stop);
        }
    }

    /// <summary>
    /// Shows spells, relics or events, as the popup's name says. Spells and relics stand in the order
    /// of the library.
    /// </summary>
    public void SetAdditions(IEnumerable<string> ids)
    {
        string kind = Name["Unlocked".Length..];
        page.TitleTerm = $"Unlock/#Popup_{kind}";
        Place([
            .. kind switch
            {
                "Spells" => LibraryItem
                    .Sorted(ids.Select(id => new LibraryPageItem(SpellManager.GetInfo(id))))
                    .Select(static spell => SpellOf(spell.Id)),
                "Relics" => LibraryItem
                    .Sorted(ids.Select(id => new LibraryRelicItem(RelicManager.GetInfo(id))))
                    .Select(static relic => RelicOf(relic.Id)),
                _ => ids.Select(EventOf),
            },
        ]);
    }

    /// <summary>The slots that the account has not opened yet. Books number them from 1.</summary>
    static Row NewBanSlots(int[] numbers) =>
        new()
        {
            Size = (700, 212),
            Align = Vec2.Half,
            LetsTouchesThrough = true,
            Children =
            [
                .. Enum.GetValues<PickKind>()
                    .SelectMany(kind =>
                        numbers
                            .Where(number => number > new Exclusions(kind).OpenCount)
                            .Select(number => BanSlotOf(kind, number - 1))
                    ),
            ],
        };

    static PopupYesNo Announce(string titleTerm)
    {
        var announcement = ViewManager.Show<PopupYesNo>();
        announcement.TitleTerm = titleTerm;
        announcement.MessageTerm = "Common/획득하였습니다.";
        announcement.HidesOnClick = true;
        (announcement.OkTerm, announcement.HasCancel) = ("Common/#Take", false);
        return announcement;
    }
}
