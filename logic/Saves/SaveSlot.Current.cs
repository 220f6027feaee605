namespace MorvellanLogic;

/// <summary>The account's two slots, and the saves that the rules request.</summary>
partial class SaveSlot
{
    public const int Challenge = 0,
        Gateway = 1;

    sealed class Slots
    {
        public SaveSlot[] All = [];
        public int Current;
    }

    static Slots OfAccount => AccountState.Current.Get<Slots>();

    /// <summary>
    /// Raised at the moment at which the rules ask for a save, even without a slot.
    /// </summary>
    public static event Action? Requested;

    /// <summary>Empty until <see cref="LoadSlots"/>.</summary>
    public static IReadOnlyList<SaveSlot> All => OfAccount.All;

    public static SaveSlot? Current => OfAccount.All.ElementAtOrDefault(CurrentSlotIdx);

    /// <summary><see cref="Challenge"/> or <see cref="Gateway"/>.</summary>
    public static int CurrentSlotIdx
    {
        get => OfAccount.Current;
        set => OfAccount.Current = value;
    }

    /// <summary>Reads both slots from disk, once per sign-in.</summary>
    public static void LoadSlots()
    {
        OfAccount.All = [new(Challenge), new(Gateway)];
        Array.ForEach(OfAccount.All, slot => slot.LoadData());
    }

    /// <summary>Saves the run as it is now into the current slot, if any, without waiting.</summary>
    /// <inheritdoc cref="Save" path="/param"/>
    public static void SaveCurrent(bool isCheckPoint = false, bool fullSave = true)
    {
        Requested?.Invoke();
        Current?.Save(isValid: true, isCheckPoint, fullSave).Forget();
    }
}
