using static MorvellanLogic.EElementCont;
using static MorvellanLogic.SAction;

namespace Morvellan.Tests;

/// <summary>
/// A fight between the player, at 50 of 100 health, and two monsters with three phases of 50, 60
/// and 70 health. Buffs are written as "Armor 5, Anger 2", followed by any shield.
/// </summary>
public abstract class BuffFight : RunTest
{
    protected readonly CharacterEnemy monster;
    protected readonly CharacterPlayer player;

    protected BuffFight()
    {
        (Player.HealthMax, Player.Health) = (100, 50);
        var stage = new StageRuntime
        {
            playerCombat = new(),
            Enemies = [Nono(50, 60, 70), Nono(50, 60, 70)],
        };
        foreach (string card in (string[])["Fireball", "Fireball", "Shield"])
            stage.playerCombat.SpellBook.AddSpell(card);
        var combat = Fight(stage);
        combat.Data.roundCounter = 2;
        (monster, player) = ((CharacterEnemy)combat.EnemyCamp.Characters.First(), combat.ThePlayer);
        player.Target = monster;
    }

    protected void Give(Character to, string buffs)
    {
        foreach (string part in buffs.Split(", ", StringSplitOptions.RemoveEmptyEntries))
        {
            var (name, amount) = (part.Split(' ')[0], int.Parse(part.Split(' ')[1]));
            if (name == "shield")
                to.Shield = amount;
            else
                Do(SelfBuff(to, Enum.Parse<EBuff>(name), amount));
        }
    }

    protected void Draw(string orbs)
    {
        foreach (char orb in orbs)
            Do(ElementAdd(player, (EElement)"rbypEg".IndexOf(orb), 1, false, Drawed));
    }

    protected static void Do(SAction action) => Finish(ActionManager.OnActionBundle(action));

    protected static void Cast(int card) => Cast(Book.Spells[card]);

    protected static void Cast(SpellCore card) =>
        Finish(ActionManager.OnSpellAction(card, byUser: true));

    /// <summary>Adds a spell to the book, pays for it and casts it.</summary>
    protected void Cast(string spell) => Pay(Learn(spell));

    protected static SpellCore Learn(string spell)
    {
        var known = Book.Spells;
        Book.AddSpell(spell, Used);
        return Book.Spells.Except(known).Single();
    }

    /// <summary>Puts the orbs that a card costs into the hand and casts the card.</summary>
    protected void Pay(SpellCore card)
    {
        foreach (var orb in card.Info.elements!)
            Do(ElementAdd(player, orb.type, 1, false, Drawed));
        Cast(card);
    }

    protected static void TurnStart(Character holder) => Window(TimeWindow.AfterShieldLoss, holder);

    protected static void TurnEnd(Character holder) => Window(TimeWindow.TurnEnd, holder);

    protected static void Window(TimeWindow window, params Character[] holders) =>
        Finish(ActionManager.BuffTimeForeach(holders, window));

    protected static void During(TimeWindow window) =>
        Finish(ActionManager.TimeForeach([Combat.Current!.ThePlayer], window));

    protected static SpellBookCharacter Book => Combat.Current!.Book;

    protected static SElement[] Hand => [.. Book.Drawed];

    /// <summary>Describes the buffs and shield of a character in the notation above.</summary>
    protected static string BuffsOf(Character character) =>
        string.Join(
            ", ",
            character
                .HeldBuffs.Select(buff => $"{buff.Type} {buff.Value}")
                .Concat(character.Shield > 0 ? [$"shield {character.Shield}"] : [])
        );
}
