using IAP;
using MorvellanServer;

namespace Morvellan.Tests;

public sealed class StoreTests : ScreenTest
{
    const string Removal = "morvellan_noads_1x";

    readonly ViewManager views;
    readonly TestAccount account;

    public StoreTests()
    {
        views = Open();
        account = new(game);
    }

    static bool IsPurchase(string request) => request.Contains("PurchaseItems");

    static bool ShowsTerm(string term) =>
        Playing.OnScreen<Label>().Any(label => label.Term == term);

    FuncReturn Buy(string id) => WaitFor(FirebaseFunc.PurchaseItem(id));

    void Reconnect()
    {
        account.Link.LosesRequest = account.Link.LosesAnswer = null;
        account.SignIn();
    }

    [Fact]
    public void The_summed_cost_is_tested_before_anything_is_sent()
    {
        bool isSent = false;
        account.Link.LosesRequest = request => isSent |= IsPurchase(request);

        var result = WaitFor(
            FirebaseFunc.PurchaseItems([.. Enumerable.Repeat("morvellan_stone_pack", 3)])
        );

        WaitFor<PopupNoticeNo>();
        Assert.False(result.IsSuccess() || isSent);
        Assert.True(ShowsTerm("PopupNotice/#NoticeNo_Key_Title"));
    }

    [Fact]
    public void Bought_stones_are_announced_although_charged_ones_are_not()
    {
        Assert.True(WaitFor(FirebaseFunc.RequestPurchaseItem("morvellan_stone_pack")));
        Assert.Equal(EPlayerResource.Stone, WaitFor<PopupNoticeGet>().type);
        Assert.False(ViewManager.ShowResourcePopup["stone"]);

        Assert.True(WaitFor(FirebaseFunc.PurchaseLastItemAgain()));
        Assert.Equal((0, 250), (ClientData.KeysTotalAmount, ClientData.Stones));
    }

    [Fact]
    public void A_purchase_does_not_end_the_silence_around_it_but_an_exception_does()
    {
        Assert.Throws<TimeoutException>(BuyAndFail);
        Assert.Equal(ViewManager.ShowResourcePopupDefault, ViewManager.ShowResourcePopup);

        void BuyAndFail()
        {
            using var _ = new ViewManager.GainNoticeScope();
            ViewManager.SetShowResourcePopupAll(false);
            Assert.True(Buy("morvellan_stone_pack").IsSuccess());
            Assert.DoesNotContain(true, ViewManager.ShowResourcePopup.Values);
            throw new TimeoutException();
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    [MayLog("the connection was lost")]
    public void A_keyed_purchase_is_repeated_after_a_failure_even_if_it_took_the_last_keys(
        bool arrives
    )
    {
        account.Edit(it => it.Pay("key", 50));
        (account.Link.LosesAnswer, account.Link.LosesRequest) = (
            IsPurchase,
            arrives ? null : IsPurchase
        );
        Assert.False(Buy());
        WaitFor<PopupNoticeNo>();
        Assert.True(ShowsTerm("Common/#FailedToServerCall_Title"));
        Assert.False(TopView.IsInteractionBlocked);

        Reconnect();

        Assert.True(Buy());
        Assert.Equal((0, 200), (ClientData.KeysTotalAmount, ClientData.Stones));

        bool Buy() =>
            WaitFor(FirebaseFunc.PurchaseItem("morvellan_stone_pack", new { paymentKey = "k" }))
                .IsSuccess();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    [MayLog("the connection was lost")]
    public void A_cash_purchase_stays_pending_until_the_server_has_granted_it(bool arrives)
    {
        (account.Link.LosesAnswer, account.Link.LosesRequest) = (
            IsPurchase,
            arrives ? null : IsPurchase
        );
        Assert.False(Buy(Removal).IsSuccess());
        WaitFor<PopupNoticeNo>();
        Assert.True(ShowsTerm("IAP/#Pending"));
        Assert.False(TopView.IsInteractionBlocked || IAPManager.IsProcessingCashPurchase);

        account.SignIn();
        Assert.False(WaitFor(IAPManager.InitializeIAP()));
        Reconnect();
        Assert.Equal(arrives ? 1 : 0, ClientData.NoAdsLevel);
        Assert.True(WaitFor(IAPManager.InitializeIAP()));
        Assert.Equal(1, ClientData.NoAdsLevel);

        account.Link.LosesRequest = IsPurchase;
        Assert.True(WaitFor(IAPManager.InitializeIAP()));
    }

    [Fact]
    [MayLog("the connection was lost")]
    public void Buying_again_what_is_pending_succeeds_with_the_same_receipt()
    {
        account.Link.LosesAnswer = IsPurchase;
        Buy(Removal);
        game.Click("Common/#Close");
        Reconnect();

        Assert.True(Buy(Removal).IsSuccess());
        WaitFor<PopupNotice>();
        Assert.True(ShowsTerm("IAP/Purchased"));
    }

    [Fact]
    public void A_refused_purchase_is_not_kept_and_only_one_runs_at_a_time()
    {
        var first = FirebaseFunc.PurchaseItem("morvellan_noads_1x3x");
        Assert.Null(WaitFor(FirebaseFunc.PurchaseItem("morvellan_chicken")).State);
        Assert.False(WaitFor(first).IsSuccess());

        account.Link.LosesRequest = IsPurchase;
        Assert.True(WaitFor(IAPManager.InitializeIAP()));
    }

    [Fact]
    public void Every_product_on_sale_for_cash_has_its_texts_and_counts_as_owned()
    {
        foreach (var product in IAPManager.GetProductsOfType(EProductType.InAppProductsByCash))
        {
            if (product.Kind is ProductKind.Sale or ProductKind.Retired)
                continue;
            Assert.True(Buy(product.Id).IsSuccess());
            Assert.True(ClientData.IsAlreadyPurchased(product.Id), product.Id);
            Assert.NotNull(Terms.Find(product.AcquiredTerm ?? $"IAP/{product.Id}_sub"));
            game.Click(product.AcquiredTerm == null ? "Common/#Take" : "Common/#Close");
        }
        Assert.Equal(
            (5, true, true),
            (ClientData.BossBoxMultiplier, ClientData.Playpass, ClientData.Playpass2)
        );
    }

    [Fact, MayLog("which refuses it")]
    public void What_is_sold_once_a_day_is_refused_the_second_time_in_plain_words()
    {
        account.Edit(it => it.Grant("key", 5000));
        var request = new { shownId = ClientData.DailyRandomRuneBoxID_Epic };
        bool Buy() =>
            WaitFor(FirebaseFunc.PurchaseItem("morvellan_daily_rune_epic", request)).IsSuccess();

        Assert.True(Buy());
        Assert.False(Buy());

        game.RunUntil(
            () =>
                Playing
                    .OnScreen<Label>()
                    .Any(label =>
                        label.Text.Contains(
                            Terms.Translate("PopupCashshop/#UI_CashShop_DailyAlreadPurchased")
                        )
                    ),
            step: () => Playing.OnScreen<PopupNoticeGet>().FirstOrDefault()?.Hide()
        );
    }

    [Theory]
    [InlineData("M", "TooShort")]
    [InlineData("M{th", "Banned")]
    [InlineData("Mo", null)]
    [InlineData("Moth", null)]
    public void A_new_name_costs_the_coupon_only_if_it_is_taken(string name, string? refusal)
    {
        bool isChanged = WaitFor(FirebaseFunc.ChangeNickName(name, free: true, showNotice: true));
        game.Run(1);
        // The purchase itself is refused first.
        if (refusal == "Banned")
            game.Click("Common/#Close");
        game.Run(1);

        Assert.Equal(refusal == null, isChanged);
        Assert.Equal(isChanged, ClientData.MyUserData.nickname == name);
        Assert.Equal(isChanged ? 0 : 1, ClientData.ChangeNicknameCoupon);
        Assert.True(
            ShowsTerm(
                "PopupUserInfo/#"
                    + (isChanged ? "NicknameChanged" : "UserInfo_ChangeNickName_" + refusal)
            )
        );
    }

    [Fact]
    public void A_new_country_is_confirmed()
    {
        Assert.True(WaitFor(FirebaseFunc.ChangeCountry("no", showNotice: true)));
        game.Run(1);

        Assert.Equal("no", ClientData.MyUserData.country);
        Assert.True(ShowsTerm("PopupUserInfo/#CountryChanged"));
    }

    [Fact]
    public void An_advert_pays_for_a_start_only_if_it_is_watched_to_its_end()
    {
        account.Edit(it => it.Pay("stone", 141));
        var dialog = ViewManager.Show<PopupYesNo>();
        dialog.ConsumeStonesType = ConsumeStonesType.BEGIN_NEW_GAME;
        var answer = dialog.WaitReturn(default);
        var watchedBefore = ClientData.LastWatchAds;

        game.Click("Common/WatchAd");
        var intermission = WaitFor<PopupBackupAds>();
        float[] passed = [Part(), Part(), Part()];
        Assert.Equal(passed.Distinct().Order(), passed);
        Assert.InRange(passed[^1], .5f, .99f);
        game.Click("Ads/#Intermission_Leave");
        game.Run(3);
        Assert.False(answer.IsCompleted);
        Assert.Equal(watchedBefore, ClientData.LastWatchAds);

        game.Click("Common/WatchAd");
        Assert.Equal(CostType.ads, WaitFor(answer));
        Assert.Equal(9, ClientData.Stones);

        float Part()
        {
            game.Run(1.3f);
            return intermission.Find<Bar>()!.Value;
        }
    }

    [Fact]
    public void Owners_of_an_advert_removal_see_no_intermission()
    {
        Buy(Removal);
        game.Click("Common/#Close");
        var dialog = ViewManager.Show<PopupYesNo>();
        dialog.Ad = true;
        var answer = dialog.WaitReturn(default);
        game.Click("Common/Start");

        Assert.Equal(CostType.free, WaitFor(answer));
        // The first tier skips the advert, but leaves its icon.
        Assert.Equal((true, true), (AdsButton.SkipsAdvert, AdsButton.ShowsIcon));
        Assert.True(AdsButton.WatchForBossBox(default) is { IsCompleted: true, Result: true });
    }

    [Fact]
    public void Tickets_are_endless_without_adverts_and_countdowns_hide_when_over()
    {
        long now = MorvellanCoreUtil.GetCurrentJavaTimeStampUTC();
        var tickets = new ResourceText("prologueTicket") { useAnimation = true };
        TimeRemaining running = new() { untilTimestamp = now + 90_184_900 },
            over = new() { untilTimestamp = now - 1 };
        game.Open(tickets, running, over);
        game.Step();
        Assert.Equal(("10", "25:03:04", false), (tickets.Text, running.Text, over.Active));

        WaitFor(FirebaseFunc.PurchaseItem("morvellan_play_prologue"));
        game.RunUntil(() => tickets.Text == "9");
        account.Edit(it => it.Own(Removal));
        Assert.Contains("∞", tickets.Text);
    }

    [Fact]
    public void Only_an_owned_pet_can_be_taken_along()
    {
        PetItem owned = new(EPet.Popo) { At = (300, 800) },
            other = new(EPet.Golpi) { At = (700, 800) };
        account.Edit(it => it.Grant("petPopo", 1));
        game.Click("Common/#Take");
        game.Run(1);
        views.Add(owned, 0);
        views.Add(other, 0);

        game.Click("Relic/petPopo");
        game.Click("PopupUserInfo/#Pet_Clear");
        game.RunUntil(() => ClientData.PetEquipped == EPet.None);
        game.Click("Relic/petPopo");
        game.Click("PopupUserInfo/#Pet_Equip");
        game.RunUntil(() => owned.IsEquipped);
        game.Click("Relic/petGolpi");
        game.Step();
        Assert.False(ShowsTerm("PopupUserInfo/#Pet_Equip"));
    }

    [Theory]
    [InlineData("noads_1x3x", "noads_3x")]
    [InlineData("noads_d3x_discount", "noads_3x")]
    [InlineData("noads_bossbox_permanent_from_ab", "noads_5x")]
    [InlineData("playpass_2", "playpass_2")]
    public void A_bought_product_is_shown_as_what_it_leads_to(string bought, string shown)
    {
        Assert.True(PurchasedItem.IsValidId(Product.Prefix + bought));
        Assert.Equal(Product.Prefix + shown, new PurchasedItem(Product.Prefix + bought).id);
    }
}
