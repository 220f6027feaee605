/*
 * Turns mouse and key presses into animation triggers and layer fades for trying out a character.
 * The subclasses call TriggerFromInput on each update with the trigger names that their animator
 * uses, then handle their own extra keys. A separate small component invokes a callback once when
 * it starts.
 */
namespace MorvellanCore;

/// <summary>
/// A debugging aid that triggers a character's animations from the mouse and keyboard.
/// </summary>
public abstract class AnimationControls : Component
{
    /// <summary>
    /// Null until OnStart has run, and afterwards too if the node has no Animator; the input then
    /// has no effect.
    /// </summary>
    protected Animator? anim { get; private set; }

    protected override void OnStart() => anim = Owner.Get<Animator>();

    protected void TriggerFromInput(string damaged, string attack, string shield)
    {
        Trigger(damaged, Pointer.WentDown());
        Trigger(attack, Pointer.WentDown(PointerButton.Middle));
        Trigger("Buff", Pointer.WentDown(PointerButton.Secondary));
        Trigger(shield, Keys.WentDown(Key.Space));
        Trigger("Dying", Keys.WentDown(Key.Delete));
    }

    protected void Trigger(string name, bool isPressed)
    {
        if (isPressed)
            anim?.Trigger(name);
    }
}

public class AnimationPlayTest : AnimationControls
{
    protected override void OnUpdate()
    {
        TriggerFromInput("Damaged", "Attack", "Shield");
        // F2 clears both layers before fading in layer 1, whereas F3 fades in layer 2 and leaves
        // layer 1 as it is.
        if (Keys.WentDown(Key.F1) || Keys.WentDown(Key.F2))
        {
            anim?.SetLayerWeight(1, 0);
            anim?.SetLayerWeight(2, 0);
        }
        if (Keys.WentDown(Key.F2))
            FadeInLayer(1, Ease.Linear);
        if (Keys.WentDown(Key.F3))
            FadeInLayer(2, Ease.QuadInOut);
    }

    void FadeInLayer(int layer, Ease ease) =>
        Tween.Run(3, weight => anim?.SetLayerWeight(layer, weight), ease).OwnedBy(this);
}

public class AniTest : AnimationControls
{
    protected override void OnUpdate()
    {
        TriggerFromInput("Damage", "Atk", "Shild_on");
        Trigger("Shild_off", Keys.WentDown(Key.Escape));
    }
}

public class testPopup : Component
{
    /// <summary>Refreshes the lobby's level-up panel.</summary>
    public Action? levelup;

    protected override void OnStart() => levelup?.Invoke();
}
