namespace Morvellan.Tests;

public sealed class SpellTests : BuffFight
{
    [Theory]
    [InlineData("LightShot", "MagicPower 2", "", "MagicPower 2", 24, "")]
    [InlineData("RainbowHit", "Illumination 3, shield 9", "", "shield 9", 30, "")]
    [InlineData("ShieldExplosion", "shield 9", "", "shield 5", 46, "")]
    [InlineData("ShieldExplosion_Reinforced", "shield 9", "", "shield 7", 46, "")]
    [InlineData("MagicMirror", "shield 9", "", "Illumination 9, shield 5", 50, "")]
    [InlineData("MagicMirror_Reinforced", "shield 9", "", "Illumination 9, shield 9", 50, "")]
    [InlineData("GrandShield", "Retain 1", "", "Retain 1, shield 14", 50, "")]
    [InlineData("ShieldOfLight", "MagicResist 2", "", "MagicResist 2, Retain 1, shield 26", 50, "")]
    [InlineData("MoonLight", "MagicResist 3", "", "MagicResist 3, LightSource 16", 50, "")]
    [InlineData("BlueLight", "", "shield 7", "Illumination 4", 50, "shield 7")]
    [InlineData("FirePowerAttackA", "", "shield 14", "", 50, "")]
    [InlineData("FirePowerAttackA", "", "shield 13", "MagicPower 2", 49, "")]
    [InlineData("IgniteAttackB", "", "shield 9", "", 50, "Poisoned 4, shield 1")]
    [InlineData("IgniteAttackD_Reinforced", "", "Poisoned 5", "", 50, "Poisoned 15")]
    [InlineData("IgniteAttackE", "", "Poisoned 5", "", 38, "Poisoned 2")]
    [InlineData("IgniteAttackE", "", "Poisoned 2", "", 47, "")]
    [InlineData("IgniteAttackG", "", "Immune 2, Armor 30", "", 50, "Immune 2, Armor 26")]
    [InlineData("ScaldAttackA", "", "", "", 38, "Wounded 3")]
    [InlineData("ScaldAttackD_Reinforced", "", "Wounded 3", "", 23, "Wounded 3")]
    [InlineData("ScaldAttackE", "", "", "", 34, "")]
    [InlineData("ScaldAttackE", "", "Wounded 1", "", 22, "Wounded 1")]
    [InlineData("IceThronAttackA_Reinforced", "Reflect 5", "", "Reflect 5", 26, "")]
    public void A_spell_makes_use_of_what_is_there(
        string spell,
        string onPlayer,
        string onMonster,
        string playerAfter,
        int healthAfter,
        string monsterAfter
    )
    {
        Give(player, onPlayer);
        Give(monster, onMonster);

        Cast(spell);

        Assert.Equal(playerAfter, BuffsOf(player));
        Assert.Equal((healthAfter, monsterAfter), (monster.Health, BuffsOf(monster)));
    }

    [Fact]
    public void IgniteAttackG_repeats_until_the_target_dies_or_takes_no_damage()
    {
        Cast("IgniteAttackG");
        Assert.True(monster.IsDead);

        player.Target = Combat.Current!.EnemyCamp.Characters.Single();
        Give(player.Target, "AbsoluteBarrier 1");
        Cast("IgniteAttackG");
        Assert.Equal(
            (50, "AbsoluteBarrier 1, Poisoned 7"),
            (player.Target.Health, BuffsOf(player.Target))
        );
    }

    [Fact]
    public void A_part_of_health_and_gold_is_paid_once_and_hits_each_time()
    {
        PlayerJourney.Gold = 150;
        Cast("GoldAttackA");
        Assert.Equal((140, 30), (PlayerJourney.Gold, monster.Health));

        player.Health = 33;
        Cast("BerserkerAttackB");
        Assert.Equal((26, 9), (player.Health, monster.Health));
    }

    [Fact]
    public void A_fork_grows_by_every_red_spell_after_it_has_struck()
    {
        var (fork, other) = (Learn("RedFork"), Learn("RedFork_Reinforced"));
        Pay(fork);
        Cast("PureShield");
        Cast("PureAttack");
        Assert.Equal((4, 6), (fork.GetValue("Additional"), other.GetValue("Additional")));
        Pay(other);
        Assert.Equal(50 - 1 - 12 - 7, monster.Health);
    }

    [Fact]
    public void Only_the_card_that_destroyed_others_attacks_for_them()
    {
        var (first, second) = (Learn("ExtinctionAttackA"), Learn("ExtinctionAttackA"));
        Pay(first);
        Assert.Equal((26, 3), (monster.Health, Book.Spells.Count(card => card.Cooltime < 0)));

        foreach (var card in Book.Spells)
            if (card != second)
                Book.DestroySpell(card, true);
        Pay(second);
        Assert.Equal((26, 0, 3), (monster.Health, second.Cooltime, Hand.Length));
    }

    [Fact]
    public void ShadowCleavage_restores_reinforces_and_adds_ShadowSlash()
    {
        var shadow = Learn("ShadowSlash");
        Pay(shadow);
        Cast("ShadowCleavage");

        Assert.Equal(("ShadowSlash_Reinforced", 0), (shadow.Id, shadow.Cooltime));
        Assert.Equal(2, Book.Spells.Count(card => card.Id == "ShadowSlash"));
    }

    [Fact]
    public void A_cloned_shield_waits_for_the_spell_that_it_casts()
    {
        var (clone, armor) = (Learn("ClonedShield"), Learn("Armor"));
        Book.DelSpell("Shield");
        Draw("bb");
        Pay(clone);
        Assert.Equal(("Armor 4", 4, 0), (BuffsOf(player), clone.Cooltime, armor.Cooltime));
        Assert.Empty(Hand);
    }

    [Fact]
    public void A_spell_that_cools_others_never_cools_itself()
    {
        var card = Learn("CoolTimeAttackA_Reinforced");
        Give(player, "DoubleRed 1");
        Pay(card);
        Assert.Equal((26, 2), (monster.Health, card.Cooltime));
    }

    [Fact]
    public void Some_spells_wait_for_the_right_enemy()
    {
        var (alone, pierce) = (Learn("NoneAttackA"), Learn("ShieldIgnoreAttackB"));
        Draw("rrb");
        Assert.Equal((ESpellState.NotAllowed, ESpellState.NotAllowed), States());

        Do(SAction.Kill(player, Combat.Current!.EnemyCamp.Characters.Last()));
        monster.Shield = 1;
        Assert.Equal((ESpellState.Available, ESpellState.Available), States());

        (ESpellState, ESpellState) States() => (Book.IsAvailable(alone), Book.IsAvailable(pierce));
    }

    [Theory]
    [InlineData("SummonRedPapers", 2, ESpellType.Red, 0)]
    [InlineData("SummonBluePapers_Reinforced", 3, ESpellType.Blue, 1)]
    public void Summoned_spells_join_the_book(string spell, int count, ESpellType type, int rank)
    {
        Player.Instance!.difficulty = new();
        PoolManager.ResetPool([], [], clearOnly: false);
        int before = Book.Spells.Length;
        Cast(spell);
        var papers = Book.Spells.Where(card => card.Id != spell).Skip(before).ToArray();
        Assert.Equal(count, papers.Length);
        Assert.All(papers, card => Assert.Equal((type, rank), (card.Info.type, card.Info.rank)));
    }
}
