using System.Reflection;
using Morvellan.Bench;

const BindingFlags Static = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

var benchmarks = (
    from type in typeof(Aims).Assembly.GetTypes()
    from method in type.GetMethods(Static)
    from entry in method.GetCustomAttributes<BenchmarkAttribute>()
    orderby entry.Usage
    select (Entry: entry, Method: method)
).ToArray();

// The longest name wins, so that one benchmark's name may begin with another's.
var (chosen, run) = benchmarks
    .OrderByDescending(benchmark => benchmark.Entry.Words.Length)
    .FirstOrDefault(benchmark => benchmark.Entry.Matches(args));
if (chosen == null)
{
    foreach (var benchmark in benchmarks)
        Console.WriteLine(benchmark.Entry.Usage);
    return 1;
}

// Most runs are played without an account.
StaticState.OpenBooks();
if (chosen.HasOptions)
    run.CreateDelegate<Action<string[]>>()(args[chosen.Words.Length..]);
else
    run.CreateDelegate<Action>()();
return Aims.IsAnyMissed ? 1 : 0;
