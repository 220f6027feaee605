using Morvellan;
using MorvellanCore;
using MorvellanEngine;
using MorvellanUI;

return GameWindow.Run("Morvellan", Open, BookIcon.Draw);

static void Open()
{
    SettingSaveClass.Load();
    LanguageSetting.Init();
    var sounds = new SoundPlayer { audioBundle = Sounds.All };
    Loop.Open(new Scene("Title") { Children = [new MainView()], Components = [sounds] });
    SettingSaveClass.Apply();
    sounds.PlayNewBGMByPath(["Title"], fade: 1);
    MakeSounds().Forget();
}

/// The first frame comes before them.
static async Task MakeSounds()
{
    await Frames.Until(() => Clock.Frame > 1);
    await Sounds.All.Prepare();
}
