/*
 * Takes health, maximum health, spells, relics, ether and gold from the player, and lets relics
 * soften or answer the loss. Lose is the entry point: it trims the penalty to what is owned, lets
 * "GoldenChain" swap health for gold, requests the notice and then applies the parts in a fixed
 * order. Relic effects call Lose or Gain again, and their notice tasks are gathered into the same
 * list. The state changes do not wait for those tasks.
 */
using static MorvellanLogic.RelicId;

namespace MorvellanLogic;

/// <summary>Applies penalties, as modified by relics.</summary>
partial class PlayerJourney
{
    /// <summary>
    /// Applies a penalty, limited to what the player has. The tasks end when the notices are
    /// closed.
    /// </summary>
    public static List<Task> Lose(
        Reward penalty,
        SRewardReason reason = default,
        bool showNotice = true,
        bool force = false
    )
    {
        // The force argument lifts only the check for a player without health. A missing run still
        // ends the call.
        if (WritableJourney == null || Health < 1 && !force)
            return [];
        // Trims the caller's own lists in place, so a penalty should not be kept and reused.
        penalty.Spells?.RemoveAll(spell => !HasSpell(spell));
        penalty.Relics?.RemoveAll(relic => !HasRelic(relic));
        penalty.Ether = Math.Min(penalty.Ether, EtherCount);
        penalty.Gold = Math.Min(penalty.Gold, Gold);
        // Comes before the check for content because gold may pay for the whole health loss, and
        // before the notice so that it shows what is left.
        List<Task> shown = [.. penalty.Health > 0 ? PayForHealth(penalty) : []];
        if (!penalty.HasContent())
            return shown;

        if (showNotice)
            shown.Add(IRunScreen.Current.ShowLoss(penalty, reason));
        if (penalty.Health > 0)
            shown.AddRange(LoseHealth(penalty));
        if (penalty.HealthMax > 0)
            shown.AddRange(LoseHealthMax(penalty));
        foreach (string spell in penalty.Spells ?? [])
            DelSpell(spell);
        foreach (string relic in penalty.Relics ?? [])
            shown.AddRange(LoseRelic(relic));
        if (penalty.Ether > 0)
            EtherCount -= penalty.Ether;
        if (penalty.Gold > 0)
        {
            // "GoldenChain" may have spent gold since the amount was capped above; the Gold setter
            // stops at 0.
            Gold -= penalty.Gold;
            shown.AddRange(
                TriggerRelic(GoldRelicB, relic => Gain(new() { Health = relic.Func(0) }))
            );
        }
        return shown;
    }

    public static Task LoseAndWait(Reward penalty, SRewardReason reason = default) =>
        Task.WhenAll(Lose(penalty, reason));

    /// <summary>Applies the penalty if the run has the option.</summary>
    public static List<Task> Penalize(EOption option, Reward penalty) =>
        HasOption(option) ? Lose(penalty, SRewardReason.FromDifficulty(option)) : [];

    static List<Task> PayForHealth(Reward penalty) =>
        TriggerRelic(
            GoldenChain,
            relic =>
            {
                // One gold saves one health, up to a share of the loss. If relic.Func(0) is 2, a
                // loss of 10 costs 5 gold and 5 health, or 3 gold and 7 health if only 3 gold is
                // left. The nested Lose carries gold alone, so it does not come back here.
                int paid = GoldForHealth(penalty.Health);
                penalty.Health -= paid;
                return Lose(new() { Gold = paid }, SRewardReason.FromRelic(relic.name));
            },
            _ => Health > 1
        );

    /// <summary>How much of a loss of health outside fights "GoldenChain" pays in gold.</summary>
    public static int GoldForHealth(int lost) =>
        GetCustomRelic(GoldenChain) is { } chain && Health > 1
            ? Math.Min(Gold, lost / chain.Func(0))
            : 0;

    /// <summary>Whether a loss outside fights takes this health, and no relic revives the player.</summary>
    public static bool IsDeadly(int lost, int health) =>
        GetRelicValue(BerserkerRelicC) < 1 && lost - GoldForHealth(lost) >= health;

    static List<Task> LoseHealth(Reward penalty)
    {
        // Leaves at least 1 health. The inner Max keeps the loss from turning negative when health
        // is already 0.
        if (penalty.DontKillPlayer)
            penalty.Health = Math.Min(penalty.Health, Math.Max(Health - 1, 0));
        // Must precede the relic trigger, whose condition looks at the reduced health.
        Health -= penalty.Health;
        List<Task> shown =
        [
            .. TriggerRelic(BerserkerRelicC, Revive, relic => Health < 1 && relic.self!.value > 0),
            .. RecordLostHealth(penalty.Health),
        ];
        // Checked after Revive had its chance to heal. It fires before the remaining parts of the
        // same penalty are applied.
        if (Health < 1)
            OnDead?.Invoke();
        return shown;
    }

    static List<Task> Revive(SRelic relic)
    {
        // Forced because health is below 1 at this point. One revival uses up 1 of the relic's
        // value.
        var shown = Gain(new() { Health = relic.Func("Heal") }, force: true);
        AddRelicValue(relic.name, -1);
        return shown;
    }

    static List<Task> LoseHealthMax(Reward penalty)
    {
        // Only a drop in current health counts as lost health: if it goes from 70 to 60 along with
        // the maximum, 10 is recorded; if it stays, nothing is.
        int before = Health;
        if (penalty.DontKillPlayer)
            penalty.HealthMax = Math.Min(penalty.HealthMax, HealthMax - 1);
        HealthMax -= penalty.HealthMax;
        return Health < before ? RecordLostHealth(before - Health) : [];
    }

    /// <summary>
    /// Records lost health for the score. "RedCloak" pays gold for it, up to its limit.
    /// </summary>
    static List<Task> RecordLostHealth(int lost)
    {
        var shown = TriggerRelic(
            RedCloak,
            relic =>
            {
                // The relic's value is the gold paid so far. With a limit of 50 and a value of 45,
                // losing 10 health pays 5, after which the condition below stops further payment.
                int gold = Math.Min(lost, relic.Func(0) - relic.self!.value);
                AddRelicValue(relic.name, gold);
                return Gain(new() { Gold = gold });
            },
            relic => lost > 0 && relic.self!.value < relic.Func(0)
        );
        AddFlag("Damage", lost);
        return shown;
    }

    /// <summary>Losing "RedGinseng" also removes the maximum health it gave.</summary>
    static List<Task> LoseRelic(string id)
    {
        var relic = RelicManager.GetInfo(id);
        DelRelic(id);
        return id == RedGinseng
            ? Lose(new() { HealthMax = relic.Func(0) }, SRewardReason.FromRelic(id))
            : [];
    }
}
