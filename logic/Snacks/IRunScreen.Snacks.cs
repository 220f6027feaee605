namespace MorvellanLogic;

partial interface IRunScreen
{
    void ShowNewSnack(ESnack snack);

    /// <summary>Tells the player that no slot is free for a new snack.</summary>
    void ShowNoSnackSlot();
}

partial class NoRunScreen
{
    public void ShowNewSnack(ESnack snack) { }

    public void ShowNoSnackSlot() { }
}
