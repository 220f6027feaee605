using Value = System.Func<MorvellanLogic.SRelic, int>;

namespace MorvellanLogic;

/// <summary>The catalogue entry of a relic.</summary>
public sealed record SRelic(string name, EDropType dropType)
{
    public enum EShowType
    {
        Never,
        Always,

        /// <summary>The counter is shown only during a fight and is reset for the next.</summary>
        Combat,
    }

    static readonly Dictionary<ESpellTag, int> untagged = new() { [ESpellTag.None] = 1 };

    public EShowType showType { get; init; }

    /// <summary>The initial value of the relic's counter.</summary>
    public int initValue { get; init; } = 1;
    public bool startingPool { get; init; }

    /// <summary>The play styles that the relic supports, each with its weight.</summary>
    public Dictionary<ESpellTag, int>? tags { get; init; } = untagged;

    /// <summary>Sets <see cref="tags"/> with the default weight of each tag.</summary>
    public ESpellTag[] Tags
    {
        init => tags = value.ToDictionary(tag => tag, DefaultWeight);
    }

    /// <summary>
    /// The buffs that the description refers to as B0, B1 and so on. Hooks may read them too.
    /// </summary>
    public EBuff[]? buffs { get; init; }

    /// <summary>
    /// The numbers that hooks and the description share: by index here, by name in funcDic.
    /// </summary>
    public Value[]? funcs { get; init; }
    public Dictionary<string, Value>? funcDic { get; init; }

    /// <summary>The hooks that react to events in a fight.</summary>
    public ActionPassiveUnit<SRelic>? actionUnit { get; init; }

    /// <summary>Whether the relic carries the lasting effect of a snack.</summary>
    public bool isSnackRelic { get; init; }

    /// <summary>The held relic, or null for the entry in the catalogue.</summary>
    public Relic? self { get; init; }

    /// <summary>The relic's counter, or 0 if the player does not have the relic.</summary>
    public int value => Player.GetRelicValue(name);

    public int Func(int idx) => funcs![idx](this);

    public int Func(string name) => funcDic![name](this);

    static int DefaultWeight(ESpellTag tag) =>
        tag switch
        {
            ESpellTag.Draw or ESpellTag.None => 1,
            ESpellTag.Health or ESpellTag.Passive => 2,
            ESpellTag.Concentration => 3,
            ESpellTag.FirePower => 4,
            _ => 5,
        };

    static CharacterPlayer? Owner => CharacterPlayer.Instance;

    /// <summary>A constant, for funcs and funcDic.</summary>
    public static Value Is(int value) => _ => value;

    /// <summary>The current value (the number on the icon), for funcs and funcDic.</summary>
    public static int Own(SRelic relic) => relic.value;

    /// <summary>
    /// A hook that gives the player every listed buff. Each amount is the number with the same
    /// index in funcs or, without funcs, the number named after the buff.
    /// </summary>
    public static SAction GiveBuffs(SRelic relic, Character _) =>
        [
            .. relic.buffs!.Select(
                (buff, i) =>
                    relic.SelfBuff(i, relic.funcs == null ? relic.Func($"{buff}") : relic.Func(i))
            ),
        ];

    /// <summary>A hook that gives the player "Amount" of the first listed buff.</summary>
    public static SAction GiveAmount(SRelic relic, Character _) =>
        relic.SelfBuff(0, relic.Func("Amount"));

    /// <summary>Counts the cards of one colour in the book of the current fight.</summary>
    public static int CountCards(ESpellType colour) =>
        SpellBookCharacter.Instance?.Spells.Count(card => card.Info.type == colour) ?? 0;

    /// <summary>Creates a spell hook that runs only for spells of one colour.</summary>
    public static Func<SRelic, Character, SSpellParams, SAction> Each(
        ESpellType colour,
        Func<SRelic, Character, SAction> hook
    ) => (relic, owner, cast) => cast.info.type == colour ? hook(relic, owner) : [];

    /// <summary>Adds points to the relic's counter.</summary>
    public SAction Gain(int points) => SAction.AddRelic(Owner, name, points);

    public SAction Lose(int points) => Gain(-points);

    public SAction Set(int points) => SAction.SetRelic(Owner, name, points);

    /// <summary>
    /// Adds points, then runs the action once for every full step. The remainder is kept.
    /// </summary>
    public SAction Every(int step, int points, SAction action) =>
        SAction.AddIterateRelic(Owner, name, points, step, action);

    /// <summary>
    /// Returns the player's points of <c>buffs[idx]</c>, or -1 if the player lacks it.
    /// </summary>
    public int Held(int idx) => Owner?.GetBuff(buffs![idx], -1) ?? -1;

    /// <summary>Gives the player <c>buffs[idx]</c>.</summary>
    public SAction SelfBuff(int idx, int points) => SAction.SelfBuff(Owner, buffs![idx], points);

    /// <summary>
    /// Runs the timed hook of <c>buffs[idx]</c> now, if the player holds that buff.
    /// </summary>
    public SAction ActAgain(int idx) =>
        Owner?.Held(buffs![idx])?.Info is { actionUnit.onTimeActions: { } hooks } buff
            ? hooks.Values.First()(buff, Owner)
            : [];

    public SAction SelfShield(int shield) => SAction.SelfShield(Owner, shield, EShieldType.Plain);

    public SAction SelfHeal(int heal) => SAction.SelfHeal(Owner, heal);

    /// <summary>Changes the player's maximum health; the amount may be negative.</summary>
    public SAction HealMax(int health) => SAction.HealMax(Owner, health, Owner!);

    /// <summary>Draws orbs of any colour.</summary>
    public SAction Draw(int count, ETimeLimit time = ETimeLimit.NOW) =>
        SAction.Draw(Owner, count, time, EElement.None);

    /// <summary>
    /// Changes how many orbs the player keeps between turns, for the rest of the fight.
    /// </summary>
    public SAction Keep(int count) => SAction.AddDrawCapacity(Owner, count, ETimeLimit.BATTLE);

    public SAction AttackAll(int damage, EDamageType type = 0) =>
        SAction.Attack(Owner, damage, type, Owner?.AllTargets ?? []);

    /// <summary>Attacks a random enemy.</summary>
    public SAction AttackOne(int damage, EDamageType type = 0) =>
        SAction.OnRandomTarget(Owner, enemy => SAction.Attack(Owner, damage, type, enemy));

    /// <summary>Gives a character <c>buffs[idx]</c>.</summary>
    public SAction Give(Character to, int idx, int points) =>
        SAction.Buff(Owner, buffs![idx], points, to);

    public SAction GiveAll(int idx, int points) =>
        SAction.Buff(Owner, buffs![idx], points, Owner?.AllTargets ?? []);

    /// <summary>Gives a random enemy <c>buffs[idx]</c>.</summary>
    public SAction GiveOne(int idx, int points) =>
        SAction.OnRandomTarget(Owner, enemy => Give(enemy, idx, points));

    public string GetLocalizedNameTerm() => $"Relic/#Relic_{ShownName}_Name";

    public string GetLocalizedDescTerm() => $"Relic/#Relic_{ShownName}_Desc";

    string ShownName => RelicManager.aliases.GetValueOrDefault(name, name);

    public string Title => Terms.Find(GetLocalizedNameTerm()) ?? "";

    /// <summary>The localised description with the relic's numbers filled in.</summary>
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
