namespace MorvellanEngine;

/// <summary>
/// Plays a node's named animations, one at a time, and sets the weights of its layers.
/// </summary>
public class Animator : Component
{
    Tween? playing;

    /// <summary>The animation that each trigger starts.</summary>
    public Dictionary<string, Func<Tween>> Motions { get; init; } = [];

    /// <summary>For each layer, the action that applies its weight, from 0 to 1.</summary>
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
    /// Completes the current animation and starts another. The returned tween always ends: at once
    /// for an unknown trigger, and at the latest when the animator is disabled.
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
