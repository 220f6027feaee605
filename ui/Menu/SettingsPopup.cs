namespace MorvellanUI;

/// <summary>
/// Changes the local settings. Switches and volumes take effect at once, the game's speed when the
/// popup closes. Switches are saved at once and sliders when the popup closes.
/// </summary>
[Popup("Settings")]
public sealed partial class SettingsPopup : PopupBase
{
    const int HighestSpeed = 4;

    readonly SettingSaveClass setting = SettingSaveClass.Instance ?? new();

    protected override void OnCreate()
    {
        BindVolume(
            masterVol,
            "MasterVolume",
            setting.masterVolume,
            value => setting.masterVolume = value
        );
        BindVolume(BGMVol, "BGMVolume", setting.BGMVolume, value => setting.BGMVolume = value);
        BindVolume(SFXVol, "SFXVolume", setting.SFXVolume, value => setting.SFXVolume = value);
        BindVolume(UIVol, "UIVolume", setting.UIVolume, value => setting.UIVolume = value);
        Bind(autoEndTurn, setting.autoEndTurn, isOn => setting.autoEndTurn = isOn);
        Bind(autoDropOver, setting.autoDropOver, isOn => setting.autoDropOver = isOn);
        Bind(
            showEnemyExplanation,
            setting.showEnemyExplanation,
            isOn => setting.showEnemyExplanation = isOn
        );
        Bind(warnEndTurn, setting.endTurnWarning, isOn => setting.endTurnWarning = isOn);
        Bind(
            rewardPassWarning,
            setting.rewardPassWarning,
            isOn => setting.rewardPassWarning = isOn
        );
        Bind(
            spellRewardPassWarning,
            setting.spellRewardPassWarning,
            isOn => setting.spellRewardPassWarning = isOn
        );
        Bind(fps30, setting.use30fps, isOn => setting.use30fps = isOn);
        Bind(noBGEffect, setting.bgEffectOff, isOn => setting.bgEffectOff = isOn);
        Bind(autoLogin, setting.autoLogin, isOn => setting.autoLogin = isOn);
        gameSpeedSlider.SetQuietly((setting.gameSpeed - 1) / (HighestSpeed - 1));
        gameSpeedSlider.Changed += value =>
        {
            setting.gameSpeed = MathF.Round(1 + value * (HighestSpeed - 1));
            ShowSpeed();
        };
        ShowSpeed();
        HideStarted += SaveSetting;
    }

    /// <summary>The window may be closed while the popup is open.</summary>
    protected override void OnDestroy()
    {
        base.OnDestroy();
        SettingSaveClass.Save();
    }

    static void SaveSetting()
    {
        SettingSaveClass.Apply();
        SettingSaveClass.Save();
    }

    void ShowSpeed() =>
        gameSpeedText.Term =
            $"PopupMenu/#PopupMenu_GameSpeed{Math.Clamp((int)setting.gameSpeed, 1, HighestSpeed)}";

    static void Bind(Toggle toggle, bool isOn, Action<bool> store)
    {
        toggle.SetQuietly(isOn);
        toggle.Changed += value =>
        {
            store(value);
            SoundPlayer.Instance?.PlayUISound(Sounds.Press);
            SaveSetting();
        };
    }

    /// <summary>Applies a volume while its slider moves, and plays a sample.</summary>
    static void BindVolume(Slider slider, string name, float volume, Action<float> store)
    {
        slider.SetQuietly(volume);
        slider.Changed += value =>
        {
            store(value);
            if (SoundPlayer.Instance is not { } sounds)
                return;
            sounds.audioMixer[name] = value;
            if (name == "SFXVolume")
                sounds.PlaySFX(Sounds.Press);
            else if (name != "BGMVolume")
                sounds.PlayUISound(Sounds.Press);
        };
    }
}
