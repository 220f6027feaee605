using System.Reflection;
using System.Security.Cryptography;
using SkiaSharp;

namespace Morvellan.Tests;

public sealed class WidgetTests : ScreenTest
{
    /// <summary>These are no part of the look, or only together with another one.</summary>
    static readonly string[] unseen =
    [
        "TimeRemaining.turnOffWhenExpired",
        "TimeRemainingAds.turnOffWhenExpired",
        "CardPaper.Form",
        "TooltipPaper.PointsUp",
        "RedDot.IsOnCoral",
    ];

    /// <summary>These buttons say what they know themselves.</summary>
    static readonly string[] ownWords = ["WeeklyRankReward.Text", "DailyRewardButton.Text"];

    /// <summary>Draws each cutout with all values of each of its simple properties.</summary>
    [Fact]
    public void Whatever_a_drawing_can_be_told_to_show_looks_different()
    {
        var faults =
            from type in typeof(ViewManager).Assembly.GetTypes()
            where type.IsAssignableTo(typeof(Cutout)) && !type.IsAbstract
            where !type.ContainsGenericParameters
            let constructor = type.GetConstructors(Members.OfInstance)
                .FirstOrDefault(it => it.GetParameters().All(parameter => parameter.IsOptional))
            where constructor != null
            from property in type.GetProperties()
            where property.DeclaringType!.Assembly == type.Assembly
            where property is { GetMethod.IsPublic: true, SetMethod.IsPublic: true }
            let values = ValuesOf(property.PropertyType)
            let looks = values.Select(value => LookWith(constructor, property, value)).Distinct()
            where looks.Count() < values.Length
            select $"{type.Name}.{property.Name}";
        Assert.Equal([], faults.Except(unseen));
    }

    /// <summary>
    /// A glow in a dark colour would be a shadow. What shows where a card would hit shines too.
    /// </summary>
    [Fact]
    public void Whatever_is_called_a_light_is_bright()
    {
        string[] lights =
        [
            .. from type in typeof(ViewManager).Assembly.GetTypes()
            where type.IsAssignableTo(typeof(Cutout)) && !type.IsAbstract
            where
                type.Name.EndsWith("Light")
                || type.Name.EndsWith("Glow")
                || type.Name.StartsWith("Aim")
            let make = MakerOf(type)
            where make != null
            select $"{type.Name} {(IsBright(make()) ? "shines" : "is dark")}",
        ];
        Assert.NotEmpty(lights);
        Assert.DoesNotContain(lights, light => light.EndsWith("dark"));
    }

    bool IsBright(Node light)
    {
        if (light.Size == Vec2.Zero)
            light.Size = (372, 540);
        using var pixels = Draw(light);
        byte strongest = pixels.Pixels.Max(pixel => pixel.Alpha);
        return pixels.Pixels.Any(pixel =>
            pixel.Alpha == strongest && Math.Max(pixel.Red, Math.Max(pixel.Green, pixel.Blue)) > 160
        );
    }

    static object[] ValuesOf(Type type) =>
        type == typeof(bool) ? [false, true]
        : type == typeof(int) ? [0, 1, 3]
        : type.IsEnum ? [.. Enum.GetValues(type).Cast<object>().Take(6)]
        : [];

    string LookWith(ConstructorInfo constructor, PropertyInfo property, object value)
    {
        var node = (Node)
            constructor.Invoke([.. constructor.GetParameters().Select(it => it.DefaultValue)]);
        property.SetValue(node, value);
        if (node.Size == Vec2.Zero)
            node.Size = (372, 540);
        using var pixels = Draw(node);
        return Convert.ToHexString(SHA256.HashData(pixels.GetPixelSpan()));
    }

    /// <summary>
    /// Tells each widget one thing after another while it is seen. It must then look like one that was
    /// never told anything else.
    /// </summary>
    [Fact]
    [MayLog("sun")]
    public void A_widget_that_changes_keeps_nothing_of_what_it_showed_before()
    {
        var faults =
            from widget in Widgets
            let type = widget.Type
            let make = widget.Make
            from property in type.GetProperties()
            where property.DeclaringType != typeof(Node)
            where IsSettable(property)
            let name = $"{type.Name}.{property.Name}"
            where !ownWords.Contains(name)
            let values = property.Name switch
            {
                "Text" or "Note" => ["", "Moth", "Lantern"],
                "Icon" => ["", "Icon/key", "Goods/key"],
                _ => ValuesOf(property.PropertyType),
            }
            from value in values
            let fresh = PartsOf(make, (property, value))
            from before in values
            where before != value
            let changed = PartsOf(make, (property, before), (property, value))
            where !fresh.SequenceEqual(changed)
            select $"{name} from {before} to {value}: {fresh.Except(changed).FirstOrDefault()} became {changed.Except(fresh).FirstOrDefault()}";
        Assert.Equal("", string.Join('\n', faults));
    }

    /// <summary>
    /// Tells each widget two things, also the other way round. A setter that overwrites what another
    /// one was told, or passes on the wrong value, makes a difference.
    /// </summary>
    [Fact]
    [MayLog("sun")]
    public void The_order_in_which_a_widget_is_told_things_makes_no_difference()
    {
        var faults =
            from widget in Widgets
            let type = widget.Type
            let make = widget.Make
            let switches = SwitchesOf(type)
            from a in switches
            from b in switches.TakeWhile(it => it != a)
            from isOn in (bool[])[false, true]
            let one = PartsOf(make, (a, isOn), (b, !isOn))
            let other = PartsOf(make, (b, !isOn), (a, isOn))
            where !one.SequenceEqual(other)
            select $"{type.Name}.{a.Name} = {isOn} and {b.Name} = {!isOn}: {one.Except(other).FirstOrDefault()} or {other.Except(one).FirstOrDefault()}";
        Assert.True(!faults.Any(), string.Join('\n', faults));
    }

    /// <summary>
    /// Tells each widget something while all else that it can be told is off, and again while that is
    /// on. At least once, this must show.
    /// </summary>
    [Fact]
    [MayLog("sun")]
    public void Whatever_a_widget_is_told_can_be_seen()
    {
        var faults =
            from widget in Widgets
            // Without its product, a button of the shop is empty.
            where !widget.Type.IsAssignableTo(typeof(CashshopProductButton))
            let switches = SwitchesOf(widget.Type)
            from property in switches
            where
                !((bool[])[false, true]).Any(others =>
                {
                    var rest = switches
                        .Except([property])
                        .Select(other => (other, (object)others))
                        .ToArray();
                    return !PartsOf(widget.Make, [.. rest, (property, false)])
                        .SequenceEqual(PartsOf(widget.Make, [.. rest, (property, true)]));
                })
            select $"{widget.Type.Name}.{property.Name}";
        string unseen = string.Join(' ', faults);
        Assert.True(unseen == "", unseen);
    }

    /// <summary>A text that stays dark on a disabled button invites a press.</summary>
    [Fact]
    [MayLog("sun")]
    public void Texts_on_a_button_follow_its_paper()
    {
        var faults = new List<string>();
        foreach (
            var (type, make) in Widgets.Where(it =>
                it.Type.IsAssignableTo(typeof(StiffButton)) && !it.Type.IsNested
            )
        )
        {
            var button = (StiffButton)make();
            game.Open(button);
            game.Step(2);
            Label[] texts = [.. button.All<Label>().Where(it => it.Colour == button.Paper.Text)];
            button.Interactable = false;
            game.Step(2);
            if (texts.Any(it => it.Colour == button.Paper.Text))
                faults.Add($"{type.Name} keeps a text in full colour when disabled");
            button.Interactable = true;
            button.Paper = ButtonPaper.Night;
            game.Step(2);
            if (texts.Any(it => it.Colour != button.Paper.Text))
                faults.Add($"{type.Name} has a text that does not suit another paper");
            button.Destroy();
        }
        Assert.Equal([], faults);
    }

    /// <summary>Whether it can be set at any time, not only when the widget is made.</summary>
    static bool IsSettable(PropertyInfo property) =>
        property is { GetMethod.IsPublic: true, SetMethod.IsPublic: true }
        && !property.SetMethod!.ReturnParameter.GetRequiredCustomModifiers().Any();

    /// <summary>The widgets that can be made without more than sample values.</summary>
    static IEnumerable<(Type Type, Func<Node> Make)> Widgets =>
        MakeableParts.Where(it =>
            it.Type.IsAssignableTo(typeof(Widget)) || it.Type.IsAssignableTo(typeof(TextMark))
        );

    /// <summary>All parts of screens that can be made so, without whole screens.</summary>
    static IEnumerable<(Type Type, Func<Node> Make)> MakeableParts =>
        from type in typeof(ViewManager).Assembly.GetTypes()
        where type.IsAssignableTo(typeof(Node)) && !type.IsAssignableTo(typeof(Showable))
        where !type.IsAbstract && !type.ContainsGenericParameters
        let make = MakerOf(type)
        where make != null
        select (type, make);

    /// <summary>Creates a widget, with sample values where its constructor asks for any.</summary>
    static Func<Node>? MakerOf(Type type)
    {
        var sample = new Dictionary<Type, object>
        {
            [typeof(string)] = "sun",
            [typeof(int)] = 1,
            [typeof(float)] = 200f,
            [typeof(bool)] = true,
            [typeof(SKColor)] = Colours.Lamp,
            [typeof(Action)] = () => { },
        };
        return type.GetConstructors(Members.OfInstance)
            .Where(it => it.IsPublic)
            .Select(it => (Maker: it, Needs: it.GetParameters()))
            .Where(it =>
                it.Needs.All(need => need.IsOptional || sample.ContainsKey(need.ParameterType))
            )
            .Select(it =>
                (Func<Node>)(
                    () =>
                        (Node)
                            it.Maker.Invoke([
                                .. it.Needs.Select(need =>
                                    need.IsOptional ? need.DefaultValue : sample[need.ParameterType]
                                ),
                            ])
                )
            )
            .FirstOrDefault();
    }

    string[] PartsOf(Func<Node> make, params (PropertyInfo Property, object Value)[] told)
    {
        foreach (var scene in Loop.Scenes.ToArray())
            Loop.Close(scene);
        var node = make();
        node.At = (540, 960);
        told[0].Property.SetValue(node, told[0].Value);
        game.Open(node);
        foreach (var (property, value) in told)
        {
            property.SetValue(node, value);
            game.Run(1.2f, frame: .3f);
        }
        return
        [
            .. from it in SeenNode.All()
            where !it.IsGone
            let look = it.Node switch
            {
                Label label => $"{label.Text} {label.Colour}",
                Picture picture => $"{picture.Path} {picture.Colour} {picture.Lit}",
                Cutout cutout => $"{SeenState.KeyOf(cutout)}",
                _ => "",
            }
            let area = SKRectI.Round(it.Area)
            select $"{it.Node.GetType().Name} {look} {area}",
        ];
    }

    public static TheoryData<string, Func<bool, Node>> Switches =>
        new()
        {
            {
                "a relic that works",
                on => new RelicCell { Picture = { Path = "Relic/Leaf", Lit = on } }
            },
            {
                "a number on a star",
                on => on ? new CountStar { Label = { Text = "2" } } : new Label { Text = "2" }
            },
            { "an owned snack", Snack },
            {
                "an owned rune",
                on => new RuneHexagon(isLit: true)
                {
                    Size = (200, 200),
                    Rank = 2,
                    IsFaded = !on,
                }
            },
            {
                "a snack of a high grade",
                on =>
                {
                    var icon = new SnackIcon { ShowAmount = false };
                    icon.UpdateSnackInfo(ESnack.GoldJelly, 4, showGradeBox: on);
                    return icon;
                }
            },
            {
                "a wrapped gift",
                on => new RewardCard { Interactable = on }
            },
            {
                "a shortcut that leads to cards",
                on => new OrbCount { Interactable = on, Number = { Text = "1" } }
            },
            { "a card that can be cast", on => Card(on ? CardState.Ready : CardState.Short) },
            { "a card that has cooled", on => Card(on ? CardState.Ready : CardState.Cooling) },
            { "a card that is still there", on => Card(on ? CardState.Ready : CardState.Left) },
            { "a strip that has cooled", on => Strip(on ? CardState.Short : CardState.Cooling) },
            { "a strip that is still there", on => Strip(on ? CardState.Short : CardState.Left) },
        };

    [Theory]
    [MemberData(nameof(Switches))]
    public void What_can_be_used_is_more_colourful(string what, Func<bool, Node> make) =>
        Assert.True(ColourOf(make(true)) > 1.1 * ColourOf(make(false)), what);

    /// <summary>How much more colourful a widget becomes by a property that says so in its name.</summary>
    static readonly Dictionary<string, double> brightening = new()
    {
        ["IsLit"] = 1.1,
        ["IsOn"] = 1.1,
        ["IsPaid"] = 1.1,
        ["IsChosen"] = 1.1,
        ["IsSelected"] = 1.1,
        ["Interactable"] = .95,
    };

    /// <summary>The game's light is that of a lamp.</summary>
    static readonly Dictionary<string, double> warming = new()
    {
        ["IsLit"] = 1,
        ["IsOn"] = 1,
        ["IsChosen"] = 1,
        ["IsSelected"] = 1,
    };

    [Fact]
    [MayLog("sun")]
    public void What_is_lit_paid_or_chosen_is_more_colourful() =>
        Assert.Equal([], FindWeak(ColourOf, brightening));

    [Fact]
    [MayLog("sun")]
    public void What_is_on_or_chosen_is_warmer() => Assert.Equal([], FindWeak(WarmthOf, warming));

    /// <summary>The widgets that one of these properties doesn't make so many times stronger.</summary>
    static IEnumerable<string> FindWeak(
        Func<Node, double> strength,
        Dictionary<string, double> least
    ) =>
        from widget in MakeableParts
        from property in widget.Type.GetProperties()
        where IsSettable(property) && property.PropertyType == typeof(bool)
        where least.ContainsKey(property.Name)
        let with = strength(Filled(widget.Make, property, true))
        let without = strength(Filled(widget.Make, property, false))
        where with < without * least[property.Name]
        select $"{widget.Type.Name}.{property.Name} {with} {without}";

    /// <summary>What can be switched on a widget, other than on any node.</summary>
    static PropertyInfo[] SwitchesOf(Type type) =>
        [
            .. type.GetProperties()
                .Where(it =>
                    it.DeclaringType!.Assembly == type.Assembly
                    && it.PropertyType == typeof(bool)
                    && IsSettable(it)
                ),
        ];

    double WarmthOf(Node node)
    {
        using var pixels = Draw(node);
        return pixels.Pixels.Average(it => it.Red - it.Green);
    }

    static Node Filled(Func<Node> make, PropertyInfo property, bool value)
    {
        var node = make();
        if (node.Size == Vec2.Zero)
            node.Size = (372, 540);
        foreach (var picture in node.All<Picture>(evenInactive: true))
            if (picture.Texture == null)
                picture.Path = "Relic/Leaf";
        property.SetValue(node, value);
        return node;
    }

    static SnackIcon Snack(bool isOwned)
    {
        var icon = new SnackIcon { ShowAmount = false };
        icon.UpdateSnackInfo(
            ESnack.GoldJelly,
            2,
            isOwned ? MorvellanLogic.Snack.EState.Normal : MorvellanLogic.Snack.EState.Locked
        );
        return icon;
    }

    static SpellCard Strip(CardState state) => Card(state, CardForm.LeftEdge);

    static SpellCard Card(CardState state, CardForm form = CardForm.Full)
    {
        var card = new SpellCard { Form = form };
        card.Show(new("Fireball"));
        card.State = state;
        return card;
    }

    double ColourOf(Node node)
    {
        using var pixels = Draw(node);
        return pixels.Pixels.Average(it =>
            Math.Max(it.Red, Math.Max(it.Green, it.Blue))
            - Math.Min(it.Red, Math.Min(it.Green, it.Blue))
        );
    }

    SKBitmap Draw(Node node)
    {
        foreach (var scene in Loop.Scenes.ToArray())
            Loop.Close(scene);
        node.At = (540, 960);
        game.Open(node);
        game.Run(.3f, frame: .1f);
        using var image = game.Picture();
        return SKBitmap.FromImage(image);
    }

    /// <summary>To some players, their colours look alike.</summary>
    [Fact]
    public void Each_difficulty_has_a_shape_of_its_own()
    {
        int[] levels = [.. Enumerable.Range(0, PlayRecord.Gateway + 1)];
        var shapes = levels.Select(level =>
        {
            using var pixels = Draw(new DifficultyEmblem(400) { Difficulty = level });
            return string.Concat(pixels.Pixels.Select(it => it.Alpha > 128 ? '#' : ' '));
        });
        Assert.Equal(levels.Length, shapes.Distinct().Count());
    }

    /// <summary>The tabs of harmful buffs come to a point at their foot.</summary>
    [Fact]
    public void A_buff_shows_by_its_shape_whether_it_harms()
    {
        var kinds = BuffManager
            .AllBuffs.Select(BuffManager.GetInfo)
            .GroupBy(it => it.isDebuff)
            .ToArray();
        Assert.Equal(2, kinds.Length);
        foreach (var kind in kinds)
        foreach (var buff in kind.Where((_, i) => i % 20 == 0))
        {
            using var pixels = Draw(new BuffIcon { Kind = buff.self, Size = (600, 600) });
            int[] widths =
            [
                .. Enumerable
                    .Range(0, pixels.Height)
                    .Select(y =>
                        Enumerable
                            .Range(0, pixels.Width)
                            .Count(x => pixels.GetPixel(x, y).Alpha == 255)
                    )
                    .Where(width => width > 0),
            ];
            Assert.Equal((buff.self, kind.Key), (buff.self, widths[^1] < widths.Max() / 2));
        }
    }

    /// <summary>Cards with one to seven orbs, with none, with long names and with long rules.</summary>
    [Theory]
    [InlineData(CardForm.Full)]
    [InlineData(CardForm.Narrow)]
    [InlineData(CardForm.LeftEdge)]
    [InlineData(CardForm.RightEdge)]
    public void On_a_card_picture_price_name_and_rule_stand_one_below_the_other(CardForm form)
    {
        foreach (string spell in SpellManager.AllSpells.Where((_, i) => i % 5 == 0))
        {
            var card = new SpellCard { Form = form, At = (540, 960) };
            card.Show(new(spell));
            game.Open(card);
            game.Step();
            var all = SeenNode.All();
            var area = ShownPart(card);
            SKRect[] orbs = [.. all.Where(it => it.Node is Orb).Select(it => it.Area)];
            SKRect[] parts =
            [
                all.Find(it => it.Node == card.Picture)!.Ink,
                .. orbs is [] ? orbs : [orbs.Aggregate(SKRect.Union)],
                .. all.Where(it => it.IsText && (it.Node == card.Title || it.Node == card.Text))
                    .Select(it => it.Ink),
            ];
            AssertStacked(area, parts, spell);
            // Of a long price, each orb hides less than half of the one before.
            Assert.All(
                orbs.Zip(orbs.Skip(1)),
                it =>
                    Assert.InRange(
                        MathF.Max(it.Second.Left - it.First.Left, it.Second.Top - it.First.Top),
                        it.First.Width / 2,
                        1.5f * it.First.Width
                    )
            );
            Loop.Close(Loop.Scenes[0]);
        }
    }

    static void AssertStacked(SKRect area, SKRect[] parts, string what)
    {
        Assert.All(
            parts,
            part =>
            {
                Assert.InRange(part.MidX - area.MidX, -4, 4);
                Assert.True(SKRect.Inflate(area, 4, 4).Contains(part), what);
            }
        );
        Assert.All(
            parts.Zip(parts.Skip(1)),
            it => Assert.InRange(it.First.Bottom - it.Second.Top, -area.Height / 4, 8)
        );
    }

    public static TheoryData<Func<Node>> Stacks =>
        new(
            () =>
                new RewardCard
                {
                    Picture = { Path = "Relic/Leaf" },
                    Title = { Text = "A relic" },
                    Note = { Text = "Plain" },
                },
            () =>
                new RewardCard
                {
                    Size = (200, 420),
                    Picture = { Path = "Relic/Leaf" },
                    Title = { Text = "A relic" },
                },
            () => Entry(),
            () => new SpellTile { Id = "Fireball" },
            () => new SpellTile(.5f) { Id = "AtomicBomb" },
            () => new PrizeCard { Grade = 1, Title = { Text = "A relic" } },
            () => new PrizeCard(isSmall: true) { Grade = 4, Title = { Text = "A relic" } },
            () =>
                new ProductTile
                {
                    Title = { Text = "700 gems" },
                    Price = { Title = { Text = "Free" } },
                },
            () =>
                new ProductTile
                {
                    Wrapping = RewardWrapping.Spent,
                    Title = { Text = "700 gems" },
                    Stamp = { Text = "Bought" },
                },
            () => new CardRibbon { Label = { Text = "3" } },
            () => new OrbCount { Number = { Text = "3" } },
            () => new OrbCount { CountsSnacks = true, Number = { Text = "3" } },
            () => new BuffIcon { Kind = EBuff.Armor },
            () => new EmptyState("Pages/#Search", "Pages/#Search"),
            () => new TextPlate(320) { Text = "Midnight" },
            () => new GradeTab { Grade = 3, Label = { Text = "Epic" } },
            () => new Seal(100) { Text = "WS", Note = { Text = "now" } },
            () => new PlayerFace { Path = "Relic/petPopo" },
            () => new Medallion { Picture = { Path = "Map/Fight" } },
            () => new RelicCell { Picture = { Path = "Relic/Leaf" } },
            () => new SnackPocket { Picture = { Path = "Relic/Leaf" } },
            () => new RelicCellView { Picture = { Path = "Relic/Leaf" } },
            () => new Pocket { Picture = { Path = "Relic/Leaf" } },
            () => new Chip("sun", "Common/#Page"),
            () => new BarTab("sun", "Common/#Page")
        );

    static GridCell Entry()
    {
        var cell = new GridCell
        {
            Picture = { Path = "Relic/Leaf" },
            Title = { Text = "A relic" },
            Text = { Text = "It is still wet, and smells of the marsh at night." },
        };
        cell.Show(CellState.Known, RewardWrapping.Relic);
        return cell;
    }

    [Theory]
    [MemberData(nameof(Stacks))]
    public void Picture_name_and_note_stand_one_below_the_other(Func<Node> make)
    {
        var widget = make();
        widget.At = (540, 960);
        game.Open(widget);
        game.Step(2);
        var all = SeenNode
            .All()
            .Where(it => !it.Above.Any(on => on.Node is CardRibbon && on.Node != widget))
            .ToArray();
        SKRect[] orbs = [.. all.Where(it => it.Node is Orb).Select(it => it.Area)],
            parts =

            [
                .. all.Where(it => it.IsPicture).Select(it => it.Ink),
                .. orbs is [] ? orbs : [orbs.Aggregate(SKRect.Union)],
                .. all.Where(it => it.IsText).Select(it => it.Ink),
            ];
        Assert.NotEmpty(parts);
        Assert.All(
            all.Where(it => it.IsPicture),
            it => Assert.InRange(it.Ink.Width, .4f * widget.Width, widget.Width)
        );
        AssertStacked(widget.ToScreen.MapRect(widget.Bounds), parts, widget.Name);
    }

    public static TheoryData<string, Func<Node>> Lines =>
        new()
        {
            {
                "Sticker/hearts, 62, /80",
                () =>
                    new IconCounter
                    {
                        Icon = { Path = "Sticker/hearts" },
                        Value = 62,
                        Rest = { Text = "/80" },
                    }
            },
            {
                "Icon/spell-book, Read",
                () =>
                    new PaperButton
                    {
                        Size = (420, 116),
                        Icon = "Icon/spell-book",
                        Text = "Read",
                    }
            },
            {
                "Sticker/hearts, Heal, 5",
                () =>
                    new MorvellanButton
                    {
                        Icon = { Path = "Sticker/hearts", Active = true },
                        Title = { Text = "Heal" },
                        Aux = { Text = "5" },
                    }
            },
            { "Buy, Goods/key, 1200", PriceOf },
            {
                "Relic/Leaf, Take it",
                () =>
                    new ChoiceButton
                    {
                        Picture = { Path = "Relic/Leaf" },
                        Text = { Text = "Take it" },
                    }
            },
            {
                "Menu/Link, Page",
                () => new SettingRow("Common/#Page", new PaperToggle(), 800, "Menu/Link")
            },
        };

    static PriceButton PriceOf()
    {
        var button = new PriceButton { Title = { Text = "Buy" } };
        button.SetPrice(1200, "key");
        return button;
    }

    [Theory]
    [MemberData(nameof(Lines))]
    public void Picture_words_and_number_stand_side_by_side(string seen, Func<Node> make)
    {
        var widget = make();
        widget.At = (540, 960);
        game.Open(widget);
        game.Step(2);
        SeenNode[] parts =
        [
            .. SeenNode.All().Where(it => it.IsText || it.IsPicture).OrderBy(it => it.Ink.Left),
        ];
        var area = SKRect.Inflate(widget.ToScreen.MapRect(widget.Bounds), 4, 4);

        Assert.Equal(seen, string.Join(", ", parts.Select(it => SeenOn(it.Node))));
        Assert.All(parts, it => Assert.True(area.Contains(it.Ink)));
        Assert.All(
            parts.Zip(parts.Skip(1)),
            it =>
            {
                Assert.InRange(it.Second.Ink.Left - it.First.Ink.Right, 0, 60);
                Assert.InRange(it.Second.Ink.MidY - it.First.Ink.MidY, -12, 12);
            }
        );
    }

    [Fact]
    public void The_options_of_a_rune_are_seen_side_by_side_on_its_lower_edge()
    {
        var rune = new RuneHexagon
        {
            At = (540, 960),
            Size = (200, 200),
            Rune = "Rune_Attack|Rune_HP|Rune_Golden|Rune_Resist",
        };
        game.Open(rune);
        game.Step(2);
        var area = rune.ToScreen.MapRect(rune.Bounds);
        SKRect[] options =
        [
            .. SeenNode
                .All()
                .Where(it => it.Node is RuneHexagon && it.Node != rune)
                .Select(it => it.Area),
        ];

        Assert.Equal(3, options.Length);
        Assert.InRange(options[1].MidX - area.MidX, -4, 4);
        Assert.All(options, it => Assert.InRange(it.MidY, area.MidY + 40, area.Bottom));
        Assert.All(
            options.Zip(options.Skip(1)),
            it => Assert.InRange(it.First.Right - it.Second.Left, -40, it.First.Width / 3)
        );
    }

    [Theory]
    [InlineData(CardForm.Full)]
    [InlineData(CardForm.Narrow)]
    [InlineData(CardForm.LeftEdge)]
    [InlineData(CardForm.RightEdge)]
    public void A_card_that_rests_says_for_how_long_on_its_mark(CardForm form)
    {
        var card = Card(CardState.Ready, form);
        card.At = (540, 960);
        game.Open(card);
        foreach (var state in (CardState[])[CardState.Cooling, CardState.Denied])
        {
            card.State = state;
            card.StateValue.Text = "2";
            game.Step();

            var all = SeenNode.All();
            var number = all.Find(it => it.Node == card.StateValue)!.Ink;
            var mark = all.Single(it =>
                it.Node is InkBlot or Picture { Path: "Sticker/hourglass" }
            );
            Assert.True(mark.Area.Contains(number.MidX, number.MidY));
            Assert.True(ShownPart(card).Contains(number));
            Assert.InRange(mark.Area.MidX - ShownPart(card).MidX, -4, 4);
        }
    }

    /// <summary>What a card in the hand shows beside the next one.</summary>
    static SKRect ShownPart(SpellCard card)
    {
        var area = card.ToScreen.MapRect(card.Bounds);
        if (card.Form == CardForm.LeftEdge)
            area.Right -= SpellCard.Overlap;
        if (card.Form == CardForm.RightEdge)
            area.Left += SpellCard.Overlap;
        return area;
    }

    [Theory]
    [InlineData(200, 1500, 800, 600)]
    [InlineData(800, 600, 200, 1500)]
    public void An_arrow_has_its_head_at_the_target(float x, float y, float targetX, float targetY)
    {
        var arrow = new PositionArrow();
        game.Open(arrow);
        arrow.Set((x, y), (targetX, targetY));
        game.Step();
        using var image = game.Picture();
        using var pixels = SKBitmap.FromImage(image);

        Assert.True(InkAt(targetX, targetY) > 2 * InkAt(x, y));
        var way = SKRect.Create(x, y, 0, 0);
        way.Union(SKRect.Create(targetX, targetY, 0, 0));
        way = Screen.ToPixels.MapRect(SKRect.Inflate(way, 60, 60));
        Assert.All(
            pixels.Pixels.Index().Where(pixel => pixel.Item.Alpha > 200),
            pixel =>
                Assert.True(way.Contains(pixel.Index % pixels.Width, pixel.Index / pixels.Width))
        );
        // Its light darts have a dark edge.
        Assert.True(
            pixels.Pixels.Count(pixel => pixel.Red > 128)
                > pixels.Pixels.Count(pixel => pixel.Alpha > 200) / 3
        );

        int InkAt(float x, float y)
        {
            const int reach = 12;
            var middle = Screen.ToPixels.MapPoint(x, y);
            return Enumerable
                .Range(0, 4 * reach * reach)
                .Count(i =>
                    pixels
                        .GetPixel(
                            (int)middle.X - reach + i % (2 * reach),
                            (int)middle.Y - reach + i / (2 * reach)
                        )
                        .Red > 128
                );
        }
    }

    /// <summary>The tag of an attack of 12 damage, which the monster's own strength makes 10.</summary>
    [Theory]
    [InlineData(10, 1, 0, "10")]
    [InlineData(12, 3, 0, "12x3")]
    [InlineData(8, 3, 3, "8x3 <sprite name=pierce>")]
    [InlineData(8, 3, 1, "8x3 <sprite name=pierce>1")]
    public void A_plan_says_its_hits_and_marks_what_is_more_or_less_than_usual(
        int damage,
        int hits,
        int piercing,
        string said
    )
    {
        var tag = new EnemyIntention();
        tag.Show(EEnemyActionType.Attack, damage, 10, hits, piercing);
        Assert.Equal(said, tag.Value.Text);
        Assert.Equal(
            Math.Sign(damage - 10),
            tag.Value.Colour == EnemyIntention.More ? 1
                : tag.Value.Colour == EnemyIntention.Less ? -1
                : 0
        );
    }

    [Fact]
    public void A_plan_shows_by_its_colour_whether_it_helps_or_harms()
    {
        EEnemyActionType[] kinds =
        [
            EEnemyActionType.Attack,
            EEnemyActionType.Shield,
            EEnemyActionType.Buff,
            EEnemyActionType.Debuff,
        ];
        Assert.Equal(kinds.Length, kinds.Select(ColourOfPlan).Distinct().Count());
        Assert.Equal(ColourOfPlan(kinds[2]), ColourOfPlan(EEnemyActionType.StrongBuff));
        Assert.Equal(ColourOfPlan(kinds[3]), ColourOfPlan(EEnemyActionType.StrongDebuff));

        static SKColor ColourOfPlan(EEnemyActionType kind)
        {
            var tag = new EnemyIntention();
            tag.Show(kind);
            return tag.Colour;
        }
    }
}
