namespace Morvellan.Gallery;

public static class Hands
{
    /// <summary>Starts a fight with these spells in the book and these orbs drawn.</summary>
    static SpellBookScrollView Begin(string[] spells, string orbs)
    {
        Combat.Stop();
        Player.Instance = new PlayerJourney { spells = [.. spells.Select(SpellDef.GetKey)] };
        Player.Instance.randomGenerator.Reset(1, null);
        var stage = StageRuntime.Init(EStageType.Journey, 0, 0, EMapTile.EMPTY);
        var book = Combat.Start(CombatData.Init(stage)).Book;
        foreach (char orb in orbs)
            book.AddElement(new SElement((EElement)"rbypEg".IndexOf(orb)), 1, EElementCont.Drawed);
        book.RefreshSpells();
        book.IsUsable = true;
        return new SpellBookScrollView { At = (540, 1490) };
    }

    static readonly string[] book =
    [
        "Fireball",
        "Fireball",
        "Fireball",
        "Shield",
        "IgniteAttackF",
        "Fireball_Reinforced",
        "MagicSpear",
        "FrozenShield",
        "Illumination",
        "Lightshift",
    ];

    static Node OnBoard(SpellBookScrollView hand) =>
        new ViewManager { Views = [new Board(), hand, hand.Ghost] };

    public static Node Hand() => OnBoard(Begin(book, "rryb"));

    public static Node HandLarge() => OnBoard(Begin([.. book, .. book[3..]], "rryb"));

    /// <summary>Drags the first card to the pointer position and aims it at the targets.</summary>
    static Node Aim(Vec2 pointer, params Vec2[] targets)
    {
        var hand = Begin(book, "rryb");
        hand.CardMoved += _ => hand.Ghost.Targets = targets;
        var node = OnBoard(hand);
        node.Add(
            new AtStart(() =>
            {
                Pointer.Press(540 * Screen.PixelScale, 1500 * Screen.PixelScale);
                foreach (var (x, y) in (Vec2[])[(540, 1450), pointer])
                    Pointer.Move(x * Screen.PixelScale, y * Screen.PixelScale);
            })
        );
        return node;
    }

    public static Node HandAimed() => Aim((600, 760), (860, 620));

    public static Node HandAimedAtAll() => Aim((500, 1080), (200, 640), (540, 600), (880, 640));

    /// <summary>Changes the book, then turns the hand to the card at the index.</summary>
    static Node TurnedTo(int index, Action<SpellBookCharacter> change)
    {
        var hand = Begin(book, "rryb");
        change(SpellBookCharacter.Instance!);
        var node = OnBoard(hand);
        node.Add(new AtStart(() => hand.GotoSpell(index)));
        return node;
    }

    public static Node HandShort() => TurnedTo(3, static _ => { });

    public static Node HandStates() =>
        TurnedTo(
            6,
            static book =>
            {
                book.Cooltime(book.Spells[0], -2, false);
                book.DestroySpell(book.Spells[1], false);
                book.DenySpell(book.Spells[4], true);
                book.Init(CombatData.Instance!.stageRuntime!.playerCombat!.SpellBook);
            }
        );

    public static Node HandWaiting() => TurnedTo(2, static book => book.IsUsable = false);

    /// <summary>Opens a popup over the hand in the first frame.</summary>
    static Node Ask(Action ask)
    {
        var views = OnBoard(Begin(book, "rryb"));
        views.Add(new AtStart(ask));
        return views;
    }

    public static Node SpellPicker() =>
        Ask(() =>
            PopupSpellSelector
                .Choose(
                    "PopupSelectSpell/#UI_SelectSpell_Reinforce",
                    SpellBookCharacter.Instance!.Spells,
                    1,
                    1
                )
                .Forget()
        );

    public static Node SpellPickerMany() =>
        Ask(() =>
            PopupSpellSelector
                .Choose(
                    "PopupSelectSpell/#UI_SelectSpell_New",
                    [.. SpellManager.DrawableSpells.Take(60)],
                    1,
                    3
                )
                .Forget()
        );

    static readonly Dictionary<EElement, int> drawn = new()
    {
        [EElement.Red] = 2,
        [EElement.Blue] = 4,
        [EElement.Yellow] = 0,
        [EElement.Purple] = 1,
    };

    public static Node OrbPicker() => Ask(() => ElementSelector.Choose(drawn, 3, false).Forget());

    /// <summary>The orb picker without a back button, with three orbs chosen.</summary>
    public static Node OrbPickerForced() =>
        Ask(static () => Keep(EElement.Red, EElement.Red, EElement.Blue).Forget());

    static async Task Keep(params EElement[] orbs)
    {
        ElementSelector.Choose(drawn, 3, true).Forget();
        await Frames.Seconds(.1f);
        foreach (var orb in orbs)
            ((ElementSelector)ViewManager.Instance!.GetPopup("ElementSelector")!).OnElementClicked(
                orb
            );
    }

    public static Node SpellList() => Ask(PopupInventoryCombat.OpenSpellList);

    /// <summary>Narrow cards with the longest names.</summary>
    public static Node SpellsNarrow() =>
        new ViewManager
        {
            Views =
            [
                new Board(),
                new Grid
                {
                    At = (540, 960),
                    Size = (1000, 1860),
                    Columns = 4,
                    CellSize = SpellCard.SizeOf(CardForm.Narrow),
                    Spacing = (32, 28),
                    Children =
                    [
                        .. SpellManager
                            .AllSpells.OrderByDescending(id =>
                                Terms
                                    .Translate(SpellManager.GetInfo(id).GetLocalizedNameTerm())
                                    .Length
                            )
                            .Take(16)
                            .Select(static id => new Spell(CardForm.Narrow) { Id = id }),
                    ],
                },
            ],
        };

    /// <summary>The six cards with the longest descriptions.</summary>
    public static Node SpellsLongest()
    {
        var spells = SpellManager
            .AllSpells.OrderByDescending(id =>
                Terms.Translate(SpellManager.GetInfo(id).GetLocalizedDescTerm()).Length
            )
            .Take(6);
        return new ViewManager
        {
            Views =
            [
                new Board(),
                new Grid
                {
                    At = (540, 960),
                    Size = (900, 1800),
                    Columns = 2,
                    CellSize = (372, 540),
                    Spacing = (60, 60),
                    Children =
                    [
                        .. spells.Select(static id => new Spell { forCombat = true, Id = id }),
                    ],
                },
            ],
        };
    }
}
