namespace MorvellanUI;

partial class LobbyPlay
{
    readonly Node place = new();
    readonly SceneryView lights = new(CastleBook.Lights);
    readonly SkinSlot skin = new("Lobby");

    readonly PaperLantern quests = Lantern("Quest", "scroll-unfurled", 104, 396),
        levels = Lantern("LUP", "upgrade", 258, 548),
        loginDays = Lantern("LoginDays", "calendar", 104, 684, from: 516),
        playPass = Lantern("PlayPass", "ticket", 976, 396),
        feats = Lantern("Achievement", "laurels-trophy", 822, 548, hasDot: false),
        climbingPass = Lantern("ClimbingPass", "mountaintop", 976, 684, from: 516);

    readonly PaperButton challengeButton = new()
    {
        At = (540, 1366),
        Size = (700, 148),
        Paper = ButtonPaper.Lamp,
        Icon = "Icon/spell-book",
        TextSize = 66,
    };
    readonly PaperButton gatewayButton = Mode("Common/#Level6", "star-gate", ButtonPaper.Night),
        buttonPrologue = Mode("ViewLobby/#Prologue", "bookmarklet", ButtonPaper.Page);
    readonly RedDot challengeDot = new(),
        gatewayDot = new(),
        prologueDot = new();

    readonly Button noAdsSaleGo = Sale("tv", 96, 1362),
        premiumPassSaleGo = Sale("crown", 984, 1362),
        ethericPassSaleGo = Sale("skeleton-key", 984, 1510);

    Scenery? shown;

    public LobbyPlay()
    {
        challengeButton.Add(challengeDot);
        gatewayButton.Add(gatewayDot);
        buttonPrologue.Add(prologueDot);
    }

    /// <summary>Each is named after the popup that it opens.</summary>
    PaperLantern[] Lanterns => [loginDays, climbingPass, quests, levels, playPass, feats];

    protected override Node[] Nodes =>
        [
            // The picture is raised to make room for the level strip.
            new Node
            {
                At = (0, -110),
                Children =
                [
                    place,
                    lights,
                    new PetSwitch { At = (664, 1222), Size = (116, 116) },
                    new Cat { At = (826, 1268), Size = (150, 150) },
                ],
            },
            skin,
            new LobbyPlayPlayerLevelUp { At = (540, 1668) },
            .. Lanterns,
            challengeButton,
            new Row
            {
                At = (540, 1518),
                Fit = Fit.Both,
                Spacing = (20, 0),
                Children = [gatewayButton, buttonPrologue],
            },
            noAdsSaleGo,
            premiumPassSaleGo,
            ethericPassSaleGo,
        ];

    void ShowScenery()
    {
        if (shown == Scenery)
            return;
        place.Clear();
        place.Add(new SceneryView(shown = Scenery) { Painting = Painting.InBackground });
    }

    static PaperLantern Lantern(
        string popup,
        string icon,
        float x,
        float y,
        float from = 190,
        bool hasDot = true
    ) =>
        new()
        {
            Name = popup,
            HasDot = hasDot,
            At = (x, y),
            Icon = { Path = $"Icon/{icon}" },
            Label = { Term = $"ViewLobby/#Lantern_{popup}" },
            ThreadLength = y - 60 - from,
        };

    static PaperButton Mode(string term, string icon, ButtonPaper paper) =>
        new()
        {
            Size = (340, 110),
            Paper = paper,
            Term = term,
            Icon = $"Icon/{icon}",
            TextSize = 42,
        };

    static Button Sale(string icon, float x, float y) =>
        new()
        {
            At = (x, y),
            Size = (140, 140),
            Children =
            [
                new Prop(
                    painter =>
                    {
                        painter.Piece(Star(70, 62, 62, 14, .86f), CoralHigh, CoralLow, .5f);
                        painter.Canvas.Sticker(icon, 38, 24, 64, Cream, Ink);
                    },
                    new(-10, -16, 150, 150)
                ),
                Labels.Title((70, 116), 150, 32, Cream).Outlined(Ink).Saying("ViewLobby/#Sale"),
            ],
        };
}
