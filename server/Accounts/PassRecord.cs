namespace MorvellanServer;

/// <summary>An account's progress and received levels in one play pass.</summary>
readonly struct PassRecord(Account account, int id)
{
    Document Progress => account.Document("PlayPass", $"/{id}/progress");

    /// <summary>Counts the whole levels among the tokens, too.</summary>
    public int Level => (int)((Progress["level"].Whole ?? 0) + HeldTokens / Economy.TokensPerLevel);
    public long Tokens => HeldTokens % Economy.TokensPerLevel;
    public long HeldTokens => Progress["token"].Whole ?? 0;

    public void Create()
    {
        Progress.CreateIfMissing(new { level = 0, token = 0 });
        foreach (string track in Economy.PassTracks)
            Track(track).CreateIfMissing(new { received = new JsonArray() });
    }

    public void SetProgress(int level, long token) => Progress.Set(new { level, token });

    public void AddTokens(long amount) => Progress.Merge("token", HeldTokens + amount);

    /// <summary>A paid track is owned if its purchase time lies in this pass.</summary>
    public bool Owns(string track) =>
        track == "basic"
        || Kst.Parse(account.Node[Goods.PathOf(track + "Pass")!].Text) is { } bought
            && account.Calendar.Pass(bought) == id;

    /// <summary>The levels of a track that are open and not yet received.</summary>
    public int[] Claimable(string track)
    {
        int open =
            !Owns(track) ? 0
            : track == "basic" && (Owns("premium") || Owns("etheric"))
                ? Math.Max(Level, Economy.LastPassLevel)
            : Level;
        var received = Track(track)["received"].Wholes;
        return [.. Enumerable.Range(1, open).Where(level => !received.Contains(level))];
    }

    /// <summary>Marks the levels as received and returns what they pay.</summary>
    public List<Goods> Take(string track, int[] levels)
    {
        List<Goods> rewards = [];
        foreach (int level in levels)
            rewards.AddRange(Economy.PassReward(id, track, level));
        foreach (var (goods, _) in rewards)
            if (account.HasPet(Goods.PetOf(goods)))
                Track(track).Merge("isPetPaidInKeys", true);
        Track(track)
            .Merge(
                "received",
                Track(track)["received"].Wholes.Concat(levels.Select(level => (long)level)).Order()
            );
        return rewards;
    }

    public List<Goods> TakeAll()
    {
        List<Goods> rewards = [];
        foreach (string track in Economy.PassTracks)
            rewards.AddRange(Take(track, Claimable(track)));
        return rewards;
    }

    Document Track(string name) => account.Document("PlayPass", $"/{id}/{name}");
}
