namespace MorvellanUI;

/// <summary>The implementation of <see cref="ICombatScreen"/>, which the rules call.</summary>
partial class CombatView : ICombatScreen
{
    const float TurnEndPause = .5f,
        DropPause = .3f;

    /// <summary>
    /// Where in the player's panel gains are shown: between its counters and the orbs.
    /// </summary>
    static readonly Vec2 gainsPlace = (980, 134);

    /// <summary>
    /// The time between the start of a monster's animation and the effect of its action, and the
    /// pause after a hit that costs health.
    /// </summary>
    public int enemyAfterAnimationDelayMS { get; set; } = 1000;

    /// <summary>The pause after each action of a monster.</summary>
    public int enemyActionDelayMS { get; set; } = 1000;

    /// <summary>The animation of the monster that died last.</summary>
    Tween? lastFall;

    CancellationToken Stopped => Battle.Token;

    public async ValueTask PlayEffect(
        string id,
        IActionCaster from,
        IReadOnlyList<IActionCaster> to,
        SEffectExtra extra
    )
    {
        Stopped.ThrowIfCancellationRequested();
        await effects.PlayEffectSequence(id, NodeOf(from), [.. to.Select(NodeOf)], extra, Stopped);
    }

    /// <summary>
    /// The node that shows a character, buff or relic. Anything else maps to the player's portrait.
    /// </summary>
    Node NodeOf(IActionCaster what) =>
        what switch
        {
            CharacterEnemy enemy when enemies.TryGetValue(enemy, out var view) => view.Body,
            Buff { Owner: CharacterEnemy owner } buff
                when enemies.TryGetValue(owner, out var view) => view.IconOf(buff),
            Buff buff => playerPanel.Buffs.IconOf(buff),
            Relic relic when InventoryView.Instance is { } inventory => inventory.IconOf(relic),
            _ => playerPanel.Portrait,
        };

    public async ValueTask TriggerReaction(CharacterEnemy monster, string reaction)
    {
        if (!enemies.TryGetValue(monster, out var view))
            return;
        float delay = Paced(enemyAfterAnimationDelayMS);
        var motion = view.TriggerReaction(reaction, delay);
        switch (reaction)
        {
            case "Damaged":
                effects.PlaySound(Sounds.Hit);
                return;
            case "Dying":
                effects.PlaySound(Sounds.Death);
                enemies.Remove(monster);
                Unwatch(monster);
                lastFall = motion.Then(view.Destroy);
                return;
            default:
                view.HasActed = true;
                await Pause(delay);
                return;
        }
    }

    public async ValueTask UpdatePhaseVisualSmooth(CharacterEnemy monster, int phase)
    {
        if (enemies.TryGetValue(monster, out var view))
            await WaitFor(view.UpdatePhaseVisualSmooth(phase));
    }

    public ValueTask Wait(EPause pause)
    {
        if (pause is EPause.ElementDrawn or EPause.ElementsDropped)
            ShowOrbs();
        return Pause(
            pause switch
            {
                EPause.ElementDrawn => EffectManager.elementDrawDelay,
                EPause.ElementsDropped => DropPause,
                EPause.EnemyDied when IsPrologue && combat!.EnemyCamp.IsEmpty => 0,
                EPause.EnemyDied => EffectManager.postEnemyDieDelay,
                EPause.AfterHit => Paced(enemyAfterAnimationDelayMS),
                EPause.EnemyAction => Paced(enemyActionDelayMS),
                _ => TurnEndPause,
            }
        );
    }

    bool IsPrologue => combat is { Stage.BattleType: EStageType.Prologue };

    /// <summary>Converts a delay in milliseconds to seconds at the current game speed.</summary>
    static float Paced(int milliseconds) =>
        (int)(milliseconds / EffectManager.gameSpeedCubic) / 1000f;

    async ValueTask Pause(float seconds) => await Frames.Seconds(seconds, Stopped);

    async ValueTask WaitFor(Tween tween) => await Frames.Until(() => tween.IsOver, Stopped);

    public async ValueTask ShowTurn(bool isPlayers, int round)
    {
        ShowRound();
        StopTakingMoves();
        hand.IsDrawing = isPlayers;
        if (!isPlayers)
            hand.Sort();
        foreach (var enemy in enemies.Values)
            enemy.HasActed = false;
        var banner = await Announce(isPlayers ? "MyTurn" : "EnemyTurn", round);
        if (!isPlayers)
            await banner.Closed(Stopped);
    }

    /// <summary>
    /// Shows a banner and waits for its time, or until the player presses. Then it begins to hide.
    /// </summary>
    async Task<TurnBanner> Announce(string popup, int round = 0, bool onTopLayer = false)
    {
        await ViewManager.MenuClosed(Stopped);
        var banner = ViewManager.Show<TurnBanner>(popup, onTopLayer, ignoreGameSpeed: true);
        banner.Round = round;
        double end = Clock.Now + EffectManager.BannerSeconds;
        await Frames.Until(() => Clock.Now >= end || Pointer.WentDown(), Stopped);
        banner.Hide();
        return banner;
    }

    public void Float(Character at, EFloat style, int amount, string term)
    {
        if (at.IsPlayer && (style is EFloat.Damage or EFloat.Shield))
            numbers.Fall(at, CentreOf(playerPanel.Health), style, amount, term);
        else if (at.IsPlayer)
            numbers.LineUp(at, playerPanel.PointIn(numbers, gainsPlace), style, amount, term);
        else
            numbers.Rise(at, CentreOf(NodeOf(at)), style, amount, term);
        if (style == EFloat.Heal)
            effects.PlaySound(Sounds.Heal);
        ShowIntentions();

        Vec2 CentreOf(Node node) => node.PointIn(numbers, node.Extent / 2);
    }

    public async ValueTask Refuse()
    {
        var notice = ViewManager.Show<PopupNoticeNo>();
        notice.SetSpellSelect();
        await notice.Closed(Stopped);
    }

    public async ValueTask<IReadOnlyList<SpellCore>> ChooseCards(
        string term,
        IReadOnlyList<SpellCore> cards,
        int min,
        int max
    )
    {
        await ViewManager.MenuClosed(Stopped);
        return await PopupSpellSelector.Choose(term, cards, min, max, Stopped);
    }

    public async ValueTask<IReadOnlyList<string>> ChooseSpells(
        string term,
        IReadOnlyList<string> spells,
        int min,
        int max
    )
    {
        await ViewManager.MenuClosed(Stopped);
        return await PopupSpellSelector.Choose(term, spells, min, max, Stopped);
    }

    public async ValueTask<IReadOnlyDictionary<EElement, int>?> ChooseKept(
        IReadOnlyDictionary<EElement, int> drawn,
        int count,
        bool isForced
    )
    {
        await ViewManager.MenuClosed(Stopped);
        return await ElementSelector.Choose(drawn, count, isForced, Stopped);
    }
}
