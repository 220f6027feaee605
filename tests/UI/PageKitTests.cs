namespace Morvellan.Tests;

public sealed class PageKitTests : ScreenTest
{
    [Fact]
    public void A_locked_tab_reports_its_click_but_does_not_open()
    {
        var tabs = new InnerTabs(
            200,
            new("sun", "Common/#Page"),
            new("moon", "Common/#Page") { IsLocked = true },
            new("shop", "Common/#Page")
        );
        List<string> heard = [];
        tabs.Changed += index => heard.Add($"opened {index}");
        tabs.Tabs[1].Clicked += () => heard.Add("locked");
        game.Open(tabs);
        game.Step();

        foreach (var tab in tabs.Tabs.Append(tabs.Tabs[2]))
            game.Click(tab);

        Assert.Equal(["locked", "opened 2"], heard);
    }

    [Theory]
    [InlineData("en")]
    [InlineData("ko")]
    public void Every_spell_name_fits_its_tile(string language)
    {
        Terms.Language = language;
        var tile = new SpellTile();
        game.Open(tile);

        var cutOff = SpellManager.AllSpells.Where(id =>
        {
            tile.Id = id;
            tile.Settle();
            return SpellManager.GetInfo(id).rank == 0
                && tile.All<Label>().Any(label => label.IsCutOff);
        });

        Assert.Equal("", string.Join(' ', cutOff));
    }

    [Fact]
    public void A_page_is_bought_and_keeps_its_name_through_an_edit_without_a_change()
    {
        _ = new TestAccount(game);
        var pages = ClientData.globalUserData.userBanData;
        var selector = new PageSelector();
        selector.Init(pages, editable: true);
        selector.onPageAdded += selector.Reload;
        game.Open(selector);
        Open();

        game.Click(selector.AddButton);
        game.Click(WaitFor<PopupYesNo>().Find<MorvellanButton>()!);
        game.RunUntil(() => selector.Find<DropDown>()!.Options.Count == 2);
        game.Run(1);
        pages.pageNames[0] = "<b>Tea";
        game.Click(selector.EditButton);
        game.Press(Key.Enter);

        pages.currentPage = 1;
        selector.Reload();

        Assert.Equal(50, ClientData.KeysTotalAmount);
        var choice = selector.Find<DropDown>()!;
        Assert.Equal(["<b>Tea", "Page 2"], choice.Options.Select(option => option.Text));
        Assert.Equal("Page 2", choice.Chosen!.Text);
    }

    [Theory]
    [InlineData(2, 598_500, false, "00:01")]
    [InlineData(2, 600_000, true, "Take a gift")]
    [InlineData(1, 600_000, true, "Watch an advert")]
    [InlineData(0, 600_000, false, "Take")]
    public void The_daily_reward_waits_ten_minutes_after_an_advert(
        int left,
        long millisecondsAgo,
        bool isOpen,
        string text
    )
    {
        new TestAccount(game).Edit(account =>
            account.Set(
                "DailyRewardCount/RANDOM",
                new
                {
                    remainAdsCount = left,
                    lastDailyWatchTimeUTC = MorvellanCoreUtil.GetCurrentJavaTimeStampUTC()
                        - millisecondsAgo,
                }
            )
        );
        var button = new DailyRewardButton();

        game.Open(button);

        Assert.Equal((isOpen, text), (button.Interactable, button.Text));
    }
}
