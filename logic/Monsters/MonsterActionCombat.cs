using System.Text.Json.Serialization;
using static MorvellanLogic.MonsterSubAction;
using static MorvellanLogic.MonsterSubAction.ETarget;

namespace MorvellanLogic;

/// <summary>An action that a monster has planned, with its random amounts already drawn.</summary>
public sealed class MonsterActionCombat
{
    public bool HiddenIcon;
    public int ActionId = -1;
    public int ChangePhaseTo = -1;
    public MonsterSubActionCombat[] SubActions = [];

    /// <summary>Used by deserialization.</summary>
    public MonsterActionCombat() { }

    public MonsterActionCombat(MonsterAction from, float rate)
    {
        ActionId = from.ActionId;
        ChangePhaseTo = from.ChangePhaseTo;
        SubActions = from switch
        {
            { SubActions: [] } => [],
            { SubActionsType: MonsterAction.ESubActionsType.Random, SubActions: var all } =>
            [
                new(all[Player.Range(0, all.Length, "")], rate),
            ],
            _ => Array.ConvertAll(from.SubActions, one => new MonsterSubActionCombat(one, rate)),
        };
    }

    /// <summary>Builds one SAction for each sub-action, aimed at the current targets.</summary>
    public SAction[] AsActionStructArray(CharacterEnemy actor)
    {
        var actions = Array.ConvertAll(SubActions, one => one.AsActionStruct(actor));
        if (ChangePhaseTo >= 0 && actions is [.., var last])
            actions[^1] = SAction.Concatenate(last, SAction.Phase(actor, ChangePhaseTo, false));
        return Array.ConvertAll(actions, action => action.SetCaster(actor));
    }

    public EEnemyActionType GetIntention() => MonsterSubActionCombat.Join(SubActions);

    /// <summary>The single effects, without their groups.</summary>
    [JsonIgnore]
    public IEnumerable<MonsterSubActionCombat> Effects =>
        SubActions.SelectMany(static one => one.Effects);

    /// <summary>The first sub-action of a type, or null.</summary>
    public MonsterSubActionCombat? GetActionByType(EType type) =>
        MonsterSubActionCombat.Find(SubActions, type);
}

/// <summary>One effect of a planned action, or a group of effects.</summary>
public sealed class MonsterSubActionCombat
{
    [JsonConverter(typeof(JsonStringEnumConverter<EType>))]
    public EType SubActionType;

    [JsonConverter(typeof(JsonStringEnumConverter<MonsterSubAction.ETarget>))]
    public MonsterSubAction.ETarget Target;

    [JsonConverter(typeof(JsonStringEnumConverter<EBuff>))]
    public EBuff Buff;

    /// <summary>The monsters that will be summoned.</summary>
    public string[] SummonMonsterKeys = [];
    public int Amount = 1;
    public int RepeatCount = 1;
    public bool isStrongBuffIcon;

    /// <summary>The effects of a group. If there are any, the other fields are ignored.</summary>
    public MonsterSubActionCombat[] SubActions = [];

    /// <summary>Used by deserialization.</summary>
    public MonsterSubActionCombat() { }

    public MonsterSubActionCombat(MonsterSubAction from, float rate)
    {
        if (from.SubActions is [_, ..] group)
        {
            SubActions = Array.ConvertAll(group, one => new MonsterSubActionCombat(one, rate));
            return;
        }
        SubActionType = from.SubActionType;
        Target = from.Target;
        Buff = from.Buff;
        RepeatCount = from.RepeatCount;
        isStrongBuffIcon = from.isStrongBuffIcon;
        Amount = from.Amount switch
        {
            [] => 1,
            [var only] => only,
            [var low, var high, ..] => Player.Range(low, high, "서브액션 - Amount"),
        };
        if (from.SummonMonsterKeys != null)
            SummonMonsterKeys = Pick(from.SummonMonsterKeys, Amount);
        if (SubActionType is >= EType.Attack and <= EType.Heal)
            Amount = Math.Max(1, Amount < 2 ? Amount : Amount + (int)MathF.Ceiling(rate * Amount));
    }

    /// <summary>
    /// Draws count candidates. Every candidate is drawn once before any is repeated.
    /// </summary>
    static string[] Pick(string[] candidates, int count)
    {
        if (candidates.Length == 0 || count < 1)
            return [];
        string[] deck = [.. candidates],
            picked = new string[count];
        Player.Shuffle(deck, "셔플: 서브액션 - 몬스터 소환");
        for (int i = 0; i < count; i++)
        {
            if (i > 0 && i % deck.Length == 0)
                Player.Shuffle(deck, "셔플: 서브액션 - 몬스터 소환2");
            picked[i] = deck[i % deck.Length];
        }
        return picked;
    }

    public SAction AsActionStruct(CharacterEnemy actor)
    {
        if (SubActions.Length > 0)
            return SAction.Concatenate(
                Array.ConvertAll(SubActions, one => one.AsActionStruct(actor))
            );
        var action = SubActionType switch
        {
            EType.Attack => SAction.Attack(actor, Amount, EDamageType.Direct, ThePlayer),
            EType.Shield => SAction.Shield(actor, Amount, EShieldType.Direct, Targets(actor)),
            EType.Buff => SAction.Buff(actor, Buff, Amount, Targets(actor)),
            EType.Debuff => SAction.Buff(actor, Buff, Amount, ThePlayer),
            EType.Heal => SAction.Heal(actor, Amount, Targets(actor)),
            EType.Summon when SummonMonsterKeys.Length > 0 => SAction.Concatenate(
                Array.ConvertAll(
                    SummonMonsterKeys,
                    key => SAction.Summon(actor, EnemyDef.GetKey(key))
                )
            ),
            EType.GrayElement => SAction.ElementAdd(
                actor,
                EElement.Grey,
                Amount,
                false,
                EElementCont.Used
            ),
            EType.SpellDeny => SAction.SpellDeny(
                actor,
                ESpellSelectType.RANDOM,
                ESpellSelectFilter.None,
                Amount
            ),
            EType.DropAll => SAction.DropAll(actor, true),
            EType.Steal => SAction.Steal(actor, EElement.None, Amount, EElementCont.Drawed),
            _ => SAction.None(),
        };
        return RepeatCount > 1 ? action.SetRepeatCount(RepeatCount) : action;
    }

    static Character[] ThePlayer => CharacterPlayer.Instance is { } player ? [player] : [];

    Character[] Targets(CharacterEnemy actor)
    {
        if (Target == Self || actor.Camp is not { } camp)
            return [actor];
        var others = camp.Characters.Where(character => character != actor);
        return Target switch
        {
            All => [.. camp.Characters],
            Others => [.. others],
            Another => [.. MorvellanCoreUtil.Random(others, 1)],
            MostHPLost =>
            [
                .. camp.Characters.OrderByDescending(static who => who.LostHealth).Take(1),
            ],
            _ => [actor],
        };
    }

    [JsonIgnore]
    internal IEnumerable<MonsterSubActionCombat> Effects =>
        SubActions.Length > 0 ? SubActions.SelectMany(static one => one.Effects) : [this];

    public EEnemyActionType GetIntention() =>
        SubActions.Length > 0
            ? Join(SubActions)
            : SubActionType switch
            {
                EType.Attack => EEnemyActionType.Attack,
                EType.Shield => EEnemyActionType.Shield,
                EType.Buff or EType.Heal => isStrongBuffIcon
                    ? EEnemyActionType.StrongBuff
                    : EEnemyActionType.Buff,
                EType.Debuff => isStrongBuffIcon
                    ? EEnemyActionType.StrongDebuff
                    : EEnemyActionType.Debuff,
                EType.Summon => EEnemyActionType.Summon,
                EType.GrayElement => EEnemyActionType.GreyElement,
                EType.SpellDeny => EEnemyActionType.SpellDeny,
                EType.DropAll => EEnemyActionType.DropAll,
                EType.Steal => EEnemyActionType.Steal,
                _ => 0,
            };

    internal static EEnemyActionType Join(MonsterSubActionCombat[] subActions)
    {
        EEnemyActionType joined = 0;
        foreach (var one in subActions)
        {
            var intention = one.GetIntention();
            if ((joined & intention).HasFlag(EEnemyActionType.Attack))
                MorvellanCoreUtil.LogWarning(
                    "Multiple attack sub actions are exist in a single action. "
                        + "damage and repeat count can be untrustful"
                );
            joined |= intention;
        }
        return joined;
    }

    public MonsterSubActionCombat? GetActionByType(EType type) =>
        Find(SubActions, type) ?? (SubActionType == type ? this : null);

    internal static MonsterSubActionCombat? Find(MonsterSubActionCombat[] subActions, EType type)
    {
        foreach (var one in subActions)
            if (one.GetActionByType(type) is { } found)
                return found;
        return null;
    }
}
