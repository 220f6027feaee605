using MorvellanCore;
using MorvellanEngine;
using MorvellanEngine.Paper;
using MorvellanUI;
using SkiaSharp;

return GameWindow.Run("Morvellan", Open, Icon);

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

static void Icon(SKCanvas canvas) =>
    canvas.Lantern("spell-book", 8, 8, 112, new(0xffc65c, 0x9c3f12, 0xfff0a8), border: 24);
