namespace MorvellanUI;

/// <summary>
/// Changes the local settings. Each change is applied and saved at once, except that of a volume,
/// which is heard while its slider moves and saved when the player lets go of it.
/// </summary>
[Popup("Settings")]
public sealed partial class SettingsPopup : PopupBase
{
    const int HighestSpeed = 4;

    readonly SettingSaveClass setting = SettingSaveClass.Instance ?? new();
    bool isVolumeUnsaved;

    protected override void OnCreate()
    {
        BindVolume(masterVol, "MasterVolume", setting.masterVolume);
        BindVolume(BGMVol, "BGMVolume", setting.BGMVolume);
        BindVolume(SFXVol, "SFXVolume", setting.SFXVolume);
        BindVolume(UIVol, "UIVolume", setting.UIVolume);
        Bind(autoEndTurn, setting.autoEndTurn);
        Bind(autoDropOver, setting.autoDropOver);
        Bind(showEnemyExplanation, setting.showEnemyExplanation);
        Bind(warnEndTurn, setting.endTurnWarning);
        Bind(rewardPassWarning, setting.rewardPassWarning);
        Bind(spellRewardPassWarning, setting.spellRewardPassWarning);
        Bind(fps30, setting.use30fps);
        Bind(noBGEffect, setting.bgEffectOff);
        Bind(autoLogin, setting.autoLogin);
        gameSpeedSlider.SetQuietly((setting.gameSpeed - 1) / (HighestSpeed - 1));
        gameSpeedSlider.Changed += _ =>
        {
            SaveSetting();
            ShowSpeed();
        };
        ShowSpeed();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (isVolumeUnsaved && !Pointer.IsHeld())
            SaveSetting();
    }

    /// <summary>The popup or the window can close while a slider is held.</summary>
    protected override void OnDisable()
    {
        if (isVolumeUnsaved)
            SaveSetting();
        base.OnDisable();
    }

    void SaveSetting()
    {
        isVolumeUnsaved = false;
        setting.masterVolume = masterVol.Value;
        setting.BGMVolume = BGMVol.Value;
        setting.SFXVolume = SFXVol.Value;
        setting.UIVolume = UIVol.Value;
        setting.gameSpeed = MathF.Round(1 + gameSpeedSlider.Value * (HighestSpeed - 1));
        setting.autoEndTurn = autoEndTurn.IsOn;
        setting.autoDropOver = autoDropOver.IsOn;
        setting.showEnemyExplanation = showEnemyExplanation.IsOn;
        setting.endTurnWarning = warnEndTurn.IsOn;
        setting.rewardPassWarning = rewardPassWarning.IsOn;
        setting.spellRewardPassWarning = spellRewardPassWarning.IsOn;
        setting.use30fps = fps30.IsOn;
        setting.bgEffectOff = noBGEffect.IsOn;
        setting.autoLogin = autoLogin.IsOn;
        SettingSaveClass.Apply();
        SettingSaveClass.Save();
    }

    void ShowSpeed() =>
        gameSpeedText.Term =
            $"PopupMenu/#PopupMenu_GameSpeed{Math.Clamp((int)setting.gameSpeed, 1, HighestSpeed)}";

    void Bind(Toggle toggle, bool isOn)
    {
        toggle.SetQuietly(isOn);
        toggle.Changed += _ =>
        {
            SoundPlayer.Instance?.PlayUISound(Sounds.Press);
            SaveSetting();
        };
    }

    /// <summary>Also plays a sample.</summary>
    void BindVolume(Slider slider, string name, float volume)
    {
        slider.SetQuietly(volume);
        slider.Changed += value =>
        {
            isVolumeUnsaved = true;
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
