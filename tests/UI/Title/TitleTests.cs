using SkiaSharp;

namespace Morvellan.Tests;

public sealed class TitleTests : ScreenTest
{
    public TitleTests() => Start();

    static SettingsPopup Settings => Playing.OnScreen<SettingsPopup>().Single();

    static Mixer Mixer => SoundPlayer.Instance!.audioMixer;

    /// <summary>Starts the title screen in the same order as the real program.</summary>
    void Start()
    {
        Loop.Begin();
        Terms.Language = Terms.English;
        SettingSaveClass.Load();
        LanguageSetting.Init();
        game.Open(
            new ViewManager { Views = [new MainView()] },
            new Node { Components = [new SoundPlayer()] }
        );
        ViewManager.Instance!.GoToMainView();
        SettingSaveClass.Apply();
        game.Step();
    }

    void OpenSettings()
    {
        foreach (
            string button in (string[])["Icon/hamburger-menu", "PopupMenu/#PopupMenu_Settings"]
        )
        {
            game.Click(button);
            game.Run(1);
        }
    }

    [Fact]
    public void The_language_changes_at_once_and_is_kept()
    {
        Assert.Contains("Open the book", Texts);
        game.Click("Icon/world");
        Assert.Contains("책 펼치기", Texts);
        Start();
        Assert.Contains("책 펼치기", Texts);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_volume_is_heard_while_it_is_set_and_kept(bool letsGo)
    {
        OpenSettings();
        var music = Settings.All<Slider>().ElementAt(1);
        Vec2 quarter = music.ToScreen.MapPoint(music.Width * .25f, 30);
        game.Press(Headless.Middle(music));
        game.Move(quarter);
        Assert.Equal(.25f, Mixer["BGMVolume"]);
        Assert.Equal(.7f, Mixer["MasterVolume"]);
        if (letsGo)
        {
            game.Release(quarter);
            SettingSaveClass.Load();
            Assert.Equal(.25f, SettingSaveClass.Instance!.BGMVolume);
        }
        // The window closes.
        Start();
        Assert.Equal((.25f, .7f), (Mixer["BGMVolume"], Mixer["MasterVolume"]));
    }

    [Fact]
    public void Speed_and_frame_rate_hold_when_the_sheet_closes()
    {
        Assert.Equal((60, 2), (GameWindow.FrameRate, EffectManager.gameSpeed));
        OpenSettings();
        Settings.All<Slider>().Last().Value = 1;
        game.Click(Settings.All<Toggle>().ElementAt(^3));
        Assert.Contains("Pace: fastest", Texts);
        game.Press(Key.Escape);
        Assert.Equal((30, 4), (GameWindow.FrameRate, EffectManager.gameSpeed));
    }

    [Fact]
    public void A_tap_beside_the_sheet_closes_it_and_one_on_it_does_not()
    {
        OpenSettings();
        var settings = Settings;
        game.Click((540, 1250));
        Assert.True(settings.IsShown);
        game.Click((12, 1700));
        Assert.False(settings.IsShown);
    }

    [Theory]
    [InlineData(false, false, "MainRainManager")]
    [InlineData(false, true, "Wormhole")]
    [InlineData(true, false, "")]
    [InlineData(true, true, "Wormhole")]
    public void Behind_the_title_it_rains_until_the_gateway_opens_or_effects_are_off(
        bool isOff,
        bool isGatewayOpen,
        string seen
    )
    {
        var sky = Playing.OnScreen<MainBGManager>().Single();

        (sky.OpenWormHole, sky.UseSimple) = (isGatewayOpen, isOff);

        Assert.Equal(
            seen,
            string.Join(' ', sky.Children.Skip(1).Where(it => it.Active).Select(it => it.Name))
        );
    }

    /// <summary>What moves between two frames is the rain.</summary>
    [Fact]
    public void The_rain_is_heaviest_at_noon_and_falls_beside_the_book()
    {
        var sky = Playing.OnScreen<MainBGManager>().Single();
        foreach (var other in sky.Parent!.Children.Where(it => it != sky))
            other.Active = false;
        game.Run(1);
        var midnight = FreshStateAttribute.Time.GetUtcNow().Date.AddDays(1);
        int[] drops =
        [
            .. ((int[])[0, 12, 24]).Select(hour =>
            {
                FreshStateAttribute.Time.SetUtcNow(new(midnight.AddHours(hour), TimeSpan.Zero));
                return Enumerable.Range(0, 5).Sum(_ => Moved());
            }),
        ];
        Assert.InRange(drops[1], 1.5 * drops[0], 4 * drops[0]);
        Assert.InRange(drops[1], 1.5 * drops[2], 4 * drops[2]);

        int Moved()
        {
            var before = Pixels();
            game.Run(.1f);
            var places = Pixels()
                .Index()
                .Where(it => it.Item != before[it.Index])
                .Select(it => (X: it.Index % Screen.PixelWidth, Y: it.Index / Screen.PixelWidth))
                .ToArray();
            Assert.DoesNotContain(places, it => it is { X: > 60 and < 210, Y: > 80 });
            Assert.Contains(places, it => it.Y < 60);
            Assert.Contains(places, it => it.Y > 300);
            return places.Length;
        }

        SKColor[] Pixels()
        {
            using var picture = game.Picture();
            using var pixels = SKBitmap.FromImage(picture);
            return pixels.Pixels;
        }
    }

    [Fact]
    public void Damaged_settings_give_way_to_defaults_and_a_warning()
    {
        ClientData.FinishSaving();
        UserFolder.Write("Settings", [1, 2, 3]);
        using var log = new LogLines();
        Start();
        Assert.Equal(log.At(LogLevel.Warning), [Assert.Single(log.Complaints)]);
        Assert.Equal(.7f, Mixer["MasterVolume"]);
    }
}
