/*
 * Extends the base player's changes to ether, spells and relics with quest progress, achievements,
 * play records and pool removal, and keeps the prices for reinforcing and decomposing. The
 * overrides call the base method to make the change and then read totals from the updated state.
 * Prices live in run flags, which the PlayerJourney constructor fills from the initial values
 * here. Several steps add a colour's number to an enum member or use it as an index, so
 * ESpellType, the related quest and achievement members and the arrays must keep the same order.
 */
using static MorvellanLogic.EOption;
using static MorvellanLogic.RelicId;

namespace MorvellanLogic;

/// <summary>Reports gains to quests and achievements, and removes them from the pools.</summary>
partial class PlayerJourney
{
    protected override void SetEtherCount_Internal(int value)
    {
        int before = etherCount;
        if (value == before)
            return;
        base.SetEtherCount_Internal(value);
        if (value > before)
        {
            // Passes 1 however large the rise is: going from 3 to 8 ether counts once.
            ClientData.ClearQuest(QuestType.GainElementEther, 1);
            Achieve(EAchievement.PlusElementGet, 1);
            Achieve(EAchievement.OverNPlusElement, etherCount);
        }
        PlayRecordManager.Report(value > before ? "c_GainEther" : "c_DiscardEther");
    }

    /// <summary>The flags that count taken spells, indexed by colour.</summary>
    static readonly string[] takenFlags =
    [
        "TakeAttackSpellCount",
        "TakeDefenseSpellCount",
        "TakeAssistSpellCount",
        "TakePassiveSpellCount",
    ];

    protected override void AddSpell_Internal(int spellKey)
    {
        // An unknown key is dropped here and never reaches the base method, so no spell is added.
        if (!SpellManager.TryGetInfo(spellKey, out var spell))
            return;
        if (spell.reference != null)
            PoolManager.RemoveSpell(spell.reference);
        PoolManager.RemoveSpell(spell.name);
        PlayRecordManager.Report("c_TakeSpell", ("spellName", spell.name));
        // Must run before the counts below, so that they include the new spell.
        base.AddSpell_Internal(spellKey);

        ClientData.ClearQuest(QuestType.GainSpell, 1);
        Achieve(EAchievement.SpellGet, 1);
        // Spells of type None have no entry in takenFlags, so they count only towards the general
        // goals.
        if (spell.type != ESpellType.None)
        {
            int colour = (int)spell.type;
            AddFlag(takenFlags[colour], 1);
            ClientData.ClearQuest(QuestType.GainSpellAttack + colour, 1);
            Achieve(EAchievement.OverNRedPage + colour, CountSpells(spell.type));
        }
        if (spell.rank > 0)
            Achieve(EAchievement.OverNReinforcedPage, ReinforcedSpells.Length);
    }

    protected override void AddRelic_Internal(int relicKey, int value)
    {
        // Unlike with spells, the base method runs first, so a key without relic info still
        // reaches it and only the reporting is skipped.
        base.AddRelic_Internal(relicKey, value);
        if (!RelicManager.TryGetInfo(RelicDef.GetKey(relicKey), out var relic))
            return;
        PlayRecordManager.Report("c_TakeRelic", ("relicName", relic.name));
        PoolManager.RemvoeRelic(relic.name);
        if (!relic.isSnackRelic)
            ClientData.ClearQuest(QuestType.GainRelic, 1);
    }

    public static bool ReinforceSpell(string spellId) => ReinforceSpell(SpellDef.GetKey(spellId));

    public static bool ReinforceSpell(int spellKey) =>
        WritableJourney?.ReinforceSpell_Internal(spellKey) == true;

    protected override bool ReinforceSpell_Internal(int spellKey)
    {
        // If the base method refuses, nothing is reported. Otherwise it has already made the
        // change that the count below relies on.
        if (!base.ReinforceSpell_Internal(spellKey))
            return false;
        ClientData.ClearQuest(QuestType.EnhanceSpell, 1);
        Achieve(EAchievement.SpellReinforce, 1);
        Achieve(EAchievement.OverNReinforcedPage, ReinforcedSpells.Length);
        if (SpellManager.GetInfo(spellKey).type is var type and not ESpellType.None)
            ClientData.ClearQuest(QuestType.EnhanceSpellAttack + (int)type, 1);
        return true;
    }

    static int CountSpells(ESpellType type) =>
        OwnedSpells().Count(spell => spell.Info.type == type);

    static void Achieve(EAchievement achievement, int value) =>
        AchievementManager.SetAchievement(achievement, value);

    /// <summary>
    /// Serves as the flag's starting value and as the fixed base price with "MerchantBadge".
    /// </summary>
    const int decomposeCost = 10;

    /// <summary>
    /// The flag and initial value of each reinforcement cost: per colour, then for any colour.
    /// </summary>
    static readonly (string Flag, int Cost)[] reinforceCosts =
    [
        ("ReinforceCostRed", 60),
        ("ReinforceCostBlue", 60),
        ("ReinforceCostYellow", 60),
        ("ReinforceCostPurple", 60),
        ("ReinforceCostAll", 100),
    ];

    /// <summary>
    /// With "MerchantBadge" the initial cost applies whatever has been added: a red cost raised
    /// from 60 to 80 is 60 again. The flag keeps the 80, which returns if the relic stops applying.
    /// An undefined type costs 0.
    /// </summary>
    public static int GetReinforceCost(ESpellType type)
    {
        if (!Enum.IsDefined(type))
            return 0;
        var (flag, cost) = reinforceCosts[(int)type];
        return OnCustomRelic(MerchantBadge) ? cost : GetFlagValue(flag);
    }

    public static void AddReinforceCost(ESpellType type, int value)
    {
        // The check guards the array index, so a new ESpellType member also needs an entry in
        // reinforceCosts.
        if (Enum.IsDefined(type))
            AddFlag(reinforceCosts[(int)type].Flag, value);
    }

    public static int GetDecomposeCost()
    {
        int cost = OnCustomRelic(MerchantBadge) ? decomposeCost : GetFlagValue("DecomposeCost");
        // Added after the relic's choice, so "MerchantBadge" does not remove the part that comes
        // from options.
        return cost + SumOptions(Base_Lv1, 10, 20, 30, 40);
    }

    public static void AddDecomposeCost(int value) => AddFlag("DecomposeCost", value);
}
