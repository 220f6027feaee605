namespace Morvellan.Tests;

public class SpellEquationTests
{
    [Theory]
    [InlineData("2*3+4", 10)]
    [InlineData("10-2-3", 5)]
    [InlineData("5-2+1", 4)]
    [InlineData("5--2", 3)]
    [InlineData("8/2*2", 2)]
    [InlineData("-7/2", -3)]
    [InlineData("5/0", int.MinValue)]
    [InlineData("0/0", 0)]
    [InlineData("Own*2>13", 1)]
    [InlineData("Own>=7&&Own<=7", 1)]
    [InlineData("3>2>1", 0)]
    [InlineData("True||False&&False", 0)]
    [InlineData("&&", 0)]
    [InlineData("Buff:Armor", (int)EBuff.Armor)]
    [InlineData("SpellValue:Additional+Health", 0)]
    public void An_equation_is_split_at_its_lowest_precedence_operator_first(
        string equation,
        int value
    )
    {
        using var log = new LogLines();
        var extras = new[] { ("Own", 3), ("Own", 7) };
        Assert.Equal(value, new SpellEquation { Equation = equation }.GetValue(extras));
        Assert.Equal(value != 0, new SpellEquation { Equation = equation }.GetResult(extras));
        Assert.Empty(log.Errors);
    }

    [Fact]
    public void An_unknown_name_counts_as_zero_and_is_logged()
    {
        using var log = new LogLines();
        Assert.Equal(2, new SpellEquation { Equation = "health+2" }.GetValue([]));
        Assert.Equal(["Undefined Value! ( health )"], log.Errors);
    }
}
