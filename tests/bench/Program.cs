using Morvellan.Bench;

switch (args)
{
    case ["fights", .. var options]:
        return Fights.Run(options);
    default:
        Console.WriteLine("./bench fights [--wild] [COUNT]");
        return 1;
}
