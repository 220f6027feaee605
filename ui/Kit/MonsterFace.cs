/*
 * Draws a MonsterPicture into a square node of the given side.
 */
namespace MorvellanUI;

/// <summary>A small still picture of a monster.</summary>
[Allows(LayoutFault.Lopsided, "Monsters look to one side")]
[Allows(LayoutFault.Hanging, "Some fly")]
sealed class MonsterFace : Cutout
{
    readonly MonsterPicture picture;

    public MonsterFace(MonsterPicture picture, float side) =>
        (this.picture, Size) = (picture, (side, side));

    /// <summary>
    /// The picture is drawn at 1.1 times the node's width, so it needs room beyond the edges: a
    /// side of 90 gives 30.
    /// </summary>
    protected override float Margin => Width / 3;

    protected override object BitmapKey => picture.Key;

    protected override Painting Painting => Painting.WhenThereIsTime;

    protected override void Paint(SKCanvas canvas) =>
        picture.Draw(canvas, Width / 2, Height, Width * 1.1f);
}
