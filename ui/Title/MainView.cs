namespace MorvellanUI;

/// <summary>The title screen: a book that a tap opens.</summary>
public sealed partial class MainView : View
{
    bool isOpening;

    /// <summary>Raised when the opening animation has finished.</summary>
    public event Action? Entered;

    protected override void OnCreate()
    {
        start.Clicked += GoToNextView;
        languageButton.Clicked += SelectNextLanguage;
        settingsButton.Clicked += OpenSettings;
    }

    void GoToNextView()
    {
        const float seconds = 1.1f;
        if (isOpening)
            return;
        isOpening = true;
        Log.Info("Login - GoToLobbyView Start");
        SoundPlayer.Instance?.PlayUISound(Sounds.Popup);
        invitation.FadeTo(0, .2f);
        Tween.Run(seconds, progress => cover.Opening = progress, Ease.QuadInOut).OwnedBy(this);
        light.Rise(seconds).Then(() => Entered?.Invoke());
    }

    /// <summary>Closes the book each time the title is shown.</summary>
    protected override Tween Appear(float seconds)
    {
        cover.Opening = 0;
        invitation.FadeTo(1, .8f);
        var sinking = light.Sink(.8f);
        // On the first showing a click is taken at once, and must not be forgotten halfway.
        if (isOpening)
            sinking.Then(() => isOpening = false);
        return base.Appear(seconds);
    }

    void OpenSettings()
    {
        settings.Active = true;
        SoundPlayer.Instance?.PlayUISound(Sounds.Popup);
    }

    void SelectNextLanguage()
    {
        var languages = LanguageSetting.languageSetting;
        LanguageSetting.Choose(languages[(LanguageSetting.Current + 1) % languages.Length]);
        SoundPlayer.Instance?.PlayUISound(Sounds.Press);
    }
}
