namespace MorvellanEngine;

/// <summary>Named values for the terms of the labels on this node and its descendants.</summary>
public sealed class TextParameters : Component
{
    readonly Dictionary<string, string> values = [];

    /// <summary>Returns the node's parameters, adding the component if it is missing.</summary>
    public static TextParameters On(Node node)
    {
        if (node.Get<TextParameters>() is { } present)
            return present;
        var parameters = new TextParameters();
        node.Add(parameters);
        return parameters;
    }

    public void Set(string name, string value)
    {
        if (values.TryGetValue(name, out string? old) && old == value)
            return;
        values[name] = value;
        InvalidateTranslation();
    }

    public void Clear()
    {
        values.Clear();
        InvalidateTranslation();
    }

    internal string? Find(string name) => values.GetValueOrDefault(name);

    void InvalidateTranslation()
    {
        if (IsActive)
            Terms.InvalidateTranslation(Owner);
    }
}
