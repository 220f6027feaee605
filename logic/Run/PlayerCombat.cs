namespace MorvellanLogic;

/// The player's part of one fight.
public sealed class PlayerCombat
{
    public int Shield;
    public int LostHealth;
    public List<(EBuff Buff, int Amount, int From)> Buffs = [];
    public SpellBookCombat SpellBook = new();
}
