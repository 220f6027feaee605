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
        Flash = new Wash(this, SKBlendMode.Plus);
        Gloom = new Wash(this, SKBlendMode.Multiply);
        picture = MonsterPicture.Of(key);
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

    public float Overhang => picture.Overhang;

    /// <summary>Whether the monster is drawn as a boss in its second phase.</summary>
    public bool IsFurious { get; set; }

    /// <summary>A flash of light on the monster, as strong as its alpha.</summary>
    public Node Flash { get; }

    /// <summary>Darkens the monster as far as its alpha, as if its light went out.</summary>
    public Node Gloom { get; }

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

    protected override Node[] Nodes => [Flash, Gloom];

    protected override void Draw(Canvas canvas)
    {
        double breath = StopMotion.Hold(Clock.Now + offset) / BreathSeconds % 1;
        canvas.Draw(Pose(poses[(int)(breath * poses.Length)]));
    }

    /// <summary>Blends the monster with itself, which changes only its own light.</summary>
    sealed class Wash : Node
    {
        readonly MonsterPuppet puppet;
        readonly SKBlendMode blend;

        public Wash(MonsterPuppet puppet, SKBlendMode blend)
        {
            (this.puppet, this.blend, Alpha) = (puppet, blend, 0);
            Fill();
        }

        protected override void Draw(Canvas canvas)
        {
            canvas.Blend = blend;
            for (int i = 0; i < 2; i++)
                puppet.Draw(canvas);
            canvas.Blend = SKBlendMode.SrcOver;
        }
    }
}
