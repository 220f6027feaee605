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

        game.Click(OpenBox);
        game.RunUntil(
            () => Playing.OnScreen<PopupNoticeGet>().Any(),
            seconds: 20,
            step: () =>
            {
                Assert.False(Button(OpenBox).Interactable || Button("Common/#Close").Interactable);
                game.Press(Key.Escape);
            }
        );

        Assert.True(popup.IsShown);
        game.Run(1);
        game.Press(Key.Escape);
        game.Run(1);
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
}
