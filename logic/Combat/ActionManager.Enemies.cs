/*
 * Makes a monster stronger before it first acts, by amounts that depend on the difficulty options
 * and, for many of them, on the act. OnEnemyPreCombat is the way in: it runs the step common to
 * all monsters, then the one for the monster's rank, then hands out the monster's own passive
 * buffs. The steps mostly take their numbers from Player.SumOptions and pass them to Give, which
 * drops zeros, so most options need no check of their own. Each change is awaited before the next
 * one starts, so the order of the lines is the order of the effects.
 */
using static MorvellanLogic.EBuff;
using static MorvellanLogic.EOption;
using static MorvellanLogic.SAction;

namespace MorvellanLogic;

/// <summary>Prepares monsters before their first action.</summary>
public static partial class ActionManager
{
    /// <summary>
    /// Applies the difficulty options to a monster, then its passive buffs. Every monster that
    /// starts the fight on a boss tile counts as a boss.
    /// </summary>
    public static async ValueTask OnEnemyPreCombat(CharacterEnemy enemy, bool isInitial)
    {
        if (enemy.IsDestroyed)
            return;
        await StrengthenAll(enemy);
        // A monster that joins a boss fight later has isInitial false and keeps its own rank. A
        // type without a case here gets only the common step and its passive buffs.
        switch (isInitial && CombatData.IsAtBoss ? EEnemyType.Boss : enemy.Type)
        {
            case EEnemyType.Boss:
                await StrengthenBoss(enemy);
                break;
            case EEnemyType.Elite:
                await StrengthenElite(enemy);
                break;
            case EEnemyType.Normal:
                await StrengthenNormal(enemy);
                break;
        }
        // A monster without data skips the loop. Amounts are not filtered here as they are in
        // Give, so zero or less is passed on too.
        foreach (var (buff, amount) in enemy.monster?.Monster?.PassiveBuffs ?? [])
            await OnActionBundle(SelfBuff(enemy, buff, amount));
    }

    /// <summary>Gives the buffs whose value is positive.</summary>
    static async ValueTask Give(CharacterEnemy enemy, params (EBuff Buff, int Value)[] buffs)
    {
        // The values were all worked out before this call, so a buff applied here cannot change a
        // later value in the list. A kind listed twice is applied twice, as ThickSkin is in
        // StrengthenAll.
        foreach (var (buff, value) in buffs)
            if (value > 0)
                await OnActionBundle(SelfBuff(enemy, buff, value));
    }

    /// <summary>
    /// Raises the maximum first, so that the heal by the same amount has room for the new points.
    /// </summary>
    static async ValueTask GrowBy(CharacterEnemy enemy, int health)
    {
        await OnActionBundle(SAction.HealMax(enemy, health, enemy));
        await OnActionBundle(SelfHeal(enemy, health));
    }

    static async ValueTask StrengthenAll(CharacterEnemy enemy)
    {
        // Adding 1 keeps the products below above zero while Act is 0. With Act at 1, act is 2 and
        // the two InitialShield values are 20 and 100.
        int act = PlayerJourney.Act + 1;
        await Give(
            enemy,
            (InfiniteRecovery, Player.SumOptions(ZombieEnemy_Lv1, 1, 2, 3, 4)),
            (MagicPower, Player.SumOptions(RedEnemy_Lv1, 1, 2, 3, 4)),
            (MagicResist, Player.SumOptions(BlueEnemy_Lv1, 1, 2, 3, 4))
        );
        // Retain and ThickSkin depend on the same option and come only along with the shield.
        int shield = Player.SumOptions(InitialShield_Lv1, 10 * act, 50 * act);
        if (shield > 0)
        {
            await OnActionBundle(SelfShield(enemy, shield, EShieldType.Plain));
            await Give(
                enemy,
                (Retain, Player.SumOptions(InitialShield_Lv1, act, 5 * act)),
                (ThickSkin, Player.SumOptions(InitialShield_Lv1, 5, 25))
            );
        }
        int armor = Player.SumOptions(InitialArmor_Lv1, 6 * act, 30 * act);
        if (armor > 0)
            await Give(
                enemy,
                (Armor, armor),
                (ThickSkin, Player.SumOptions(InitialArmor_Lv1, 5, 25))
            );
        // The second Anger value is 1, 3 and 5 as act goes from 1 to 3.
        await Give(
            enemy,
            (LightSource, Player.SumOptions(Illumination_Lv1, 4 * act, 20 * act)),
            (Reflect, Player.SumOptions(Reflect_Lv1, act, 5 * act)),
            (Regeneration, Player.SumOptions(Regeneration_Lv1, 2 * act, 10 * act)),
            (Anger, Player.SumOptions(Anger_Lv1, 1, 2 * act - 1)),
            (ThickSkin, Player.SumOptions(ThickSkin_Lv1, 20, 100)),
            (ThickSkin, Player.SumOptions(ShieldLeakage_Lv1, 5, 25))
        );
    }

    static async ValueTask StrengthenBoss(CharacterEnemy enemy)
    {
        await Give(enemy, (Anger, Has(AngryBoss_Lv1) ? 1 : 0));
        await Enlarge(enemy);
        await Give(
            enemy,
            (BloodyShield, Durability),
            (Immune, Durability),
            (HealingPower, Player.SumOptions(HealthyBoss_Lv1, 1, 3)),
            (FastBoss, Has(FastBoss_Lv1) || Has(FastBoss_Lv2) ? 1 : 0),
            (AbsoluteBarrier, Player.SumOptions(SteelBoss_Lv1, 1, 1))
        );
    }

    /// <summary>
    /// Differs from a boss in that HealthyBoss gives Regeneration instead of HealingPower, and
    /// DurableBoss adds ThickSkin.
    /// </summary>
    static async ValueTask StrengthenElite(CharacterEnemy enemy)
    {
        await Enlarge(enemy);
        await Give(
            enemy,
            (BloodyShield, Durability),
            (Immune, Durability),
            (ThickSkin, Durability > 0 ? Player.SumOptions(DurableBoss_Lv1, 5, 25) : 0),
            (Regeneration, Player.SumOptions(HealthyBoss_Lv1, 1, 5)),
            (FastBoss, Player.SumOptions(FastBoss_Lv1, 1, 1)),
            (AbsoluteBarrier, Player.SumOptions(SteelBoss_Lv1, 1, 1))
        );
    }

    /// <summary>
    /// Worked out anew at each read. The second value equals 3 * (Act + 1), so it is 3 when Act is
    /// 0 and 9 when Act is 2.
    /// </summary>
    static int Durability => Player.SumOptions(DurableBoss_Lv1, 2, 3 * PlayerJourney.Act + 3);

    /// <summary>
    /// Rounds the growth down: 10 percent of 255 health is 25.5, which adds 25.
    /// </summary>
    static ValueTask Enlarge(CharacterEnemy enemy)
    {
        int percent = Player.SumOptions(BigBoss_Lv1, 10, 50);
        return percent > 0
            ? GrowBy(enemy, (int)MathF.Floor(percent / 100f * enemy.HealthMax))
            : default;
    }

    static async ValueTask StrengthenNormal(CharacterEnemy enemy)
    {
        // A chance of 0 stops before the roll, so no random number is drawn. The two rolls are
        // independent, and a monster can become both demonized and electric.
        int chance = Player.SumOptions(DemonizedEnemy_Lv1, 20, 100);
        if (chance > 0 && Player.Random("일반악마화") < chance / 100f)
            await Demonize(enemy, Player.Range(0, 4, ""));
        chance = Player.SumOptions(Electricity_Lv1, 20, 100);
        if (chance > 0 && Player.Random("전기 속성") < chance / 100f)
            await Give(enemy, (Electricity, 1));
    }

    static async ValueTask Demonize(CharacterEnemy enemy, int form)
    {
        switch (form)
        {
            case 0:
                await Give(enemy, (Demonized, 1));
                break;
            case 1:
                // Read before the buff is given, so that nothing the buff does can alter the
                // growth. A maximum of 80 grows by another 80.
                int health = enemy.HealthMax;
                await Give(enemy, (GiantDemon, 1));
                await GrowBy(enemy, health);
                break;
            case 2:
                await Give(enemy, (PiercingDemon, 1), (Spear, 3), (Piercing, 3));
                break;
            default:
                await Give(
                    enemy,
                    (SteelDemon, 1),
                    (AbsoluteBarrier, 1),
                    (Immune, 3),
                    (BloodyShield, 5),
                    (ThickSkin, 5)
                );
                break;
        }
    }
}
