namespace MorvellanLogic;

public sealed partial class SaveSlot
{
    /// <summary>Raised at the moment at which the rules ask for a save.</summary>
    public static event Action? Requested;

    /// <summary>Requests a full save of the run as it is now, without waiting for it.</summary>
    public static void SaveCurrent() => Requested?.Invoke();
}
