namespace MorvellanLogic;

/// <summary>A monster's definition, as read from its asset file.</summary>
public sealed class Monster
{
    public readonly record struct ActivatedBuff(EBuff Buff, int Amount);

    public string MonsterKey = "";

    /// <summary>Hides the monster from the collection.</summary>
    public bool HideInLibrary;
    public EEnemyType Type;

    /// <summary>The monster's sort position in the collection.</summary>
    public int Level;

    /// <summary>
    /// The maximum health of each phase. A phase without a positive value keeps the previous
    /// maximum.
    /// </summary>
    public int[] Health = [];

    /// <summary>The buffs that the monster gives itself before the fight.</summary>
    public ActivatedBuff[] PassiveBuffs = [];
    public MonsterPhase[] Phases = [];

    /// <summary>The keys of all monsters that this one can summon.</summary>
    public IEnumerable<string> SummonMonsterKeys =>
        from phase in Phases
        from action in phase.Actions
        from subAction in action.SubActions
        from key in subAction.SummonMonsterKeys ?? []
        select key;

    public MonsterPhase? GetPhase(int phase)
    {
        foreach (var other in Phases)
            if (other.Phase == phase)
                return other;
        return null;
    }

    public string GetTitle() => Text("Name");

    public string GetDescription() => Text("Description");

    string Text(string part) =>
        $"Enemy/#Enemy_{MonsterKey}_{part}" is var term && Terms.Has(term)
            ? Terms.Translate(term)
            : "";

    /// <summary>Parses the actions' conditions and logs every fault in the definition.</summary>
    public bool InitAndValidation()
    {
        bool isValid = true;
        string name = MonsterKey == "" ? "Unknown" : MonsterKey;
        Require(MonsterKey != "", "MonsterKey");
        Require(Type != EEnemyType.None, "Type");
        Require(Level > 0, "Level");
        Require(Phases.Length > 0, "Phases");
        bool arePhasesValid = true;
        foreach (var phase in Phases)
            arePhasesValid &= phase.InitAndValidation(MonsterKey);
        if (arePhasesValid)
            CheckPhases();
        Require(Health.Length > 0, "Health");
        if (Array.Exists(PassiveBuffs, buff => buff.Amount < 0))
        {
            isValid = false;
            MorvellanCoreUtil.LogWarning(
                $"Warning from Monster('{name}'): Negative passive amount is entered!"
            );
        }
        return isValid;

        void CheckPhases()
        {
            for (int i = 0; i < Phases.Length; i++)
                if (Array.FindIndex(Phases, i + 1, other => other.Phase == Phases[i].Phase) >= 0)
                    Fail($"('{name}'): Multiple phase id '{Phases[i].Phase}' is found!");
            foreach (var phase in Phases)
            foreach (var action in phase.Actions)
                if (action.ChangePhaseTo == phase.Phase)
                    Fail(Place(action, phase.Phase) + "This action make shift to current phase.");
                else if (action.ChangePhaseTo >= 0 && GetPhase(action.ChangePhaseTo) == null)
                    Fail(Place(action, phase.Phase) + "This action call invalid phase.");
        }

        void Require(bool isPresent, string key)
        {
            if (!isPresent)
                Fail($"('{name}'): '{key}' is missing!");
        }

        void Fail(string fault)
        {
            isValid = false;
            MorvellanCoreUtil.LogError("Error from Monster" + fault);
        }

        string Place(MonsterAction action, int phase) =>
            $"(ActionId: {action.ActionId} - '{phase}' Phase - '{name}'): ";
    }
}
