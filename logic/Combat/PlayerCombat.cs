namespace MorvellanLogic;

/// <summary>The player's part of one fight.</summary>
public sealed class PlayerCombat
{
    public int Shield;
    public int LostHealth;
    public List<(EBuff Buff, int Amount, int From)> Buffs = [];
    public SpellBookCombat SpellBook = new();

    /// <summary>what the run brings into a new fight</summary>
    public static PlayerCombat Init()
    {
        var combat = new PlayerCombat();
        foreach (int key in Player.Spells)
            if (SpellManager.TryGetInfo(key, out var spell))
                combat.SpellBook.AddSpell(spell.name);
        combat.SpellBook.unused.AddRange(Player.Elements);
        Player.Shuffle(combat.SpellBook.unused, "셔플: 전투시작전 사용하지 않은 원소");
        return combat;
    }
}
