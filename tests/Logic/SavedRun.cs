/*
 * Holds a run as the JSON of its two save parts, so that record equality compares complete states,
 * and can install them again without a file. Edit is separate from such a snapshot: it changes the
 * save files on disk, to imitate saves with other contents.
 */
using System.Text.RegularExpressions;

namespace Morvellan.Tests;

/// <summary>Both parts of a save, kept in memory.</summary>
sealed record SavedRun(string Part1, string Part2)
{
    public static SavedRun Take() =>
        new(
            MorvellanJson.Write(JourneyDataPart1.New(true)),
            MorvellanJson.Write(JourneyDataPart2.New(true))
        );

    /// <summary>Changes the text of all saved files.</summary>
    public static void Edit(string pattern, string replacement)
    {
        foreach (string file in Directory.GetFiles(UserFolder.Path, "SaveData*"))
        {
            // The files are compressed, so the text is unpacked, edited and packed again. The
            // pattern runs over every group and part.
            string text = MorvellanCoreUtil.UnZipStr(File.ReadAllBytes(file))!,
                edited = Regex.Replace(text, pattern, replacement);
            File.WriteAllBytes(file, MorvellanCoreUtil.ZipStr(edited));
        }
    }

    public void Load()
    {
        // Clears the current run first, so that both parts are installed over nothing left from
        // it.
        Player.Clear();
        MorvellanJson.Read<JourneyDataPart1>(Part1)!.Install();
        MorvellanJson.Read<JourneyDataPart2>(Part2)!.Install();
    }
}
