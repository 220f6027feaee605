namespace Morvellan.Bench;

/// <summary>
/// A cast, given by the card's book index and the target's position, or the end of the turn.
/// </summary>
readonly record struct PlannedMove(int Card, int Place)
{
    public static readonly PlannedMove EndTurn = new(-1, -1);
}

/// <summary>
/// An immutable snapshot of a fight at a player decision or at its end. A move produces a new
/// snapshot.
/// </summary>
sealed class Situation
{
    readonly PlayerJourney run;
    readonly CombatData fight;

    Situation(PlayerJourney run, CombatData fight, PlannedMove? move)
    {
        (this.run, this.fight) = (run, fight);
        var screen = new SingleMoveScreen(move);
        ICombatScreen.Current = screen;
        Player.Instance = run;
        var combat = Combat.Start(fight)!;
        var play = combat.Play();
        IsOver = play.IsCompleted;
        IsWon = IsOver && play.Result;
        Round = fight.roundCounter;
        Health = run.health;
        if (!IsOver)
            Moves = [.. MovesOf(combat)];
        Score = Judge.Score(this, combat);
    }

    public bool IsOver { get; }
    public bool IsWon { get; }
    public int Round { get; }
    public int Health { get; }
    public IReadOnlyList<PlannedMove> Moves { get; } = [];

    /// <summary>The score of the situation; higher is better for the player.</summary>
    public float Score { get; }

    public static Situation Begin(PlayerJourney run, StageRuntime visit) =>
        new(run, CombatData.Init(visit), null);

    public Situation After(PlannedMove move) => new(Copies.Of(run), Copies.Of(fight), move);

    /// <summary>Copies the situation with a different random seed.</summary>
    public Situation Reseeded(int seed)
    {
        var copy = Copies.Of(run);
        copy.randomGenerator.Reset(seed, null);
        return new(copy, Copies.Of(fight), null);
    }

    /// <summary>Lists the legal casts, counting identical cards once.</summary>
    static IEnumerable<PlannedMove> MovesOf(Combat combat) =>
        from card in combat.Book.Spells
        where card.State == ESpellState.Available
        group card by card.Id into equal
        let first = equal.First()
        let targets = combat.EnemyCamp.Characters
        from target in first.TargetType == ETarget.ENEMY ? targets : [targets[0]]
        where first.Info.targetConditionFunc?.Invoke(Params(first), target) != false
        select new PlannedMove(combat.Book.GetSIdx(first), target.CampPos);

    static SSpellParams Params(SpellCore card) => new(card.Info, CharacterPlayer.Instance, card);

    /// <summary>Makes the given move, then suspends the fight at the next decision.</summary>
    sealed class SingleMoveScreen(PlannedMove? move) : NoScreen
    {
        PlannedMove? move = move;

        public override ValueTask<PlayerMove> ChooseMove()
        {
            if (move is not { } next)
                return new(new TaskCompletionSource<PlayerMove>().Task);
            move = null;
            return next == PlannedMove.EndTurn
                ? default
                : new(
                    new PlayerMove(Card(next.Card), Combat.Current!.EnemyCamp.GetChar(next.Place))
                );
        }

        static SpellCore? Card(int number) =>
            CombatData.CurrentStage!.playerCombat!.SpellBook.GetSpell(number);

        public override ValueTask<IReadOnlyList<SpellCore>> ChooseCards(
            string term,
            IReadOnlyList<SpellCore> cards,
            int min,
            int max
        ) => new([.. cards.OrderByDescending(card => card.Cooltime).Take(max)]);
    }
}
