using Morvellan.Tests;

// The game has one loop, one clock and one screen, so tests cannot run in parallel.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
[assembly: GuardEveryTest]
