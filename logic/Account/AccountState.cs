namespace MorvellanLogic;

/// <summary>
/// Owns everything that lasts for one sign-in. A feature declares a class for its data in its own
/// file and reaches it through <see cref="Get{T}"/>, as <see cref="UnlockManager"/> does.
/// </summary>
public sealed class AccountState
{
    readonly Dictionary<Type, object> sections = [];

    AccountState() { }

    /// <summary>
    /// Code that awaits should take its section before the await, so that a late answer cannot
    /// reach the next account.
    /// </summary>
    public static AccountState Current { get; private set; } = new();

    /// <summary>
    /// Makes another account, or an empty one, the current one, and returns the previous one.
    /// </summary>
    internal static AccountState Replace(AccountState? next = null)
    {
        var previous = Current;
        Current = next ?? new();
        return previous;
    }

    /// <summary>This account's one instance of the class, created on first use.</summary>
    public T Get<T>()
        where T : class, new()
    {
        if (!sections.TryGetValue(typeof(T), out object? section))
            sections[typeof(T)] = section = new T();
        return (T)section;
    }

    /// <summary>
    /// Drops the current account with its run and fight, and disposes the disposable sections.
    /// </summary>
    public static void Reset()
    {
        RunState.Reset();
        foreach (var section in Current.sections.Values.OfType<IDisposable>().ToArray())
            section.Dispose();
        Current = new();
    }
}
