namespace MorvellanUI;

/// <summary>
/// The player's settings on a small sheet. A tap beside it or the back key closes it.
/// </summary>
public sealed partial class SettingsPopup : Node, IPointerClick
{
    public void Close()
    {
        Active = false;
        SoundPlayer.Instance?.PlayUISound(Sounds.Close);
    }

    public void OnPointerClick(PointerEvent touch)
    {
        if (touch.Target == backdrop)
            Close();
    }

    protected override void OnCreate()
    {
        Link(masterVol, "MasterVolume");
        Link(BGMVol, "BGMVolume");
        Link(SFXVol, "SFXVolume");
        Link(UIVol, "UIVolume");
        gameSpeedSlider.Changed += _ => NameSpeed();
        language.Changed += index => LanguageSetting.Choose(LanguageSetting.languageSetting[index]);
    }

    protected override void OnEnable()
    {
        backdrop.Refresh();
        language.SetQuietly(LanguageSetting.Current);
        if (SettingSaveClass.Instance is not { } setting)
            return;
        masterVol.SetQuietly(setting.masterVolume);
        BGMVol.SetQuietly(setting.BGMVolume);
        SFXVol.SetQuietly(setting.SFXVolume);
        UIVol.SetQuietly(setting.UIVolume);
        gameSpeedSlider.SetQuietly((setting.gameSpeed - 1) / (HighestSpeed - 1));
        fps30.SetQuietly(setting.use30fps);
        NameSpeed();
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
        SettingSaveClass.Apply();
        SettingSaveClass.Save();
    }

    float GameSpeed => 1 + gameSpeedSlider.Value * (HighestSpeed - 1);

    void NameSpeed() => gameSpeedText.Term = $"PopupMenu/#PopupMenu_GameSpeed{(int)GameSpeed}";

    /// <summary>A volume is heard while it is being set.</summary>
    static void Link(Slider slider, string volume) =>
        slider.Changed += value =>
        {
            if (SoundPlayer.Instance is not { } sounds)
                return;
            sounds.audioMixer[volume] = value;
            if (volume == "SFXVolume")
                sounds.PlaySFX(Sounds.Press);
            else if (volume != "BGMVolume")
                sounds.PlayUISound(Sounds.Press);
        };
}
