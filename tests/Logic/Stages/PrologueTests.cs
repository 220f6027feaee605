/*
 * Plays the prologue's fights without a screen to check how hard they are, and checks that game
 * and server agree on their number. Fights reads pairs of group and stage from the stage data, and
 * each pair goes through Stars, once with a Replay of its written solution and then with forty
 * seeded random players. Stars starts a run, installs the player as the static
 * ICombatScreen.Current and then plays the fight, which asks that player for its decisions.
 */
using MorvellanServer;

namespace Morvellan.Tests;

public sealed class PrologueTests : RunTest
{
    /// <summary>
    /// The moves that reach all goals of each fight. A spell's name casts or chooses it, with ">1"
    /// at the second monster. A slash ends the turn, and initials after it are the orbs kept.
    /// </summary>
    static readonly Dictionary<(int Group, int Stage), string> solutions = new()
    {
        [(1, 1)] = "Fireball PureAttack / Fireball PureAttack",
        [(1, 2)] = "Fireball Fireball / PureShield Shield Fireball / Fireball Fireball",
        [(1, 3)] = "Fireball / BY Illumination Fireball Fireball",
        [(1, 4)] = "RedSpiral Fireball / Shield Fireball Fireball / Fireball Fireball",
        [(1, 5)] = "Fireball Shield / DefaultScaldAttack OneTwoShot",
        [(1, 6)] = "PureShield PureAttack / PureShield Fireball / PureAttack",
        [(1, 7)] = "Shield Shield / Shield IgniteAttackA / OneTwoShot Fireball /",
        [(1, 8)] = "IgniteAttackF Fireball Fireball / Fireball / BB",
        [(2, 1)] = "PureShield / RR BigFireball",
        [(2, 2)] = "Fireball Shield / Shield MagicSpear / MagicSpear Fireball Fireball",
        [(2, 3)] = "PureAttack>1 Fireball / Shield Shield PureAttack / PureAttack Fireball",
        [(2, 4)] = "Shield NoneAttackA / Fireball Cooltime NoneAttackA NoneAttackA",
        [(3, 1)] = "Fireball Armor / Fireball Fireball / Fireball Fireball / Fireball Fireball",
        [(3, 2)] =
            "InattentiveBuffB InattentiveAttackA / Fireball Shield Fireball / Fireball InattentiveAttackA",
        [(3, 3)] = "FirePowerAttackA / Shield / YR OneTwoShot Fireball Fireball",
        [(3, 4)] =
            "Fireball>1 Fireball>1 / Shield Shield Fireball>1 / NoneAttackA Fireball / NoneAttackA Fireball",
        [(4, 1)] = "PureAttack PureShield / PureShield IgniteAttackB / OneTwoShot PureAttack /",
        [(4, 2)] = "Shield / RB EmergencyShield / Shield / RY",
        [(4, 3)] = "PureAttack PureShield / Fireball>1 PureAttack>1 / PureAttack",
        [(4, 4)] =
            "IceThronDefenseA Reflect / Fireball Fireball PureShield / IceThronDefenseA PureShield /",
        [(5, 1)] = "Fireball / RR PainfulAttack Fireball",
        [(5, 2)] = "Illumination RedIllumination / PureAttack PureShield / Fireball PureAttack",
        [(5, 3)] =
            "MagicSpear Fireball / PureShield PureAttack PureAttack / PureAttack PureAttack / PureAttack",
        [(5, 4)] =
            "ScaldAttackE / DefaultScaldAttack Illumination PureShield / PureShield Fireball / Fireball ScaldAttackE",
    };

    /// <summary>
    /// xUnit reads this before it constructs the test class, so the prologue groups must be
    /// available without help from the constructor. Dummy stages have no fight to play and are left
    /// out.
    /// </summary>
    public static IEnumerable<object[]> Fights =>
        from chapter in StageManager.PrologueGroups!
        from stage in chapter.Stages
        where !stage.IsDummyStage
        select new object[] { chapter.StageGroupId, stage.StageId };

    [Theory]
    [MemberData(nameof(Fights))]
    public void A_fight_gives_all_stars_to_its_solution_and_seldom_to_blind_play(
        int group,
        int stage
    )
    {
        // The dictionary's indexer throws for a missing key, so a fight added to the stage data
        // fails here until it gets a solution.
        Assert.Equal(3, Stars(group, stage, new Replay(solutions[(group, stage)])));

        // The seeds 0 to 39 are fixed, so a failure can be repeated. At most 8 of the 40 tries,
        // one in five, may reach three goals.
        int luckyTries = Enumerable
            .Range(0, 40)
            .Count(seed => Stars(group, stage, new RandomPlayer(seed)) == 3);
        Assert.InRange(luckyTries, 0, 8);
    }

    /// <summary>
    /// Single throws unless a group has exactly one dummy stage. If that stage is not the last one,
    /// the group yields -1, which can't match a number of fights; a group of nine stages that ends
    /// with its dummy yields 8.
    /// </summary>
    [Fact]
    public void The_server_knows_the_same_groups_each_of_which_ends_with_its_story() =>
        Assert.Equal(
            Economy.Prologue.FightsOfGroups,
            StageManager.PrologueGroups!.Select(group =>
                group.Stages.Single(stage => stage.IsDummyStage) == group.Stages[^1]
                    ? group.Stages.Length - 1
                    : -1
            )
        );

    static int Stars(int group, int stage, ICombatScreen player)
    {
        NewRun.StartPrologue(StageManager.GetStage(EStageType.Prologue, group, stage)!);
        ICombatScreen.Current = player;
        var fight = Fight(EStageType.Prologue, group, stage);
        // Goals count only after a win, so a lost fight gives 0 even if some were reached on the
        // way.
        return fight.Play().GetAwaiter().GetResult() ? fight.Stage.AchievedGoals.Count : 0;
    }

    sealed class Replay(string solution) : NoScreen
    {
        /// <summary>
        /// Moves, card choices and kept orbs share this queue, so the words must stand in the order
        /// in which the fight asks for them. A fight that asks for more than was written fails in
        /// Dequeue.
        /// </summary>
        readonly Queue<string> moves = new(solution.Split(' '));

        public override ValueTask<PlayerMove> ChooseMove()
        {
            // "Fireball>1" becomes ["Fireball", "1"] and aims at index 1 of the enemy camp;
            // without a place the target is index 0. A lone slash returns the default move.
            string[] move = moves.Dequeue().Split('>');
            if (move is ["/"])
                return default;
            var card = Combat.Current!.Book.Available.First(card => card.Id == move[0]);
            int target = move is [_, var place] ? int.Parse(place) : 0;
            return new(new PlayerMove(card, Combat.Current.EnemyCamp.Characters[target]));
        }

        public override ValueTask<IReadOnlyList<SpellCore>> ChooseCards(
            string term,
            IReadOnlyList<SpellCore> cards,
            int min,
            int max
        )
        {
            // One word answers one question with a single card, whatever min and max allow.
            string name = moves.Dequeue();
            return new([cards.First(card => card.Id == name)]);
        }

        public override ValueTask<IReadOnlyDictionary<EElement, int>?> ChooseKept(
            IReadOnlyDictionary<EElement, int> drawn,
            int count,
            bool isForced
        )
        {
            string kept = moves.Dequeue();
            // Each drawn colour gets the number of letters that equal the first letter of its
            // name: "RR" keeps two of the colour that starts with R and 0 of the others. Letters
            // of colours that were not drawn have no effect.
            return new(
                drawn.Keys.ToDictionary(
                    colour => colour,
                    colour => kept.Count($"{colour}"[0].Equals)
                )
            );
        }
    }
}
