namespace MorvellanUI;

/// <summary>Dissolves copies of one rune into rune pieces.</summary>
[Popup("RuneDecompose")]
public sealed partial class PopupRuneDecompose : PopupBase
{
    /// <summary>The popup dissolves once, however often a failed call is tried again.</summary>
    readonly string paymentKey = $"{Guid.NewGuid():N}";
    string id = "";
    int rank = -1,
        owned;

    public void Init(string id, int rank)
    {
        if (!RuneDef.Contains(id))
        {
            Hide();
            return;
        }
        (this.id, this.rank, owned) = (id, rank, ClientData.GetRuneCount(id, rank));
        stone.Init(id, rank, count: owned);
        TargetTooltip.SetRune(id, rank);
        stepper.OnValueChanged = OnStepperChanged;
        stepper.Init(1, Math.Clamp(owned, 1, Limits.Products), 1);
    }

    protected override void OnCreate() =>
        Watch(typeof(ClientData), nameof(ClientData.OnRemovedRune), OnRemovedRune);

    /// <summary>The account tells of success also when the call's answer was lost.</summary>
    void OnRemovedRune()
    {
        if (ClientData.GetRuneCount(id, rank) < owned)
            Hide(instant: true);
    }

    void OnStepperChanged(int count)
    {
        runePiece.Text =
            $"<sprite name=runePiece> {count * RuneManager.GetPieceByDecompose(id, rank)}";
        string pages = RuneLoadout.PagesEmptiedBy(id, rank, count);
        message.Set("Pages", pages);
        message.Term = pages == "" ? "RuneDecompose/#Message" : "RuneDecompose/#Equipped";
        message.Colour = pages == "" ? Colours.Text : CoralLow;
    }

    void OnClickDecompose()
    {
        int options = RuneDef.GetLiveAdditionalOptionsCount(id);
        string product =
            $"{Product.Prefix}rune_decompose_T{rank + 1}{(options > 0 ? $"_{options}" : "")}";
        FirebaseFunc
            .RequestPurchaseItems(
                [.. Enumerable.Repeat(product, stepper.Val)],
                new { runeId = RuneDef.GetKey(id), paymentKey },
                merge: true
            )
            .Forget();
    }
}
