namespace MorvellanUI;

/// <summary>The player's local settings, stored in one file in this order.</summary>
public sealed class SettingSaveClass
{
    public bool autoEndTurn,
        autoDropOver = true,
        endTurnWarning;

    /// <summary>Only stored; the pace of the game is <see cref="gameSpeed"/>.</summary>
    public bool fastGame;

    public bool use30fps;

    /// <summary>Whether to ask before leaving rewards behind.</summary>
    public bool rewardPassWarning = true;

    public bool showEnemyExplanation = true;

    /// <summary>Whether to ask before passing a spell choice.</summary>
    public bool spellRewardPassWarning = true;

    public float masterVolume = .7f,
        BGMVolume = .7f,
        SFXVolume = .7f,
        UIVolume = .7f,
        gameSpeed = 2;

    /// <summary>Hides the moving effects of the title's and the map's background.</summary>
    public bool bgEffectOff;

    /// <summary>Empty means the device's region.</summary>
    public string regionCode = "";

    /// <summary>Empty means the system language.</summary>
    public string languageCode = "";

    /// <summary>Whether the title signs the device's account in without asking.</summary>
    public bool autoLogin = true;

    public SettingSaveClass() => Instance = this;

    /// <summary>The most recently created settings.</summary>
    public static SettingSaveClass? Instance { get; private set; }

    /// <summary>
    /// Returns true if the settings begin anew, because their file is missing or damaged.
    /// </summary>
    public static bool Load()
    {
        if (SaveManager.LoadRecord<SettingSaveClass>(SaveManager.SettingFileName) != null)
            return false;
        _ = new SettingSaveClass();
        Save();
        return true;
    }

    public static void Save()
    {
        if (Instance != null)
            SaveManager.SaveRecord(SaveManager.SettingFileName, Instance);
    }

    /// <summary>Applies the settings to the running game.</summary>
    public static void Apply()
    {
        if (Instance is not { } settings)
            return;
        if (SoundPlayer.Instance is { audioMixer: var mixer })
        {
            mixer["MasterVolume"] = settings.masterVolume;
            mixer["BGMVolume"] = settings.BGMVolume;
            mixer["SFXVolume"] = settings.SFXVolume;
            mixer["UIVolume"] = settings.UIVolume;
        }
        GameWindow.FrameRate = settings.use30fps ? 30 : 60;
        Log.Info($"Target Frame is Set as {GameWindow.FrameRate}fps");
        // CombatView.Instance is only set once the view has been shown.
        foreach (var fight in ViewManager.Instance?.Views.OfType<CombatView>() ?? [])
        {
            fight.autoEndTurn = settings.autoEndTurn;
            fight.showEnemyExplanation = settings.showEnemyExplanation;
            fight.endTurnWarning = settings.endTurnWarning;
        }
        foreach (var title in ViewManager.Instance?.Views.OfType<MainView>() ?? [])
            title.mainBGManager.UseSimple = settings.bgEffectOff;
        ActionManager.autoDropOver = settings.autoDropOver;
        EffectManager.gameSpeed = settings.gameSpeed;
    }
}
