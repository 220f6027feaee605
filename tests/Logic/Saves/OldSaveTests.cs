/*
 * Feeds stored save files through the normal loading path and checks that the run, fight, map and
 * events come back with their values and that the run can be finished. Load copies a version's
 * files into the user folder, after which SaveSlot finds and loads them like any other save. The
 * expected numbers are the contents of the stored files, so a mismatch means that loading has
 * changed.
 */
namespace Morvellan.Tests;

/// <summary>Saves that released versions wrote. Never change these files; add new ones.</summary>
public sealed class OldSaveTests
{
    static SaveSlot Load(string version)
    {
        string folder = Path.Combine(
            AppContext.BaseDirectory,
            "Logic",
            "Saves",
            $"Version-{version}"
        );
        // Works on copies, so saving during a test cannot alter the stored files. They have to be
        // in the user folder before LoadSlots looks there.
        foreach (string file in Directory.GetFiles(folder))
            UserFolder.Write(Path.GetFileName(file), File.ReadAllBytes(file));
        SaveSlot.LoadSlots();
        SaveSlot.Current!.LoadGame();
        return SaveSlot.Current;
    }

    [Fact]
    public void A_run_in_the_middle_of_a_fight_loads_with_its_values()
    {
        var slot = Load("1.2.0");

        Assert.True(slot.CanContinue());
        // The start type tells a normal load from the checkpoint load at the end of this test.
        Assert.Equal(("cu0jjp3ndu", EStartType.Load), (slot.SaveKey, slot.StartType));
        Assert.Equal(
            (96, 96, 1, 3),
            (Player.Health, Player.HealthMax, Player.EtherCount, Player.GetDifficulty())
        );
        Assert.Equal([5, 331, 2, 1, 5, 5, 13, 421, 171], Player.Instance!.spells);
        Assert.Equal([(157, 2), (158, 0), (1, 1), (163, 1), (98, 1), (82, 1)], Player.Relics);
        // Relics are saved by number but asked for by name here, which also checks that the
        // numbers still lead to the same relics.
        Assert.Equal(
            (2, (6, 2)),
            (Player.GetRelicValue("BasicStatsPower"), Player.Instance.runes[1])
        );
        Assert.Equal([1, 9, 28, 41, 45, 49], Player.Instance.difficulty!.Drawed);
        // Seed and step together fix the next draws, so the loaded run goes on with the same luck.
        Assert.Equal(
            (2087230614, 67),
            (Player.Instance.randomGenerator.Seed, Player.Instance.randomGenerator.Step)
        );
        Assert.Equal((1, 170), (PlayerJourney.Act, Player.GetFlagValue("PaidGold")));
        Assert.Contains((EScore.SafeTile, 14), PlayerJourney.GetAchievedScores()!);

        // The save was made in the player's turn of round 2, so the fight has to resume there with
        // damaged monsters and not begin anew.
        var fight = CombatData.Instance!;
        Assert.Equal(
            (2, ECombatTiming.TURN_PLAYER, 23),
            (fight.roundCounter, fight.startTime, fight.reward!.Gold)
        );
        Assert.Equal(
            [("Nochogopyo", 117), ("Ggot", 48)],
            fight.stageRuntime!.Enemies.Select(it => (it.MonsterKey, it.Health))
        );

        var map = MapData.Current!;
        Assert.Equal(
            ("2-3", 26, EMapEvent.BATTLE),
            (TileLoop.GetCurrentLocation(), map.CurrIdx, map.CurrTileEvent)
        );
        Assert.Equal((28, 12), (map.Tiles.Length, CampData.Instance!.offset));
        Assert.Equal(484, PoolManager.Serialize().spellUnits.Count);
        Assert.Equal(
            ["StartAct1", "LoudAcorn", "GrownOak"],
            SpecialEventManager.GetRuntime()!.History.Select(it => it.EventName)
        );

        // Comes last because it replaces everything checked above. The checkpoint lies before the
        // fight: the player is on tile 25 instead of 26, and no fight is running.
        slot.LoadCheckPointGame();
        Assert.Equal(
            (59, 25, false),
            (PlayerJourney.Gold, MapData.Current!.CurrIdx, CombatData.HasCurrentCombat)
        );
    }

    [Fact]
    public void It_can_be_played_to_its_end()
    {
        Load("1.2.0");
        // A seeded player makes the same choices each time, so a failure can be repeated.
        ICombatScreen.Current = new RandomPlayer(seed: 1);

        // Goes on from the middle of the loaded fight. The task has to be finished on return,
        // without an exception and without waiting.
        Assert.True(TileLoop.Play().IsCompletedSuccessfully);
    }
}
