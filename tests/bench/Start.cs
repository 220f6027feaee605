using System.Globalization;

namespace Morvellan.Bench;

/// <summary>
/// Times the way in: in a real window first with an empty user folder, where the title is clicked as
/// soon as it shows, and then with the account that this has left, which signs in by itself.
/// </summary>
static class Start
{
    [Benchmark("start")]
    public static void Run()
    {
        using var folder = new TemporaryUserFolder();
        MeasureWindow("new account", isFirstLaunch: true);
        MeasureWindow("known account", isFirstLaunch: false);
        MeasureUpdates();
    }

    static void MeasureWindow(string title, bool isFirstLaunch)
    {
        using var game = new GameProcess();
        string seconds = game.WaitFor("First frame after").Split(' ')[^2];
        if (isFirstLaunch)
        {
            game.SkipTrailer();
            game.Screen.Click();
        }
        var login =
            TimeOf(game.WaitFor("Login - Finished")) - TimeOf(game.WaitFor("Button Pressed"));
        game.Close();
        Console.WriteLine(title);
        Aims.AtMost("  first frame", double.Parse(seconds) * 1000, "ms", 1000);
        Aims.AtMost("  sign-in", login.TotalMilliseconds, "ms", 1000);

        static TimeSpan TimeOf(string line) =>
            TimeSpan.Parse(line.Split(' ')[0], CultureInfo.InvariantCulture);
    }

    /// <summary>
    /// This process has run none of the game yet, so the times include compiling it.
    /// </summary>
    static void MeasureUpdates()
    {
        var game = new Headless(270, 480);
        Playing.OpenAtTitle();
        game.Step();
        double longest = 0;
        StepUntil(() => GlobalManager.Instance!.Initialized && Clock.RealNow > 1);
        Console.WriteLine($"longest update while the catalogues load: {longest:0} ms");
        longest = 0;
        game.Press(Screen.Size / 2);
        Pointer.Release(135, 240, PointerButton.Primary);
        StepUntil(() => AccountSession.IsLoggedIn);
        Aims.AtMost("update in the login", longest, "ms", 33);

        void StepUntil(Func<bool> isDone)
        {
            while (!isDone())
            {
                var start = ThreadClock.Now;
                game.Step();
                double took = (ThreadClock.Now - start).TotalMilliseconds;
                longest = Math.Max(longest, took);
                Thread.Sleep(16);
            }
        }
    }
}
