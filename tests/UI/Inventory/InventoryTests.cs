namespace Morvellan.Tests;

public sealed class InventoryTests : ScreenTest
{
    readonly InventoryView bar = new();

    public InventoryTests()
        : base(new PlayerJourney { snacks = [23, 0, -1, -1, -1, -1] }) => Open(bar);

    T[] Seen<T>()
        where T : CarriedThing => [.. bar.All<T>()];

    [Fact]
    public void It_shows_what_the_run_carries_at_every_moment()
    {
        Assert.Equal(
            ["Snack/RandomStarCandy", ""],
            Seen<SnackPocket>().Select(it => it.Picture.Path)
        );
        Assert.Equal("4", Seen<SnackPocket>()[0].Value.Text);
        Player.AddRelic("MedicinalHerb", 7);
        Player.AddRelic("Potato", -1);
        Player.SetRelicValue("MedicinalHerb", 5);
        Player.DisableRelic("Potato");
        var (herb, potato) = (Seen<RelicCell>()[0], Seen<RelicCell>()[1]);
        Assert.False(potato.Picture.Lit);
        Player.DelRelic("Potato");
        Assert.Equal([herb.Picture.Path], Seen<RelicCell>().Select(it => it.Picture.Path));
        PlayerJourney.EquipSnacks[0] = 0;
        game.Step();
        Assert.All(Seen<SnackPocket>(), pocket => Assert.Equal("", pocket.Picture.Path));
    }

    [Fact]
    public void A_snack_that_can_be_eaten_several_times_says_how_often()
    {
        PlayerJourney.EquipSnacks =
        [
            .. Enumerable
                .Range(0, 4)
                .Select(it => SnackManager.TypeGradeToId(ESnack.GoldJelly, it)),
            -1,
            -1,
        ];
        game.Step();
        Assert.Equal(["", "2", "3", "4"], Seen<SnackPocket>().Select(it => it.Value.Text));
    }

    [Fact]
    public void A_relic_that_takes_effect_rises_from_its_place()
    {
        Player.AddRelic("Potato", -1);
        game.Step();
        var cell = Seen<RelicCell>().Single();

        bar.ShowActivated(Relic.Held()[0]);
        game.Run(.2f);
        var risen = bar.Children.OfType<Picture>().Single();
        Assert.Equal((cell.Picture.Path, true), (risen.Path, risen.Scale.X > 1.1f));
        Assert.Equal(0, (Headless.Middle(risen) - Headless.Middle(cell)).Length, 1f);

        game.Run(1);
        Assert.Empty(bar.Children.OfType<Picture>());
    }

    [Fact]
    public void A_new_snack_is_named_and_the_player_hears_of_one_that_finds_no_pocket()
    {
        IRunScreen.Current.ShowNewSnack(ESnack.GoldJelly);
        WaitFor<PopupNoticeGet>();
        Assert.Contains(Texts, text => text.Contains("Chocolate Coins"));
        game.Press(Key.Escape);
        game.Run(1);

        IRunScreen.Current.ShowNoSnackSlot();
        Assert.Equal("Snack", WaitFor<PopupNotice>().Find<Ribbon>()!.Find<Label>()!.Text);
    }

    [Fact]
    public void Empty_pockets_make_room_for_relics_together()
    {
        PlayerJourney.EquipSnacks = [0, 0, 23, 0, 0, 0];
        foreach (var relic in Relic.infos.Take(6))
            Player.AddRelic(relic.name, -1);
        game.Step();
        Assert.Equal((6, 6), (Seen<SnackPocket>().Length, Seen<RelicCell>().Length));
        Player.AddRelic(Relic.infos[6].name, -1);
        game.Step();
        Assert.Equal(["Snack/RandomStarCandy"], Seen<SnackPocket>().Select(it => it.Picture.Path));
        Assert.Equal(7, Seen<RelicCell>().Length);
        Assert.Null(bar.Find<RoundButton>());
    }

    [Fact]
    public void Relics_that_do_not_fit_lie_on_paper_that_a_button_lets_down()
    {
        foreach (var relic in Relic.infos.Take(30))
            Player.AddRelic(relic.name, -1);
        game.Step();
        int inRow = Seen<RelicCell>().Length;
        var (last, button) = (Relic.Held()[^1], bar.Find<RoundButton>()!);
        Assert.InRange(inRow, 8, 12);
        Assert.Equal(button, bar.IconOf(last));
        Assert.Contains($"{30 - inRow}", bar.All<Label>().Select(label => label.Text));
        game.Click(button);
        game.Run(.5f);
        Assert.Equal(30, Seen<RelicCell>().Length);
        Assert.IsAssignableFrom<RelicCell>(bar.IconOf(last));
        game.Click(bar.IconOf(last));
        Assert.True(TooltipManager.Instance!.isShowingTooltips);
        TooltipManager.ClearTooltips();
        game.Click(new Vec2(540, 1500));
        Assert.Equal(inRow, Seen<RelicCell>().Length);
    }
}
