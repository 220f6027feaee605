using System.Text.Json;
using System.Text.Json.Nodes;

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
    [InlineData("""{"a":1}""", "[1]", """{"-":{"a":1},"+":[1]}""")]
    public void A_difference_follows_the_structure(string left, string right, string difference) =>
        Assert.Equal(
            difference,
            MorvellanCoreUtil
                .FindDiff(JsonNode.Parse(left), JsonNode.Parse(right))
                .ToJsonString(MorvellanJson.Options)
        );
}
