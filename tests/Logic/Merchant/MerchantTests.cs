namespace Morvellan.Tests;

public sealed class MerchantTests : VisitTest
{
    static Merchant NewMerchant()
    {
        var merchant = new Merchant();
        merchant.Init(CanDecompose: true);
        return merchant;
    }

    [Theory]
    [InlineData(60, "", new int[0], 60)]
    [InlineData(60, "ShopHighCostRelic_Lv1 ShopHighCostRelic_Lv3", new int[0], 120)]
    [InlineData(
        60,
        "ShopHighCostRelic_Lv1 ShopHighCostRelic_Lv3 VIPMembershipCard",
        new int[0],
        84
    )]
    [InlineData(60, "ShopHighCostReinforce_Lv4 ShopHighCostDecompose_Lv4", new int[0], 60)]
    [InlineData(75, "ShopHighCostRelic_Lv1", new[] { 60 }, 38)]
    [InlineData(100, "", new[] { 60, 60 }, 16)]
    [InlineData(100, "", new[] { 40 }, 61)]
    [InlineData(100, "", new[] { 100 }, 0)]
    public void A_price_follows_rates_and_discounts(
        int basePrice,
        string held,
        int[] discounts,
        int price
    )
    {
        Carry(held);
        var stall = new Stall(
            new()
            {
                Relics = [("Leaf", basePrice)],
                Decompose = Merchant.Sold,
                Discounts = [.. discounts.Select(rate => (1, rate))],
            }
        );

        stall.Buy((RelicGood)stall.Goods.Single());

        Assert.Equal((300 - price, price), (PlayerJourney.Gold, Player.GetFlagValue("PaidGold")));
        Assert.True(Player.HasRelic("Leaf"));
    }

    [Fact]
    public void A_good_is_sold_once_and_only_for_enough_gold()
    {
        var stall = new Stall(
            new() { Reinforces = [(ESpellType.Red, 60)], Relics = [("Leaf", 250)] }
        );
        var (red, leaf) = ((Service)stall.Goods[0], (RelicGood)stall.Goods[1]);

        stall.Buy(red, "Shield");
        stall.Buy(red, "Fireball");
        stall.Buy(red, "Fireball");
        stall.Buy(leaf);

        Assert.Equal((240, 1), (PlayerJourney.Gold, Player.ReinforcedSpells.Length));
        Assert.Equal(70, PlayerJourney.GetReinforceCost(ESpellType.Red));
        Assert.False(Player.HasRelic("Leaf"));
    }

    [Fact]
    public void A_refresh_brings_back_nothing_that_was_bought()
    {
        Carry("FreeGiftVoucher");
        var merchant = NewMerchant();
        merchant.Reinforces = [(ESpellType.Red, 60)];
        string[] relics = [.. merchant.Relics!.Select(offer => offer.Relic)];
        merchant.Relics = [];
        var stall = new Stall(merchant);
        foreach (var service in stall.Goods.OfType<Service>())
            stall.Buy(service, "Fireball");

        Assert.True(stall.Refresh());

        Assert.False(stall.Refresh());
        Assert.Equal(7, stall.Goods.Count);
        Assert.DoesNotContain(stall.Goods, good => good.Discount > 0);
        Assert.DoesNotContain(
            stall.Goods,
            good => good is DecomposeService or ReinforceService { Type: ESpellType.Red }
        );
        Assert.Empty(merchant.Relics.Select(offer => offer.Relic).Intersect(relics));
    }

    [Fact]
    public void The_potion_puts_its_medication_first()
    {
        Carry("EmergencyPotion");
        Assert.True(NewMerchant().Relics is [("Medication", 100), _, _, _]);
    }

    [Fact]
    public void A_sold_service_takes_no_discount_after_a_load()
    {
        for (int i = 0; i < 10; i++)
        {
            var stall = new Stall(
                new() { Reinforces = [(ESpellType.Red, Merchant.Sold)], Discounts = [(1, 100)] }
            );
            Assert.Equal(0, stall.Goods.OfType<DecomposeService>().Single().Price);
        }
    }

    [Fact]
    public void Runes_add_to_what_is_offered_for_a_coin()
    {
        Carry("GoldenCoinBank Rune_Golden");
        int offer = Stall.OfferFor("GoldenCoinBank")!.Value;

        Stall.Sell("GoldenCoinBank");

        Assert.Equal((50, 300 + PlayerJourney.GoldGained(50)), (offer, PlayerJourney.Gold));
    }

    [Fact]
    public void A_loaded_visit_trades_everything_once_and_still_shows_what_is_sold()
    {
        Carry("EnchantedCoin GoldenCoinBank FreeGiftVoucher Base_Lv2");
        PlayerJourney.Gold = 2000;
        AssertSurvivesKills(
            NewMerchant(),
            async merchant =>
            {
                var stall = new Stall(merchant);
                foreach (string coin in Stall.Coins)
                    await Stall.Sell(coin);
                foreach (var good in stall.Goods)
                    if (good is RelicGood relic)
                        await stall.Buy(relic);
                    else if (good is Service service && service.Candidates() is [var spell, ..])
                        await stall.Buy(service, spell);
                var loaded = MorvellanJson.Read<Merchant>(MorvellanJson.Write(merchant));
                Assert.Equal(Shelves(stall), Shelves(new(loaded)));
            }
        );

        static IEnumerable<(Type, string?, ESpellType?, bool)> Shelves(Stall stall) =>
            stall
                .Goods.Where(good => good is ReinforceService || !good.IsSold)
                .Select(good =>
                    (
                        good.GetType(),
                        (good as RelicGood)?.Relic,
                        (good as ReinforceService)?.Type,
                        good.IsSold
                    )
                );
    }
}
