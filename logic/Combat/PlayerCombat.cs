namespace MorvellanLogic;

/// <summary>The player's saved state in one fight.</summary>
public sealed class PlayerCombat
{
    public int Shield;
    public int LostHealth;
    public List<(EBuff Buff, int Amount, int From)> Buffs = [];
    public SpellBookCombat SpellBook = new();

    /// <summary>Creates the state for a new fight from the run's spells and orbs.</summary>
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
