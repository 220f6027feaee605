using System.Text.Json;
using MorvellanEngine.Services;

namespace MorvellanLogic;

partial class CombatData
{
    /// The fight as it was when it began, with everything that the player had then. Without the old random
    /// numbers it goes another way. Null when nothing was kept.
    public CombatData? Restart(bool loadRnds)
    {
        if (savePoint is not { } start || Read<StageRuntime>(start.stage) is not { } stage)
            return null;
        var player = start.isJourney ? Read<PlayerJourney>(start.player) : Read<Player>(start.player);
        if (player == null)
            return null;
        Analytics.LogEvent("c_RestartCombat", ("LoadRnds", $"{loadRnds}"));
        Player.Instance = player;
        player.InvokeAll();
        var again = Init(stage);
        (again.reward, again.isFirst) = (reward, false);
        if (!loadRnds)
        {
            Player.ResetRandom();
            Player.Shuffle(stage.playerCombat!.SpellBook!.unused, "셔플: 전투재시작 - 안쓴원소");
        }
        return again;
    }

    static T? Read<T>(string state) => JsonSerializer.Deserialize<T>(state, MorvellanJson.Options);
}
