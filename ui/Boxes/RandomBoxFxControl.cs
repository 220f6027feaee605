namespace MorvellanUI;

/// <summary>
/// A box that drops in, rattles ever harder and bursts open. Its origin is the middle of its rim.
/// </summary>
public sealed class RandomBoxFxControl : Node
{
    const int Knocks = 3;

    readonly Node box = new() { At = (0, -900) },
        lid;

    [Allows(LayoutFault.Invisible, "The box shines only while it opens")]
    readonly Node light = BoxLook.CreateLight();
    readonly LightRays rays = new()
    {
        At = (0, 40),
        Size = (900, 900),
        Alpha = .5f,
    };
    readonly Burst gathering = new(BoxSprays.Gathering) { At = (0, 40), Active = false };
    Tween? motion;
    string[] contents = [];

    /// <summary>The box is named by its goods id.</summary>
    public RandomBoxFxControl(string boxId)
    {
        var look = BoxLook.Of(boxId);
        box.Add(look.CreateBody());
        lid = box.Add(look.CreateLid());
    }

    public bool IsOpen { get; private set; }

    protected override Node[] Nodes => [rays, light, gathering, box];

    /// <summary>Chooses what flies out of the box, by the names of its rewards.</summary>
    public void SetParticleEffects(string[] resources) =>
        contents = [
            .. MorvellanCoreUtil.Shuffle(resources.Select(BoxSprays.PictureOf).Distinct().ToList()),
        ];

    /// <summary>Drops the box in. It then gathers light for as long as the server takes.</summary>
    public void SetWaiting()
    {
        new Sequence()
            .Append(box.MoveTo(Vec2.Zero, .35f, Ease.QuadIn))
            .Call(() => Play(Sounds.Hit))
            .Call(() => gathering.Active = !IsOpen)
            .Append(box.Punch((.16f, -.2f), .4f, 3))
            .OwnedBy(this);
    }

    /// <summary>
    /// Each knock lets out the colour of a higher grade, until that of the best prize is reached.
    /// </summary>
    public void SetOpened(int bestGrade)
    {
        var opening = new Sequence().Wait(.9f);
        for (int knock = 1; knock <= Knocks; knock++)
        {
            int strength = knock;
            opening.Call(() => Knock(strength, Math.Min(strength + 1, bestGrade))).Wait(.6f);
        }
        motion = opening
            .Append(box.ScaleTo((1.14f, .82f), .5f, Ease.QuadIn))
            .Join(lid.Shake(9, .5f, 24))
            .Call(() => OpenBoxEff(bestGrade))
            .OwnedBy(this);
    }

    /// <summary>Bursts the box open now, unless it is open already.</summary>
    public void Skip(int bestGrade)
    {
        motion?.Kill();
        if (!IsOpen)
            OpenBoxEff(bestGrade);
    }

    /// <summary>The paper of the lowest grade is too dull for sparks.</summary>
    static SKColor ColourOf(int grade) => grade > 0 ? RewardWrapping.OfGrade(grade).Paper : Cream;

    static void Play(AudioClip sound) => SoundPlayer.Instance?.PlaySFX(sound);

    void Knock(int strength, int grade)
    {
        Play(Sounds.Knocks[strength - 1]);
        var colour = ColourOf(grade);
        Add(new Burst(BoxSprays.Knock(colour, strength)) { IsFleeting = true }, box.SiblingIndex);
        lid.Jolt((0, -22 * strength), .34f, 1);
        box.Jolt((0, -14 * strength), .28f, 1);
        float tilt = strength % 2 == 0 ? -3 * strength : 3 * strength;
        Tween
            .Run(.45f, t => box.Turn = tilt * MathF.Sin(3 * MathF.PI * t) * (1 - t), Ease.Linear)
            .OwnedBy(box);
        light.Alpha = .3f * strength;
        light.FadeTo(0, .45f);
    }

    void OpenBoxEff(int bestGrade)
    {
        IsOpen = true;
        gathering.Stop();
        Play(Sounds.Boom);
        var colour = ColourOf(bestGrade);
        Add(new Burst(BoxSprays.Pop(colour, contents)) { IsFleeting = true }, box.SiblingIndex);
        box.Scale = (.86f, 1.2f);
        box.ScaleTo(1, .4f, Ease.BackOut);
        light.FadeTo(1, .5f);
        rays.FadeTo(1, .3f);
        Tween.Run(1.1f, FlyLid, Ease.Linear).OwnedBy(lid);
    }

    /// <summary>The lid is thrown up, turns over, and comes to lean against the box.</summary>
    void FlyLid(float t)
    {
        lid.At = (270 * t, 100 * t - 2200 * t * (1 - t));
        (lid.Turn, lid.Scale) = (418 * Ease.SineOut.At(t), Vec2.One * (1 - .2f * t));
    }
}
