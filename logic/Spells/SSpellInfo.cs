using Value = System.Func<MorvellanLogic.SSpellParams, int>;

namespace MorvellanLogic;

/// <summary>
/// The definition of one spell. A reinforced form takes from its base what it does not give itself:
/// no cost, no target, a cooldown of -2 and so on stand for that.
/// </summary>
public sealed record SSpellInfo
{
    public const string NoName = "None",
        Reinforced = "_Reinforced";

    /// <summary>the cooldown of a card that is destroyed by its use</summary>
    public const int Once = -1;
    const int Inherited = -2;

    /// <summary>stands for a spell that there is not</summary>
    public static readonly SSpellInfo None = new("", 0)
    {
        name = NoName,
        rank = 0,
        dropType = EDropType.Start,
        type = ESpellType.Red,
        target = ETarget.PLAYER,
    };

    static readonly Dictionary<ESpellTag, int> untagged = new() { [ESpellTag.None] = 1 };

    public string name { get; init; } = "";
    public string reinforcedName { get; init; } = NoName;

    /// <summary>1 for a reinforced form</summary>
    public int rank { get; init; }
    public EDropType dropType { get; init; }
    public ESpellType type { get; init; }
    public ESpellTrait trait { get; init; }

    /// <summary>the cost, and the orbs that the spell brings into the bag</summary>
    public SElement[]? elements { get; init; }
    public ETarget target { get; init; }

    /// <summary>turns until it can be cast again, or Once</summary>
    public int cooltime { get; init; }
    public ESnack SnackId { get; init; }

    /// <summary>the spell that this one inherits from</summary>
    public string? reference { get; init; }
    public string? texturePath { get; init; }
    public Dictionary<string, string>? effectList { get; init; }

    /// <summary>from how many to how many copies there are</summary>
    public int min { get; init; }
    public int max { get; init; }
    public Dictionary<ESpellTag, int>? tags { get; init; }
    public bool startingPool { get; init; }

    /// <summary>the buffs that the spell deals with</summary>
    public EBuff[]? buffs { get; init; }

    /// <summary>what a cast does</summary>
    public Func<SSpellParams, SAction>? actionFunc { get; init; }

    /// <summary>the spell's numbers by position and by name</summary>
    public Value[]? funcs { get; init; }
    public Dictionary<string, Value>? funcDic { get; init; }

    /// <summary>whether it may be cast now</summary>
    public Predicate<SSpellParams>? conditionFunc { get; init; }

    /// <summary>whether the player may aim it at this character</summary>
    public Func<SSpellParams, Character, bool>? targetConditionFunc { get; init; }

    /// <summary>how it answers what happens in a fight while it is in the book</summary>
    public ActionPassiveUnit<SSpellParams>? actionUnit { get; init; }

    /// <summary>The reinforced form of a catalogue entry. It gets its name from its base.</summary>
    public SSpellInfo? reinforced
    {
        get;
        init =>
            field =
                value == null ? null : value with { name = name + Reinforced, reference = name };
    }

    /// <summary>a spell that is cast</summary>
    public SSpellInfo(string name, ESpellType type, string cost, int cooltime)
    {
        this.name = name;
        this.type = type;
        this.cooltime = cooltime;
        reinforcedName = name + Reinforced;
        dropType = EDropType.Low;
        elements = Cost(cost, "RBY");
        target = type == ESpellType.Red ? ETarget.ENEMY : ETarget.PLAYER;
        (min, max) = (1, 3);
        tags = untagged;
        texturePath = "Textures/Spells/" + name;
    }

    /// <summary>
    /// A passive spell. It gives the player the buff of the same name and leaves the book.
    /// Reinforced it gives the enhanced buff.
    /// </summary>
    public SSpellInfo(EBuff buff, int value, string cost)
        : this($"{buff}", ESpellType.Passive, cost, Once)
    {
        trait = ESpellTrait.Buff;
        elements = Cost(cost, "RBYP");
        max = 1;
        buffs = [buff];
        funcs = [Is(value)];
        actionFunc = cast => cast.SelfBuff(0, cast.Func(0));
        reinforced = new();
    }

    /// <summary>a spell that a snack brings into the book</summary>
    public SSpellInfo(string name, ESnack snack, ESpellType type = ESpellType.None)
        : this(name, type, "", 0)
    {
        dropType = EDropType.Special;
        SnackId = snack;
        reference = name;
        (min, max) = (0, 0);
        tags = null;
    }

    /// <summary>
    /// A reinforced form: another cost, another cooldown, and whatever else it does not take from
    /// its base.
    /// </summary>
    public SSpellInfo(string? cost = null, int cooltime = Inherited)
    {
        this.cooltime = cooltime;
        rank = 1;
        dropType = EDropType.Special;
        type = ESpellType.None;
        target = ETarget.Undefined;
        elements = cost == null ? null : Cost(cost, "RBY");
    }

    /// <summary>What it lacks is taken from its base.</summary>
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
                ?? (
                    kind == ESpellType.Passive && basis.buffs is [var buff, ..]
                        ? [buff + 1]
                        : basis.buffs
                ),
            funcs = Fill(funcs, basis.funcs),
            actionFunc = actionFunc ?? basis.actionFunc,
            conditionFunc = conditionFunc ?? basis.conditionFunc,
            targetConditionFunc = targetConditionFunc ?? basis.targetConditionFunc,
            effectList = effectList ?? basis.effectList,
            texturePath = texturePath ?? basis.texturePath,
            funcDic = Catalogue.Join(funcDic, basis.funcDic),
            actionUnit =
                actionUnit == null ? basis.actionUnit : actionUnit.FillFrom(basis.actionUnit),
        };
    }

    /// <summary>Numbers that the list does not reach are those of the base.</summary>
    static Value[]? Fill(Value[]? own, Value[]? basis) =>
        own == null || basis == null || own.Length >= basis.Length
            ? own ?? basis
            : [.. own, .. basis[own.Length..]];

    /// <summary>a number that never changes</summary>
    public static Value Is(int value) => _ => value;

    /// <summary>its name, or that of the spell that it reinforces</summary>
    public string BaseName => reference ?? name;

    public string Title => Terms.Find(GetLocalizedNameTerm()) ?? "";
    public string Description => Terms.Find(GetLocalizedDescTerm()) ?? "";

    public string GetLocalizedNameTerm() =>
        FindBuff()?.GetLocalizedNameTerm() ?? Term("Name", "", "|Common/#Enhanced_Append");

    public string GetLocalizedDescTerm() =>
        trait.HasFlag(ESpellTrait.Buff)
            ? FindBuff()?.GetLocalizedDescTerm() ?? "Common/#NULL"
            : Term("Desc", "_Desc", "");

    /// <summary>
    /// Without words of its own a snack's spell has those of the snack, and a reinforced form those
    /// of its base.
    /// </summary>
    string Term(string part, string ofSnack, string ofBase)
    {
        string own = $"Spell/#Spell_{name}_{part}";
        return Terms.Has(own) ? own
            : SnackId != ESnack.None ? $"Snack/#Snack_{SnackId}{ofSnack}"
            : name.Contains(Reinforced) ? $"Spell/#Spell_{BaseName}_{part}{ofBase}"
            : own;
    }

    SBuff? FindBuff() =>
        trait.HasFlag(ESpellTrait.Buff)
        && buffs is [var buff, ..]
        && BuffManager.TryGetInfo(buff, out var row)
            ? row
            : null;

    /// <summary>where its base can come from</summary>
    public EDropType DropType =>
        !string.IsNullOrEmpty(reference) && SpellManager.TryGetInfo(reference, out var basis)
            ? basis.dropType
            : dropType;

    public ESpellLevel SpellLevel =>
        DropType switch
        {
            EDropType.Top => ESpellLevel.Boss,
            EDropType.Mid => ESpellLevel.Rare,
            _ => ESpellLevel.Normal,
        };

    public bool IsEnough(IEnumerable<SElement> offered) =>
        IsEnough(offered.Select(orb => orb.type));

    /// <summary>whether these orbs can pay the cost, one orb for each part of it</summary>
    public bool IsEnough(IEnumerable<EElement> offered)
    {
        Span<int> left = stackalloc int[(int)EElement.None + 1];
        foreach (var element in offered)
            left[(int)element]++;
        return IsEnough(left);
    }

    /// <summary>the same with the number of orbs of each colour</summary>
    internal bool IsEnough(ReadOnlySpan<int> offered)
    {
        Span<int> left = stackalloc int[offered.Length];
        offered.CopyTo(left);
        foreach (var cost in elements ?? [])
            if (left[(int)cost.type]-- < 1)
                return false;
        return true;
    }

    /// <summary>calls the action with parameters of this spell, if it is one of these</summary>
    public void OnCustomSpell(Action<SSpellParams>? action, params string[] ids)
    {
        if (ids.Contains(name))
            action?.Invoke(new(this, CharacterPlayer.Instance, null));
    }

    /// <summary>one orb per letter; a capital that stands for a reinforced one</summary>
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
