using MorvellanEngine;
using MorvellanLogic;

namespace MorvellanUI;

/// how a fight begins
partial class CombatView
{
    /// introduces the monsters by their names before the first turn
    public bool showEnemyExplanation { get; set; } = true;

    async Task Introduce(CombatData data)
    {
        if (showEnemyExplanation)
            TurnOffUIs();
        if (data.isFirst && BannerOf(data.stageRuntime!.BattleType) is { } banner)
            await Announce(banner, onTopLayer: true);
        if (!showEnemyExplanation)
            return;
        await Frames.Until(() => Pointer.WentUp(), Stopped);
        TurnOnUIs();
    }

    static string? BannerOf(EStageType battle) =>
        battle switch
        {
            EStageType.Journey => "CombatStart",
            EStageType.JourneyElite => "CombatStartElite",
            EStageType.JourneyBoss => "CombatStartBoss",
            _ => null,
        };

    /// Only the monsters are lit, each above its name.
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
