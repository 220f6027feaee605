using Value = System.Func<MorvellanLogic.SRelic, int>;

namespace MorvellanLogic;

/// <summary>What a relic is and does.</summary>
public sealed record SRelic(string name, EDropType dropType)
{
    public enum EShowType
    {
        Never,
        Always,

        /// <summary>counts within a fight and starts anew in the next</summary>
        Combat,
    }

    static readonly Dictionary<ESpellTag, int> untagged = new() { [ESpellTag.None] = 1 };

    public EShowType showType { get; init; }

    /// <summary>where the relic's counter begins</summary>
    public int initValue { get; init; } = 1;
    public bool startingPool { get; init; }

    /// <summary>what it is about, and how much so</summary>
    public Dictionary<ESpellTag, int>? tags { get; init; } = untagged;

    /// <summary>what it is about, as much as is usual</summary>
    public ESpellTag[] Tags
    {
        init => tags = value.ToDictionary(tag => tag, UsualWeight);
    }

    /// <summary>the buffs that it deals with</summary>
    public EBuff[]? buffs { get; init; }

    /// <summary>the numbers of the relic by position and by name</summary>
    public Value[]? funcs { get; init; }
    public Dictionary<string, Value>? funcDic { get; init; }

    /// <summary>how it answers what happens in a fight</summary>
    public ActionPassiveUnit<SRelic>? actionUnit { get; init; }

    /// <summary>stands for what a snack does to a run</summary>
    public bool isSnackRelic { get; init; }

    /// <summary>the relic that the player holds; none in the catalogue</summary>
    public Relic? self { get; init; }

    /// <summary>its counter, 0 while the player does not have it</summary>
    public int value => Player.GetRelicValue(name);

    public int Func(int idx) => funcs![idx](this);

    public int Func(string name) => funcDic![name](this);

    static int UsualWeight(ESpellTag tag) =>
        tag switch
        {
            ESpellTag.Draw or ESpellTag.None => 1,
            ESpellTag.Health or ESpellTag.Passive => 2,
            ESpellTag.Concentration => 3,
            ESpellTag.FirePower => 4,
            _ => 5,
        };

    static CharacterPlayer? Owner => CharacterPlayer.Instance;

    /// <summary>a number that never changes</summary>
    public static Value Is(int value) => _ => value;

    /// <summary>the number on the icon</summary>
    public static int Own(SRelic relic) => relic.value;

    /// <summary>
    /// A hook that gives the player each of its buffs, as much as the number at the same place or
    /// with the name of the buff.
    /// </summary>
    public static SAction GiveBuffs(SRelic relic, Character owner) =>
        [
            .. relic.buffs!.Select(
                (buff, i) =>
                    relic.SelfBuff(i, relic.funcs == null ? relic.Func($"{buff}") : relic.Func(i))
            ),
        ];

    /// <summary>a hook that gives the player the first of its buffs, as much as "Amount"</summary>
    public static SAction GiveAmount(SRelic relic, Character owner) =>
        relic.SelfBuff(0, relic.Func("Amount"));

    /// <summary>the cards of one colour in the book of this fight</summary>
    public static int CountCards(ESpellType colour) =>
        SpellBookCharacter.Instance?.Spells.Count(card => card.Info.type == colour) ?? 0;

    /// <summary>a hook for spells of one colour</summary>
    public static Func<SRelic, Character, SSpellParams, SAction> Each(
        ESpellType colour,
        Func<SRelic, Character, SAction> answer
    ) => (relic, owner, cast) => cast.info.type == colour ? answer(relic, owner) : [];

    /// <summary>lets its counter grow</summary>
    public SAction Gain(int points) => SAction.AddRelic(Owner, name, points);

    public SAction Lose(int points) => Gain(-points);

    public SAction Set(int points) => SAction.SetRelic(Owner, name, points);

    /// <summary>
    /// Counts points up. The action runs once for every full step, and the rest stays.
    /// </summary>
    public SAction Every(int step, int points, SAction action) =>
        SAction.AddIterateRelic(Owner, name, points, step, action);

    /// <summary>how much the player has of a buff of its list, -1 for nothing</summary>
    public int Held(int idx) => Owner?.GetBuff(buffs![idx], -1) ?? -1;

    /// <summary>gives the player a buff of its list</summary>
    public SAction SelfBuff(int idx, int points) => SAction.SelfBuff(Owner, buffs![idx], points);

    /// <summary>
    /// lets a buff of its list that the player has do at once what it does each turn
    /// </summary>
    public SAction ActAgain(int idx) =>
        Owner?.Held(buffs![idx])?.Info is { actionUnit.onTimeActions: { } hooks } buff
            ? hooks.Values.First()(buff, Owner)
            : [];

    public SAction SelfShield(int shield) => SAction.SelfShield(Owner, shield, EShieldType.Plain);

    public SAction SelfHeal(int heal) => SAction.SelfHeal(Owner, heal);

    /// <summary>more maximum health, or less</summary>
    public SAction HealMax(int health) => SAction.HealMax(Owner, health, Owner!);

    /// <summary>draws orbs of any colour</summary>
    public SAction Draw(int count, ETimeLimit time = ETimeLimit.NOW) =>
        SAction.Draw(Owner, count, time, EElement.None);

    /// <summary>lets the player keep more orbs over the end of a turn in this fight</summary>
    public SAction Keep(int count) => SAction.AddDrawCapacity(Owner, count, ETimeLimit.BATTLE);

    public SAction AttackAll(int damage, EDamageType type = 0) =>
        SAction.Attack(Owner, damage, type, Owner?.AllTargets ?? []);

    /// <summary>hits an enemy whom chance picks</summary>
    public SAction AttackOne(int damage, EDamageType type = 0) =>
        SAction.OnRandomTarget(Owner, enemy => SAction.Attack(Owner, damage, type, enemy));

    /// <summary>gives somebody a buff of its list</summary>
    public SAction Give(Character to, int idx, int points) =>
        SAction.Buff(Owner, buffs![idx], points, to);

    public SAction GiveAll(int idx, int points) =>
        SAction.Buff(Owner, buffs![idx], points, Owner?.AllTargets ?? []);

    /// <summary>gives it to an enemy whom chance picks</summary>
    public SAction GiveOne(int idx, int points) =>
        SAction.OnRandomTarget(Owner, enemy => Give(enemy, idx, points));

    public string GetLocalizedNameTerm() => $"Relic/#Relic_{name}_Name";

    public string GetLocalizedDescTerm() => $"Relic/#Relic_{name}_Desc";

    public string Title => Terms.Find(GetLocalizedNameTerm()) ?? "";

    /// <summary>the text with the relic's numbers in it</summary>
    public string Description
    {
        get
        {
            string text = Terms.Find(GetLocalizedDescTerm()) ?? "";
            for (int i = 0; i < funcs?.Length; i++)
                text = text.Replace($"{{[N{i}]}}", $"{Func(i)}");
            foreach (var (key, _) in funcDic ?? [])
                text = text.Replace($"{{[{key}]}}", $"{Func(key)}");
            return text;
        }
    }
}
