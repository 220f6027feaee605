namespace MorvellanUI;

/// <summary>
/// A component that follows the list of running seasonal events while it is enabled.
/// </summary>
public abstract class SeasonalComponent : Component
{
    protected abstract void Apply(List<string> running);

    protected override void OnEnable()
    {
        Watch(typeof(GlobalManager), nameof(GlobalManager.OnEventChanged), Refresh);
        Refresh();
    }

    void Refresh()
    {
        if (GlobalManager.Instance is { } manager)
            Apply(manager.currentEvents);
    }
}

/// <summary>Shows the nodes of the running events, or else the one named "Default".</summary>
public sealed class EventGameObjectViewer(Dictionary<string, Node> objects) : SeasonalComponent
{
    protected override void Apply(List<string> running)
    {
        bool isAnyRunning = objects.Keys.Any(running.Contains);
        foreach (var (name, node) in objects)
            node.Active = isAnyRunning ? running.Contains(name) : name == "Default";
    }
}

/// <summary>
/// The relic name whose texts another relic borrows, and the picture that it shows.
/// </summary>
public sealed record SAlias(string name, Texture texture);

/// <summary>Gives a relic the alias of the last listed event that is running.</summary>
public sealed class EventComponentModifier(
    string relicName,
    OrderedDictionary<string, SAlias> aliases
) : SeasonalComponent
{
    readonly Texture own = Textures.Get($"Relic/{relicName}");

    protected override void Apply(List<string> running)
    {
        RemoveAlias();
        if (aliases.LastOrDefault(entry => running.Contains(entry.Key)).Value is not { } alias)
            return;
        RelicManager.aliases[relicName] = alias.name;
        Textures.Add(new(own.Path, alias.texture.Paint));
    }

    protected override void OnDestroy() => RemoveAlias();

    void RemoveAlias()
    {
        RelicManager.aliases.Remove(relicName);
        Textures.Add(own);
    }
}
