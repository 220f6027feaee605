namespace MorvellanUI;

/// <summary>
/// The badge of something that belongs to challenge climbs or to a level of the gateway.
/// </summary>
public sealed class AppearenceImage : Button
{
    readonly GatewayBadge gateway = new() { Anchor = Vec2.Half, Active = false };
    readonly TextTag challenge = new(Dusk) { Anchor = Vec2.Half, Active = false };
    int level;

    public AppearenceImage()
    {
        (Size, IsTouchable) = ((108, 72), false);
        Clicked += () => TooltipUnlockGatewayLevel.Show(level, this, GatewayKind);
    }

    /// <summary>Selects what <see cref="TooltipUnlockGatewayLevel"/> says of the level.</summary>
    public string GatewayKind { get; init; } = "Level";

    protected override Node[] Nodes => [gateway, challenge];

    /// <summary>
    /// A challenge's level is its difficulty, or negative for any. Gateway level 0 has no number.
    /// </summary>
    public void SetAppearence(EUnlockAppearence appearence, int level)
    {
        this.level = level;
        gateway.Active = IsTouchable = appearence == EUnlockAppearence.Gateway;
        gateway.Text = level > 0 ? $"{level}" : "";
        challenge.Active = appearence == EUnlockAppearence.Challenge;
        if (challenge.Active)
            challenge.Term =
                level < 0 ? "Library/#Challenge" : DifficultyManager.GetDifficultyTerm(level);
    }
}
