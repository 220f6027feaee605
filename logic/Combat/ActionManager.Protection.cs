using static MorvellanLogic.EBuff;

namespace MorvellanLogic;

/// <summary>A buff that stops hits, and the most health that one of them still takes.</summary>
public readonly record struct HitProtection(EBuff Buff, int Left);

/// <summary>Foresees the hits that take less health than a card promises.</summary>
public static partial class ActionManager
{
    /// <summary>
    /// What protects all the targets from every hit of a card. Null if a hit would take what it
    /// should, or if shields take all.
    /// </summary>
    public static HitProtection? ProtectionFrom(SpellCore card, params Character[] targets)
    {
        if (
            targets is []
            || card.Info.actionFunc == null
            || !Array.TrueForAll(targets, it => it.Held(AbsoluteBarrier, UltimateShield) != null)
        )
            return null;
        using var preview = Player.Preview();
        int? most = null;
        foreach (var (action, target, damage, type) in HitsOf(Foresee(card, targets)))
        {
            int health = targets.Contains(target) ? Divide(target, damage, type).Health : 0;
            if (health <= 0)
                continue;
            int left = Prevent(target, health, action, type).Health;
            if (left >= health)
                return null;
            most = Math.Max(left, most ?? 0);
        }
        return most is { } taken ? new(taken > 0 ? UltimateShield : AbsoluteBarrier, taken) : null;
    }

    /// <summary>What a card would do to these targets now. Its entry must have an action.</summary>
    public static SAction Foresee(SpellCore card, Character[] targets) =>
        Build(
            new(card.Info with { target = card.TargetType }, CharacterPlayer.Instance, card)
            {
                to = targets,
            }
        );

    static IEnumerable<(SAction, Character, int Damage, EDamageType)> HitsOf(SAction action)
    {
        if (action.condition?.Invoke(action) == false)
            yield break;
        var hit = action.Redefined;
        if (hit.type == SAction.EType.Attack)
            foreach (var amount in hit.GetAmounts(false, null))
            foreach (var (target, damage) in amount.pValue ?? [])
                yield return (hit, target, damage, amount.damageType);
        foreach (var child in action.children ?? [])
        foreach (var later in HitsOf(child))
            yield return later;
    }
}
