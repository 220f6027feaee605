using System.Text.RegularExpressions;
using SkiaSharp;
using static MorvellanLogic.EElement;

namespace Morvellan.Tests;

/// <summary>Reads a card in a fight, and then sees whether it comes true.</summary>
public sealed partial class CardTests : ScreenTest
{
    PlayedFight fight = null!;

    static SpellBookCharacter Book => PlayedFight.Book;

    SpellCard Face => fight.Hand.GetSelectedViewHolder()!.Find<SpellCard>()!;

    /// <summary>The notes that can be read above the hand.</summary>
    internal static string[] Notes =>
        [
            .. from seen in SeenNode.All()
            where seen is { Alpha: > .5f, Node: Label label } && label.Term.StartsWith("SpellS")
            where seen.Node.FindAbove<SpellCard>() == null
            select ((Label)seen.Node).Text,
        ];

    /// <summary>Begins a fight with one card and these orbs, such as "rry".</summary>
    void Begin(string spell, string orbs, params string[] others)
    {
        fight = new PlayedFight(game, group: 4, stage: 15, spells: [spell, .. others]).Begin();
        Draw(orbs);
    }

    void Draw(string orbs)
    {
        Book.DropOver(new Dictionary<EElement, int>());
        foreach (char orb in orbs)
            Book.AddElement(new SElement((EElement)"rbyp".IndexOf(orb)), 1, EElementCont.Drawed);
        Book.RefreshSpells();
        game.Run(1);
    }

    [Theory]
    [InlineData("Fireball", "byy")]
    [InlineData("MagicSpear", "ryy")]
    [InlineData("Illumination", "rrb")]
    public void A_cast_takes_the_orbs_on_its_card_and_cools_it_as_long_as_its_ribbon_says(
        string spell,
        string left
    )
    {
        Begin(spell, "rrbyy");
        var price = Face.All<Orb>().Select(orb => orb.Element).ToArray();
        string ribbon = Face.Find<CardRibbon>()!.Label.Text;

        fight.Cast(Book.Spells[0], fight.Monsters[0]);
        game.RunUntil(() => fight.IsPlayersTurn && CombatData.TotalUsedCount == 1);
        game.Run(1);

        Assert.Equal(left.Order(), Book.Drawed.Select(orb => "rbyp"[(int)orb.type]).Order());
        Assert.Equal(5 - left.Length, price.Length);
        Assert.Equal((CardState.Cooling, ribbon), (Face.State, Face.StateValue.Text));
    }

    [Fact]
    public void A_card_says_only_during_a_climb_what_it_would_do_now()
    {
        Player.Clear();
        var card = new SpellCard();
        game.Open(new Node { Components = [new LocalizationGlobalParamsManager()] }, card);
        card.Show(new SpellCore("GoldAttackA"));
        Assert.EndsWith("damage 2 times.", Markup.Plain(card.Text.Text));

        Player.Instance = new PlayerJourney();
        PlayerJourney.Gold = 100;
        card.Show(new SpellCore("GoldAttackA"));
        Assert.EndsWith("damage 2 times (now 7).", Markup.Plain(card.Text.Text));
        // Nobody has Padding between fights.
        card.Show(new SpellCore("IceWall"));
        Assert.DoesNotContain("now", Markup.Plain(card.Text.Text));
    }

    /// <summary>During a cast, orbs come before the rules look at the cards again.</summary>
    [Fact]
    public void A_card_lights_up_with_the_orb_that_pays_for_it()
    {
        Begin("Illumination", "y");
        Assert.Equal(CardState.Short, Face.State);

        Book.AddElement(SElement.yellow, 1, EElementCont.Drawed);
        game.Run(.5f);

        Assert.Equal(CardState.Ready, Face.State);
        Assert.Contains(fight.View.All<OrbCount>(), it => it.Number.Text == "1");
        Assert.Equal([], Notes);
    }

    /// <summary>All this can happen during a cast, before the rules look at the cards again.</summary>
    [Fact]
    public void A_card_counts_the_wounds_of_a_lone_monster_as_soon_as_it_has_them_or_is_alone()
    {
        Begin("Fireball", "");
        var camp = Combat.Current!.EnemyCamp;
        camp.Characters[0].AddBuff(EBuff.Wounded, 6, null);
        Assert.Equal("Deal 7 damage.", Said());

        foreach (var other in camp.Characters[1..])
            camp.RemoveChar(other);
        Assert.Equal("Deal 13 damage.", Said());

        camp.Characters[0].AddBuff(EBuff.Wounded, -2, null);
        Assert.Equal("Deal 11 damage.", Said());

        string Said()
        {
            game.Run(.2f);
            return Markup.Plain(Face.Text.Text);
        }
    }

    [Fact]
    public void A_card_says_what_protects_the_monster_that_it_is_aimed_at()
    {
        Begin("MagicSpear", "rrbb");
        var (glass, tin) = (fight.Monsters[0], fight.Monsters[1]);
        glass.Enemy.AddBuff(EBuff.AbsoluteBarrier, 1, null);
        tin.Enemy.AddBuff(EBuff.UltimateShield, 1, null);
        game.Run(.5f);
        Assert.Equal([], Notes);

        game.Press(game.PointAt(Book.Spells[0]));
        Assert.Equal(["Glass Dome stops it"], NotesOver(glass));
        Assert.Equal(["Tin Coat lets 1 through"], NotesOver(tin));
        Assert.Equal([], NotesOver(fight.Monsters[2]));
        game.Release((540, 1500));

        foreach (var other in fight.Monsters[1..])
            other.Enemy.AddBuff(EBuff.AbsoluteBarrier, 1, null);
        game.Run(1);
        Assert.Equal(["Glass Dome stops it"], PlainNotes());

        string[] NotesOver(CharacterEnemyView monster)
        {
            game.Move(PlayedFight.Above(monster));
            game.Run(.5f);
            return PlainNotes();
        }

        string[] PlainNotes() => [.. Notes.Select(it => Regex.Replace(it, "<.*?>", ""))];
    }

    [Theory]
    [InlineData("", "...")]
    [InlineData("r", "x..")]
    [InlineData("yy", ".xx")]
    [InlineData("ry", "xx.")]
    [InlineData("ryy", "xxx")]
    public void Only_the_orbs_that_a_card_lacks_are_hollow(string drawn, string paid)
    {
        Begin("IgniteAttackF", drawn);

        Assert.Equal(paid, string.Concat(Face.All<Orb>().Select(orb => orb.IsPaid ? 'x' : '.')));
    }

    public static TheoryData<string, Action<SpellCore>> Obstacles =>
        new()
        {
            { "Too few orbs", _ => Book.DropOver(new Dictionary<EElement, int> { [Red] = 1 }) },
            { "Blotted for this turn", card => Book.DenySpell(card, refresh: true) },
            { "Torn for this fight", card => Book.DestroySpell(card, refresh: true) },
            { "Cooling", card => Book.Cooltime(card, -2, refresh: true) },
        };

    [Theory]
    [MemberData(nameof(Obstacles))]
    public void A_card_that_cannot_be_cast_is_dim_and_a_note_says_why(
        string reason,
        Action<SpellCore> obstruct
    )
    {
        Begin("Fireball", "rr");
        Assert.Equal([], Notes);
        Assert.True(IsLit());
        double before = Brightness();

        obstruct(Book.Spells[0]);
        Book.RefreshSpells();
        game.Run(1);

        Assert.Equal([reason], Notes);
        Assert.False(IsLit());
        Assert.InRange(Brightness(), 0, .9 * before);

        bool IsLit() => fight.Hand.All<CardLight>().Any(it => it.Alpha > 0);

        double Brightness()
        {
            using var pixels = SKBitmap.FromImage(Face.Photograph(Face.Bounds).Image);
            return pixels.Pixels.Average(it => it.Red + it.Green + it.Blue);
        }
    }

    [Fact]
    public void A_card_names_its_own_condition_only_while_nothing_else_stops_it()
    {
        Begin("ShieldIgnoreAttackB", "rrbbyy");
        Assert.Equal(["No monster has shield"], Notes);

        Book.Cooltime(Book.Spells[0], -2, refresh: true);
        game.Run(1);
        Assert.Equal(["Cooling"], Notes);

        Book.DestroySpell(Book.Spells[0], refresh: true);
        game.Run(1);
        Assert.Equal(["Torn for this fight"], Notes);
    }

    [Fact]
    public void A_lasting_spell_keeps_its_place_in_the_hand_but_looks_spent()
    {
        Begin("IceThronPassiveA", "bbpp", "Fireball", "Shield", "Illumination");
        var spent = Book.Spells.Single(card => card.Id == "IceThronPassiveA");
        double explained = 0;
        game.Stepped += () =>
            explained += Playing.Says("Orbs gone with the spell") ? Clock.RealDelta : 0;
        fight.Cast(spent, fight.Monsters[0]);
        game.RunUntil(() => fight.IsPlayersTurn && !Book.Spells.Contains(spent));

        for (int i = 0; i < 4; i++)
        {
            fight.Hand.GotoSpell(i);
            game.Run(1);
            var prints = fight.Hand.All<Spell>().Where(print => print.GetCore() == spent);
            Assert.NotEmpty(prints);
            Assert.All(prints, it => Assert.Equal(CardState.Left, it.Find<SpellCard>()!.State));
        }
        // Long enough to be read.
        Assert.True(explained > 1);
    }

    [Fact]
    public void A_snack_among_the_cards_says_how_often_it_can_be_eaten_and_never_cools()
    {
        Begin("Fireball", "rr");
        Book.AddSnack(new(SnackManager.GetSnackInfo(ESnack.FlameCandy), snackGrade: 2));
        fight.Hand.GotoSnackSpell();
        game.Run(1);

        Assert.Equal("", Face.Find<CardRibbon>()!.Label.Text);
        var (face, uses) = (Face, Face.All<Label>().Single(it => it.Text.EndsWith("Uses: 3")));

        Book.RemoveSnack(ESnack.FlameCandy);
        game.Run(1);

        Assert.Equal(CardState.Left, face.State);
        Assert.False(uses.IsActive);
    }

    [Fact]
    public void The_question_mark_on_the_open_card_explains_it_and_lifts_nothing()
    {
        Begin("IgniteAttackF", "ryy");

        game.Click(Face.Parent!.Find<RoundButton>()!);
        game.Run(.5f);

        Assert.Contains("Burn", TooltipManager.Instance!.All<Label>().Select(it => it.Text));
        Assert.False(fight.Hand.IsDragging);
    }

    [Fact]
    public void Orbs_come_from_the_bag_and_go_to_the_spent_ones()
    {
        Begin("Fireball", "");
        var drawn = fight.View.Find<DrawnOrbs>()!;

        Book.AddElement(SElement.red, 1, EElementCont.Drawed);
        Book.RefreshSpells();
        game.RunUntil(() => drawn.Find<Orb>() != null);
        var orb = drawn.Find<Orb>()!;
        var way = Follow(orb);
        Assert.True(Distance(way[0], "Bag") < Distance(way[^1], "Bag"));

        Book.DropOver(new Dictionary<EElement, int>());
        way = Follow(orb);
        Assert.True(Distance(way[0], "Spent") > 2 * Distance(way[^1], "Spent"));
        Assert.Null(drawn.Find<Orb>());

        Vec2[] Follow(Orb orb)
        {
            var places = new List<Vec2>();
            for (int i = 0; i < 60 && orb.Exists(); i++, game.Step())
                places.Add(Headless.Middle(orb));
            return [.. places];
        }

        float Distance(Vec2 place, string pile) =>
            (
                place
                - Headless.Middle(
                    fight.View.All<Label>().Single(it => it.Term == $"ViewCombat/#{pile}").Parent!
                )
            ).Length;
    }

    [GeneratedRegex("[0-9]+")]
    private static partial Regex Number { get; }

    /// <summary>A narrow card has room only for the amounts of the rule.</summary>
    [Fact]
    public void A_short_rule_names_no_number_that_the_whole_rule_does_not()
    {
        var page = new Node();
        page.Add(new LocalizationGlobalParamsManager());
        game.Open(page);
        foreach (string id in SpellManager.AllSpells)
        {
            string[] rules =
            [
                .. ((CardForm[])[CardForm.Narrow, CardForm.Full]).Select(form =>
                {
                    var card = page.Add(new SpellCard { Form = form });
                    card.Show(new(id));
                    card.Settle();
                    string rule = Markup.Plain(card.Text.Text);
                    card.Destroy();
                    return rule;
                }),
            ];
            Assert.All(
                Number.Matches(rules[0]).Select(it => it.Value),
                number => Assert.Contains(number, Number.Matches(rules[1]).Select(it => it.Value))
            );
        }
    }

    /// <summary>The widths are those of an open card and of strips with a name.</summary>
    [Theory]
    [InlineData(CardForm.Full, 372)]
    [InlineData(CardForm.Narrow, 224)]
    [InlineData(CardForm.Narrow, 180)]
    public void No_name_of_a_spell_breaks_inside_a_word(CardForm form, float width)
    {
        var page = new Node();
        page.Add(new LocalizationGlobalParamsManager());
        game.Open(page);
        foreach (string language in Terms.Languages)
        {
            Terms.Language = language;
            foreach (string id in SpellManager.AllSpells)
            {
                var card = page.Add(new SpellCard { Form = form });
                card.Size = (width, card.Height);
                card.Show(new(id));
                game.Step();
                var title = card.Title;
                var style = title.Style with { Size = title.SmallestSize, MinSize = 0 };
                Assert.All(
                    title.Text.Split(' '),
                    word => Assert.InRange(new Typeset(word, style).Size.X, 0, title.Width)
                );
                Assert.False(card.Text.IsCutOff, $"{id}: {card.Text.Text}");
                card.Destroy();
            }
        }
    }
}
