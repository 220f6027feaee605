namespace MorvellanLogic;

/// <summary>The difficulty level and options of one run.</summary>
public sealed class DifficultyData
{
    /// <summary>The saved keys of the options, in the order in which they were added.</summary>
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

    /// <summary>Skips keys that no longer belong to an option.</summary>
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
