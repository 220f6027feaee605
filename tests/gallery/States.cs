/*
 * Drives real fights to the moments worth a picture: turns, aiming, card and orb choices, and
 * tooltips on the four sides. Begin starts a fight against three monsters and returns at the
 * player's first turn, optionally with a given set of spells. PlayUntil plays on until a named
 * popup is up, and Explain holds a press on a node to bring out its tooltip.
 */
namespace Morvellan.Gallery;

/// <summary>The states of a fight, each reached by playing.</summary>
public static class States
{
    public static void PlayersTurn(Headless game) => Begin(game);

    public static void Introduction(Headless game)
    {
        // Begin is not called on the fight, so the introduction is still showing after the run.
        _ = new PlayedFight(game, stage: 4);
        game.Run(2);
    }

    public static void EnemysTurn(Headless game)
    {
        PlayUntil(game, Begin(game), "EnemyTurn");
    }

    public static void Aiming(Headless game)
    {
        var fight = Begin(game);
        game.Press(Headless.Middle(fight.Hand));
        // Drags in ten steps from the hand to a point 200 below the spot above the last monster.
        // The press is never released, since a release would end the aiming. Dividing by 10f
        // matters: with whole numbers each step but the last would be 0.
        for (int i = 1; i <= 10; i++)
            game.Move(
                Vec2.Lerp(
                    Headless.Middle(fight.Hand),
                    PlayedFight.Above(fight.Monsters[^1]) + (0, 200),
                    i / 10f
                )
            );
        game.Run(.6f);
    }

    /// <summary>No card can be paid for, and the middle card shows the reason.</summary>
    public static void Unpayable(Headless game)
    {
        var fight = Begin(game);
        // Plays cards until none left in the book is available; the drag then tries the middle
        // one, which brings up the reason.
        fight.PlayUntil(() => !PlayedFight.Book.Available.Any());
        game.Run(3);
        game.Drag(Headless.Middle(fight.Hand), (540, 900));
        game.Run(.5f);
    }

    public static void TwelveBuffs(Headless game)
    {
        var fight = Begin(game);
        foreach (var buff in BuffManager.AllBuffs.Skip(3).Take(12))
            fight.Monsters[1].Enemy.AddBuff(buff, 12, null);
        game.Run(8);
    }

    public static void BossTurn(Headless game) =>
        new PlayedFight(game, EStageType.JourneyBoss).Begin();

    public static void ChooseCard(Headless game)
    {
        var fight = Begin(
            game,
            "Cooltime",
            "Cooltime",
            "Cooltime",
            "Fireball",
            "Shield",
            "GrowingFlame",
            "MagicSpear"
        );
        PlayUntil(game, fight, "SpellSelector");
    }

    public static void ChooseOrbs(Headless game)
    {
        var fight = Begin(game, "IgniteAttackF", "FrozenShield");
        // The turn is ended first, and the fight then plays on until the orbs are offered.
        game.Click(fight.EndTurn);
        PlayUntil(game, fight, "ElementSelector");
        // PlayUntil has just waited for this popup, hence the "!". One orb is clicked so that the
        // picture shows a choice under way.
        game.Click(fight.Screen.GetPopup("ElementSelector")!.All<Orb>().First());
        game.Run(1);
    }

    static void PlayUntil(Headless game, PlayedFight fight, string popup)
    {
        // Waits for the popup by its name, then runs a little longer so that it has finished
        // opening.
        fight.PlayUntil(() => fight.Screen.GetPopup(popup) != null);
        game.Run(1);
    }

    public static void TipTop(Headless game) =>
        Explain(game, fight => fight.Screen.All<RelicCell>().First());

    public static void TipLeft(Headless game) => Explain(game, fight => fight.Monsters[0]);

    public static void TipRight(Headless game) =>
        Explain(game, fight => fight.Monsters[^1].All<IntentionTag>().First());

    public static void TipBottom(Headless game) =>
        Explain(game, fight => fight.Hand, "IgniteAttackF");

    /// <summary>
    /// Takes a function instead of a node, because the nodes do not exist until Begin has started
    /// the fight.
    /// </summary>
    static void Explain(Headless game, Func<PlayedFight, Node> what, params string[] spells)
    {
        var fight = Begin(game, spells);
        // Measured once, so the release lands where the press did even if the node has moved
        // meanwhile.
        var place = Headless.Middle(what(fight));
        game.Press(place);
        game.Run(1);
        game.Release(place);
        game.Run(1);
    }

    /// <summary>Plays a fight against three monsters up to the player's first turn.</summary>
    static PlayedFight Begin(Headless game, params string[] spells) =>
        new PlayedFight(game, EStageType.Journey, 4, 15, spells: spells).Begin();
}
