namespace MorvellanServer;

public enum CouponResult
{
    Redeemed = 0,
    Unknown = -1,
    AlreadyReceived = -2,
    TooManyAttempts = -3,
}

static class Coupons
{
    const int WrongCodesBeforePause = 5;
    const double CostOfTry = 1.0 / WrongCodesBeforePause;

    [Function]
    static object RedeemCoupon(Account account, Arguments arguments) =>
        new { resultCode = Redeem(account, arguments["couponCode"].Text?.Trim()) };

    /// <summary>A wrong code is not a refusal, which would undo its being counted.</summary>
    static CouponResult Redeem(Account account, string? typed)
    {
        var (failures, tries) = (account.Node["CouponFailState"], account.Server.Coupons);
        if (account.Now.ToUnixMilliseconds() < failures["nextRetryTime"].Whole)
            return CouponResult.TooManyAttempts;
        // Whoever removes the account and makes it again still has the same network address.
        if (!tries.TrySpend(account.Address, CostOfTry))
            return Pause(TimeSpan.FromMinutes(1));
        var (code, goods) = account.Server.Operator.Coupons.FirstOrDefault(coupon =>
            coupon.Key.Equals(typed, StringComparison.OrdinalIgnoreCase)
        );
        if (code == null)
            return failures["failedCount"].Add(1) < WrongCodesBeforePause
                ? CouponResult.Unknown
                : Pause(TimeSpan.FromHours(1));
        tries.GiveBack(account.Address, CostOfTry);
        // A used code leaves the count alone, or it could be typed between guesses.
        if (!account.Private["coupons"][code.ToUpperInvariant()].MarkOnce())
            return CouponResult.AlreadyReceived;
        failures.Set(null);
        account.Grant(goods);
        return CouponResult.Redeemed;

        CouponResult Pause(TimeSpan length)
        {
            failures.Set(new { nextRetryTime = (account.Now + length).ToUnixMilliseconds() });
            return CouponResult.TooManyAttempts;
        }
    }
}
