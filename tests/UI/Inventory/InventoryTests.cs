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
        // The gain of a relic can set another one off.
        Player.AddRelic("MedicinalHerb", -1);
        bar.ShowActivated(Relic.Held()[0]);
        game.Run(.2f);
        var cell = Seen<RelicCell>()[0];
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

    /// <summary>A spent marshmallow waits in the first slot until the next move.</summary>
    [Theory]
    [InlineData(-1, 0, false)]
    [InlineData(65, 2, false)]
    [InlineData(0, 2, true)]
    public void The_first_slot_speaks_for_all(int first, int shown, bool canUse)
    {
        PlayerJourney.EquipSnacks = [first, 10, -1, -1, -1, -1];
        SnackManager.SetMapGameState(true);
        game.Step();
        Assert.Equal(shown, Seen<UseSnackSlot>().Length);
        Assert.Equal(canUse, SnackManager.CanUse(ESnack.HealJelly));
    }

    [Fact]
    public void Relics_shrink_to_fit_and_can_be_folded_away()
    {
        foreach (var relic in Relic.infos.Take(40))
            Player.AddRelic(relic.name, -1);
        game.Step(2);
        var last = Relic.Held()[^1];
        Assert.Equal(40, Seen<RelicCell>().Length);
        Assert.All(Seen<RelicCell>(), cell => Assert.Equal(60, cell.Width));
        Assert.Contains("40", bar.All<Label>().Select(label => label.Text));

        game.Click(bar.Find<RoundButton>()!);
        Player.AddRelic(Relic.infos[40].name, -1);
        game.Step();
        Assert.Equal((0, 2), (Seen<RelicCell>().Length, Seen<SnackPocket>().Length));
        Assert.Contains("41", bar.All<Label>().Select(label => label.Text));
        Assert.Equal(bar.Find<RoundButton>(), bar.IconOf(last));

        game.Click(bar.Find<RoundButton>()!);
        Assert.Equal(41, Seen<RelicCell>().Length);
    }
}
