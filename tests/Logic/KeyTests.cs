using System.Collections;
using System.Security.Cryptography;
using static MorvellanLogic.EDropType;

namespace Morvellan.Tests;

public sealed class KeyTests
{
    /// <summary>
    /// Saves and accounts hold these by number. The checksum covers the names up to the given number, so
    /// a new entry at the end of its list needs nothing here.
    /// </summary>
    [Theory]
    [InlineData(typeof(SpellDef), 426, "AB368AB7")]
    [InlineData(typeof(RelicDef), 240, "E69DBD1F")]
    [InlineData(typeof(EnemyDef), 41, "25B914D9")]
    [InlineData(typeof(RuneDef), 61, "859271E2")]
    [InlineData(typeof(DifficultyDef), 175, "A35B7BCA")]
    [InlineData(typeof(ScoreDef), 74, "5445309D")]
    [InlineData(typeof(EBuff), 225, "3B2C4212")]
    [InlineData(typeof(ESnack), 40, "61DB1865")]
    [InlineData(typeof(EPet), 13, "58FFDD25")]
    [InlineData(typeof(EAchievement), 87, "4761B992")]
    [InlineData(typeof(QuestType), 48, "3733C405")]
    [InlineData(typeof(EMapTile), 10, "5CD68677")]
    [InlineData(typeof(EMapEvent), 10, "096EA7F6")]
    public void Every_entry_keeps_its_number(Type list, int last, string checksum)
    {
        var names = list.IsEnum
            ? Enum.GetValues(list).Cast<object>().ToDictionary(value => value, value => (int)value)
            : (IDictionary)list.GetField("keys")!.GetValue(null)!;
        var lines =
            from object name in names.Keys
            let number = (int)names[name]!
            where number <= last
            orderby number
            select $"{number} {name}\n";
        string actual = Convert.ToHexString(
            SHA256.HashData(System.Text.Encoding.UTF8.GetBytes(string.Concat(lines)))
        )[..8];

        Assert.True(
            actual == checksum,
            $"""
            An entry of {list.Name} has another number than before, so saves would hold something else.
            Put a new entry at the end of its list, and keep those that are no longer used.
            If you have only renamed one, the checksum is now {actual}.
            """
        );
    }

    [Fact]
    public void An_unknown_name_has_no_number_and_a_free_number_no_name()
    {
        Assert.Equal((9999, "None"), (RelicDef.GetKey("potato"), RelicDef.GetKey(105)));
        Assert.Equal((9999, "None"), (EnemyDef.GetKey("nono"), EnemyDef.GetKey(9999)));
    }

    [Fact]
    public void Every_relic_has_a_number() =>
        Assert.All(Relic.infos, relic => Assert.True(RelicDef.Contains(relic.name)));

    /// <summary>
    /// Without hooks, and without a rule elsewhere that asks for its id, an entry does nothing.
    /// </summary>
    [Fact]
    public void Every_relic_and_rune_has_a_rule()
    {
        var relics = Relic.infos.FindAll(it =>
            it is { actionUnit: null, dropType: not Deprecated }
        );
        var runes = Rune.infos.FindAll(it =>
            it is { onTimeActions: null, onSpellAction: null, type: not ERuneType.Etc }
        );

        Assert.Empty(relics.Select(relic => relic.name).Except(Constants(typeof(RelicId))));
        Assert.Empty(runes.Select(rune => rune.name).Except(Constants(typeof(RuneId))));
    }

    [Fact]
    public void Every_id_that_a_rule_asks_for_is_in_its_catalogue()
    {
        Assert.Empty(Constants(typeof(RelicId)).Except(Relic.infos.Select(it => it.name)));
        Assert.Empty(Constants(typeof(RuneId)).Except(Rune.infos.Select(it => it.name)));
        Assert.All(
            Constants(typeof(SpellId)),
            id => Assert.True(SpellManager.TryGetInfo(id, out _), id)
        );
    }

    static IEnumerable<string> Constants(Type ids) =>
        ids.GetFields().Select(field => (string)field.GetRawConstantValue()!);

    [Fact]
    public void A_misspelt_id_is_an_error()
    {
        using var log = new LogLines();
        Player.Instance = new PlayerJourney();
        Player.AddRelic("Potato", -1);

        Assert.False(Player.HasRelic("potato"));
        Assert.Equal(0, Player.GetRuneValue("Rune_Hp"));

        Assert.Equal(
            ["There is no relic \"potato\".", "There is no rune \"Rune_Hp\"."],
            log.Errors
        );
    }

    [Theory]
    [InlineData("Rune_Attack|Rune_Draw", 105, "Rune_Attack|Rune_Draw", 1)]
    [InlineData(
        "Rune_Reflect|Rune_Golden|Rune_None",
        615600,
        "Rune_Reflect|Rune_Golden|Rune_None",
        1
    )]
    [InlineData("Rune_Attack|Rune_None|Rune_Draw", 10005, "Rune_Attack|Rune_Draw", 1)]
    [InlineData("Rune_None", 0, "Rune_None|Rune_None|Rune_None|Rune_None", 0)]
    [InlineData("Rune_Ether", 52, "Rune_Ether", 0)]
    [InlineData("", 99, "Rune_Unknown", 0)]
    [InlineData("Rune_Attack|Rune_Nothing", 99, "Rune_Unknown", 0)]
    [InlineData("Rune_Draw|Rune_HP|Rune_HP|Rune_HP|Rune_HP", 99, "Rune_Unknown", 0)]
    [MayLog("Rune_Nothing")]
    public void Runes_fold_into_a_number(string id, int key, string unfolded, int fusionLevel)
    {
        Assert.Equal(key, RuneDef.GetKey(id));
        Assert.Equal(unfolded, RuneDef.GetId(key));
        Assert.Equal(fusionLevel, RuneDef.GetFusionCount(key));
    }

    [Fact]
    public void A_broken_rune_names_its_broken_option()
    {
        using var log = new LogLines();

        RuneDef.GetKey("Rune_Nothing");
        RuneDef.GetKey("Rune_Attack|Rune_Nothing");

        Assert.Equal(["Invalid Rune Option Key!!! : Rune_Nothing, Index_1"], log.Errors);
    }

    [Fact]
    public void Only_real_runes_are_valid()
    {
        Assert.All(RuneDef.AllIds, id => Assert.True(RuneManager.IsValidId(id)));
        Assert.True(RuneManager.IsValidId("Rune_Attack|Rune_None"));
        Assert.All(
            ["xyz", "Rune_None", "Rune_Unknown"],
            id => Assert.False(RuneManager.IsValidId(id))
        );
        Assert.False(RuneManager.TryGetInfo("Rune_Attack|Rune_Unknown", out _));
    }

    [Theory]
    [InlineData("Rune_Attack", 0, 2)]
    [InlineData("Rune_Attack", 4, 1250)]
    [InlineData("Rune_Attack|Rune_Draw|Rune_HP", 2, 200)]
    public void Runes_come_apart_into_pieces(string id, int rank, int pieces) =>
        Assert.Equal(pieces, RuneManager.GetPieceByDecompose(id, rank));
}
