/*
 * Builds a map's starting state: the generator lays out the tiles, then the fights are drawn into
 * lists that the Pop methods later consume in order. Spare camps are kept out of the battle list.
 */
namespace MorvellanLogic;

partial class MapData
{
    /// <summary>
    /// Generates a map from a full triangle. Returns null if no tile has a group.
    /// </summary>
    public static MapData? Init(int ruleIndex, bool requestCamps, float fog, MapTileData[] tiles)
    {
        if (Array.TrueForAll(tiles, tile => tile.GroupId < 0))
            return null;
        var map = new MapData { Tiles = tiles, Fog = fog };
        var rule = MapRule.All[ruleIndex];
        MapGenerator.For(map, rule).Generate();
        if (requestCamps)
            map.TakeCamps(rule);
        // Drawn last because the range depends on how many boss camps TakeCamps has filled in.
        map.BossIdx = Player.Range(0, map.BossCamps.Count, "");
        return map;
    }

    void TakeCamps(MapRule rule)
    {
        var camps = CampData.GetCampIndices(rule.Camps);
        var elites = CampData.GetEliteCampIndices(rule.Elites);
        BossCamps = rule.HasEliteBoss
            ? CampData.GetEliteCampIndices(1)
            : CampData.GetBossCampIndices(2);

        int[] spares = rule.IsByGroup
            ? [.. MorvellanCoreUtil.Shuffle(Enumerable.Range(0, rule.Camps).ToList()).Take(2)]
            : [Player.Range(0, rule.Camps, "")];
        if (rule.IsSmall && ClientData.IsNewUserFirstGame && PlayerJourney.Act == -1)
        {
            // A new player meets the first monsters in a fixed order.
            foreach (var (camp, stage) in camps.Zip([2, 0, 1, 3]))
                camp[2] = stage;
            // Camps 0 to 3 hold the fixed stages, so sparing index 4 keeps those four at the head
            // of the battle list.
            spares = [4];
        }
        foreach (var (index, camp) in camps.Index())
            (spares.Contains(index) ? SpareCamps : BattleCamps).Add(camp);

        EliteCamps = [.. elites];
        // The extra camp is sampled from the same elites, so one can stand in the list twice.
        if (Player.HasOption(EOption.MemoryConfusion_Lv2))
            EliteCamps.AddRange(Player.RandomSample(elites, 1, "기억의혼란"));
    }
}
