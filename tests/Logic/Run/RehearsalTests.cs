/*
 * Stops a real fight at its first decision, lets a ThinkingFighter play imagined fights there, and
 * compares the real state before and after. AtFirstMove starts the run and installs the FirstMove
 * screen, whose callback does the checking while Combat.Current is still the real fight. Think
 * turns the chosen move into text, so that two decisions can be compared.
 */
namespace Morvellan.Tests;

/// <summary>A player who thinks plays many imagined fights in the middle of the real one.</summary>
public sealed class RehearsalTests : RunTest
{
    sealed class FirstMove(Action<Combat> think) : NoScreen
    {
        public override ValueTask<PlayerMove> ChooseMove()
        {
            think(Combat.Current!);
            // Ends the real fight once the callback has returned, as the empty move below would
            // not bring it forward.
            CombatData.IsGiveup = true;
            return default;
        }
    }

    static void AtFirstMove(Action<Combat> think)
    {
        StartRun(new PlayerJourney { spells = [1, 1, 1, 5, 5, 5] });
        ICombatScreen.Current = new FirstMove(think);
        // A failed assertion in the callback is thrown inside Play, so the finished task is
        // checked to keep it from going unnoticed.
        Assert.True(Fight(group: 1, stage: 2).Play().IsCompletedSuccessfully);
    }

    static string Think(Combat fight)
    {
        // The seed is the same on every call, so a different answer can come only from what the
        // thinker saw in the fight.
        var move = new ThinkingFighter(seed: 1).ChooseMove().Result;
        return $"{fight.Book.GetSIdx(move.Card)} at {move.Target?.CampPos}";
    }

    [Fact]
    public void Imagined_fights_change_nothing() =>
        AtFirstMove(fight =>
        {
            var (before, screen) = (SavedRun.Take(), ICombatScreen.Current);
            int kills = AchievementManager.GetAchievement(EAchievement.Battle);

            Think(fight);

            Assert.Equal(before, SavedRun.Take());
            Assert.Same(fight, Combat.Current);
            Assert.Same(screen, ICombatScreen.Current);
            Assert.Equal(kills, AchievementManager.GetAchievement(EAchievement.Battle));
        });

    [Fact]
    public void A_thinking_player_knows_neither_the_next_orbs_nor_luck() =>
        AtFirstMove(fight =>
        {
            string move = Think(fight);
            var book = fight.Stage.playerCombat!.SpellBook;
            for (int seed = 2; seed < 8; seed++)
            {
                Player.Instance!.randomGenerator.Reset(seed, null);
                // Reorders the orbs not yet drawn, right after the run's generator got a new seed.
                // A thinker that looked at either would change its move for some of the six seeds.
                Player.Shuffle(book.unused, "");
                Assert.Equal(move, Think(fight));
            }
        });
}
