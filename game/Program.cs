using Morvellan;

return GameWindow.Run("Morvellan", Open, BookIcon.Draw);

static void Open()
{
    GameScene.Open();
    PrepareSoundsAndEffects().Forget();
}

static async Task PrepareSoundsAndEffects()
{
    await Frames.Until(() => PlayManager.CurrentSlot != null);
    await Task.WhenAll(Sounds.All.Prepare(), EffectManager.Prepare());
}
