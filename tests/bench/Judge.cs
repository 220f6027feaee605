using static MorvellanLogic.EBuff;

namespace Morvellan.Bench;

/// <summary>Scores a situation for SensiblePlayer, in points of health.</summary>
static class Judge
{
    const float WinScore = 1000,
        PerMonster = 5,
        PerHealthOfMonster = .6f;

    public static float Score(Situation now, Combat fight) =>
        now.IsOver
            ? (now.IsWon ? WinScore + now.Health : -WinScore)
            : HealthScore(now.Health)
                + CapByRemainingHealth(BuffsScore(fight.ThePlayer), fight.EnemyCamp.Characters)
                - fight.Book.Spells.Sum(card => .3f * Math.Abs(card.Cooltime))
                - fight.EnemyCamp.Characters.OfType<CharacterEnemy>().Sum(MonsterScore);

    /// <summary>Values health so that the last points count most.</summary>
    static float HealthScore(int health) => health - 300f / (health + 5);

    /// <summary>
    /// Caps the value of the player's buffs by the health that the monsters have left.
    /// </summary>
    static float CapByRemainingHealth(float buffsScore, Character[] monsters)
    {
        float most = 10 + PerHealthOfMonster / 2 * monsters.Sum(monster => monster.Health);
        return most * MathF.Tanh(buffsScore / most);
    }

    static float MonsterScore(CharacterEnemy monster) =>
        PerMonster
        + PerHealthOfMonster * (monster.Health + monster.Shield + LaterHealth(monster))
        + BuffsScore(monster);

    /// <summary>The health of the later phases of a monster that revives.</summary>
    static float LaterHealth(CharacterEnemy monster) =>
        monster is { monster: { Monster: { } entry } record }
        && monster.Buffs.Any(buff => buff is Resurrection or SnakesHouse or MegaPhoenix)
            ? (1 + record.SumAmplificationRate) * entry.Health.Skip(record.Phase + 1).Sum()
            : 0;

    static float BuffsScore(Character bearer)
    {
        float score = 0;
        foreach (var buff in bearer.HeldBuffs)
            score += BuffScore(buff, bearer);
        return score;
    }

    static float BuffScore(Buff buff, Character bearer)
    {
        int points = Math.Max(0, buff.Value);
        // The total effect of a buff that acts every turn and loses one stack each time.
        float fading = points * (points + 1) / 2f;
        return buff.Type switch
        {
            MagicPower => 3 * points,
            MagicResist or Reflect => 1.5f * points,
            Illumination => .6f * points,
            Inattentive => -.6f * points,
            Armor or LightSource or Regeneration => .5f * fading,
            Poisoned => -.7f * Math.Min(fading, bearer.Health),
            Wounded => -1.5f * points,
            Vulnerable => -4 * points,
            Piercing => points,
            Retain => 3 * points,
            Stun => -15 * points,
            AbsoluteBarrier => 15 * points,
            // A monster's other buffs are fixed traits that no move changes.
            _ when !bearer.IsPlayer => 0,
            _ => buff.Info.isDebuff ? -4 : 8,
        };
    }
}
