using static MorvellanLogic.RelicId;

namespace MorvellanLogic;

/// <summary>Operations on orbs. Every random choice uses the run's generator.</summary>
public sealed partial class SpellBookCharacter
{
    /// <summary>The position of an orb in a pile.</summary>
    public readonly record struct SElementID(EElementCont container, int idx);

    const int ElementKinds = (int)EElement.None + 1;

    static readonly EElement[] categories =
    [
        EElement.Red,
        EElement.Blue,
        EElement.Yellow,
        EElement.Purple,
    ];

    /// <summary>
    /// The codes of the draws that the stage has scripted. Each is removed once it is drawn.
    /// </summary>
    public List<string> ForceDrawElements { get; set; } = [];

    public IEnumerable<SElement> Drawed => book?.drawed.Select(drawn => drawn.Orb) ?? [];
    public IEnumerable<SElement> Unused => book?.unused ?? [];
    public IEnumerable<SElement> Used => book?.used ?? [];
    public IEnumerable<SElement> Reserved => reserved.Select(orb => orb.element);
    public IEnumerable<SElement> AllElements => [.. Drawed, .. Unused, .. Used, .. Reserved];

    public int ElementCount =>
        book == null ? 0 : book.drawed.Count + book.unused.Count + book.used.Count;

    public int Red => GetDrawedCategoryCount(EElement.Red, false);
    public int Blue => GetDrawedCategoryCount(EElement.Blue, false);
    public int Yellow => GetDrawedCategoryCount(EElement.Yellow, false);
    public int Purple => GetDrawedCategoryCount(EElement.Purple, false);

    /// <summary>Counts the drawn and reserved orbs that count as a colour.</summary>
    public int GetDrawedCategoryCount(EElement type, bool includeGrey)
    {
        int count = 0;
        foreach (var (orb, category) in book?.drawed ?? [])
            if (category == type && (includeGrey || orb.type != EElement.Grey))
                count++;
        foreach (var (orb, category) in reserved)
            if (category == type && (includeGrey || orb.type != EElement.Grey))
                count++;
        return count;
    }

    /// <summary>
    /// Counts the drawn and reserved orbs by their own colour, whatever they count as.
    /// </summary>
    public int GetDrawedElementCount(EElement element) => CountHeld(orb => orb.type == element);

    public int GetDrawedElementCount(SElement element) => CountHeld(orb => orb == element);

    public static int GetElementCount(EElement element, EElementCont container) =>
        (
            container switch
            {
                EElementCont.Unused => Instance?.Unused,
                EElementCont.Used => Instance?.Used,
                EElementCont.Drawed => Instance?.Drawed.Concat(Instance.Reserved),
                _ => Instance?.AllElements,
            }
        )?.Count(orb => orb.type == element) ?? 0;

    int CountHeld(Predicate<SElement> matches) =>
        Drawed.Count(orb => matches(orb)) + reserved.Count(orb => matches(orb.element));

    /// <summary>Adds up, for each colour, the drawn orbs that can pay for it.</summary>
    void CountDrawn(Span<int> counts)
    {
        foreach (var (orb, category) in book?.drawed ?? [])
            if (orb.type != EElement.Grey)
                counts[(int)category]++;
    }

    /// <summary>The number of orbs to draw at the start of a turn.</summary>
    public int DrawEnerge =>
        Math.Max(
            0,
            Energe
                + EnergeBattle
                + EnergeDisposable
                - (Player.HasOption(EOption.WeakDraw_Lv1) ? 1 : 0)
        );

    public int Energe
    {
        get => book?.energe ?? 0;
        set => Change(record => record.energe = value);
    }

    public int EnergeBattle
    {
        get => book?.energeBattle ?? 0;
        set => Change(record => record.energeBattle = value);
    }

    public int EnergeDisposable
    {
        get => book?.energeDisposable ?? 0;
        set => Change(record => record.energeDisposable = value);
    }

    public void ClearDisposableEnerges()
    {
        EnergeDisposable = 0;
        Log.Info("Clear Disposable Energe");
    }

    /// <summary>The number of drawn orbs that can be kept at the end of a turn.</summary>
    public int ElementCapacity =>
        book == null
            ? 0
            : Math.Max(0, book.elementMax + book.elementMaxBattle + book.elementMaxDisposable);

    public void AddMaxLimit(int value, ETimeLimit energeTime) =>
        Change(record =>
        {
            if (energeTime == ETimeLimit.GAME)
                record.elementMax += value;
            else if (energeTime == ETimeLimit.BATTLE)
                record.elementMaxBattle += value;
            else if (energeTime == ETimeLimit.ONCE)
                record.elementMaxDisposable += value;
        });

    void Change(Action<SpellBookCombat> change)
    {
        if (book == null)
            return;
        change(book);
        ShowElements();
    }

    /// <summary>Draws one orb. Returns SElement.None if the draw pile is empty.</summary>
    public SElement Draw()
    {
        if (book == null)
            return SElement.None;
        if (ForceDrawElements is [var code, ..] && DrawForced(code) is { } forced)
        {
            ForceDrawElements.RemoveAt(0);
            return forced;
        }
        return book.unused.Count == 0 ? SElement.None : DrawNext();
    }

    /// <summary>
    /// Draws the first orb that equals the target. The orbs before it move to the end of the pile.
    /// </summary>
    public SElement Draw(SElement target)
    {
        int place = book?.unused.IndexOf(target) ?? -1;
        if (place < 0)
            return SElement.None;
        var passed = book!.unused.GetRange(0, place);
        book.unused.RemoveRange(0, place);
        book.unused.AddRange(passed);
        return DrawNext();
    }

    /// <summary>
    /// Performs a scripted draw. The code is a colour's initial, or E for a rainbow orb with an
    /// optional second letter for the colour that it counts as.
    /// </summary>
    SElement? DrawForced(string code)
    {
        var (orb, category) = code switch
        {
            "R" => (SElement.red, EElement.Red),
            "B" => (SElement.blue, EElement.Blue),
            "Y" => (SElement.yellow, EElement.Yellow),
            "P" => (SElement.purple, EElement.Purple),
            "G" => (SElement.grey, RandomCategory()),
            "E" => (SElement.Rainbow, RandomCategory()),
            "ER" => (SElement.Rainbow, EElement.Red),
            "EB" => (SElement.Rainbow, EElement.Blue),
            "EY" => (SElement.Rainbow, EElement.Yellow),
            "EP" => (SElement.Rainbow, EElement.Purple),
            _ when book!.unused is [var first, ..] => (first, CategoryOf(first)),
            _ => (SElement.None, EElement.None),
        };
        int place = book!.unused.IndexOf(orb);
        return place < 0 ? null : DrawAt(place, category);
    }

    SElement DrawNext() => DrawAt(0, CategoryOf(book!.unused[0]));

    SElement DrawAt(int place, EElement category)
    {
        var orb = book!.unused[place];
        book.unused.RemoveAt(place);
        book.drawed.Add((orb, category));
        return orb;
    }

    /// <summary>
    /// The colour that a drawn orb counts as: its own, or a random one for rainbow and grey orbs.
    /// </summary>
    static EElement CategoryOf(SElement orb) =>
        orb.type <= EElement.Purple ? orb.type : RandomCategory();

    static EElement RandomCategory() => (EElement)Player.Range(0, categories.Length, "");

    /// <summary>
    /// Shuffles the discard pile into the draw pile if the draw pile is empty. Returns the orbs
    /// that moved.
    /// </summary>
    public List<SElement> Shuffle()
    {
        if (book is not { unused.Count: 0 })
            return [];
        List<SElement> moved = [.. book.used];
        Player.Shuffle(book.used, "셔플: 사용하지않은 원소가 0. 사용한 원소 셔플");
        book.unused.AddRange(book.used);
        book.used.Clear();
        return moved;
    }

    /// <summary>
    /// Discards one drawn orb that can pay for the colour, or the first drawn orb for
    /// EElement.None. A grey orb is removed from the fight instead.
    /// </summary>
    public SElement Drop(EElement type, bool refresh)
    {
        if (book is not { drawed.Count: > 0 })
            return SElement.None;
        int place = type == EElement.None ? 0 : FindDrawn(type, EElement.Rainbow);
        if (place < 0)
            place = book.drawed.FindIndex(drawn => drawn.Orb.type == type);
        if (place < 0)
            return SElement.None;
        var orb = book.drawed[place].Orb;
        book.drawed.RemoveAt(place);
        if (orb.type != EElement.Grey)
            book.used.Add(orb);
        if (refresh)
            ShowElements();
        return orb;
    }

    /// <summary>
    /// Discards the drawn rainbow and grey orbs, which cannot be kept between turns.
    /// </summary>
    public List<SElement> DropExtras()
    {
        List<SElement> dropped = [];
        foreach (var type in (ReadOnlySpan<EElement>)[EElement.Rainbow, EElement.Grey])
            for (int left = GetDrawedElementCount(type); left > 0; left--)
                dropped.Add(Drop(type, false));
        if (dropped.Count > 0)
            ShowElements();
        return dropped;
    }

    /// <summary>
    /// Discards the drawn orbs above each colour's limit. A colour without a limit keeps none.
    /// </summary>
    public List<SElement> DropOver(IReadOnlyDictionary<EElement, int>? maxCounts)
    {
        if (maxCounts == null || book == null)
            return [];
        List<SElement> dropped = [];
        foreach (var category in categories)
        {
            int over =
                GetDrawedCategoryCount(category, false) - maxCounts.GetValueOrDefault(category);
            for (; over > 0; over--)
                dropped.Add(Drop(category, false));
        }
        ShowElements();
        return dropped;
    }

    /// <summary>
    /// Computes the orbs to keep at the end of a turn. Returns false if the player has to choose or
    /// nothing can be kept.
    /// </summary>
    public bool GetAutoDropOverList(out Dictionary<EElement, int>? maxCounts)
    {
        maxCounts = null;
        int capacity = ElementCapacity;
        var drawn = new Dictionary<EElement, int>();
        foreach (var orb in Drawed)
            if (orb.type <= EElement.Purple)
                drawn[orb.type] = drawn.GetValueOrDefault(orb.type) + 1;
        if (capacity == 0 || drawn.Count == 0)
            return false;
        if (drawn.Count == 1)
            drawn = drawn.ToDictionary(held => held.Key, held => Math.Min(held.Value, capacity));
        else if (drawn.Values.Sum() > capacity)
            return false;
        maxCounts = drawn;
        return true;
    }

    /// <summary>
    /// Lets a preview see the orbs as they are after the player's turn, with as many red ones as can
    /// be kept. Call the result before the preview ends, to bring the real ones back.
    /// </summary>
    internal Action SupposeKept()
    {
        var (realDrawn, realReserved) = (book?.drawed, reserved);
        book?.drawed = [
            .. book
                .drawed.Where(static drawn => drawn.Orb.type <= EElement.Purple)
                .OrderBy(static drawn => drawn.Category)
                .Take(ElementCapacity),
        ];
        reserved = [];
        return () =>
        {
            book?.drawed = realDrawn!;
            reserved = realReserved;
        };
    }

    int FindDrawn(EElement category, EElement type)
    {
        var drawn = book!.drawed;
        for (int i = 0; i < drawn.Count; i++)
            if (drawn[i].Category == category && drawn[i].Orb.type == type)
                return i;
        return -1;
    }

    public void AddElement(SElement element, int count, EElementCont type) =>
        AddElement(element.type, count, type, element.reinforced);

    /// <summary>
    /// Adds orbs to a pile. With EElement.None, each gets a random one of the player's colours.
    /// </summary>
    public void AddElement(EElement element, int count, EElementCont type, bool reinforced)
    {
        if (reinforced && Player.OnCustomRelic(CathodeCore, showEffect: true))
            return;
        if (count < 1 || book == null)
            return;
        EElement[] colours =
            element != EElement.None
                ? [element]
                :
                [
                    .. AllElements
                        .Select(orb => orb.type)
                        .Where(colour => colour <= EElement.Purple)
                        .Distinct(),
                ];
        if (colours.Length == 0)
            return;
        var orbs = new SElement[count];
        for (int i = 0; i < count; i++)
            orbs[i] = new(colours[Player.Range(0, colours.Length, "")], reinforced);
        if (type == EElementCont.Unused)
        {
            book.unused.AddRange(orbs);
            Player.Shuffle(book.unused, "셔플: 플레이어 안쓴원소");
        }
        else if (type == EElementCont.Used)
            book.used.AddRange(orbs);
        else if (type == EElementCont.Drawed)
            foreach (var orb in orbs)
                book.drawed.Add((orb, CategoryOf(orb)));
        ShowElements();
    }

    public void DelElement(EElement element, int count, EElementCont type, bool reinforced)
    {
        var orb = new SElement(element, reinforced);
        while (count-- > 0 && DelElementInternal(orb, type)) { }
        ShowElements();
    }

    /// <summary>Removes one equal orb from the first of the piles that has one.</summary>
    public bool DelElementInternal(SElement element, params EElementCont[] containers)
    {
        foreach (var container in containers)
        {
            if (container == EElementCont.RANDOM)
                return DelElementInternal(element, removalOrder);
            if (IndexOf(container, element) is var place and >= 0)
                return DelElementInternal(place, container);
        }
        return false;
    }

    /// <summary>Removes the orb at this index from each of the piles.</summary>
    public bool DelElementInternal(int eidx, params EElementCont[] containers)
    {
        bool isDeleted = false;
        foreach (var container in containers)
        {
            if (At(container, eidx) == null)
                continue;
            if (container == EElementCont.Drawed)
                book!.drawed.RemoveAt(eidx);
            else
                Pile(container)!.RemoveAt(eidx);
            isDeleted = true;
        }
        if (isDeleted)
            ShowElements();
        return isDeleted;
    }

    public List<SElement> DelRandomElement(EElement element, int count, EElementCont type) =>
        DelRandom(
            type,
            count,
            orb => element == EElement.None || orb.type == element,
            "셔플: 랜덤 원소 삭제 EElement"
        );

    public List<SElement> DelRandomElement(SElement element, int count, EElementCont type) =>
        DelRandom(
            type,
            count,
            orb =>
                element.type == EElement.None
                    ? orb.reinforced == element.reinforced
                    : orb == element,
            "셔플: 랜덤 원소 삭제 SElement"
        );

    List<SElement> DelRandom(
        EElementCont type,
        int count,
        Predicate<SElement> matches,
        string comment
    )
    {
        List<SElement> deleted = [];
        // Remove from the back, so that the remaining indexes stay valid.
        foreach (
            var (container, place) in Pick(type, count, matches, comment)
                .OrderByDescending(id => id.idx)
        )
            if (At(container, place) is { } orb && DelElementInternal(place, container))
                deleted.Add(orb);
        ShowElements();
        return deleted;
    }

    /// <summary>
    /// Turns plain orbs into rainbow orbs. A drawn orb still counts as its old colour.
    /// </summary>
    public void ReinforceElement(EElement type, int count, EElementCont container)
    {
        var picked = Pick(
            container,
            count,
            orb =>
                !orb.reinforced
                && (type == EElement.None ? orb.type != EElement.Grey : orb.type == type),
            "셔플: 원소 강화"
        );
        foreach (var (pile, place) in picked)
            ReplaceElement(place, SElement.Rainbow, pile);
        if (picked.Any())
            ShowElements();
    }

    /// <summary>
    /// Replaces the orb at this index in the first of the piles that is long enough.
    /// </summary>
    public bool ReplaceElement(int eidx, SElement element, params EElementCont[] containers)
    {
        foreach (var container in containers)
        {
            if (At(container, eidx) == null)
                continue;
            if (container == EElementCont.Drawed)
                book!.drawed[eidx] = (element, book.drawed[eidx].Category);
            else
                Pile(container)![eidx] = element;
            return true;
        }
        return false;
    }

    List<SElement>? Pile(EElementCont container) =>
        container switch
        {
            EElementCont.Unused => book?.unused,
            EElementCont.Used => book?.used,
            _ => null,
        };

    SElement? At(EElementCont container, int place)
    {
        if (container == EElementCont.Drawed)
            return place >= 0 && place < book?.drawed.Count ? book.drawed[place].Orb : null;
        return Pile(container) is { } pile && place >= 0 && place < pile.Count ? pile[place] : null;
    }

    int IndexOf(EElementCont container, SElement element) =>
        container == EElementCont.Drawed
            ? book?.drawed.FindIndex(drawn => drawn.Orb == element) ?? -1
            : Pile(container)?.IndexOf(element) ?? -1;

    /// <summary>Picks up to count random orbs that match.</summary>
    List<SElementID> Pick(EElementCont type, int count, Predicate<SElement> matches, string comment)
    {
        List<SElementID> places = [];
        foreach (
            var container in (ReadOnlySpan<EElementCont>)
                [EElementCont.Drawed, EElementCont.Unused, EElementCont.Used]
        )
            if (type == container || type == EElementCont.RANDOM)
                for (int i = 0; At(container, i) is { } orb; i++)
                    if (matches(orb))
                        places.Add(new(container, i));
        Player.Shuffle(places, comment);
        return places.Count > count ? places.GetRange(0, Math.Max(0, count)) : places;
    }
}
