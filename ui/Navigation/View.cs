namespace MorvellanUI;

/// <summary>
/// A screen of the game. Several can be visible at once, such as the map and the top bar. A view
/// stays inactive and unbuilt until the view manager shows it by its class name.
/// </summary>
public abstract class View : Showable
{
    protected View()
    {
        Fill();
        Active = false;
    }

    /// <summary>
    /// Handles the back key when no popup takes it. Return false to pass it to the view below.
    /// </summary>
    public virtual bool OnBack() => false;

    protected override Tween Appear(float seconds)
    {
        Alpha = 0;
        return this.FadeTo(1, seconds);
    }

    protected override Tween Disappear(float seconds) => this.FadeTo(0, seconds);
}
