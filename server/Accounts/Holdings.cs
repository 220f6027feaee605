namespace MorvellanServer;

/// <summary>
/// The runes that an account owns. A rank counts from 0, and is read once, since one call may change
/// a thousand runes.
/// </summary>
public sealed class RuneHoldings(Account account)
{
    /// <summary>The names of each rune's copies, by rank and key.</summary>
    readonly Dictionary<int, Dictionary<long, Stack<string>>> ranks = [];

    /// <summary>How many more runes the account can hold than before this call.</summary>
    long? room;
    long gain;

    public int Count(int key, int rank) => CopiesOf(key, rank).Count;

    /// <summary>The key may be that of a fused rune.</summary>
    public void Add(int key, int rank)
    {
        room ??= Limits.ValuesWithRunes - (account.Size - gain);
        // A full account can still fuse, which takes two runes for one.
        if (++gain > Math.Max(0, room.Value))
            throw new ServerException(ServerError.ResourceExhausted, "the account is full");
        string copy = $"c{account.Private["runeCopies"].Add(1)}";
        CopiesOf(key, rank).Push(copy);
        OfRank(rank)[copy].Set(key);
    }

    /// <summary>Takes one copy, or refuses the call if there is none.</summary>
    public void Remove(int key, int rank)
    {
        Refusal.Unless(CopiesOf(key, rank).TryPop(out string? copy), ResultCode.NotEnough);
        OfRank(rank)[copy!].Set(null);
        gain--;
    }

    TreeNode OfRank(int rank) => account.Node["runeList"][rank];

    Stack<string> CopiesOf(int key, int rank)
    {
        if (!ranks.TryGetValue(rank, out var copies))
            ranks[rank] = copies = OfRank(rank)
                .Value.Members.GroupBy(copy => copy.Value.Whole ?? 0, copy => copy.Key)
                .ToDictionary(rune => rune.Key, rune => new Stack<string>(rune));
        return copies.TryGetValue(key, out var held) ? held : copies[key] = [];
    }
}

/// <summary>The snacks that an account owns, by snack id.</summary>
public readonly struct SnackHoldings(Account account)
{
    const string Field = "snackList";

    Document Document => account.Document("Snack");

    /// <summary>The total charge, which opens the snack slots.</summary>
    public int Charge => (int)(Document["slotChargeAmount"].Whole ?? 0);

    /// <summary>Returns the new total.</summary>
    public int AddCharge(int amount)
    {
        Document.Merge("slotChargeAmount", Charge + amount);
        return Charge;
    }

    /// <summary>A grade counts from 0.</summary>
    public static int IdOf(int type, int grade) => type * 10 + grade;

    public static bool Exists(int id) => Kinds.Snacks.At(id % 10).Contains(id / 10);

    public long Count(int id) => Document[Field]?[$"{id}"].Whole ?? 0;

    /// <summary>Refuses the call if there is no such snack.</summary>
    public void Add(int id, long count = 1)
    {
        Refusal.Unless(Exists(id), ResultCode.InvalidArgument);
        Set(id, Count(id) + count);
    }

    /// <summary>Refuses the call if the account holds too few.</summary>
    public void Remove(int id, long count = 1)
    {
        Refusal.Unless(Count(id) >= count, ResultCode.NotEnough);
        Set(id, Count(id) - count);
    }

    void Set(int id, long count) =>
        Document.Change(fields =>
        {
            var counts = (JsonObject)(fields[Field] ??= new JsonObject());
            if (count > 0)
                counts[$"{id}"] = count;
            else
                counts.Remove($"{id}");
        });
}
