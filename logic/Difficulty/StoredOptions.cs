namespace MorvellanLogic;

/// <summary>Lists of options that wait in the user's files for a later start.</summary>
public static class StoredOptions
{
    static string DrawFile => SaveManager.GetDrawnOptionsFileName(Player.GetDifficulty());

    /// <summary>
    /// Gives a new challenge run the options of the last start at its difficulty from which the
    /// player turned back, or else stores its own. Turning back is free, so it must not draw anew.
    /// </summary>
    public static void KeepDraw()
    {
        if (Player.IsGatewayRun)
            return;
        if (Read(DrawFile) is { } drawn)
            Player.ReplaceAllOptions(drawn);
        else
            Write(DrawFile, Player.GetAllOptions());
    }

    /// <summary>The run has begun, so the next one draws its own options.</summary>
    public static void UseDraw() => Log.Guard(() => SaveManager.DeleteFile(DrawFile));

    /// <summary>Returns null if the file is missing or damaged.</summary>
    internal static EOption[]? Read(string file) =>
        SaveManager.LoadRecord<int[]>(file) is { } options
            ? [.. options.Select(it => (EOption)it).Where(Enum.IsDefined)]
            : null;

    internal static void Write(string file, EOption[] options) =>
        SaveManager.SaveRecord(file, Array.ConvertAll(options, option => (int)option));
}
