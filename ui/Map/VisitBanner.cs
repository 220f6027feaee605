/*
 * Shows a tile's picture above a ribbon while touches still reach what lies beneath. The
 * attributes pair four popup names with faces, and NameOf picks one of those names for an event,
 * with EventStart for any event it does not list. The banner closes when its time is up or at a
 * press.
 */
namespace MorvellanUI;

/// <summary>Announces the visit that begins on the player's tile. It hides itself.</summary>
[Popup("EventStart", TileFace.Event)]
[Popup("LakeStart", TileFace.Lake)]
[Popup("MerchantStart", TileFace.Shop)]
[Popup("TreasureStart", TileFace.Treasure)]
public sealed class VisitBanner : PopupBase
{
    public VisitBanner(TileFace face)
    {
        // PictureOf can return null, but not for the four faces in the attributes.
        var picture = new Picture(TileArt.PictureOf(face)!)
        {
            At = (540, 760),
            Size = (280, 280),
            Halo = .9f,
        };
        Page = new Node
        {
            Children = [picture, new Ribbon { At = (540, 950), Term = $"ViewMap/#Start_{face}" }],
        };
        Page.Fill();
        (IsModal, HidesOnBack, LetsTouchesThrough) = (false, false, true);
        (ShowTime, HideTime) = (.1f, .1f);
        // Must follow the line that sets both times, so that showing, waiting and hiding together
        // last BannerSeconds.
        HidesAfter = EffectManager.BannerSeconds - ShowTime - HideTime;
        picture.Scale = Vec2.Half;
        picture.ScaleTo(1, ShowTime, Ease.BackOut).InRealTime();
    }

    public override bool KeepsTooltips => true;

    protected override Node Page { get; }

    public static string NameOf(EMapEvent visit) =>
        visit switch
        {
            EMapEvent.LAKE => "LakeStart",
            EMapEvent.SHOP => "MerchantStart",
            EMapEvent.TREASURE => "TreasureStart",
            _ => "EventStart",
        };

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (Pointer.WentDown())
            Hide();
    }
}
