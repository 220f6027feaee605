/*
 * Shows a scaled MapWorld through a clipping window on a page that closes on a click. The world is
 * built in OnStart, which hides the popup at once if there is no current map.
 */
namespace MorvellanUI;

/// <summary>Shows the whole map of the current act, as the player knows it.</summary>
[Popup("Map")]
public sealed class PopupMap : PopupBase
{
    const float Zoom = .82f,
        HiddenTop = 240;

    readonly Node window = new()
    {
        At = (470, 712),
        Size = (Scenery.Width * Zoom, 1270),
        Clips = true,
        LetsTouchesThrough = true,
    };
    readonly PopupPage page = new() { At = (540, 980), Size = (940, 1380) };

    public PopupMap()
    {
        HidesOnClick = true;
        page.Add(window, 1);
    }

    protected override Node Page => page;

    protected override void OnStart()
    {
        if (MapData.Current is not { } map)
        {
            Hide(instant: true);
            return;
        }
        // HiddenTop is in the world's own units, so Zoom turns it into a shift within the window:
        // 240 * .82 = 196.8 upwards.
        var world = window.Add(
            new MapWorld(map) { Scale = (Zoom, Zoom), At = (0, -HiddenTop * Zoom) }
        );
        page.TitleTerm = world.Textures.Term;
    }
}
