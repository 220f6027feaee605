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

    [Fact]
    public void The_capture_key_writes_a_card()
    {
        game.Open(new CaptureSpell());
        game.Press(Key.X);
        using var card = SkiaSharp.SKBitmap.Decode(UserFolder.Read("Screenshots/test.png"));
        Assert.NotEqual(0, card.GetPixel(card.Width / 2, card.Height / 2).Alpha);
    }
}
