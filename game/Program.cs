using Morvellan;

Log.PrintedFrom = LogLevel.Error;
Analytics.enable = true;
return GameWindow.Run("Morvellan", Open, BookIcon.Draw);

static void Open()
{
    GameScene.Open();
    PrepareSoundsAndEffects().Forget();
}

static async Task PrepareSoundsAndEffects()
{
    await Frames.Until(() => GlobalManager.Instance is { Initialized: true });
    await Task.WhenAll(Sounds.All.Prepare(), EffectManager.Prepare());
}
