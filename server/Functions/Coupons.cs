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
    static readonly TimeSpan pause = TimeSpan.FromHours(1);

    [Function]
    static object RedeemCoupon(Account account, Arguments arguments) =>
        new { resultCode = Redeem(account, arguments["couponCode"].Text?.Trim()) };

    /// <summary>A wrong code is not a refusal, which would undo its being counted.</summary>
    static CouponResult Redeem(Account account, string? typed)
    {
        var failures = account.Node["CouponFailState"];
        if (account.Now.ToUnixMilliseconds() < failures["nextRetryTime"].Whole)
            return CouponResult.TooManyAttempts;
        var (code, goods) = account.Server.Operator.Coupons.FirstOrDefault(coupon =>
            coupon.Key.Equals(typed, StringComparison.OrdinalIgnoreCase)
        );
        if (code == null)
        {
            if (failures["failedCount"].Add(1) < WrongCodesBeforePause)
                return CouponResult.Unknown;
            failures.Set(new { nextRetryTime = (account.Now + pause).ToUnixMilliseconds() });
            return CouponResult.TooManyAttempts;
        }
        // A used code leaves the count alone, or it could be typed between guesses.
        if (!account.Private["coupons"][code.ToUpperInvariant()].MarkOnce())
            return CouponResult.AlreadyReceived;
        failures.Set(null);
        account.Grant(goods);
        return CouponResult.Redeemed;
    }
}
