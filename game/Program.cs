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
    var (title, fight) = (new MainView(), new CombatView());
    title.Entered += () => Climb.Begin(fight).Forget();
    var views = new ViewManager { Views = [fight, new InventoryView(), new TopView(), title] };
    Loop.Open(new Scene("Morvellan") { Children = [views], Components = [sounds] });
    views.GoToMainView();
    SettingSaveClass.Apply();
    Prepare().Forget();
}

/// The first frame comes before all that is only needed later.
static async Task Prepare()
{
    await Frames.Until(() => Clock.Frame > 1);
    await Task.WhenAll(Sounds.All.Prepare(), EffectManager.Prepare());
}
