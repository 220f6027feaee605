using System.Diagnostics.CodeAnalysis;

namespace MorvellanLogic;

/// <summary>The runs in which a spell, relic or event can appear.</summary>
public enum EUnlockAppearence
{
    Invalid,
    Always,
    Challenge,
    Gateway,
}

public enum EUnlockState
{
    Show,
    Hide,
    Lock,
}

/// <summary>What the player has met and unlocked over all runs.</summary>
public static class UnlockManager
{
    const string NoLocks = "Nothing is locked yet, so every item gets the same answer.";

    sealed class State
    {
        public readonly HashSet<string> MetMonsters = [],
            KilledMonsters = [],
            MetSpells = [],
            MetRelics = [],
            MetEvents = [];
        public readonly HashSet<int> EventSelections = [];
    }

    static State Current => AccountState.Current.Get<State>();

    public static void MeetMonster(string monster) => Current.MetMonsters.Add(monster);

    public static void KillMonster(string monster) => Current.KilledMonsters.Add(monster);

    public static void MeetSpell(string spell) => Current.MetSpells.Add(spell);

    public static void MeetRelic(string relic) => Current.MetRelics.Add(relic);

    public static void MeetEvent(string name) => Current.MetEvents.Add(name);

    public static void UnlockEventSelection(int id) => Current.EventSelections.Add(id);

    public static EUnlockState IsUnlockedEventSelection(int id) =>
        Current.EventSelections.Contains(id) ? EUnlockState.Show : EUnlockState.Lock;

    [SuppressMessage("Style", "IDE0060", Justification = NoLocks)]
    public static (EUnlockAppearence, int) GetAppearenceSpell(string spell) => always;

    [SuppressMessage("Style", "IDE0060", Justification = NoLocks)]
    public static (EUnlockAppearence, int) GetAppearenceRelic(string relic) => always;

    [SuppressMessage("Style", "IDE0060", Justification = NoLocks)]
    public static (EUnlockAppearence, int) GetAppearenceEvent(string name) => always;

    [SuppressMessage("Style", "IDE0060", Justification = NoLocks)]
    public static EUnlockState IsUnlockedSpell(string spell) => EUnlockState.Show;

    [SuppressMessage("Style", "IDE0060", Justification = NoLocks)]
    public static EUnlockState IsUnlockedRelic(string relic) => EUnlockState.Show;

    [SuppressMessage("Style", "IDE0060", Justification = NoLocks)]
    public static EUnlockState IsUnlockedEvent(string name) => EUnlockState.Show;

    static readonly (EUnlockAppearence, int) always = (EUnlockAppearence.Always, -1);
}
