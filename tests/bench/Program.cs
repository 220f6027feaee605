using Morvellan.Bench;

switch (args)
{
    case ["frame"]:
        FrameBench.Run();
        return 0;
    case ["frame", "fight"]:
        PlayedFrames.Run();
        return 0;
    case ["fights", .. var options]:
        return Fights.Run(options);
    case ["runs", .. var options]:
        return Runs.Run(options);
    case ["balance", .. var options]:
        return Balance.Run(options);
    default:
        Console.WriteLine("./bench frame [fight]");
        Console.WriteLine("./bench fights [--wild] [COUNT]");
        Console.WriteLine("./bench runs [COUNT]");
        Console.WriteLine("./bench balance [COUNT [ACT]]");
        return 1;
}
