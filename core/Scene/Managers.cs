/*
 * Registers the push and measurement components with Only as they are created, so that other code
 * reaches them through their static Instance properties.
 */
using MorvellanEngine;

namespace MorvellanCore;

public class PushManager : Component
{
    public static PushManager? Instance => Only<PushManager>.Instance;

    protected override void OnCreate() => Only<PushManager>.KeepNewest(this);
}

public partial class MeasurementManager : Component
{
    public static MeasurementManager? Instance => Only<MeasurementManager>.Instance;

    protected override void OnCreate() => Only<MeasurementManager>.KeepNewest(this);
}
