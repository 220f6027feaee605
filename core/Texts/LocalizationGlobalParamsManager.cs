namespace MorvellanCore;

/// <summary>
/// Lets texts name other terms between "{[" and "]}". Behind "T:" they are highlighted.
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

    /// <summary>Spell/Fire is also found as Spell/#Fire, Gold as #Gold.</summary>
    static string WithHash(string name) =>
        name.Split('/') is [var category, var key, ..] ? $"{category}/#{key}" : $"#{name}";
}
