namespace MorvellanLogic;

/// <summary>Decides whether an event can be drawn, or a choice is shown.</summary>
public sealed class SpecialEventCondition
{
    public enum EType
    {
        None,
        False,
        Act,
        HealthRate,
        Ether,
        Spell,
        SpellBlue,
        Relic,
        Gold,

        /// <summary>Gold, compared with a price that the difficulty raises.</summary>
        Gold_P,
        TempValue,
        History,
        HistorySelection,
        HistoryNow,
        HaveSpell,
        DontHaveSpell,
        HaveRelic,
        DontHaveRelic,
        IsEliteShown,
        IsEliteRemain,
        ChildrensOR,
        ChildrensAND,
        DistanceOfBlackMist,
    }

    public enum EEquation
    {
        Equal,
        Under,
        UnderEqual,
        Over,
        OverEqual,
        None,
    }

    public EType Type;
    public EEquation Equation = EEquation.None;
    public int Value;

    /// <summary>A spell, relic, counter or event. No event name means the event itself.</summary>
    public string? Name;
    public SpecialEventCondition[]? SubConditions;

    public static bool AllHold(
        SpecialEventCondition[]? conditions,
        SpecialEventRuntime eventRuntime
    ) => (conditions ?? []).All(condition => condition.IsOK(eventRuntime));

    public static bool IsOK(int A, int B, EEquation Equation) =>
        Equation switch
        {
            EEquation.Under => A < B,
            EEquation.UnderEqual => A <= B,
            EEquation.Over => A > B,
            EEquation.OverEqual => A >= B,
            _ => A == B,
        };

    public bool IsOK(SpecialEventRuntime eventRuntime)
    {
        string name = Name ?? "",
            eventName = name.Length > 0 ? name : eventRuntime.EventName;
        return Type switch
        {
            EType.None => true,
            EType.Act => Is(PlayerJourney.Act + 1),
            EType.HealthRate => Is(
                (int)MathF.Ceiling(Player.Health / (float)Player.HealthMax * 100)
            ),
            EType.Ether => Is(Player.EtherCount),
            EType.Spell => Is(Player.Spells.Length),
            EType.SpellBlue => Is(SpecialEventAction.OwnedSpells(ESpellSelectFilter.Blue).Count),
            EType.Relic => Is(Player.RelicCount),
            EType.Gold => Is(PlayerJourney.Gold),
            EType.Gold_P => IsOK(
                PlayerJourney.Gold,
                SpecialEventManager.GetPenaltyCost(Value),
                Equation
            ),
            EType.TempValue => Is(eventRuntime.GetTempValue(name)),
            EType.History => Is(SpecialEventManager.GetEventCount(eventName)),
            EType.HistorySelection => Is(SpecialEventManager.GetEventLastSelection(eventName)),
            EType.HistoryNow => Is(SpecialEventManager.GetEventCountNow(eventName)),
            EType.HaveSpell => Player.HasSpell(name),
            EType.DontHaveSpell => !Player.HasSpell(name),
            EType.HaveRelic => Player.HasRelic(name),
            EType.DontHaveRelic => !Player.HasRelic(name),
            EType.IsEliteShown => MapData.Current?.ShowEliteTiles == true,
            EType.IsEliteRemain => OpenElites().Any(),
            EType.DistanceOfBlackMist => MapData.Current is { } map && Is(-(int)map.CurrFogRate),
            EType.ChildrensOR => SubConditions?.Any(child => child.IsOK(eventRuntime)) == true,
            EType.ChildrensAND => SubConditions != null && AllHold(SubConditions, eventRuntime),
            _ => false,
        };
    }

    internal static IEnumerable<MapTileData> OpenElites() =>
        MapData.Current?.GetTiles(tile => tile is { Type: EMapTile.ELITE, IsClosed: false }) ?? [];

    bool Is(int number) => IsOK(number, Value, Equation);
}
