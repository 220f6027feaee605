/*
 * Loads the table of books and answers, for a book id or an item name, which conditions the
 * matching book sets. The table is turned into one dictionary by id and three by item name, held
 * in a Library that Init places in the account's state. Until then lookups give null, and the
 * getters turn that into fallbacks such as Invalid, Nowhere or -1. An item that no book lists gets
 * a shared blank book instead, which keeps it apart from the case where no books are loaded.
 */
namespace MorvellanLogic;

/// <summary>
/// What the books say about an item. A reinforced spell answers as its base spell.
/// </summary>
partial class UnlockManager
{
    sealed record BooksFile(IllustratedBook[] IllustratedBooks);

    sealed class Library(IllustratedBook[] books)
    {
        /// <summary>
        /// A repeated id throws while the library is being built, so it fails to load as a whole.
        /// </summary>
        public readonly OrderedDictionary<int, IllustratedBook> Books = new(
            books.Select(book => KeyValuePair.Create(book.Id, book))
        );
        public readonly Dictionary<string, IllustratedBook> spell2book = Index(
                books,
                additions => additions.Spells
            ),
            relic2book = Index(books, additions => additions.Relics),
            event2book = Index(books, additions => additions.Events);

        static Dictionary<string, IllustratedBook> Index(
            IllustratedBook[] books,
            Func<IBAdditions, string[]> names
        )
        {
            Dictionary<string, IllustratedBook> index = [];
            // When two books name the same item, the later one wins, because the indexer
            // overwrites.
            foreach (var book in books)
            foreach (string name in names(book.Additions))
                index[name] = book;
            return index;
        }
    }

    /// <summary>
    /// Lazy runs the factory once and keeps an exception that it throws, so a failed load fails
    /// again at later calls of Init without another read.
    /// </summary>
    static readonly Lazy<Library> library = new(() =>
        new(Tables.Load<BooksFile>("collection/books").IllustratedBooks)
    );

    /// <summary>Stands for the book of an item that is in none: open, and for every run.</summary>
    static readonly IllustratedBook unlisted = new();

    /// <summary>In file order.</summary>
    public static IEnumerable<IllustratedBook> Books =>
        Current.Library?.Books.Values.AsEnumerable() ?? [];

    public static IllustratedBook? GetBook(int bookId)
    {
        if (Current.Library is not { } library)
            return null;
        // An unknown id is logged, whereas asking before Init is silent. Both return null.
        if (!library.Books.TryGetValue(bookId, out var book))
            Log.Error($"Invalid Book Id: {bookId}");
        return book;
    }

    public static (EUnlockAppearence Kind, int Level) GetAppearence(int bookId) =>
        GetBook(bookId)?.AppearanceConditions.Appearence ?? (EUnlockAppearence.Invalid, -1);

    public static (EUnlockAppearence Kind, int Level) GetAppearenceSpell(string spell) =>
        BookOfSpell(spell)?.AppearanceConditions.Appearence ?? (EUnlockAppearence.Invalid, -1);

    public static (EUnlockAppearence Kind, int Level) GetAppearenceRelic(string relic) =>
        BookOfRelic(relic)?.AppearanceConditions.Appearence ?? (EUnlockAppearence.Invalid, -1);

    /// <summary>
    /// An event in no book answers with the blank book's own conditions. Invalid means that no
    /// library is set.
    /// </summary>
    public static (EUnlockAppearence Kind, int Level) GetAppearenceEvent(string name) =>
        BookOfEvent(name)?.AppearanceConditions.Appearence ?? (EUnlockAppearence.Invalid, -1);

    public static EBookUseArea GetUseAreaBook(int bookId) =>
        GetBook(bookId)?.AppearanceConditions.UseArea ?? EBookUseArea.Nowhere;

    public static EBookUseArea GetUseAreaSpell(string spell) =>
        BookOfSpell(spell)?.AppearanceConditions.UseArea ?? EBookUseArea.Nowhere;

    public static EBookUseArea GetUseAreaRelic(string relic) =>
        BookOfRelic(relic)?.AppearanceConditions.UseArea ?? EBookUseArea.Nowhere;

    public static EBookUseArea GetUseAreaEvent(string name) =>
        BookOfEvent(name)?.AppearanceConditions.UseArea ?? EBookUseArea.Nowhere;

    public static int GetUseAreaGatewayLevelBook(int bookId) =>
        GetBook(bookId)?.AppearanceConditions.GatewayLevel ?? -1;

    public static int GetUseAreaGatewayLevelSpell(string spell) =>
        BookOfSpell(spell)?.AppearanceConditions.GatewayLevel ?? -1;

    public static int GetUseAreaGatewayLevelRelic(string relic) =>
        BookOfRelic(relic)?.AppearanceConditions.GatewayLevel ?? -1;

    public static int GetUseAreaGatewayLevelEvent(string name) =>
        BookOfEvent(name)?.AppearanceConditions.GatewayLevel ?? -1;

    public static (string? Condition, int Value) GetUnlockCondition(int bookId) =>
        GetBook(bookId)?.UnlockConditions.First ?? (null, 0);

    public static (string? Condition, int Value) GetUnlockConditionSpell(string spell) =>
        BookOfSpell(spell)?.UnlockConditions.First ?? (null, 0);

    public static (string? Condition, int Value) GetUnlockConditionRelic(string relic) =>
        BookOfRelic(relic)?.UnlockConditions.First ?? (null, 0);

    public static (string? Condition, int Value) GetUnlockConditionEvent(string name) =>
        BookOfEvent(name)?.UnlockConditions.First ?? (null, 0);

    /// <summary>
    /// The items that belong to a gateway level, once the account has cleared it.
    /// </summary>
    public static (EDifficultyUnlock Kind, string[]? Names) GetUnlockObjectOfLevel(int gatewaylevel)
    {
        // Tested before the books, so a level still to be cleared reveals no names.
        if (!ClientData.IsGatewayCleared(gatewaylevel))
            return (EDifficultyUnlock.Locked, null);
        // Goes through the books in file order and stops at the first that has a non-empty list. A
        // book with two relics and one event returns Relic with both relics and leaves the event
        // out. A book with three empty lists matches no case, and the loop goes on.
        foreach (
            var book in Books.Where(book => book.AppearanceConditions.GatewayLevel == gatewaylevel)
        )
            switch (book.Additions)
            {
                case { Spells: [_, ..] spells }:
                    return (EDifficultyUnlock.Spell, spells);
                case { Relics: [_, ..] relics }:
                    return (EDifficultyUnlock.Relic, relics);
                case { Events: [_, ..] events }:
                    return (EDifficultyUnlock.Event, events);
            }
        // Reached when the level is cleared but has no items, and also before Init, when Books is
        // empty.
        return (EDifficultyUnlock.None, null);
    }

    // Without books, no item has one.
    static IllustratedBook? BookOfSpell(string spell) =>
        Current.Library?.spell2book.GetValueOrDefault(SSpellInfo.BaseOf(spell), unlisted);

    /// <summary>
    /// The name is looked up as given, while spells are reduced to their base form first.
    /// </summary>
    static IllustratedBook? BookOfRelic(string relic) =>
        Current.Library?.relic2book.GetValueOrDefault(relic, unlisted);

    static IllustratedBook? BookOfEvent(string name) =>
        Current.Library?.event2book.GetValueOrDefault(name, unlisted);
}
