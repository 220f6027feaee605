namespace Morvellan.Tests;

public sealed class AnnouncedDamageTests : RunTest
{
    /// <summary>Notes each attack that does not deal what its monster announced.</summary>
    /// <param name="prepare">Does what the player does in a turn, instead of casting spells.</param>
    sealed class Witness(Action? prepare = null) : SensibleFighter(escapesStalemate: true)
    {
        readonly Dictionary<CharacterEnemy, Queue<Intention[]>> announced = [];

        /// <summary>
        /// Whether a hit pierces is unknown if the player has no shield, or one that stops such hits.
        /// </summary>
        readonly List<(int Damage, bool? Pierces)> hits = [];
        (CharacterEnemy Monster, Intention[] Plan)? attack;
        int blocked;

        public int Attacks { get; private set; }
        public List<string> Differences { get; } = [];

        public override ValueTask<PlayerMove> ChooseMove()
        {
            prepare?.Invoke();
            var move = prepare == null ? base.ChooseMove() : default;
            if (move.Result.Card == null)
                foreach (var monster in Combat.Current!.EnemyCamp.Characters.Cast<CharacterEnemy>())
                    announced[monster] = new(
                        monster
                            .Intentions()
                            .GroupBy(plan => plan.Place)
                            .Select(plans => plans.ToArray())
                    );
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
                && plan[0].Type.HasFlag(EEnemyActionType.Attack)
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
            bool? pierces =
                CharacterPlayer.Instance!.Held(EBuff.ThickSkin) != null ? null
                : blocked > 0 ? false
                : at.Shield > 0 && amount < 0 ? true
                : null;
            hits.Add((blocked - amount, pierces));
            blocked = 0;
        }

        /// <summary>Whoever dies ends an attack early, and some things prevent a loss of health.</summary>
        void Compare()
        {
            if (attack is var (monster, plan) && hits is [var first, ..] && !IsProtected)
            {
                Attacks++;
                (int, bool?) expected = (
                    plan[0].Value,
                    first.Pierces == null ? null : plan[0].Piercing > 0
                );
                if (first != expected)
                    Differences.Add($"{monster.characterId}: {expected}, came {first}");
                var (announcedHits, came) = (
                    plan.SelectMany(it => Enumerable.Repeat(it.Value, it.Repeat)),
                    hits.Select(hit => hit.Damage)
                );
                if (!announcedHits.Take(hits.Count).SequenceEqual(came))
                    Differences.Add(
                        $"{monster.characterId}: {string.Join('+', announcedHits)}, came {string.Join('+', came)}"
                    );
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

    /// <summary>A monster under a barrier is not hurt, so it keeps what it loses when it is.</summary>
    [Fact]
    public async Task Monsters_under_a_barrier_deal_what_they_announce()
    {
        var protectedOnes = EnemyManager.AllEnemies.Where(key =>
            EnemyManager
                .GetMonster(key)!
                .PassiveBuffs.Any(passive => passive.Buff == EBuff.AbsoluteBarrier)
        );
        var differences = new List<string>();
        foreach (string key in protectedOnes)
        foreach (var harm in (EBuff[])[EBuff.Poisoned, EBuff.Wounded, EBuff.Reflect])
        {
            StartRun(new PlayerJourney());
            Player.HealthMax = Player.Health = 9999;
            var witness = new Witness(() =>
            {
                var fight = Combat.Current!;
                Character holder =
                    harm == EBuff.Reflect ? fight.ThePlayer : fight.EnemyCamp.Characters[0];
                holder.SetBuff(harm, 3, null);
                fight.ThePlayer.Shield = 6;
                CombatData.IsGiveup = fight.Data.roundCounter > 4;
            });
            ICombatScreen.Current = witness;
            await Fight(
                    new StageRuntime
                    {
                        playerCombat = new(),
                        Enemies = [EnemyManager.GetMonsterCombat(key)!],
                    }
                )
                .Play();
            Assert.NotEqual(0, witness.Attacks);
            differences.AddRange(witness.Differences.Select(found => $"{harm}: {found}"));
        }

        Assert.Empty(differences);
    }
}
