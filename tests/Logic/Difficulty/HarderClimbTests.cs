using static MorvellanLogic.EElementCont;
using static MorvellanLogic.EOption;

namespace Morvellan.Tests;

/// <summary>Tests the effects of difficulty options in a fight in the second act.</summary>
public sealed class HarderClimbTests : BuffFight
{
    public HarderClimbTests()
    {
        Player.Instance!.difficulty = new();
        Player.SetFlag("Act", 1);
        ClientData.RemoteSettings = new() { EasyModeActRate = new float[5] };
    }

    static void Choose(params EOption[] options) => Array.ForEach(options, Player.AddOption);

    static int Grey => Book.AllElements.Count(orb => orb.type == EElement.Grey);

    [Theory]
    [InlineData("Fireball", "", "Inattentive 1", 50, 0, MagicWeight_Lv1)]
    [InlineData("Hammock", "", "Hammock 8", 45, 0, MagicWeight_Lv1, MagicWeight_Lv2)]
    [InlineData(
        "Fireball",
        "MagicPower 9",
        "MagicPower 4",
        50,
        0,
        LossOfMuscle_Lv1,
        LossOfMuscle_Lv2
    )]
    [InlineData("Shield", "MagicResist 2", "MagicResist 1, shield 7", 50, 0, LossOfMuscle_Lv1)]
    [InlineData("Fireball", "", "", 50, 0, PressureOfStrength_Lv1)]
    [InlineData(
        "Fireball_Reinforced",
        "",
        "",
        50,
        6,
        PressureOfStrength_Lv1,
        PressureOfStrength_Lv2
    )]
    [InlineData("Heal", "", "", 55, 30, ChronicFatigue_Lv1, ChronicFatigue_Lv2)]
    [InlineData("Fireball", "", "", 44, 0, Stress_Lv1, Stress_Lv2)]
    public void Casting_has_a_price(
        string spell,
        string before,
        string after,
        int health,
        int grey,
        params EOption[] options
    )
    {
        Give(player, before);
        Choose(options);
        CombatData.Instance!.roundCounter = 1;

        Cast(spell);

        Assert.Equal((after, health, grey), (BuffsOf(player), player.Health, Grey));
    }

    [Fact]
    public void A_spell_for_the_whole_camp_may_hit_only_one()
    {
        Choose(RippedPaper_Lv2);

        Cast("BigFireball");

        Assert.Equal([30, 50], Combat.Current!.EnemyCamp.Characters.Select(c => c.Health).Order());
    }

    [Fact]
    public void Drawing_a_grey_orb_hurts_the_player()
    {
        Choose(Hazmat_Lv1, Hazmat_Lv2);
        Do(SAction.ElementAdd(player, EElement.Grey, 1, false, Unused));

        Do(SAction.Draw(player, 9, ETimeLimit.NOW, EElement.None));

        Assert.Equal(38, player.Health);
    }

    [Theory]
    [InlineData(EEnemyType.Normal, "InfiniteRecovery 4", 100, ZombieEnemy_Lv1, ZombieEnemy_Lv3)]
    [InlineData(EEnemyType.Normal, "Retain 2, ThickSkin 5, shield 20", 100, InitialShield_Lv1)]
    [InlineData(EEnemyType.Normal, "Anger 4", 100, Anger_Lv1, Anger_Lv2)]
    [InlineData(EEnemyType.Normal, "", 100, BigBoss_Lv1, DurableBoss_Lv1)]
    [InlineData(EEnemyType.Elite, "BloodyShield 6, Immune 6, ThickSkin 25", 100, DurableBoss_Lv2)]
    [InlineData(EEnemyType.Boss, "BloodyShield 6, Immune 6", 100, DurableBoss_Lv2)]
    [InlineData(EEnemyType.Boss, "Anger 1", 160, AngryBoss_Lv1, BigBoss_Lv1, BigBoss_Lv2)]
    public void Options_strengthen_monsters_before_the_fight(
        EEnemyType type,
        string buffs,
        int health,
        params EOption[] options
    )
    {
        Choose(options);
        var enemy = new CharacterEnemy();
        enemy.InitMonster(
            new(
                new Monster
                {
                    MonsterKey = "Nono",
                    Type = type,
                    Health = [100],
                }
            )
        );

        Finish(ActionManager.OnEnemyPreCombat(enemy, true));

        Assert.Equal((buffs, health, health), (BuffsOf(enemy), enemy.Health, enemy.HealthMax));
    }
}
