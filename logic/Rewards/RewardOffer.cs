using static MorvellanLogic.RelicId;

namespace MorvellanLogic;

/// <summary>What a reward lets the player do to spells of the book.</summary>
public enum ESpellChange
{
    Reinforce,
    Decompose,
    Remove,
}

/// <summary>
/// The decisions of a reward with choices. Each one takes its part out of the reward and saves
/// before it waits, so the saved reward always holds exactly what is still open. A decision that is
/// not open does nothing. The tasks end when the notices are closed.
/// </summary>
public sealed class RewardOffer(Reward reward, bool isCombatReward)
{
    public IReadOnlyList<RewardItem> SpellChoices => reward.SpellItems ?? [];
    public IReadOnlyList<RewardItem> RelicChoices => reward.RelicItems ?? [];

    /// <summary>
    /// Whether something is left to give or to choose. That can also be a removal alone, which is no
    /// content of the reward itself.
    /// </summary>
    public bool HasContent => reward.HasContent() || Remaining(ESpellChange.Remove) > 0;
    public bool HasBossBox => reward.BossBox > 0 && BossBox.CanAcquire;

    /// <summary>Gives everything that needs no choice.</summary>
    public Task Open(bool save = true)
    {
        List<Task> shown =
        [
            .. PlayerJourney.Gain(
                new() { Gold = Extract(ref reward.Gold) },
                isCombatReward: isCombatReward
            ),
            .. PlayerJourney.Gain(new() { HealthMax = Extract(ref reward.HealthMax) }),
            .. PlayerJourney.Gain(new() { Health = Extract(ref reward.Health) }),
            .. PlayerJourney.Gain(
                new()
                {
                    Spells = Extract(reward.Spells),
                    SpellsReinforce = Extract(reward.SpellsReinforce),
                    SpellsDecompose = Extract(reward.SpellsDecompose),
                }
            ),
            .. PlayerJourney.Gain(new() { Relics = Extract(reward.Relics) }),
            .. PlayerJourney.Gain(new() { Ether = Extract(ref reward.Ether) }),
        ];
        return save ? Saved(shown) : Task.WhenAll(shown);
    }

    /// <summary>The choice stays open while it has picks and spells left.</summary>
    public Task TakeSpells(RewardItem choice, IReadOnlyList<string> spells)
    {
        if (!SpellChoices.Contains(choice) || !IsValidPick(spells, choice.items, choice.count))
            return Task.CompletedTask;
        foreach (string left in choice.items.Where(spell => !spells.Contains(spell)))
            PlayRecordManager.Report("c_LeaveSpell", ("spellName", left));
        foreach (string spell in spells)
            choice.items.Remove(spell);
        choice.count -= spells.Count;
        if (choice.count < 1 || choice.items.Count == 0)
            reward.SpellItems!.Remove(choice);
        return Saved(PlayerJourney.Gain(new() { Spells = [.. spells] }, SRewardReason.Picked));
    }

    public Task PassSpells(RewardItem choice) =>
        reward.SpellItems?.Remove(choice) == true ? Saved(OnSpellPass(1)) : Task.CompletedTask;

    public Task TakeRelic(RewardItem choice, string relic)
    {
        if (!choice.items.Contains(relic) || reward.RelicItems?.Remove(choice) != true)
            return Task.CompletedTask;
        foreach (string left in choice.items.Where(other => other != relic))
            PlayRecordManager.Report("c_LeaveRelic", ("relicName", left));
        return Saved(PlayerJourney.Gain(new() { Relics = [relic] }, SRewardReason.Picked));
    }

    /// <summary>Drops a choice that has nothing to choose from. This is not a pass.</summary>
    public void DropEmpty(RewardItem choice)
    {
        if (choice.items.Count > 0)
            return;
        reward.SpellItems?.Remove(choice);
        reward.RelicItems?.Remove(choice);
    }

    public void OpenFakeRelic() => reward.FakeRelic = Math.Max(reward.FakeRelic - 1, 0);

    /// <summary>Switches a choice to its second set. The caller has taken the payment.</summary>
    public static bool Refresh(RewardItem choice)
    {
        if (!choice.Refresh())
            return false;
        SaveSlot.SaveCurrent();
        return true;
    }

    /// <summary>Allows one more spell from a choice. The caller has taken the payment.</summary>
    public static bool AddPick(RewardItem choice)
    {
        if (!CanAddPick(choice))
            return false;
        choice.bonusCount = false;
        choice.count++;
        Player.AddFlag("UnlockableCount", -1);
        SaveSlot.SaveCurrent();
        return true;
    }

    public static bool CanAddPick(RewardItem choice) => choice.bonusCount && ExtraPicksLeft > 0;

    /// <summary>How many extra picks can still be bought in this act.</summary>
    public static int ExtraPicksLeft => Player.GetFlagValue("UnlockableCount");

    /// <summary>How many spells may still be changed in this way.</summary>
    public int Remaining(ESpellChange change) => Allowance(change).Count;

    public List<string> Candidates(ESpellChange change)
    {
        var filter = Allowance(change).Filter;
        return
        [
            .. (change == ESpellChange.Reinforce ? Player.ReinforcableSpells : Player.Spells)
                .Where(spell => SpellManager.PassFilter(spell, filter))
                .Select(SpellDef.GetKey),
        ];
    }

    public Task Change(ESpellChange change, IReadOnlyList<string> spells)
    {
        if (!IsValidPick(spells, Candidates(change), Remaining(change)) || Player.IsDead())
            return Task.CompletedTask;
        foreach (string spell in spells)
            PlayRecordManager.Report($"c_{change}Spell", ("spellName", spell));
        Allowance(change).Count -= spells.Count;
        return Saved(
            change switch
            {
                ESpellChange.Reinforce => PlayerJourney.Gain(
                    new() { SpellsReinforce = [.. spells] },
                    SRewardReason.Picked
                ),
                ESpellChange.Decompose => PlayerJourney.Gain(
                    new() { SpellsDecompose = [.. spells] },
                    SRewardReason.Picked
                ),
                _ => PlayerJourney.Lose(new() { Spells = [.. spells] }, SRewardReason.Picked),
            }
        );
    }

    /// <summary>Gives up what is left of a kind of change.</summary>
    public void Drop(ESpellChange change) => Allowance(change).Count = 0;

    /// <summary>
    /// Ends the offer. Open spell choices count as passed; all other choices are dropped.
    /// </summary>
    public Task Close()
    {
        int passed = SpellChoices.Count;
        reward.SpellItems?.Clear();
        reward.RelicItems?.Clear();
        reward.FakeRelic = reward.BossBox = 0;
        foreach (var change in Enum.GetValues<ESpellChange>())
            Drop(change);
        PoolManager.FlushDrawReserved();
        return passed > 0 ? Saved(OnSpellPass(passed)) : Task.CompletedTask;
    }

    /// <summary>Whether one to <paramref name="most"/> of the offered copies are picked.</summary>
    internal static bool IsValidPick(IReadOnlyList<string> picked, List<string> offered, int most)
    {
        List<string> left = [.. offered];
        return picked.Count > 0 && picked.Count <= most && picked.All(left.Remove);
    }

    static List<Task> OnSpellPass(int passed)
    {
        Player.AddFlag("DropSpell", passed);
        ClientData.ClearQuest(QuestType.NotGainSpellInSpellReward, passed);
        AchievementManager.SetAchievement(EAchievement.SkipSpell, passed);
        if (Player.GetCustomRelic(MagicStove, showEffect: true) is not { } stove)
            return [];

        Player.AddRelicValue(stove.name, passed);
        int earned = stove.value / stove.Func(0);
        if (earned < 1 || Player.ReinforcableSpells is not { Length: > 0 } spells)
            return [];
        Player.AddRelicValue(stove.name, -earned * stove.Func(0));
        var drawn = Player.RandomSample(spells, Math.Min(earned, spells.Length), "매직스토브");
        return PlayerJourney.Gain(new() { SpellsReinforce = [.. drawn.Select(SpellDef.GetKey)] });
    }

    ref (ESpellSelectFilter Filter, int Count) Allowance(ESpellChange change) =>
        ref change == ESpellChange.Reinforce
            ? ref reward.SpellReinforce
            : ref change == ESpellChange.Decompose
                ? ref reward.SpellDecompose
                : ref reward.SpellRemove;

    Task Saved(List<Task> shown)
    {
        // An empty reward is not offered again after a load, so nothing else would close it.
        if (!HasContent)
            PoolManager.FlushDrawReserved();
        SaveSlot.SaveCurrent();
        return Task.WhenAll(shown);
    }

    static int Extract(ref int amount)
    {
        int taken = Math.Max(amount, 0);
        amount = 0;
        return taken;
    }

    static List<string> Extract(List<string>? ids)
    {
        List<string> taken = [.. ids ?? []];
        ids?.Clear();
        return taken;
    }
}
