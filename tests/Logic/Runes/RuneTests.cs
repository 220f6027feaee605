/*
 * Checks what runes do in a fight and what the game says about them. Equip gives the current run a
 * single rune, and During plays a stretch of the fight's time windows, after which buffs, health
 * or orbs are read. The fight is in place before a test starts. The text tests compare wording
 * with the rune's parameters and with the result of a real cast.
 */
using System.Text.RegularExpressions;

namespace Morvellan.Tests;

public sealed class RuneTests : BuffFight
{
    static void Equip(string rune, int rank)
    {
        // Replaces whatever runes there were with one empty slot, so that the rune lands in slot 0
        // and acts alone.
        Player.Instance!.runes = [(RuneDef.KEY_EMPTY, 0)];
        Player.AddRune(rune, rank, 0);
    }

    /// <summary>
    /// In the second row the rank 4 applies to Bulletproof; Reflect and Anger are added options and
    /// act with rank 1.
    /// </summary>
    [Theory]
    [InlineData("Rune_Resist", 3, "Immune 6, BloodyShield 6")]
    [InlineData("Rune_Bulletproof|Rune_Reflect|Rune_Anger", 4, "ThickSkin 80, Reflect 3, Anger 1")]
    [InlineData("Rune_ArmorEveryCombat|Rune_HP", 0, "")]
    public void Runes_give_buffs_when_a_fight_starts(string rune, int rank, string buffs)
    {
        Equip(rune, rank);

        During(TimeWindow.CombatStart);

        Assert.Equal(buffs, BuffsOf(player));
    }

    [Theory]
    [InlineData("Rune_RandomAttackEveryCombat", 300, 36)]
    [InlineData("Rune_RandomAttackEveryCombat", 50, 12)]
    [InlineData("Rune_RandomAttackEveryTurn", 300, 4)]
    public void Rune_damage_scales_with_the_monsters_health(string rune, int healthMax, int damage)
    {
        Equip(rune, 2);
        var enemies = Combat.Current!.EnemyCamp.Characters;
        // Only the maximum changes. The monsters' health still adds up to 100, which is why the
        // assertion can subtract the damage from 100.
        foreach (var enemy in enemies)
            enemy.HealthMax = healthMax;

        // Reaches from the start of the fight past the first draw, so runes that act once a fight
        // and those that act every turn both get their moment.
        During(new(TimeWindow.CombatStart.From, TimeWindow.AfterDraw.To));

        Assert.Equal(100 - damage, enemies.Sum(enemy => enemy.Health));
    }

    [Theory]
    [InlineData(3, 0)]
    [InlineData(4, 2)]
    public void DrawTurnHalf_adds_grey_orbs_and_draws_in_even_rounds(int round, int drawn)
    {
        Equip("Rune_DrawTurnHalf", 2);
        // Set before any window is played, because the rune looks at the round when its window
        // comes.
        Combat.Current!.Data.roundCounter = round;

        During(new(TimeWindow.CombatStart.From, TimeWindow.BeforeFirstMove.To));

        Assert.Equal(drawn, Hand.Length);
        // Counts the orbs in all places, since a grey orb may already have been drawn into the
        // hand. Both rounds expect 2, so only the drawing depends on the round being even.
        Assert.Equal(2, SpellBookCharacter.GetElementCount(EElement.Grey, EElementCont.All));
    }

    [Theory]
    [InlineData("en")]
    [InlineData("ko")]
    public void Every_rune_has_a_picture_and_texts_with_valid_placeholders(string language)
    {
        // The rune's terms are looked up in the current language, so it is set before the first
        // lookup.
        Terms.Language = language;
        foreach (var rune in Rune.infos.Where(rune => rune.type != ERuneType.Etc))
        {
            Assert.NotNull(Textures.Find($"Rune/{rune.name}"));
            Assert.True(Terms.Has(rune.GetLocalizedNameTerm()), rune.name);
            Assert.True(Terms.Has(rune.GetLocalizedTypeTerm()), rune.name);
            string text = Terms.Find(rune.GetLocalizedDescTerm())!,
                group = Terms.Find(rune.GetLocalizedGroupTerm())!;
            // The placeholders in the description have to be among the parameters the rune
            // supplies, here taken at rank 4. The group text gets an empty list, so it may contain
            // none.
            Wording.Check(rune.name, text, rune.GetParameterDic(4).Keys);
            Wording.Check(rune.name, group, []);
        }
    }

    /// <summary>The rune adds 8%. Both monsters are about to attack.</summary>
    [Theory]
    [InlineData("AttackResponse", "", 11)]
    [InlineData("AttackResponse_Reinforced", "MagicResist 2", 16)]
    [InlineData("PurpleIllumination", "", 5)]
    [InlineData("InattentiveBuffD", "MagicPower 3", 118)]
    public void A_card_says_how_much_a_cast_gives_with_a_rune(string spell, string own, int given)
    {
        Equip("Rune_Light", 1);
        Give(player, own);
        foreach (var enemy in Combat.Current!.EnemyCamp.Characters.Cast<CharacterEnemy>())
        {
            enemy.InitMonster(EnemyManager.GetMonsterCombat("Nono"));
            enemy.SamplingActions();
            enemy.SamplingActions();
        }
        var card = Learn(spell);
        var label = new Node();
        TextParameters.On(label).SetSpell(card);
        // The text is made before the card is paid, because the cast changes the buffs from which
        // the promised amount is worked out.
        string text = Terms.Translate(card.Info.GetLocalizedDescTerm(), label);

        Pay(card);

        // Takes the digits that stand right before a closing bracket, where the card shows its
        // computed amount.
        Assert.Equal($"{given}", Regex.Match(Markup.Plain(text), @"(\d+)\)").Groups[1].Value);
        // Adding the player's Illumination and the monster's Inattentive lets one check serve
        // cards that give either buff.
        Assert.Equal(
            given,
            player.GetBuff(EBuff.Illumination, 0) + monster.GetBuff(EBuff.Inattentive, 0)
        );
    }
}
