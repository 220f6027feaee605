/*
 * Checks by rounded positions that ElementContainer gives orbs separate places and hands a freed
 * place to a newcomer.
 */
namespace Morvellan.Tests;

public sealed class ElementContainerTests
{
    [Fact]
    public void Orbs_are_spread_and_take_the_places_of_those_that_left()
    {
        SElement red = new(EElement.Red),
            blue = new(EElement.Blue),
            grey = new(EElement.Grey);
        var heap = new ElementContainer { Size = (8, 9) };
        heap.Show([red, blue, red]);
        Assert.Equal([(4, 6), (2, 3), (6, 8)], Places());
        heap.Show([red, red]);
        // Blue left (2, 3) free, and grey takes it. Grey is also the last child, so Children does
        // not follow the order of the list.
        heap.Show([red, grey, red]);
        Assert.Equal([(4, 6), (6, 8), (2, 3)], Places());
        heap.Show([red, blue, blue]);
        Assert.Equal([(4, 6), (6, 8), (2, 3)], Places());
        heap.Reset();
        heap.Show([grey]);
        Assert.Equal([(4, 6)], Places());

        IEnumerable<(int, int)> Places() =>
            heap.Children.Select(orb => ((int)MathF.Round(orb.At.X), (int)MathF.Round(orb.At.Y)));
    }
}
