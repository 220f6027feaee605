using Morvellan;

return GameWindow.Run("Morvellan", Open, BookIcon.Draw);

static void Open()
{
    SettingSaveClass.Load();
    LanguageSetting.Init();
    var sounds = new SoundPlayer { audioBundle = Sounds.All };
    var (title, fight) = (new MainView(), new CombatView());
    title.Entered += () => Climb.Begin(fight).Forget();
    var views = new ViewManager { Views = [fight, new InventoryView(), new TopView(), title] };
    Loop.Open(
        new Scene("Morvellan")
        {
            Children = [views, new Node { Components = [new TempLocParamsManager()] }],
            Components = [sounds, new ScreenManager()],
        }
    );
    views.GoToMainView();
    SettingSaveClass.Apply();
    Finish().Forget();
}

// Runs what can wait until the first frame is on screen.
static async Task Finish()
{
    await Frames.Until(() => Clock.Frame > 1);
    MeasurementManager.TrackEventAll(ETrackingEvent.AppOpen);
    await Climb.Prepare();
    await Task.WhenAll(Sounds.All.Prepare(), EffectManager.Prepare());
}
