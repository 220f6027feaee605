/*
 * Enters a run in two steps. Begin applies the effects of the start type (penalties and a start
 * reward, a load count, or a revival), and Finish then hands out the reward and plays the opening
 * event. They share PlayerJourney.Intro: Begin fills it for a Low or Mid start, and Finish empties
 * it piece by piece, so after an interruption only the remaining part is still due. A null Intro
 * means that there is nothing to finish. A cancelled token ends either method with an exception at
 * its next wait.
 */
using static MorvellanLogic.EOption;
using static MorvellanLogic.ESpellSelectFilter;
using static MorvellanLogic.RelicId;
using static MorvellanLogic.RuneId;

namespace MorvellanLogic;

/// <summary>What happens each time a run is entered, before its map opens.</summary>
public static class RunIntro
{
    /// <summary>
    /// Applies what the way of entering asks for, and saves that together with the mark that the run was
    /// entered. Nothing is saved in between, so an interrupted start begins again.
    /// </summary>
    public static async Task Begin(EStartType startType, CancellationToken token = default)
    {
        PlayerJourney.StartTime();
        switch (startType)
        {
            case EStartType.Low or EStartType.Mid:
                // If the token stops this wait, the exception leaves Begin before Intro is set and
                // before the save.
                await ApplyStartPenalties().Unless(token);
                PlayerJourney.Intro = new() { Reward = StartReward(), ShowSpecialEvent = true };
                SpecialEventManager.ReserveEvent(
                    startType == EStartType.Mid ? "Start" : "StartAct1"
                );
                break;
            case EStartType.Load:
                // A plain load is not saved below, so here the count changes only in memory.
                // RunEnd grants ClearWithoutSave while it is at most 1.
                Player.AddFlag("LoadCount", 1);
                break;
            case EStartType.CheckPoint:
                Revive();
                break;
        }
        // Has to come before the save: the next entry then counts as a load and does not apply the
        // penalties or the revival again.
        SaveSlot.Current?.SetStartType(EStartType.Load);
        if (startType != EStartType.Load)
            SaveSlot.SaveCurrent();
    }

    /// <summary>Gives what is left of the start reward and plays the opening event.</summary>
    public static async Task Finish(CancellationToken token = default)
    {
        if (PlayerJourney.Intro is not { } intro)
            return;
        if (intro.Reward is { } reward && reward.HasContent())
        {
            // An offer empties the reward and saves by itself.
            if (!reward.IsRequireSelect())
                intro.Reward = null;
            // The gain is started before the save and its screen is awaited after it, so closing
            // the program while the screen is open does not bring the reward back.
            var shown = PlayerJourney.GainAndWait(reward);
            SaveSlot.SaveCurrent();
            await shown.Unless(token);
        }
        intro.Reward = null;
        if (intro.ShowSpecialEvent)
            await IRunScreen.Current.PlayEvent().Unless(token);
        // Cleared only once the event is over. If the event is stopped, Intro stays with its
        // reward gone, and another Finish plays just the event.
        PlayerJourney.Intro = null;
    }

    /// <summary>
    /// Hands over every start penalty and returns one task for all their screens. Whether an option
    /// is switched on is not checked here but left to PlayerJourney.Penalize.
    /// </summary>
    static Task ApplyStartPenalties()
    {
        List<Task> shown = [];
        // The option is found by adding to the Lv1 member, so the four levels must stay
        // consecutive in EOption. The losses are 5, 10, 15 and 20.
        for (int level = 1; level <= 4; level++)
            Penalize(MaxHealth_Lv1 + level - 1, new() { HealthMax = 5 * level });
        // Takes 10 to 40 percent of the current health, rounded up: at level 1, 55 health gives
        // 5.5 and so a loss of 6.
        for (int level = 1; level <= 4; level++)
            Penalize(
                Health_Lv1 + level - 1,
                new() { Health = (int)MathF.Ceiling(Player.Health * (level / 10f)) }
            );
        Penalize(RemoveFireball_Lv1, new() { Spells = ["Fireball"] });
        Penalize(RemoveMagicSpear_Lv1, new() { Spells = ["DefaultScaldAttack"] });
        Penalize(RemoveShield_Lv1, new() { Spells = ["Shield"] });
        Penalize(RemoveShield_Lv2, new() { Spells = ["Shield", "Shield"] });
        return Task.WhenAll(shown);

        void Penalize(EOption option, Reward penalty) =>
            shown.AddRange(PlayerJourney.Penalize(option, penalty));
    }

    static Reward StartReward()
    {
        var reward = Reward.Init();
        // An assignment, so it must stay ahead of the pet's addition below.
        reward.HealthMax = Player.GetRuneValue(Rune_HP);
        reward.AddColorful(Player.GetRuneValue(Rune_Spell), ExceptTop);
        reward.AddSpell(Player.GetRuneValue(Rune_RedSpell), ExceptTop | Red);
        reward.AddSpell(Player.GetRuneValue(Rune_BlueSpell), ExceptTop | Blue);
        reward.AddSpell(Player.GetRuneValue(Rune_YellowSpell), ExceptTop | Yellow);
        reward.AddSpell(Player.GetRuneValue(Rune_PurpleSpell), ExceptTop | Passive);
        reward.AddReinforce(Player.GetRuneValue(Rune_Enchant), accumulate: true);
        reward.Ether = Player.GetRuneValue(Rune_Ether);
        reward.AddRelic(Player.GetRuneValue(Rune_Relic), ExceptTop);
        if (Player.GetCustomRelic(petChocolo, showEffect: true) is { } pet)
            reward.HealthMax += pet.Func("Amount");
        return reward;
    }

    static void Revive()
    {
        Player.ResetRandom();
        // The curse takes Func(0) percent of the maximum and the cast drops the fraction: with 10
        // percent, 75 becomes 67. It must precede the refill, which uses the lowered maximum.
        if (Player.GetCustomRelic(BloodCurse, showEffect: true) is { } curse)
            Player.HealthMax = (int)((1 - curse.Func(0) / 100f) * Player.HealthMax);
        Player.Health = Player.HealthMax;
        Player.AddFlag("ReviveCount", 1);
        PlayerJourney.AchieveScore(EScore.Revive, 1);
    }
}
