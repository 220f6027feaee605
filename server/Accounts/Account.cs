namespace MorvellanServer;

/// <summary>One user's account, as a function sees it during its transaction.</summary>
public sealed class Account
{
    const string KeyPrefix = "user:";

    internal Account(AccountServer server, string id) => (Server, Id) = (server, id);

    /// <summary>The account with this <see cref="Key"/>.</summary>
    internal static Account Of(AccountServer server, string key) =>
        new(server, key[KeyPrefix.Length..]);

    public string Id { get; }

    public RuneHoldings Runes => field ??= new(this);
    public SnackHoldings Snacks => new(this);

    internal AccountServer Server { get; }

    /// <summary>The network address that the user's request has come from.</summary>
    internal string? Address { get; init; }

    /// <summary>The login of the game that has made the request, or null if it has none yet.</summary>
    internal long? Login { get; init; }

    /// <summary>
    /// Whether no other game has logged in since. What an earlier one still reports must take nothing
    /// back.
    /// </summary>
    internal bool IsLatest => Login == null || Login == Server.SignIns.LatestLogin(Id);

    internal Database Database => Server.Database;
    internal DateTime Now => Server.Now;
    internal GameCalendar Calendar => Server.Calendar;
    internal Random Random => Server.Options.Random;

    /// <summary>The name of the user's node and documents.</summary>
    internal string Key => KeyPrefix + Id;

    /// <summary>The node that the client reads and listens to.</summary>
    internal TreeNode Node => Database.Tree["users"][Key];

    /// <summary>The server's own records of the account, which no client can read.</summary>
    internal TreeNode Private => Database.Tree["private"][Key];

    internal bool Exists => Node["Code"].Exists;
    internal SeasonRecord Season => new(this, Calendar.Season(Now));
    internal ClimbingCoupons Coupons => new(this, Season.Id);
    internal PassRecord Pass => new(this, Calendar.Pass(Now));

    /// <summary>The seasons in which the user has signed in.</summary>
    internal IEnumerable<SeasonRecord> Seasons =>
        Private["seasons"].Value.Members.Select(id => new SeasonRecord(this, int.Parse(id.Key)));

    /// <summary>
    /// The best clear of any season: the difficulties 0 to 5, and then 5 + the gateway level.
    /// </summary>
    internal long BestClearLevel =>
        Seasons.Append(Season).Max(season => season.ClearLevel) is var best && best < 100
            ? best
            : best - 100 + 5;

    /// <summary>The user's document in the collection "Users-" + kind, or one below it.</summary>
    internal Document Document(string kind, string below = "") =>
        Database.Documents[$"Users-{kind}/{Key}{below}"];

    /// <summary>How many values the user's node holds.</summary>
    internal long Size => Database.CountBelow(Space.Tree, $"users/{Key}");

    public long Balance(string goods) => NodeOf(goods).Whole;

    public void Grant(string goods, long amount)
    {
        Goods.RequireKnown(new(goods, amount));
        if (amount == 0)
            return;
        if (goods == Goods.PassToken)
            Pass.AddTokens(amount);
        else if (HasPet(Goods.PetOf(goods)))
            Grant(Goods.Key, Economy.Account.KeysForOwnedPet);
        else
            NodeOf(goods).Add(amount);
    }

    public void Grant(IEnumerable<Goods> bundle)
    {
        foreach (var (goods, amount) in bundle)
            Grant(goods, amount);
    }

    internal void AddExp(long amount)
    {
        var exp = Node["exp"];
        int level = TrackTable.LevelAt(exp.Whole);
        exp.Add(Math.Clamp(Limits.Exp - exp.Whole, 0, amount));
        if (TrackTable.LevelAt(exp.Whole) > level)
            Node["isJustLeveledUp"].Set(true);
    }

    /// <summary>
    /// Returns what is left, or refuses the call if the account holds too little.
    /// </summary>
    public long Pay(string goods, long amount)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(amount);
        Refusal.Unless(Balance(goods) >= amount, ResultCode.NotEnough);
        return NodeOf(goods).Add(-amount);
    }

    /// <summary>Writes below the user's node. For tests, benchmarks and debug builds.</summary>
    public void Set(string path, object? value) => Node[path].Set(value);

    /// <summary>
    /// Sets a field of one of the user's documents. For tests, benchmarks and debug builds.
    /// </summary>
    public void SetField(string kind, string below, string name, object? value) =>
        Document(kind, below).Merge(name, value);

    /// <summary>Creates the records of a season. For tests, benchmarks and debug builds.</summary>
    public void JoinSeason(int id) => new SeasonRecord(this, id).Create();

    internal bool HasPet(string? name) =>
        Goods.Pets.Contains(name) && Balance(Goods.PetPrefix + name) > 0;

    TreeNode NodeOf(string goods) =>
        Node[Goods.PathOf(goods) ?? throw new InvalidDataException($"There are no goods {goods}.")];
}
