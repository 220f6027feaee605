using MorvellanServer;
using static MorvellanServer.ServerError;

namespace Morvellan.Tests;

/// <summary>What one client cannot do to the server and to others.</summary>
public sealed class LimitTests : ServerTest
{
    const string Email = "ann@example.org",
        Password = "long enough";

    readonly string sessionFile = Path.Combine(Path.GetTempPath(), $"{Guid.NewGuid()}", "session");

    /// <summary>Clients at a network address, which the server knows them by.</summary>
    sealed class Place(AccountServer server, string address) : IServerLink
    {
        public Task<IConnection> Open(Action<string> receive, Action lost) =>
            Task.FromResult<IConnection>(
                server.Open(
                    reply =>
                    {
                        receive(reply.Text);
                        return true;
                    },
                    address
                )
            );
    }

    static async Task<ServerError?> Failure(Task request) =>
        (await Record.ExceptionAsync(() => request) as ServerException)?.Code;

    [Fact]
    public async Task Who_has_never_logged_in_stores_nothing()
    {
        using var guest = new RawClient(new(server));
        await guest.Backend.SignInAsGuest();

        Assert.Equal(Unauthenticated, await Failure(guest.Backend.Set($"{guest.Me}/a", true)));
        Assert.Equal(
            Unauthenticated,
            await Failure(guest.Backend.PutFile($"PlayRecords/{guest.Id}/1.json", [1]))
        );
    }

    [Fact]
    public async Task Only_a_file_can_be_long()
    {
        var file = new byte[1 << 20];
        await player.Backend.PutFile($"PlayRecords/{player.Id}/1.json", file);
        Assert.Equal(file, await player.Backend.GetFile($"PlayRecords/{player.Id}/1.json"));

        string text = new('x', Limits.Request);
        Assert.Equal(InvalidArgument, await Failure(player.Backend.Call("UserInfo", new { text })));
        Assert.Equal(
            InvalidArgument,
            await Failure(player.Backend.Set($"{player.Me}/tutorials/a", text))
        );
    }

    [Fact]
    public async Task A_fault_that_repeats_is_reported_ever_more_rarely()
    {
        List<string> reports = [];
        using var faulty = new AccountServer(
            new() { Failed = error => reports.Add(error.Message) }
        );

        for (int time = 1; time <= 100; time++)
            await Failure(faulty.Edit(player.Id, _ => throw new FormatException($"{time}")));

        Assert.Equal(["1", "2", "4", "8", "16", "32", "64"], reports);
    }

    [Fact]
    public async Task Wrong_passwords_from_elsewhere_do_not_lock_the_owner_out()
    {
        await player.Backend.Link(Email, Password);
        using Backend stranger = new(new Place(server, "far")),
            owner = new(new Place(server, "near"));
        for (int tries = 0; tries < 5; tries++)
            Assert.Equal(
                WrongPassword,
                await Failure(stranger.SignInWithPassword(Email, "a bad guess"))
            );

        Assert.Equal(
            ResourceExhausted,
            await Failure(stranger.SignInWithPassword(Email, Password))
        );
        Assert.Equal(player.Id, (await owner.SignInWithPassword(Email, Password)).Id);
    }

    [Fact]
    public async Task A_network_address_can_ask_for_only_so_many_unknown_users()
    {
        using var stranger = new Backend(new Place(server, "far"));
        int answers = 0;
        while (await Failure(stranger.SignInWithPassword($"{answers}@x", Password)) == NotFound)
            answers++;

        Assert.Equal(new ServerOptions().PlayersPerAddress, answers);
        clock.Advance(TimeSpan.FromHours(1));
        Assert.Equal(NotFound, await Failure(stranger.SignInWithPassword("1@x", Password)));
    }

    [Fact]
    public async Task Removing_the_account_gives_no_new_tries_at_coupons()
    {
        using var guest = await RawClient.LogIn(new Place(server, "far"));
        async Task<int> Guess(int accounts)
        {
            int tries = 0;
            for (int account = 0; account < accounts; account++)
            {
                while (await guest.Call("RedeemCoupon", new { couponCode = "guess" }) == -1)
                    tries++;
                await guest.Call("RemoveUser");
                await guest.LogIn();
            }
            return tries;
        }

        // The fifth wrong code of an account is answered with a pause.
        Assert.Equal(4 * new ServerOptions().PlayersPerAddress, await Guess(accounts: 100));
        clock.Advance(TimeSpan.FromHours(1));
        Assert.Equal(4, await Guess(accounts: 1));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task A_token_and_what_listens_with_it_end_when_its_user_signs_out_or_links(
        bool isLinking
    )
    {
        using var guest = new RawClient(new(server, sessionFile: sessionFile));
        await guest.Backend.SignInAsGuest();
        await guest.LogIn();
        string id = guest.Id;
        using var other = new Backend(server, sessionFile: sessionFile);
        await other.Resume();
        List<long?> heard = [],
            heardByGuest = [];
        other.Listen($"{guest.Me}/exp", exp => heard.Add(exp.Whole));
        guest.Backend.Listen($"{guest.Me}/exp", exp => heardByGuest.Add(exp.Whole));

        await (isLinking ? guest.Backend.Link(Email, Password) : guest.Backend.SignOut());
        await server.Edit(id, account => account.Set("exp", 5));

        Assert.Equal(Unauthenticated, await Failure(other.Call("UserInfo")));
        Assert.Equal([0], heard);
        if (isLinking)
        {
            await guest.Backend.Call("UserInfo");
            Assert.Equal([0, 5], heardByGuest);
        }
    }

    [Fact]
    public async Task The_best_run_of_the_season_is_known_to_everybody()
    {
        const int Won = 0,
            GivenUp = 2;
        (int Season, int EndType, int Difficulty, int Score)[] runs =
        [
            (2, Won, 1, 900),
            (2, Won, 3, 50),
            (2, Won, 3, 40),
            (2, GivenUp, 6, 70),
            (1, Won, 5, 9),
        ];
        foreach (var (index, run) in runs.Index())
            await player.Backend.SetDocument(
                $"log/{player.Key}/EndGameLog/{index}",
                new
                {
                    seasonId = run.Season,
                    gameEndType = run.EndType,
                    difficulty = run.Difficulty,
                    gatewayLevel = 0,
                    score = run.Score,
                },
                WriteStyle.Create
            );
        using var reader = await RawClient.LogIn(server);
        long? tcode = (await player.Backend.Get($"{player.Me}/Code")).Whole;

        var best = await reader.Backend.Call("GetHighestGameLog", new { tcode });

        Assert.Equal(("1", 50), (best["date"].Text, best["data"]!["score"].Whole));
        clock.Advance(TimeSpan.FromDays(24 * 7));
        Assert.Equal(-1, await reader.Call("GetHighestGameLog", new { tcode }));
    }

    [Theory]
    [InlineData("Zoe\u0308", "Zo\u00EB")]
    [InlineData("\u0E1C\u0E39\u0E49\u0E0A\u0E21", "\u0E1C\u0E39\u0E49\u0E0A\u0E21")]
    [InlineData("\u3164\u3164\u3164", null)]
    [InlineData("Mo\uFE0Fth", null)]
    [InlineData("\u0301Moth", null)]
    [InlineData("Mo\u0335\u0336\u0337th", null)]
    public async Task A_name_shows_its_letters_and_stays_in_its_row(string name, string? stored)
    {
        await server.Edit(player.Id, TestAccount.Rich);
        string? before = (await player.Backend.Get($"{player.Me}/nickName")).Text;

        await player.Buy("change_nickname", $$"""{"nickName":"{{name}}"}""");

        Assert.Equal(stored ?? before, (await player.Backend.Get($"{player.Me}/nickName")).Text);
    }
}
