using SkiaSharp;

namespace Morvellan.Tests;

/// <summary>Fights at three times their speed.</summary>
public abstract class CombatScreenTest : ScreenTest
{
    protected CombatScreenTest() => EffectManager.gameSpeed = 3;

    /// <summary>Starts a fight against three monsters, with a Fireball that can be cast.</summary>
    protected PlayedFight Begin()
    {
        var fight = new PlayedFight(
            game,
            group: 4,
            stage: 15,
            spells: ["Fireball", "Fireball"]
        ).Begin();
        PlayedFight.Book.AddElement(SElement.red, 2, EElementCont.Drawed);
        PlayedFight.Book.RefreshSpells();
        game.Run(1);
        return fight;
    }

    protected static SKRect AreaOf(Node node) => node.ToScreen.MapRect(node.Bounds);
}
