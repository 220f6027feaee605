/*
 * Couples other behaviour to Burst particle effects: animators that wait for a burst, textures
 * that drift over each particle's life, a texture swap, and methods that start star bursts. The
 * waiting component looks for its Burst above its node, the two texture components use the one on
 * their own node, and the star components have theirs assigned. Most of them do nothing when the
 * Burst is missing, but the waiting component then hides its children.
 */
namespace MorvellanCore;

/// <summary>
/// Pauses the animators on and below its node until the nearest Burst above has played for
/// startDelay seconds.
/// </summary>
public class ParticleSystemAnimation : Component
{
    public float startDelay,
        lifeTime = -1,
        speed = 1;

    Burst? particleSystem;
    Animator[] animators = [];
    bool isPlaying;

    protected override void OnStart()
    {
        particleSystem = Owner.FindAbove<Burst>();
        if (particleSystem == null)
        {
            HideChildren();
            return;
        }
        animators = [.. Owner.All<Animator>()];
        // Holds the animators still until OnUpdate sees that the delay has passed.
        SetSpeed(0);
    }

    protected override void OnUpdate()
    {
        if (!particleSystem.Exists() || !particleSystem.IsPlaying)
            return;
        // Negative during the delay. With a startDelay of 0.5 and a lifeTime of 2, the animators
        // start once the burst's time exceeds 0.5, and the children are hidden once it exceeds
        // 2.5.
        double played = particleSystem.Time - startDelay;
        if (!isPlaying && played > 0)
        {
            isPlaying = true;
            SetSpeed(speed);
        }
        // A lifeTime of zero or less, such as the default, keeps the children visible.
        if (isPlaying && lifeTime > 0 && played > lifeTime)
            HideChildren();
    }

    /// <summary>
    /// The parameter hides the field of the same name, which lets OnStart pass 0 without losing the
    /// configured speed.
    /// </summary>
    void SetSpeed(float speed)
    {
        foreach (var animator in animators)
            animator.Speed = speed;
    }

    /// <summary>
    /// Deactivates direct children only; the node itself stays active.
    /// </summary>
    void HideChildren()
    {
        foreach (var child in Owner.Children)
            child.Active = false;
    }
}

public enum EEffectRenderType
{
    AlphaBlend,
    Add,
}

/// <summary>
/// Scrolls and rotates a Burst's texture and mask over the lifetime of each particle.
/// </summary>
public class ParticleSystemTallowbry : Component
{
    public EEffectRenderType RenderType;
    public Vec2 mainUVTiling,
        maskUVTiling;
    public float mainUVRotSpeed = 1,
        mainUVSpeed = 1,
        maskUVRotSpeed = 1,
        maskUVSpeed = 1;

    /// <summary>Curves over a particle's lifetime, which runs from 0 to 1.</summary>
    public Func<float, float> mainUVRotMovement = NoMovement,
        mainUMovement = NoMovement,
        mainVMovement = NoMovement,
        maskUVRotMovement = NoMovement,
        maskUMovement = NoMovement,
        maskVMovement = NoMovement;

    /// <summary>
    /// Render type and tiling are taken over here, so later changes to them need another enable.
    /// The curves and speeds are read whenever the material calls the lambdas, so changes to those
    /// apply at once. A curve value of 0.25 at a speed of 2 gives a drift of 0.5.
    /// </summary>
    protected override void OnEnable()
    {
        if (Owner.Get<Burst>()?.Material is not { } material)
            return;
        material.IsLight = RenderType == EEffectRenderType.Add;
        material.TextureDrift = new(
            mainUVTiling,
            t => new Vec2(mainUMovement(t), mainVMovement(t)) * mainUVSpeed,
            t => mainUVRotMovement(t) * mainUVRotSpeed
        );
        material.MaskDrift = new(
            maskUVTiling,
            t => new Vec2(maskUMovement(t), maskVMovement(t)) * maskUVSpeed,
            t => maskUVRotMovement(t) * maskUVRotSpeed
        );
    }

    /// <summary>
    /// The default for every curve: it yields 0, so an unset curve causes no drift whatever its
    /// speed.
    /// </summary>
    static float NoMovement(float t) => 0;
}

/// <summary>
/// Gives the Burst on its node another texture without changing the shared material.
/// </summary>
public class TextureParticle : Component
{
    public Material material = new();
    public Texture? test;

    public Texture? Texture
    {
        set
        {
            // The value is remembered even if there is no Burst yet, and OnStart then applies it.
            test = value;
            if (Owner.Get<Burst>() is { } burst)
                burst.Material = material with { Texture = value };
        }
    }

    /// <summary>
    /// Goes through the setter, which builds the changed copy of the material.
    /// </summary>
    protected override void OnStart() => Texture = test;
}

public class GetStarParticleEvent : Component
{
    public Burst? Ps;

    public void PlayStar()
    {
        Ps?.Play();
        // The sound doesn't depend on Ps: it is requested even when no Burst is assigned.
        if (SoundPlayer.Instance is { } player)
            player.PlaySFX(player.audioBundle?.Load("Prologue/prologue_star"));
    }
}

public class GetStarParticleEevent : Component
{
    public Burst? Ps1,
        Ps2,
        Ps3;

    public void playStar1() => Ps1?.Play();

    public void playStar2() => Ps2?.Play();

    public void playStar3() => Ps3?.Play();
}
