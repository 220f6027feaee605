namespace Morvellan.Tests;

public sealed class AnnouncedDamageTests : RunTest
{
    /// <summary>Notes each attack that does not deal what its monster announced.</summary>
    sealed class Witness() : SensibleFighter(escapesStalemate: true)
    {
        readonly Dictionary<CharacterEnemy, Queue<Intention>> announced = [];
        readonly List<int> hits = [];
        (CharacterEnemy Monster, Intention Plan)? attack;
        int blocked;

        public int Attacks { get; private set; }
        public List<string> Differences { get; } = [];

        public override ValueTask<PlayerMove> ChooseMove()
        {
            var move = base.ChooseMove();
            if (move.Result.Card == null)
                foreach (var monster in Combat.Current!.EnemyCamp.Characters.Cast<CharacterEnemy>())
                    announced[monster] = new(monster.Intentions());
            return move;
        }

        public override ValueTask ShowTurn(bool isPlayers, int round)
        {
            Compare();
            return base.ShowTurn(isPlayers, round);
        }

        public override ValueTask TriggerReaction(CharacterEnemy monster, string reaction)
        {
            if (reaction is "Damaged" or "Dying")
                return default;
            Compare();
            if (
                announced.GetValueOrDefault(monster)?.TryDequeue(out var plan) == true
                && plan.Type.HasFlag(EEnemyActionType.Attack)
            )
                attack = (monster, plan);
            return default;
        }

        public override void Float(Character at, EFloat style, int amount, string term)
        {
            if (at.IsPlayer && style == EFloat.Shield)
                blocked -= amount;
            if (!at.IsPlayer || style != EFloat.Damage)
                return;
            hits.Add(blocked - amount);
            blocked = 0;
        }

        /// <summary>Whoever dies ends an attack early, and some things prevent a loss of health.</summary>
        void Compare()
        {
            if (attack is var (monster, plan) && hits is [var first, ..] && !IsProtected)
            {
                Attacks++;
                if (first != plan.Value)
                    Differences.Add($"{monster.characterId}: {plan.Value}, came {first}");
            }
            attack = null;
            blocked = 0;
            hits.Clear();
        }

        static bool IsProtected =>
            CharacterPlayer.Instance!.GetBuff(EBuff.AbsoluteBarrier, -1) >= 0
            || Player.HasRelic(RelicId.GoldenChain);
    }

    /// <summary>Only what is left to chance between the turns may make a difference.</summary>
    [Fact]
    public async Task Monsters_deal_what_they_announce()
    {
        var (attacks, differences) = (0, new List<string>());
        for (int seed = 0; seed < 60; seed++)
        {
            ScreenlessRun.Start(seed, difficulty: seed % 6);
            var witness = new Witness();
            ICombatScreen.Current = witness;
            await ScreenlessRun.Play();
            attacks += witness.Attacks;
            differences.AddRange(witness.Differences);
        }

        Assert.True(differences.Count < attacks / 100, string.Join('\n', differences));
    }
}
