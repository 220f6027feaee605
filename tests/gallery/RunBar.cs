namespace Morvellan.Gallery;

/// <summary>The top bar and the inventory bar of a sample run.</summary>
sealed class RunBar : Node
{
    readonly View[] views = [new InventoryView(), new TopView()];

    public RunBar()
    {
        Fill();
        BeginRun();
    }

    /// <summary>Starts a sample run with spells, snacks, runes and relics.</summary>
    public static void BeginRun()
    {
        Player.Instance = new PlayerJourney
        {
            health = 62,
            gold = 214,
            spells = [1, 1, 3, 5, 5, 19, 29, 51],
            snacks = [60, 71, 0, -1, -1, -1],
            runes = [(10511, 2), (2, 1), (751, 3)],
            relics = [(1, 0), (20, 2), (66, 0), (68, 0), (79, 0), (85, 4), (30, 0), (90, 7)],
        };
        Player.Instance.randomGenerator.Reset(7, null);
        PlayerJourney.StartAct(0);
    }

    protected override Node[] Nodes => views;

    protected override void OnStart()
    {
        foreach (var view in views)
            view.Show(instant: true);
    }
}
