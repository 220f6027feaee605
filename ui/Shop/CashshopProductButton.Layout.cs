namespace MorvellanUI;

partial class CashshopProductButton
{
    /// <summary>The width of a wide tile's texts and price, at its right end.</summary>
    const float TextWidth = 464;

    static readonly string[] offerBadges = ["onePlusOne", "dailyOnePlusOne", "WeeklyOnePlusOne"];

    readonly Label description = new()
    {
        Pivot = (0, .5f),
        Size = (TextWidth, 122),
        Face = Fonts.Label,
        TextSize = 30,
        MinSize = Fonts.MinSize,
        Align = (0, .5f),
        Colour = Cream,
    };
    readonly Label salesPeriod = new Label
    {
        Pivot = (.5f, 1),
        Size = (296, 0),
        Fit = Fit.Height,
        Face = Fonts.Label,
        TextSize = 28,
        Align = (.5f, 1),
        Colour = Cream,
    }.Outlined(Ink);
    readonly Column tags = new()
    {
        At = (4, 22),
        Pivot = Vec2.Zero,
        Fit = Fit.Both,
        Spacing = (0, 6),
    };

    /// <summary>Null unless the tile is on sale.</summary>
    TextTag? saleTime;

    /// <summary>The paper of a tile whose node names no colour.</summary>
    public RewardWrapping DefaultWrapping { get; init; } = RewardWrapping.Relic;

    protected virtual RewardWrapping LitWrapping =>
        ShopWidgets.ColourOf(json) is { } colour ? RewardWrapping.Of(colour) : DefaultWrapping;

    protected virtual string AppliedText => Translate("IAP/applied");

    protected virtual string PicturePath =>
        ((string?[])[json["icon"].Text, $"IAP/{ShownId}", $"Goods/{Given.Id}"]).FirstOrDefault(
            path => path != null && Textures.Find(path) != null
        ) ?? "Goods/daily";

    protected override SKRect Window =>
        IsWide ? base.Window with { Right = Width - TextWidth - 58 } : base.Window;

    protected override Node[] Nodes => [.. base.Nodes, description, salesPeriod, tags];

    Goods Given => Product.Content.FirstOrDefault();

    bool IsSpent => IsBought && !IsApplied && customPopup == "";

    protected virtual Node CreatePicture() =>
        Given.Amount > 1
            ? new Heap(PicturePath, Given.Amount < 30 ? 3 : 6)
            : new Picture(PicturePath) { Size = Vec2.One * (IsWide ? 240 : 170), Halo = .5f };

    protected virtual void ShowPrice()
    {
        bool isOpen = !Locked && !(IsBought && customPopup == "");
        (Price.Interactable, Price.Paper) = (isOpen, ButtonPaper.Page);
        Price.SetTerm("");
        if (forcePriceString == "" && !isOpen)
            Price.Title.Text = Locked ? LockReason() : Translate("IAP/#Bought");
        else if (forcePriceString + customPopup == "" && Product.Cost is [.., var (goods, amount)])
            Price.SetPrice(amount, goods, isTooDear: IsTooDear);
        else
            Price.Title.Text = PriceText;
    }

    protected override void Arrange()
    {
        base.Arrange();
        var window = Window;
        salesPeriod.At = (window.MidX, window.Bottom - 6);
        if (!IsWide)
            return;
        float left = Width - TextWidth - 28;
        float down = HasPrice ? 0 : 44;
        Title.At = (left + TextWidth / 2, 52 + down);
        description.At = (left, 146 + down);
        (description.Colour, description.Outline, description.OutlineColour) = (
            Title.Colour,
            Title.Outline / 2,
            Title.OutlineColour
        );
        Price.At = Stamp.At = (left + TextWidth / 2, 258);
        Seal.At = (window.Right - 64, 62);
    }

    void ShowProduct()
    {
        Wrapping =
            Locked ? RewardWrapping.Misty
            : IsSpent ? RewardWrapping.Spent
            : LitWrapping;
        (Title.Term, Stamp.Term) = (TitleTerm, "IAP/#Bought");
        // The title's face is too wide for the longest names of runes and snacks.
        Title.Face = Fonts.Title;
        if (Title.IsCutOff)
            Title.Face = Fonts.Label;
        (description.Active, description.Text) = (IsWide, IsWide ? Description : "");
        salesPeriod.Text = SalesPeriod;
        Art.Clear();
        Art.Add(CreatePicture()).Alpha = Locked || IsSpent ? .45f : 1;
        if (Locked)
            Art.Add(new Picture("Goods/lock") { Size = (120, 120) });
        else if (IsWide && !IsSpent)
            Art.Add(new Sparks(Window.Width * .42f));
        ShowMarks();
        ShowPrice();
    }

    void ShowMarks()
    {
        tags.Clear();
        saleTime = null;
        if (IsApplied)
            tags.Add(new TextTag(GainLow) { Text = AppliedText });
        if (Sale is { } sale && sale.SaleId == productId && !IsBought)
        {
            saleTime = tags.Add(new TextTag(CoralLow) { Label = { MaxLines = IsWide ? 1 : 2 } });
            ShowSaleTime(sale);
        }
        if (json["comment"].Text is { } comment)
            tags.Add(new TextTag(Dusk) { Term = comment });
        foreach (string badge in offerBadges.Where(badge => json[badge].Flag == true))
            tags.Add(new TextTag(CoralLow) { Term = "IAP/#" + badge });
        Seal.Active = json["costEffectiveness"] != null && !IsBought;
        (Seal.Text, Seal.Note.Term) = ($"{json["costEffectiveness"]}%", "IAP/CostEffectiveness");
    }

    /// <summary>An upgrade names the tier that it starts from.</summary>
    string LockReason()
    {
        if (Product.FromLevel == 0)
            return PriceText;
        TextParameters.On(this).Set("Name", Translate($"IAP/morvellan_noads_{Product.FromLevel}x"));
        return Translate("IAP/#Locked");
    }
}
