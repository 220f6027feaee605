/*
 * Carries the settings between SettingSaveClass and the popup's controls. OnCreate attaches the
 * handlers, OnEnable copies the stored values into the controls, and OnDisable copies them back
 * and saves. In between, a change of volume or language takes effect at once, while the speed and
 * the toggles reach the settings only when the popup is disabled. Close therefore just deactivates
 * the popup and leaves the saving to OnDisable.
 */
namespace MorvellanUI;

/// <summary>The settings sheet. A tap outside it or the back key closes it.</summary>
public sealed partial class SettingsPopup : Node, IPointerClick
{
    public void Close()
    {
        Active = false;
        SoundPlayer.Instance?.PlayUISound(Sounds.Close);
    }

    public bool InvitesClick => false;

    public void OnPointerClick(PointerEvent touch)
    {
        if (touch.Target == backdrop)
            Close();
    }

    protected override void OnCreate()
    {
        BindVolume(masterVol, "MasterVolume");
        BindVolume(BGMVol, "BGMVolume");
        BindVolume(SFXVol, "SFXVolume");
        BindVolume(UIVol, "UIVolume");
        gameSpeedSlider.Changed += _ => ShowSpeed();
        language.Changed += index => LanguageSetting.Choose(LanguageSetting.languageSetting[index]);
    }

    protected override void OnEnable()
    {
        backdrop.Refresh();
        // Stands before the check below because the language comes from LanguageSetting and does
        // not depend on the settings object.
        language.SetQuietly(LanguageSetting.Current);
        // Without a settings object the other controls keep the values they have, and SaveSetting
        // likewise writes nothing.
        if (SettingSaveClass.Instance is not { } setting)
            return;
        masterVol.SetQuietly(setting.masterVolume);
        BGMVol.SetQuietly(setting.BGMVolume);
        SFXVol.SetQuietly(setting.SFXVolume);
        UIVol.SetQuietly(setting.UIVolume);
        // Maps speeds 1 to 4 onto 0 to 1, the inverse of GameSpeed: speed 3 gives 2/3, which
        // GameSpeed turns back into 1 + 2 = 3.
        gameSpeedSlider.SetQuietly((setting.gameSpeed - 1) / (HighestSpeed - 1));
        fps30.SetQuietly(setting.use30fps);
        rewardPassWarning.SetQuietly(setting.rewardPassWarning);
        spellRewardPassWarning.SetQuietly(setting.spellRewardPassWarning);
        // Setting the slider quietly does not run its Changed handler, so the heading has to be
        // updated here.
        ShowSpeed();
    }

    protected override void OnUpdate()
    {
        if (TakesInput && Keys.WentDown(Key.Escape))
            Close();
    }

    protected override void OnDisable() => SaveSetting();

    void SaveSetting()
    {
        if (SettingSaveClass.Instance is not { } setting)
            return;
        setting.masterVolume = masterVol.Value;
        setting.BGMVolume = BGMVol.Value;
        setting.SFXVolume = SFXVol.Value;
        setting.UIVolume = UIVol.Value;
        setting.gameSpeed = GameSpeed;
        setting.use30fps = fps30.IsOn;
        setting.rewardPassWarning = rewardPassWarning.IsOn;
        setting.spellRewardPassWarning = spellRewardPassWarning.IsOn;
        // Apply and Save take no values, so all fields must be copied into the settings object
        // before them.
        SettingSaveClass.Apply();
        SettingSaveClass.Save();
    }

    float GameSpeed => 1 + gameSpeedSlider.Value * (HighestSpeed - 1);

    /// <summary>
    /// The cast drops any fraction, since the term must end in a whole number: position 1/3 gives
    /// GameSpeed2.
    /// </summary>
    void ShowSpeed() => gameSpeedText.Term = $"PopupMenu/#PopupMenu_GameSpeed{(int)GameSpeed}";

    /// <summary>Applies a volume while its slider moves, and plays a sample.</summary>
    static void BindVolume(Slider slider, string volume) =>
        slider.Changed += value =>
        {
            // Without a sound player the change is not heard, but SaveSetting still stores the
            // slider's value.
            if (SoundPlayer.Instance is not { } sounds)
                return;
            sounds.audioMixer[volume] = value;
            // The sample takes the route that the slider governs: PlaySFX for SFXVolume,
            // PlayUISound for MasterVolume and UIVolume. BGMVolume plays none.
            if (volume == "SFXVolume")
                sounds.PlaySFX(Sounds.Press);
            else if (volume != "BGMVolume")
                sounds.PlayUISound(Sounds.Press);
        };
}
