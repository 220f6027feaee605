/*
 * Checks how a slot writes, picks, repairs and erases its saves. A save consists of two part
 * files, kept in groups A and B that take turns, so that one intact group remains when the other
 * is damaged. SaveGold uses the gold as a mark, and Restart returns the gold of the loaded run,
 * which tells which save was chosen. The constructor opens the slots and starts a run, but writes
 * no files.
 */
using System.Text.Json.Nodes;

namespace Morvellan.Tests;

public sealed class SaveSlotTests
{
    /// <summary>
    /// Names without the group; "-A" or "-B" is added for the file on disk.
    /// </summary>
    const string Part1 = "SaveData-001",
        Part2 = "SaveData-002";

    public SaveSlotTests()
    {
        // Slot is null until the slots are loaded, and a save needs a running journey, hence this
        // order.
        SaveSlot.LoadSlots();
        Slot.NewSave(isFirst: false);
        NewRun.Start(1, -1);
    }

    /// <summary>
    /// Looked up on every use, because the tests reload the slots and switch the current one.
    /// </summary>
    static SaveSlot Slot => SaveSlot.Current!;

    static Task<bool> SaveGold(int gold, bool isCheckPoint = false, bool fullSave = true)
    {
        // The gold is set before Save is called, and the task is returned without waiting, so
        // callers can queue several saves with different values.
        PlayerJourney.Gold = gold;
        return Slot.Save(isValid: true, isCheckPoint, fullSave);
    }

    /// <summary>Starts as the next program would, and returns the gold of the loaded run.</summary>
    static int? Restart()
    {
        // Drops what is in memory, so that the result comes from the files. It is null if no run
        // could be loaded.
        AccountState.Reset();
        SaveSlot.LoadSlots();
        Slot.LoadGame();
        return PlayerJourney.JInstance?.gold;
    }

    static string PathOf(string file) => Path.Combine(UserFolder.Path, file);

    [Fact]
    public async Task The_latest_save_is_loaded_even_if_the_clock_was_set_back()
    {
        await SaveGold(1);
        // The second save gets a time a year before the first, so choosing by the clock alone
        // would load 1.
        FreshStateAttribute.Time.AdjustTime(WallClock.Provider.GetUtcNow().AddYears(-1));
        await SaveGold(2);
        Assert.Equal(2, Restart());

        await SaveGold(3, fullSave: false);
        Assert.Equal(3, Restart());

        await SaveGold(4);
        Assert.Equal(4, Restart());
    }

    [Fact]
    public async Task Leaving_the_run_does_not_change_the_saves_that_still_wait()
    {
        // Starts twenty saves without waiting and then clears the run. Finding 20 afterwards shows
        // that the waiting saves kept the values from the time of their request.
        Task[] saves = [.. Enumerable.Range(1, 20).Select(gold => SaveGold(gold))];
        Player.Clear();
        // Without a run there is nothing to save, which Save reports as false instead of writing
        // an empty one.
        Assert.False(await Slot.Save(isValid: true, isCheckPoint: false, fullSave: true));
        await Task.WhenAll(saves);

        Assert.Equal(20, Restart());
    }

    [Fact]
    public async Task A_checkpoint_survives_a_burst_of_saves_and_serves_once()
    {
        // Only the fifth save is a checkpoint, and the even ones are not full saves. The
        // checkpoint has to outlast the four saves after it, although they overwrite both groups.
        await Task.WhenAll(
            Enumerable
                .Range(1, 9)
                .Select(gold => SaveGold(gold, gold == 5, fullSave: gold % 2 == 1))
        );
        Assert.Equal(9, Restart());

        Slot.LoadCheckPointGame();
        Assert.Equal((5, EStartType.CheckPoint), (PlayerJourney.Gold, Slot.StartType));

        // Saving after the return to the checkpoint uses it up, so the restart no longer offers
        // it.
        await SaveGold(6);
        Restart();
        Assert.False(Slot.HasCheckPoint);
    }

    [Fact]
    public async Task An_erased_run_stays_erased_whatever_is_requested_around_it()
    {
        // The third request erases the run and the fourth tries to save it again. MakeEmpty comes
        // after all of them, while they may still be waiting, and has to win.
        Task[] saves =
        [
            SaveGold(1),
            SaveGold(2),
            Slot.Save(isValid: false, isCheckPoint: false, fullSave: true),
            SaveGold(3),
        ];
        Slot.MakeEmpty();
        await Task.WhenAll(saves);

        Assert.Null(Restart());
        Assert.False(Slot.IsValid());
    }

    [Theory]
    [InlineData(Part1, "missing")]
    [InlineData(Part2, "missing")]
    [InlineData(Part1, "cut short")]
    [InlineData(Part2, "empty")]
    [InlineData(Part1, "no envelope")]
    [InlineData(Part2, "no run")]
    [MayLog("Crashed File Found!", "Invalid Save Data")]
    public async Task A_damaged_group_falls_back_to_the_older_one(string name, string damage)
    {
        // The first save goes to group A and the second to group B, so damage to B has to lead
        // back to gold 1.
        await SaveGold(1);
        await SaveGold(2);
        // The "no run" case has a readable envelope with a huge stamp around broken data, so
        // picking the highest stamp is not enough; the contents have to load as well.
        string file = PathOf($"{name}-B");
        if (damage == "missing")
            File.Delete(file);
        else
            File.WriteAllBytes(
                file,
                damage switch
                {
                    "cut short" => File.ReadAllBytes(file)[..100],
                    "no envelope" => MorvellanCoreUtil.ZipStr("{\"key\":"),
                    "no run" => MorvellanCoreUtil.ZipStr("""{"stamp":9e99,"data":["{}","[1"]}"""),
                    _ => [],
                }
            );

        Assert.Equal(1, Restart());
        // A missing file leaves nothing to keep, so a folder for damaged files appears only in the
        // other cases.
        Assert.Equal(damage == "missing", Slot.DamagedFolder == null);

        await SaveGold(3);
        Assert.Equal(3, Restart());
    }

    [Fact]
    [MayLog("Crashed File Found!")]
    public async Task Files_that_are_all_damaged_are_kept_aside()
    {
        await SaveGold(1);
        await SaveGold(2);
        // Damages the first part in both groups. The second parts are intact, but a group cannot
        // be loaded from one part.
        foreach (string group in SaveManager.PostFix)
            File.WriteAllBytes(PathOf($"{Part1}-{group}"), [255, 255]);

        Assert.Null(Restart());
        // Both parts of both groups are moved, the intact ones too, and the next assertion finds
        // none left in the old place.
        Assert.Equal(4, Directory.GetFiles(Slot.DamagedFolder!).Length);
        Assert.Empty(Directory.GetFiles(UserFolder.Path, "SaveData*"));
    }

    [Fact]
    public async Task A_run_of_a_later_version_waits_for_it_and_is_never_overwritten()
    {
        const string later = "99.0.0";
        await SaveGold(1);
        // Writes a later version into the files in place of the running one, as if a newer program
        // had saved them.
        SavedRun.Edit(Desktop.Version, later);
        Assert.Null(Restart());
        Assert.Equal((later, false), (Slot.NewerVersion, Slot.IsValid()));
        // Restoring the version makes the run load again, which shows that the refusal had left
        // the files as they were.
        SavedRun.Edit(later, Desktop.Version);
        Assert.Equal(1, Restart());

        SavedRun.Edit(Desktop.Version, later);
        Restart();
        // A new run is started while the later one is still there. Its files have to be moved away
        // before the first save could replace them.
        Slot.NewSave(isFirst: false);
        NewRun.Start(1, -1);
        await SaveGold(2);

        Assert.Equal(2, Restart());
        string folder = Assert.Single(Directory.GetDirectories(PathOf(SaveSlot.NewerFolder)));
        // One save had been made, so the folder holds its two parts.
        Assert.Equal(2, Directory.GetFiles(folder).Length);
    }

    [Fact]
    public async Task A_save_with_a_million_ether_and_empty_entries_can_be_played()
    {
        await SaveGold(1);
        // The braces in "${1}" are needed: without them the digits that follow would be read as
        // part of the group number.
        SavedRun.Edit(@"(etherCount\W+)\d+", "${1}999999");
        // Puts a null in front of the entries of lists whose name ends in "Units".
        SavedRun.Edit(@"(Units\W*?\[)", "$1null,");

        Assert.Equal(1, Restart());
        // The million is cut to about a thousand orbs while loading.
        Assert.InRange(Player.Elements.Length, 900, 1100);
    }

    [Fact]
    [MayLog("Game Save Fail")]
    public async Task A_failed_write_keeps_the_last_save_and_the_next_one_writes_everything()
    {
        await SaveGold(1);
        // A folder with the name of the temporary file makes writing the second part of group B
        // fail.
        var obstacle = Directory.CreateDirectory(PathOf($"{Part2}-B.new"));
        // Changed before the failing save, so that it reaches the disk only if the next save makes
        // up for what was lost.
        PoolManager.priorityFilter = 0;
        Assert.False(await SaveGold(2));

        Assert.Equal(
            [true, false],
            SaveManager.PostFix.Select(it => File.Exists(PathOf($"{Part2}-{it}")))
        );

        obstacle.Delete();
        // Not a full save, but after a failure it has to write everything. The tuple is evaluated
        // from left to right, so the filter is read after the restart.
        Assert.True(await SaveGold(3, fullSave: false));
        Assert.Equal((3, 0), (Restart(), PoolManager.priorityFilter));
    }

    [Fact]
    public async Task Slots_and_users_have_files_of_their_own()
    {
        SaveManager.UserCode = 12345;
        // Another user and another slot: the names then contain the user code and the part numbers
        // 003 and 004.
        SaveSlot.CurrentSlotIdx = SaveSlot.Gateway;
        Slot.NewSave(isFirst: false);
        await SaveGold(1);

        Assert.Equal(
            ["SaveData-12345-003-A", "SaveData-12345-004-A"],
            Directory.GetFiles(UserFolder.Path, "SaveData*").Select(Path.GetFileName).Order()
        );
        // LoadFile takes the name without the group and finds the file itself.
        var envelope = JsonNode.Parse(SaveManager.LoadFile("SaveData-12345-003")!)!.AsObject();
        Assert.Equal(["key", "stamp", "data"], envelope.Select(member => member.Key));
    }

    /// <summary>
    /// The minimum lies above 1.0.9 and not above 1.1. Versions of one or two numbers are accepted,
    /// while four numbers, a letter or an empty text are refused.
    /// </summary>
    [Theory]
    [InlineData("1.1.1", true)]
    [InlineData("1.10.0", true)]
    [InlineData("1.0.9", false)]
    [InlineData("2", true)]
    [InlineData("1.1", true)]
    [InlineData("1.1.1.1", false)]
    [InlineData("1.a.1", false)]
    [InlineData("", false)]
    [MayLog("Invalid Save Version")]
    public void Only_saves_from_the_minimum_version_on_are_continued(
        string version,
        bool isAccepted
    ) => Assert.Equal(isAccepted, ClientData.CheckSaveDataVersion(version));
}
