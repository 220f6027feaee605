using Morvellan.Bench;

var benchmarks = new Dictionary<string, Action>(StringComparer.OrdinalIgnoreCase)
{
    ["frame"] = FrameBench.Run,
};

if (args is [var name] && benchmarks.TryGetValue(name, out var run))
{
    run();
    return 0;
}
Console.WriteLine($"./bench NAME measures one of: {string.Join(", ", benchmarks.Keys)}");
return args.Length;
