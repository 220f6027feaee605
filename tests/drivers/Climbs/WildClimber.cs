namespace Morvellan.Drivers;

/// <summary>
/// Decides at random, with random options, runes and relics, to reach rules that sensible play does
/// not. It is healed at most moves, or it would rarely see a later act.
/// </summary>
public sealed class WildClimber(int seed) : NoRunScreen
{
    static readonly string[] relics = [.. Relic.infos.Select(relic => relic.name)];
    static readonly string[] runes = [.. RuneManager.infos.Keys.Where(RuneManager.IsValidId)];
    static readonly EOption[] options = [.. DifficultyManager.optionTolinked.Keys];

    readonly Random random = new(seed);

    public void Equip()
    {
        Player.HealthMax = Player.Health = 400;
        foreach (var option in Some(options, 20))
            Player.AddOption(option);
        foreach (string rune in Some(runes, 12))
            Player.AddRune(rune, random.Next(5), -1);
        foreach (string relic in Some(relics, 20))
            Player.AddRelic(relic, -1);
        PlayerJourney.EquipSnacks =
        [
            .. Some(Snack.SnackInfos, 6)
                .Select(snack => SnackManager.MakeSnackId(snack.Type, random.Next(5))),
        ];
    }

    public override Task<MapTileData> ChooseTile(CancellationToken token)
    {
        if (random.Next(10) > 0)
            Player.Health = Player.HealthMax;
        return random.Next(3) == 0
            ? base.ChooseTile(token)
            : Task.FromResult(Pick(MapData.Current!.SelectableTiles));
    }

    public override Task<bool> AskCanal(CancellationToken token) =>
        Task.FromResult(random.Next(2) == 0);

    protected override Lake.ESelection ChooseAtLake() =>
        Pick(Enum.GetValues<Lake.ESelection>().Where(Lake.IsOffered));

    protected override SpecialEventAction ChooseInEvent(SpecialEventRuntime played) =>
        Pick(played.OpenChoices());

    protected override List<string> Choose(IReadOnlyList<string> offered, int count) =>
        Some(offered, count);

    protected override async Task Trade(Stall stall)
    {
        foreach (var good in Some(stall.Goods, 4))
            if (good is RelicGood relic)
                await stall.Buy(relic);
            else if (good is Service service && Some(service.Candidates(), 1) is [var spell])
                await stall.Buy(service, spell);
    }

    T Pick<T>(IEnumerable<T> items) => Some(items, 1)[0];

    List<T> Some<T>(IEnumerable<T> items, int count) =>
        [.. MorvellanCoreUtil.Shuffle(items.ToList(), random).Take(count)];
}
