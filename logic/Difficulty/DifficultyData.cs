namespace MorvellanLogic;

/// <summary>What makes one run harder.</summary>
public sealed class DifficultyData
{
    /// <summary>the options by their saved numbers, in the order in which they came</summary>
    public List<int>? Drawed = [];
    public int Difficulty = 1;
    public int Gateway = -1;

    public void AddOption(EOption option)
    {
        if (!HasOption(option))
            Drawed?.Add(DifficultyDef.keys[option]);
    }

    public void DelOption(EOption option) => Drawed?.Remove(DifficultyDef.keys[option]);

    public bool HasOption(EOption option) =>
        Drawed is { Count: > 0 } && Drawed.Contains(DifficultyDef.keys[option]);

    /// <summary>A number that no option has any more is passed over.</summary>
    public EOption[] GetAllOptions()
    {
        var options = new List<EOption>();
        foreach (int key in Drawed ?? [])
            if (DifficultyDef.keys.TryGetValue(key, out var option))
                options.Add(option);
            else
                MorvellanCoreUtil.LogWarning($"Unknown difficulty option: {key}");
        return [.. options];
    }

    public void ClearOptions() => Drawed?.Clear();
}
