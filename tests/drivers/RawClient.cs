using System.Text.Json.Nodes;
using MorvellanServer;

namespace Morvellan.Drivers;

/// <summary>A guest who speaks to a server directly, without the game.</summary>
public sealed class RawClient(Backend backend) : IDisposable
{
    public Backend Backend => backend;
    public string Id => backend.CurrentUser!.Id;
    public string Key => "user:" + Id;

    /// <summary>The path of the user's node.</summary>
    public string Me => "users/" + Key;

    public static async Task<RawClient> LogIn(IServerLink link)
    {
        var client = new RawClient(new(link));
        await client.Backend.SignInAsGuest();
        await client.LogIn();
        return client;
    }

    public async Task LogIn() =>
        backend.Enter(
            (await backend.Call("Login", new { version = Desktop.Version }))["login"].Whole
        );

    /// <summary>Calls a function and returns its result code.</summary>
    public async Task<long?> Call(string name, object? data = null) =>
        (await backend.Call(name, data))["resultCode"].Whole;

    public async Task<long> Balance(string goods) =>
        (await backend.Get($"{Me}/{Goods.PathOf(goods)}")).Whole ?? 0;

    /// <summary>The names lack their prefix and are separated by spaces.</summary>
    public async Task<PurchaseState> Buy(string names, string fields = "{}")
    {
        var request = JsonNode.Parse(fields)!;
        request["productIds"] = Json.From(names.Split(' ').Select(name => Product.Prefix + name));
        return (PurchaseState)(await Call("PurchaseItems", request))!;
    }

    public Task<PurchaseState> BuyForCash(string name) => Buy(name, ReceiptFor(name));

    /// <summary>The field of a purchase that carries a new receipt.</summary>
    public string ReceiptFor(string name) =>
        $$"""{"receipt":"{{new Receipt(Id, Product.Prefix + name, Guid.NewGuid()).Text}}"}""";

    public Task<JsonObject> EndRun(
        string saveKey,
        int exp = 100,
        int gameEndType = 0,
        int difficulty = 1,
        int gatewayLevel = -1
    ) =>
        backend.Call(
            "EndGameProcess",
            new
            {
                saveKey,
                gameEndType,
                difficulty,
                gatewayLevel,
                exp,
            }
        );

    /// <summary>The data of the calls for the first boss of a run and for its box.</summary>
    public static object FirstBoss(string saveKey, string? deviceId) =>
        new
        {
            saveKey,
            deviceId,
            bossAct = 1,
            act = 0,
            difficulty = 1,
            gatewayLevel = -1,
            adsWatched = true,
        };

    public async Task<long?> Rank(int score, int difficulty = 1)
    {
        long? seasonId = (await backend.Get("GlobalVariables/Season")).Whole;
        return await Call(
            "UpdateUserRankGlobal",
            new
            {
                timestamp = 1,
                seasonId,
                difficulty,
                score,
                writeRankSeason = true,
                writeRankWeekly = true,
            }
        );
    }

    public void Dispose() => backend.Dispose();
}
