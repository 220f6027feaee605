namespace MorvellanLogic;

/// <summary>In which runs something can turn up.</summary>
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

/// <summary>What the player has met and won in all runs.</summary>
public static class UnlockManager
{
    static readonly HashSet<string> metMonsters = [],
        killedMonsters = [],
        metSpells = [],
        metRelics = [];

    public static void MeetMonster(string monster) => metMonsters.Add(monster);

    public static void KillMonster(string monster) => killedMonsters.Add(monster);

    public static void MeetSpell(string spell) => metSpells.Add(spell);

    public static void MeetRelic(string relic) => metRelics.Add(relic);

    public static (EUnlockAppearence, int) GetAppearenceSpell(string spell) => always;

    public static (EUnlockAppearence, int) GetAppearenceRelic(string relic) => always;

    public static (EUnlockAppearence, int) GetAppearenceEvent(string name) => always;

    public static EUnlockState IsUnlockedSpell(string spell) => EUnlockState.Show;

    public static EUnlockState IsUnlockedRelic(string relic) => EUnlockState.Show;

    public static EUnlockState IsUnlockedEvent(string name) => EUnlockState.Show;

    static readonly (EUnlockAppearence, int) always = (EUnlockAppearence.Always, -1);
}
