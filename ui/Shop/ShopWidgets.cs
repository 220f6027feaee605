namespace MorvellanUI;

/// <summary>A widget that builds itself from a node of the shop's layout.</summary>
public interface IInitByJson
{
    void Initialize(ShopNode node);
}

/// <summary>
/// Everything that the layout can name as a "prefab". A new widget is one line here and one node in
/// assets/shop/iap-layout.json.
/// </summary>
public static class ShopWidgets
{
    /// <summary>The width of a category and of a wide tile.</summary>
    public const float Width = 1032;

    static readonly Dictionary<string, Func<Node>> templates = new()
    {
        ["Category"] = () => new CashshopCategory(),
        ["SubCategory"] = () => new CashshopSubCategory(),
        ["Grid"] = () => new GridLayoutPanel(),
        ["Column"] = () => new VerticalLayoutPanel(),
        ["PopupButton"] = () => new CashshopPopupButton(),
        ["Product"] = () => new CashshopProductButton(),
        ["WideProduct"] = () => new CashshopProductButton(isWide: true),
        ["DailyBox"] = () => new CashshopProductDailyBoxButton(),
        ["DailyRune"] = () => new CashshopProductRuneButton(),
        ["DailySnack"] = () => new CashshopProductSnackButton(),
        ["AdsRemoval"] = () => new ProductButtonAdsRemoval(),
        ["RestoreButton"] = RestoreButton,
        ["Timer"] = Timer,
        ["OddsComment"] = () => new Comment("IAP/#OddsComment"),
        ["SimulatedComment"] = () => new Comment("IAP/#SimulatedComment"),
    };

    /// <summary>Null for an unknown template, which is logged.</summary>
    public static Node? Create(string? prefab)
    {
        if (prefab == null)
            return null;
        if (!templates.TryGetValue(prefab, out var create))
            Log.Warning($"The shop has no template {prefab}");
        return create?.Invoke();
    }

    /// <summary>
    /// Null for a node that cannot be built, so that one bad entry leaves the others standing. A
    /// node without a "componentType" shows its template as it is.
    /// </summary>
    public static Node? Build(ShopNode node)
    {
        if (Create(node["prefab"].Text) is not { } widget)
            return null;
        widget.Name = node.Name;
        try
        {
            if (node["componentType"].Text is { } type && widget is IInitByJson initialised)
            {
                if (type != widget.GetType().Name)
                    throw new InvalidDataException($"its template is no {type}.");
                initialised.Initialize(node);
            }
            return widget;
        }
        catch (Exception error)
        {
            Log.Warning($"The shop leaves {node.Name} out: {error.Message}");
            return null;
        }
    }

    public static void AddAll(Node parent, IEnumerable<ShopNode> nodes)
    {
        foreach (var widget in nodes.Select(Build).OfType<Node>())
            parent.Add(widget);
    }

    /// <summary>Null if the node has no "color" that can be read.</summary>
    public static SKColor? ColourOf(ShopNode node) =>
        SKColor.TryParse(node["color"].Text, out var colour) ? colour : null;

    /// <summary>Whether a block holds anything that can be clicked.</summary>
    public static bool HasButtons(Node block) => block.Find<Button>() != null;

    public static Label Heading(float size) =>
        new()
        {
            Face = Fonts.Title,
            TextSize = size,
            Colour = Cream,
            Outline = 4,
            OutlineColour = Ink,
            Wraps = false,
            Fit = Fit.Both,
        };

    static Node Timer() =>
        new()
        {
            Size = (244, 56),
            Children =
            [
                new Slot { Round = 28 }.Filling(),
                new Picture("Icon/hourglass")
                {
                    At = (34, 28),
                    Size = (32, 32),
                    Colour = Lamp,
                },
                new TimeRemaining
                {
                    At = (142, 28),
                    Size = (184, 48),
                    Face = Fonts.Label,
                    TextSize = 30,
                    Colour = Cream,
                    Align = Vec2.Half,
                    turnOffWhenExpired = false,
                },
            ],
        };

    static PaperButton RestoreButton()
    {
        var button = new PaperButton
        {
            Size = (480, 96),
            Paper = ButtonPaper.Night,
            Term = "IAP/#Restore",
            TextSize = 36,
        };
        button.Clicked += () => ServerCall.Try(IAPManager.RestorePurchasedItems).Forget();
        return button;
    }

    /// <summary>A remark on a dark ground, which stays legible in front of the sun.</summary>
    sealed class Comment : Node
    {
        readonly Label text = Heading(28);

        public Comment(string term) =>
            (text.Face, text.Outline, text.Anchor, text.Term) = (Fonts.Label, 0, Vec2.Half, term);

        protected override Node[] Nodes => [new Slot { Round = 28 }.Filling(), text];

        protected override void Arrange() => Size = (MathF.Ceiling(text.Preferred.X) + 44, 56);
    }
}
