namespace MorvellanServer;

/// <summary>
/// Opens the boxes that wait in an account, with one draw from <see cref="BoxTable.Shipped"/> each.
/// A box and its prize change hands in one call, so a repeated call finds nothing left to open.
/// </summary>
public static class RandomBoxes
{
    public const int MaxPerCall = 1000;

    /// <summary>Copies from this grade on are kept, because fusion needs them.</summary>
    const int FirstKeptGrade = 2;

    /// <param name="Reward">The row of the box's table.</param>
    /// <param name="Kind">The rune key or snack type, or 0 for goods.</param>
    /// <param name="Pieces">What a rune that was owned already has been dissolved into.</param>
    readonly record struct Prize(RandomBoxReward Reward, int Kind = 0, long Pieces = 0)
    {
        public int Grade => Reward.type[^1] - '1';
    }

    /// <summary>Whether a box pays a rune piece beside its prize.</summary>
    public static bool PaysPiece(string box) => box is "runeBoxT1234" or "runeBoxT12345";

    [Function]
    static object GetRuneRandomBox(Account account, Arguments arguments) =>
        RunesAsText(Open(account, BoxOf(arguments, "runeBox"), arguments));

    [Function]
    static object GetEthericRuneBox(Account account, Arguments arguments) =>
        RunesAsText(Open(account, "runeBoxEtheric", arguments));

    [Function]
    static object GetSnackRandomBox(Account account, Arguments arguments) =>
        new
        {
            rewards = Array.ConvertAll(
                Open(account, BoxOf(arguments, "snackBox"), arguments),
                prize => SnackHoldings.IdOf(prize.Kind, prize.Grade)
            ),
        };

    /// <summary>Opens any box but a snack box, whose prizes this answer cannot name.</summary>
    [Function]
    static object GetRandomBox(Account account, Arguments arguments)
    {
        string box = BoxOf(arguments, "");
        Refusal.Unless(!box.StartsWith("snackBox"), ResultCode.InvalidArgument);
        var prizes = Open(account, box, arguments);
        var items = prizes.Select(ItemOf);
        return new
        {
            pulledItems = PaysPiece(box)
                ? items.Append(new RandomBoxReward(Goods.RunePiece, prizes.Length, 100))
                : items,
        };
    }

    static string BoxOf(Arguments arguments, string prefix) =>
        prefix + arguments.Key("boxType") is var box && BoxTable.Shipped.ContainsKey(box)
            ? box
            : throw Arguments.Invalid;

    /// <summary>Opens "count" boxes, or as many as there are.</summary>
    static Prize[] Open(Account account, string box, Arguments arguments)
    {
        int count = (int)Math.Min(arguments.Int("count", 1, MaxPerCall), account.Balance(box));
        Refusal.Unless(count > 0, ResultCode.NotEnough);
        account.Pay(box, count);
        account.Grant(Goods.RunePiece, PaysPiece(box) ? count : 0);
        return
        [
            .. Enumerable
                .Range(0, count)
                .Select(_ => Grant(account, BoxTable.Shipped.Draw(box, account.Random))),
        ];
    }

    static Prize Grant(Account account, RandomBoxReward reward)
    {
        Prize prize = new(reward);
        int AnyOf(Kinds kinds) => account.Random.GetItems(kinds.At(prize.Grade), 1)[0];
        switch (reward.type[..^1])
        {
            case "runeT":
                return GrantRune(account, prize with { Kind = AnyOf(Kinds.Runes) });
            case "snackT":
                prize = prize with { Kind = AnyOf(Kinds.Snacks) };
                account.Snacks.Add(SnackHoldings.IdOf(prize.Kind, prize.Grade));
                return prize;
            default:
                account.Grant(reward.type, reward.amount);
                return prize;
        }
    }

    static Prize GrantRune(Account account, Prize rune)
    {
        if (rune.Grade >= FirstKeptGrade || account.Runes.Count(rune.Kind, rune.Grade) == 0)
        {
            account.Runes.Add(rune.Kind, rune.Grade);
            return rune;
        }
        var dissolved = Products.All[$"{Product.Prefix}rune_decompose_T{rune.Grade + 1}"].Content;
        account.Grant(dissolved);
        return rune with { Pieces = dissolved[0].Amount };
    }

    static object RunesAsText(Prize[] prizes) =>
        new { rewards = string.Join('/', prizes.Select(TextOf)) };

    static string TextOf(Prize prize) =>
        prize switch
        {
            { Pieces: > 0 } => $"e{prize.Grade}:{prize.Kind}:{prize.Pieces}",
            { Kind: > 0 } => $"r{prize.Grade}:{prize.Kind}",
            { Reward.type: Goods.RunePiece } => $"p:{prize.Reward.amount}",
            _ => "c",
        };

    static object ItemOf(Prize prize)
    {
        if (prize.Kind == 0)
            return prize.Reward;
        var rune = new
        {
            runeId = prize.Kind,
            runeGrade = prize.Grade,
            sumPiecesAmount = prize.Pieces,
        };
        return new
        {
            type = "randomRune",
            amount = 1,
            prize.Reward.rate,
            result = (object[])[rune],
        };
    }
}
