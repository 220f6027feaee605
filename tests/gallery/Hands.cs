namespace Morvellan.Gallery;

public static class Hands
{
    /// <summary>a fight in which these spells are in the book and these orbs are drawn</summary>
    static SpellBookScrollView Begin(string[] spells, string orbs, string language = Terms.English)
    {
        Terms.Language = language;
        Combat.Stop();
        Player.Instance = new PlayerJourney { spells = [.. spells.Select(SpellDef.GetKey)] };
        Player.Instance.randomGenerator.Reset(1, null);
        var stage = StageRuntime.Init(EStageType.Journey, 0, 0, EMapTile.EMPTY);
        var book = Combat.Start(CombatData.Init(stage))!.Book;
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

    static Node On(SpellBookScrollView hand) =>
        new ViewManager { Views = [new Board(), hand, hand.Ghost] };

    public static Node Hand() => On(Begin(book, "rryb"));

    public static Node HandKorean() => On(Begin(book, "rryb", "ko"));

    /// <summary>the first card hangs from a pointer here, aimed at these points</summary>
    static Node Aim(Vec2 pointer, params Vec2[] targets)
    {
        var hand = Begin(book, "rryb");
        hand.CardMoved += _ => hand.Ghost.Targets = targets;
        var node = On(hand);
        node.Add(
            new Opening(() =>
            {
                Pointer.Press(540, 1500);
                foreach (var (x, y) in (Vec2[])[(540, 1450), pointer])
                    Pointer.Move(x * Screen.PixelScale, y * Screen.PixelScale);
            })
        );
        return node;
    }

    public static Node HandAimed() => Aim((600, 760), (860, 620));

    public static Node HandAimedAtAll() => Aim((500, 1080), (200, 640), (540, 600), (880, 640));

    /// <summary>a card in another state, with its neighbours</summary>
    static Node Look(int index, Action<SpellBookCharacter> change)
    {
        var hand = Begin(book, "rryb");
        change(SpellBookCharacter.Instance!);
        var node = On(hand);
        node.Add(new Opening(() => hand.GotoSpell(index)));
        return node;
    }

    public static Node HandShort() => Look(3, static _ => { });

    public static Node HandStates() =>
        Look(
            6,
            static book =>
            {
                book.Cooltime(book.Spells[0], -2, false);
                book.DestroySpell(book.Spells[1], false);
                book.DenySpell(book.Spells[4], true);
                book.Init(CombatData.Instance!.stageRuntime!.playerCombat!.SpellBook);
            }
        );

    public static Node HandWaiting() => Look(2, static book => book.IsUsable = false);

    /// <summary>over the fight, once it stands</summary>
    static Node Ask(string language, Action ask)
    {
        var views = On(Begin(book, "rryb", language));
        views.Add(new Opening(ask));
        return views;
    }

    sealed class Opening(Action act) : Component
    {
        protected override void OnStart() => act();
    }

    public static Node SpellPicker() =>
        Ask(
            Terms.English,
            () =>
                PopupSpellSelector
                    .Choose(
                        "PopupSelectSpell/#UI_SelectSpell_Reinforce",
                        SpellBookCharacter.Instance!.Spells,
                        1,
                        1
                    )
                    .Forget()
        );

    public static Node SpellPickerKorean() =>
        Ask(
            "ko",
            () =>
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

    public static Node OrbPicker() =>
        Ask(Terms.English, () => ElementSelector.Choose(drawn, 3, false).Forget());

    /// <summary>with three orbs chosen</summary>
    public static Node OrbPickerForced() =>
        Ask("ko", static () => Keep(EElement.Red, EElement.Red, EElement.Blue).Forget());

    static async Task Keep(params EElement[] orbs)
    {
        ElementSelector.Choose(drawn, 3, true).Forget();
        await Frames.Seconds(.1f);
        foreach (var orb in orbs)
            ((ElementSelector)ViewManager.Instance!.GetPopup("ElementSelector")!).OnElementClicked(
                orb
            );
    }

    public static Node SpellList() => Ask(Terms.English, PopupInventoryCombat.OpenSpellList);

    /// <summary>the cards with most to read</summary>
    static Node Longest(string language)
    {
        Terms.Language = language;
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

    public static Node SpellsLongest() => Longest(Terms.English);

    public static Node SpellsLongestKorean() => Longest("ko");
}
