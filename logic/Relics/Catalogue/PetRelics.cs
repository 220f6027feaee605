/*
 * Builds the table of pet relics, with each entry made by one factory that fixes the drop type,
 * the empty tags, one optional buff and a number stored under "Amount". The handlers in an entry's
 * action unit run at a combat moment or on a spell, read that number back from the relic they are
 * given and return the action to perform. An empty list means that nothing happens.
 */
using static MorvellanLogic.Moment;
using static MorvellanLogic.RelicId;
using static MorvellanLogic.SRelic;

namespace MorvellanLogic;

/// <summary>The relics that carry the effects of pets.</summary>
static class PetRelics
{
    /// <summary>
    /// petHoroom replaces the whole funcDic in its "with" block, so it must list "Amount" again
    /// beside "Max". Its counter starts at 0 and gains 1 per passive spell while below 5, so seven
    /// such spells leave 5, which is the heal at combat end. petChocolo passes no unit and supplies
    /// just its number.
    /// </summary>
    public static readonly SRelic[] All =
    [
        Pet("petAit", 1, EBuff.Retain, new() { [CombatStart] = GiveAmount }),
        Pet(
            "petBalbal",
            2,
            EBuff.Poisoned,
            new() { [CombatStart] = (pet, _) => pet.GiveOne(0, Amount(pet)) }
        ),
        Pet("petBlody", 1, EBuff.MagicResist, new() { [CombatStart] = GiveAmount }),
        Pet(petChocolo, 5, null, null),
        Pet("petChuruk", 2, EBuff.Armor, new() { [CombatStart] = GiveAmount }),
        Pet("petCrimson", 1, EBuff.MagicPower, new() { [CombatStart] = GiveAmount }),
        Pet(
            "petGolpi",
            3,
            null,
            new() { [CombatEnd] = (pet, owner) => SAction.Gold(owner, Amount(pet)) }
        ),
        Pet(
            petHarley,
            1,
            EBuff.Retain,
            new()
            {
                onSpellAction = (pet, _, cast) =>
                    cast.info.SnackId != ESnack.None ? pet.SelfHeal(Amount(pet)) : [],
            }
        ),
        Pet(
            "petHoroom",
            1,
            null,
            new()
            {
                [CombatEnd] = (pet, _) => pet.value > 0 ? pet.SelfHeal(pet.value) : [],
                onSpellAction = Each(
                    ESpellType.Passive,
                    (pet, _) => pet.value < pet.Func("Max") ? pet.Gain(Amount(pet)) : []
                ),
            }
        ) with
        {
            showType = EShowType.Combat,
            initValue = 0,
            funcDic = new() { ["Amount"] = Is(1), ["Max"] = Is(5) },
        },
        Pet("petPopo", 1, EBuff.Regeneration, new() { [CombatStart] = GiveAmount }),
        Pet(
            "petPunya",
            2,
            EBuff.Illumination,
            new() { onSpellAction = Each(ESpellType.Passive, GiveAmount) }
        ),
        Pet(
            "petPurling",
            1,
            EBuff.Retain,
            new()
            {
                [CombatStart] = (pet, owner) =>
                    CombatData.IsAtBoss
                        ? SAction.SpellUse(
                            owner,
                            ESpellSelectType.RANDOM,
                            ESpellSelectFilter.Passive,
                            Amount(pet)
                        )
                        : [],
            }
        ),
        Pet(
            "petRakchi",
            1,
            EBuff.Wounded,
            new() { [CombatStart] = (pet, _) => pet.GiveAll(0, Amount(pet)) }
        ),
    ];

    /// <summary>
    /// A null buff leaves buffs null instead of an empty list, so a handler that refers to buff
    /// index 0, as petBalbal's does, needs a buff passed here.
    /// </summary>
    static SRelic Pet(string name, int amount, EBuff? buff, ActionPassiveUnit<SRelic>? unit) =>
        new(name, EDropType.Special)
        {
            Tags = [],
            buffs = buff is { } kind ? [kind] : null,
            funcDic = new() { ["Amount"] = Is(amount) },
            actionUnit = unit,
        };

    /// <summary>
    /// Relies on the "Amount" key, which the factory sets and any replacement funcDic has to keep.
    /// </summary>
    static int Amount(SRelic pet) => pet.Func("Amount");
}
