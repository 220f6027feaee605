namespace MorvellanUI;

/// <summary>how a fight begins and ends</summary>
partial class CombatView
{
    /// <summary>introduces the monsters by their names before the first turn</summary>
    public bool showEnemyExplanation { get; set; } = true;

    async Task Introduce(CombatData data)
    {
        Prepare().Forget();
        if (showEnemyExplanation)
            TurnOffUIs();
        if (data.isFirst && RankOf(data.stageRuntime!.BattleType) is { } rank)
            await Announce("CombatStart" + rank, onTopLayer: true);
        if (!showEnemyExplanation)
            return;
        await Frames.Until(() => Pointer.WentUp(), Stopped);
        TurnOnUIs();
    }

    /// <summary>Draws one picture a frame of what is about to be seen.</summary>
    async Task Prepare()
    {
        foreach (var enemy in enemies.Values.ToArray())
        foreach (var _ in enemy.Prepare())
            await Frames.Next(Stopped);
        foreach (
            var part in ((Node[])[behind, before, combatUI])
                .SelectMany(node => node.All<Cutout>())
                .ToArray()
        )
            if (part.Prepare())
                await Frames.Next(Stopped);
    }

    async Task Conclude(Combat fight, bool isWon)
    {
        if (!fight.Data.isGiveup && RankOf(fight.Stage.BattleType) is { } rank)
            await Announce(isWon ? "CombatEnd" + rank : "CombatEndDefeat", onTopLayer: true);
    }

    /// <summary>how banners call such a fight; there are none in the prologue</summary>
    static string? RankOf(EStageType battle) =>
        battle switch
        {
            EStageType.Journey => "",
            EStageType.JourneyElite => "Elite",
            EStageType.JourneyBoss => "Boss",
            _ => null,
        };

    /// <summary>Only the monsters are lit, each above its name.</summary>
    void TurnOffUIs()
    {
        behind.Alpha = before.Alpha = combatUI.Alpha = 0;
        combatUI.LetsTouchesThrough = true;
        startGuide.Active = true;
        ShowNames(true);
    }

    void TurnOnUIs()
    {
        startGuide.Active = false;
        ShowNames(false);
        combatUI.Alpha = 1;
        before.FadeTo(1, 1);
        _ = behind.FadeTo(1, 1).Then(() => combatUI.LetsTouchesThrough = false);
    }

    void ShowNames(bool shown)
    {
        foreach (var enemy in enemies.Values)
            enemy.ShowsName = shown;
    }
}
