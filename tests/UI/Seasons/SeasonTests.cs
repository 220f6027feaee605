namespace Morvellan.Tests;

public sealed class SeasonTests : ScreenTest
{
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
}
