namespace Morvellan.Tests;

/// <summary>
/// Tries each option of each filter above a list. The first lets everything through, and the others
/// share that out: none shows what another one shows too, and none is always empty. What an option is
/// called after stands on its own entries, not on those of another one. The new list begins at the top.
/// </summary>
public sealed class FilterTests : ScreenTest
{
    /// <summary>Options that name traits, of which one thing can have several.</summary>
    static readonly string[] traits = ["Holdings/#Starred", "Library/#Challenge"];

    /// <summary>No spell or relic of today belongs to the challenge alone.</summary>
    const string Empty = "Library/#ChallengeOnly";

    public static TheoryData<string> Scenes =>
        [
            "LibrarySpells",
            "LibraryRelics",
            "LibraryBuffs",
            "LibraryEvents",
            "LibraryMonsters",
            "LibraryHistory",
            "Feats",
            "RunesRich",
            "SnacksRich",
            "ExcludedSpells",
            "ExcludedRelics",
        ];

    [Theory]
    [MemberData(nameof(Scenes))]
    public void The_options_of_a_filter_share_out_the_list(string scene)
    {
        var screen = new ShownScreen("scene " + scene, game);
        var faults = new List<string>();
        foreach (var filter in screen.All<FilterChoice>().Where(SharesOut).ToArray())
        {
            int chosen = filter.Value;
            var signs = new Dictionary<string, HashSet<string>>();
            var everything = Choose(0);
            var others = Enumerable.Range(1, filter.Options.Count - 1).Select(Choose).ToArray();
            foreach (var (i, shown) in others.Index())
            {
                string option = $"{filter.Options[i + 1]}";
                if (shown.Count == 0 && filter.Options[i + 1].Term != Empty)
                    faults.Add($"\"{option}\" shows nothing");
                if (!shown.IsSubsetOf(everything))
                    faults.Add($"\"{option}\" shows what \"{filter.Options[0]}\" hides");
                if (others.Take(i).Any(shown.Overlaps))
                    faults.Add($"\"{option}\" shows what another option shows");
                string sign = LastWord(filter.Options[i + 1].Term);
                if (
                    !signs[option].Contains(sign)
                    && signs.Keys.Skip(1).FirstOrDefault(it => signs[it].Contains(sign))
                        is { } other
                )
                    faults.Add($"\"{other}\" shows what \"{option}\" names");
            }
            filter.Value = chosen;

            HashSet<object> Choose(int option)
            {
                bool changes = filter.Value != option;
                ScrollArea[] lists = [.. screen.All<ScrollArea>().Where(it => ItemsOf(it).Any())];
                if (changes)
                    foreach (var list in lists)
                        list.ScrollTo((0, MathF.Max(0, list.Content.Height - list.Height)));
                filter.Value = option;
                game.Step(2);
                if (changes && lists.Any(list => list.Exists() && list.Offset.Y > 1))
                    faults.Add($"\"{filter.Options[option]}\" does not begin at the top");
                signs[$"{filter.Options[option]}"] =
                [
                    .. screen
                        .All<ScrollArea>()
                        .SelectMany(list => list.All<Node>())
                        .SelectMany(SignsOn),
                ];
                return [.. screen.All<ScrollArea>().SelectMany(ItemsOf)];
            }
        }
        Assert.Equal([], faults);
    }

    [Theory]
    [InlineData("RunesRich")]
    [InlineData("SnacksRich")]
    public void The_starred_things_are_those_with_a_star(string scene)
    {
        var screen = new ShownScreen("scene " + scene, game);
        var filter = screen.All<FilterChoice>().First();
        var star = screen.All<FavouriteStar>().First(star => !star.IsOn);
        game.Click(star);
        filter.Value = filter
            .Options.Index()
            .Single(option => option.Item.Term == "Holdings/#Starred")
            .Index;
        game.Step(3);

        Assert.NotEmpty(screen.All<FavouriteStar>());
        Assert.All(screen.All<FavouriteStar>(), star => Assert.True(star.IsOn));
    }

    /// <summary>The last words of a text's term, or what a drawing was told to show.</summary>
    static IEnumerable<string> SignsOn(Node node) =>
        node is Label { Term: var term }
            ? [LastWord(term)]
            : Looks.Of(node)?.Split(' ', '=').Skip(1) ?? [];

    static string LastWord(string term) => term.Split('/', '#', '_')[^1];

    static bool SharesOut(FilterChoice filter) =>
        filter.Options[0].Term.Contains("#All")
        && !filter.Options.Any(option => traits.Contains(option.Term));

    /// <summary>The entries of a list, also where each row holds several.</summary>
    static IEnumerable<object> ItemsOf(ScrollArea list) =>
        list.GetType().GetProperty("Shown")?.GetValue(list) is System.Collections.IEnumerable items
            ? items
                .Cast<object>()
                .SelectMany(item => item is Array row ? row.Cast<object>() : [item])
            : [];
}
