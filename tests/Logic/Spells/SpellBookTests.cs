using static MorvellanLogic.EElementCont;
using static MorvellanLogic.ESpellState;

namespace Morvellan.Tests;

/// <summary>
/// Orbs are written as letters: r, b, y, p, g and E for a rainbow orb. A drawn rainbow or grey orb
/// has a second letter for what it counts as.
/// </summary>
public class SpellBookTests : RunTest
{
    readonly SpellBookCharacter book = new();

    [Theory]
    [InlineData("r r", Available, "rr")]
    [InlineData("r Er", Available, "Er")]
    [InlineData("Er b Er y", Available, "EE")]
    [InlineData("r Eb", NotEnough, "")]
    [InlineData("r gr", NotEnough, "")]
    [InlineData("r", NotEnough, "")]
    public void A_card_is_paid_by_what_counts_as_its_colours(
        string drawn,
        ESpellState state,
        string paid
    )
    {
        var record = Open(drawn, cards: "Fireball");
        var (card, used) = (record.spells[0].Card, new List<SElement>());

        Assert.Equal(state, card.State);
        Assert.Equal(state == Available, book.UseSpell(card, used, false, false, false));
        Assert.Equal(paid, Letters(used));
        Assert.Equal(paid, Letters(book.Used));
        if (state == Available)
            Assert.Equal((Cooling, 1), (card.State, card.Cooltime));
    }

    [Fact]
    public void Orbs_set_aside_for_a_cast_come_back_when_it_is_called_off()
    {
        var record = Open("r b Er y r", cards: "Fireball");
        Assert.True(book.LockSpellCost(record.spells[0].Card, false, false, false));
        Assert.Equal(("byr", "Er"), (Letters(book.Drawed), Letters(book.Reserved)));
        Assert.Equal(3, book.Red);
        book.UnlockSpellCost();
        Assert.Equal("byrEr", Letters(book.Drawed));
        Assert.Empty(book.Reserved);
    }

    [Theory]
    [InlineData(0, false, Available)]
    [InlineData(2, false, Cooling)]
    [InlineData(0, true, Denied)]
    [InlineData(2, true, Denied)]
    [InlineData(-1, true, Destroied)]
    public void A_card_state_names_the_first_obstacle(
        int cooltime,
        bool isDenied,
        ESpellState state
    )
    {
        var card = Open("r r", cards: "Fireball").spells[0].Card;
        if (isDenied)
            book.DenySpell(card, false);
        card.Cooltime = cooltime;
        book.RefreshSpells();
        Assert.Equal(state, card.State);
        Assert.Equal(
            cooltime < 0 ? Destroied : Available,
            book.IsAvailable(card, freeCooling: cooltime > 0, freeLimits: true)
        );
    }

    [Fact]
    public void Scripted_draws_come_first_and_wait_for_their_orb()
    {
        Open(unused: "bErgy");
        book.ForceDrawElements.AddRange(["ER", "?", "P"]);
        Assert.Equal("Ebrgy", Letters(Enumerable.Range(0, 5).Select(_ => book.Draw())));
        Assert.Equal(["P"], book.ForceDrawElements);
        Assert.Equal(SElement.None, book.Draw());
        Assert.Equal(2, book.Red);
    }

    [Fact]
    public void A_sought_orb_sends_those_before_it_to_the_end()
    {
        Open(unused: "bbryy");
        Assert.Equal(SElement.None, book.Draw(SElement.Rainbow));
        Assert.Equal("bbryy", Letters(book.Unused));
        Assert.Equal(SElement.red, book.Draw(SElement.red));
        Assert.Equal("yybb", Letters(book.Unused));
    }

    [Fact]
    public void The_discard_pile_is_drawn_again_only_when_nothing_else_is_left()
    {
        Open(unused: "r", used: "bbyyE");
        Assert.Empty(book.Shuffle());
        book.Draw();
        Assert.Equal("bbyyE", Letters(book.Shuffle()));
        Assert.Equal("Ebbyy", Sorted(book.Unused));
        Assert.Empty(book.Used);
    }

    [Theory]
    [InlineData("r r r r", "rr")]
    [InlineData("r Er gb b", "rb")]
    [InlineData("r r b", null)]
    [InlineData("Er gb", null)]
    public void What_fits_is_kept_without_a_question(string drawn, string? kept)
    {
        Open(drawn);
        Assert.Equal(kept != null, book.GetAutoDropOverList(out var limits));
        if (kept == null)
            return;
        book.DropExtras();
        book.DropOver(limits);
        Assert.Equal(kept, Letters(book.Drawed));
    }

    [Fact]
    public void The_orbs_of_a_card_go_and_come_with_it()
    {
        var card = Open("r", "rb", "r", "Fireball").spells[0].Card;
        Assert.True(book.DestroySpell(card, true));
        Assert.False(book.DestroySpell(card, true));
        Assert.Equal(("r", "b", ""), Piles);
        Assert.True(book.ReviveSpell(card, true));
        Assert.Equal(("r", "b", "rr"), Piles);
    }

    [Fact]
    public void A_reinforced_card_cools_on_and_changes_only_the_orbs_that_differ()
    {
        var card = Open(unused: "rry", used: "yb", cards: "DefaultScaldAttack").spells[0].Card;
        card.Cooltime = 2;
        Assert.True(book.ReinforceSpell(card, true));
        Assert.Equal(("DefaultScaldAttack_Reinforced", 2), (card.Id, card.Cooltime));
        Assert.Equal(("", "ry", "yb"), Piles);
        Assert.False(book.ReinforceSpell(card, true));
    }

    [Fact]
    public void A_passive_spell_leaves_the_book_for_good()
    {
        using var authored = new AuthoredSpells(
            """
            {"Key": 601, "Name": "Calm", "Reinforce": "Calm+", "SpellType": "Passive", "Cost": "yp",
             "DropType": "Special",
             "Actions": [{"Type": "Buff", "Buff": "Hammock", "Amount": "5"}]},
            {"Key": 602, "Name": "Calm+", "Reference": "Calm", "Cost": "y"}
            """
        );
        Open("y p");
        book.AddSpells(["Calm", "Nonsense", "Shield"], Unused);
        Assert.Equal("bpry", Sorted(book.Unused));
        Assert.True(book.UseSpell(book.Spells[0], null, false, false, false));
        Assert.Equal(["Shield"], book.Spells.Select(card => card.Id));
        Assert.Equal(
            ("", "bpry", ""),
            (Letters(book.Drawed), Sorted(book.Unused), Letters(book.Used))
        );

        Player.AddRelic("PowerCore", 0);
        book.AddSpell("Calm", Used);
        Assert.Equal((3, "Calm+"), (book.GetSIdx(book.Spells[1]), book.Spells[1].Id));
        Assert.Equal([EBuff.HammockPlus], book.Spells[1].Info.buffs!);
        Assert.Equal("y", Letters(book.Used));
    }

    [Fact]
    public void New_orbs_have_the_colours_that_the_player_has()
    {
        Open("gb", "E");
        book.AddElement(EElement.None, 2, Drawed, false);
        Assert.Equal(("g", "E", ""), Piles);
        Open(used: "bp");
        book.AddElement(EElement.None, 9, Drawed, false);
        Assert.Equal((9, 0), (book.Blue + book.Purple, book.Red + book.Yellow));
    }

    [Fact]
    public void Orbs_are_taken_and_changed_at_random_within_their_piles()
    {
        Open("r gb b", "rbE", "rg");
        book.ReinforceElement(EElement.None, 10, Drawed);
        Assert.Equal(("EgE", "rbE", "rg"), Piles);
        Assert.Equal((1, 1), (book.Red, book.Blue));
        book.DelElement(EElement.Grey, 5, RANDOM, false);
        Assert.Equal("rr", Letters(book.DelRandomElement(EElement.Red, 5, RANDOM)));
        Assert.Equal(("EE", "bE", ""), Piles);
        Assert.Equal(4, book.DelRandomElement(EElement.None, 5, RANDOM).Count);
        Assert.Equal(0, book.ElementCount);
    }

    [Fact]
    public void A_saved_book_goes_on_as_it_was()
    {
        var record = Open("r Eb", "y", "p", "GrowingFlame", "Shield", "Barricade");
        record.spells[0].Card.AddValue("Additional", 3);
        book.Cooltime(record.spells[1].Card, -2, true);
        book.DenySpell(record.spells[2].Card, true);
        string json = MorvellanJson.Write(record);
        Assert.Contains(
            """{"Item1":2,"Item2":{"id":"Shield","cooltime":2,"coolterm":1,"values":{}}}""",
            json
        );

        var loaded = MorvellanJson.Read<SpellBookCombat>(json);
        book.Init(loaded);
        Assert.Equal(json, MorvellanJson.Write(loaded));
        Assert.Equal([NotEnough, Cooling, Denied], book.Spells.Select(card => card.State));
        Assert.Equal(ESpellType.Blue, book.Spells[1].Info.type);
    }

    SpellBookCombat Open(
        string drawn = "",
        string unused = "",
        string used = "",
        params string[] cards
    )
    {
        var record = new SpellBookCombat
        {
            unused = [.. unused.Select(Orb)],
            used = [.. used.Select(Orb)],
            drawed =
            [
                .. drawn
                    .Split(' ', StringSplitOptions.RemoveEmptyEntries)
                    .Select(letters => (Orb(letters[0]), Orb(letters[^1]).type)),
            ],
        };
        foreach (string card in cards)
            record.AddSpell(card);
        book.Init(record);
        return record;
    }

    const string Colours = "rbypgE";

    static readonly SElement[] orbs =
    [
        SElement.red,
        SElement.blue,
        SElement.yellow,
        SElement.purple,
        SElement.grey,
        SElement.Rainbow,
    ];

    static SElement Orb(char letter) => orbs[Colours.IndexOf(letter)];

    (string Drawn, string Unused, string Used) Piles =>
        (Letters(book.Drawed), Letters(book.Unused), Letters(book.Used));

    static string Letters(IEnumerable<SElement> piled) =>
        string.Concat(piled.Select(orb => Colours[Array.IndexOf(orbs, orb)]));

    static string Sorted(IEnumerable<SElement> piled) => string.Concat(Letters(piled).Order());
}
