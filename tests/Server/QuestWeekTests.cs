using MorvellanServer;

namespace Morvellan.Tests;

/// <summary>Quests that a game has finished without a connection, over the turn of the week.</summary>
public sealed class QuestWeekTests : ServerTest
{
    const int Finished = 3;

    /// <summary>The game that reports late is the only one, or another one was opened meanwhile.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task What_was_finished_counts_once_however_late_it_is_reported(bool isOpenedAgain)
    {
        await player.Backend.Link("moth@example.org", "candle wax 7");
        using RawClient laptop = new(new(server));
        await laptop.Backend.SignInWithPassword("moth@example.org", "candle wax 7");
        var quests = await Quests();
        var remaining = quests.ToDictionary();
        foreach (int type in quests.Keys.Take(Finished))
            remaining[type] = 0;

        clock.Advance(TimeSpan.FromDays(7));
        var latest = isOpenedAgain ? laptop : player;
        await latest.LogIn();
        int places = (await Quests()).Count;
        await Report();
        await Report();

        var held = await Quests();
        Assert.Equal(places, held.Count);
        foreach (int type in quests.Keys.Take(Finished))
        {
            Assert.Equal(0, held[type]);
            Assert.Equal(0, await latest.Call("ClearQuest", new { type }));
        }
        await Report();
        Assert.DoesNotContain(0, (await Quests()).Values);

        Task Report() =>
            player.Backend.SetDocument(
                $"Users-Quest/{player.Key}",
                new { daily = new { itemTypes = remaining.Keys, itemRemains = remaining.Values } },
                WriteStyle.Update
            );

        async Task<Dictionary<int, int>> Quests()
        {
            var daily = (await laptop.Backend.GetDocument($"Users-Quest/{laptop.Key}"))["daily"];
            return daily["itemTypes"].Ints.Zip(daily["itemRemains"].Ints).ToDictionary();
        }
    }
}
