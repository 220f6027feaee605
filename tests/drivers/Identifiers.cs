using System.Reflection;
using System.Text.RegularExpressions;

namespace Morvellan.Drivers;

/// <summary>
/// Compares the names that code gives to a node with what the node says, shows and opens.
/// </summary>
public static partial class Identifiers
{
    static readonly string[] titles = ["title", "name", "heading"],
        descriptions = ["description", "desc", "sub", "message", "hint"];

    /// <summary>
    /// Two fields of one node whose contents would fit better the other way round, such as a win
    /// that says "Lost" beside a loss that says "Won".
    /// </summary>
    public static IEnumerable<string> Crossed()
    {
        foreach (var holder in Loop.Scenes.SelectMany(scene => scene.All<Node>()))
        {
            (MemberInfo Member, HashSet<string> Named, HashSet<string> Shown)[] fields =
            [
                .. from held in LayoutFaults.NodesHeldBy(holder)
                where held.Node.IsActive
                let shown = Shown(held.Node)
                where shown.Count > 0
                select (held.Member, Words(held.Member.Name), shown),
            ];
            for (int i = 0; i < fields.Length; i++)
            for (int k = i + 1; k < fields.Length; k++)
            {
                var (a, b) = (fields[i], fields[k]);
                if (
                    Fits(a.Named, b.Named, b.Shown, a.Shown)
                    && Fits(b.Named, a.Named, a.Shown, b.Shown)
                )
                    yield return $"{a.Member.DeclaringType!.Name}: {a.Member.Name} and {b.Member.Name}";
            }
        }
    }

    /// <summary>Fields called a title that show a description, and the other way round.</summary>
    public static IEnumerable<string> Miscast() =>
        from holder in Loop.Scenes.SelectMany(scene => scene.All<Node>())
        from held in LayoutFaults.NodesHeldBy(holder)
        where held.Node is Label { IsActive: true, Term: not "" }
        let name = Words(held.Member.Name)
        let said = Words(((Label)held.Node).Term.Split('_')[^1])
        where
            name.Overlaps(titles) && said.Overlaps(descriptions)
            || name.Overlaps(descriptions) && said.Overlaps(titles)
        select $"{held.Member.DeclaringType!.Name}.{held.Member.Name}";

    /// <summary>
    /// The popup that the button is named after, if it has nothing in common with the open one.
    /// </summary>
    public static string? Intended(Node button, string opened)
    {
        var named = Words(button.Name);
        foreach (
            var above in (Node?[])
                [button.Parent, button.Parent?.Parent, button.FindAbove<Showable>()]
        )
            if (above != null)
                foreach (var (member, node) in LayoutFaults.NodesHeldBy(above))
                    if (node == button)
                        named.UnionWith(Words(member.Name));
        string? around = button.FindAbove<PopupBase>()?.Name;
        var words = Words(opened);
        return words.Overlaps(named)
            ? null
            : ViewManager.Catalogue.Keys.FirstOrDefault(it =>
                it != around
                && Words(it).Except(words).ToArray() is [_, ..] own
                && own.All(named.Contains)
            );
    }

    /// <summary>Whether the name has a word of this content, but none of its own, nor the other.</summary>
    static bool Fits(
        HashSet<string> name,
        HashSet<string> other,
        HashSet<string> content,
        HashSet<string> own
    ) => name.Except(other).Intersect(content).Any() && !name.Except(other).Intersect(own).Any();

    /// <summary>The words of the terms and pictures of a small node.</summary>
    static HashSet<string> Shown(Node node)
    {
        string[] paths =
        [
            .. node.All<Node>()
                .Select(it =>
                    it is Label label ? label.Term
                    : it is Picture picture ? picture.Path
                    : ""
                )
                .Where(path => path is not ("" or Label.NoTerm)),
        ];
        return paths.Length > 3 ? [] : [.. paths.SelectMany(path => Words(path.Split('/')[^1]))];
    }

    static HashSet<string> Words(string name) =>
        [.. Word.Matches(name).Select(word => word.Value.ToLowerInvariant())];

    [GeneratedRegex("[A-Z]?[a-z]+|[A-Z]+(?![a-z])")]
    private static partial Regex Word { get; }
}
