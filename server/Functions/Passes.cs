namespace MorvellanServer;

static class Passes
{
    /// <summary>
    /// Writes only if tokens become levels: the game calls this after every change.
    /// </summary>
    [Function]
    static void ProcessPassToken(Account account)
    {
        var pass = account.Pass;
        Refusal.Unless(pass.HeldTokens >= Economy.TokensPerLevel, ResultCode.NothingToDo);
        pass.SetProgress(pass.Level, pass.Tokens);
    }

    [Function]
    static void RequestPlayPassLevelUp(Account account)
    {
        var pass = account.Pass;
        account.Pay(Goods.EthericKey, Economy.TokensPerLevel - pass.Tokens);
        pass.SetProgress(pass.Level + 1, 0);
    }

    [Function]
    static void RequestPlayPassReward(Account account, Arguments arguments)
    {
        var pass = account.Pass;
        string track = arguments.Key("type");
        Refusal.Unless(
            track == "all" || Economy.PassTracks.Contains(track),
            ResultCode.InvalidArgument
        );
        var rewards =
            track == "all"
                ? pass.TakeAll()
                : pass.Take(
                    track,
                    [.. arguments.Ints("levels", 1, int.MaxValue).Intersect(pass.Claimable(track))]
                );
        Refusal.Unless(rewards.Count > 0, ResultCode.NothingToDo);
        account.Grant(rewards);
    }
}
