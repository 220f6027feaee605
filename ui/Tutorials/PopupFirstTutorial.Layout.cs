namespace MorvellanUI;

[Allows(LayoutFault.Gap, "The cards of each page are few and chosen")]
partial class PopupFirstTutorial
{
    const int CardsInFirstRow = 4;

    static readonly Vec2 unusedPile = (514, 1610),
        cell = (244, 456);

    readonly ColourWash shade = new(Ink) { Alpha = 0 };

    [Allows(LayoutFault.Misset, "It is all that there is to read")]
    readonly Label message = new()
    {
        At = (540, 320),
        Size = (980, 150),
        Face = Fonts.Title,
        TextSize = 52,
        MinSize = 40,
        MaxLines = 2,
        IsSharp = true,
        Align = Vec2.Half,
        Term = "",
    };

    [Allows(LayoutFault.Invisible, "It belongs to one step")]
    readonly Picture img1 = new("Sticker/spell-book")
    {
        At = (540, 150),
        Size = (170, 170),
        Colour = Lamp,
        Alpha = 0,
    };

    [Allows(LayoutFault.Invisible, "It belongs to one step")]
    readonly Cat img2 = new()
    {
        At = (870, 1690),
        Size = (260, 260),
        Alpha = 0,
    };
    readonly Node spellPanel = new() { At = (540, 632), LetsTouchesThrough = true };

    [Allows(LayoutFault.Invisible, "It belongs to one step")]
    readonly Node resourcePanel = new()
    {
        Alpha = 0,
        Children =
        [
            new Picture("Sticker/swap-bag")
            {
                At = (540, 1530),
                Size = (440, 440),
                Colour = Haze,
            },
            new Label
            {
                At = (206, 1590),
                Size = (220, 70),
                Face = Fonts.Title,
                TextSize = 52,
                Align = (1, .5f),
                Term = "ViewCombat/#Bag",
            },
        ],
    };
    readonly Label prompt = new()
    {
        At = (540, 1810),
        Size = (800, 60),
        Face = Fonts.Label,
        TextSize = 38,
        Colour = LampHigh,
        Align = Vec2.Half,
        Term = "Tutorial/#ClickToGoOn",
        Active = false,
    };

    public PopupFirstTutorial()
    {
        Page = new Node
        {
            Children = [shade, img1, spellPanel, resourcePanel, img2, message, prompt],
        };
        Page.Fill();
    }

    protected override Node Page { get; }

    /// <summary>Lays the sample cards out in two rows.</summary>
    Spell[] AddCards() =>
        [
            .. samples.Select(
                (spell, i) =>
                    spellPanel.Add(
                        new Spell(CardForm.Narrow)
                        {
                            Id = spell,
                            At = PlaceOf(i) * cell,
                            Scale = Vec2.Zero,
                        }
                    )
            ),
        ];

    static Vec2 PlaceOf(int card) =>
        card < CardsInFirstRow
            ? (card - (CardsInFirstRow - 1) / 2f, 0)
            : (card - CardsInFirstRow - (samples.Length - CardsInFirstRow - 1) / 2f, 1);
}
