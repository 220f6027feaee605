using MorvellanServer;

namespace Morvellan.Drivers;

/// <summary>
/// Plays the whole game with random input while its server now and then fails, and stops at the
/// first fault: an error in the log, a screen that cannot be left, or a blocker that stays. A seed
/// repeats a game, as far as no other thread is involved.
/// </summary>
public sealed partial class Monkey
{
    const int InputsBetweenWaysOut = 700,
        ExploredOfAName = 3,
        KeptInputs = 40;

    /// <summary>The game time after which a blocker is stuck if the server answers.</summary>
    const float MaxBlockedSeconds = 40;

    /// <summary>Whatever the server answers, a line about it is no fault.</summary>
    static readonly string[] troubles = [.. Enum.GetNames<ServerError>(), "Server Connect Failed."];

    static readonly Vec2[] windows = [(270, 480), (270, 480), (270, 620), (480, 480), (640, 360)];

    readonly Random dice;
    readonly PassingTime time = new();
    readonly TestAccount account;
    readonly TroubledServer server;
    readonly HashSet<string> reached = [];

    /// <summary>How many popups of a name sensible play has led to.</summary>
    readonly Dictionary<string, int> found = [];
    readonly Queue<string> lastInputs = [];
    readonly bool showsTutorials;

    /// <summary>Whether long stretches of sensible play lead to the end of a run.</summary>
    readonly bool isClimber;

    Headless game = null!;
    PlayedRun player = null!;
    LogLine? error;
    float blockedSeconds;

    /// <summary>How many steps of sensible play come before the next random input.</summary>
    int sensibleSteps;

    /// <summary>Opens the game in the user's folder, which must be empty.</summary>
    public Monkey(int seed)
    {
        dice = new(seed);
        WallClock.Provider = time;
        MorvellanCoreUtil.SharedRandom = new(seed);
        Log.Written += OnLogged;
        var game = new Headless(270, 480);
        bool isFull = seed % 4 == 3;
        isClimber = seed % 5 == 0;
        account = isFull
            ? FullAccount.SignIn(game)
            : new(game, seed % 4 == 2 ? Impoverish(TestAccount.Cleared(1 + dice.Next(6))) : null);
        server = new(account.Link, dice.Next());
        showsTutorials = !isFull;
        Launch();
        game.WaitInRealTime(WarmUp.Finished);
    }

    /// <summary>Without stones the game offers adverts.</summary>
    static Action<Account> Impoverish(Action<Account> prepare) =>
        prepare + (static account => account.Set("Stones/Amount", 0));

    /// <summary>The names of the views and popups that have been on screen.</summary>
    public IReadOnlySet<string> Reached => reached;

    /// <summary>The number of random inputs so far.</summary>
    public int Inputs { get; private set; }

    /// <summary>
    /// Makes random inputs, and throws a <see cref="MonkeyException"/> at the first fault.
    /// </summary>
    public void Play(int inputs)
    {
        for (int end = Inputs + inputs; Inputs < end; )
        {
            while (sensibleSteps > 0)
                PlaySensibly();
            Fumble();
            if (Inputs % InputsBetweenWaysOut == 0)
                FindWayOut();
        }
        FindWayOut();
    }

    /// <summary>Closes the game, if it is open, and starts it as a new process would.</summary>
    void Launch()
    {
        ClientData.FinishSaving();
        server.Recover();
        game = new(270, 480);
        AccountState.Reset();
        FirebaseApp.Connect(account.Link);
        GameScene.Open();
        TooltipManager.ShowsTutorials = showsTutorials;
        player = PlayedRun.Join(game, dice.Next());
        game.Stepped += OnStepped;
    }

    /// <summary>Makes one random input and lets a little time pass.</summary>
    void Fumble()
    {
        Inputs++;
        server.Change();
        if (dice.Next(60) == 0)
            sensibleSteps = dice.Next(isClimber ? 500 : 60);
        Do(TryLoadout() ?? RandomInput());
        if (dice.Next(8) == 0)
            game.Run(dice.NextSingle() * 2, frame: .05f);
        else
            game.Step(dice.Next(4));
        if (dice.Next(50) == 0)
        {
            game.Picture().Dispose();
            foreach (var (label, fault) in Playing.UnreadableTexts())
                if (IsVisible(label) && !IsTyped(label))
                    Fail(fault);
        }
        Check();
    }

    void PlaySensibly()
    {
        sensibleSteps--;
        server.Change();
        // A prologue's stage is seldom won, so that only a loss leads to its result.
        if (dice.Next(40) == 0 && PlayManager.IsInGame)
            Do(
                Player.Instance is PlayerJourney && (isClimber || dice.Next(4) > 0)
                    ? new("Strengthen", PlayedRun.Strengthen)
                    : new("Weaken", () => Player.Health = 1)
            );
        var before = PlayedRun.Popup;
        Do(new("Sensible step", Step));
        Check();
        if (!isClimber && PlayedRun.Popup is { } popup && popup != before)
            Explore(popup.Name);
    }

    /// <summary>Lets random input take over where it seldom comes by itself.</summary>
    void Explore(string popup)
    {
        int count = found.GetValueOrDefault(popup);
        found[popup] = count + 1;
        if (count < ExploredOfAName)
            sensibleSteps = 0;
    }

    /// <summary>The policy expects an undisturbed screen, and gives up a step otherwise.</summary>
    void Step()
    {
        try
        {
            player.Act();
        }
        catch (Exception disturbed)
            when (disturbed is TimeoutException or InvalidOperationException)
        {
            sensibleSteps = 0;
        }
    }

    void Do(Input input)
    {
        string line = $"{Inputs}: {input.Description}";
        Log.Info(line);
        if (lastInputs.LastOrDefault() != line)
            lastInputs.Enqueue(line);
        if (lastInputs.Count > KeptInputs)
            lastInputs.Dequeue();
        input.Make();
    }

    void OnStepped()
    {
        time.Advance(Clock.RealDelta);
        // The frames run far faster than the disk, which would make a seed unrepeatable.
        ClientData.FinishSaving();
        NoteReached();
        blockedSeconds =
            TopView.IsInteractionBlocked && server.IsSound ? blockedSeconds + Clock.RealDelta : 0;
        if (blockedSeconds > MaxBlockedSeconds)
            Fail($"The blocker stays: {Blocker}");
    }

    static string Blocker =>
        string.Join(" / ", TopView.Blocker!.All<Label>().Select(label => label.Text));

    void NoteReached()
    {
        if (ViewManager.Instance is not { } views)
            return;
        foreach (var shown in views.Views.Concat(views.Popups).OfType<Showable>())
            if (shown.IsShown)
                reached.Add(shown.Name);
    }

    void OnLogged(LogLine line)
    {
        if (line.Level == LogLevel.Exception || line.Level > LogLevel.Info && !IsExpected(line))
            error ??= line;
    }

    static bool IsExpected(LogLine line) => troubles.Any(line.Message.Contains);

    void Check()
    {
        if (error is not { } line)
            return;
        var trace = line.StackTrace.Split('\n').Where(it => !it.Contains("   at System."));
        Fail($"{line.Level}: {line.Message}\n{string.Join('\n', trace)}");
    }

    static bool IsVisible(Node? node) =>
        node == null || node is { Active: true, Alpha: > 0 } && IsVisible(node.Parent);

    /// <summary>A field scrolls through what was typed into it.</summary>
    static bool IsTyped(Label label) => label.FindAbove<TextField>() is { Text.Length: > 0 };

    void Fail(string what) =>
        throw new MonkeyException(
            $"{what}\nInput {Inputs}, on {Place}\n{string.Join('\n', lastInputs)}"
        );

    static string Place =>
        string.Join(
            " > ",
            Playing.OnScreen<Showable>().Select(shown => $"{shown.Name} {shown.Visibility}")
        );
}

/// <summary>A fault of the game that random input has found.</summary>
public sealed class MonkeyException(string message) : Exception(message);
