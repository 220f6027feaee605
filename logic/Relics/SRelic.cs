using Value = System.Func<MorvellanLogic.SRelic, int>;

namespace MorvellanLogic;

/// What a relic is and does.
public sealed record SRelic(string name, EDropType dropType)
{
    public enum EShowType
    {
        Never,
        Always,

        /// counts within a fight and starts anew in the next
        Combat,
    }

    static readonly Dictionary<ESpellTag, int> untagged = new() { [ESpellTag.None] = 1 };

    public EShowType showType { get; init; }

    /// where the relic's counter begins
    public int initValue { get; init; } = 1;
    public bool startingPool { get; init; }

    /// what it is about, and how much so
    public Dictionary<ESpellTag, int>? tags { get; init; } = untagged;

    /// what it is about, as much as is usual
    public ESpellTag[] Tags
    {
        init => tags = value.ToDictionary(tag => tag, UsualWeight);
    }

    /// the buffs that it deals with
    public EBuff[]? buffs { get; init; }

    /// the numbers of the relic by position and by name
    public Value[]? funcs { get; init; }
    public Dictionary<string, Value>? funcDic { get; init; }

    /// how it answers what happens in a fight
    public ActionPassiveUnit<SRelic>? actionUnit { get; init; }

    /// stands for what a snack does to a run
    public bool isSnackRelic { get; init; }

    /// the relic that the player holds; none in the catalogue
    public Relic? self { get; init; }

    /// its counter, 0 while the player does not have it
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

    // ---- what entries are written with

    static CharacterPlayer? Owner => CharacterPlayer.Instance;

    /// a number that never changes
    public static Value Is(int value) => _ => value;

    /// the number on the icon
    public static int Own(SRelic relic) => relic.value;

    /// A hook that gives the player each of its buffs, as much as the number at the same place or with the
    /// name of the buff.
    public static SAction GiveBuffs(SRelic relic, Character owner) =>
        [
            .. relic.buffs!.Select(
                (buff, i) =>
                    relic.SelfBuff(i, relic.funcs == null ? relic.Func($"{buff}") : relic.Func(i))
            ),
        ];

    /// a hook that gives the player the first of its buffs, as much as "Amount"
    public static SAction GiveAmount(SRelic relic, Character owner) =>
        relic.SelfBuff(0, relic.Func("Amount"));

    /// the cards of one colour in the book of this fight
    public static int CountCards(ESpellType colour) =>
        SpellBookCharacter.Instance?.Spells.Count(card => card.Info.type == colour) ?? 0;

    /// a hook for spells of one colour
    public static Func<SRelic, Character, SSpellParams, SAction> Each(
        ESpellType colour,
        Func<SRelic, Character, SAction> answer
    ) => (relic, owner, cast) => cast.info.type == colour ? answer(relic, owner) : [];

    /// lets its counter grow
    public SAction Gain(int points) => SAction.AddRelic(Owner, name, points);

    public SAction Lose(int points) => Gain(-points);

    public SAction Set(int points) => SAction.SetRelic(Owner, name, points);

    /// Counts points up. The action runs once for every full step, and the rest stays.
    public SAction Every(int step, int points, SAction action) =>
        SAction.AddIterateRelic(Owner, name, points, step, action);

    /// how much the player has of a buff of its list, -1 for nothing
    public int Held(int idx) => Owner?.GetBuff(buffs![idx], -1) ?? -1;

    /// gives the player a buff of its list
    public SAction SelfBuff(int idx, int points) => SAction.SelfBuff(Owner, buffs![idx], points);

    /// lets a buff of its list that the player has do at once what it does each turn
    public SAction ActAgain(int idx) =>
        Owner?.Held(buffs![idx])?.Info is { actionUnit.onTimeActions: { } hooks } buff
            ? hooks.Values.First()(buff, Owner)
            : [];

    public SAction SelfShield(int shield) => SAction.SelfShield(Owner, shield, EShieldType.Plain);

    public SAction SelfHeal(int heal) => SAction.SelfHeal(Owner, heal);

    /// more maximum health, or less
    public SAction HealMax(int health) => SAction.HealMax(Owner, health, Owner!);

    /// draws orbs of any colour
    public SAction Draw(int count, ETimeLimit time = ETimeLimit.NOW) =>
        SAction.Draw(Owner, count, time, EElement.None);

    /// lets the player keep more orbs over the end of a turn in this fight
    public SAction Keep(int count) => SAction.AddDrawCapacity(Owner, count, ETimeLimit.BATTLE);

    public SAction AttackAll(int damage, EDamageType type = 0) =>
        SAction.Attack(Owner, damage, type, Owner?.AllTargets ?? []);

    /// hits an enemy whom chance picks
    public SAction AttackOne(int damage, EDamageType type = 0) =>
        SAction.OnRandomTarget(Owner, enemy => SAction.Attack(Owner, damage, type, enemy));

    /// gives somebody a buff of its list
    public SAction Give(Character to, int idx, int points) =>
        SAction.Buff(Owner, buffs![idx], points, to);

    public SAction GiveAll(int idx, int points) =>
        SAction.Buff(Owner, buffs![idx], points, Owner?.AllTargets ?? []);

    /// gives it to an enemy whom chance picks
    public SAction GiveOne(int idx, int points) =>
        SAction.OnRandomTarget(Owner, enemy => Give(enemy, idx, points));

    // ---- texts

    public string GetLocalizedNameTerm() => $"Relic/#Relic_{name}_Name";

    public string GetLocalizedDescTerm() => $"Relic/#Relic_{name}_Desc";

    public string Title => Terms.Find(GetLocalizedNameTerm()) ?? "";

    /// the text with the relic's numbers in it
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
