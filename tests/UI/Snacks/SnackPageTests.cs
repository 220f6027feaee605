using System.Text.RegularExpressions;
using MorvellanServer;

namespace Morvellan.Tests;

public sealed class SnackPageTests : HoldingsTest
{
    static SnackSlot[] Pockets => [.. Playing.OnScreen<LobbySnack>().Single().All<SnackSlot>()];

    void OpenSnacks() => account.OpenLobby(ELobbyPage.RuneSnack, LobbyRuneSnack.SnackTab);

    void ClickSnack(ESnack type, int grade)
    {
        Search(Terms.Translate($"Snack/#Snack_{type}"));
        game.Click(
            Playing
                .OnScreen<SnackScrollView>()
                .Single()
                .All<SnackIcon>()
                .Single(it => (it.Type, it.Grade) == (type, grade))
        );
        game.Step();
    }

    [Theory]
    [InlineData(new int[0], 0)]
    [InlineData(new[] { 1, 3 }, 3)]
    public void A_snacks_name_selects_its_best_owned_grade(int[] owned, int selected)
    {
        account.Edit(it =>
            Array.ForEach(owned, grade => it.Snacks.Add(SnackHoldings.IdOf(1, grade), 1))
        );
        OpenSnacks();
        Assert.True(Playing.Says("Click a snack in the list"));

        ClickName($"Snack/#Snack_{(ESnack)1}");

        var page = Playing.OnScreen<LobbySnack>().Single();
        Assert.Equal(((ESnack)1, selected), page.Selected);
        Assert.False(Playing.Says("Click a snack in the list"));
        Assert.Contains(
            Terms.Translate($"Rune/#RuneRank_{selected}"),
            SeenOn(page.Find<TooltipBox>()!)
        );
    }

    [Fact]
    public void The_snacks_stand_in_the_chosen_order()
    {
        account.Edit(server =>
        {
            server.Snacks.Add(SnackHoldings.IdOf(2, 4), 1);
            server.Snacks.Add(SnackHoldings.IdOf(1, 2), 1);
        });
        OpenSnacks();
        AssertSorted(
            Playing.OnScreen<SnackScrollView>().Single(),
            snack => Terms.Translate(snack.GetLocalizedNameTerm()),
            [(ESnack)2, (ESnack)1],
            snack => snack.Type
        );
    }

    [Fact]
    public void A_snack_type_is_packed_once_and_in_the_chosen_grade()
    {
        account.Edit(server => server.Snacks.Add(SnackHoldings.IdOf((int)ESnack.HealJelly, 1)));
        // This snack is not owned, so its slot looks empty.
        SnackManager.PackSnack(0, ESnack.HealJelly, 2);
        OpenSnacks();

        ClickSnack(ESnack.HealJelly, 1);
        game.Click(Pockets[0]);
        Assert.Equal((ESnack.HealJelly, 1), Pockets[0].SnackIdAndGrade);

        game.Click(Pockets[1]);
        game.Click("Snack_UI/#Unlock_Now");
        Assert.Contains("One more snack pocket", SeenOn(WaitFor<PopupNotice>()));
        game.Press(Key.Escape);
        game.Run(1, frame: .1f);
        game.Click("Common/#Close");
        game.Run(.5f, frame: .1f);
        ClickSnack(ESnack.HealJelly, 3);
        game.Click("Snack_UI/#BuyFor");
        Pay("key", 20, isAnnounced: true);
        game.Click(Pockets[1]);
        game.Run(.2f);

        account.SignIn();
        Assert.Equal([0, 13, 0], SnackManager.userSnackData.equippedSnacks.Take(3));
        Assert.Equal(100 - 60 - 20, ClientData.KeysTotalAmount);
    }

    [Fact]
    public void An_open_pocket_is_filled_with_the_chosen_snack_and_emptied_again()
    {
        account.Edit(server =>
        {
            server.SetField("Snack", "", "slotChargeAmount", 150);
            server.Snacks.Add(SnackHoldings.IdOf((int)ESnack.HealJelly, 1), 3);
        });
        OpenSnacks();
        Assert.Equal("___###", Look());

        ClickSnack(ESnack.HealJelly, 1);
        Assert.Equal("+++###", Look());
        Assert.Contains("x3", Texts);
        var listed = Playing
            .OnScreen<LobbySnackScrollItem>()
            .First()
            .All<SnackIcon>()
            .Single(it => it.IsSelected);
        int marks = listed.All<Cutout>().Count();

        game.Click(Pockets[1]);
        game.Run(.5f);
        Assert.Equal("_x_###", Look());
        // Only one of the three comes along.
        Assert.DoesNotContain("x3", SeenOn(Pockets[1]));
        // It is marked as packed.
        Assert.Equal(marks + 1, listed.All<Cutout>().Count());

        game.Click(Pockets[1].All<SlotButton>().Single());
        game.Run(.5f);
        Assert.Equal("+++###", Look());

        static string Look() =>
            string.Concat(
                Pockets.Select(it =>
                    it.IsLocked ? '#'
                    : it.Equipable ? '+'
                    : it.All<SlotButton>().Any() ? 'x'
                    : '_'
                )
            );
    }

    [Theory]
    [InlineData(0, "(50)", "(0)")]
    [InlineData(30, "(50)", "30")]
    [InlineData(50, "50", "50")]
    [InlineData(80, "50", "80")]
    public void A_pocket_is_charged_with_50_or_all_ashes(int ashes, params string[] offered)
    {
        account.Edit(server =>
        {
            server.SetField("Snack", "", "slotChargeAmount", 30);
            server.Grant(Goods.BossAsh, ashes);
        });
        OpenSnacks();
        game.Click(Pockets[2]);
        var popup = WaitFor<PopupUnlockSnackSlot>();

        Assert.Equal(
            [false, false, true, true, true, true],
            popup.All<SnackSlot>().Select(slot => slot.IsLocked)
        );
        Assert.Equal(
            offered,
            from button in popup.All<PaperButton>()
            where button.Term.EndsWith("Charge")
            let amount = Regex.Match(button.Find<Label>()!.Text, @"\d+").Value
            select button.Interactable ? amount : $"({amount})"
        );
    }

    [Fact]
    public void A_snacks_star_and_padlock_are_kept()
    {
        OpenSnacks();
        Search(Terms.Translate($"Snack/#Snack_{ESnack.GoldJelly}"));
        var row = Playing.OnScreen<LobbySnackScrollItem>().First();
        foreach (var mark in row.All<Toggle>().ToArray())
        {
            game.Click(mark);
            game.Run(.2f);
            account.SignIn();
            Assert.Equal(
                (true, mark is not FavouriteStar),
                (
                    SnackManager.IsFavoriteSnack(ESnack.GoldJelly),
                    SnackManager.IsLockedSnack(ESnack.GoldJelly)
                )
            );
        }
    }

    [Fact]
    public void The_charge_popup_closes_when_the_last_slot_opens()
    {
        account.Edit(server =>
        {
            server.SetField("Snack", "", "slotChargeAmount", 10_630);
            server.Grant(Goods.BossAsh, 100);
        });
        OpenSnacks();

        game.Click(Pockets[5]);
        game.Click("Snack_UI/#Unlock_Charge");
        game.RunUntil(() => Shows("7480/7500", "50/500"));
        Assert.Empty(Playing.OnScreen<PopupNotice>());
        game.Run(1);
        Assert.Equal(
            [7480 / 7500f, 50 / 500f],
            Playing.OnScreen<Progress>().Select(bar => bar.Value)
        );
        game.Click("Snack_UI/#Unlock_MaxCharge");
        WaitFor<PopupNotice>();

        game.RunUntil(() => !Playing.OnScreen<PopupUnlockSnackSlot>().Any());
        Assert.Equal((30, false), (ClientData.BossAshes, Pockets[5].IsLocked));
    }
}
