using System.Text.Json;
using static MorvellanLogic.EDamageType;
using static MorvellanLogic.SAction;

namespace Morvellan.Tests;

public sealed class BuffTests : BuffFight
{
    [Theory]
    [InlineData("Armor 5", "turn end", "Armor 4, shield 5")]
    [InlineData("Armor 1", "turn end", "shield 1")]
    [InlineData("LightSource 3", "turn end", "LightSource 2, Illumination 3")]
    [InlineData("PowerIntegration 2", "turn end", "PowerIntegration 3, MagicPower 2")]
    [InlineData("Stress 3", "turn end", "Stress 0")]
    [InlineData("AbsoluteBarrier 1", "turn start", "")]
    [InlineData("Concentration 4", "turn start", "MagicPower 4")]
    [InlineData("Explosion 2", "turn start", "Explosion 1")]
    [InlineData("Charging 0", "turn start", "Charging 4")]
    [InlineData("Charging 3", "turn start", "")]
    [InlineData("Shaking 1", "turn start", "Shaking 1, Armor 5")]
    [InlineData("Shaking 1, Armor 1", "turn start", "Shaking 1, Armor 1")]
    [InlineData("Anger 3", "hurt", "Anger 3, MagicPower 3")]
    [InlineData("Anger 3, shield 9", "hurt", "Anger 3, shield 2")]
    [InlineData("BloodyShield 6, MagicResist 2", "hurt", "BloodyShield 6, MagicResist 3, shield 2")]
    [InlineData("Spear 2, Piercing 1", "hurt", "Spear 2")]
    [InlineData("Spear 2", "hurt", "Spear 2")]
    [InlineData("UnderGround 1, shield 0", "hurt", "Ground 1")]
    [InlineData("UnderGround 1, shield 9", "hurt", "UnderGround 1, shield 2")]
    [InlineData("Ground 2", "UnderGround 1", "UnderGround 1, shield 30")]
    [InlineData("Illumination 4", "Inattentive 6", "Inattentive 2")]
    [InlineData("Armor 2", "Poisoned 5", "Poisoned 3")]
    [InlineData("Poisoned 4", "Armor 6", "Armor 2")]
    [InlineData("ElectricShock 5", "ElectricShock 2", "ElectricShock 1, Stun 2")]
    [InlineData("ElectricShock 1", "ElectricShock 1", "ElectricShock 2")]
    public void Buffs_react_to_what_happens_to_their_holder(
        string before,
        string what,
        string after
    )
    {
        Draw("rbyg");
        Give(monster, before);
        switch (what)
        {
            case "turn start":
                TurnStart(monster);
                break;
            case "turn end":
                TurnEnd(monster);
                break;
            case "hurt":
                Do(Attack(player, 7, Direct, monster));
                break;
            default:
                Give(monster, what);
                break;
        }

        Assert.Equal(after, BuffsOf(monster));
    }

    [Theory]
    [InlineData("MasterOfRed 3", "MasterOfRed 0, MagicPower 1")]
    [InlineData("MasterOfRed 0", "MasterOfRed 2")]
    [InlineData("MasterOfBlue 4", "MasterOfBlue 4")]
    [InlineData("MasterOfYellow 0", "MasterOfYellow 0")]
    [InlineData("Stress 4", "Stress 0, Illumination 10")]
    [InlineData("DoubleRed 2", "DoubleRed 1")]
    public void Buffs_react_to_a_red_spell_that_costs_two_red_orbs(string before, string after)
    {
        Draw("rr");
        Give(player, before);

        Cast(0);

        Assert.Equal(after, BuffsOf(player));
    }

    [Theory]
    [InlineData("Electricity 1", "ElectricShock 1")]
    [InlineData("PoisonTeeth 1", "Poisoned 1")]
    [InlineData("Supernova 1", "Stardust 1")]
    [InlineData("Supernova 1, Stardust 1", "")]
    [InlineData("PoisonousRevenge 3", "")]
    public void Only_a_direct_hit_of_a_monster_applies_its_debuff(string buffs, string left)
    {
        Give(monster, buffs);

        Do(Attack(monster, 5, Direct, player));
        Assert.Equal(left, BuffsOf(player));

        player.ClearBuffs(false);
        Do(Attack(monster, 5, Passive, player));
        Assert.Equal("", BuffsOf(player));
    }

    [Fact]
    public void Stolen_orbs_return_when_the_thief_dies()
    {
        Draw("rry");
        Give(monster, "Greed 1");

        Do(Attack(monster, 5, Direct, player));
        Assert.Equal(2, Hand.Length);
        Do(Kill(player, monster));

        Assert.Equal(3, Hand.Length);
    }

    [Theory]
    [InlineData("MegaPhoenix 0, UltimateShield 1", 0, 1, 60, "MegaPhoenix 1")]
    [InlineData("MegaPhoenix 1, UltimateShield 1", 1, 2, 70, "UltimateShield 1, Charging 5")]
    [InlineData("Resurrection 1", 0, 1, 60, "Rock 3")]
    [InlineData("SnakesHouse 1, PoisonousRevenge 9", 0, 1, 60, "PoisonTeeth 1, PoisonousRevenge 1")]
    public void Revival_buffs_start_the_next_phase(
        string before,
        int from,
        int to,
        int health,
        string after
    )
    {
        monster.UpdatePhase(from);
        Give(monster, before);

        Do(Kill(player, monster));

        Assert.Equal((to, health, after), (monster.Phase, monster.Health, BuffsOf(monster)));
    }

    [Theory]
    [MemberData(nameof(MonstersWithPhases))]
    public void Every_phase_of_a_monster_can_begin(string name)
    {
        var entry = EnemyManager.GetMonster(name)!;
        var combat = Fight(
            new() { playerCombat = new(), Enemies = [new(entry) { Position = -1 }] }
        );
        var enemy = (CharacterEnemy)combat.EnemyCamp.Characters.First();
        foreach (var (buff, amount) in entry.PassiveBuffs)
            Do(SelfBuff(enemy, buff, amount));
        // An action without sub-actions changes nothing.
        var actions = entry
            .Phases.SelectMany(phase => phase.Actions)
            .Where(it => it.SubActions is not []);
        HashSet<int> begun = [0, .. actions.Select(action => action.ChangePhaseTo)];
        foreach (var _ in entry.Phases)
        {
            Do(Kill(combat.ThePlayer, enemy));
            begun.Add(enemy.Phase);
        }

        Assert.All(
            entry.Phases,
            it =>
                Assert.True(
                    begun.Contains(it.Phase),
                    $"No ChangePhaseTo or buff begins phase {it.Phase}"
                )
        );
    }

    public static TheoryData<string> MonstersWithPhases =>
        [
            .. EnemyManager.AllEnemies.Where(name =>
                EnemyManager.GetMonster(name)!.Phases.Length > 1
            ),
        ];

    /// <summary>Revived, the monster has its 60 health and the 10% that Bosses get.</summary>
    [Fact]
    public void A_revival_shows_how_the_maximum_health_changes()
    {
        var numbers = new Numbers();
        ICombatScreen.Current = numbers;
        Player.SetDifficulty(-1, -1);
        Carry("BigBoss_Lv1");
        monster.monster!.Monster!.Type = EEnemyType.Boss;
        monster.HealthMax = 90;
        Give(monster, "MegaPhoenix 0");

        Do(Kill(player, monster));

        Assert.Equal((66, "-30 +6"), (monster.HealthMax, string.Join(' ', numbers.OfMaxHealth)));
    }

    sealed class Numbers : NoScreen
    {
        public List<string> OfMaxHealth { get; } = [];

        public override void Float(Character at, EFloat style, int amount, string term)
        {
            if (term == "Common/#MaxHP")
                OfMaxHealth.Add($"{amount:+0;-0}");
        }
    }

    [Fact]
    public void A_monster_returns_to_its_first_phase_when_Rock_runs_out()
    {
        monster.UpdatePhase(1);
        Give(monster, "Rock 2");

        TurnEnd(monster);
        Assert.Equal(1, monster.Phase);
        TurnEnd(monster);
        Assert.Equal((0, ""), (monster.Phase, BuffsOf(monster)));
    }

    [Fact]
    public void Poisoned_deals_damage_and_decreases_and_Immune_blocks_the_damage()
    {
        Give(monster, "Poisoned 3");
        Give(player, "Poisoned 3, Immune 1");

        Window(TimeWindow.BeforeShieldLoss, monster, player);

        Assert.Equal((47, "Poisoned 2"), (monster.Health, BuffsOf(monster)));
        Assert.Equal((50, "Poisoned 2"), (player.Health, BuffsOf(player)));
    }

    [Fact]
    public void Reflect_reacts_only_to_direct_hits_and_decreases_from_the_second_round()
    {
        Give(player, "Reflect 4");
        CombatData.Instance!.roundCounter = 1;
        TurnStart(player);

        Do(Attack(monster, 5, Direct, player));
        Do(Attack(monster, 5, Passive, player));
        Assert.Equal((46, "Reflect 4"), (monster.Health, BuffsOf(player)));

        CombatData.Instance!.roundCounter = 2;
        TurnStart(player);
        Assert.Equal("Reflect 3", BuffsOf(player));
    }

    [Fact]
    public void Debuffs_heat_destroy_and_deny_the_players_cards()
    {
        Give(player, "Parasite 3");
        Window(TimeWindow.BeforeShieldLoss, player);
        Assert.Equal(("Parasite 0", 3), (BuffsOf(player), Book.Spells.Sum(card => card.Cooltime)));

        Book.ClearCooltime();
        player.ClearBuffs(false);
        Give(player, "Stardust 1, Stun 1, CuttlefishInk 2");
        Draw("rrrr");
        Cast(0);
        Assert.True(Book.Spells[0].Cooltime < 0);
        Cast(1);
        TurnStart(player);
        TurnEnd(player);

        Assert.Equal(3, Book.Denied.Count());
        Assert.Equal((3, "CuttlefishInk 2"), (Book.Spells[1].Cooltime, BuffsOf(player)));
    }

    [Fact]
    public void Mud_draws_no_random_number_before_its_action_runs()
    {
        Give(player, "Mud 3");
        var mud = player.GetBuffGO(EBuff.Mud)!.Info;

        int step = Player.Instance!.randomGenerator.Step;
        var action = mud.actionUnit!.onTimeActions![Moment.TurnStart](mud, player);
        Assert.Equal(step, Player.Instance.randomGenerator.Step);
        Do(action);

        Assert.InRange(Book.Denied.Count(), 1, 2);
    }

    [Fact]
    public void Monsters_merge_once_all_have_enough_Godfather()
    {
        EnemyManager.TryParseMonsters();
        var camp = Combat.Current!.EnemyCamp;
        var other = camp.Characters.Last();
        Give(monster, "Godfather 2");
        Give(other, "Godfather 1");
        TurnEnd(monster);
        Assert.Equal(2, camp.Characters.Count());

        Give(other, "Godfather 1");
        TurnEnd(monster);
        Assert.Equal(100, Assert.Single(camp.Characters).Health);
    }

    [Fact]
    public void The_catalogue_keeps_its_order_and_handles_missing_entries()
    {
        Assert.Equal(
            [0, 17, -1, -1],
            new[] { EBuff.AbsoluteBarrier, EBuff.Explosion, EBuff.MasterOfGreen, EBuff.END }.Select(
                BuffManager.GetBuffIdx
            )
        );
        Assert.DoesNotContain(EBuff.Gamble, BuffManager.AllBuffs);
        Assert.Equal(EBuff.NONE, BuffManager.GetInfo(EBuff.MasterOfGreen).self);
        Assert.Equal("Common/#NULL", BuffManager.GetLocalizedNameTerm(EBuff.MasterOfGreen));
    }

    [Theory]
    [InlineData("en")]
    [InlineData("ko")]
    public void Every_buff_in_use_has_texts_with_valid_placeholders(string language)
    {
        Terms.Language = language;
        foreach (var kind in BuffManager.AllBuffs)
        {
            var buff = BuffManager.GetInfo(kind);
            Wording.Check($"{kind}", buff.GetLocalizedDesc(), buff.funcs, buff.funcDic, buff.buffs);
            Assert.NotEqual("", buff.GetLocalizedName());
            if (language == "ko")
                Assert.True(buff.GetLocalizedUL() != "" && buff.GetLocalizedEG() != "", $"{kind}");
        }
    }

    [Fact]
    public void Every_buff_has_a_picture_of_its_own()
    {
        var rows = Directory
            .GetFiles(Assets.Path("pictures/buffs"))
            .SelectMany(file =>
                JsonDocument.Parse(File.ReadAllText(file)).RootElement.EnumerateObject()
            );

        Assert.All(BuffManager.infos, buff => Assert.NotNull(Textures.Find($"Buff/{buff.self}")));
        Assert.Distinct(rows.Select(row => $"{row.Value}"));
    }

    [Fact]
    public void An_enhanced_form_inherits_what_it_does_not_set()
    {
        var basis = new SBuff(EBuff.Hammock, isDebuff: true)
        {
            minValue = 0,
            funcs = [SBuff.Is(1)],
            funcDic = new() { ["Value"] = SBuff.Is(1), ["Rate"] = SBuff.Is(2) },
            actionUnit = new()
            {
                [Moment.TurnEnd] = (buff, _) => buff.Lose(1),
                onDrawAction = (buff, _, _) => buff.Gain(1),
            },
            plus = new()
            {
                funcDic = new() { ["Value"] = SBuff.Is(5) },
                actionUnit = new() { onDrawAction = (buff, _, _) => buff.Gain(2) },
            },
        };

        var plus = basis.plus!.CopyFrom(basis) with { owner = player };

        Assert.Equal((EBuff.HammockPlus, EBuff.Hammock), (plus.self, plus.reference));
        Assert.Equal((true, 0), (plus.isDebuff, plus.minValue));
        Assert.Equal((1, 5, 2), (plus.Func(0), plus.Func("Value"), plus.Func("Rate")));
        var hooks = plus.actionUnit!;
        Assert.Equal(2, hooks.onDrawAction!(plus, player, default).value);
        var loss = hooks.onTimeActions![Moment.TurnEnd](plus, player);
        Assert.Equal((int)EBuff.HammockPlus, loss.options[0]);
    }
}
