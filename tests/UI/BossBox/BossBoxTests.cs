using Morvellan.Gallery;

namespace Morvellan.Tests;

public sealed class BossBoxTests : ScreenTest
{
    const string OpenBox = "PopupBossBox/#Open";

    static PaperButton Button(string term) =>
        (PaperButton)PlayedFight.ButtonOf(Playing.OnScreen<PopupBossBox>().Single(), term);

    /// <summary>The player waits for the prize, and can neither leave nor ask for another one.</summary>
    [Fact]
    public void A_box_takes_one_ticket_and_nothing_can_be_pressed_until_its_prize_is_shown()
    {
        BossBoxes.BossBoxThird(game);
        var popup = WaitFor<PopupBossBox>();
        long tickets = ClientData.GetLongResource("bossBoxTicket");
        int opened = popup.CurrentStep;
        Assert.True(Playing.Says($"You have {tickets:N0}."));

        var prizes = popup
            .All<Node>()
            .Where(it => it.GetType().Name == "BossBoxList")
            .ElementAt(opened);
        string risen = "";
        game.Click(OpenBox);
        game.RunUntil(
            () => Playing.OnScreen<PopupNoticeGet>().Any(),
            seconds: 20,
            step: () =>
            {
                Assert.False(Button(OpenBox).Interactable || Button("Common/#Close").Interactable);
                game.Press(Key.Escape);
                risen =
                    popup
                        .Children.Single(it => it.GetType().Name == "WrappedBox")
                        .Find<Picture>()
                        ?.Path
                    ?? "";
            }
        );
        Assert.StartsWith("Goods/", risen);
        // The light has stopped on the prize.
        Assert.Equal(
            [risen],
            prizes.All<Picture>().Where(it => it.Lit).Select(it => it.Path).Distinct()
        );

        Assert.True(popup.IsShown);
        game.Run(1);
        game.Press(Key.Escape);
        game.Run(1);
        Assert.True(Playing.Says("The next boss has the next box."));
        Assert.Equal(
            (tickets - 1, opened + 1, false, true),
            (
                ClientData.GetLongResource("bossBoxTicket"),
                popup.CurrentStep,
                Button(OpenBox).Interactable,
                Button("Common/#Close").Interactable
            )
        );
    }

    [Theory]
    [InlineData(nameof(BossBoxes.BossBoxThird), "ticket", "You have 1,250.")]
    [InlineData(nameof(BossBoxes.BossBoxGateway), "film-projector", "Watch an advert.")]
    public void The_button_says_what_a_box_takes_and_that_owners_of_an_advert_removal_pay_nothing(
        string scene,
        string icon,
        string price
    )
    {
        Scenes.Open(scene, game);
        Assert.Matches($"Icon/{icon}.*{price}|{price}.*Icon/{icon}", SeenOn(Button(OpenBox)));

        TestAccount.Current!.Edit(account => account.Own("morvellan_noads_1x"));
        game.Step();
        Assert.Contains("It costs nothing.", SeenOn(Button(OpenBox)));
    }

    [Fact]
    public void Each_box_has_its_number_and_prizes_the_opened_ones_a_tick_and_the_later_ones_a_lock()
    {
        BossBoxes.BossBoxThird(game);
        var boxes = Playing
            .OnScreen<PopupBossBox>()
            .Single()
            .All<Node>()
            .Where(it => it.GetType().Name == "BossBoxList")
            .ToArray();
        int[][] numbers =
        [
            .. boxes.Select(box =>
                (int[])
                    [
                        .. box.All<Label>()
                            .Where(it => int.TryParse(it.Text, out _))
                            .OrderBy(it => Headless.Middle(it).X)
                            .Select(it => int.Parse(it.Text)),
                    ]
            ),
        ];

        Assert.Equal([1, 2, 3, 4, 5], numbers.Select(it => it[0]));
        Assert.All(numbers.Zip(numbers[1..]), it => Assert.All(it.First.Zip(it.Second), IsNoLess));
        Assert.Equal([1, 1, 0, 0, 0], boxes.Select(box => box.All<TakenTick>().Count()));
        Assert.Equal(
            [false, false, false, true, true],
            boxes.Select(box => box.All<Picture>().Any(it => it.Path == "Goods/lock"))
        );
        Assert.Equal(2, Array.IndexOf(boxes, boxes.MaxBy(it => it.Height)));
        Assert.Equal([1, 1, 4, 0, 0], boxes.Select(box => box.Children.Count(IsLit)));

        static bool IsLit(Node prize) =>
            prize.Find<Label>() != null && prize.Find<Picture>() is { Lit: true };

        static void IsNoLess((int Before, int Now) amount) =>
            Assert.True(amount.Now >= amount.Before);
    }
}
