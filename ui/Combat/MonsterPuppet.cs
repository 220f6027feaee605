namespace MorvellanUI;

/// <summary>
/// A monster's picture with a breathing animation made of a few cached poses. The pivot is at its
/// feet.
/// </summary>
public sealed class MonsterPuppet : Node
{
    const float BreathSeconds = 2.4f;

    static readonly int[] poses = [0, 1, 0, -1];

    readonly MonsterPicture picture;
    readonly SKRect area;
    readonly float offset;

    public MonsterPuppet(string key)
    {
        picture = MonsterPicture.All[key];
        Size = (picture.Size, picture.Size);
        Pivot = (.5f, 1);
        float reach = picture.Size * .75f;
        area = new(
            picture.Size / 2 - reach,
            -picture.Size * .4f,
            picture.Size / 2 + reach,
            picture.Size * 1.35f
        );
        // The offset keeps different monsters from breathing in step.
        offset = key.Sum(letter => letter) % 24 / 10f;
    }

    /// <summary>Whether the monster is drawn as a boss in its second phase.</summary>
    public bool IsFurious { get; set; }

    /// <summary>
    /// Renders one pose per enumeration step, so that the caller can spread the work over frames.
    /// </summary>
    public IEnumerable<Bitmap> Prepare() => poses.Distinct().Select(Pose);

    Bitmap Pose(int pose) =>
        Bitmaps.Get(
            (picture.Key, pose, IsFurious),
            area,
            canvas =>
            {
                canvas.Translate(0, picture.Size);
                canvas.Scale(1, 1 + pose * .012f);
                picture.Draw(
                    canvas,
                    picture.Size / 2,
                    0,
                    picture.Size,
                    lean: pose * .8f,
                    fury: IsFurious
                );
            }
        );

    protected override void Draw(Canvas canvas)
    {
        double breath = StopMotion.Hold(Clock.Now + offset) / BreathSeconds % 1;
        canvas.Draw(Pose(poses[(int)(breath * poses.Length)]));
    }
}
