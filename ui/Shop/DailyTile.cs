namespace MorvellanUI;

/// <summary>A tile that shows the kind of rune or snack that is offered today.</summary>
public abstract class DailyTile : CashshopProductButton, IExplained
{
    const int EpicGrade = 3;

    int? kind;

    public override object PurchaseRequest => new { shownId = Kind };

    /// <summary>
    /// Read once, so that a confirmation that stays open over the turn of the day buys nothing
    /// other than it shows. Below 0 if there is no offer.
    /// </summary>
    protected int Kind => kind ??= (int)KindOfToday(isEpic: Grade == EpicGrade);

    protected int Grade => Product.Level;

    protected override bool IsOffered => base.IsOffered && Kind >= 0;

    protected override RewardWrapping LitWrapping => RewardWrapping.OfGrade(Grade);

    public abstract void Explain(STooltip info);

    protected abstract long KindOfToday(bool isEpic);
}

public sealed class CashshopProductRuneButton : DailyTile
{
    string RuneId => RuneDef.GetId(Kind);

    protected override string TitleTerm => RuneManager.infos[RuneId].GetLocalizedNameTerm();

    public override TooltipBox CreateTooltip() => NoticePage.Box(box => box.SetRune(RuneId, Grade));

    public override int Held => ClientData.GetRuneCount(RuneId, Grade);

    public override void Explain(STooltip info) => info.runes.Add((RuneId, Grade));

    protected override long KindOfToday(bool isEpic) =>
        isEpic ? ClientData.DailyRandomRuneBoxID_Epic : ClientData.DailyRandomRuneBoxID_Legendary;

    protected override Node CreatePicture() =>
        new RuneHexagon(isLit: true)
        {
            Size = (164, 164),
            Rune = RuneId,
            Rank = Grade,
            IsTouchable = false,
        };
}

public sealed class CashshopProductSnackButton : DailyTile
{
    protected override string TitleTerm => Snack.SnackInfos[Kind].GetLocalizedNameTerm();

    protected override string PicturePath => $"Snack/{(ESnack)Kind}";

    public override TooltipBox CreateTooltip() =>
        NoticePage.Box(box => box.SetSnack((ESnack)Kind, Grade));

    public override int Held => ClientData.GetSnackCount((ESnack)Kind, Grade);

    public override void Explain(STooltip info) => info.snacks.Add(((ESnack)Kind, Grade));

    protected override long KindOfToday(bool isEpic) =>
        isEpic ? ClientData.DailyRandomSnackBoxID_Epic : ClientData.DailyRandomSnackBoxID_Legendary;
}
