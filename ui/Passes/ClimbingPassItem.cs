/*
 * Draws one row of the climbing pass and lets the player claim its reward. Show derives the whole
 * look from ClientData: the difficulty has to be cleared, and a coupon with a count of 0 marks the
 * reward as taken. The row and the reward cell share OnClick, which claims a ready reward and
 * otherwise explains it in a tooltip.
 */
namespace MorvellanUI;

/// <summary>One height of the climbing pass, with its reward.</summary>
public sealed class ClimbingPassItem : Cell<Product>
{
    const float RowHeight = RewardTrack.RowHeight,
        Y = RowHeight / 2;

    /// <summary>
    /// Needed beside the row's own Item to find the last row and to count the cleared ones.
    /// </summary>
    readonly Product[] rewards;
    readonly TrackLine line = new(RowHeight) { At = (RewardTrack.CordX, Y) };
    readonly DifficultyEmblem emblem = new(60) { At = (RewardTrack.CordX, Y) };
    readonly ListRow row = new()
    {
        At = (336, Y),
        Size = (336, 134),
        IsTouchable = true,
    };
    readonly Label title = Labels.Title((28, 48), 292, 38, Colours.Text, 0),
        note = Labels.Words((28, 96), 292, 28, TextQuiet, 0);
    readonly RewardCell cell = new() { At = (740, Y), Size = (448, 134) };

    /// <param name="rewards">All rows, from the lowest.</param>
    public ClimbingPassItem(Product[] rewards)
    {
        (this.rewards, Size) = (rewards, (984, RowHeight));
        row.Add(title);
        row.Add(note);
        row.Clicked += OnClick;
        cell.Clicked += OnClick;
    }

    protected override Node[] Nodes => [line, emblem, row, cell];

    public static bool CanAcquire(Product reward) => IsCleared(reward) && !IsAcquired(reward);

    /// <summary>A used coupon stays in the account with a count of 0.</summary>
    public static bool IsAcquired(Product reward) =>
        ClientData.ClimbingPassCoupon.TryGetValue($"{reward.Level}", out long count) && count == 0;

    /// <summary>
    /// Does not ask CanAcquire itself; OnClick does so before calling it.
    /// </summary>
    public void PurchaseItem() => FirebaseFunc.PurchaseItem(Item.Id, costCheck: false).Forget();

    protected override void Show()
    {
        bool isCleared = IsCleared(Item),
            isGateway = Item.Name.Contains("gateway");
        (line.IsFirst, line.IsLast) = (Index == 0, Index == rewards.Length - 1);
        // With 3 rewards cleared, the third row (Index 2) gets 0, the fifth gets 2 and the first
        // gets -2. This counts on the cleared rewards being the lowest rows.
        line.Show("", stepsAhead: Index + 1 - rewards.Count(IsCleared));
        emblem.Difficulty = isGateway ? DifficultyLooks.Gateway : Item.Level;
        title.Term = isGateway ? "IAP/climbing_pass_gateway_cond" : $"IAP/{Item.Id}";
        // Takes what follows the last underscore, so a name ending in "_12" gives "12". A name
        // without an underscore is used whole, since LastIndexOf returns -1.
        title.Set("LEVEL", Item.Name[(Item.Name.LastIndexOf('_') + 1)..]);
        note.Term = isCleared ? "PopupClimbingPass/#Cleared" : "PopupClimbingPass/#NotCleared";
        note.Colour = isCleared ? GainLow : TextQuiet;
        (row.IsOdd, row.IsLit) = (IsAcquired(Item), isCleared && !IsAcquired(Item));
        // Taken is tested first, so a used coupon decides even if the difficulty does not count as
        // cleared.
        cell.Show(
            IsAcquired(Item) ? RewardState.Taken
                : CanAcquire(Item) ? RewardState.Ready
                : RewardState.Ahead,
            [.. Item.Content.Select(RewardLook.Of)]
        );
    }

    static bool IsCleared(Product reward) => ClientData.IsDifficultyCleared(reward.Level);

    void OnClick()
    {
        // The state is read again at the click, not taken from the last Show. The tooltip ends
        // with a term built from the name of the cell's state.
        if (CanAcquire(Item))
            PurchaseItem();
        else
            NoteTooltip.Show(
                cell,
                title.Text,
                [
                    .. Item.Content.Select(RewardTexts.Describe),
                    Terms.Translate($"PopupClimbingPass/#State_{cell.State}"),
                ]
            );
    }
}
