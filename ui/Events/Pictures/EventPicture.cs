namespace MorvellanUI;

/// <summary>The picture of an event. An unknown name shows an empty wood.</summary>
public sealed class EventPicture : Cutout
{
    static readonly Dictionary<string, EventScene> scenes = new[]
    {
        MeetingScenes.All,
        TradeScenes.All,
        FindScenes.All,
        StoreScenes.All,
    }
        .SelectMany(group => group)
        .ToDictionary(scene => scene.Name);

    public EventPicture()
    {
        Pivot = Vec2.Zero;
        Size = (936, 528);
    }

    public string Scene
    {
        get;
        set => Change(ref field, value);
    } = "";

    protected override object BitmapKey => Scene;

    protected override Painting Painting => Painting.InBackground;

    public static bool Exists(string name) => scenes.ContainsKey(name);

    protected override void Paint(SKCanvas canvas)
    {
        canvas.ClipRect(Bounds);
        Paint(canvas, Scene, Width);
    }

    internal static void Paint(SKCanvas canvas, string name, float width)
    {
        var scene = scenes.GetValueOrDefault(name) ?? new(name, EventSetting.Forest, _ => { });
        canvas.Scale(width / Scenery.Width);
        var painter = new SceneryPainter(canvas, scene.Setting.Colours, 0, EventStage.Bottom);
        // The name seeds the landscape, so that events in one setting do not share its trees.
        int seed = name.Sum(letter => letter);
        scene.Setting.Behind(painter, seed);
        scene.Cast(new(painter));
        scene.Setting.Before?.Invoke(painter, seed);
    }
}

/// <summary>A setting and what stands in it.</summary>
sealed record EventScene(string Name, EventSetting Setting, Action<EventStage> Cast);
