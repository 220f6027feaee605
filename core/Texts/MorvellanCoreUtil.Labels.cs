using SkiaSharp;

namespace MorvellanCore;

public static partial class MorvellanCoreUtil
{
    public static void SetText(Node? target, string text)
    {
        if (target?.Get<Label>() is { } label)
            label.Text = text;
    }

    /// <summary>Sets the text of the first label on or below the target.</summary>
    public static void SetFirstChildText(Node? target, string text) =>
        SetText(target?.Get<Label>() ?? target?.Find<Label>(), text);

    public static string GetText(Node? target) => target?.Get<Label>()?.Text ?? "";

    public static void SetTextColor(Node? target, SKColor color)
    {
        if (target?.Get<Label>() is { } label)
            label.Colour = color;
    }

    public static SKColor GetTextColor(Node target) =>
        target.Get<Label>()?.Colour ?? SKColors.Black;

    /// <summary>Translates a term with the given named parameters.</summary>
    public static string loc(string term, IEnumerable<KeyValuePair<string, string>> param)
    {
        var holder = TempLocParamsManager.Instance?.Owner ?? new Node();
        var parameters = TextParameters.On(holder);
        parameters.Clear();
        foreach (var (name, value) in param)
            parameters.Set(name, value);
        return Terms.Translate(term, holder);
    }

    /// <summary>Translates a term with the named parameters on or above the node.</summary>
    public static string loc(string term, Node? localParametersRoot = null) =>
        Terms.Translate(term, localParametersRoot);

    /// <summary>Translates a term like loc, but always into Korean.</summary>
    public static string lockr(string term, Node? localParametersRoot = null) =>
        Terms.Translate(term, localParametersRoot, "ko");
}
