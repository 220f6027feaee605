using Morvellan.Bench;

switch (args)
{
    case ["fights", .. var options]:
        return Fights.Run(options);
    case ["runs", .. var options]:
        return Runs.Run(options);
    default:
        Console.WriteLine("./bench fights [--wild] [COUNT]");
        Console.WriteLine("./bench runs [COUNT]");
        return 1;
}
