/*
 * Fixes what MorvellanJson.Options writes, reads and refuses, how FindDiff describes two JSON
 * trees, and what WarmUp builds. The nested types are the test data, with stored, computed and
 * privately set members. Unit and Purse define no equality, so their round trips are judged by
 * JSON text or by single members.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace Morvellan.Tests;

public class JsonTests
{
    enum Place
    {
        Removed,
        Drawn,
    }

    class Named
    {
        public string name = "";
    }

    class Unit : Named
    {
        public int id = 9;
        public Place place;
        public (int Kind, string From)[] buffs = [];
        public Dictionary<Place, float> prices = [];
        public int Health { get; set; } = 10;

        /// <summary>
        /// Left out of the JSON, as place already carries the value.
        /// </summary>
        [JsonIgnore]
        public int PlaceInt
        {
            get => (int)place;
            set => place = (Place)value;
        }
        public bool IsDrawn => place == Place.Drawn;
        int secret = 1;

        public int Secret() => secret++;
    }

    [Fact]
    public void What_holds_a_value_is_written_once_under_its_name()
    {
        var unit = new Unit
        {
            name = "등불",
            place = Place.Drawn,
            buffs = [(3, "a")],
            prices = { [Place.Drawn] = 1.5f },
        };
        var json = JsonSerializer.Serialize(unit, MorvellanJson.Options);
        // The order is part of the expectation: the inherited name comes first, then the property,
        // then the fields. Enum values are written as numbers but enum keys as names, and Korean
        // text is not escaped.
        Assert.Equal(
            """{"name":"등불","Health":10,"id":9,"place":1,"buffs":[{"Item1":3,"Item2":"a"}],"""
                + "\"prices\":{\"Drawn\":1.5}}",
            json
        );
        var back = JsonSerializer.Deserialize<Unit>(json, MorvellanJson.Options);
        Assert.Equal(json, JsonSerializer.Serialize(back, MorvellanJson.Options));
    }

    [Fact]
    public void Authored_data_names_its_values_and_leaves_out_the_rest()
    {
        // Reading is more lenient than writing: enum values may be names, enum keys numbers and
        // numbers strings, and unknown members are skipped. The absent id keeps its initial 9.
        var unit = Read("""{"place":"Drawn","Health":"7","unknown":[1],"prices":{"1":"2.5"}}""");
        Assert.Equal(
            (Place.Drawn, 7, 9, 2.5f),
            (unit.place, unit.Health, unit.id, unit.prices[Place.Drawn])
        );
        var error = Assert.Throws<JsonException>(() => Read("""{"place":"Drwan"}"""));
        Assert.Contains("$.place", error.Message);
    }

    static Unit Read(string json) => JsonSerializer.Deserialize<Unit>(json, MorvellanJson.Options)!;

    [Fact]
    public void Pairs_and_other_types_without_fields_are_written_whole()
    {
        var pairs = new StringIntDic { ["a"] = 1 }.ToList();
        var json = JsonSerializer.Serialize(pairs, MorvellanJson.Options);
        Assert.Equal("""[{"Key":"a","Value":1}]""", json);
        Assert.Equal(
            pairs,
            JsonSerializer.Deserialize(json, pairs.GetType(), MorvellanJson.Options)
        );
    }

    /// <summary>
    /// Under a path, "-" holds the left value and "+" the right one. Arrays are compared by index:
    /// [1,2,3] against [1,5] differs at 1 and lacks a partner for 3 at index 2. An added null still
    /// gets its "+", and an array that became empty is shown whole. For objects, removed names come
    /// first, then added, then changed ones.
    /// </summary>
    [Theory]
    [InlineData("""{"a":1}""", """{"a":1}""", "{}")]
    [InlineData(
        """{"a":1,"b":2}""",
        """{"b":3,"c":4}""",
        """{"a":{"-":1},"c":{"+":4},"b":{"-":2,"+":3}}"""
    )]
    [InlineData("[1,2,3]", "[1,5]", """{"1":{"-":2,"+":5},"2":{"-":3}}""")]
    [InlineData("[1]", "[1,null]", """{"1":{"+":null}}""")]
    [InlineData("""{"a":{"b":[1]}}""", """{"a":{"b":[]}}""", """{"a":{"b":{"-":[1],"+":[]}}}""")]
    [InlineData("[1]", """{"a":1}""", """{"-":[1],"+":{"a":1}}""")]
    [InlineData("""{"a":1}""", "[1]", """{"a":{"-":1}}""")]
    public void A_difference_follows_the_structure(string left, string right, string difference) =>
        Assert.Equal(
            difference,
            MorvellanCoreUtil
                .FindDiff(JsonNode.Parse(left), JsonNode.Parse(right))
                .ToJsonString(MorvellanJson.Options)
        );

    class Purse
    {
        public readonly List<int> coins = [];
        int stored;

        public int Keys { get; private set; }
        public List<int> Pets { get; } = [];

        [JsonInclude]
        public int Gold
        {
            get => stored;
            private set => stored = value;
        }

        public void Earn() => (Keys, Gold) = (3, 4);
    }

    [Fact]
    public void Members_without_a_public_setter_are_read_back()
    {
        var purse = new Purse { coins = { 1 }, Pets = { 2 } };
        purse.Earn();

        string json = JsonSerializer.Serialize(purse, MorvellanJson.Options);
        var read = JsonSerializer.Deserialize<Purse>(json, MorvellanJson.Options)!;

        // The four values differ and stand for four kinds of member: a readonly field, a get-only
        // list, a private setter, and an included property over a private field. A lost list would
        // shorten the result, and a lost number would show as 0.
        Assert.Equal([1, 2, 3, 4], [.. read.coins, .. read.Pets, read.Keys, read.Gold]);
    }

    class Settable
    {
        int stored;

        public int Gold
        {
            get => stored;
            set => stored = value;
        }
    }

    class GetOnly
    {
        int m_gold;

        public int Gold => m_gold;

        public void Earn() => m_gold++;
    }

    class IncludedGetOnly
    {
        int stored;

        [JsonInclude]
        public int Gold => stored;

        public void Earn() => stored++;
    }

    [Theory]
    [InlineData(typeof(Settable))]
    [InlineData(typeof(GetOnly))]
    [InlineData(typeof(IncludedGetOnly))]
    public void A_property_that_would_be_lost_is_refused_by_name(Type type)
    {
        // The instances are fresh and Gold is 0, so the refusal rests on the shape of the type,
        // not on its value. The static type is object, which makes the serializer go by the
        // runtime type.
        var error = Assert.Throws<InvalidOperationException>(() =>
            JsonSerializer.Serialize(Activator.CreateInstance(type), MorvellanJson.Options)
        );
        Assert.Contains($"{type.Name}.Gold", error.Message);
    }

    sealed class Branch
    {
        public List<Branch> branches = [];
        public Dictionary<Place, (int, string)[]> leaves = [];

        /// <summary>
        /// Fails the test if WarmUp runs it. Bypassing the constructor also bypasses the field
        /// initializers, so the collections start as null and WarmUp has to create them.
        /// </summary>
        Branch() => throw new InvalidOperationException();
    }

    /// <summary>
    /// Each collection gets one element, so the code for element types is reached too. A Branch
    /// inside a Branch is left null, which ends the nesting, while the tuple gets 0 and an empty
    /// string.
    /// </summary>
    [Fact]
    public void The_warm_up_fills_every_collection_without_a_constructor_or_endless_nesting() =>
        Assert.Equal(
            """{"branches":[null],"leaves":{"Removed":[{"Item1":0,"Item2":""}]}}""",
            MorvellanJson.WarmUp<Branch>()
        );
}
