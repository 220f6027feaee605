namespace MorvellanUI;

partial class TopView
{
    readonly Valance paper = new() { At = (540, 91), Size = (Screen.Width, 182) };
    readonly RoundButton menu = new() { At = (1028, 46), Icon = "Icon/hamburger-menu" };

    readonly IconCounter health = Count("hearts", Rgb(0xff6a52), "Health"),
        gold = Count("two-coins", Gold, "Gold"),
        act = Count("treasure-map", Rgb(0xe9cfa0)),
        battles = Count("boot-prints", Haze, "Tiles"),
        difficulty = Count("horned-skull", Rgb(0xc9a0ff)),
        stonesInGame = Count("cut-diamond", Rgb(0x8fd8ff)),
        quests = Count("tied-scroll", Haze);
    readonly Dot questDot = new()
    {
        At = (40, 12),
        Size = (20, 20),
        Active = false,
    };
    readonly IconCounter stage = Count("bookmarklet", Rgb(0xe9cfa0));
    readonly Row stars = new() { Fit = Fit.Both, Spacing = (4, 0) };
    readonly Row inGameTop = Line(y: 46, spacing: 17);

    readonly IconCounter keys = Currency("key"),
        ethericKeys = Currency("ethericKey"),
        stones = Currency("stone"),
        runePieces = Currency("runePiece"),
        bossAshes = Currency("bossAsh");
    readonly Label playerName = Text(Fonts.Title, 40),
        playerCode = Text(Fonts.Label, 28);
    readonly Picture supporterBadge = new("Goods/hp") { Size = (44, 44), Active = false };
    readonly Row currencies = Line(y: 132, spacing: 56);
    readonly Node lobbyTop = new() { Active = false };

    readonly Burst clickEffect = new(
        new Spray
        {
            Material = new() { Texture = Textures.Get("Icon/polar-star"), Colour = LampHigh },
            Count = 6,
            Size = 22,
            Life = .35f,
            Speed = 190,
            Brake = .8f,
            Gravity = Vec2.Zero,
        }
    )
    {
        Active = false,
        LetsTouchesThrough = true,
    };

    public TopView()
    {
        health.Number.TextSize = 40;
        act.Number.Term = "TopView/#Act";
        quests.Add(questDot);
        playerCode.Colour = CreamQuiet;
        stage.Active = stars.Active = stonesInGame.Active = quests.Active = false;
        foreach (
            var node in (Node[])
                [health, gold, act, battles, difficulty, stage, stars, stonesInGame, quests]
        )
            inGameTop.Add(node);
        foreach (var node in (Node[])[keys, ethericKeys, stones, runePieces, bossAshes])
            currencies.Add(node);
        var identity = Line(y: 46, spacing: 18);
        foreach (
            var node in (Node[])
                [new PlayerPortrait { Size = (76, 76) }, playerName, supporterBadge, playerCode]
        )
            identity.Add(node);
        lobbyTop.Add(identity);
        lobbyTop.Add(currencies);
    }

    public Node MenuButton => menu;

    protected override Node[] Nodes => [paper, inGameTop, questToasts, lobbyTop, menu, clickEffect];

    /// <summary>The counter that a gained resource flies to, in the layout that is shown.</summary>
    IconCounter? CounterOf(EPlayerResource resource) =>
        resource switch
        {
            EPlayerResource.Gold => gold,
            EPlayerResource.Health or EPlayerResource.MaxHealth => health,
            EPlayerResource.Stone => lobbyTop.Active ? stones : stonesInGame,
            EPlayerResource.Key => keys,
            EPlayerResource.RunePiece => runePieces,
            EPlayerResource.BossAshes => bossAshes,
            _ => null,
        };

    static Row Line(float y, float spacing) =>
        new()
        {
            At = (24, y),
            Pivot = (0, .5f),
            Size = (948, 64),
            Spacing = (spacing, 0),
            Align = (0, .5f),
        };

    static Label Text(Face face, float size) =>
        new()
        {
            Face = face,
            TextSize = size,
            Wraps = false,
            Fit = Fit.Both,
        };

    static IconCounter Count(string icon, SKColor colour, string? keyword = null)
    {
        var counter = new IconCounter { Icon = { Path = $"Sticker/{icon}", Colour = colour } };
        if (keyword != null)
            counter.Clicked += () => Explain(counter, keyword);
        return counter;
    }

    static IconCounter Currency(string id)
    {
        var counter = new IconCounter { Icon = { Path = $"Goods/{id}" } };
        counter.Add(new LongPress(() => Explain(counter, id)));
        if (id is not (Goods.Stone or Goods.Key))
            counter.Clicked += () => Explain(counter, id);
        return counter;
    }

    static void Explain(Node counter, string keyword) =>
        TooltipManager.Explain(new() { keywords = [keyword] }, counter);
}
