namespace MorvellanUI;

/// <summary>The player's turn: dragging cards onto the field and ending the turn.</summary>
partial class CombatView
{
    /// <summary>A card released above this y is cast; below, it returns to the hand.</summary>
    const float FieldEdge = 1000;

    static readonly Vec2 spellEffectArea = (540, 560);

    readonly SpellBookScrollView hand = new() { At = (540, 1490), Active = false };

    TaskCompletionSource<PlayerMove>? move;
    SpellCore? lifted;
    bool hasCast;

    /// <summary>
    /// Whether ending the turn asks for confirmation while a spell can still be cast.
    /// </summary>
    public bool endTurnWarning { get; set; } = true;

    /// <summary>
    /// Whether the turn ends automatically once a cast leaves nothing else to cast.
    /// </summary>
    public bool autoEndTurn { get; set; }

    void ConnectHand()
    {
        foreach (var shortcut in shortcuts)
            shortcut.Clicked += () => hand.GotoNext(card => IsCounted(card, shortcut));
        hand.CardLifted += card => lifted = card;
        hand.CardMoved += UpdateTarget;
        hand.CardReleased += (card, point) => DropTarget(card, point).Forget();
    }

    public async ValueTask<PlayerMove> ChooseMove()
    {
        ShowOrbs();
        // A fight that was continued from a save has skipped the usual start of the tutorial.
        if (!IsAtPrologueStage)
            tutorialFlow_Combat.Play();
        bool endsItself = autoEndTurn && TutorialFlow.NowPlaying == null;
        bool isOver = endsItself && hasCast && !combat!.Book.Available.Any();
        hasCast = false;
        if (isOver)
            return default;
        var waiting = move = new(TaskCreationOptions.RunContinuationsAsynchronously);
        SetTurn(true);
        using (Stopped.Register(() => waiting.TrySetCanceled()))
            return await waiting.Task;
    }

    public void CancelMove() => SubmitMove(default);

    void SetTurn(bool isPlayers)
    {
        bool canMove = isPlayers && move != null;
        endTurnButton.Interactable = canMove;
        TextParameters.On(endTurnButton).Set("Turn", $"{Math.Max(1, CombatData.RoundCounter)}");
        endTurnGuide.Active = canMove && !combat!.Book.Available.Any();
        restartButton.Interactable =
            canMove
            && (
                ClientData.GetSeedResetRemain(Player.IsGatewayRun) > 0
                || CombatData.TotalUsedCount > 0
                || CombatData.RoundCounter > 1
            );
    }

    void SubmitMove(PlayerMove decision)
    {
        var waiting = move;
        move = null;
        hasCast = decision.Card != null;
        SetTurn(false);
        waiting?.TrySetResult(decision);
    }

    async Task TurnOver()
    {
        bool mustAsk = endTurnWarning && combat!.Book.Available.Any();
        if (!mustAsk || await PopupYesNo.Ask("PopupYesNo/#UI_TurnEnd_YesNo", Stopped))
            SubmitMove(default);
    }

    bool CanHit(SpellCore card, CharacterEnemyView view) =>
        card.Info.targetConditionFunc?.Invoke(new(card.Info, combat!.ThePlayer, card), view.Enemy)
        != false;

    /// <summary>
    /// The monsters that the card would hit if released at this point: the nearest one, all or
    /// none.
    /// </summary>
    CharacterEnemyView[] Targets(SpellCore card, Vec2 point)
    {
        if (point.Y > FieldEdge)
            return [];
        var standing = enemies.Values;
        return card.TargetType switch
        {
            ETarget.ENEMY => standing
                .Where(view => CanHit(card, view))
                .MinBy(view => MathF.Abs(view.At.X - point.X))
                is { } nearest
                ? [nearest]
                : [],
            ETarget.ENEMYCAMP or ETarget.ENEMYRANDOM => [.. standing],
            _ => [],
        };
    }

    void UpdateTarget(Vec2 point)
    {
        if (lifted is not { } card)
            return;
        var targets = Targets(card, point);
        foreach (var view in enemies.Values)
            view.IsAimedAt = targets.Contains(view);
        bool isSelf = card.TargetType == ETarget.PLAYER && point.Y <= FieldEdge;
        hand.Ghost.Targets =
        [
            .. targets.Select(view => view.ArrowTip),
            .. isSelf
                ? [playerPanel.Portrait.PointIn(this, playerPanel.Portrait.Extent)]
                : Array.Empty<Vec2>(),
        ];
        hand.Ghost.UpdateTooltip(
            isSelf ? [combat!.ThePlayer]
            : targets.Length > 0 ? [.. targets.Select(view => view.Enemy)]
            : null
        );
    }

    async Task DropTarget(SpellCore card, Vec2 point)
    {
        UpdateTarget(point);
        var targets = Targets(card, point);
        bool isCast =
            move != null
            && combat?.Book.IsAvailable(card) == ESpellState.Available
            && (targets.Length > 0 || card.TargetType == ETarget.PLAYER && point.Y <= FieldEdge);
        lifted = null;
        foreach (var view in enemies.Values)
            view.IsAimedAt = false;
        hand.Ghost.Targets = [];
        hand.Ghost.UpdateTooltip(null);
        if (!isCast)
        {
            _ = hand.Ghost.Return();
            return;
        }
        SetTurn(false);
        var stopped = Stopped;
        await hand.Ghost.FlyTo(spellEffectArea);
        stopped.ThrowIfCancellationRequested();
        string colour = card.Info.type switch
        {
            ESpellType.Blue => "Blue",
            ESpellType.Yellow => "Yellow",
            ESpellType.Passive => "Purple",
            _ => "Red",
        };
        await effects.PlayEffectSequence(
            $"PageActivated_{colour}",
            hand.Ghost.Card,
            [hand.Ghost.Card],
            new(),
            stopped
        );
        hand.Ghost.Vanish();
        SubmitMove(new(card, targets.FirstOrDefault()?.Enemy));
    }
}
