/*
 * Compares the pictures that two builds of the gallery draw. Run resolves the revision to a
 * commit, has Build export and compile it in a temporary folder, and then lets that program and
 * the running one draw at the same time, each into a folder of its own. Report may only follow
 * once both are done, since it reads the scenes, failures and files that Drawings gathers on the
 * way. It matches pictures by file name and leaves those that differ in out/compare. Paths are
 * relative, so the current folder must be the root of the repository.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Formats.Tar;

namespace Morvellan.Gallery;

/// <summary>
/// Draws scenes with the gallery program of an older revision and with this one, and puts those that
/// differ side by side.
/// </summary>
static class Comparison
{
    /// <summary>
    /// Packages and PackageLock are used twice: from the current folder, and joined to the folder
    /// of the exported commit. Report deletes Results with all it holds.
    /// </summary>
    const string Results = "out/compare",
        Packages = "assets/node_modules",
        PackageLock = "assets/package-lock.json";

    /// <summary>Draws these scenes, or all if none is named. Returns the exit code.</summary>
    public static async Task<int> Run(string revision, string[] names, string[] options)
    {
        // The suffix makes git follow a tag to its commit and refuse anything that does not lead
        // to one. Start returns the error stream along with the output, so --quiet is needed for
        // an empty answer to mean "not found".
        var (_, commit) = await Start(
            ".",
            "git",
            ["rev-parse", "--verify", "--quiet", revision + "^{commit}"]
        );
        if (commit == "")
        {
            Console.WriteLine($"There is no revision {revision}.");
            return 1;
        }
        var scratch = Directory.CreateTempSubdirectory("morvellan-compare-");
        // Ctrl+C ends the process without reaching the finally block, so the folder is deleted
        // here as well.
        Console.CancelKeyPress += (_, _) => scratch.Delete(recursive: true);
        try
        {
            Console.WriteLine($"Building {revision} ...");
            string source = Path.Combine(scratch.FullName, "source");
            if (await Build(commit.Trim(), source) is { } faults)
            {
                Console.WriteLine($"The gallery of {revision} does not build:\n{faults}");
                return 1;
            }
            Console.WriteLine("Drawing its scenes and today's ...");
            // The path is taken relative to the current folder so that, joined to the exported
            // source, it leads to the older build. The running program must therefore lie where
            // "dotnet build" puts that one, below the same root.
            string program = Path.GetRelativePath(".", Environment.ProcessPath!);
            var before = new Drawings(
                Path.Combine(source, program),
                Path.Combine(scratch.FullName, "before")
            );
            var now = new Drawings(
                Path.GetFullPath(program),
                Path.Combine(scratch.FullName, "now")
            );
            await Task.WhenAll(before.Draw(names, options), now.Draw(names, options));
            Report(revision, before, now);
            return 0;
        }
        finally
        {
            scratch.Delete(recursive: true);
        }
    }

    /// <summary>
    /// Builds the gallery of a commit in this folder. Returns the compiler's errors, or null.
    /// </summary>
    static async Task<string?> Build(string commit, string source)
    {
        // The archive lies beside the source folder, not in it. It holds what is committed, so
        // uncommitted changes show up only in the pictures of the running program.
        string archive = source + ".tar",
            packageLock = Path.Combine(source, PackageLock);
        await Start(".", "git", ["archive", "-o", archive, commit]);
        Directory.CreateDirectory(source);
        await TarFile.ExtractToDirectoryAsync(archive, source, overwriteFiles: false);
        // The installed packages are shared only if both lock files have the same text, as
        // otherwise the older build could get the wrong versions.
        if (
            File.Exists(packageLock)
            && File.ReadAllText(packageLock) == File.ReadAllText(PackageLock)
        )
        {
            // The target is absolute because a relative one would be resolved from the folder of
            // the link. Deleting the temporary folder later removes the link, not the packages
            // behind it.
            Directory.CreateSymbolicLink(
                Path.Combine(source, Packages),
                Path.GetFullPath(Packages)
            );
            // The build fetches packages again that are older than this file.
            File.SetLastWriteTimeUtc(packageLock, DateTime.UnixEpoch);
        }
        var (exitCode, output) = await Start(
            source,
            "dotnet",
            ["build", "tests/gallery", "-v", "quiet", "--nologo", "-clp:ErrorsOnly;NoSummary"]
        );
        return exitCode == 0 ? null : output;
    }

    /// <summary>
    /// Old results go first, or pictures from an earlier comparison would stay among the new ones.
    /// Only files that both programs drew are compared; a scene that both know but one failed to
    /// draw appears under the failures, not as new or gone.
    /// </summary>
    static void Report(string revision, Drawings before, Drawings now)
    {
        if (Directory.Exists(Results))
            Directory.Delete(Results, recursive: true);
        Directory.CreateDirectory(Results);
        string[] both = [.. before.Files.Intersect(now.Files)];
        // Differ also writes the result, so the query is run once, into an array. The file names
        // are distinct, so no two threads write to the same file. Sorting comes last, since
        // parallel results arrive in any order.
        string[] changed =
        [
            .. both.AsParallel()
                .Where(file => Differ(before.PathOf(file), now.PathOf(file), $"{Results}/{file}"))
                .Order(),
        ];
        List("New", now.Scenes.Except(before.Scenes));
        List("Gone", before.Scenes.Except(now.Scenes));
        List($"Failed at {revision}", before.Failures.Order());
        List("Failed now", now.Failures.Order());
        List("Changed", changed.Select(file => $"{Results}/{file}"));
        Console.WriteLine($"{changed.Length} of {both.Length} scenes differ from {revision}.");
    }

    static void List(string heading, IEnumerable<string> lines)
    {
        if (lines.Any())
            Console.WriteLine(string.Join("\n  ", lines.Prepend(heading + ":")));
    }

    /// <summary>
    /// Whether two pictures differ. If so, the result shows both, and to their right where they do.
    /// </summary>
    static bool Differ(string fileBefore, string fileNow, string result)
    {
        using var before = SKBitmap.Decode(fileBefore);
        using var now = SKBitmap.Decode(fileNow);
        // The comparison is exact: one channel of one pixel that is off by one makes the pictures
        // differ.
        if (before.GetPixelSpan().SequenceEqual(now.GetPixelSpan()))
            return false;
        const int gap = 20,
            margin = 3;
        // Three panels of the new picture's width with gaps between them: for a width of 800 the
        // step is 820 and the whole is 3 * 820 - 20 = 2440 wide.
        int step = now.Width + gap;
        using var surface = SKSurface.Create(new SKImageInfo(3 * step - gap, now.Height));
        var canvas = surface.Canvas;
        Draw(before, 0);
        Draw(now, step);
        // The third panel is the new picture under black of 190/255, about three quarters, so that
        // the marks stand out. The clip keeps the black, and marks at the edge, inside the panel.
        canvas.Translate(2 * step, 0);
        canvas.ClipRect(SKRect.Create(now.Width, now.Height));
        Draw(now, 0);
        canvas.DrawColor(SKColors.Black.WithAlpha(190), SKBlendMode.SrcOver);
        // Red where any channel differs, and transparent elsewhere.
        float[] red = [0, 0, 0, 1, 0],
            none = [0, 0, 0, 0, 0],
            opaque = [255, 255, 255, 0, 0];
        // The rows give red, green, blue and alpha, each from the four channels and a constant.
        // Channels run from 0 to 1, so the smallest difference of 1/255, times 255, is already
        // fully opaque.
        using var filter = SKColorFilter.CreateColorMatrix([.. red, .. none, .. none, .. opaque]);
        using var marks = SKImageFilter.CreateColorFilter(filter);
        using var widened = SKImageFilter.CreateDilate(margin, margin, marks);
        using var layer = new SKPaint { ImageFilter = widened };
        using var difference = new SKPaint { BlendMode = SKBlendMode.Difference };
        // The layer starts out transparent and collects the absolute difference of the two
        // pictures. Only Restore applies the filters and puts the marks on the canvas, so it must
        // precede the snapshot. Widening by 3 turns a single pixel into a square of 7 by 7.
        canvas.SaveLayer(layer);
        Draw(before, 0);
        Draw(now, 0, difference);
        canvas.Restore();
        using var image = surface.Snapshot();
        using var png = image.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(result, png.ToArray());
        return true;

        void Draw(SKBitmap picture, int left, SKPaint? paint = null) =>
            canvas.DrawBitmap(picture, left, 0, SKSamplingOptions.Default, paint);
    }

    /// <summary>Runs a program in a folder to its end, and returns all that it prints.</summary>
    static async Task<(int ExitCode, string Output)> Start(
        string folder,
        string program,
        string[] words
    )
    {
        using var process = Process.Start(
            new ProcessStartInfo(program, words)
            {
                WorkingDirectory = folder,
                RedirectStandardOutput = true,
                RedirectStandardError = true,
            }
        )!;
        // Both streams are read at once. If one were read to its end first, a program that fills
        // the pipe of the other would wait forever.
        var errors = process.StandardError.ReadToEndAsync();
        string output = await process.StandardOutput.ReadToEndAsync() + await errors;
        await process.WaitForExitAsync();
        return (process.ExitCode, output);
    }

    /// <summary>What a gallery program draws into a folder.</summary>
    sealed class Drawings(string program, string folder)
    {
        public string[] Scenes { get; private set; } = [];

        /// <summary>The scenes that ended the program, each with its exception.</summary>
        public ConcurrentBag<string> Failures { get; } = [];

        /// <summary>
        /// Reads the folder anew at each use, and needs Draw to have created it.
        /// </summary>
        public IEnumerable<string> Files =>
            new DirectoryInfo(PathOf("")).EnumerateFiles().Select(it => it.Name);

        public string PathOf(string file) => Path.Combine(folder, "out", file);

        /// <summary>
        /// Called without arguments, the program lists its scenes on lines indented by two spaces.
        /// Names match in any case, and a name that this revision lacks is passed over.
        /// </summary>
        public async Task Draw(string[] names, string[] options)
        {
            Directory.CreateDirectory(PathOf(""));
            var (_, list) = await Start(folder, program, []);
            Scenes =
            [
                .. from line in list.Split('\n')
                where line.StartsWith("  ")
                let name = line.Trim()
                where names is [] || names.Contains(name, StringComparer.OrdinalIgnoreCase)
                select name,
            ];
            // The other half of the cores draws the other revision.
            int processes = Math.Max(1, Environment.ProcessorCount / 2);
            // Deals the scenes out in turn: with 3 processes, the first gets scenes 0, 3, 6 and so
            // on.
            await Task.WhenAll(
                from scene in Scenes.Index()
                group scene.Item by scene.Index % processes into part
                select DrawInTurn([.. part], options)
            );
        }

        /// <summary>
        /// A failing scene ends the program, so it is started again with the scenes after that one.
        /// The program must print one "out/" line for each scene drawn, in the order given: if A,
        /// B, C, D yield one such line, B failed, and C and D are next. Each round drops at least
        /// one scene, so the loop ends.
        /// </summary>
        async Task DrawInTurn(string[] scenes, string[] options)
        {
            while (scenes is not [])
            {
                var (exitCode, output) = await Start(folder, program, [.. scenes, .. options]);
                if (exitCode == 0)
                    return;
                string[] lines = output.Split('\n');
                int drawn = lines.Count(line => line.StartsWith("out/"));
                string fault = lines.FirstOrDefault(line => line.StartsWith("Unhandled")) ?? "";
                // If the program fails after its last scene, drawn is the number of scenes; the
                // entry then has no name and nothing is left to draw.
                Failures.Add($"{scenes.ElementAtOrDefault(drawn)}: {fault}");
                scenes = [.. scenes.Skip(drawn + 1)];
            }
        }
    }
}
