/*
 * Finds the tooltip that belongs to an option of a run, so that the buffs, spells or relics named
 * in its description can be explained. GetOptionTooltip is a single switch over the option, and
 * its arms call Buffs, Spell or Relic. Each of these helpers fills one collection of a new
 * STooltip and leaves the others untouched. Nothing is cached or shared between calls, and Spell
 * and Relic can also be used without an option.
 */
using static MorvellanLogic.EOption;

namespace MorvellanUI;

/// <summary>The buffs, spells and relics that the descriptions of the options mention.</summary>
static class OptionTooltips
{
    /// <summary>
    /// The number beside a buff is its amount in the tooltip. InitialShield_Lv1 gives Shield 50,
    /// Retain 5 and ThickSkin 5, and its second level gives 250, 25 and 25. Levels that share an
    /// arm get equal tooltips, as Weaken_Lv1 and Weaken_Lv2 do with Shield 1. The amounts are
    /// written out here and not read from the option's rules, so a change to those rules has to be
    /// repeated here. An option without an arm returns null, which callers must expect, and a new
    /// option gets no tooltip until an arm is added.
    /// </summary>
    public static STooltip? GetOptionTooltip(EOption option) =>
        option switch
        {
            Anger_Lv1 or AngryBoss_Lv1 => Buffs((EBuff.Anger, 1)),
            Anger_Lv2 => Buffs((EBuff.Anger, 9)),
            HealthyBoss_Lv1 => Buffs((EBuff.HealingPower, 1)),
            HealthyBoss_Lv2 => Buffs((EBuff.HealingPower, 3)),
            LossOfMuscle_Lv1 or RealizationOfPower_Lv2 => Buffs(
                (EBuff.MagicPower, 1),
                (EBuff.MagicResist, 1)
            ),
            LossOfMuscle_Lv2 => Buffs((EBuff.MagicPower, 5), (EBuff.MagicResist, 5)),
            Shackles_Lv1 => Buffs((EBuff.MagicPower, 150), (EBuff.MagicResist, 150)),
            Shackles_Lv2 => Buffs((EBuff.MagicPower, 30), (EBuff.MagicResist, 30)),
            RedEnemy_Lv1 => Buffs((EBuff.MagicPower, 1)),
            RedEnemy_Lv2 => Buffs((EBuff.MagicPower, 2)),
            RedEnemy_Lv3 => Buffs((EBuff.MagicPower, 3)),
            RedEnemy_Lv4 => Buffs((EBuff.MagicPower, 4)),
            BlueEnemy_Lv1 => Buffs((EBuff.MagicResist, 1)),
            BlueEnemy_Lv2 => Buffs((EBuff.MagicResist, 2)),
            BlueEnemy_Lv3 => Buffs((EBuff.MagicResist, 3)),
            BlueEnemy_Lv4 => Buffs((EBuff.MagicResist, 4)),
            Weaken_Lv1 or Weaken_Lv2 or ShieldLeakage_Lv1 or ShieldLeakage_Lv2 => Buffs(
                (EBuff.Shield, 1)
            ),
            SteelBoss_Lv1 or SteelBoss_Lv2 => Buffs((EBuff.AbsoluteBarrier, 1)),
            Electricity_Lv1 or Electricity_Lv2 => Buffs((EBuff.Electricity, 1)),
            Reflect_Lv1 => Buffs((EBuff.Reflect, 5)),
            Reflect_Lv2 => Buffs((EBuff.Reflect, 25)),
            Illumination_Lv1 => Buffs((EBuff.LightSource, 20)),
            Illumination_Lv2 => Buffs((EBuff.LightSource, 100)),
            MagicWeight_Lv1 => Buffs((EBuff.Inattentive, 1)),
            MagicWeight_Lv2 => Buffs((EBuff.Inattentive, 5)),
            SurpriseAttack_Lv1 => Buffs((EBuff.Wounded, 4)),
            SurpriseAttack_Lv2 => Buffs((EBuff.Wounded, 20)),
            DemonizedEnemy_Lv1 or DemonizedEnemy_Lv2 => Buffs(
                (EBuff.Demonized, 1),
                (EBuff.GiantDemon, 1),
                (EBuff.PiercingDemon, 1),
                (EBuff.SteelDemon, 1)
            ),
            InitialShield_Lv1 => Buffs((EBuff.Shield, 50), (EBuff.Retain, 5), (EBuff.ThickSkin, 5)),
            InitialShield_Lv2 => Buffs(
                (EBuff.Shield, 250),
                (EBuff.Retain, 25),
                (EBuff.ThickSkin, 25)
            ),
            InitialArmor_Lv1 => Buffs((EBuff.Armor, 30), (EBuff.ThickSkin, 5)),
            InitialArmor_Lv2 => Buffs((EBuff.Armor, 150), (EBuff.ThickSkin, 25)),
            DurableBoss_Lv1 => Buffs(
                (EBuff.BloodyShield, 2),
                (EBuff.Immune, 2),
                (EBuff.ThickSkin, 5)
            ),
            DurableBoss_Lv2 => Buffs(
                (EBuff.BloodyShield, 15),
                (EBuff.Immune, 15),
                (EBuff.ThickSkin, 25)
            ),
            Regeneration_Lv1 => Buffs((EBuff.Regeneration, 10)),
            Regeneration_Lv2 => Buffs((EBuff.Regeneration, 50)),
            Tropicalization_Lv1 => Buffs((EBuff.Poisoned, 3)),
            Tropicalization_Lv2 => Buffs((EBuff.Poisoned, 15)),
            Stardust_Lv1 => Buffs((EBuff.Stardust, 1)),
            Stardust_Lv2 => Buffs((EBuff.Stardust, 5)),
            ThickSkin_Lv1 => Buffs((EBuff.ThickSkin, 20)),
            ThickSkin_Lv2 => Buffs((EBuff.ThickSkin, 100)),
            RemoveFireball_Lv1 => Spell("Fireball"),
            RemoveMagicSpear_Lv1 => Spell("DefaultScaldAttack"),
            RemoveShield_Lv1 or RemoveShield_Lv2 => Spell("Shield"),
            EtherRejection_Lv1 or EtherRejection_Lv2 => Relic(RelicId.CathodeCore),
            PocketWithHole_Lv1 or PocketWithHole_Lv2 => Relic(RelicId.CirculatingCore),
            _ => null,
        };

    /// <summary>
    /// Keeps the names in the order given, so Spell("Shield") yields a tooltip with that single
    /// entry.
    /// </summary>
    public static STooltip Spell(params string[] spells) => new() { spells = [.. spells] };

    /// <summary>
    /// Each id is looked up when the tooltip is made and paired with the relic's initValue, not
    /// with a value from the current run. The ids become dictionary keys, so passing the same one
    /// twice throws.
    /// </summary>
    public static STooltip Relic(params string[] relics) =>
        new()
        {
            relics = relics.ToDictionary(
                relic => relic,
                relic => (RelicManager.GetInfo(relic).initValue, false)
            ),
        };

    /// <summary>
    /// The first item of each pair becomes the key and the second its amount. An arm must not list
    /// a buff twice, because ToDictionary throws on a repeated key.
    /// </summary>
    static STooltip Buffs(params (EBuff, int)[] buffs) => new() { buffs = buffs.ToDictionary() };
}
