using System.Diagnostics;
using System.Text;
using System.Text.Json.Nodes;
using MorvellanServer;

namespace Morvellan.Tests;

/// <summary>
/// The most expensive requests of at most 128 K characters. Refused or not, each must cost little more
/// than its length.
/// </summary>
public sealed class CostTests : ServerTest
{
    /// <summary>Stands for the name of the user's documents.</summary>
    const string Me = "ME";

    const string Below = "/Spells/a";

    static readonly int snack = SnackHoldings.IdOf(Kinds.Snacks.At(0)[0], 0);

    /// <summary>Each request with a part of the expected answer.</summary>
    static readonly Dictionary<string, (object Request, string Answer)> requests = new()
    {
        ["a name of accents"] = (
            Buy(
                ["change_nickname_once"],
                new { nickName = $"a{new string('\u0301', 60_000)}{new string('\u0316', 60_000)}" }
            ),
            "\"resultCode\":1}"
        ),
        ["snacks, undone by the last product"] = (
            Buy(
                [.. Enumerable.Repeat("snackT1", Limits.Products - 1), "change_country"],
                new { snackId = snack / 10 }
            ),
            "\"resultCode\":-999}"
        ),
        ["restarts under one payment"] = (
            Buy(
                Enumerable.Repeat("restart_combat_gateway", Limits.Products),
                new { saveKey = "a", payment = 1 }
            ),
            "\"resultCode\":-999}"
        ),
        ["many boxes, many times"] = (
            Buy(Enumerable.Repeat("random_rune_T3", Limits.Products), new { amount = 1000 }),
            "\"resultCode\":-999}"
        ),
        ["boxes of snacks"] = (
            Call("GetSnackRandomBox", new { boxType = "T1234", count = 1000 }),
            "\"resultCode\":0}"
        ),
        ["mixed snacks"] = (
            Call(
                "ComposeSnack",
                new { paymentKey = "a", composeSnackList = Enumerable.Repeat(snack, 1000) }
            ),
            "\"resultCode\":true"
        ),
        ["snacks that nobody owns"] = (
            Call(
                "UpdateOwnedSnack",
                Enumerable
                    .Range(5000, 9000)
                    .ToDictionary(id => $"{id}", _ => (object)-1)
                    .Append(new("saveKey", "a"))
                    .ToDictionary()
            ),
            "\"decreaseSnacks\":[]"
        ),
        ["a number without end"] = (
            Write(JsonNode.Parse("""{"a":1e99999999999}""")!),
            "\"value\":null"
        ),
    };

    public static TheoryData<string> Names => [.. requests.Keys];

    [Theory]
    [MemberData(nameof(Names))]
    public async Task A_request_costs_little_more_than_its_length(string name)
    {
        string answer = "";
        IConnection connection = server.Open(
            reply =>
            {
                answer = reply.Text;
                return true;
            },
            address: null
        );
        // A server in memory works on this thread, and has answered when the message is sent.
        string Ask(object request)
        {
            connection.Send(Encoding.UTF8.GetString(Json.ToUtf8(request)));
            return answer;
        }
        string id = JsonNode.Parse(Ask(new { op = "signInAsGuest" }))!["value"]!["User"]![
            "Id"
        ].Text!;
        Ask(Call("Login", new { version = Desktop.Version }));
        await server.Edit(
            id,
            account =>
            {
                TestAccount.Rich(account);
                account.Grant("runeBoxT3", 1_000_000);
                account.Grant("snackBoxT1234", 1000);
                account.Snacks.Add(snack, 1000);
                account.SetField("Unlock", Below, "a", 0);
            }
        );
        string request = Encoding.UTF8.GetString(Json.ToUtf8(requests[name].Request));
        Assert.InRange(request.Length, 0, 128 << 10);
        long start = Stopwatch.GetTimestamp(),
            allocated = GC.GetAllocatedBytesForCurrentThread();

        connection.Send(request.Replace(Me, $"user:{id}"));

        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - allocated, 0, 50 << 20);
        Assert.InRange(Stopwatch.GetElapsedTime(start).TotalSeconds, 0, 2);
        Assert.Contains(requests[name].Answer, answer);
    }

    static object Call(string name, object data) =>
        new
        {
            op = "call",
            name,
            data,
        };

    static object Buy(IEnumerable<string> products, object data)
    {
        var request = Json.From(data)!;
        request["productIds"] = Json.From(products.Select(name => Product.Prefix + name));
        return Call("PurchaseItems", request);
    }

    static object Write(object value) =>
        new
        {
            op = "setDocument",
            path = $"Users-Unlock/{Me}{Below}",
            style = WriteStyle.Update,
            value,
        };
}
