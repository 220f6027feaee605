namespace MorvellanEngine;

/// <summary>Plays the named motions of its object, one at a time, and blends its layers.</summary>
public class Animator : Component
{
    Tween? playing;

    /// <summary>what each trigger plays</summary>
    public Dictionary<string, Func<Tween>> Motions { get; init; } = [];

    /// <summary>how each layer shows its weight, from 0 to 1</summary>
    public Action<float>[] Layers { get; init; } = [];

    public float Speed
    {
        get;
        set
        {
            field = value;
            playing?.Speed = value;
        }
    } = 1;

    /// <summary>
    /// Brings the present motion to its end and begins another. Whoever waits for what it returns
    /// always goes on: a trigger without a motion is over at once, and all end with the object.
    /// </summary>
    public Tween Trigger(string name)
    {
        playing?.Kill(complete: true);
        playing = Motions.TryGetValue(name, out var motion) ? motion() : new(0, static _ => { });
        playing.Owner ??= this;
        playing.Speed = Speed;
        return playing;
    }

    public void SetLayerWeight(int layer, float weight)
    {
        if (layer >= 0 && layer < Layers.Length)
            Layers[layer](weight);
    }

    protected override void OnDisable() => playing?.Kill(complete: true);
}
