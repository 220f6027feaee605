using System.Reflection;
using Morvellan.Gallery;
using MorvellanEngine;
using SkiaSharp;

// Every public method of this program that gives a node is a scene, named after it.
var scenes = Assembly
    .GetExecutingAssembly()
    .GetTypes()
    .SelectMany(type => type.GetMethods(BindingFlags.Public | BindingFlags.Static))
    .Where(method => method.ReturnType == typeof(Node) && method.GetParameters().Length == 0)
    .ToDictionary(method => method.Name, StringComparer.OrdinalIgnoreCase);

var names = args.Where(arg => !arg.StartsWith('-')).ToArray();
var unknown = names.Where(name => name != "all" && !scenes.ContainsKey(name)).ToArray();
if (names.Length == 0 || unknown.Length > 0)
{
    if (unknown.Length > 0)
        Console.WriteLine($"There is no scene {string.Join(", ", unknown)}.");
    Console.WriteLine("./look NAME... [--half] draws scenes to out/NAME.png; \"all\" draws each of them:");
    foreach (var name in scenes.Keys.Order())
        Console.WriteLine($"  {name.ToLowerInvariant()}");
    return unknown.Length;
}

if (args.Contains("--time"))
{
    foreach (var name in names)
        Timing.Measure(() => (Node)scenes[name].Invoke(null, null)!);
    return 0;
}

int part = args.Contains("--half") ? 2 : 1;
Directory.CreateDirectory("out");
foreach (var name in names is ["all"] ? scenes.Keys.Order() : names.AsEnumerable())
{
    var game = new Headless(Screen.Width / part, Screen.Height / part);
    game.Open((Node)scenes[name].Invoke(null, null)!);
    game.Run(1);
    // twice, since what has come to rest is drawn at its best in the next frame
    game.Picture().Dispose();
    using var picture = game.Picture();
    using var png = picture.Encode(SKEncodedImageFormat.Png, 100);
    var file = $"out/{name.ToLowerInvariant()}.png";
    File.WriteAllBytes(file, png.ToArray());
    Console.WriteLine(file);
}
return 0;
