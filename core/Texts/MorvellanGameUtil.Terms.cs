namespace MorvellanCore;

public static partial class MorvellanGameUtil
{
    public static string GetTerm(Node? target) => target?.Get<Label>()?.Term ?? "";

    /// <summary>
    /// Binds the target's label to a term and sets its named parameters. The term "NULL" unbinds
    /// the label.
    /// </summary>
    public static void SetTerm(
        Behaviour? target,
        string term,
        (string name, string value)[]? parameters = null
    )
    {
        if (target?.Owner is not { } node)
            return;
        var label = node.Get<Label>();
        label?.Term = term;
        var holder = label == null ? node.Get<TextParameters>() : TextParameters.On(label);
        foreach (var (name, value) in parameters ?? [])
            holder?.Set(name, value);
    }
}
