/*
 * The numbers double as the codes in the server's quest lists and in claim requests, so changing
 * one would misread quests already stored.
 */
namespace MorvellanLogic;

public enum QuestType
{
    None = 0,
    WinCombat = 1,
    DefeatEnemy = 2,
    DefeatElite = 3,
    DefeatBoss = 4,
    UseSpell = 24,
    UseSpellAttack = 25,
    UseSpellDefense = 26,
    UseSpellAssist = 27,
    UseSpellPersist = 28,
    UseElement = 34,
    UseElementFire = 35,
    UseElementWater = 36,
    UseElementEarth = 37,
    UseElementAir = 38,
    UseElementEther = 39,
    DefeatBossAct1 = 41,
    DefeatBossAct2 = 42,
    DefeatBossAct3 = 43,
}
