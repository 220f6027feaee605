using System.Text.Json.Nodes;
using System.Threading.Channels;
using MorvellanServer;

namespace Morvellan.Bench;

/// <summary>
/// Sends random and malformed messages to a host, beside a player whom they must not touch.
/// </summary>
static class HostileClient
{
    const int Attackers = 8;

    static readonly string[] operations =
    [
        "call",
        "call",
        "call",
        "call",
        "set",
        "setDocument",
        "get",
        "listen",
        "unlisten",
        "putFile",
        "signInWithPassword",
        "link",
        "nonsense",
    ];

    static readonly string[] names =
    [
        .. (
            "type levels saveKey exp gameEndType difficulty gatewayLevel bossAct noticeKey score timestamp seasonId "
            + "writeRankSeason writeRankWeekly tcode tid version count boxType productIds slotId payType daily "
            + "itemTypes itemRemains snackList.31 maxPage currentPage a/b"
        ).Split(' '),
    ];

    [Benchmark("hostile", "[COUNT] [ATTACK...]")]
    static void Run(string[] options)
    {
        if (options is ["attack", var name, var host])
        {
            Worker.Answer(() => Attacks.Attack(name, new(host)).GetAwaiter().GetResult());
            return;
        }
        bool hasCount = int.TryParse(options.FirstOrDefault(), out int count);
        string[] attacks = options[(hasCount ? 1 : 0)..];
        if (hasCount || attacks.Length == 0)
            Attack(hasCount ? count : 100_000).GetAwaiter().GetResult();
        Attacks.Run(attacks).GetAwaiter().GetResult();
    }

    static async Task Attack(int count)
    {
        using var host = new HostProcess().Start();
        using var victim = await RawClient.LogIn(host.Link);
        var before = await victim.Backend.Get(victim.Me);
        var outcomes = (
            await Task.WhenAll(
                Enumerable
                    .Range(0, Attackers)
                    .Select(seed => Attack(host, victim.Id, count / Attackers, new(seed)))
            )
        )
            .SelectMany(list => list)
            .ToArray();
        foreach (
            var (outcome, times) in outcomes
                .CountBy(outcome => outcome)
                .OrderByDescending(entry => entry.Value)
        )
            Console.WriteLine($"{times, 8} {outcome}");
        bool isUntouched = JsonNode.DeepEquals(
            before.Value,
            (await victim.Backend.Get(victim.Me)).Value
        );
        Aims.AtMost(
            "server failures",
            outcomes.Count(nameof(ServerError.Internal)) + host.ErrorLines,
            "",
            0
        );
        Aims.AtMost("balances below 0", outcomes.Count("below 0"), "", 0);
        Aims.AtMost("accounts touched", isUntouched ? 0 : 1, "", 0);
    }

    static async Task<List<string>> Attack(
        HostProcess host,
        string victim,
        int count,
        Random random
    )
    {
        var answers = Channel.CreateUnbounded<JsonNode>();
        using var connection = await host.Link.Open(
            text => answers.Writer.TryWrite(JsonNode.Parse(text)!),
            () => answers.Writer.TryComplete()
        );
        string me = (await Ask(1, """{"id":1,"op":"signInAsGuest"}"""))["value"]!["User"]![
            "Id"
        ].Text!;
        await Ask(
            2,
            $$$"""{"id":2,"op":"call","name":"Login","data":{"version":"{{{Desktop.Version}}}"}}"""
        );
        string[] words =
        [
            me,
            $"user:{me}",
            $"user:{victim}",
            victim,
            "all",
            "basic",
            "..",
            "",
            "'; DROP TABLE rows; --",
            "\0",
            "True",
            "-1",
            "101",
            new('x', 5000),
            "users",
            "tutorials",
            "notices",
            "PlayRecords",
        ];
        string[] roots =
        [
            $"users/user:{me}",
            $"users/user:{me}/tutorials",
            $"users/user:{victim}",
            $"Users-Quest/user:{me}",
            $"Users-Snack/user:{me}",
            $"Users-Rune/user:{me}",
            $"log/user:{me}/EndGameLog",
            $"PlayRecords/{me}",
            "auth",
            "Leaderboard",
        ];
        string[] functions = [.. Functions.Names.Except(["RemoveUser"]), "Unknown"];
        long[] numbers =
        [
            0,
            1,
            1,
            2,
            3,
            4,
            5,
            6,
            -1,
            101,
            123,
            500,
            int.MaxValue,
            int.MinValue,
            long.MaxValue,
        ];
        List<string> outcomes = [];
        for (int id = 3; id < count + 3; id++)
        {
            var request = new JsonObject
            {
                ["id"] = id,
                ["op"] = Pick(operations),
                ["name"] = Pick(functions),
                ["space"] = random.Next(-1, 4),
                ["style"] = random.Next(4),
                ["path"] = string.Join(
                    '/',
                    [Pick(roots), .. random.GetItems(words, random.Next(3))]
                ),
                ["value"] = Value(3),
                ["data"] = random.Next(10) == 0 ? Value(2) : Fields(2, names.Length),
                ["email"] = Value(0),
                ["password"] = Value(0),
            };
            string text = request.ToJsonString();
            // A message that is cut short is no JSON, and its refusal carries the id 0.
            bool isCut = random.Next(10) == 0;
            var answer = await Ask(isCut ? 0 : id, isCut ? text[..random.Next(text.Length)] : text);
            outcomes.Add(
                answer["error"].Text
                    ?? (
                        (answer["value"] as JsonObject)?["resultCode"].Whole is { } code
                            ? $"result {code}"
                            : "done"
                    )
            );
        }
        var node = new Snapshot(
            "",
            (await Ask(1, $$"""{"id":1,"op":"get","space":0,"path":"users/user:{{me}}"}"""))[
                "value"
            ]
        );
        outcomes.AddRange(
            Goods.Ids.Where(goods => node[Goods.PathOf(goods)!].Whole < 0).Select(_ => "below 0")
        );
        return outcomes;

        async Task<JsonNode> Ask(int id, string message)
        {
            connection.Send(message);
            return await answers
                .Reader.ReadAllAsync()
                .FirstAsync(answer => answer["id"].Whole == id);
        }

        T Pick<T>(T[] items) => items[random.Next(items.Length)];

        JsonObject Fields(int depth, int most) =>
            new(
                random
                    .GetItems(names, random.Next(3 * most))
                    .Distinct()
                    .Select(name => KeyValuePair.Create(name, Value(depth - 1)))
            );

        JsonNode? Value(int depth) =>
            random.Next(depth > 0 ? 14 : 12) switch
            {
                0 => random.Next(2) == 0 ? null : JsonNode.Parse("1e99999999999"),
                1 => random.NextDouble() * 1e300,
                2 or 3 => random.Next(2) == 0,
                4 or 5 => Pick(words),
                12 => new JsonArray([
                    .. Enumerable.Range(0, random.Next(4)).Select(_ => Value(depth - 1)),
                ]),
                13 => Fields(depth, 2),
                _ => Pick(numbers),
            };
    }
}
