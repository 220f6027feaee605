namespace MorvellanUI;

public enum ECameraEffect
{
    /// <summary>Jolts the given nodes.</summary>
    Punch,

    /// <summary>Flashes a red overlay.</summary>
    RedOut,
}

/// <summary>
/// Plays effects by id and holds the game speed. The duration properties are already scaled to the
/// speed that the player has set.
/// </summary>
public sealed partial class EffectManager : Node
{
    public EffectManager()
    {
        Fill();
        LetsTouchesThrough = true;
    }

    public static EffectManager? Instance => Only<EffectManager>.Instance;

    protected override void OnCreate() => Only<EffectManager>.KeepFirst(this);

    /// <summary>
    /// The speed that the player has set, at least 1. The other speeds keep their initial values
    /// until it is set for the first time.
    /// </summary>
    public static float gameSpeed
    {
        get;
        set
        {
            field = MathF.Max(value, 1);
            float extra = field - 1;
            gameSpeedQuad = extra * extra + 1;
            gameSpeedCubic = extra * extra * extra + 1;
            UIEffectSpeed = particleSpeed = extra / 2 + 1;
            overallSpeed = field;
        }
    } = 1;

    public static float gameSpeedQuad { get; private set; } = 2;
    public static float gameSpeedCubic { get; private set; } = 4;
    public static float UIEffectSpeed { get; private set; } = 1;
    public static float particleSpeed { get; private set; } = 1;
    public static float overallSpeed { get; private set; } = 1;

    public static int mapTransitionDelayMS_A { get; set; } = 500;
    public static int mapTransitionDelayMS_B { get; set; } = 500;

    /// <summary>The time for which the banner of a visit, a fight or a turn stands, in seconds.</summary>
    public static float BannerSeconds =>
        (int)(mapTransitionDelayMS_A + mapTransitionDelayMS_B / gameSpeed) / 1000f;

    public const Ease characterMoveEase = Ease.CubicInOut,
        characterCenterEase = Ease.CubicInOut,
        initialZoomInEase = Ease.CubicInOut;

    public static float elementMoveDuration
    {
        get => field / gameSpeedQuad;
        set;
    } = .3f;
    public static float elementMoveIntervalDuration
    {
        get => field / gameSpeedQuad;
        set;
    } = .3f;
    public static float elementDrawDelay
    {
        get => field / gameSpeedQuad;
        set;
    } = .3f;
    public static float postEnemyDieDelay
    {
        get => field / UIEffectSpeed;
        set;
    } = 1;
    public static float characterMoveDuration
    {
        get => field / UIEffectSpeed;
        set;
    } = 1;
    public static float characterCenterDuration
    {
        get => field / UIEffectSpeed;
        set;
    } = .5f;
    public static float eliteSequenceIntervalDelay
    {
        get => field / UIEffectSpeed;
        set;
    } = .1f;
    public static float initialZoomPause
    {
        get => field / UIEffectSpeed;
        set;
    } = 2.5f;
    public static float initialZoomDuration
    {
        get => field / UIEffectSpeed;
        set;
    } = 1.8f;
    public static float fogMoveDuration
    {
        get => field / UIEffectSpeed;
        set;
    } = .5f;
    public static float mapTitleTweenDuration
    {
        get => field / UIEffectSpeed;
        set;
    } = 1;
    public static float tileUnveiledDuration
    {
        get => field / UIEffectSpeed;
        set;
    } = 1;

    /// <summary>
    /// Renders the bitmaps of all effects ahead of time, one per frame, so that fights do not
    /// stutter.
    /// </summary>
    public static async Task Prepare()
    {
        foreach (var sequence in effectSequences.Values)
        foreach (
            var phase in (SEffect[])
                [sequence.start, sequence.loop, sequence.end, sequence.explosion]
        )
        foreach (var _ in phase.particleSystem?.Prepare() ?? [])
            await Frames.Next();
    }

    /// <summary>
    /// Completes when the last target has been hit, or at once if the name is unknown.
    /// </summary>
    public Task PlayEffectSequence(
        string sequenceName,
        Node from,
        IReadOnlyList<Node> to,
        SEffectExtra extra,
        CancellationToken stop
    ) =>
        effectSequences.TryGetValue(sequenceName, out var sequence)
            ? Play(sequence, from, to, extra, stop)
            : Task.CompletedTask;

    async Task Play(
        EffectSequence sequence,
        Node from,
        IReadOnlyList<Node> to,
        SEffectExtra extra,
        CancellationToken stop
    )
    {
        float speed = sequence.overallSpeed * overallSpeed;
        await Task.WhenAll(
            PlayEffect(sequence.start, from, [from], speed, extra, stop),
            PlayEffect(sequence.loop, from, to, speed, extra, stop)
        );
        await Task.WhenAll([
            PlayEffect(sequence.end, from, [from], speed, extra, stop),
            .. to.Select(target =>
                PlayEffect(sequence.explosion, target, [target], speed, extra, stop)
            ),
        ]);
    }

    /// <summary>Plays one phase of a sequence.</summary>
    async Task PlayEffect(
        SEffect info,
        Node from,
        IReadOnlyList<Node> to,
        float speed,
        SEffectExtra extra,
        CancellationToken stop
    )
    {
        if (info.delayTime > 0)
            await Frames.Seconds(info.delayTime / speed, stop);
        if (info.particleSystem is { } spray)
            foreach (var target in to)
                Spawn(info, spray, from, target, extra);
        if (info.sound is { } sound)
            PlaySound(sound, info.soundDelayTime / speed);
        float wait = MathF.Max(info.minimumWaitTime, info.waitTime / gameSpeedCubic);
        if (wait > 0)
            await Frames.Seconds(wait, stop);
    }

    void Spawn(SEffect info, Spray spray, Node from, Node target, SEffectExtra extra)
    {
        float size = MathF.Max(extra.scale, 1),
            scale = info.scale * (info.useDynamicScale ? size : 1);
        var (start, end) = (CentreOf(from), CentreOf(target));
        var burst = new Burst(spray, heading: Direction(end - start))
        {
            At = start,
            Scale = (scale, scale),
            IsFleeting = true,
            SimulationSpeed = info.speed * particleSpeed / size,
        };
        if (extra.buff != EBuff.NONE && spray is { Film: null, Material.Texture: null })
            burst.Material = spray.Material with { Texture = Textures.Get($"Buff/{extra.buff}") };
        Add(burst);
        // Only projectiles loop. They last until they arrive.
        if (spray.Loops)
            burst.MoveTo(end, info.waitTime).Then(burst.Stop);
    }

    /// <summary>The angle of a vector, in degrees clockwise from straight up.</summary>
    static float Direction(Vec2 vector) =>
        vector == Vec2.Zero ? 0 : MathF.Atan2(vector.X, -vector.Y) * 180 / MathF.PI;

    readonly Tween[][] tweens =
    [
        [],
        [],
    ];

    /// <summary>
    /// Plays a camera effect, first completing any running effect of the same type.
    /// </summary>
    public void CameraEffect(ECameraEffect type, params Node[] gameObjects)
    {
        foreach (var last in tweens[(int)type])
            last.Complete();
        Func<Node, Tween> effect = type == ECameraEffect.Punch ? Punch : RedOut;
        tweens[(int)type] = [.. gameObjects.Select(effect)];
    }

    static Tween Punch(Node node) => node.Jolt((0, -30), .3f);

    /// <summary>Fades the overlay out, then resets it for the next use.</summary>
    static Tween RedOut(Node overlay)
    {
        overlay.Active = true;
        return overlay.FadeTo(0, .3f).Then(() => (overlay.Active, overlay.Alpha) = (false, .5f));
    }

    Vec2 CentreOf(Node node) => node.PointIn(this, node.Extent / 2);

    /// <summary>The frame in which each sound was last played.</summary>
    readonly Dictionary<AudioClip, long> lastPlayed = [];

    /// <summary>
    /// Plays a sound of the fight. What hits several targets in the same frame sounds once, and not
    /// several times as loud.
    /// </summary>
    public void PlaySound(AudioClip sound, float delay = 0)
    {
        if (delay > 0)
        {
            Tween.Run(delay, static _ => { }).Then(() => PlaySound(sound));
            return;
        }
        if (lastPlayed.GetValueOrDefault(sound, -1) == Clock.Frame)
            return;
        lastPlayed[sound] = Clock.Frame;
        SoundPlayer.Instance?.PlaySFX(sound);
    }
}
