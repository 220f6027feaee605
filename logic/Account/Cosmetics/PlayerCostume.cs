namespace MorvellanLogic;

/// <summary>The starting values of a run. A new instance is the default costume.</summary>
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
