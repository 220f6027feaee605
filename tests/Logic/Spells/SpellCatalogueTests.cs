namespace Morvellan.Tests;

public class SpellCatalogueTests : RunTest
{
    readonly SpellBookCharacter book = new();
    readonly CharacterPlayer player;

    public SpellCatalogueTests()
        : base(new() { spells = [.. SpellManager.StartSpells.Select(SpellDef.GetKey)] })
    {
        player = new();
        player.Init(PlayerCombat.Init());
    }

    [Theory]
    [InlineData(typeof(RedSpells), ESpellType.Red)]
    [InlineData(typeof(BlueSpells), ESpellType.Blue)]
    [InlineData(typeof(YellowSpells), ESpellType.Yellow)]
    [InlineData(typeof(PurpleSpells), ESpellType.Passive)]
    public void A_spell_stands_in_the_file_of_its_colour_and_level(Type catalogue, ESpellType type)
    {
        foreach (var level in Enum.GetValues<ESpellLevel>())
            Assert.All(
                (SSpellInfo[])catalogue.GetField($"{level}")!.GetValue(null)!,
                spell => Assert.Equal((type, level), (spell.type, spell.SpellLevel))
            );
    }

    [Fact]
    public void Previewing_a_spell_changes_nothing()
    {
        var record = new SpellBookCombat();
        foreach (string name in SpellManager.AllSpells)
            record.AddSpell(name);
        book.Init(record);
        string before = State();
        foreach (var card in book.Spells)
        {
            Assert.True(SpellDef.Contains(card.Id), card.Id);
            Preview(new(card.Info, null, null));
            Preview(new(card.Info, player, card) { to = [player] });
        }
        Assert.Equal(before, State());

        string State() => MorvellanJson.Write(record) + MorvellanJson.Write(Player.Instance);
    }

    static void Preview(SSpellParams cast)
    {
        var info = cast.info;
        info.actionFunc!(cast).SetTooltipParameters(new Dictionary<string, string>(), true, 0);
        foreach (var number in (info.funcs ?? []).Concat((info.funcDic ?? []).Values))
            number(cast);
        info.conditionFunc?.Invoke(cast);
    }

    static IEnumerable<SSpellInfo> All => SpellManager.AllSpells.Select(SpellManager.GetInfo);

    [Theory]
    [InlineData("en")]
    [InlineData("ko")]
    public void Spells_and_snacks_have_texts_that_ask_only_for_what_they_know(string language)
    {
        var texts = Terms.All(language);
        Terms.Language = language;
        foreach (var spell in All.Where(spell => !spell.trait.HasFlag(ESpellTrait.Buff)))
        {
            var amounts = new Dictionary<string, string>();
            spell.actionFunc!(new(spell, player, null)).SetTooltipParameters(amounts, false, 0);
            Assert.All(
                spell.GetLocalizedNameTerm().Split('|'),
                term => Assert.Contains(term, texts)
            );
            Wording.Check(
                spell.name,
                Text(spell.GetLocalizedDescTerm()),
                spell.funcs,
                spell.funcDic,
                spell.buffs,
                [.. amounts.Keys, "Now", "FightNow"]
            );
            if (spell.conditionFunc != null)
                Assert.Contains($"SpellState/#NotAllowed_{spell.BaseName}", texts);
        }
        foreach (var snack in Snack.SnackInfos.Skip(1))
        {
            string text = Text(snack.GetLocalizedDescTerm());
            // The text is also shown where the Korean particles of its buffs are unavailable.
            Assert.DoesNotMatch(@"\{\[B\d(UL|EG)", text);
            if (!snack.IsUseSpell)
                Wording.Check($"{snack.Type}", text, snack.paramNumber, null, null);
            Text(snack.GetLocalizedNameTerm());
            Wording.Check<int>(
                $"{snack.Type}",
                Text(snack.GetLocalizedSummaryTerm()),
                null,
                null,
                null
            );
        }

        string Text(string term)
        {
            Assert.Contains(term, texts);
            return Terms.Find(term)!;
        }
    }

    /// <summary>
    /// A new price or cooldown stands on the card. Whatever else a reinforced form changes must be
    /// read in its text.
    /// </summary>
    [Theory]
    [InlineData("en")]
    [InlineData("ko")]
    public void A_reinforced_spell_differs_from_its_base_and_says_how(string language)
    {
        Terms.Language = language;
        List<string> faults = [];
        foreach (var spell in SpellManager.infos)
        {
            if (spell.reinforced is not { } changes || spell.dropType == EDropType.Deprecated)
                continue;
            var plain = SpellManager.GetInfo(spell.name);
            var better = SpellManager.GetInfo(changes.name);
            bool isSameEffect = plain.PassiveBuff is { } buff
                ? buff.plus is { funcs: null, funcDic: null, buffs: null, actionUnit: null }
                : (changes.funcs, changes.funcDic, changes.buffs) == default
                    && (changes.actionFunc, changes.actionUnit) == default;
            string[] before = Says(plain).Split('.'),
                after = Says(better).Split('.');
            bool losesDrawback = changes.actionFunc != null && after.Length < before.Length;
            if (
                isSameEffect
                    ? Card(plain) == Card(better)
                    : !losesDrawback && !after.Except(before).Any()
            )
                faults.Add($"{better.name}: {Card(better)}: {string.Join('.', after)}");
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));

        static string Card(SSpellInfo spell) =>
            string.Join(
                ' ',
                spell.elements!.Select(orb => orb.type + (orb.reinforced ? "+" : "")).Order()
            ) + $", cooldown {spell.cooltime}";
    }

    [Theory]
    [InlineData("en")]
    [InlineData("ko")]
    public void Outside_a_fight_no_card_gives_an_amount_of_0(string language)
    {
        Terms.Language = language;
        Player.Clear();
        Assert.All(All, spell => Assert.DoesNotMatch(@"\b0\b", Says(spell)));
    }

    static string Says(SSpellInfo spell)
    {
        var label = new Node();
        TextParameters.On(label).SetSpell(new(spell.name), forCombat: false);
        return Terms.Translate(spell.GetLocalizedDescTerm(), label);
    }

    [Fact]
    public void Every_spell_and_every_snack_has_a_picture_of_its_own()
    {
        Assert.Distinct(
            All.Where(spell => spell is { rank: 0, SnackId: ESnack.None })
                .Select(spell => Look(spell.PicturePath))
        );
        Assert.Distinct(Snack.SnackInfos.Skip(1).Select(snack => Look($"Snack/{snack.Type}")));

        static (string?, object) Look(string path)
        {
            var picture = Textures.Find(path);
            Assert.True(picture != null, path);
            return (picture.Icon, picture.Paper);
        }
    }

    [Theory]
    [InlineData("BloodyAttack", 0, 9, 21)]
    [InlineData("BloodyAttack", 0, 30, 33)]
    [InlineData("BloodyAttack_Reinforced", 0, 30, 50)]
    [InlineData("ShieldAmplification", 15, 0, 15)]
    [InlineData("ShieldAmplification_Reinforced", 15, 0, 30)]
    [InlineData("AbsoluteBarrier", 0, 43, 1, 18)]
    [InlineData("AtomicBomb", 0, 0, 44, 5)]
    [InlineData("RedIllumination", 0, 0, 11)]
    public void A_spell_counts_what_it_finds(string name, int shield, int lost, params int[] values)
    {
        player.Shield = shield;
        player.LoseHealth(lost);
        var action = SpellManager
            .GetInfo(name)
            .actionFunc!(new(SpellManager.GetInfo(name), player, null));
        SAction[] steps = action.children ?? [action];
        Assert.Equal(values, steps.Take(values.Length).Select(step => step.value));
    }

    [Fact]
    public void A_spell_looks_at_the_enemies_when_its_turn_comes()
    {
        var camp = new CombatStageEnemyCamp();
        var enemies = new[] { 1, 2, 2 }.Select(turns => Enter(camp, turns)).ToArray();
        player.Target = enemies[0];
        Assert.Equal(2, Cast("Prepare")[1].value);

        var heal = Cast("PredatoryAttack")[1];
        Assert.False(heal.IsValid());
        player.Target.Health = 0;
        Assert.True(heal.IsValid());

        SAction[] Cast(string name)
        {
            var card = new SpellCore(name);
            return card
                .Info.actionFunc!(new(card.Info, player, card) { to = [player.Target!] })
                .children!;
        }
    }

    /// <summary>
    /// Adds a monster that shields itself in its first turn and attacks in its second.
    /// </summary>
    static CharacterEnemy Enter(CombatStageEnemyCamp camp, int turns)
    {
        var enemy = new CharacterEnemy();
        enemy.InitMonster(EnemyManager.GetMonsterCombat("Nono"));
        camp.AddChar(enemy, -1);
        while (turns-- > 0)
            enemy.SamplingActions();
        return enemy;
    }

    [Fact]
    public void A_growing_flame_remembers_its_casts()
    {
        var card = new SpellCore("GrowingFlame_Reinforced");
        Assert.Equal([9, 15, 21], Enumerable.Range(0, 3).Select(_ => Cast()));

        int Cast()
        {
            var steps = card.Info.actionFunc!(new(card.Info, player, card)).children!;
            steps[1].customAction!(steps[1]);
            return steps[0].value;
        }
    }

    [Fact]
    public void Authored_spells_join_the_catalogue_and_faulty_ones_are_logged()
    {
        using var log = new LogLines();
        using var authored = new AuthoredSpells(
            """
            {"Key": 500, "Name": "Fireball", "DropType": "Etc", "Cost": "b", "Actions": []},
            {"Key": 1, "Name": "Thief", "Cost": "b", "Actions": []},
            {"Key": 501, "Name": "Free", "Actions": []},
            {"Key": 502, "Name": "Odd", "SpellType": "Green", "Cost": "b", "Actions": []},
            {"Key": 503, "Name": "Orphan", "Reference": "Free"},
            {"Key": 504, "Name": "Heir", "Reference": "Fireball"},
            "rubbish",
            {"Key": 511, "Name": "Ember+", "Reference": "Ember", "Amounts": {"Base": "5"}},
            {"Key": 510, "Name": "Ember", "Reinforce": "Ember+", "DropType": "Mid", "Cost": "rb",
             "CoolTime": 2, "Amounts": {"Base": "3", "Rate": "4"}, "Actions": [
              {"Type": "Shield", "Amount": "Base*Rate", "ExtraOptions": ["Direct"]},
              {"Type": "Heal", "Amount": "1", "Condition": "SpellValue:Uses>1"},
              {"Type": "AddSpellValue", "Amount": "1", "ExtraOptions": ["Uses"]}]}
            """
        );
        Assert.Equal(5, log.Errors.Count());
        Assert.Equal(ESpellType.Red, SpellManager.GetInfo("Fireball").type);
        Assert.False(
            SpellManager.TryGetInfo("Free", out _) || SpellManager.TryGetInfo("Orphan", out _)
        );
        // It is based on the entry that was passed over, because its name was taken.
        Assert.Equal([EElement.Blue], SpellManager.GetInfo("Heir").elements!.Select(it => it.type));

        var card = new SpellCore("Ember");
        Assert.Equal([12, 1], Cast());
        card.Id = "Ember+";
        card.SetValue("Uses", 2);
        Assert.Equal([20, 1, 1], Cast());
        Assert.Equal((2, "rb".Length), (card.Info.cooltime, card.Info.elements!.Length));
        Assert.True(SpellManager.PassFilter(card.Id, ESpellSelectFilter.OnlyMid));

        IEnumerable<int> Cast() =>
            card
                .Info.actionFunc!(new(card.Info, player, card))
                .children!.Select(step => step.type == SAction.EType.Custom ? 1 : step.value);
    }
}
