namespace MorvellanEngine;

/// <summary>What the gallery tests report about the places and sizes of nodes.</summary>
public enum LayoutFault
{
    /// <summary>A button, text, picture or paper reaches out of the window.</summary>
    Outside,

    /// <summary>Something lies over the middle of a button and takes its clicks.</summary>
    Covered,

    /// <summary>Two buttons, texts or pictures overlap, or something hides one of them.</summary>
    Overlap,

    /// <summary>A text or button crosses the edge of the paper that it lies on.</summary>
    OverEdge,

    /// <summary>What a button shows is not where it can be clicked.</summary>
    Misplaced,

    /// <summary>A text is too small to read after all scaling, or a control too small to hit.</summary>
    TooSmall,

    /// <summary>An active node has no size, or stays transparent.</summary>
    Invisible,

    /// <summary>A field holds a node that was never added to a parent.</summary>
    Detached,

    /// <summary>Part of a list lies where it cannot be scrolled to.</summary>
    OutOfReach,

    /// <summary>A button shows neither a text nor a picture, or a title or an explanation no text.</summary>
    Empty,

    /// <summary>A button says the same as another one beside it.</summary>
    Twin,

    /// <summary>A picture stands beside the name of another thing of its kind.</summary>
    Misnamed,

    /// <summary>
    /// The button that only leaves a page is its brightest one, or nothing tells which comes next.
    /// </summary>
    Tempting,

    /// <summary>The last row of a grid of slots lacks one.</summary>
    Gap,

    /// <summary>What can be used is fainter than something alike that cannot.</summary>
    Faint,

    /// <summary>A node handles clicks or long presses, but the pointer cannot hit it.</summary>
    Untouchable,

    /// <summary>Cells of a row, grid or list touch, or reach over its sides.</summary>
    Crowded,

    /// <summary>A node is painted mostly beside its own bounds.</summary>
    Astray,

    /// <summary>A button names a price, but the player's balance is not in sight.</summary>
    NoBalance,

    /// <summary>
    /// Part of a cost is drawn as lacking where nothing can be paid, or none is although something
    /// lacks.
    /// </summary>
    Unpaid,

    /// <summary>
    /// A bar is filled to another part than the numbers beside it say, or a period ends before it begins.
    /// </summary>
    Mismeasured,

    /// <summary>A sign or a sound of waiting goes on although nothing is waited for.</summary>
    Endless,

    /// <summary>A padlock lies on what can be used, and none on something alike that cannot.</summary>
    FalseLock,

    /// <summary>An icon is painted in the colour of what lies behind it.</summary>
    LostIcon,

    /// <summary>A text has nearly the colour of its ground.</summary>
    Pale,

    /// <summary>
    /// The amount of a grey thing is in full colour, or of a coloured thing dim. What is open is dimmer
    /// than what is shut, or a finished count has the colour of an open one.
    /// </summary>
    Miscoloured,

    /// <summary>Others hide a frame or another drawing, or it has the colour of its ground.</summary>
    Buried,

    /// <summary>
    /// Two alike neighbours, two lines of one entry, or a mark and the text beside it, stand nearly,
    /// but not quite, in line.
    /// </summary>
    Askew,

    /// <summary>
    /// Three parts of a row stand at nearly, but not quite, equal distances, or a paper is far fuller at
    /// one end than at the other.
    /// </summary>
    Uneven,

    /// <summary>A node has no tooltip although its neighbours of the same kind have one.</summary>
    Unexplained,

    /// <summary>A picture or another node is far smaller in one direction than in the other.</summary>
    Squeezed,

    /// <summary>A thing looks lost in the middle of its tile or frame.</summary>
    Dwarfed,

    /// <summary>A text or a large part of a button lies beside it.</summary>
    Loose,

    /// <summary>A mark, such as the red dot of news, is not on the corner that is its place.</summary>
    OffCorner,

    /// <summary>What a node paints stands too far to one side of its bounds.</summary>
    Lopsided,

    /// <summary>What a node paints stands too high or too low in its bounds.</summary>
    Hanging,

    /// <summary>
    /// A text alone on its paper, a picture alone on its button, or a list or another part of a page
    /// that has nothing beside it, does not stand in its middle.
    /// </summary>
    OffCentre,

    /// <summary>A text or a drawing is upside down or mirrored.</summary>
    Overturned,

    /// <summary>
    /// A text is as large as a title without being one, or a long one has the letters of a title.
    /// </summary>
    Misset,

    /// <summary>
    /// A price is red although the player can pay it, or is not although the player cannot.
    /// </summary>
    Mispriced,

    /// <summary>A thing that a resting mouse explains elsewhere opens no tooltip.</summary>
    NoTip,

    /// <summary>Two things that look different open the same tooltip.</summary>
    SameTip,

    /// <summary>A thing opens the tooltip of another thing of its kind.</summary>
    WrongTip,
}

/// <summary>
/// Declares that a node and its descendants look on purpose like a fault that the gallery tests
/// report. Put it on the node's class, or on the field or property that holds it.
/// </summary>
[AttributeUsage(
    AttributeTargets.Class | AttributeTargets.Field | AttributeTargets.Property,
    AllowMultiple = true
)]
public sealed class AllowsAttribute(LayoutFault fault, string reason) : Attribute
{
    public LayoutFault Fault => fault;
    public string Reason => reason;
}

/// <summary>
/// Marks a node that keeps the player from everything below it while it is active, such as the
/// backdrop of a popup.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class CoversScreenAttribute : Attribute;

/// <summary>Marks a cutout that texts and buttons lie on, without crossing its edge.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class PaperAttribute : Attribute;
