using MorvellanServer;

namespace Morvellan.Tests;

public sealed class AccountScreenTests : ScreenTest
{
    [Theory]
    [InlineData("key", 7, EPlayerResource.Key)]
    [InlineData("runeTicket3", 2, EPlayerResource.RuneTicket)]
    [InlineData("expBoosterTicket", 1, EPlayerResource.Notice)]
    [InlineData("ethericKey", 1, EPlayerResource.Dummy)]
    [InlineData("premiumPass", 1, EPlayerResource.Dummy)]
    [InlineData("petPopo", 1, EPlayerResource.Relic)]
    [InlineData("stone", 5, null)]
    public void A_gain_is_announced_once_and_not_again_at_the_next_sign_in(
        string goods,
        int amount,
        EPlayerResource? notice
    )
    {
        var views = Open();
        var account = new TestAccount(game);
        Assert.True(views.IsPopupQueueEmpty);

        account.Edit(it =>
        {
            if (goods == "premiumPass")
                it.Set(Goods.PathOf(goods)!, Kst.Format(WallClock.UtcNow));
            else
                it.Grant(goods, amount);
        });
        game.Run(1);
        var shown = Playing.OnScreen<PopupNoticeGet>().SingleOrDefault();
        Assert.Equal(notice, shown?.type);
        if (shown is { type: not EPlayerResource.Notice })
            Assert.Contains($"/{goods} | ", SeenOn(shown));
        Assert.Equal(goods == "petPopo" ? EPet.Popo : EPet.None, ClientData.PetEquipped);
        views.HideAllPopups();

        account.SignIn();
        game.Run(1);
        Assert.True(views.IsPopupQueueEmpty);
    }

    [Fact]
    public void The_way_back_to_the_devices_account_comes_first()
    {
        Open();
        var account = new TestAccount(game);
        Assert.Equal("Read on, Add a password, Sign in by e-mail", Ways());
        account.Await(FirebaseAuth.Link("moth@example.org", "candle wax"));
        Assert.Equal("Read on, Play as a guest, Sign in by e-mail", Ways());
        Assert.True(Playing.Says("moth@example.org"));
        ClientData.Logout();
        game.Run(.5f);
        Assert.Equal("Play as a guest, Sign in by e-mail", Ways());

        string Ways()
        {
            ViewManager.Instance!.HideAllPopups();
            var popup = ViewManager.Show<PopupLogin>();
            popup.UpdateButtons();
            game.Run(1);
            PaperButton[] ways =
            [
                .. popup.All<PaperButton>().Where(it => it.Term.StartsWith("Account/")),
            ];
            Assert.Equal([ways[0]], ways.Where(it => it.Paper == ButtonPaper.Lamp));
            return string.Join(", ", ways.Select(it => it.Text));
        }
    }

    [Theory]
    [InlineData(true, "your guest account cannot be opened again")]
    [InlineData(false, "No account has this address")]
    [MayLog("NotFound", "The account is not reached")]
    public void Only_a_guest_is_warned_before_a_sign_in_by_mail(bool isGuest, string answer)
    {
        Open();
        var account = new TestAccount(game);
        if (!isGuest)
        {
            account.Await(FirebaseAuth.Link("wren@example.org", "lamp oil"));
            ClientData.Logout();
            game.Run(.5f);
        }
        ViewManager.Show<PopupLogin>().UpdateButtons();
        game.Click("Sign in by e-mail");
        var sheet = WaitFor<PopupEmailLogin>();
        Assert.Equal(
            ["E-mail address", "Password"],
            sheet.All<TextField>().Select(field => field.Hint.Text)
        );
        game.Type("moth@example.org");
        game.Press(Key.Tab);
        game.Type("candle wax");
        game.Press(Key.Enter);
        game.RunUntil(() => Playing.Says(answer));
    }

    [Fact]
    public void A_guest_who_adds_a_password_finds_the_address_in_the_profile()
    {
        new TestAccount(game).OpenLobby();
        ViewManager.Show<PopupUserInfo>();
        var profile = WaitFor<PopupUserInfo>();
        var add = profile.All<PaperButton>().Single(it => it.Text == "Add a password");
        add.FindAbove<ScrollArea>()!.ScrollTo(add, viewport: .5f, point: .5f);
        game.Click(add);

        var sheet = WaitFor<PopupAccountConversion>();
        game.Type("moth@example.org");
        game.Press(Key.Tab);
        game.Type("wax");
        game.Press(Key.Enter);
        WaitFor<PopupNotice>();
        Assert.True(Shows("Not added"));
        game.Press(Key.Escape);
        game.Run(.5f);
        game.Click(sheet.All<TextField>().Last());
        game.Type(" and wick");
        game.Press(Key.Enter);
        game.RunUntil(() => !sheet.Exists());

        WaitFor<PopupNotice>();
        Assert.True(Shows("Password added", "Your account now opens with moth@example.org."));
        game.Press(Key.Escape);
        game.RunUntil(() => SeenOn(profile).Contains("moth@example.org"));
        Assert.DoesNotContain("Add a password", SeenOn(profile));
    }

    [Fact]
    public void Counters_follow_the_account()
    {
        var account = new TestAccount(game);
        game.Open(new ConsumableViewer("runeTicket3"), new PlayerLevel(), new ExpBar());
        account.Edit(it =>
        {
            it.Grant("runeTicket3", 4);
            it.Set("exp", MorvellanGameUtil.LevelToExp(5));
        });
        game.Step();
        Assert.Equal(
            [
                "<sprite name=runeTicket3> 4",
                "Lv 5",
                $"0/{MorvellanGameUtil.RequiredExpToNextLevel(5)}",
            ],
            Texts
        );
    }

    [Fact]
    public void Countries_are_sorted_by_their_names_and_only_a_real_choice_is_reported()
    {
        var picker = new CountrySelector();
        List<string> chosen = [];
        picker.onCountrySelected += chosen.Add;
        picker.SetCountry("kr", notify: true);
        picker.Init();
        Assert.Equal(("Afghanistan", "South Korea"), ($"{picker.Options[0]}", $"{picker.Chosen}"));

        Terms.Language = "ko";
        picker.Init();
        picker.country = "gb";
        Assert.Equal(("가나", "영국"), ($"{picker.Options[0]}", $"{picker.Chosen}"));
        Assert.Equal(["gb"], chosen);
        Assert.DoesNotContain(picker.Options, option => option.Picture == null);
        Assert.Null(Countries.GetFlag("../flags/kr"));
    }

    [Theory]
    [InlineData(null)]
    [InlineData("[\"kr\", ")]
    public void A_missing_or_damaged_list_of_countries_is_reported_and_empty(string? content)
    {
        using var log = new LogLines();
        string file = Path.Combine(Path.GetTempPath(), Path.GetRandomFileName());
        if (content != null)
            File.WriteAllText(file, content);

        string[] codes = Countries.ReadCodes(file);
        File.Delete(file);

        Assert.Empty(codes);
        Assert.Contains(file, Assert.Single(log.Complaints));
    }

    [Theory]
    [InlineData(EServiceCountries.KR, "가 a!1", "가a1")]
    [InlineData(EServiceCountries.TH, "가 a!1", "a1")]
    [InlineData(EServiceCountries.US, "가 a!1", "가 a!1")]
    [InlineData(EServiceCountries.KR, "!", null)]
    public void A_nickname_keeps_the_letters_of_its_region(
        EServiceCountries region,
        string typed,
        string? kept
    )
    {
        Open();
        var popup = PopupInputField.Open("PopupUserInfo/#UserInfo_ChangeNickName");
        popup.ApplyFilterPatternNickname(region);
        var answer = popup.Answer(default);
        game.Run(1);
        game.Type(typed);
        Assert.False(Playing.Says("spaces") && !popup.inputField.Text.Contains(' '));
        game.Press(Key.Enter);
        Assert.Equal(kept == null, popup.IsShown);
        popup.Hide();
        Assert.Equal(kept, WaitFor(answer));
    }

    [Fact]
    public void The_back_key_leaves_a_question_while_its_answer_is_typed()
    {
        Open();
        var answer = ViewManager.Show<PopupInputField>().Answer(default);
        game.Run(1);
        game.Type("a");
        game.Press(Key.Escape);
        Assert.Null(WaitFor(answer));
    }

    [Fact]
    [MayLog("cannot be read")]
    public void Seen_notices_belong_to_one_user_and_a_damaged_list_begins_anew()
    {
        SaveManager.UserCode = 7;
        UserNoticeCheckSaveClass.Add("before loading");
        Assert.True(UserNoticeCheckSaveClass.Load());
        Assert.Empty(UserNoticeCheckSaveClass.Instance!.noticeCheckData);
        UserNoticeCheckSaveClass.Add("a");
        UserNoticeCheckSaveClass.Save();
        Assert.Equal(
            (false, true),
            (UserNoticeCheckSaveClass.Load(), UserNoticeCheckSaveClass.Contains("a"))
        );

        SaveManager.UserCode = 8;
        UserFolder.Write("NoticeCheck-8", [255]);
        Assert.Equal(
            (true, false),
            (UserNoticeCheckSaveClass.Load(), UserNoticeCheckSaveClass.Contains("a"))
        );
    }

    [Theory]
    [InlineData("2022-01-28T14:59:59Z", false)]
    [InlineData("2022-01-28T15:00:00Z", true)]
    [InlineData("2022-02-02T15:00:00Z", false)]
    public void A_seasonal_event_swaps_nodes_and_a_relic_while_it_runs(string now, bool isRunning)
    {
        FreshStateAttribute.Time.AdjustTime(DateTimeOffset.Parse(now));
        var (application, festive, plain) = (new GlobalManager(), new Node(), new Node());
        var alias = new SAlias("Flyer", Textures.Get("Relic/Flyer"));
        game.Open(
            new Node
            {
                Components =
                [
                    application,
                    new EventGameObjectViewer(
                        new() { [GlobalManager.LunarNewYear] = festive, ["Default"] = plain }
                    ),
                    new EventComponentModifier(
                        "Potato",
                        new() { [GlobalManager.LunarNewYear] = alias }
                    ),
                ],
            }
        );

        application.InitCurrentEventsByClient();

        Assert.Equal((isRunning, !isRunning), (festive.Active, plain.Active));
        Assert.Equal(
            isRunning,
            RelicManager.GetInfo("Potato").GetLocalizedNameTerm().Contains("Flyer")
        );
    }

    [Fact]
    public void A_slot_wears_the_first_forced_skin_whose_dates_hold()
    {
        static MorvellanSkin Skin(string id, int year, bool force = true) =>
            new(
                id,
                $"{year}-01-01 00:00:00 KST",
                $"{year}-12-31 00:00:00 KST",
                new Dictionary<string, Template> { ["Title"] = () => new() { Name = id } },
                force
            );
        var skins = new SkinManager(
            Skin("old", 2025),
            Skin("idle", 2026, force: false),
            Skin("worn", 2026),
            Skin("later", 2026),
            Skin("next", 2027)
        );
        var slot = new SkinSlot("Title");
        game.Open(new Node { Components = [skins] });
        game.Open(slot);
        Assert.Equal("worn", Assert.Single(slot.Children).Name);

        FreshStateAttribute.Time.Advance(TimeSpan.FromDays(365));
        (slot.Active, slot.Active) = (false, true);

        Assert.Equal("next", Assert.Single(slot.Children).Name);
    }

    [Theory]
    [InlineData("2031-01-05", "Snow")]
    [InlineData("2031-04-05", "Petals")]
    [InlineData("2031-07-05", null)]
    [InlineData("2031-10-05", "Leaves")]
    [InlineData("2031-12-31", "Snow")]
    public void A_skin_returns_every_year(string today, string? skinId)
    {
        FreshStateAttribute.Time.AdjustTime(DateTimeOffset.Parse(today + "T12:00:00Z"));
        Assert.Equal(skinId, new SkinManager(YearlySkins.All).Current?.skinId);
    }

    [Fact]
    public void The_capture_key_writes_a_card()
    {
        game.Open(new CaptureSpell());
        game.Press(Key.X);
        using var card = SkiaSharp.SKBitmap.Decode(UserFolder.Read("Screenshots/test.png"));
        Assert.NotEqual(0, card.GetPixel(card.Width / 2, card.Height / 2).Alpha);
    }
}
