namespace MorvellanLogic;

partial class Player
{
    public static void OnCustomRune(
        string id,
        Action<SRune, CharacterPlayer, int>? action,
        Func<SRune, CharacterPlayer, int, bool>? condition = null
    ) { }
}
