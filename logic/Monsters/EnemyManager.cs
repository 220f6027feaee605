namespace MorvellanLogic;

/// The catalogue of monsters.
public static class EnemyManager
{
    public static Monster? GetMonster(string key) => null;

    public static MonsterCombat? GetMonsterCombat(string key) => null;
}
