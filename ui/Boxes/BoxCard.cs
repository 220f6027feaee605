namespace MorvellanUI;

/// <summary>The card of one prize, which can lie face down until it is revealed.</summary>
public abstract class BoxCard(bool isSmall) : PrizeCard(isSmall)
{
    /// <summary>The lowest grade that is revealed with sparks.</summary>
    public const int RareGrade = 2;

    const float FlipSeconds = .24f;

    readonly Drawing back = new Drawing(PaintBack, 24) { Active = false, Order = 1 }.Filling();

    public bool IsFaceDown
    {
        get => back.Active;
        private set =>
            (back.Active, Art.Active, Title.Active, Interactable) = (value, !value, !value, !value);
    }

    /// <summary>When the prize could first be seen, after its card has turned.</summary>
    public double SeenAt { get; private set; }

    /// <summary>How long the prize stays hidden on its open card.</summary>
    protected virtual float VeiledSeconds => 0;

    /// <summary>The counter that the prize belongs to, or null if there is none.</summary>
    public EPlayerResource? Resource { get; private set; }

    /// <summary>The side of a picture that fills the window.</summary>
    protected float IconSide => Width * .6f;

    protected override Node[] Nodes => [.. base.Nodes, back];

    protected Node? Icon => Art.Children.LastOrDefault(child => child is not Sparks);

    /// <summary>The card that explains the rune or snack that was won; null for goods.</summary>
    public virtual TooltipBox? CreateTooltip() => null;

    /// <summary>The glow of a rare prize still shows around the back.</summary>
    public void TurnFaceDown() => IsFaceDown = true;

    /// <summary>Turns the card face up.</summary>
    public void Reveal()
    {
        SeenAt = Clock.SeenNow + FlipSeconds + VeiledSeconds;
        new Sequence()
            .Append(this.ScaleTo((.02f, 1.12f), FlipSeconds * .4f, Ease.QuadIn))
            .Call(() => IsFaceDown = false)
            .Call(Celebrate)
            .Append(this.ScaleTo(1, FlipSeconds * .6f, Ease.BackOut))
            .OwnedBy(this);
    }

    public virtual void Celebrate()
    {
        if (Grade < RareGrade)
            return;
        Parent?.Add(
            new Burst(BoxSprays.OfGrade(Grade, Wrapping.Paper))
            {
                At = At,
                IsFleeting = true,
                Order = 1,
            }
        );
    }

    public void FlyToCounter(float delay)
    {
        if (Resource is { } resource && Icon?.Find<Picture>() is { } picture)
            TopView.AcquireEffect(resource, picture, delay);
    }

    /// <summary>Fills the card. The last of the pictures is the prize itself.</summary>
    protected void Show(int grade, string term, EPlayerResource? resource, params Node[] pictures)
    {
        foreach (var old in Art.Children.Where(child => child is not Sparks).ToArray())
        {
            old.Destroy();
            old.Detach();
        }
        (Grade, Title.Term, Resource, Amount.Text) = (grade, term, resource, "");
        foreach (var picture in pictures)
            Art.Add(picture).LetsTouchesThrough = true;
    }

    protected Picture PictureOf(string goods) =>
        new($"Goods/{goods}") { Size = Vec2.One * IconSide * .92f, Halo = .4f };

    protected override void Arrange()
    {
        base.Arrange();
        Amount.At = (Width - 18, Window.Bottom - 28);
        // The title's face is too wide for the longest names.
        if (Title.IsCutOff)
            Title.Face = Fonts.Label;
    }

    static void PaintBack(SKCanvas canvas, SKRect box)
    {
        canvas.Lay(Bitten(box, 18), Rgb(0x2c6a80), Night, Cream.Fade(.6f), 2, strength: 0);
        canvas.Stitch(Bitten(SKRect.Inflate(box, -14, -14), 14), Gold);
        canvas.Rim(Disc(box.MidX, box.MidY, box.Width * .29f), Gold.Fade(.6f), 3);
        var star = Star(box.MidX, box.MidY, box.Width * .24f, 4, .36f);
        canvas.Lay(star, LampHigh, LampLow, SKColors.White, 2, 3, 4);
    }
}

public enum EPieceRewardType
{
    ByRandomBox,
    ByRandomBoxOpenReward,
    ByInstockRune,
}

/// <summary>The card of a rune, of rune pieces or of a fusion coupon.</summary>
public sealed class RandomBoxForNotice : BoxCard
{
    const float startScale = 3,
        runeAnimDuration = 1,
        SeenShare = .2f;

    bool isCoupon;

    public RandomBoxForNotice(bool isSmall = false)
        : base(isSmall) => Clicked += Explain;

    public string? runeId { get; private set; }
    public int runeRank { get; private set; }

    bool IsStamped => Resource == EPlayerResource.Rune && runeRank >= RareGrade;

    protected override float VeiledSeconds => IsStamped ? runeAnimDuration * (1 - SeenShare) : 0;

    protected override SKColor GlowColour => isCoupon ? Rgb(0x00ff00) : base.GlowColour;

    public override TooltipBox? CreateTooltip() =>
        Resource == EPlayerResource.Rune
            ? NoticePage.Box(box => box.SetRune(runeId, runeRank))
            : null;

    /// <summary>
    /// Stamps a rare rune onto its card: the higher the rank, the larger it begins. It is seen only
    /// once it has shrunk so far that it neither blurs nor covers the other cards.
    /// </summary>
    public override void Celebrate()
    {
        base.Celebrate();
        if (!IsStamped || Icon is not { } icon)
            return;
        icon.Scale = Vec2.One * startScale * runeRank;
        icon.ScaleTo(1, runeAnimDuration, Ease.Linear);
        icon.Alpha = 0;
        new Sequence()
            .Wait(VeiledSeconds)
            .Append(icon.FadeTo(1, runeAnimDuration * SeenShare))
            .OwnedBy(icon);
    }

    public RandomBoxForNotice Show(RuneBoxReturnData prize)
    {
        if (prize.openReward)
            SetPiece(prize.runePiece, EPieceRewardType.ByRandomBoxOpenReward);
        else if (prize.rune > 0)
            SetRune(RuneDef.GetId(prize.rune), prize.runeRank, prize.runePiece);
        else if (prize.runeFusionCoupon > 0)
            SetRuneFusionCoupon();
        else
            SetPiece(prize.runePiece, EPieceRewardType.ByRandomBox);
        return this;
    }

    /// <summary>A rune that was owned already has been converted to pieces.</summary>
    public void SetRune(string id, int rank, int convertToPiece = 0)
    {
        (runeId, runeRank) = (id, rank);
        if (convertToPiece > 0)
            SetPiece(convertToPiece, EPieceRewardType.ByInstockRune);
        else
            Show(rank, RuneManager.GetRankTerm(rank, id), EPlayerResource.Rune, Stone(IconSide));
    }

    public void SetPiece(int count, EPieceRewardType pieceRewardType)
    {
        var pieces = PictureOf("runePiece");
        string term = $"Boxes/#{pieceRewardType}";
        if (pieceRewardType == EPieceRewardType.ByInstockRune)
        {
            var owned = Stone(IconSide * .7f);
            (owned.At, owned.Alpha) = (new Vec2(-.28f, -.16f) * IconSide, .7f);
            (pieces.At, pieces.Size) = (new Vec2(.2f, .04f) * IconSide, pieces.Size * .8f);
            Show(runeRank, term, EPlayerResource.RunePiece, owned, pieces);
        }
        else
            Show(0, term, EPlayerResource.RunePiece, pieces);
        Amount.Text = $"x{count}";
    }

    public void SetRuneFusionCoupon()
    {
        Show(RareGrade + 1, "Boxes/#runeFusionCoupon", null, PictureOf("runeFusionCoupon"));
        (Wrapping, isCoupon) = (RewardWrapping.Strengthen, true);
    }

    /// <summary>The card is lit as a whole, because a rare rune can still be shrinking onto it.</summary>
    void Explain()
    {
        if (Art.Find<RuneStone>() != null)
            TooltipManager.Instance?.ShowTooltipGameObject(this);
    }

    RuneStone Stone(float side)
    {
        var stone = new RuneStone(side);
        stone.Init(runeId, runeRank);
        return stone;
    }
}

/// <summary>The card of a snack. A click tells what the snack does.</summary>
public sealed class SnackRandomBoxForNotice : BoxCard
{
    bool isGradeUp;

    public SnackRandomBoxForNotice(bool isSmall = false)
        : base(isSmall) => Clicked += OnClick;

    /// <summary>The snack's type, or 0 while the card is empty.</summary>
    public int snackId { get; private set; }
    public int snackGrade { get; private set; } = -1;

    protected override SKColor GlowColour => Wrapping.Paper.Fade((Grade - 1) * .33f);

    public override TooltipBox? CreateTooltip() => snackId > 0 ? NoticePage.Box(SetTooltip) : null;

    /// <summary>The card stays empty for a type below 1 or a grade below 0.</summary>
    public void SetSnack(int snackType, int snackGrade, bool isGradeUp = false)
    {
        if (snackType < 1 || snackGrade < 0)
            return;
        (snackId, this.snackGrade, this.isGradeUp) = (snackType, snackGrade, isGradeUp);
        var icon = new SnackIcon(IconSide) { ShowAmount = false };
        icon.UpdateSnackInfo(
            (ESnack)snackType,
            snackGrade,
            showGradeBox: true,
            isGradeUp: isGradeUp
        );
        Show(snackGrade, $"Rune/#RuneRank_{snackGrade}", EPlayerResource.Snack, icon);
    }

    void SetTooltip(TooltipBox box) =>
        box.SetSnack(
            (ESnack)snackId,
            snackGrade,
            ClientData.GetSnackCount((ESnack)snackId, snackGrade) > 0
                ? Snack.EState.InStock
                : Snack.EState.Normal,
            isGradeUp: isGradeUp
        );

    void OnClick()
    {
        if (snackId < 1 || ViewManager.Instance is not { } views)
            return;
        var notice = ViewManager.Show<PopupNoticeGet>();
        notice.SetSnack(snackId, snackGrade);
        notice.SetTitle("Snack_UI/#Snack");
        // In the queue, the notice would wait until this card's popup has closed.
        views.RemovePopupFromQueue(notice);
        views.ShowPopup(notice, onTopLayer: false);
    }
}

/// <summary>The card of an amount of goods.</summary>
public sealed class AcquiredGeneric : BoxCard
{
    const string Ticket = "runeTicket";

    static readonly Dictionary<string, (EPlayerResource?, RewardWrapping)> looks = new()
    {
        ["key"] = (EPlayerResource.Key, RewardWrapping.Relic),
        ["ethericKey"] = (null, RewardWrapping.Violet),
        ["stone"] = (EPlayerResource.Stone, RewardWrapping.Sapphire),
        ["runePiece"] = (EPlayerResource.RunePiece, RewardWrapping.Spell),
        ["bossAsh"] = (EPlayerResource.BossAshes, RewardWrapping.OfGrade(0)),
        ["runeFusionToken"] = (null, RewardWrapping.Boss),
        ["expBoosterTicket"] = (EPlayerResource.ExpBooster, RewardWrapping.Strengthen),
    };

    /// <summary>
    /// The type is a goods id, or another spelling: "expTicket", "runeTicketLv3".
    /// </summary>
    public AcquiredGeneric(string type, int amount, bool isSmall = false)
        : base(isSmall)
    {
        IsTouchable = false;
        string id = type == "expTicket" ? "expBoosterTicket" : type.Replace("TicketLv", "Ticket");
        Goods = new(id, amount);
        if (id is [.., var tier] && id == Ticket + tier)
            Show(
                tier - '1',
                $"Boxes/#{Ticket}",
                tier >= '3' ? EPlayerResource.RuneTicket : null,
                PictureOf(id)
            );
        else
        {
            var (resource, wrapping) = looks.GetValueOrDefault(id, (null, RewardWrapping.Spell));
            Show(
                0,
                Terms.Has($"Boxes/#{id}") ? $"Boxes/#{id}" : $"Goods/{id}",
                resource,
                PictureOf(id)
            );
            Wrapping = wrapping;
        }
        Amount.Text = $"{amount}";
    }

    public Goods Goods { get; }
}
