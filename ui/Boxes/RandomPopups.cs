namespace MorvellanUI;

/// <summary>A kind of boxes that the shop sells, and offers again while they are opened.</summary>
public abstract class SoldBoxPopup<TSelf> : BoxPopup
    where TSelf : SoldBoxPopup<TSelf>
{
    sealed class Offer
    {
        public bool IsOpen;
    }

    /// <summary>Whether the last purchase was of such boxes and can be repeated.</summary>
    public static bool OneMoreTime
    {
        get => AccountState.Current.Get<Offer>().IsOpen;
        set => AccountState.Current.Get<Offer>().IsOpen = value;
    }

    protected override bool OffersRepeat
    {
        get => OneMoreTime;
        set => OneMoreTime = value;
    }
}

[Popup("RandomRune")]
public sealed class PopupRandomRune : SoldBoxPopup<PopupRandomRune>
{
    const string Prefix = "runeBox";

    public Task OpenRuneBox(string boxType, int count) =>
        Open<RuneBoxReturnData>(Prefix + boxType, count, () => Draw(boxType, count), CardOf);

    /// <summary>Opens rune boxes through the server's function for any box.</summary>
    public Task OpenRandomBox(string boxType, int count) =>
        Open<RuneBoxReturnData>(
            Prefix + boxType,
            count,
            async () =>
            {
                var answer = await FirebaseFunc.GetRandomBox(count, Prefix + boxType);
                var pulled = answer["pulledItems"].Children.Select(RuneBoxReturnData.OfPulledItem);
                return MorvellanCoreUtil.Shuffle(pulled.ToList());
            },
            CardOf
        );

    static async Task<IEnumerable<RuneBoxReturnData>> Draw(string boxType, int count)
    {
        if (boxType is "T3" or "T4" or "T5")
        {
            var bought = await FirebaseFunc.PurchaseItem(
                $"morvellan_random_rune_{boxType}",
                new { amount = count }
            );
            return from order in bought.o?["purchaseReqs"].Children ?? []
                from content in order["content"].Children
                from rune in content["randomRuneResult"].Children
                select RuneBoxReturnData.OfRune(rune);
        }
        var prizes = await FirebaseFunc.GetRuneRandomBox(boxType, count);
        if (prizes.Count > 0 && RandomBoxes.PaysPiece(Prefix + boxType))
            prizes.Add(new(runePiece: count, openReward: true));
        return prizes;
    }

    static BoxCard CardOf(RuneBoxReturnData prize, bool isSmall) =>
        new RandomBoxForNotice(isSmall).Show(prize);
}

[Popup("RandomSnack")]
public sealed class PopupRandomSnack : SoldBoxPopup<PopupRandomSnack>
{
    protected override string? NoteTerm =>
        ClientData.IsSnackUnlocked ? null : "Boxes/#SnacksLocked";

    public Task OpenSnackBox(string boxType, int count) =>
        Open<int>(
            "snackBox" + boxType,
            count,
            async () => await FirebaseFunc.GetSnackRandomBox(boxType, count),
            CardOf
        );

    static BoxCard CardOf(int id, bool isSmall)
    {
        var card = new SnackRandomBoxForNotice(isSmall);
        var (type, grade) = SnackManager.snackIdToTypeGrade(id);
        card.SetSnack((int)type, grade);
        return card;
    }
}

/// <summary>Opens daily, premium and etheric boxes, which hold goods.</summary>
[Popup("RandomBox")]
public sealed class PopupRandomBox : BoxPopup
{
    public Task OpenRandomBox(int count, string boxType) =>
        Open<(string Type, int Amount)>(
            boxType,
            count,
            async () =>
            {
                var answer = await FirebaseFunc.GetRandomBox(count, boxType);
                return from item in answer["pulledItems"].Children
                    select (item["type"].Text ?? "", item["amount"].Int ?? 0);
            },
            (prize, isSmall) => new AcquiredGeneric(prize.Type, prize.Amount, isSmall)
        );
}
