namespace Morvellan.Tests;

/// <summary>
/// Many players double-click everything. That must show and cost the same as a single click.
/// </summary>
public sealed class DoubleClickTests : OpenedScreenTest
{
    /// <summary>What several pages have in common is pressed on the first one.</summary>
    static readonly HashSet<string> pressed = [];

    public static TheoryData<string> Screens =>
        [
            .. ShownScreen.OfAccount.Where(name => !ShownScreen.IsPopup(name)),
            "popup UnlockSnackSlot",
            "popup Help",
            "scene MapSummary",
        ];

    [Theory]
    [MemberData(nameof(Screens))]
    public void A_double_click_does_what_a_single_one_does(string name)
    {
        var faults = new List<string>();
        while (Next() is var (target, place))
        {
            string[] expected = Click(target, isDouble: false);
            pressed.Remove(place);
            string[] shown = Click(Next()!.Value.Target, isDouble: true);
            if (ShownScreen.Difference(expected, shown) is { } difference)
                faults.Add($"{place}:\n{difference}");
        }
        Assert.True(
            faults is [],
            $"On the screen \"{name}\", a second click on these has changed what the first one did:\n{string.Join('\n', faults)}"
        );

        (Node Target, string Place)? Next()
        {
            Open(name);
            foreach (var node in Pressables.OnScreen())
                if (
                    Pressables.PointOn(node) != null
                    && Pressables.PlaceOf(node) is var place
                    && pressed.Add(place)
                )
                    return (node, place);
            return null;
        }
    }

    /// <summary>Returns what the player sees some time later.</summary>
    string[] Click(Node target, bool isDouble)
    {
        var point = Pressables.PointOn(target)!.Value;
        game.Click(point);
        game.Run(.1f);
        if (isDouble)
        {
            game.Press(point);
            game.Release(point);
        }
        else
            game.Step(2);
        Pointer.Leave();
        game.Run(2, frame: .05f);
        return
        [
            .. ShownScreen.ContentOf(Playing.OnScreen<Node>()),
            .. ShownScreen.PlacesOf(SeenNode.All()),
        ];
    }
}
