namespace MorvellanUI;

public static class Music
{
    /// <summary>Lets this piece follow what plays. If it plays already, it goes on.</summary>
    public static void Play(string name)
    {
        if (SoundPlayer.Instance is { } player && player.currentBGM?.name != name)
            player.PlayNewBGMByPath([name], fade: 1);
    }
}
