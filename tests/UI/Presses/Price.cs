namespace Morvellan.Tests;

/// <summary>The price or gain on a button, which stands beside a picture of the goods.</summary>
sealed record Price(string Id, long Amount)
{
    /// <summary>Whether the player was left exactly as much as the price.</summary>
    bool isFunded;

    /// <summary>
    /// Reads the price on a button, and leaves the player exactly as much if there is an account.
    /// </summary>
    public static Price? Fund(Node button)
    {
        var price = On(button);
        price?.isFunded = price.Give();
        return price;
    }

    /// <summary>Whether another amount has been paid or gained than the one on the button.</summary>
    public bool IsWrong(Ledger ledger) =>
        ledger.ChangeOf(Id) is not 0 and var change && Math.Abs(change) != Amount;

    static Price? On(Node button) =>
        ShownPrice.On(button) is { } shown ? new(shown.Id, shown.Amount) : null;

    bool Give()
    {
        if (Id == "gold" && PlayerJourney.JInstance != null)
            PlayerJourney.Gold = (int)Amount;
        else if (ClientData.IsInitalized && MorvellanServer.Goods.PathOf(Id) is { } path)
            TestAccount.Current!.Edit(it => it.Set(path, Amount));
        else
            return false;
        return true;
    }

    /// <summary>Whether the player is told that there is too little of the goods.</summary>
    public bool IsRefused =>
        isFunded
        && Playing
            .OnScreen<PopupNoticeNo>()
            .Any(notice => notice.All<Picture>().Any(it => it.Path == $"Goods/{Id}"));
}
