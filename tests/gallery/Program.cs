/*
 * Reads the command line and does one of three jobs: writes the icon, compares scenes with a
 * revision, or draws scenes to PNG files. In the last case each scene gets a fresh user folder,
 * reset static state and its own Headless before Scenes.Open plays it. The local Draw then steps
 * and paints the game, first for the picture and then twenty times more for the averages that are
 * printed.
 */
using System.Diagnostics;
using Morvellan.Gallery;

if (args is ["--icon"])
{
    IconFile.Write("game/morvellan.ico", BookIcon.Draw);
    return 0;
}
int compare = Array.IndexOf(args, "--compare");
string? revision = compare < 0 ? null : args.ElementAtOrDefault(compare + 1);
// The word after --compare is a revision and must not be looked up as a scene: "--compare abc
// Quests" leaves just Quests.
var names = args.Where(arg => !arg.StartsWith('-') && arg != revision).ToArray();
var unknown = names.Where(name => name != "all" && !Scenes.Contains(name)).ToArray();
// A revision without names is allowed, but one unknown name stops the whole run before anything is
// drawn.
if (names.Length == 0 && revision == null || unknown.Length > 0)
{
    if (unknown.Length > 0)
        Console.WriteLine($"There is no scene {string.Join(", ", unknown)}.");
    Console.WriteLine(
        "./look NAME... [--half] [--wide] [--korean] draws scenes to out/NAME.png; \"all\" draws each of them.\n"
            + "./look --compare REVISION [NAME...] lists the scenes that have changed since, and shows both in out/compare.\n"
            + "./look --icon draws the program's icon anew."
    );
    foreach (var name in Scenes.Names)
        Console.WriteLine($"  {name.ToLowerInvariant()}");
    // Zero when no name was given, otherwise the number of unknown names, which makes the exit
    // code a failure.
    return unknown.Length;
}

if (revision != null)
    return await Comparison.Run(
        revision,
        names is ["all"] ? [] : names,
        [.. args.Where(arg => arg.StartsWith('-') && arg != "--compare")]
    );

bool wide = args.Contains("--wide"),
    korean = args.Contains("--korean");
int part = args.Contains("--half") ? 2 : 1;
Directory.CreateDirectory("out");
foreach (var name in names is ["all"] ? Scenes.Names : names.AsEnumerable())
{
    // A picture must not depend on the scenes before it.
    using var folder = new TemporaryUserFolder();
    StaticState.Reset();
    // --wide wins over --half, since part is used just for the normal size.
    var game = new Headless(wide ? 1600 : Screen.Width / part, wide ? 900 : Screen.Height / part);
    Terms.Language = korean ? "ko" : Terms.English;
    Scenes.Open(name, game);
    using var surface = SKSurface.Create(new SKImageInfo(Screen.PixelWidth, Screen.PixelHeight));
    double first = Draw();
    // Nodes that have stopped moving are redrawn at full quality one frame later.
    Draw();
    // Counts this thread's allocations alone, so work done on other threads does not show up.
    long allocated = GC.GetAllocatedBytesForCurrentThread();
    double later = Enumerable.Range(0, 20).Average(_ => Draw());
    allocated = (GC.GetAllocatedBytesForCurrentThread() - allocated) / 20;
    using var picture = surface.Snapshot();
    using var png = picture.Encode(SKEncodedImageFormat.Png, 100);
    // Quests with both flags gives out/quests-wide-korean.png; --half leaves the name as it is.
    var file =
        $"out/{name.ToLowerInvariant()}{(wide ? "-wide" : "")}{(korean ? "-korean" : "")}.png";
    File.WriteAllBytes(file, png.ToArray());
    Console.WriteLine(
        $"{file}: first frame {first:0} ms, later ones {later:0.0} ms and {allocated} bytes, {Bitmaps.Bytes >> 20} MB of bitmaps"
    );

    double Draw()
    {
        game.Step();
        // The clock starts after Step, so the times cover drawing alone, while the byte count
        // covers both.
        long start = Stopwatch.GetTimestamp();
        Loop.Draw(surface.Canvas);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
return 0;
