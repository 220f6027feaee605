namespace MorvellanServer;

/// <summary>
/// What a client can send and what an account can hold. Each is several times what play reaches in
/// years. Beyond it, a call that would add more is refused and takes nothing, or what matters least is
/// forgotten.
/// </summary>
public static class Limits
{
    /// <summary>The characters of a request, unless it stores a file.</summary>
    public const int Request = 128 << 10;

    /// <summary>
    /// The requests of a connection that are not done yet. A host reads no further until one is.
    /// </summary>
    public const int OpenRequests = 100;

    /// <summary>The products that one call can buy, such as a dissolving for each copy of a rune.</summary>
    public const int Products = 200;

    /// <summary>
    /// The values in a user's node, which is read as a whole. From the first limit on, no more runes fit
    /// in; from the second, also the game's own notes are refused. The rest has limits of its own.
    /// </summary>
    public const int ValuesWithRunes = 10_000,
        Values = 15_000;

    /// <summary>Enough for level 2,000. Each level can be claimed once.</summary>
    public const long Exp = 400_000_000;

    /// <summary>The devices whose boss boxes are shown as opened.</summary>
    public const int Devices = 20;

    /// <summary>
    /// A payment or the report of a run is repeated soon or never, so only the latest need to be
    /// recognised.
    /// </summary>
    public const int RecognisedPayments = 50,
        RecognisedRuns = 50;
}
