Log.PrintedFrom = LogLevel.Error;
Analytics.enable = true;
Canvas.Budget = GameScene.DrawingBudget;
return GameWindow.Run("Morvellan", Open, BookIcon.Draw);

static void Open()
{
    GameScene.Open();
    TooltipManager.ShowsTutorials = true;
    GameScene.PrepareInBackground().Forget();
}
