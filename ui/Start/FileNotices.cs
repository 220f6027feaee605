namespace MorvellanUI;

/// <summary>
/// Tells the player about files that could not be read or written, once a view is open. Create it
/// before anything reads a file.
/// </summary>
public sealed class FileNotices : Component
{
    string? damagedFolder;
    bool isNotKept,
        isNotKeptTold;

    public FileNotices()
    {
        Tables.Broken = Assets.ReportBroken;
        SaveManager.RecordDamaged += OnRecordDamaged;
        SaveManager.RecordNotKept += OnRecordNotKept;
    }

    protected override void OnUpdate()
    {
        if (ViewManager.Instance?.Views.OfType<View>().Any(view => view.IsShown) != true)
            return;
        if (Assets.TakeBroken() is { Length: > 0 } broken)
            Show("AssetBroken", "FILES", string.Join(", ", broken));
        if (damagedFolder is { } folder)
            Show("FileDamaged", "FOLDER", folder);
        damagedFolder = null;
        // Until the login has succeeded, its own message explains a folder that cannot be written.
        if (isNotKept && !isNotKeptTold && AccountSession.IsLoggedIn)
        {
            Show("FileNotKept", "FOLDER", UserFolder.Path);
            isNotKeptTold = true;
        }
    }

    protected override void OnDestroy()
    {
        // The disk may have room again.
        if (isNotKept)
            SettingSaveClass.Save();
        SaveManager.RecordDamaged -= OnRecordDamaged;
        SaveManager.RecordNotKept -= OnRecordNotKept;
    }

    static void Show(string notice, string parameter, string value) =>
        PlayManager.ShowNotice(notice, (parameter, Markup.Escape(value)));

    void OnRecordDamaged(string folder) => damagedFolder = folder;

    void OnRecordNotKept() => isNotKept = true;
}
