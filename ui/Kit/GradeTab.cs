/*
 * Draws a tab in the colour of a grade, with a label on it. Setting Grade stores the number in
 * TabPaper, which asks ColourOf for its colour when it paints, and also picks the label's colour.
 */
namespace MorvellanUI;

/// <summary>Shows a grade from 0 to 4 as a coloured tab.</summary>
public class GradeTab : Node
{
    readonly TabPaper paper = new();

    public GradeTab() => Size = (212, 42);

    public static SKColor ColourOf(int grade) =>
        MorvellanGameUtil.GetGradeColor(Math.Clamp(grade, 0, 4));

    public int Grade
    {
        get => paper.Grade;
        set
        {
            // A grade of 7 is stored as 4, and -1 as 0. The next line can test the raw value,
            // because clamping turns no other number into 3.
            paper.Grade = Math.Clamp(value, 0, 4);
            Label.Colour = value == 3 ? Cream : Colours.Text;
            Unsettle();
        }
    }

    public Label Label { get; } =
        new()
        {
            Face = Fonts.Label,
            TextSize = 28,
            MinSize = 28,
            MaxLines = 1,
            Align = Vec2.Half,
        };

    protected override Node[] Nodes => [paper, Label];

    /// <summary>
    /// Runs the setter once, so that a tab whose Grade was never set also gets its label colour.
    /// </summary>
    protected override void OnStart() => Grade = Grade;

    protected override void Arrange()
    {
        paper.Fill();
        Label.Fill(12, 0, 12, 0);
    }

    sealed class TabPaper : Cutout
    {
        public int Grade
        {
            get;
            set => Change(ref field, value);
        }

        protected override float Margin => 12;

        protected override object BitmapKey => Grade;

        protected override void Paint(SKCanvas canvas)
        {
            var colour = ColourOf(Grade);
            canvas.Lay(
                Shapes.Box(Bounds, 10),
                Mix(colour, SKColors.White, .2f),
                colour,
                SKColors.White.Fade(.6f),
                2,
                3,
                5,
                .35f
            );
        }
    }
}
