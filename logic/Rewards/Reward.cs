/*
 * Holds what a run gives or takes: plain amounts, ids of relics and spells, and offers or
 * allowances that wait for a decision. The Add methods and Sum fill it. RewardOffer then takes
 * parts out as they are given, chosen or dropped, and uses HasContent to tell whether something is
 * left. Lists may be null, so the queries treat null as empty, while Add and Append create the
 * list they need.
 */
using System.Diagnostics.CodeAnalysis;
using static MorvellanLogic.ESpellSelectFilter;

namespace MorvellanLogic;

/// <summary>A set of gains or losses. Unused lists may be null.</summary>
public sealed class Reward
{
    public int Gold;
    public int Health;
    public int HealthMax;
    public int Ether;

    /// <summary>The number of relic offers that turn out to be empty.</summary>
    public int FakeRelic;
    public List<string>? Relics;
    public List<string>? Spells;
    public List<string>? SpellsReinforce;
    public List<string>? SpellsDecompose;

    /// <summary>1 if the reward contains a boss box.</summary>
    public int BossBox;

    /// <summary>How many owned spells the player must select, per filter.</summary>
    public Dictionary<ESpellSelectFilter, int>? SpellSelect;
    /// <summary>
    /// The count is what is still open. RewardOffer lowers it in place through a ref, and 0 means
    /// that nothing is left to change.
    /// </summary>
    public (ESpellSelectFilter Filter, int Count) SpellReinforce;
    public (ESpellSelectFilter Filter, int Count) SpellDecompose;
    public (ESpellSelectFilter Filter, int Count) SpellRemove;
    public List<RewardItem>? RelicItems;
    public List<RewardItem>? SpellItems;

    /// <summary>A penalty leaves at least 1 health.</summary>
    public bool DontKillPlayer;

    /// <summary>Creates a reward with empty lists.</summary>
    public static Reward Init() =>
        new()
        {
            Relics = [],
            Spells = [],
            SpellsReinforce = [],
            SpellsDecompose = [],
            SpellSelect = [],
            RelicItems = [],
            SpellItems = [],
        };

    [SuppressMessage("Style", "IDE0060", Justification = "A reward holds one boss box at most.")]
    public void AddBossBox(int count) => BossBox = 1;

    /// <summary>
    /// The relics are drawn during this call, not when the offer is shown.
    /// </summary>
    public void AddRelic(int count, ESpellSelectFilter filter) =>
        Add(ref RelicItems, count, () => RewardItem.GetRelicItem(filter));

    public void AddSpell(int count, ESpellSelectFilter filter) =>
        Add(ref SpellItems, count, () => RewardItem.GetSpellItem(filter));

    public void AddColorful(int count, ESpellSelectFilter filter) =>
        AddSpell(count, filter | AllColours | Colorful);

    public void AddSpellSelect(int count, ESpellSelectFilter filter)
    {
        // Without a dictionary the call does nothing. Counts for the same filter add up: 1 and
        // then 2 gives 3.
        if (SpellSelect != null)
            SpellSelect[filter] = SpellSelect.GetValueOrDefault(filter) + count;
    }

    /// <summary>
    /// With 1 already open, a count of 2 gives 3 if accumulated and 2 if not. The filter becomes
    /// AllColours either way.
    /// </summary>
    public void AddReinforce(int count, bool accumulate) =>
        SpellReinforce = (AllColours, count + (accumulate ? SpellReinforce.Count : 0));

    public void AddDecompose(int count, ESpellSelectFilter filter) =>
        SpellDecompose = (filter, count);

    public void AddRemove(int count, ESpellSelectFilter filter) => SpellRemove = (filter, count);

    /// <summary>
    /// Whether the player has to make a choice. <see cref="SpellRemove"/> counts neither as one nor
    /// as content.
    /// </summary>
    public bool IsRequireSelect() =>
        RelicItems is { Count: > 0 }
        || SpellItems is { Count: > 0 }
        || SpellReinforce.Count > 0
        || SpellDecompose.Count > 0
        || FakeRelic > 0
        || BossBox > 0;

    /// <summary>
    /// Only amounts above zero count, so a reward with nothing but negative amounts has no content.
    /// </summary>
    public bool HasContent() =>
        IsRequireSelect()
        || Gold > 0
        || Health > 0
        || HealthMax > 0
        || Ether > 0
        || Spells is { Count: > 0 }
        || SpellsReinforce is { Count: > 0 }
        || SpellsDecompose is { Count: > 0 }
        || Relics is { Count: > 0 }
        || SpellSelect is { Count: > 0 };

    /// <summary>Adds another reward, except its boss box, spell selections and removals.</summary>
    public void Sum(Reward reward)
    {
        Gold += reward.Gold;
        Health += reward.Health;
        HealthMax += reward.HealthMax;
        Ether += reward.Ether;
        FakeRelic += reward.FakeRelic;
        Append(ref Relics, reward.Relics);
        Append(ref Spells, reward.Spells);
        Append(ref SpellsReinforce, reward.SpellsReinforce);
        Append(ref SpellsDecompose, reward.SpellsDecompose);
        // One filter and one count fit here, so an open allowance replaces the present one: 2 here
        // and 1 there leaves 1. An allowance of 0 changes nothing.
        if (reward.SpellReinforce.Count > 0)
            SpellReinforce = reward.SpellReinforce;
        if (reward.SpellDecompose.Count > 0)
            SpellDecompose = reward.SpellDecompose;
        // The offers themselves are shared, not copied, so a pick from one shows in both rewards.
        Append(ref RelicItems, reward.RelicItems);
        Append(ref SpellItems, reward.SpellItems);
    }

    internal const ESpellSelectFilter AllColours = Red | Blue | Yellow | Passive;

    /// <summary>
    /// Calls make once per offer, so each gets its own draw. A count of 0 or less still leaves a
    /// list, not null.
    /// </summary>
    static void Add<T>(ref List<T>? list, int count, Func<T> make)
    {
        list ??= [];
        for (int i = 0; i < count; i++)
            list.Add(make());
    }

    static void Append<T>(ref List<T>? list, List<T>? more) => (list ??= []).AddRange(more ?? []);
}
