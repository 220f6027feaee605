namespace MorvellanLogic;

partial interface IRunScreen
{
    void ShowNewSnack(ESnack snack);

    /// <summary>Tells the player that no slot is free for a new snack.</summary>
    void ShowNoSnackSlot();

    /// <summary>Swaps the undecided event for another one. Returns whether it did.</summary>
    bool ChangeEvent();
}

partial class NoRunScreen
{
    public void ShowNewSnack(ESnack snack) { }

    public void ShowNoSnackSlot() { }

    public bool ChangeEvent() => SpecialEventManager.ChangeEvent() != null;
}
