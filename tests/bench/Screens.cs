namespace Morvellan.Bench;

/// <summary>
/// Opens every page and tab of the lobby and every registered popup in the real game, with a full
/// account, and scrolls whatever scrolls. New screens are found without being listed here; a popup
/// that needs content gets it from <see cref="SampleContent"/>. Times are those of the loop's
/// thread, drawing 1080 x 1920 pixels in software.
/// </summary>
sealed class Screens
{
    const double FirstFrameLimit = 100,
        MovingFrameLimit = 8,
        ResidentLimit = 300;

    const int ScrollFrames = 60;

    /// <summary>The distance of a brisk drag in one frame.</summary>
    const float ScrollStep = 30;

    /// <summary>The least time between the click on a tile and its popup.</summary>
    const float WalkSeconds = 1;

    readonly Headless game = new();
    readonly List<(double First, double Moving)> results = [];
    readonly string[] wanted;
    TestAccount account = null!;
    FrameTimes times = null!;

    Screens(string[] wanted) => this.wanted = wanted;

    static double ResidentMegabytes => Environment.WorkingSet / 1048576.0;

    [Benchmark("screens", "[NAME...]")]
    static void Run(string[] names)
    {
        using var folder = new TemporaryUserFolder();
        var bench = new Screens(names);
        bench.SignIn();
        Console.WriteLine(
            $"{"", -28}{"first frame", 12}{"moving", 12}{"longest", 12}{"resident", 12}"
        );
        bench.VisitLobby();
        bench.VisitPopups();
        bench.VisitViews();
        bench.Idle();
        Aims.AtMost(
            "a first frame",
            bench.results.Max(result => result.First),
            "ms",
            FirstFrameLimit
        );
        Aims.AtMost(
            "a moving frame",
            bench.results.Max(result => result.Moving),
            "ms",
            MovingFrameLimit
        );
        Aims.AtMost("resident memory", ResidentMegabytes, "MB", ResidentLimit);
        Console.WriteLine(
            $"  of which {Bitmaps.Bytes >> 20} MB are bitmaps and {GC.GetGCMemoryInfo().TotalCommittedBytes >> 20} MB the managed heap"
        );
    }

    void SignIn()
    {
        Canvas.Budget = GameScene.DrawingBudget;
        game.SignInAtTitle();
        game.WaitInRealTime(GameScene.PrepareInBackground());
        account = FullAccount.SignIn(game);
        times = new(game);
        ViewManager.Instance!.GoToMainView();
        game.Run(2, frame: .05f);
        // The title does this during the sign-in. "Lobby again" has to do without.
        foreach (var layer in new SceneryView(LobbyPlay.Scenery).All<Cutout>())
            layer.Prepare();
    }

    void VisitLobby()
    {
        var views = ViewManager.Instance!;
        Measure("Lobby", () => views.GoToLobbyView(), () => LobbyView.Instance!);
        var lobby = LobbyView.Instance!;
        foreach (var page in Enum.GetValues<ELobbyPage>())
        {
            Measure($"{page}", () => lobby.GoToPage(page, instant: true), () => lobby);
            if (lobby.Find<InnerTabs>() is { } tabs)
                foreach (
                    var tab in tabs
                        .Tabs.Where(tab => tab is { Active: true, IsOn: false })
                        .ToArray()
                )
                    Measure($"{page}: {tab.Label.Text}", tab.Click, () => lobby);
        }
        foreach (
            var page in Enum.GetValues<ELobbyPage>()
                .Reverse()
                .Skip(1)
                .Where(page => IsWanted($"Swipe to {page}"))
        )
        {
            lobby.GoToPage(page + 1, instant: true);
            Rest();
            Report($"Swipe to {page}", 0, times.Of(() => Drag((100, 1200), (ScrollStep, 0), 30)));
        }
        Measure("Back to Play", () => lobby.GoToPage(ELobbyPage.Play, instant: true), () => lobby);
    }

    void VisitPopups()
    {
        foreach (string name in ViewManager.Catalogue.Keys.Order().Where(IsWanted))
        {
            SampleContent.StartRun();
            PopupBase popup = null!;
            Approach(name);
            Measure(
                name,
                () => SampleContent.Give(popup = ViewManager.Instance!.ShowPopup(name)!),
                () => popup
            );
            if (popup is BoxPopup boxes)
                MeasurePrizes(name, boxes);
            ClosePopups();
        }
    }

    /// <summary>Skipping is the costliest way to the prizes: all cards turn in one frame.</summary>
    void MeasurePrizes(string name, BoxPopup popup)
    {
        Measure(
            $"{name}: prizes",
            () =>
            {
                popup.OnBack();
                game.RunUntil(popup.Cards.Any);
                popup.OnBack();
            },
            () => popup
        );
    }

    /// <summary>Does what the game has always done before it opens this popup.</summary>
    void Approach(string name)
    {
        if (name is "Lake" or "Merchant")
        {
            MapView.PaintAhead(name == "Lake" ? EMapTile.LAKE : EMapTile.SHOP, default).Forget();
            game.Run(WalkSeconds);
        }
        else if (SampleContent.Boxes.TryGetValue(name, out string? box))
        {
            // No frame may pass before the popup opens, or the boxes would open by themselves.
            account
                .Server.Edit(FirebaseDatabase.userID, it => it.Grant(box, SampleContent.BoxCount))
                .Wait();
        }
        else if (name == "Map")
        {
            // The popup's button stands on the map, whose pictures are therefore painted.
            var map = game.Open(new MapWorld(SampleContent.StartMap()));
            game.Step();
            Loop.Close(map);
        }
    }

    void VisitViews()
    {
        var views = ViewManager.Instance!;
        Measure(
            "Prologue",
            () => views.GoToPrologueView(),
            () => Playing.OnScreen<PrologueView>().Single()
        );
        Measure("Lobby again", () => views.GoToLobbyView(), () => LobbyView.Instance!);
    }

    bool IsWanted(string name) =>
        wanted is [] || wanted.Any(part => name.Contains(part, StringComparison.OrdinalIgnoreCase));

    /// <summary>
    /// A screen may leave work to the frames in which it fades in, so the slowest of them counts as
    /// the first.
    /// </summary>
    void Measure(string name, Action open, Func<Node> screen)
    {
        double first = times
            .Of(() =>
            {
                open();
                game.Run(.3f, frame: .03f);
            })
            .Max();
        Rest();
        if (screen() is not PopupBase)
            ClosePopups();
        if (IsWanted(name))
            Report(name, first, [.. screen().All<ScrollArea>().ToArray().SelectMany(Scroll)]);
    }

    double[] Scroll(ScrollArea area)
    {
        var direction = area.Axes.HasFlag(Axes.Vertical) ? new Vec2(0, 1) : new(1, 0);
        float room = ((area.ContentSize - area.ViewportSize) * direction) is var (x, y) ? x + y : 0;
        area.ScrollTo(Vec2.Zero);
        game.Step();
        return times.Of(() =>
        {
            for (int i = 1; i <= ScrollFrames && i * ScrollStep < room; i++)
            {
                area.ScrollTo(direction * i * ScrollStep);
                game.Step();
            }
        });
    }

    void Drag(Vec2 from, Vec2 step, int count)
    {
        game.Drag(from, from + step * count, count);
        game.Run(.3f);
    }

    /// <summary>Gives the game the quiet moment in which it returns freed memory.</summary>
    void Idle()
    {
        game.Run(3, frame: .1f);
        Thread.Sleep(300);
    }

    void Rest() => game.Run(.8f, frame: .05f);

    void ClosePopups()
    {
        while (Playing.OnScreen<PopupBase>().ToArray() is [_, ..] open)
        {
            Array.ForEach(open, popup => popup.Hide(instant: true));
            game.Step(2);
        }
    }

    void Report(string name, double first, double[] moving)
    {
        double mean = moving.DefaultIfEmpty().Average();
        results.Add((first, mean));
        string verdict = first > FirstFrameLimit || mean > MovingFrameLimit ? " MISSED" : "";
        Console.WriteLine(
            $"{name, -28}{Time(first)}{Time(mean)}{Time(moving.DefaultIfEmpty().Max())}{ResidentMegabytes, 9:0} MB{verdict}"
        );

        static string Time(double value) => value > 0 ? $"{value, 9:0.0} ms" : new(' ', 12);
    }
}
