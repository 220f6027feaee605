/*
 * Lays out the popup of the climbing pass: the purchase button with a text panel beside it, the
 * timer, and below them the list of rewards. Field initializers create most nodes, and the
 * constructor places them and adds them to the page. Each row is a ClimbingPassItem that receives
 * the full reward array.
 */
namespace MorvellanUI;

partial class PopupClimbingPass
{
    /// <summary>
    /// Sets both the position and the height of the list, so moving it keeps the lower edge at
    /// RewardTrack.Bottom.
    /// </summary>
    const float ListTop = 572;

    static readonly Scenery scenery = Horizon.Of(PaperSnow.Colours, 330, 0);

    readonly AccountPage page = new("IAP/" + PassId, scenery, 470);
    /// <summary>
    /// Built from a product description like a shop entry. The cast requires that componentType
    /// yields a CashshopProductButton; another type would throw while the popup is being created.
    /// </summary>
    readonly CashshopProductButton climbingPassButton = (CashshopProductButton)
        ShopWidgets.Build(
            new(
                PassId,
                Json.From(
                    new
                    {
                        prefab = "Product",
                        componentType = nameof(CashshopProductButton),
                        color = "#3A72D0",
                        showApplied = true,
                        auxDescription = forceAuxTerms,
                    }
                )
            )
        )!;
    readonly Label auxPanel = new()
    {
        At = (694, 292),
        Size = (440, 330),
        Align = (0, .5f),
        TextSize = 34,
        MinSize = Fonts.MinSize,
        Colour = Cream,
    };

    /// <summary>Takes the clicks of all rows. The list still scrolls below it.</summary>
    [Allows(LayoutFault.Covered, "It lies over the rewards until the pass is bought")]
    readonly Slot lockOverlay = new() { Alpha = .45f, IsTouchable = true };
    readonly TextPlate invitation = new(936)
    {
        At = (AccountPage.Middle, RewardTrack.Bottom - 44),
        Term = "PopupClimbingPass/#Locked",
    };
    /// <summary>
    /// The same array fills the list and goes to every row, whose line compares Index with its
    /// length. The two have to stay the same for the ends of the line to be right.
    /// </summary>
    readonly ListView<Product> list = new(() => new ClimbingPassItem(rewards))
    {
        Pivot = Vec2.Zero,
        At = (0, ListTop),
        Size = (984, RewardTrack.Bottom - ListTop),
        Items = rewards,
    };
    readonly PaperButton receiveAll;

    public PopupClimbingPass()
    {
        (Timer.At, climbingPassButton.At) = ((AccountPage.Middle, 538), (246, 292));
        list.Add(new ScrollThumb());
        list.Add(lockOverlay.Filling());
        // Added to the page in this order. The sheet shares the position of auxPanel and is 60
        // wider and 46 taller, which leaves a margin around the text.
        Node[] content =
        [
            climbingPassButton,
            new NightSheet { At = auxPanel.At, Size = (500, 376) },
            auxPanel,
            Timer,
            list,
            invitation,
        ];
        Array.ForEach(content, node => page.Add(node));
        page.AddButton("Common/#Close", () => Hide());
        receiveAll = page.AddButton("Pages/#TakeAll", ReceiveAll, isMain: true);
    }

    protected override Node Page => page;
}
