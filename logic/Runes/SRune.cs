namespace MorvellanLogic;

/// What a rune is and does.
public sealed record SRune
{
    public int GetValue(int rank) => 0;
}
