using System.Text.Json.Serialization;

namespace MorvellanLogic;

/// <summary>A spell card in play.</summary>
public sealed class SpellCore : IActionCaster, IJsonOnDeserialized
{
    public static readonly SpellCore None = new(SSpellInfo.NoName);

    /// <summary>The order in which the book shows its cards.</summary>
    public static readonly Comparer<SpellCore?> comparer = Comparer<SpellCore?>.Create(Compare);

    /// <summary>
    /// The order of cards between two turns: whether they can be paid is not known before the next
    /// orbs are drawn.
    /// </summary>
    public static readonly Comparer<SpellCore> waitingcomparer = Comparer<SpellCore>.Create(
        CompareWaiting
    );

    /// <summary>The display order of spells that are given by name.</summary>
    public static readonly Comparer<string> idcomparer = Comparer<string>.Create(CompareNames);

    [JsonInclude]
    string id = SSpellInfo.NoName;

    [JsonInclude]
    int cooltime;

    [JsonInclude]
    int coolterm;

    /// <summary>The counters that the spell's effects keep on this card.</summary>
    [JsonInclude]
    Dictionary<string, int> values = [];

    ESpellState state;

    public SpellCore(string id) => Id = id;

    [JsonConstructor]
    SpellCore() { }

    /// <summary>
    /// A save holds only the spell's name, so the definition is looked up again on loading.
    /// </summary>
    void IJsonOnDeserialized.OnDeserialized()
    {
        int left = cooltime;
        Id = id;
        Cooltime = left;
    }

    /// <summary>
    /// Raised when the card changes. The argument is true if it became another spell.
    /// </summary>
    public event Action<bool>? OnUpdate;

    [JsonIgnore]
    public string Id
    {
        get => id;
        set
        {
            Info = SpellManager.TryGetInfo(value, out var info) ? info : SSpellInfo.None;
            id = Info.name;
            cooltime = 0;
            coolterm = Info.cooltime;
            state = ESpellState.Available;
            OnUpdate?.Invoke(true);
        }
    }

    /// <summary>The card's definition, or SSpellInfo.None.</summary>
    [JsonIgnore]
    public SSpellInfo Info { get; private set; } = SSpellInfo.None;

    /// <summary>
    /// The turns until the card can be cast again. A negative value means destroyed.
    /// </summary>
    [JsonIgnore]
    public int Cooltime
    {
        get => cooltime;
        set
        {
            cooltime = value;
            if (state == ESpellState.Available && value != 0)
                state = value > 0 ? ESpellState.Cooling : ESpellState.Destroied;
            OnUpdate?.Invoke(false);
        }
    }

    /// <summary>The full cooldown that a cast starts.</summary>
    public int Coolterm => coolterm;

    [JsonIgnore]
    public ESpellState State
    {
        get => state;
        set
        {
            state = value;
            OnUpdate?.Invoke(false);
        }
    }

    /// <summary>
    /// The target of a cast now. Prism spreads a single-target red spell over all enemies, and
    /// Blind makes a single target random.
    /// </summary>
    public ETarget TargetType =>
        Info.target != ETarget.ENEMY ? Info.target
        : Info.type == ESpellType.Red && IsSpreadByPrism() ? ETarget.ENEMYCAMP
        : CharacterPlayer.Instance?.GetBuff(EBuff.Blind, -1) >= 0 ? ETarget.ENEMYRANDOM
        : ETarget.ENEMY;

    static bool IsSpreadByPrism()
    {
        bool isSpread = false;
        CharacterPlayer.Instance?.OnCustomBuff(
            EBuff.Prism,
            EBuff.PrismPlus,
            (row, holder, held) => isSpread = held == row.Func(0) - 1
        );
        return isSpread;
    }

    public bool HasValue(string name) => values.ContainsKey(name);

    public bool HasValue(string name, int value) =>
        values.TryGetValue(name, out int held) && held >= value;

    public int GetValue(string name) => values.GetValueOrDefault(name);

    public void SetValue(string name, int value) => values[name] = value;

    public void AddValue(string name, int value) => values[name] = GetValue(name) + value;

    public void DelValue(string name) => values.Remove(name);

    public Dictionary<string, int> AllValues() => new(values);

    public void ForceUpdateUI(bool changed) => OnUpdate?.Invoke(changed);

    /// <summary>Calls the action with the spell's parameters if id is one of the ids.</summary>
    public static void OnCustomSpell(string? id, Action<SSpellParams>? action, params string[] ids)
    {
        if (id != null && ids.Contains(id))
            action?.Invoke(
                new(SpellManager.GetInfo(id), CharacterPlayer.Instance, null) { to = [] }
            );
    }

    public static void OnCustomSpell(
        SpellCore? spell,
        Action<SSpellParams>? action,
        params string[] ids
    )
    {
        if (spell != null && ids.Contains(spell.id))
            action?.Invoke(spell.Params);
    }

    public void OnCustomSpell(Action<SSpellParams>? action, params string[] ids) =>
        OnCustomSpell(this, action, ids);

    public void OnCustomSpell(Action<SSpellParams>? action, Predicate<SSpellParams>? condition)
    {
        if (condition?.Invoke(Params) == true)
            action?.Invoke(Params);
    }

    SSpellParams Params => new(Info, CharacterPlayer.Instance, this) { to = [] };

    static int Compare(SpellCore? a, SpellCore? b)
    {
        if (a == b)
            return 0;
        if (a == null || b == null)
            return a == null ? 1 : -1;
        return a.state == b.state ? CompareWaiting(a, b) : a.state.CompareTo(b.state);
    }

    static int CompareWaiting(SpellCore a, SpellCore b)
    {
        if (a.cooltime != b.cooltime)
            return a.cooltime.CompareTo(b.cooltime);
        return a.Info.SnackId == b.Info.SnackId
            ? CompareNames(a.id, b.id)
            : a.Info.SnackId.CompareTo(b.Info.SnackId);
    }

    /// <summary>
    /// Orders snacks last and the rest by colour and cost, a reinforced form before its base.
    /// </summary>
    static int CompareNames(string a, string b)
    {
        bool hasA = SpellManager.TryGetInfo(a, out var first),
            hasB = SpellManager.TryGetInfo(b, out var second);
        if (first == null || second == null)
            return hasB.CompareTo(hasA);
        var (costA, costB) = (first.elements ?? [], second.elements ?? []);
        int order = (first.SnackId != ESnack.None).CompareTo(second.SnackId != ESnack.None);
        if (order == 0)
            order = first.type.CompareTo(second.type);
        if (order == 0)
            order = costA.Length.CompareTo(costB.Length);
        for (int i = 1; order == 0 && i < costA.Length; i++)
            order = costA[i].type.CompareTo(costB[i].type);
        if (order == 0)
            order = second.rank.CompareTo(first.rank);
        return order == 0 ? string.CompareOrdinal(a, b) : order;
    }
}
