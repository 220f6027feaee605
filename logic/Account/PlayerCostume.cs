namespace MorvellanLogic;

/// <summary>What a new run begins with. A new costume is the default one.</summary>
public sealed class PlayerCostume
{
    public int healthMax = 80;
    public int power;
    public int resist;
    public int gold = 100;
    public List<string> spells = [.. SpellManager.StartSpells];
    public List<string> relics = [.. RelicManager.StartRelics];

    public void Add(int bonusHealth, int bonusPower, int bonusResist)
    {
        healthMax += bonusHealth;
        power += bonusPower;
        resist += bonusResist;
    }
}
