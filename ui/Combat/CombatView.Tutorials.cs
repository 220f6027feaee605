using static MorvellanUI.TutorialState;

namespace MorvellanUI;

/// <summary>The tutorials of a fight, and the kinds of steps that they are made of.</summary>
partial class CombatView
{
    const string FirstTutorial = "firstTutorial";

    /// <summary>The funnel index of a step that the first-game funnel does not count.</summary>
    const int Uncounted = -1;

    TutorialFlow tutorialFlow_Combat =>
        field ??= AddFlow(
            "combatTutorial",
            Counted(Uncounted, ExplainStep("Tutorial/#Combat_Orbs", it => it.focus = drawnOrbs)),
            Counted(0, CastStep("Tutorial/#Combat_Attack", "Fireball")),
            Counted(Uncounted, ExplainStep("Tutorial/#Combat_Plan", SetFocus_Attack)),
            Counted(1, CastStep("Tutorial/#Combat_Shield", "Shield")),
            Counted(2, EndTurnStep("Tutorial/#Combat_EndTurn")),
            Counted(
                3,
                ExplainStep(
                    "Tutorial/#Combat_NewOrbs",
                    it => it.focus = drawnOrbs,
                    ETiming.TurnBegin
                )
            ),
            Counted(
                Uncounted,
                ExplainStep("Tutorial/#Combat_Kept", it => it.focus = playerPanel.Keep)
            ),
            ReadStep("Tutorial/#Combat_Book")
        );

    TutorialFlow tutorialFlow_Ether =>
        field ??= AddFlow(
            "combatEtherTutorial",
            ExplainStep("Tutorial/#Combat_Rainbow", it => it.focus = drawnOrbs)
        );

    /// <summary>Adds a flow that plays on request and stops with the fight.</summary>
    TutorialFlow AddFlow(string name, params TutorialState[] states)
    {
        // The lesson would cover the click that puts down a lifted card.
        foreach (var state in states.Where(static state => state.isUnderway == null))
            state.onPlay = PutCardBack + state.onPlay;
        return TutorialFlow.AddTo(this, name, states);

        void PutCardBack(TutorialState _) => hand.Ghost.CancelDrag();
    }

    void StopTutorials()
    {
        foreach (var flow in Components.OfType<TutorialFlow>())
            flow.Stop();
    }

    static TutorialState Counted(int funnelIndex, TutorialState state)
    {
        state.funnelIndex = funnelIndex;
        return state;
    }

    /// <summary>A step that explains something in the player's turn.</summary>
    static TutorialState ExplainStep(
        string term,
        Action<TutorialState>? setFocus = null,
        ETiming timing = ETiming.TurnActable
    ) =>
        new()
        {
            term = term,
            onPlay = setFocus,
            timing = timing,
        };

    /// <summary>
    /// A step that has the player drag a spell onto the field or at the first monster. It is
    /// skipped if the spell cannot be cast.
    /// </summary>
    TutorialState CastStep(string term, string spell)
    {
        return new()
        {
            term = term,
            timing = ETiming.TurnActable,
            next = ENext.UseSpellBegin,
            speakerPos = ESpeakerPos.Top,
            interactableFocusArea = true,
            useDragHand = true,
            handOffset = (0, -130),
            // Between the monsters and the player, where also a click would cast the spell.
            dragToOffset = (0, -380),
            isPossible = () => Castable() != null,
            isUnderway = () => hand.IsDragging || !IsAwaitingMove,
            onPlay = state =>
            {
                var card = Castable()!;
                state.focus = hand.Present(card);
                state.dragTarget = card.TargetType == ETarget.PLAYER ? null : FirstEnemy?.Body;
                lockSpellScroll();
            },
            onStop = _ => unlockSpellScroll(),
        };

        SpellCore? Castable() => combat?.Book.Available.FirstOrDefault(card => card.Id == spell);
    }

    /// <summary>
    /// A step about the cards. A click anywhere ends it, and a card that is dragged is cast.
    /// </summary>
    TutorialState HandStep(string term) =>
        new()
        {
            term = term,
            timing = ETiming.TurnActable,
            interactableFocusArea = true,
            isUnderway = () => hand.IsDragging,
            onPlay = state => (state.focus, state.focusDelta) = (hand, (0, -70)),
        };

    /// <summary>
    /// A step that has the player point at a card and read it. A pointer that lay there before the
    /// step began has to move first.
    /// </summary>
    TutorialState ReadStep(string term)
    {
        const double readingSeconds = 1;
        var start = Vec2.Zero;
        double? since = null;
        var step = HandStep(term);
        (step.useTouchHand, step.handOffset) = (true, (290, -90));
        step.onPlay += _ => (start, since) = (Pointer.Position, null);
        step.isDone = () =>
        {
            bool isReading = hand.IsPointedAt && Pointer.Position != start;
            since = isReading ? since ?? Clock.RealNow : null;
            return Clock.RealNow - since > readingSeconds;
        };
        return step;
    }

    /// <summary>
    /// A step that has the player end the first turn. It is skipped if the player has already done so,
    /// as during the last cast.
    /// </summary>
    TutorialState EndTurnStep(string term)
    {
        var state = Click(term, state => state.focus = endTurnButton);
        (state.speakerPos, state.handOffset) = (ESpeakerPos.Low, (-96, -44));
        state.isDue = () => IsAwaitingMove || !IsPlayersTurn;
        state.isPossible = static () => IsPlayersTurn && CombatData.RoundCounter < 2;
        return state;
    }

    CharacterEnemyView? FirstEnemy => enemies.Values.MinBy(static view => view.Enemy.CampPos);

    /// <summary>Without a monster, the step keeps its focus.</summary>
    void SetFocus_EnemyIntention(TutorialState state) =>
        state.focus = FirstEnemy?.intentionContainer ?? state.focus;

    /// <summary>Focuses the plan of a monster that attacks, or else that of the first.</summary>
    void SetFocus_Attack(TutorialState state)
    {
        SetFocus_EnemyIntention(state);
        if (enemies.Values.FirstOrDefault(static view => view.PlansAttack) is { } attacker)
            state.focus = attacker.intentionContainer;
    }

    void lockSpellScroll() => hand.SetScrollEnable(false);

    void unlockSpellScroll() => hand.SetScrollEnable(true);

    bool IsAtPrologueStage => combat!.Stage.StageType == EStageType.Prologue;

    public async ValueTask ExplainFirstFight()
    {
        bool isFirst = combat!.Stage.StageGroupId == 0 && ClientData.IsNewUserFirstGame;
        if (!isFirst || !TutorialFlow.IsDue(FirstTutorial))
            return;
        await ViewManager.Show<PopupFirstTutorial>().Closed(Stopped);
        ClientData.SaveTutorial(FirstTutorial, true);
    }

    public async ValueTask<bool> StartCombatTutorial()
    {
        if (!TutorialFlow.IsDue(tutorialFlow_Combat.tutorialName))
            return false;
        await Frames.Until(static () => ViewManager.Instance!.RemainCount == 0, Stopped);
        tutorialFlow_Combat.Play(waitForEndOfFrame: false);
        return tutorialFlow_Combat.IsPlaying;
    }

    public void ExplainRainbowOrb() => tutorialFlow_Ether.Play();
}
