namespace Morvellan.Tests;

public sealed class MonsterCatalogueTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory().FullName;

    public void Dispose()
    {
        Directory.Delete(folder, recursive: true);
        EnemyManager.TryParseMonsters();
    }

    bool Load(params string[] files)
    {
        foreach (var (i, text) in files.Index())
            File.WriteAllText(Path.Combine(folder, $"{i}.json"), text);
        return EnemyManager.TryParseMonsters(folder);
    }

    [Fact]
    public void What_is_faulty_is_named_and_the_earlier_catalogue_stays()
    {
        const string good = """
            "Type":"Normal","Level":1,"Health":[9],"Phases":[{"Phase":0,"Actions":[{"ActionId":1}]}]
            """;
        using var log = new LogLines();

        bool isComplete = Load(
            $$"""
            {"Monsters":[
              {"MonsterKey":"Nono",{{good}}},
              {"MonsterKey":"Nono",{{good}}},
              {"MonsterKey":"Stranger",{{good}}},
              {"MonsterKey":"Ggot","PassiveBuffs":[{"Buff":"Armour"}],{{good}}},
              5,
              { {{good}} },
              {"MonsterKey":"Gasi","Type":"Elite","Level":1,"Phases":[
                {"Phase":0,"Actions":[
                  {"ActionId":1,"Conditions":["Shield"],"ChangePhaseTo":3},
                  {"ActionId":2,"ChangePhaseTo":0,
                    "SubActions":[{"SubActionType":"Summon","SummonMonsterKeys":["Ggot"]}]},
                  {"ActionId":1}]}]}
            ]}
            """,
            "not a catalogue",
            $$"""{"Monsters":[{"MonsterKey":"Dudu",{{good}}}]}"""
        );

        Assert.False(isComplete);
        Assert.Equal(EnemyDef.keys.Count, EnemyManager.AllEnemies.Count());
        Assert.Null(EnemyManager.GetMonster("Stranger"));
        Assert.Collection(
            log.Errors,
            line => Assert.Equal("Error from Monster('Nono'): There is another one!", line),
            line => Assert.Matches(@"Monster\('Ggot'\): .*PassiveBuffs\[0\]\.Buff", line),
            line => Assert.StartsWith("Error from Monster('Unknown')", line),
            line => Assert.Equal("Error from Monster('Unknown'): 'MonsterKey' is missing!", line),
            line => Assert.Equal("Error from Monster('Unknown'): It has no key!", line),
            line =>
                Assert.Equal(
                    "Error from MonsterAction ('ActionId: 1 - 0 Phase - Gasi'): "
                        + "This condition string is not a valid string "
                        + "(Shield:No operation is detected.)!",
                    line
                ),
            line =>
                Assert.Equal(
                    "Error from Monster(ActionId: 1 - '0' Phase - 'Gasi'): "
                        + "This action call invalid phase.",
                    line
                ),
            line =>
                Assert.Equal(
                    "Error from Monster(ActionId: 2 - '0' Phase - 'Gasi'): "
                        + "This action make shift to current phase.",
                    line
                ),
            line => Assert.Equal("Error from Monster('Gasi'): 'Health' is missing!", line),
            line => Assert.Contains("1.json cannot be read", line),
            line => Assert.Equal("Gasi summon an invalid monster (Ggot)!", line),
            line => Assert.Equal("Failed to load monsters", line)
        );
    }

    [Fact]
    public void The_monsters_of_the_game_can_fight_and_have_their_texts()
    {
        using var log = new LogLines();
        Assert.True(EnemyManager.TryParseMonsters());
        Assert.Equal(EnemyDef.keys.Count, EnemyManager.AllEnemies.Count());
        foreach (string key in EnemyManager.AllEnemies)
        {
            var monster = EnemyManager.GetMonster(key)!;
            Assert.Equal(0, monster.Phases[0].Phase);
            Assert.All(
                monster.Phases,
                phase => Assert.Contains(phase.Actions, action => action.Conditions.Length == 0)
            );
            foreach (string part in new[] { "Name", "Description" })
            foreach (string language in Terms.Languages)
                Assert.Contains($"Enemy/#Enemy_{key}_{part}", Terms.All(language));
        }
        Assert.Empty(log.Errors);
        Assert.Empty(log.At(LogLevel.Warning));
    }
}
