/*
 * Sets up the nodes of the fusion popup at fixed coordinates, while the other half of the class
 * drives them. The two source stones stand 290 to either side of x = 540, where the result stone
 * and the rays are centred. The sheet below holds the name, the grade and the option rows.
 */
namespace MorvellanUI;

partial class PopupRuneFusionAcquired
{
    const float StoneY = 560;

    readonly LightRays rays = new()
    {
        At = (540, StoneY),
        Size = (1200, 1200),
        Alpha = 0,
    };
    readonly RuneStone target = new(220) { At = (250, StoneY), LetsTouchesThrough = true },
        material = new(220) { At = (830, StoneY), LetsTouchesThrough = true },
        result = new(340) { At = (540, StoneY), Active = false };
    readonly Label runeName = Labels.Title(Vec2.Zero, 900, 56, Colours.Text);
    readonly GradeTab RankBg = new() { Size = (300, 48) };
    readonly RuneOptionRows options = new() { Pivot = Vec2.Half };
    readonly NoticePage sheet = new()
    {
        Anchor = Vec2.Zero,
        Pivot = (.5f, 0),
        At = (540, 880),
        Size = (1032, 480),
    };
    /// <summary>
    /// Inactive, like the result stone, until ShowResult turns it on, so nothing can be taken while
    /// the stones are still moving.
    /// </summary>
    readonly PaperButton confirmButton = new()
    {
        Anchor = (.5f, 1),
        At = (0, 70),
        Size = (420, 104),
        Term = "Common/#Take",
        Paper = ButtonPaper.Lamp,
        Active = false,
    };
    readonly SkipButton skipButton = new();

    public PopupRuneFusionAcquired()
    {
        foreach (var node in (Node[])[runeName, RankBg, options])
            sheet.Body.Add(node);
        sheet.Add(confirmButton);
    }

    protected override AudioClip? Sound => null;

    /// <summary>
    /// Built on the first read and then kept, so later reads return the same node.
    /// </summary>
    protected override Node Page =>
        field ??= new Node
        {
            Alpha = 0,
            Children = [rays, sheet, target, material, result, skipButton],
        }.Filling();
}
