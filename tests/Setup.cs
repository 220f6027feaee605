// There is one loop, one clock and one screen, as in the game.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
