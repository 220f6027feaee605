namespace MorvellanEngine;

/// <summary>Plays tweens in series and in parallel as one tween.</summary>
public sealed class Sequence() : Tween(0, static _ => { }, Ease.Linear)
{
    readonly List<(float Start, float End, Tween Tween)> parts = [];
    float now;
    int pass;

    /// <summary>Adds a tween that starts when all earlier ones have ended.</summary>
    public Sequence Append(Tween tween) => Insert(tween, Seconds);

    /// <summary>Adds a tween that starts together with the last one added.</summary>
    public Sequence Join(Tween tween) => Insert(tween, parts.Count > 0 ? parts[^1].Start : 0);

    /// <summary>Adds a pause before whatever is appended next.</summary>
    public Sequence Wait(float seconds)
    {
        Seconds += seconds;
        return this;
    }

    public Sequence Call(Action action) => Append(new Tween(0, static _ => { }).Then(action));

    protected override void Apply(int pass, float progress)
    {
        if (pass != this.pass)
        {
            Seek(Yoyo && this.pass % 2 == 1 ? 0 : Seconds);
            if (!Yoyo)
                Seek(0);
            this.pass = pass;
        }
        Seek(progress * Seconds);
    }

    Sequence Insert(Tween tween, float start)
    {
        if (tween.Loops == Endless)
            tween.Loops = 1;
        tween.ParentSequence = this;
        float end = start + (float)tween.Length;
        parts.Add((start, end, tween));
        Seconds = MathF.Max(Seconds, end);
        return this;
    }

    void Seek(float moment)
    {
        bool isRewinding = moment < now;
        for (int i = 0; i < parts.Count; i++)
        {
            var (start, end, tween) = parts[isRewinding ? parts.Count - 1 - i : i];
            if (isRewinding && start <= now && moment < end)
                tween.Rewind(Math.Max(0, moment - start));
            else if (!isRewinding && start <= moment)
                tween.Play(moment >= end ? tween.Length : moment - start);
        }
        now = moment;
    }
}
