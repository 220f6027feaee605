using System.Text.Json;
using System.Text.Json.Serialization;

namespace MorvellanServer;

/// <summary>The presents that wait in an account until the player takes them.</summary>
static class PresentBox
{
    /// <summary>
    /// Goods that have a field of their own in a present. All others are its "rewards".
    /// </summary>
    static readonly Dictionary<string, string> fields = new()
    {
        [Goods.Key] = "keyAmount",
        ["runeBoxT12345"] = "runeBoxAmount",
        ["snackBoxT12345"] = "snackBoxAmount",
    };

    static readonly JsonSerializerOptions strict = new(Json.Options)
    {
        PropertyNameCaseInsensitive = false,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
    };

    /// <summary>What the game reads of a present that the operator has written.</summary>
    sealed record Letter(
        string? Title,
        string? Message,
        string? TitleTerm,
        string? Term,
        string? UserID,
        int KeyAmount,
        int RuneBoxAmount,
        int SnackBoxAmount,
        Dictionary<string, int>? Rewards
    );

    /// <summary>
    /// The game finds the title and the message by the term. No goods, no present.
    /// </summary>
    public static void Send(Account account, string term, IEnumerable<Goods> goods)
    {
        var present = new JsonObject();
        foreach (var (id, amount) in goods.AggregateBy(g => g.Id, 0L, (sum, g) => sum + g.Amount))
            if (fields.TryGetValue(id, out string? name))
                present[name] = amount;
            else
                (present["rewards"] ??= new JsonObject())[id] = amount;
        if (present.Count == 0)
            return;
        (present["term"], present["titleTerm"]) = (term, term + "_Title");
        Send(account, present);
    }

    public static void Send(Account account, JsonNode present)
    {
        var node = account.Node["notices"][account.Private["lastPresent"].Add(1)];
        node.Set(present);
        node["date"].Set(account.Now.ToUnixMilliseconds());
    }

    /// <summary>Throws for a present that the game could not read or that names unknown goods.</summary>
    public static JsonObject Check(JsonObject present)
    {
        present.Deserialize<Letter>(strict);
        GoodsOf(present).ForEach(Goods.RequireKnown);
        return present;
    }

    public static List<Goods> GoodsOf(JsonNode? present) =>
        [
            .. fields.Select(entry => new Goods(entry.Key, present?[entry.Value].Whole ?? 0)),
            .. (present?["rewards"]).Members.Select(entry => new Goods(
                entry.Key,
                entry.Value.Whole ?? 0
            )),
        ];

    [Function]
    static object ReceiveNotices(Account account, Arguments arguments)
    {
        string wanted = arguments.Key("noticeKey");
        var taken = account
            .Node["notices"]
            .Value.Members.Where(present => wanted == "all" || present.Key == wanted)
            .ToArray();
        Refusal.Unless(taken.Length > 0, ResultCode.NothingToDo);
        foreach (var (key, present) in taken)
        {
            account.Node["notices"][key].Set(null);
            account.Grant(GoodsOf(present));
        }
        return new { receivedCount = taken.Length };
    }
}
