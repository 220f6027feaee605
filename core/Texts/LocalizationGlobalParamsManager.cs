namespace MorvellanCore;

/// <summary>
/// Resolves references to other terms, written between "{[" and "]}". The prefix "T:" highlights
/// the result.
/// </summary>
public sealed class LocalizationGlobalParamsManager : Component, IParameterSource
{
    protected override void OnEnable() => Terms.Add(this);

    protected override void OnDisable() => Terms.Remove(this);

    public string? GetParameterValue(string ParamName)
    {
        string[] parts = ParamName.Split(':');
        string name = parts.Length > 1 ? parts[1] : ParamName;
        string? text = Terms.Find(name) ?? Terms.Find(WithHash(name));
        return parts.Length > 1 && parts[0] == "T" ? $"<color=#ffee5b>{text}</color>" : text;
    }

    /// <summary>
    /// Inserts the "#" of a term: Spell/Fire becomes Spell/#Fire, and Gold becomes #Gold.
    /// </summary>
    static string WithHash(string name) =>
        name.Split('/') is [var category, var key, ..] ? $"{category}/#{key}" : $"#{name}";
}
