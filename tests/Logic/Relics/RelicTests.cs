using System.Text.Json;
using static MorvellanLogic.EDamageType;
using static MorvellanLogic.EElementCont;
using static MorvellanLogic.SAction;

namespace Morvellan.Tests;

/// <summary>
/// The player holds relics, written as "Potato, MagicBomb 2", the number being what they have
/// counted.
/// </summary>
public sealed partial class RelicTests : BuffFight
{
    /// <summary>there are orbs to draw, and monsters that outlive a fight</summary>
    public RelicTests()
    {
        Do(ElementAdd(player, EElement.Grey, 9, false, Unused));
        Stage.tileType = EMapTile.FOREST;
    }

    static StageRuntime Stage => CombatData.CurrentStage!;

    static void Hold(string relics)
    {
        foreach (string[] relic in relics.Split(", ").Select(relic => relic.Split(' ')))
            Player.AddRelic(relic[0], relic.Length > 1 ? int.Parse(relic[1]) : -1);
    }

    [Theory]
    [InlineData("Potato, DolorousStatue", "Regeneration 3, Anger 2, MagicPower 4", 50)]
    [InlineData("BubbleGum, Telescope", "", 50)]
    [InlineData("GoldRelicC", "MagicPower 2, MagicResist 2", 50)]
    [InlineData("WaterPowerRelicB 3, ShieldIgnoreRelicE", "MagicPower 3, MagicResist 3", 50)]
    [InlineData("ShieldIgnoreRelicE 4, BasicStatsPower 0", "Piercing 4", 50)]
    [InlineData("EmergencyPotion, Medication", "", 50)]
    [InlineData(
        "RisingJacket, RainbowStone",
        "Armor 3, Retain 2, MagicPower 1, MagicResist 1, Regeneration 2, shield 15",
        50
    )]
    [InlineData("PurpleStoneStatue, HerbalPowder, petPurling", "Illumination 3", 54)]
    public void A_fight_begins(string relics, string buffs, int health)
    {
        PlayerJourney.Gold = 250;
        Hold(relics);

        During(0, 3);

        Assert.Equal((buffs, health), (Told(player), player.Health));
    }

    [Theory]
    [InlineData("RedEyesMask, BlueMouthMask", 25, "", "MagicPower 3, MagicResist 3")]
    [InlineData("RedEyesMask", 26, "", "")]
    [InlineData("SmileBadge", 50, "Regeneration 2", "Regeneration 2, Illumination 4")]
    [InlineData("SmileBadge", 50, "", "")]
    [InlineData("IceThronRelicB", 50, "Reflect 2, Retain 1", "Reflect 2")]
    [InlineData("ConchShell", 50, "Reflect 2, Retain 1", "Reflect 1, Retain 1")]
    public void A_turn_begins(string relics, int health, string before, string after)
    {
        Hold(relics);
        player.Health = health;
        if (before != "")
            Give(player, before);

        During(3.4f, 5);

        Assert.Equal(after, Told(player));
    }

    [Theory]
    [InlineData("GoldenBell", 50, "Illumination 3", "Illumination 6", 50)]
    [InlineData("GoldenBell", 50, "", "", 50)]
    [InlineData("LeatherGloves", 99, "", "", 99)]
    [InlineData("LeatherGloves", 100, "", "MagicPower 2, MagicResist 2", 100)]
    [InlineData(
        "GlassGloves",
        50,
        "",
        "MagicPower 3, MagicResist 3, LightSource 2, Illumination 3",
        50
    )]
    [InlineData("MagicTape, CookiePouch", 19, "", "", 25)]
    [InlineData("MagicTape", 20, "", "", 20)]
    [InlineData("WaterWheel", 50, "Armor 5", "Armor 3, shield 9", 50)]
    [InlineData("WaterWheel, PullUpBand, PhotonCapture 0", 50, "", "", 50)]
    [InlineData("PhotonCapture 2", 50, "", "Illumination 2", 50)]
    [InlineData(
        "IceArmorRelicA, IceArmorRelicD",
        50,
        "Armor 4, MagicResist 1",
        "Armor 4, MagicResist 1, shield 10",
        50
    )]
    public void A_turn_ends(string relics, int health, string before, string after, int left)
    {
        Hold(relics);
        player.Health = health;
        if (before != "")
            Give(player, before);

        During(5, 7);

        Assert.Equal((after, left), (Told(player), player.Health));
    }

    [Theory]
    [InlineData("BluePinwheel", "Shield, Shield, Shield, Fireball", 3, 0)]
    [InlineData("BluePinwheel", "Shield, Shield, Fireball, Shield, Shield", 0, 1)]
    [InlineData(
        "BluePinwheel, YellowPinwheel, ElementExtractor",
        "Shield, Shield, Shield, Shield",
        0,
        2
    )]
    [InlineData("PurpleEarring", "Hammock, Shield", 1, 1)]
    [InlineData("Lever", "Shield, Fireball, Shield", 2, 0)]
    [InlineData("SkeletonDoll", "PainfulAttack, Fireball", 1, 1)]
    public void Casts_are_counted(string relics, string spells, int counted, int drawn)
    {
        Hold(relics);

        foreach (string spell in spells.Split(", "))
            Cast(spell);

        Assert.Equal((counted, drawn), (Relic.Held()[0].value, Hand.Length));
    }

    [Theory]
    [InlineData("PurpleLeaf, PurpleArmor", "Hammock", "MagicPower 1, Armor 2")]
    [InlineData("PurpleLeaf, PurpleShield", "Shield", "shield 5")]
    [InlineData("FirePowerRelicA", "MagicSpear", "")]
    [InlineData("FirePowerRelicA", "MultipleAttack", "MagicPower 1")]
    [InlineData("IceArmorRelicB, IceArmorRelicC", "Fireball", "Armor 1, shield 1")]
    [InlineData("IceThronRelicE, IceArmorRelicB", "Shield", "Reflect 1, Armor 1, shield 6")]
    [InlineData("GlowingButterfly, petPunya", "Shield", "shield 5")]
    [InlineData("petPunya, PhotonCapture", "Hammock", "Illumination 2")]
    public void Spells_are_answered(string relics, string spell, string buffs)
    {
        Hold(relics);

        Cast(spell);

        Assert.Equal(buffs, Told(player).Replace("Hammock 8, ", ""));
    }

    [Theory]
    // a red hit of 7, of 18 in three parts, and one that is no spell's
    [InlineData("IgniteRelicA, ScaldRelicC", "Fireball", "")]
    [InlineData("IgniteRelicA, ScaldRelicC", "BigFireball", "Poisoned 1")]
    [InlineData("IgniteRelicA, ScaldRelicC", "MultipleAttack", "Wounded 3")]
    [InlineData("ScaldRelicB", "IgniteAttackA", "Poisoned 4, Wounded 1")]
    public void Hits_leave_something_behind(string relics, string spell, string left)
    {
        Hold(relics);

        Cast(spell);

        Assert.Equal(left, Told(monster));
    }

    [Fact]
    public void Lost_shield_strikes_back_before_the_next_draw()
    {
        Hold("IceArmor");
        foreach (int hit in (int[])[7, 4])
        {
            player.Shield = hit;
            Do(Attack(monster, hit, Direct, player));
        }
        Assert.Equal(6, Player.GetRelicValue("IceArmor"));

        During(3.4f, 3.5f);

        Assert.Equal(94, Stage.Enemies.Sum(enemy => enemy.Health));
        Assert.Equal(0, Player.GetRelicValue("IceArmor"));
    }

    [Theory]
    [InlineData(3, 25)]
    [InlineData(8, 6)]
    public void Soup_spills_with_every_wound(int hits, int health)
    {
        Hold("MedicinalHerb 1");
        player.Health = 24 + (hits == 8 ? -10 : 0);
        During(0, 3);

        for (int i = 0; i < hits; i++)
            Do(Attack(monster, 1, Direct, player));
        During(7, 7.1f);

        Assert.Equal(health, player.Health);
    }

    [Theory]
    [InlineData(100, 9, 41, 100)]
    [InlineData(100, 25, 27, 98)]
    [InlineData(1, 25, 26, 99)]
    [InlineData(100, 50, 0, 100)]
    public void Gold_pays_for_wounds_that_do_not_kill(int gold, int damage, int health, int paid)
    {
        Hold("GoldenChain");
        PlayerJourney.Gold = gold;

        Do(Attack(monster, damage, Direct, player));

        Assert.Equal((health, gold == 1 ? 0 : paid), (player.Health, PlayerJourney.Gold));
    }

    [Fact]
    public void A_patched_heart_beats_twice_more()
    {
        Hold("BerserkerRelicC");
        foreach (int left in (int[])[1, 0])
        {
            Do(Attack(monster, 999, Direct, player));
            Assert.Equal((20, "AbsoluteBarrier 1"), (player.Health, Told(player)));
            Assert.Equal(left, Player.GetRelicValue("BerserkerRelicC"));
            player.ClearBuffs(false);
        }

        Do(Attack(monster, 999, Direct, player));

        Assert.True(player.IsDead);
    }

    [Fact]
    public void Coins_pay_for_those_whom_they_hit()
    {
        Hold("MoneyGun 1");
        PlayerJourney.Gold = 95;
        foreach (var enemy in Combat.Current!.EnemyCamp.Characters)
            enemy.Health = 9;

        Do(Kill(player, monster));
        Assert.Equal(95, PlayerJourney.Gold);
        During(6, 7);

        Assert.Empty(Combat.Current.EnemyCamp.Characters);
        Assert.Equal((105, 0), (PlayerJourney.Gold, Player.GetRelicValue("MoneyGun")));
    }

    [Fact]
    public void Only_so_many_kills_of_a_fight_are_notched()
    {
        Hold("ShieldIgnoreRelicE 5, IgniteRelicC");
        Player.SetFlag("ShieldIgnoreRelicE", 2);
        Give(monster, "Poisoned 9");
        var other = Combat.Current!.EnemyCamp.Characters[1];

        Do(Attack(player, 999, Pierce | Poison, monster));
        Do(Attack(player, 999, Pierce, other));

        Assert.Equal((6, 55), (Player.GetRelicValue("ShieldIgnoreRelicE"), player.Health));
    }

    [Fact]
    public void Cooled_spells_give_light_and_orbs_and_sparks()
    {
        Hold("CoolTimeRelicB, CoolTimeRelicC 1, CoolTimeRelicD");
        var cards = Book.Spells;
        (cards[0].Cooltime, cards[1].Cooltime, cards[2].Cooltime) = (1, 2, 5);

        Do(Cooling(player, ESpellSelectType.SPECIFIC, 0, 2, 1, cards).SetCaster(player));

        Assert.Equal(("Illumination 5", 1), (Told(player), Hand.Length));
        Assert.Equal(1, Player.GetRelicValue("CoolTimeRelicC"));
        Assert.Equal(100 - 2 * 6, Stage.Enemies.Sum(enemy => enemy.Health));
    }

    [Fact]
    public void Stubborn_spells_come_back_every_turn()
    {
        Hold("ExtinctionRelicC, ExtinctionRelicB");
        During(4, 4.01f);
        During(4, 4.01f);
        string[] names = ["ExtinctionAttackB", "ExtinctionBuffA", "ExtinctionDefenseA"];
        var stubborn = Book.Spells.Where(card => card.Id.StartsWith("Extinction")).ToArray();
        Assert.Equal(names, stubborn.Select(card => card.Id).Order());

        Do(SpellDestroy(player, ESpellSelectType.SPECIFIC, 0, 1, stubborn));
        Assert.Equal(53, player.Health);
        During(4, 4.01f);

        Assert.All(stubborn, card => Assert.Equal(0, card.Cooltime));
    }

    [Fact]
    public void A_pocket_opens_and_its_spells_are_answered()
    {
        Hold("LargeWaistPocket, PurpleLeaf, ShootingStar");
        foreach (string spell in (string[])["Hammock", "TeddyKeyring", "Shield"])
            Book.AddSpell(spell, Used);

        During(0, 3);

        Assert.Equal(2, player.GetBuff(EBuff.MagicPower, 0));
        Assert.Equal(2, Book.Used.Count(orb => orb == SElement.Rainbow));
    }

    [Theory]
    [InlineData(EMapTile.FOREST, 2, 0)]
    [InlineData(EMapTile.FIELD, 3, 100)]
    public void A_bomb_goes_off_among_trees(EMapTile tile, int left, int health)
    {
        Hold("MagicBomb");
        Stage.tileType = tile;

        During(0, 3);

        Assert.Equal(left, Player.GetRelicValue("MagicBomb"));
        Assert.Equal(health, Stage.Enemies.Sum(enemy => enemy.Health));
    }

    [Fact]
    public void Asking_a_relic_changes_nothing()
    {
        var card = Book.Spells[0];
        var cast = new SSpellParams(card.Info, player, card);
        var hit = Attack(player, 99, Direct | Pierce | Poison, monster)
            .SetRepeatCount(2)
            .SetCaster(card);
        var amount = new SActionAmount(99) { damageType = Direct | Pierce | Poison };
        Give(player, "Reflect 3, Illumination 3, Regeneration 3, SideEffect 1");
        foreach (var info in Relic.infos)
            Player.AddRelic(info.name, 2);
        string before = State();

        foreach (var relic in Relic.Held())
        {
            var (row, hooks) = (relic.Info, relic.Info.actionUnit);
            foreach (var (_, hook) in hooks?.onTimeActions ?? [])
                hook(row, player);
            hooks?.onSpellAction?.Invoke(row, player, cast);
            hooks?.onUseSpellAction?.Invoke(row, player, cast);
            hooks?.onDrawAction?.Invoke(row, player, SElement.Rainbow);
            hooks?.onDrawAction?.Invoke(row, player, SElement.purple);
            hooks?.onDropAction?.Invoke(row, player, new([SElement.red], false));
            foreach (var target in (Character[])[player, monster])
            {
                hooks?.onAfterAttackAction?.Invoke(row, player, new(hit, target, 40, 9, Direct));
                hooks?.onAfterShieldAction?.Invoke(row, player, new(hit, target, 9));
                foreach (var buff in row.buffs ?? [])
                    hooks?.onAfterBuffAction?.Invoke(row, player, new(hit, target, buff, 2));
            }
            hooks?.onAfterCooling?.Invoke(
                row,
                player,
                new(hit, new Dictionary<SpellCore, int> { [card] = 2 })
            );
            hooks?.onAfterDestroied?.Invoke(row, player, new(hit, [card]));
            hooks?.onDeathDoor?.Invoke(row, player, new(hit, amount));
            hooks?.onKilled?.Invoke(row, player, new(monster, hit, amount));
            Assert.NotNull(row.Description);
            Assert.True(before == State(), relic.id);
        }

        static string State() =>
            JsonSerializer.Serialize((PlayerJourney)Player.Instance!, MorvellanJson.Options)
            + JsonSerializer.Serialize(CombatData.Instance, MorvellanJson.Options);
    }

    [Theory]
    [InlineData("en")]
    [InlineData("ko")]
    public void Every_relic_has_a_picture_and_texts_that_ask_only_for_what_it_knows(string language)
    {
        Terms.Language = language;
        foreach (var relic in Relic.infos)
        {
            Assert.True(relic.Title != "" && relic.Description != "", relic.name);
            string text = Terms.Find(relic.GetLocalizedDescTerm())!;
            Wording.Check(relic.name, text, relic.funcs, relic.funcDic, relic.buffs);
            Assert.True(
                Textures.Find($"Relic/{relic.name}") != null,
                $"{relic.name} has no picture"
            );
        }
    }
}
