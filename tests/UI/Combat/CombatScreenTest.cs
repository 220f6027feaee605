using SkiaSharp;

namespace Morvellan.Tests;

/// <summary>Fights at three times their speed.</summary>
public abstract class CombatScreenTest : ScreenTest
{
    protected CombatScreenTest() => EffectManager.gameSpeed = 3;

    /// <summary>
    /// Starts a fight against three monsters, with two red orbs. Without spells, the book has two Fireballs.
    /// </summary>
    protected PlayedFight Begin(params string[] spells)
    {
        var fight = new PlayedFight(
            game,
            group: 4,
            stage: 15,
            spells: spells is [] ? ["Fireball", "Fireball"] : spells
        ).Begin();
        PlayedFight.Book.AddElement(SElement.red, 2, EElementCont.Drawed);
        PlayedFight.Book.RefreshSpells();
        game.Run(1);
        return fight;
    }

    protected static SKRect AreaOf(Node node) => node.ToScreen.MapRect(node.Bounds);
}
