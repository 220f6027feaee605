using MorvellanEngine;
using Value = System.Func<MorvellanLogic.SSpellParams, int>;

namespace MorvellanLogic;

/// The definition of one spell. A reinforced form takes from its base what it does not give itself: no cost,
/// no target, a cooldown of -2 and so on stand for that.
public sealed record SSpellInfo
{
    public const string NoName = "None",
        Reinforced = "_Reinforced";
    const int Inherited = -2;

    /// stands for a spell that there is not
    public static readonly SSpellInfo None = new() { name = NoName, cooltime = 0 };

    public string name { get; init; } = "";
    public string reinforcedName { get; init; } = NoName;

    /// 1 for a reinforced form
    public int rank { get; init; }
    public EDropType dropType { get; init; }
    public ESpellType type { get; init; }
    public ESpellTrait trait { get; init; }

    /// the cost, and the orbs that the spell brings into the bag
    public SElement[]? elements { get; init; }
    public ETarget target { get; init; }

    /// turns until it can be cast again; below 0 the card is destroyed by its use
    public int cooltime { get; init; }
    public ESnack SnackId { get; init; }

    /// the spell that this one inherits from
    public string? reference { get; init; }
    public string? texturePath { get; init; }
    public IReadOnlyDictionary<string, string>? effectList { get; init; }

    /// from how many to how many copies there are
    public int min { get; init; }
    public int max { get; init; }
    public IReadOnlyDictionary<ESpellTag, int>? tags { get; init; }
    public bool startingPool { get; init; }

    /// the buffs that the spell deals with
    public EBuff[]? buffs { get; init; }

    /// what a cast does
    public Func<SSpellParams, SAction>? actionFunc { get; init; }

    /// the spell's numbers by position and by name
    public Value[]? funcs { get; init; }
    public Dictionary<string, Value>? funcDic { get; init; }

    /// whether it may be cast now
    public Predicate<SSpellParams>? conditionFunc { get; init; }

    /// whether the player may aim it at this character
    public Func<SSpellParams, Character, bool>? targetConditionFunc { get; init; }

    /// how it answers what happens in a fight while it is in the book
    public ActionPassiveUnit<SSpellParams>? actionUnit { get; init; }

    /// The reinforced form of a catalogue entry. It gets its name from its base.
    public SSpellInfo? reinforced
    {
        get;
        init =>
            field =
                value == null
                    ? null
                    : value with
                    {
                        name = name + Reinforced,
                        reference = name,
                    };
    }

    SSpellInfo() { }

    /// a spell that is cast
    public SSpellInfo(
        string name,
        ESpellType type,
        string cost,
        (int Min, int Max) copies,
        int cooltime,
        ETarget target
    )
    {
        this.name = name;
        this.type = type;
        this.cooltime = cooltime;
        this.target = target;
        reinforcedName = name + Reinforced;
        dropType = EDropType.Low;
        elements = Cost(cost, "RBY");
        (min, max) = copies;
        texturePath = "Textures/Spells/" + name;
    }

    /// a spell that gives the player a buff
    public SSpellInfo(
        string name,
        EBuff buff,
        int value,
        ESpellType type,
        string cost,
        int cooltime,
        ETarget target
    )
        : this(name, type, cost, (1, 1), cooltime, target)
    {
        trait = ESpellTrait.Buff;
        elements = Cost(cost, "RBYP");
        buffs = [buff];
        funcs = [Is(value)];
        actionFunc = BuffPlayer;
    }

    /// a spell that a snack brings into the book
    public SSpellInfo(
        string name,
        ESnack snack,
        ESpellType type,
        ETarget target,
        EBuff buff = EBuff.NONE,
        int value = 0
    )
        : this(name, type, "", (0, 0), 0, target)
    {
        dropType = EDropType.Special;
        SnackId = snack;
        reference = name;
        if (buff == EBuff.NONE)
            return;
        buffs = [buff];
        funcs = [Is(value)];
        actionFunc = BuffPlayer;
    }

    /// A reinforced form: another cost, if one is given, and other numbers.
    public static SSpellInfo Plus(string? cost = null, params int[] values) =>
        new()
        {
            rank = 1,
            dropType = EDropType.Special,
            type = ESpellType.None,
            target = ETarget.Undefined,
            cooltime = Inherited,
            elements = cost == null ? null : Cost(cost, "RBY"),
            funcs = values.Length == 0 ? null : Array.ConvertAll(values, Is),
        };

    /// What it lacks is taken from its base.
    public SSpellInfo InheritFrom(SSpellInfo basis)
    {
        var kind = type == ESpellType.None ? basis.type : type;
        return this with
        {
            type = kind,
            trait = trait == 0 ? basis.trait : trait,
            dropType =
                dropType == EDropType.Etc || basis.dropType == EDropType.Deprecated
                    ? basis.dropType
                    : dropType,
            target = target == ETarget.Undefined ? basis.target : target,
            cooltime = cooltime <= Inherited ? basis.cooltime : cooltime,
            tags = tags ?? basis.tags,
            elements = elements ?? basis.elements,
            buffs =
                buffs
                ?? (kind == ESpellType.Passive && basis.buffs is [var buff, ..] ? [buff + 1] : basis.buffs),
            funcs = funcs ?? basis.funcs,
            actionFunc = actionFunc ?? basis.actionFunc,
            conditionFunc = conditionFunc ?? basis.conditionFunc,
            targetConditionFunc = targetConditionFunc ?? basis.targetConditionFunc,
            effectList = effectList ?? basis.effectList,
            texturePath = texturePath ?? basis.texturePath,
            funcDic = Catalogue.Join(funcDic, basis.funcDic),
            actionUnit = actionUnit == null ? basis.actionUnit : actionUnit.FillFrom(basis.actionUnit),
        };
    }

    /// a number that never changes
    public static Value Is(int value) => _ => value;

    // ---- texts

    /// its name without the mark of the reinforced form
    public string BaseName => name.Replace(Reinforced, "");

    public string Title => Terms.Find(GetLocalizedNameTerm()) ?? "";
    public string Description => Terms.Find(GetLocalizedDescTerm()) ?? "";

    public string GetLocalizedNameTerm()
    {
        if (FindBuff() is { } buff)
            return buff.GetLocalizedNameTerm();
        string term = $"Spell/#Spell_{name}_Name";
        return Terms.Has(term) || !name.Contains(Reinforced)
            ? term
            : $"Spell/#Spell_{BaseName}_Name|Common/#Enhanced_Append";
    }

    public string GetLocalizedDescTerm()
    {
        if (trait.HasFlag(ESpellTrait.Buff))
            return FindBuff()?.GetLocalizedDescTerm() ?? "Common/#NULL";
        string term = $"Spell/#Spell_{name}_Desc";
        return Terms.Has(term) || !name.Contains(Reinforced) ? term : $"Spell/#Spell_{BaseName}_Desc";
    }

    SBuff? FindBuff() =>
        trait.HasFlag(ESpellTrait.Buff)
        && buffs is [var buff, ..]
        && BuffManager.TryGetInfo(buff, out var row)
            ? row
            : null;

    // ---- questions

    /// where its base can come from
    public EDropType DropType =>
        !string.IsNullOrEmpty(reference) && SpellManager.TryGetSpellInfo(reference, out var basis)
            ? basis.dropType
            : dropType;

    public ESpellLevel SpellLevel =>
        DropType switch
        {
            EDropType.Top => ESpellLevel.Boss,
            EDropType.Mid => ESpellLevel.Rare,
            _ => ESpellLevel.Normal,
        };

    public bool IsEnough(IEnumerable<SElement> offered) => IsEnough(offered.Select(orb => orb.type));

    /// whether these orbs can pay the cost, one orb for each part of it
    public bool IsEnough(IEnumerable<EElement> offered)
    {
        Span<int> left = stackalloc int[(int)EElement.None + 1];
        foreach (var element in offered)
            left[(int)element]++;
        return IsEnough(left);
    }

    /// the same with the number of orbs of each colour
    internal bool IsEnough(ReadOnlySpan<int> offered)
    {
        Span<int> left = stackalloc int[offered.Length];
        offered.CopyTo(left);
        foreach (var cost in elements ?? [])
            if (left[(int)cost.type]-- < 1)
                return false;
        return true;
    }

    /// calls the action with parameters of this spell, if it is one of these
    public void OnCustomSpell(Action<SSpellParams>? action, params string[] ids)
    {
        if (ids.Contains(name))
            action?.Invoke(new(this, CharacterPlayer.Instance, null));
    }

    static SAction BuffPlayer(SSpellParams cast) =>
        SAction.SelfBuff(CharacterPlayer.Instance, cast.Buff(0), cast.Func(0));

    /// one orb per letter; a capital that stands for a reinforced one
    static SElement[] Cost(string letters, string reinforced) =>
        [
            .. letters.Select(letter =>
                reinforced.Contains(letter)
                    ? new SElement(Colour(char.ToLowerInvariant(letter)), true)
                    : new SElement(Colour(letter))
            ),
        ];

    static EElement Colour(char letter) =>
        letter switch
        {
            'r' => EElement.Red,
            'b' => EElement.Blue,
            'y' => EElement.Yellow,
            'p' => EElement.Purple,
            'g' => EElement.Grey,
            _ => EElement.None,
        };
}
