namespace MorvellanUI;

/// <summary>
/// What the server has drawn from the boxes that are being opened. If the game is closed before all
/// of it was shown, the lobby shows the same boxes again after the next start.
/// </summary>
/// <param name="Box">The id of the kind of box.</param>
/// <param name="Count">The number of boxes.</param>
/// <param name="Prizes">As a JSON text; each kind of box has its own type.</param>
public sealed record UnseenPrizes(string Box, int Count, string Prizes)
{
    static string File => SaveManager.GetUnseenPrizesFileName();

    /// <summary>Reads the file and deletes it, so that a damaged one is met only once.</summary>
    public static UnseenPrizes? Take()
    {
        var unseen = SaveManager.LoadRecord<UnseenPrizes>(File);
        Forget();
        return unseen;
    }

    public void Keep() => SaveManager.SaveRecord(File, this);

    public static void Forget() => Log.Guard(() => SaveManager.DeleteFile(File));
}
