using Morvellan;

Log.PrintedFrom = LogLevel.Error;
Analytics.enable = true;
return GameWindow.Run("Morvellan", Open, BookIcon.Draw);

static void Open()
{
    GameScene.Open();
    TooltipManager.ShowsTutorials = true;
    PrepareInBackground().Forget();
}

static async Task PrepareInBackground()
{
    await Frames.Until(() => GlobalManager.Instance is { Initialized: true });
    await Task.WhenAll(Sounds.All.Prepare(), EffectManager.Prepare(), WarmUp.GameCompiled);
}
