namespace MorvellanLogic;

/// <summary>
/// Stands in when there is no screen, and takes the first option of every choice.
/// </summary>
public class NoRunScreen : IRunScreen
{
    public virtual Task ShowGain(Reward reward, SRewardReason reason) => Task.CompletedTask;

    public virtual Task ShowLoss(Reward penalty, SRewardReason reason) => Task.CompletedTask;

    public virtual Task OfferReward(Reward reward, bool isCombatReward)
    {
        var certain = new Reward
        {
            Gold = reward.Gold,
            HealthMax = reward.HealthMax,
            Health = reward.Health,
            Ether = reward.Ether,
            Spells = reward.Spells,
            SpellsReinforce = reward.SpellsReinforce,
            SpellsDecompose = reward.SpellsDecompose,
            Relics = reward.Relics,
        };
        var shown = PlayerJourney.Gain(certain, isCombatReward: isCombatReward);
        foreach (var offer in reward.SpellItems ?? [])
            Take(new() { Spells = Choose(offer.items, offer.count) });
        foreach (var offer in reward.RelicItems ?? [])
            Take(new() { Relics = Choose(offer.items, offer.count) });
        Take(new() { SpellsReinforce = Choose(Player.ReinforcableSpells, reward.SpellReinforce) });
        Take(new() { SpellsDecompose = Choose(Player.Spells, reward.SpellDecompose) });
        shown.AddRange(
            PlayerJourney.Lose(new() { Spells = Choose(Player.Spells, reward.SpellRemove) })
        );
        PoolManager.FlushDrawReserved();
        return Task.WhenAll(shown);

        void Take(Reward chosen) => shown.AddRange(PlayerJourney.Gain(chosen));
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
