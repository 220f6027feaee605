namespace MorvellanUI;

/// <summary>The opening and closing sequences of a fight.</summary>
partial class CombatView
{
    const float GlanceSeconds = .4f;

    /// <summary>
    /// Whether the monsters' names and descriptions are shown before the first turn.
    /// </summary>
    public bool showEnemyExplanation { get; set; } = true;

    async Task Introduce(CombatData data)
    {
        // The setting can change while the banner is shown.
        bool introduces = showEnemyExplanation;
        if (introduces)
            TurnOffUIs(isUnderWay: data.startTime > ECombatTiming.TURN_PRECOMBAT);
        Prepare().Forget();
        if (data.isFirst && BannerSuffix(data.stageRuntime!.BattleType) is { } rank)
            await Announce("CombatStart" + rank, onTopLayer: true);
        isLoading = false;
        if (introduces)
            await ClickToBegin();
        TurnOnUIs();
    }

    /// <summary>
    /// Waits for a click that operates nothing else, with no popup open. A click right after the
    /// page has come into view was meant for what stood there before.
    /// </summary>
    Task ClickToBegin()
    {
        bool isPressed = false;
        double hiddenAt = Clock.SeenNow;
        return Frames.Until(
            () =>
            {
                bool isSeen = introduction.Alpha == 1 && ViewManager.IsInFront(this);
                if (!isSeen)
                    hiddenAt = Clock.SeenNow;
                introduction.TakesClick = Clock.SeenNow - hiddenAt >= GlanceSeconds;
                if (Pointer.WentDown())
                    isPressed = introduction.TakesClick && Pointer.Selected == null;
                return isPressed && isSeen && Pointer.WentUp();
            },
            Stopped
        );
    }

    /// <summary>
    /// Renders the fight's bitmaps a little per frame, and reveals what the introduction hides
    /// until then.
    /// </summary>
    async Task Prepare()
    {
        var stopped = Stopped;
        await Frames.Next(stopped);
        await Reveal(stopped, table, introduction);
        await Reveal(stopped, behind, before);
        if (introduction.Active)
            _ = dusk.FadeTo(.4f, .3f);
        await enemies.Values.ToArray().SelectMany(static view => view.Prepare()).Spread(stopped);
        await combatUI.PaintAhead(stopped);
        hand.Active = true;
    }

    static async Task Reveal(CancellationToken stopped, params Node[] nodes)
    {
        foreach (var node in nodes)
            await node.PaintAhead(stopped);
        foreach (var node in nodes)
            node.Alpha = 1;
    }

    public async ValueTask ShowEnd(bool isWon)
    {
        StopTakingMoves();
        StopTutorials();
        if (CombatData.IsGiveup)
        {
            ViewManager.Instance?.HideAllPopups();
            await ViewManager.MenuClosed(Stopped);
        }
        else if (BannerSuffix(combat!.Stage.BattleType) is { } rank)
            await Announce(isWon ? "CombatEnd" + rank : "CombatEndDefeat", onTopLayer: true);
        // A win in the prologue is reported before it is shown.
        if (!isWon)
            effects.Clear();
        else if (!IsPrologue)
            await ShowLastFall(Stopped);
    }

    /// <summary>What follows a win covers the field.</summary>
    public async Task ShowLastFall(CancellationToken stop)
    {
        if (IsPrologue)
            await Frames.Seconds(EffectManager.postEnemyDieDelay, stop);
        await Frames.Until(() => lastFall is not { IsOver: false }, stop);
        effects.Clear();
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
    void TurnOffUIs(bool isUnderWay)
    {
        behind.Alpha = before.Alpha = table.Alpha = introduction.Alpha = combatUI.Alpha = 0;
        dusk.Alpha = 1;
        hand.Active = false;
        combatUI.LetsTouchesThrough = true;
        introduction.Show(enemies.Keys.Select(static enemy => enemy.characterId), isUnderWay);
        ShowNames(true);
    }

    void TurnOnUIs()
    {
        introduction.Active = false;
        ShowNames(false);
        combatUI.Alpha = table.Alpha = 1;
        hand.Active = true;
        _ = dusk.FadeTo(0, 1).Then(() => combatUI.LetsTouchesThrough = false);
    }

    void ShowNames(bool shown)
    {
        foreach (var enemy in enemies.Values)
            enemy.ShowsName = shown;
    }
}
