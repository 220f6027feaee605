namespace MorvellanUI;

/// <summary>What the account and the books say about an entry of the collection.</summary>
public readonly record struct LibraryStatus(
    EUnlockState State,
    (string? Name, int Value) Condition,
    EBookUseArea UseArea,
    (EUnlockAppearence Kind, int Level) Appearence
)
{
    /// <summary>The status of an entry that no book can lock.</summary>
    public static readonly LibraryStatus Open = new(
        EUnlockState.Show,
        default,
        EBookUseArea.Anywhere,
        (EUnlockAppearence.Always, -1)
    );
}

/// <summary>An entry of a <see cref="LibraryGrid{T}"/>.</summary>
public abstract class LibraryItem(string id, string titleTerm, string descTerm)
{
    string? descLanguage;

    public string Id => id;
    public string TitleTerm => titleTerm;
    public string DescTerm => descTerm;
    public virtual LibraryStatus Status => LibraryStatus.Open;

    public virtual CellState State =>
        Status.State switch
        {
            EUnlockState.Show => CellState.Known,
            EUnlockState.Hide => CellState.Unseen,
            _ => CellState.Locked,
        };

    public abstract RewardWrapping Wrapping { get; }

    /// <summary>The buffs and keywords that the description mentions.</summary>
    public virtual STooltip Mentions => new();

    /// <summary>Orders entries after their lock and before their use area and title.</summary>
    public virtual (int, int) Place => default;

    /// <summary>
    /// Whether entries of the same place are ordered by title, and not as the catalogue has them.
    /// </summary>
    public virtual bool SortsByTitle => true;

    public string title => Terms.Translate(titleTerm);

    public static IEnumerable<T> Sorted<T>(IEnumerable<T> items)
        where T : LibraryItem
    {
        return items
            .OrderBy(Key)
            .ThenBy(static item => item.SortsByTitle ? item.title : "", Terms.Alphabetical);

        static (bool, (int, int), EBookUseArea, int) Key(T item)
        {
            var status = item.Status;
            return (
                status.State == EUnlockState.Lock,
                item.Place,
                status.UseArea,
                status.Appearence.Level
            );
        }
    }

    /// <summary>The description as the player reads it, for the search.</summary>
    public string desc
    {
        get
        {
            if (descLanguage != Terms.Language)
            {
                var root = new Node();
                SetNumbers(TextParameters.On(root));
                (field, descLanguage) = (
                    Markup.Plain(Terms.Fill(Terms.Find(descTerm) ?? "", root)),
                    Terms.Language
                );
            }
            return field;
        }
    } = "";

    /// <summary>Sets the parameters of the description.</summary>
    public virtual void SetNumbers(TextParameters texts) { }

    /// <summary>
    /// Puts the picture and the marks of this kind of entry on a cell, unless it is locked.
    /// </summary>
    public abstract void Decorate(LibraryCell cell);

    /// <summary>What a click on the cell does, in place of explaining the mentions.</summary>
    public virtual Action? Open => null;
}
