using static MorvellanLogic.EBuff;
using static MorvellanLogic.EDamageType;
using static MorvellanLogic.SAction;

namespace Morvellan.Tests;

/// <summary>Two monsters of 40 health face the player, who has 80.</summary>
public sealed class ActionTests : RunTest
{
    readonly CharacterPlayer player;
    readonly CharacterEnemy first,
        second;

    static SpellBookCharacter Book => SpellBookCharacter.Instance!;

    public ActionTests()
        : base(new PlayerJourney { spells = [1, 1, 5] })
    {
        var stage = new StageRuntime
        {
            playerCombat = PlayerCombat.Init(),
            Enemies = [Nono(40), Nono(40)],
        };
        var combat = Fight(stage);
        player = combat.ThePlayer;
        first = (CharacterEnemy)combat.EnemyCamp.Characters[0];
        second = (CharacterEnemy)combat.EnemyCamp.Characters[1];
        player.Target = first;
    }

    static void Do(SAction action) => Finish(ActionManager.OnActionBundle(action));

    [Theory]
    [InlineData(25, Direct, 10, 15, 10)]
    [InlineData(25, Direct | Absolute, 10, 25, 0)]
    [InlineData(25, Direct | EDamageType.Shield, 10, 0, 10)]
    [InlineData(25, Direct | Pierce, 10, 25, 0)]
    [InlineData(10, EDamageType.Poison, 30, 0, 20)]
    [InlineData(10, EDamageType.Poison, 5, 7, 5)]
    [InlineData(25, Direct, 10, 0, 10, AbsoluteBarrier, 2)]
    [InlineData(99999, EDamageType.Kill, 0, 40, 0, AbsoluteBarrier, 2)]
    [InlineData(40, Direct, 0, 1, 0, UltimateShield, 1)]
    [InlineData(10, Direct, 0, 15, 0, Vulnerable, 1)]
    [InlineData(10, Direct, 0, 13, 0, Wounded, 3)]
    public void A_hit_takes_shield_and_health(
        int damage,
        EDamageType type,
        int shield,
        int lostHealth,
        int lostShield,
        EBuff buff = NONE,
        int held = 0
    )
    {
        first.Shield = shield;
        if (buff != NONE)
            first.AddBuff(buff, held, null);
        Do(Attack(player, damage, type, first));
        Assert.Equal((40 - lostHealth, shield - lostShield), (first.Health, first.Shield));
    }

    [Theory]
    [InlineData(20, 25, 31)]
    [InlineData(8, 25, 28)]
    [InlineData(0, 10, 4, EOption.Weaken_Lv1, EOption.Weaken_Lv2)]
    public void Scales_are_rounded_up_from_single_precision(
        int powerUp,
        int damage,
        int lostHealth,
        params EOption[] options
    )
    {
        Player.SetDifficulty(-1, -1);
        foreach (var option in options)
            Player.AddOption(option);
        player.AddBuff(PowerUp, powerUp, null);

        Do(Attack(player, damage, Direct, first));

        Assert.Equal(40 - lostHealth, first.Health);
    }

    [Fact]
    public void Illumination_is_spread_over_the_repeats_and_consumed()
    {
        player.AddBuff(Illumination, 5, null);
        player.AddBuff(MagicPower, 2, null);
        var attack = Attack(player, 4, Direct, first).SetRepeatCount(3);
        // A preview computes the same amounts and consumes nothing.
        Assert.Equal([8, 8, 7], attack.GetAmounts(false, null).Select(amount => amount.value));
        Assert.Equal(5, player.GetBuff(Illumination, -1));
        Do(attack);
        Assert.Equal(40 - 23, first.Health);
        Assert.Equal(-1, player.GetBuff(Illumination, -1));
    }

    [Fact]
    public void A_second_preview_skips_the_Illumination_reserved_by_the_first()
    {
        first.AddBuff(Illumination, 5, null);
        var attack = Attack(first, 4, Direct, player).SetRepeatCount(2);
        var reserved = new Dictionary<EBuff, int> { [Illumination] = 4 };
        Assert.Equal([5, 4], attack.GetAmounts(false, reserved).Select(amount => amount.value));
        Assert.Equal(5, reserved[Illumination]);
    }

    [Theory]
    [InlineData(7, 4, 3)]
    [InlineData(1, 1, 0)]
    public void A_protector_takes_half_of_a_hit(int damage, int own, int protectors)
    {
        first.AddBuff(Protection, 1, second);
        Do(Attack(player, damage, Direct, first));
        Assert.Equal((40 - own, 40 - protectors), (first.Health, second.Health));
    }

    [Theory]
    [InlineData(5, 1, 20, 0, 15)]
    [InlineData(5, 1, 3, 2, -1)]
    [InlineData(5, 2, 4, 6, -1)]
    public void Healing_closes_wounds_first(int heal, int repeat, int wounds, int gain, int left)
    {
        player.Health = 50;
        player.AddBuff(Wounded, wounds, null);
        Do(SelfHeal(player, heal).SetRepeatCount(repeat));
        Assert.Equal((50 + gain, left), (player.Health, player.GetBuff(Wounded, -1)));
    }

    [Fact]
    public void The_next_monster_is_aimed_at_when_one_dies()
    {
        Do(Attack(player, 50, Direct, first).SetRepeatCount(3));
        Assert.True(first.IsDead);
        Assert.Equal([second], Combat.Current!.EnemyCamp.Characters);
        Assert.Equal([second.monster!], CombatData.CurrentStage!.Enemies);
        Assert.Same(second, player.Target);
        Assert.False(ActionManager.IsEnd);
        Do(Kill(player, second));
        Assert.True(ActionManager.IsEnd);
    }

    [Theory]
    [InlineData("Rbre-yg", 3, EElement.None, 5)]
    [InlineData("rRb", 2, EElement.Red, 3)]
    [InlineData("rb", 5, EElement.None, 2)]
    public void Reinforced_orbs_come_free(string bag, int count, EElement colour, int drawn)
    {
        var record = CombatData.CurrentStage!.playerCombat!.SpellBook;
        record.unused.Clear();
        record.unused.AddRange(bag.Where(char.IsLetter).Select(Orb));
        Do(Draw(player, count, ETimeLimit.NOW, colour));
        Assert.Equal(drawn, Book.Drawed.Count());
    }

    static SElement Orb(char letter) =>
        new(
            "rbypeg".IndexOf(char.ToLowerInvariant(letter)) switch
            {
                4 => EElement.Rainbow,
                var colour => (EElement)colour,
            },
            char.IsUpper(letter) || letter == 'e'
        );

    [Fact]
    public void A_draw_refills_the_bag_from_what_was_spent()
    {
        var record = CombatData.CurrentStage!.playerCombat!.SpellBook;
        record.used.AddRange(record.unused);
        record.unused.Clear();
        int all = record.used.Count;
        Do(Draw(player, 2, ETimeLimit.NOW, EElement.None));
        Assert.Equal(
            (2, all - 2, 0),
            (record.drawed.Count, record.unused.Count, record.used.Count)
        );
    }

    /// <summary>
    /// Each grey orb hurts the monster, which gives another one. No purple orb ever comes.
    /// </summary>
    [Fact]
    public void A_draw_ends_although_each_orb_brings_another_one()
    {
        Player.AddRelic("BurntImpurities", -1);
        first.Health = first.HealthMax = 1_000_000;
        second.Health = second.HealthMax = 1_000_000;
        first.AddBuff(Dirty, 1, null);
        second.AddBuff(Dirty, 1, null);
        Do(ElementAdd(player, EElement.Grey, 1, false, EElementCont.Used));

        Do(Draw(player, 2, ETimeLimit.NOW, EElement.Purple));

        Assert.InRange(Book.AllElements.Count(), 50, 500);
    }

    [Theory]
    [InlineData(NONE, 0, 1)]
    [InlineData(DoubleRed, 1, 2)]
    public void A_cast_pays_once_and_hits_in_every_activation(EBuff buff, int held, int activations)
    {
        if (buff != NONE)
            player.AddBuff(buff, held, null);
        Do(Draw(player, 6, ETimeLimit.NOW, EElement.None));
        var fireball = Book.Spells[0];
        Finish(ActionManager.OnSpellAction(fireball, byUser: true));
        Assert.Equal(40 - 7 * activations, first.Health);
        Assert.Equal(1, fireball.Cooltime);
        Assert.Equal(4, Book.Drawed.Count());
        Assert.Same(fireball, CombatData.LastUsed);
        Assert.Equal(2, CombatData.ElementCountTurn);
    }

    /// <summary>The spell cools another card that the player chooses.</summary>
    [Theory]
    [InlineData(0, 1, false)]
    [InlineData(2, 0, false)]
    [InlineData(2, 1, true)]
    public void Without_a_choice_nothing_is_paid(int cooling, int chosen, bool isCast)
    {
        ICombatScreen.Current = new Chooser(chosen);
        Book.AddSpell("Cooltime", EElementCont.Unused);
        Do(Draw(player, 9, ETimeLimit.NOW, EElement.None));
        int drawn = Book.Drawed.Count();
        var (other, cast) = (Book.Spells[0], Book.Spells[^1]);
        other.Cooltime = cooling;
        Finish(ActionManager.OnSpellAction(cast, byUser: true));
        Assert.Equal(isCast ? 0 : cooling, other.Cooltime);
        Assert.Equal(isCast ? 2 : 0, cast.Cooltime);
        Assert.Equal(isCast ? drawn - 2 : drawn, Book.Drawed.Count());
    }

    sealed class Chooser(int count) : NoScreen
    {
        public override ValueTask<IReadOnlyList<SpellCore>> ChooseCards(
            string term,
            IReadOnlyList<SpellCore> cards,
            int min,
            int max
        ) => new([.. cards.Take(count)]);
    }

    [Fact]
    public void A_broken_hook_is_passed_over()
    {
        var broken = Custom(_ => throw new InvalidOperationException("broken"));
        using var lines = new LogLines();
        Finish(ActionManager.Act(first, broken));
        Assert.Contains(lines.Errors, line => line.Contains("Nono"));
        Do(Attack(player, 5, Direct, first));
        Assert.Equal(35, first.Health);
    }

    [Fact]
    public void A_monster_summons_another_into_a_free_place()
    {
        Do(Summon(first, EnemyDef.GetKey("SikkoJr"), 3, -1));
        var minion = (CharacterEnemy)
            Combat.Current!.EnemyCamp.Characters.Last(c => c != first && c != second);
        Assert.Equal(("SikkoJr", 3, first), (minion.characterId, minion.Health, minion.Summoner));
        Do(Summon(first, EnemyDef.GetKey("SikkoJr")));
        Assert.Equal(3, Combat.Current.EnemyCamp.Characters.Length);
    }
}
