using System.Collections.Concurrent;
using System.Diagnostics;

namespace Morvellan.Tests;

/// <summary>Runs the built executable in a real window.</summary>
public class WindowTests
{
    static readonly TimeSpan timeout = TimeSpan.FromSeconds(60);

    [Theory]
    [InlineData("software", "Login - GoToLobbyView Start")]
    [InlineData("gpu", "Login - GoToLobbyView Start")]
    [InlineData("software", "(Popup) Act")]
    [InlineData("software", "(Popup) CombatStart")]
    [InlineData("software", "(Popup) MyTurn")]
    public void The_game_opens_answers_clicks_and_closes_at_any_moment(
        string drawing,
        string moment
    )
    {
        if (moment is "(Popup) CombatStart" or "(Popup) MyTurn")
            SaveRunBeforeFight();
        using var screen = new VirtualScreen();
        using var game = new Process
        {
            StartInfo = new(Path.Combine(AppContext.BaseDirectory, "morvellan"))
            {
                RedirectStandardOutput = true,
                RedirectStandardError = true,
                Environment =
                {
                    ["DISPLAY"] = screen.Name,
                    ["DRAW_WITH"] = drawing,
                    ["SDL_VIDEO_DRIVER"] = "x11",
                    ["XDG_DATA_HOME"] = Directory.CreateDirectory(UserFolder.Path).FullName,
                    ["SDL_AUDIO_DRIVER"] = "dummy",
                },
            },
        };
        var output = new BlockingCollection<string>();
        var errors = new ConcurrentQueue<string>();
        game.OutputDataReceived += (_, line) => output.Add(line.Data ?? "(ended)");
        game.ErrorDataReceived += (_, line) => errors.Enqueue(line.Data ?? "");
        game.Start();
        game.BeginOutputReadLine();
        game.BeginErrorReadLine();
        try
        {
            WaitFor("First frame");
            screen.Click();
            if (moment == "(Popup) MyTurn")
            {
                WaitFor("(Popup) CombatStart");
                Thread.Sleep(1500);
                screen.Click();
            }
            WaitFor(moment);
            if (moment == "(Popup) MyTurn")
            {
                // Wait until the orbs are drawn.
                Thread.Sleep(3000);
                screen.Pull();
                Thread.Sleep(500);
            }
            screen.Close("Morvellan");
            Assert.True(game.WaitForExit(timeout), "The game does not exit");
            game.WaitForExit();
            Assert.Equal(0, game.ExitCode);
            Assert.Equal("", string.Join('\n', errors).Trim());
        }
        finally
        {
            game.Kill();
            game.WaitForExit(timeout);
        }

        void WaitFor(string line)
        {
            string? next = "";
            while (!next.StartsWith(line))
                if (!output.TryTake(out next, timeout) || next == "(ended)")
                    Assert.Fail(
                        $"The game never logged \"{line}\", but: {string.Join('\n', errors)}"
                    );
        }
    }

    /// <summary>Leaves a run that is about to fight in the program's user folder.</summary>
    static void SaveRunBeforeFight()
    {
        SaveSlot.LoadSlots();
        SaveSlot.Current!.NewSave(isFirst: true);
        MorvellanCoreUtil.SharedRandom = new(1);
        NewRun.Start(0, -1);
        IRunScreen.Current = new StopAtFight();
        RunIntro.Begin(EStartType.First).Forget();
        TileLoop.Play().Forget();
        ClientData.FinishSaving();
        foreach (
            string file in Directory
                .GetFiles(UserFolder.Path, "SaveData*")
                .Select(Path.GetFileName)!
        )
            UserFolder.Move(file, Path.Combine("morvellan", file));
    }

    sealed class StopAtFight : NoRunScreen
    {
        public override Task Fight(CombatData data, CancellationToken token)
        {
            SaveSlot.SaveCurrent();
            return new TaskCompletionSource().Task;
        }
    }
}
