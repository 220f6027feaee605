namespace MorvellanUI;

/// <summary>
/// A monster that stands on its pivot and breathes. It is drawn in a few poses, which are kept.
/// </summary>
public sealed class MonsterPuppet : Node
{
    const float Breath = 2.4f;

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
        // each breathes in its own time
        offset = key.Sum(letter => letter) % 24 / 10f;
    }

    /// <summary>a boss in its second phase</summary>
    public bool IsFurious { get; set; }

    /// <summary>
    /// Draws a pose with each step, so that none has to be drawn in the middle of a fight.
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
        double breath = StopMotion.Hold(Clock.Now + offset) / Breath % 1;
        canvas.Draw(Pose(poses[(int)(breath * poses.Length)]));
    }
}
