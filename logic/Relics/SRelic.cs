using MorvellanEngine;
using Value = System.Func<MorvellanLogic.SRelic, MorvellanLogic.Character?, int>;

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

    public EShowType showType { get; init; }

    /// where the relic's counter begins
    public int initValue { get; init; } = 1;
    public bool startingPool { get; init; }
    public Dictionary<ESpellTag, int>? tags { get; init; }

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

    public int Func(int idx) => funcs![idx](this, CharacterPlayer.Instance);

    public int Func(string name) => funcDic![name](this, CharacterPlayer.Instance);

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

    /// a number that never changes
    public static Value Is(int value) => (_, _) => value;
}
