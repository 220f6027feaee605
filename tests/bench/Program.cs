using Morvellan.Bench;

switch (args)
{
    case ["frame"]:
        FrameBench.Run();
        return 0;
    case ["fights", .. var options]:
        return Fights.Run(options);
    default:
        Console.WriteLine("./bench frame");
        Console.WriteLine("./bench fights [--wild] [COUNT]");
        return 1;
}
