namespace MorvellanUI;

/// <summary>The opening and closing sequences of a fight.</summary>
partial class CombatView
{
    /// <summary>
    /// Whether the monsters' names and descriptions are shown before the first turn.
    /// </summary>
    public bool showEnemyExplanation { get; set; } = true;

    async Task Introduce(CombatData data, bool waitsForTap)
    {
        Prepare().Forget();
        if (showEnemyExplanation)
            TurnOffUIs();
        if (data.isFirst && BannerSuffix(data.stageRuntime!.BattleType) is { } rank)
            await Announce("CombatStart" + rank, onTopLayer: true);
        if (!showEnemyExplanation)
            return;
        if (waitsForTap)
            await Frames.Until(() => Pointer.WentUp(), Stopped);
        TurnOnUIs();
    }

    /// <summary>Renders the fight's bitmaps ahead of time, one per frame.</summary>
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
        if (!fight.Data.isGiveup && BannerSuffix(fight.Stage.BattleType) is { } rank)
            await Announce(isWon ? "CombatEnd" + rank : "CombatEndDefeat", onTopLayer: true);
    }

    /// <summary>
    /// The suffix of the banner names for this type of fight, or null if it has no banners.
    /// </summary>
    static string? BannerSuffix(EStageType battle) =>
        battle switch
        {
            EStageType.Journey => "",
            EStageType.JourneyElite => "Elite",
            EStageType.JourneyBoss => "Boss",
            _ => null,
        };

    /// <summary>
    /// Dims the scenery and shows what the monsters are in place of the controls.
    /// </summary>
    void TurnOffUIs()
    {
        behind.Alpha = .6f;
        combatUI.Alpha = 0;
        combatUI.LetsTouchesThrough = true;
        introduction.Show(enemies.Keys.Select(static enemy => enemy.characterId));
        ShowNames(true);
    }

    void TurnOnUIs()
    {
        introduction.Active = false;
        ShowNames(false);
        combatUI.Alpha = 1;
        _ = behind.FadeTo(1, 1).Then(() => combatUI.LetsTouchesThrough = false);
    }

    void ShowNames(bool shown)
    {
        foreach (var enemy in enemies.Values)
            enemy.ShowsName = shown;
    }
}
