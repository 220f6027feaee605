/*
 * Registers itself on creation as the current instance, destroying the owner of any earlier one.
 */
namespace MorvellanCore;

public class PushManager : Component
{
    public static PushManager? Instance => Only<PushManager>.Instance;

    protected override void OnCreate() => Only<PushManager>.KeepNewest(this);
}
