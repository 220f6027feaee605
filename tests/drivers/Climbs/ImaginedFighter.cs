namespace Morvellan.Drivers;

/// <summary>Fights on sensibly after a given move, and stops after some rounds.</summary>
/// <param name="rounds">The number of rounds, with the one in which it begins.</param>
/// <param name="opening">
/// The places of the first card in the book and of its target in the camp. A card of -1 ends the turn.
/// </param>
sealed class ImaginedFighter(int rounds, (int Card, int Target)? opening = null)
    : SensibleFighter(escapesStalemate: true)
{
    (int Card, int Target)? next = opening;
    int turns = opening == null ? 0 : 1;

    public override ValueTask ShowTurn(bool isPlayers, int round)
    {
        CombatData.IsGiveup |= isPlayers && turns++ >= rounds;
        return base.ShowTurn(isPlayers, round);
    }

    public override ValueTask<PlayerMove> ChooseMove()
    {
        if (next is not var (card, target))
            return base.ChooseMove();
        next = null;
        var fight = Combat.Current!;
        return card < 0
            ? default
            : new(new PlayerMove(fight.Book.Spells[card], fight.EnemyCamp.GetChar(target)));
    }
}
