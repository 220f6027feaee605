namespace MorvellanUI;

public static class Music
{
    /// <summary>Fades to the named piece, unless that piece is already playing.</summary>
    public static void Play(string name)
    {
        if (SoundPlayer.Instance is { } player && player.currentBGM?.name != name)
            player.PlayNewBGMByPath([name], fade: 1);
    }
}
