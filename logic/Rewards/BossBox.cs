namespace MorvellanLogic;

/// <summary>
/// The prize that the server has drawn and paid. The index is its slot on the strip.
/// </summary>
public sealed record BossBoxPrize(int Index, int Amount);

/// <summary>The current run's boss boxes, one for each act.</summary>
public static class BossBox
{
    static long[] Results =>
        Player.IsGatewayRun ? ClientData.BossBoxResultGateway : ClientData.BossBoxResultChallenge;

    /// <summary>The prize slots of the boxes that have been opened, in their order.</summary>
    public static int[] Won => [.. Results.Where(slot => slot >= 0).Select(slot => (int)slot)];

    /// <summary>Whether the current act's box is still shut.</summary>
    public static bool CanAcquire =>
        ClientData.IsInitalized && TileLoop.Act >= 0 && Results[TileLoop.Act] < 0;

    /// <summary>What a prize pays, before the multiplier, after so many earlier boxes.</summary>
    public static int AmountOf(BossBoxTable.Prize prize, int step) =>
        BossBoxTable.Shipped.Amount(prize, step, Player.GetDifficulty(), Player.GetGatewayLevel());

    /// <summary>
    /// Opens the current act's box. Safe to repeat. Returns null if the server refuses.
    /// </summary>
    public static async Task<BossBoxPrize?> Open(bool paysTicket)
    {
        if (SaveSlot.Current is not { } slot)
            return null;
        // The server opens only the box of a boss it has heard of, and that report may have been lost.
        await RunEnd.ReportBoss(TileLoop.Act + 1);
        var prize = await FirebaseFunc.GetBossBox(
            slot.SaveKey,
            TileLoop.Act,
            Player.GetDifficulty(),
            Player.GetGatewayLevel(),
            adsWatched: !paysTicket
        );
        if (prize == null)
            return null;
        ClientData.ClearQuest(QuestType.OpenBossBox, 1);
        CustomAnalyticsManager.AddEventType(CustomAnalyticsEventType.UserAction_DoBossBox);
        return prize;
    }
}
