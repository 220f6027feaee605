namespace Morvellan.Tests;

/// <summary>A short stretch of "./bench monkey".</summary>
public sealed class MonkeyTests
{
    /// <summary>Each seed plays another kind of account.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [MayLog("Unavailable", "Internal", "NotFound", "InvalidArgument")]
    public void Random_input_finds_no_fault(int seed) => new Monkey(seed).Play(inputs: 250);
}
