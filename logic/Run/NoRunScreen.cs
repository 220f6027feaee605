namespace MorvellanLogic;

/// Nobody watches: of every choice the first will do.
public class NoRunScreen : IRunScreen
{
    public virtual Task ShowGain(Reward reward, SRewardReason reason) => Task.CompletedTask;

    public virtual Task ShowLoss(Reward penalty, SRewardReason reason) => Task.CompletedTask;

    public virtual Task OfferReward(Reward reward, bool isCombatReward)
    {
        PlayerJourney.Gain(new() { Gold = reward.Gold }, isCombatReward: isCombatReward);
        PlayerJourney.Gain(
            new()
            {
                HealthMax = reward.HealthMax,
                Health = reward.Health,
                Ether = reward.Ether,
                Spells = reward.Spells,
                Relics = reward.Relics,
            }
        );
        foreach (var offer in reward.SpellItems ?? [])
            PlayerJourney.Gain(new() { Spells = Choose(offer.items, offer.count) });
        foreach (var offer in reward.RelicItems ?? [])
            PlayerJourney.Gain(new() { Relics = Choose(offer.items, offer.count) });
        PlayerJourney.Gain(
            new() { SpellsReinforce = Choose(Player.ReinforcableSpells, reward.SpellReinforce) }
        );
        PlayerJourney.Gain(
            new() { SpellsDecompose = Choose(Player.Spells, reward.SpellDecompose) }
        );
        PlayerJourney.Lose(new() { Spells = Choose(Player.Spells, reward.SpellRemove) });
        PoolManager.FlushDrawReserved();
        return Task.CompletedTask;
    }

    protected virtual List<string> Choose(IReadOnlyList<string> offered, int count) =>
        [.. offered.Take(count)];

    List<string> Choose(int[] spells, (ESpellSelectFilter Filter, int Count) choice) =>
        Choose(
            [
                .. spells
                    .Where(spell => SpellManager.PassFilter(spell, choice.Filter))
                    .Select(SpellDef.GetKey),
            ],
            choice.Count
        );
}
