namespace MorvellanUI;

/// <summary>The title: a book that stands a little open. A tap opens it.</summary>
public sealed partial class MainView : View
{
    bool going;

    /// <summary>the player has gone into the book</summary>
    public event Action? Entered;

    protected override void OnCreate()
    {
        start.Clicked += GoToNextView;
        languageButton.Clicked += SpeakNextLanguage;
        settingsButton.Clicked += OpenSettings;
    }

    /// <summary>the book opens, and its light fills the screen</summary>
    void GoToNextView()
    {
        const float seconds = 1.1f;
        if (going)
            return;
        going = true;
        Log.Info("Login - GoToLobbyView Start");
        SoundPlayer.Instance?.PlayUISound(Sounds.Popup);
        invitation.FadeTo(0, .2f);
        Tween.Run(seconds, way => cover.Opening = way, Ease.QuadInOut).OwnedBy(this);
        light.Rise(seconds).Then(() => Entered?.Invoke());
    }

    /// <summary>the book is closed whenever the title comes back</summary>
    protected override Tween Appear(float seconds)
    {
        Music.Play("Title");
        cover.Opening = 0;
        invitation.FadeTo(1, .8f);
        light.Sink(.8f).Then(() => going = false);
        return base.Appear(seconds);
    }

    void OpenSettings()
    {
        settings.Active = true;
        SoundPlayer.Instance?.PlayUISound(Sounds.Popup);
    }

    void SpeakNextLanguage()
    {
        var languages = LanguageSetting.languageSetting;
        LanguageSetting.Choose(languages[(LanguageSetting.Current + 1) % languages.Length]);
        SoundPlayer.Instance?.PlayUISound(Sounds.Press);
    }
}
