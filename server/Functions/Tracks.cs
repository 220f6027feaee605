/*
 * Grants level rewards by track and log-in rewards by day. Both calls check that the claim is
 * open, mark it in the account's tree and only then grant it. The marking helpers write first and
 * return whether anything changed, so a caller must refuse on false.
 */
namespace MorvellanServer;

/// <summary>
/// The claims of level rewards and log-in days. Each claim is marked, so a repeated call is
/// refused.
/// </summary>
static class Tracks
{
    /// <summary>
    /// The first three are refusal codes of RequestLoginDaysReward. EpicRank is a rune rank, and
    /// its sharing the value 3 with DayNotOpen has no meaning.
    /// </summary>
    const int NoCalendar = 1,
        DayAlreadyReceived = 2,
        DayNotOpen = 3,
        EpicRank = 3;

    /// <summary>
    /// The node that says whether a track's pass is owned. The first track is free.
    /// </summary>
    static readonly string?[] passes = [null, "Playpass", "Playpass2"];

    [Function]
    static object LevelUpReward(Account account, Arguments arguments)
    {
        int track = arguments.Int("rewardType", 0, passes.Length - 1);
        // Without Distinct, a level named twice would find its own mark and refuse the whole call.
        int[] levels = [.. arguments.Ints("levels", 2, int.MaxValue).Distinct()];
        string? pass = passes[track];
        Refusal.Unless(pass == null || account.Node[pass].Value.Flag == true, ResultCode.NotEnough);
        Refusal.Unless(
            levels.Max() <= TrackTable.LevelAt(account.Node["exp"].Whole),
            ResultCode.NotEnough
        );
        foreach (int level in levels)
            Refusal.Unless(TryMarkLevel(account, pass, level), ResultCode.NothingToDo);

        // Every level of a track pays the same, so 3 levels at an amount of 2 grant 6.
        var reward = TrackTable
            .LevelReward(track)
            .ConvertAll(goods => goods with { Amount = goods.Amount * levels.Length });
        account.Grant(reward);
        var amounts = reward.ToLookup(goods => goods.Id == Goods.Key, goods => goods.Amount);
        return new { keyAmount = amounts[true].Sum(), boxAmount = amounts[false].Sum() };
    }

    [Function]
    static JsonObject RequestLoginDaysReward(Account account, Arguments arguments)
    {
        Refusal.Unless(
            TrackTable.HasLoginDays(account.Node["CreatedAccountDate"].Value.Text),
            NoCalendar
        );
        var (calendar, answer) = (account.Node["LoginDays"], new JsonObject());
        foreach (int day in arguments.Ints("days", 0, TrackTable.LoginDays - 1).Distinct())
        {
            // Days count from 0: with a Count of 2, days 0, 1 and 2 are open.
            Refusal.Unless(day <= calendar["Count"].Whole, DayNotOpen);
            Refusal.Unless(TrySetBit(calendar["Received"], day), DayAlreadyReceived);
            var (goods, runeRank) = TrackTable.LoginReward(day);
            if (runeRank is { } rank)
                answer[rank == EpicRank ? "bestRuneId" : "legendRuneId"] = GiveRandomRune(
                    account,
                    rank
                );
            else
                account.Grant([goods]);
            if (goods is { Id: Goods.RunePiece, Amount: > 0 })
                answer["pieceAmount"] = goods.Amount;
        }
        return answer;
    }

    static int GiveRandomRune(Account account, int rank)
    {
        int[] kinds = Kinds.Runes.At(rank);
        int key = kinds[account.Random.Next(kinds.Length)];
        account.Runes.Add(key, rank);
        return key;
    }

    /// <summary>Returns false if the level was marked already.</summary>
    static bool TryMarkLevel(Account account, string? pass, int level)
    {
        // Paid tracks pack their levels as bits into numbered words, separately for each pass; the
        // free track keeps one flag per level.
        var (word, bit) = Math.DivRem(level, TrackTable.LevelsPerWord);
        if (pass != null)
            return TrySetBit(account.Node["LevelUpReceived"][pass][word], bit);
        var mark = account.Node["lupReceived2"][level];
        bool isNew = mark.Value.Flag != true;
        mark.Set(true);
        return isNew;
    }

    static bool TrySetBit(TreeNode word, int bit)
    {
        // The shift binds tighter than the OR. With 5 stored, bit 1 gives 7 and true, while bit 2
        // leaves 5 and gives false. The bit must stay below 64, because a long's shift count wraps
        // there.
        long before = word.Whole,
            after = before | 1L << bit;
        word.Set(after);
        return after != before;
    }
}
