namespace MorvellanUI;

partial class CharacterEnemyView
{
    const float BarWidth = 240,
        BossBarWidth = 480,
        TagHeight = 100,
        NoteY = -40,
        RoomBelow = 150,
        BuffsWidth = 340,
        BuffsHeight = 116;

    /// <summary>How much of a monster's width in its row the next one's shield can take.</summary>
    const float ShieldOverhang = 28;

    /// <summary>How far wings and leaves reach beyond a monster's width.</summary>
    const float Fringe = 24;

    readonly LightRays demonizedModeEffect = new()
    {
        Colour = EnemyIntention.Debuff,
        Active = false,
    };

    /// <summary>The monster and its effects, moved and scaled as its stage asks.</summary>
    readonly Node figure;
    readonly MonsterPuppet puppet;
    readonly Node body = new();

    readonly Node whole = new();
    readonly AimFrame aim = new() { Active = false };

    [Allows(LayoutFault.Overlap, "It lies on the frame around the monster")]
    readonly CardNote protection = new() { Active = false };

    [Allows(LayoutFault.Mismeasured, "The shield takes a part of the bar")]
    readonly Bar bar = new();
    readonly ShieldValue shield = new() { Size = (84, 84) };
    readonly BuffRow buffs = new(56)
    {
        At = (0, 66),
        Pivot = (.5f, 0),
        Space = (BuffsWidth, BuffsHeight),
    };
    readonly Row intentions = new()
    {
        Pivot = (.5f, 0),
        Fit = Fit.Both,
        Spacing = (8, 0),
    };
    readonly Label title = new()
    {
        At = (0, 70),
        Size = (320, 90),
        Face = Fonts.Title,
        TextSize = 34,
        MinSize = 28,
        Outline = 5,
        Align = (.5f, 0),
        Active = false,
    };

    /// <summary>
    /// The view's origin is at the monster's feet: bar and buffs are below, intentions above.
    /// </summary>
    protected override Node[] Nodes =>
        [whole, figure, bar, shield, buffs, intentions, protection, title];

    /// <summary>
    /// Sizes the health bar and the buffs for the width that the monster has in its row.
    /// </summary>
    public void FitStatus(float room)
    {
        bool isBoss = Enemy.Type == EEnemyType.Boss;
        float width = MathF.Min(isBoss ? BossBarWidth : BarWidth, room - shield.Width - 12);
        bar.Size = (width, isBoss ? 52 : 39);
        bar.At = (0, 58 - bar.Height / 2);
        shield.At = (-width / 2 - 24, bar.At.Y - 4);
        buffs.Space = (MathF.Min(BuffsWidth, room - 2 * ShieldOverhang), BuffsHeight);
        buffs.Show(Enemy);
    }

    /// <summary>Four lit corners around a monster that the lifted card would hit.</summary>
    sealed class AimFrame : Cutout
    {
        const float Arm = 58;

        protected override float Margin => 40;

        protected override object BitmapKey => true;

        protected override void Paint(SKCanvas canvas)
        {
            var left = Poly((0, 0), (Arm, 0), (Arm - 14, 14), (14, 14), (14, Arm - 14), (0, Arm));
            var top = left.Twin(Width / 2);
            var corners = top.Add(top.Turned(180, Width / 2, Height / 2));
            canvas.Glow(corners.Grown(10), Lamp, 10);
            canvas.Tint(corners.Grown(5), Ink);
            canvas.Tint(corners, LampHigh);
        }
    }
}
