namespace MorvellanCore;

/// <summary>Plays the motions of a character by hand, to look at them.</summary>
public abstract class AnimationControls : Component
{
    protected Animator? anim { get; private set; }

    protected override void OnStart() => anim = Owner.Get<Animator>();

    protected void Listen(string damaged, string attack, string shield)
    {
        Trigger(damaged, Pointer.WentDown());
        Trigger(attack, Pointer.WentDown(PointerButton.Middle));
        Trigger("Buff", Pointer.WentDown(PointerButton.Secondary));
        Trigger(shield, Keys.WentDown(Key.Space));
        Trigger("Dying", Keys.WentDown(Key.Delete));
    }

    protected void Trigger(string name, bool isAsked)
    {
        if (isAsked)
            anim?.Trigger(name);
    }
}

public class AnimationPlayTest : AnimationControls
{
    protected override void OnUpdate()
    {
        Listen("Damaged", "Attack", "Shield");
        if (Keys.WentDown(Key.F1) || Keys.WentDown(Key.F2))
        {
            anim?.SetLayerWeight(1, 0);
            anim?.SetLayerWeight(2, 0);
        }
        if (Keys.WentDown(Key.F2))
            Raise(1, Ease.Linear);
        if (Keys.WentDown(Key.F3))
            Raise(2, Ease.QuadInOut);
    }

    void Raise(int layer, Ease ease) =>
        Tween.Run(3, weight => anim?.SetLayerWeight(layer, weight), ease).OwnedBy(this);
}

public class AniTest : AnimationControls
{
    protected override void OnUpdate()
    {
        Listen("Damage", "Atk", "Shild_on");
        Trigger("Shild_off", Keys.WentDown(Key.Escape));
    }
}

public class testPopup : Component
{
    /// <summary>refreshes the level-up panel of the lobby</summary>
    public Action? levelup;

    protected override void OnStart() => levelup?.Invoke();
}
