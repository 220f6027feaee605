using Morvellan.Gallery;

namespace Morvellan.Tests;

/// <summary>
/// A page of the lobby, such as "RuneSnack" or "RuneSnack 1" for its second tab, a popup, such as
/// "popup Ban", or a scene of the gallery, such as "scene Map5".
/// </summary>
sealed class ShownScreen
{
    const string Popup = "popup ",
        Scene = "scene ";

    readonly Node[] nodes;

    /// <summary>Closes everything else first. A scene signs in by itself.</summary>
    public ShownScreen(string name, Headless game, TestAccount? account = null)
    {
        foreach (var scene in Loop.Scenes.ToArray())
            Loop.Close(scene);
        game.Step();
        if (name.StartsWith(Scene))
        {
            Scenes.Open(name[Scene.Length..], game);
            nodes = [.. Loop.Scenes];
        }
        else if (IsPopup(name))
        {
            account!.OpenLobby();
            var popup = ViewManager.Instance!.ShowPopup(name[Popup.Length..])!;
            SampleContent.Give(popup);
            if (popup is PopupRuneFusionAcquired)
                popup.OnBack();
            game.Run(1, frame: .1f);
            nodes = [popup];
        }
        else
        {
            string[] place = name.Split(' ');
            int tab = place.Length > 1 ? int.Parse(place[1]) : 0;
            nodes = [account!.OpenLobby(Enum.Parse<ELobbyPage>(place[0]), tab)];
        }
    }

    public static IEnumerable<string> OfAccount =>
        [
            .. Enum.GetNames<ELobbyPage>(),
            $"{ELobbyPage.RuneSnack} 1",
            $"{ELobbyPage.Deck} 1",
            $"{ELobbyPage.Library} 1",
            .. ViewManager.Catalogue.Keys.Order().Select(name => Popup + name),
        ];

    public static IEnumerable<string> OfGallery => Scenes.Played.Select(name => Scene + name);

    public bool IsOpen => nodes.All(it => it.Exists() && it.IsActive);

    public static bool IsPopup(string name) => name.StartsWith(Popup);

    /// <summary>Whether a press on this place is meant to have no effect in a scene.</summary>
    public static bool IsIdle(string name, string place) =>
        name.StartsWith(Scene) && Scenes.IsIdle(name[Scene.Length..], place);

    public IEnumerable<T> All<T>()
        where T : class => nodes.SelectMany(it => it.All<T>());

    /// <summary>What the screen says and shows, and the state of its controls.</summary>
    public string[] Content() => ContentOf(All<Node>());

    /// <inheritdoc cref="Content"/>
    public static string[] ContentOf(IEnumerable<Node> nodes) =>
        [
            .. from node in nodes
            let shown = node switch
            {
                Label { Text: not "" } label => $"\"{label.Text}\" in {label.Colour}",
                Picture { Texture: not null } picture => picture.Path
                    + (picture.Lit ? "" : " unlit"),
                Widget { Interactable: false } widget => $"disabled {widget.GetType().Name}",
                Toggle { IsOn: true } => "chosen",
                _ => Looks.Of(node),
            }
            where shown != null
            select $"{shown} in {node.Parent?.Name}",
        ];

    /// <summary>Where each text and picture stands, and whether it is faded.</summary>
    public IEnumerable<string> Places() =>
        PlacesOf(SeenNode.All().Where(seen => seen.Above.Any(it => nodes.Contains(it.Node))));

    /// <inheritdoc cref="Places"/>
    public static IEnumerable<string> PlacesOf(IEnumerable<SeenNode> all) =>
        from seen in all
        where seen.Node is Label { Text: not "" } or Picture { Texture: not null }
        let shown = seen.Node is Label label ? $"\"{label.Text}\"" : ((Picture)seen.Node).Path
        let alpha = seen.Alpha < .5f ? ", faded" : ""
        select $"{shown} at {Round(seen.Ink.MidX)}, {Round(seen.Ink.MidY)}{alpha}";

    /// <summary>Most places are whole or half units, which must not be rounded now up, now down.</summary>
    static float Round(float place) => MathF.Round(place + .2f);

    /// <summary>Says what only one of two contents has, or returns null if they are equal.</summary>
    public static string? Difference(string[] before, string[] after)
    {
        string[] gone = Without(before, after),
            added = Without(after, before);
        return gone is [] && added is []
            ? null
            : $"{string.Join('\n', gone)}\nbecame\n{string.Join('\n', added)}";

        static string[] Without(string[] these, string[] others)
        {
            var left = others.ToList();
            return [.. these.Where(it => !left.Remove(it))];
        }
    }
}
