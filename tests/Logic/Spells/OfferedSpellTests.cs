namespace Morvellan.Tests;

/// <summary>Cards that are offered between fights.</summary>
public sealed class OfferedSpellTests : RunTest
{
    public OfferedSpellTests()
        : base(new() { spells = [.. book.Select(SpellDef.GetKey)] }) { }

    /// <summary>They cost "by" and "bbyy".</summary>
    static readonly string[] book = ["EnergeShield", "WaterPowerDefenseB"];

    [Theory]
    [InlineData("IceBall", "Blue", 3)]
    [InlineData("EnergeShield", "Yellow", 3)]
    [InlineData("WaterPowerDefenseB", "Blue", 2)]
    public void An_offered_card_counts_what_the_book_holds(string name, string value, int count) =>
        Assert.Equal(count, new SSpellParams(SpellManager.GetInfo(name), null, null).Func(value));
}
