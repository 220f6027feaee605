namespace MorvellanUI;

partial class TopView
{
    const float OneRow = 92,
        TwoRows = 182;

    readonly Valance paper = new()
    {
        At = (540, 0),
        Pivot = (.5f, 0),
        Size = (Screen.Width, OneRow),
    };
    readonly RoundButton menu = new() { At = (1028, 46), Icon = "Icon/hamburger-menu" };

    readonly IconCounter health = Count("hearts", Rgb(0xff6a52), "Health"),
        gold = Count("two-coins", Gold, "Gold"),
        act = Count("treasure-map", Rgb(0xe9cfa0)),
        battles = Count("boot-prints", Haze, "Tiles"),
        difficulty = Count("sun", Rgb(0xc9a0ff)),
        stonesInGame = Count("cut-diamond", Rgb(0x8fd8ff)),
        quests = Count("tied-scroll", Haze);
    readonly Dot questDot = new()
    {
        At = (40, 12),
        Size = (20, 20),
        Active = false,
    };

    [Allows(LayoutFault.Unexplained, "It names the stage, and opens its page")]
    readonly IconCounter stage = Count("bookmarklet", Rgb(0xe9cfa0));
    readonly Button stars = new()
    {
        Size = (150, 64),
        Children = [new GoalStars(46) { Anchor = Vec2.Half }],
    };
    readonly CurrencyCounter tickets = new("prologueTicket", 180, hasPlus: false)
    {
        Active = false,
    };
    readonly Row inGameTop = new FittingRow(952)
    {
        At = (24, 46),
        Pivot = (0, .5f),
        Fit = Fit.Both,
    };

    readonly IconCounter keys = Currency("key", 180),
        ethericKeys = Currency("ethericKey", 180),
        stones = Currency("stone", 236),
        runePieces = Currency("runePiece", 200),
        bossAshes = Currency("bossAsh", 180);
    readonly PlayerFace face = new(80) { At = (62, 54) };
    readonly Label PlayerName = Text(Fonts.Title, 40),
        playerCode = Text(Fonts.Label, 28);
    readonly Picture SupporterBadge = new("IAP/morvellan_chicken")
    {
        Size = (44, 44),
        Active = false,
    };
    readonly FittingRow currencies = new(1032)
    {
        At = (24, 134),
        Pivot = (0, .5f),
        Fit = Fit.Both,
    };
    readonly RoundButton VersionUpdateButton = new()
    {
        At = (944, 46),
        Paper = ButtonPaper.Lamp,
        Icon = "Icon/upgrade",
    };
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
        // Large enough for a row that has shrunk.
        health.Rest.TextSize = quests.Rest.TextSize = difficulty.Number.TextSize = 31;
        difficulty.Number.Face = Fonts.Label;
        quests.Add(questDot);
        playerCode.Colour = CreamQuiet;
        stage.Active = stars.Active = stonesInGame.Active = quests.Active = false;
        foreach (
            var node in (Node[])
                [health, gold, act, battles, difficulty, stage, stars, stonesInGame, quests]
        )
            inGameTop.Add(node);
        foreach (var node in (Node[])[tickets, keys, ethericKeys, stones, runePieces, bossAshes])
            currencies.Add(node);
        var name = Line(y: 36, spacing: 16, left: 120);
        name.Add(PlayerName);
        name.Add(SupporterBadge);
        (playerCode.At, playerCode.Pivot) = ((120, 78), (0, .5f));
        var profile = new Button
        {
            At = (260, 52),
            Size = (500, 96),
            Name = "Profile",
        };
        profile.Clicked += static () => ViewManager.Show<PopupUserInfo>();
        foreach (var node in (Node[])[face, name, playerCode])
        {
            node.At -= profile.At - profile.Size / 2;
            profile.Add(node);
        }
        foreach (var node in (Node[])[profile, VersionUpdateButton, currencies])
            lobbyTop.Add(node);
    }

    public Button MenuButton => menu;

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

    static Row Line(float y, float spacing, float left = 24) =>
        new()
        {
            At = (left, y),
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
            counter.ExplainBy(() => Explain(counter, keyword));
        return counter;
    }

    static IconCounter Currency(string id, float width)
    {
        var counter = new CurrencyCounter(id, width, hasPlus: id == "stone");
        counter.ExplainAside(id);
        if (id is not (Goods.Stone or Goods.Key or "runePiece"))
            counter.Clicked += () => Explain(counter, id);
        return counter;
    }

    static void Explain(Node counter, string keyword) =>
        TooltipManager.Explain(new() { keywords = [keyword] }, counter);

    /// <summary>Moves its counters together, and shrinks, when they need more room.</summary>
    sealed class FittingRow(float mostWidth) : Row
    {
        const float LeastGap = 10,
            MostGap = 17;

        protected override void Arrange()
        {
            float free = mostWidth - Shown.Sum(static counter => counter.Size.X);
            Spacing = (Math.Clamp(free / Math.Max(1, Shown.Count() - 1), LeastGap, MostGap), 0);
            base.Arrange();
            Scale = Vec2.One * MathF.Min(1, mostWidth / Width);
        }
    }

    /// <summary>A balance in a groove, which grows if the number needs more room.</summary>
    sealed class CurrencyCounter : IconCounter
    {
        readonly float leastWidth;
        readonly ButtonFace plus = new()
        {
            Anchor = (1, .5f),
            At = (-26, 0),
            Size = (40, 42),
            Round = 12,
            Paper = ButtonPaper.Lamp,
            Children =
            [
                new Label
                {
                    At = (20, 19),
                    Fit = Fit.Both,
                    Face = Fonts.Title,
                    TextSize = 38,
                    Colour = LampText,
                    Text = "+",
                },
            ],
        };

        public CurrencyCounter(string id, float width, bool hasPlus)
        {
            (leastWidth, plus.Active) = (width, hasPlus);
            (Icon.Path, Icon.Size, Icon.At) = ($"Goods/{id}", (48, 48), (32, 28));
            (Number.Face, Number.TextSize, Number.Pivot) = (Fonts.Label, 30, (1, .5f));
        }

        protected override Node[] Nodes =>
            [new Slot { Round = 18, Depth = .7f }.Filling(), Icon, Number, plus];

        protected override void Arrange()
        {
            float margin = plus.Active ? 56 : 14;
            Size = (MathF.Max(leastWidth, 60 + Number.Width + margin), 56);
            Number.At = (Width - margin, 28);
        }
    }
}
