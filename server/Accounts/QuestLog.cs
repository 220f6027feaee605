namespace MorvellanServer;

/// <summary>
/// An account's daily quests and weekly milestones: what remains of each, by its code.
/// </summary>
sealed class QuestLog
{
    static readonly Economy.QuestTable table = Economy.Quests;

    readonly Account account;
    readonly OrderedDictionary<int, int> daily,
        weekly;

    /// <summary>
    /// The quests that a new week has replaced and that have not been drawn again. A game without a
    /// connection can have started them before.
    /// </summary>
    readonly HashSet<int> replaced;

    public QuestLog(Account account)
    {
        this.account = account;
        var fields = account.Document("Quest").Fields;
        (daily, weekly) = (Read(fields?["daily"]), Read(fields?["weekly"]));
        replaced = [.. fields?["replaced"].Wholes.Select(int.CreateSaturating) ?? []];
    }

    public bool HasRoom => daily.Count < table.Places;

    /// <summary>Draws quests while there is room.</summary>
    public void Add(long count)
    {
        long bossAct = account.Private["highestBossAct"].Whole;
        long?[] claimed = [.. Claimed["keys"].Value.Members.Select(claim => claim.Value.Whole)];
        for (; count > 0 && HasRoom; count--)
        {
            int[] open =
            [
                .. table.Targets.Keys.Where(code =>
                    !daily.ContainsKey(code)
                    && !claimed.Contains(code)
                    && !table.Milestones.ContainsKey(code)
                    && table.NeedsBossOfAct.GetValueOrDefault(code) <= bossAct
                ),
            ];
            int drawn = open[account.Random.Next(open.Length)];
            daily[drawn] = table.Targets[drawn];
            // A replaced quest that comes back is still the one that an earlier game knows.
            if (!replaced.Remove(drawn))
                Drawn(drawn).Set(account.Server.SignIns.LatestLogin(account.Id));
        }
        Save();
    }

    /// <summary>
    /// Takes the client's list as a report: counts can only fall, so a list from before a claim
    /// cannot bring the claimed quest back. An earlier game knows nothing of a quest that was drawn again
    /// since. A quest that was started before a new week has replaced it comes back.
    /// </summary>
    public void ReportProgress(JsonNode? reported)
    {
        foreach (var (code, remaining) in EntriesOf(reported))
        {
            if (replaced.Contains(code) && remaining < table.Targets[code] && Knows(code))
                BringBack(code);
            if (daily.TryGetValue(code, out int held) && Knows(code))
                daily[code] = Math.Clamp(remaining, 0, held);
        }
        Save();

        bool Knows(int code) => !(account.Login < Drawn(code).Value.Whole);
    }

    /// <summary>Removes a finished quest or milestone and returns its reward.</summary>
    public List<Goods> Claim(int code)
    {
        bool isMilestone = table.Milestones.TryGetValue(code, out var reward);
        Refusal.Unless(
            (isMilestone ? weekly : daily).Remove(code, out int remaining),
            ResultCode.NothingToDo
        );
        Refusal.Unless(remaining == 0, ResultCode.NotEnough);
        if (!isMilestone)
        {
            Claimed.Remember($"{code}", table.Places);
            foreach (int milestone in weekly.Keys.ToArray())
                weekly[milestone] = Math.Max(0, weekly[milestone] - 1);
        }
        Save();
        return isMilestone ? Goods.From(reward!) : [new(Goods.PassToken, table.Tokens)];
    }

    /// <summary>
    /// Redraws unstarted quests, resets the milestones and returns their unclaimed rewards.
    /// </summary>
    public List<Goods> BeginWeek()
    {
        List<Goods> unclaimed =
        [
            .. weekly
                .Where(milestone => milestone.Value == 0)
                .SelectMany(milestone => Goods.From(table.Milestones[milestone.Key])),
        ];
        weekly.Clear();
        foreach (int code in table.Milestones.Keys)
            weekly[code] = table.Targets[code];
        int[] unstarted = Unstarted();
        Array.ForEach(unstarted, Replace);
        Add(unstarted.Length);
        return unclaimed;
    }

    int[] Unstarted() =>
        [
            .. daily
                .Where(quest => quest.Value == table.Targets[quest.Key])
                .Select(quest => quest.Key),
        ];

    void Replace(int code)
    {
        daily.Remove(code);
        replaced.Add(code);
    }

    /// <summary>
    /// Makes room by replacing the oldest quest that nobody has started, if there is one. The first
    /// places are always seen.
    /// </summary>
    void BringBack(int code)
    {
        if (!HasRoom && Unstarted() is [var oldest, ..])
            Replace(oldest);
        replaced.Remove(code);
        daily.Insert(0, code, table.Targets[code]);
    }

    /// <summary>
    /// The quests that were claimed last. They are not drawn yet, because a report that is sent again
    /// would finish them a second time.
    /// </summary>
    TreeNode Claimed => account.Private["claimedQuests"];

    /// <summary>The latest login at the time at which the quest was drawn.</summary>
    TreeNode Drawn(int code) => account.Private["quests"][code];

    static OrderedDictionary<int, int> Read(JsonNode? list)
    {
        OrderedDictionary<int, int> quests = [];
        foreach (var (code, remaining) in EntriesOf(list))
            quests[code] = remaining;
        return quests;
    }

    static IEnumerable<(int Code, int Remaining)> EntriesOf(JsonNode? list) =>
        list is JsonObject
            ? list["itemTypes"]
                .Wholes.Zip(list["itemRemains"].Wholes)
                .Select(entry =>
                    (int.CreateSaturating(entry.First), int.CreateSaturating(entry.Second))
                )
            : [];

    void Save() =>
        account
            .Document("Quest")
            .Set(
                new
                {
                    daily = Write(daily),
                    weekly = Write(weekly),
                    replaced,
                }
            );

    static object Write(OrderedDictionary<int, int> quests) =>
        new { itemTypes = quests.Keys, itemRemains = quests.Values };
}
