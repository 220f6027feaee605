namespace MorvellanLogic;

partial interface IRunScreen
{
    /// <summary>
    /// Leads the player through a <see cref="RewardOffer"/> of the reward, from opening to closing.
    /// The offer saves, so whatever marks the reward as offered must be set before this call.
    /// </summary>
    Task OfferReward(Reward reward, bool isCombatReward);
}

partial class NoRunScreen
{
    public virtual async Task OfferReward(Reward reward, bool isCombatReward)
    {
        var offer = new RewardOffer(reward, isCombatReward);
        await offer.Open();
        foreach (var choice in offer.SpellChoices.ToArray())
        {
            await offer.TakeSpells(choice, Choose(choice.items, choice.count));
            offer.DropEmpty(choice);
        }
        foreach (var choice in offer.RelicChoices.ToArray())
            if (Choose(choice.items, 1) is [var relic])
                await offer.TakeRelic(choice, relic);
        foreach (var change in Enum.GetValues<ESpellChange>())
            if (offer.Remaining(change) is > 0 and var count)
                await offer.Change(change, ChooseOwned(change, offer.Candidates(change), count));
        await offer.Close();
    }

    /// <summary>Chooses among offered spells or relics. Choosing none passes.</summary>
    protected virtual List<string> Choose(IReadOnlyList<string> offered, int count) =>
        [.. offered.Take(count)];

    /// <summary>Chooses the spells of the book that are to be changed.</summary>
    protected virtual List<string> ChooseOwned(
        ESpellChange change,
        IReadOnlyList<string> spells,
        int count
    ) => Choose(spells, count);
}
