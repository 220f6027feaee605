using System.Diagnostics;
using System.Reflection;

// Every public method here that gives a node is a scene, named after it, and so is one that opens and plays a game.
var scenes = Assembly
    .GetExecutingAssembly()
    .GetTypes()
    .SelectMany(type => type.GetMethods(BindingFlags.Public | BindingFlags.Static))
    .Where(method =>
        method.GetParameters() is []
            ? method.ReturnType == typeof(Node)
            : method.GetParameters() is [var only] && only.ParameterType == typeof(Headless)
    )
    .ToDictionary(method => method.Name, StringComparer.OrdinalIgnoreCase);

var names = args.Where(arg => !arg.StartsWith('-')).ToArray();
var unknown = names.Where(name => name != "all" && !scenes.ContainsKey(name)).ToArray();
if (names.Length == 0 || unknown.Length > 0)
{
    if (unknown.Length > 0)
        Console.WriteLine($"There is no scene {string.Join(", ", unknown)}.");
    Console.WriteLine(
        "./look NAME... [--half] [--wide] [--korean] draws scenes to out/NAME.png; \"all\" draws each of them:"
    );
    foreach (var name in scenes.Keys.Order())
        Console.WriteLine($"  {name.ToLowerInvariant()}");
    return unknown.Length;
}

bool wide = args.Contains("--wide"),
    korean = args.Contains("--korean");
int part = args.Contains("--half") ? 2 : 1;
Directory.CreateDirectory("out");
foreach (var name in names is ["all"] ? scenes.Keys.Order() : names.AsEnumerable())
{
    var game = new Headless(wide ? 1600 : Screen.Width / part, wide ? 900 : Screen.Height / part);
    Terms.Language = korean ? "ko" : Terms.English;
    if (scenes[name].GetParameters() is [])
    {
        game.Open((Node)scenes[name].Invoke(null, null)!);
        game.Run(1);
    }
    else
        scenes[name].Invoke(null, [game]);
    using var surface = SKSurface.Create(new SKImageInfo(Screen.PixelWidth, Screen.PixelHeight));
    double first = Draw();
    // what has come to rest is drawn at its best in the next frame
    Draw();
    long allocated = GC.GetAllocatedBytesForCurrentThread();
    double later = Enumerable.Range(0, 20).Average(_ => Draw());
    allocated = (GC.GetAllocatedBytesForCurrentThread() - allocated) / 20;
    using var picture = surface.Snapshot();
    using var png = picture.Encode(SKEncodedImageFormat.Png, 100);
    var file =
        $"out/{name.ToLowerInvariant()}{(wide ? "-wide" : "")}{(korean ? "-korean" : "")}.png";
    File.WriteAllBytes(file, png.ToArray());
    Console.WriteLine(
        $"{file}: first frame {first:0} ms, later ones {later:0.0} ms and {allocated} bytes, {Bitmaps.Bytes >> 20} MB of bitmaps"
    );

    double Draw()
    {
        game.Step();
        long start = Stopwatch.GetTimestamp();
        Loop.Draw(surface.Canvas);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
return 0;
