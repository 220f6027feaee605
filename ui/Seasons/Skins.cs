namespace MorvellanUI;

/// <summary>
/// Decorations for the <see cref="SkinSlot"/>s between two dates. The times have the form
/// "yyyy-MM-dd HH:mm:ss KST", but are compared with the device's clock as they stand.
/// </summary>
public sealed record MorvellanSkin(
    string skinId,
    string beginTimeKST,
    string endTimeKST,
    IReadOnlyDictionary<string, Template> templates,
    bool force = true
)
{
    public bool IsApplicable() =>
        MorvellanCoreUtil.KSTStringToDateTime(beginTimeKST) <= WallClock.Now
        && WallClock.Now <= MorvellanCoreUtil.KSTStringToDateTime(endTimeKST);
}

/// <summary>
/// Holds the game's skins. Of those that are forced and applicable, the first is worn.
/// </summary>
public sealed class SkinManager(params MorvellanSkin[] Skins) : Component
{
    public static SkinManager? I => Only<SkinManager>.Instance;

    public MorvellanSkin? Current => Array.Find(Skins, skin => skin.force && skin.IsApplicable());

    protected override void OnCreate() => Only<SkinManager>.KeepNewest(this);
}

/// <summary>A place whose content the current skin replaces each time the place is shown.</summary>
public sealed class SkinSlot(string key) : Node
{
    public string skinId { get; private set; } = "default";

    protected override void OnEnable()
    {
        if (SkinManager.I?.Current is not { } skin || skin.skinId == skinId)
            return;
        skinId = skin.skinId;
        Clear();
        if (skin.templates.TryGetValue(key, out var template))
            Add(template());
    }
}
