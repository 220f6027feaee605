/*
 * Plays rewards through a RewardOffer and checks that nothing is granted twice or beyond what was
 * offered. One test opens the offer through the current run screen and lets AssertSurvivesKills
 * drive it; the others call TakeSpells and Close directly and then read the player's spells, relic
 * counters and flags.
 */
using static MorvellanLogic.ESpellSelectFilter;

namespace Morvellan.Tests;

public sealed class RewardOfferTests : VisitTest
{
    [Fact]
    public void A_loaded_offer_gives_everything_once()
    {
        var reward = new Reward
        {
            Gold = 20,
            Health = 5,
            HealthMax = 3,
            Ether = 1,
            Spells = ["Shield"],
            Relics = ["Leaf"],
        };
        reward.AddSpell(2, ExceptTop);
        reward.AddRelic(1, ExceptTop);
        reward.AddReinforce(2, false);
        reward.AddDecompose(1, 0);
        reward.AddRemove(1, 0);

        AssertSurvivesKills(
            reward,
            open => IRunScreen.Current.OfferReward(open, isCombatReward: false)
        );

        // Totals reveal a double grant: paying the 20 gold twice would read 340.
        Assert.Equal(("55/103", 320, 4), (Vitals, PlayerJourney.Gold, Player.Spells.Length));
    }

    [Fact]
    public void A_choice_gives_only_what_it_offers_and_as_often_as_it_allows()
    {
        var choice = new RewardItem { items = ["Heal", "Shield", "Fireball"], bonusCount = true };
        var offer = new RewardOffer(new() { SpellItems = [choice] }, false);
        // The extra pick can be added once, which makes two picks in all.
        Assert.True(RewardOffer.AddPick(choice));
        Assert.False(RewardOffer.AddPick(choice));

        // GrowingFlame is not on offer and gives nothing. The two Heal requests that follow add a
        // single Heal between them and leave the choice open; Shield uses the last pick, so
        // Fireball comes too late.
        offer.TakeSpells(choice, ["GrowingFlame"]);
        offer.TakeSpells(choice, ["Heal", "Heal"]);
        offer.TakeSpells(choice, ["Heal"]);
        Assert.Equal([choice], offer.SpellChoices);
        offer.TakeSpells(choice, ["Shield"]);
        offer.TakeSpells(choice, ["Fireball"]);

        Assert.Equal(["Heal", "Shield"], Player.Spells[3..].Select(SpellDef.GetKey));
        Assert.Empty(offer.SpellChoices);
    }

    [Fact]
    public void Leaving_passes_the_open_spell_choices_once()
    {
        Player.AddRelic("MagicStove", 1);
        var reward = new Reward();
        reward.AddSpell(2, ExceptTop);
        reward.AddRelic(1, ExceptTop);
        var offer = new RewardOffer(reward, false);

        offer.Close();
        offer.Close();

        // Two choices are passed, so DropSpell is 2, but the stove's counter of 1 pays for just
        // one reinforced spell. The second Close must not add to either number.
        Assert.Equal(
            (0, 2),
            (Player.GetRelicValue("MagicStove"), Player.GetFlagValue("DropSpell"))
        );
        Assert.Single(Player.ReinforcedSpells);
        Assert.False(reward.HasContent());
    }
}
