using MorvellanEngine;

namespace MorvellanCore;

/// Plays the motions of a character by hand, to look at them.
public abstract class AnimationControls : Component
{
    protected Animator? anim { get; private set; }

    protected override void OnStart() => anim = Owner.Get<Animator>();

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
        Trigger("Damaged", Pointer.WentDown());
        Trigger("Attack", Pointer.WentDown(PointerButton.Middle));
        Trigger("Buff", Pointer.WentDown(PointerButton.Secondary));
        Trigger("Shield", Keys.WentDown(Key.Space));
        Trigger("Dying", Keys.WentDown(Key.Delete));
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
        Trigger("Damage", Pointer.WentDown());
        Trigger("Atk", Pointer.WentDown(PointerButton.Middle));
        Trigger("Buff", Pointer.WentDown(PointerButton.Secondary));
        Trigger("Shild_on", Keys.WentDown(Key.Space));
        Trigger("Shild_off", Keys.WentDown(Key.Escape));
        Trigger("Dying", Keys.WentDown(Key.Delete));
    }
}

public class testPopup : Component
{
    /// refreshes the level-up panel of the lobby
    public Action? levelup;

    protected override void OnStart() => levelup?.Invoke();
}
