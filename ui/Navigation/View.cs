namespace MorvellanUI;

/// <summary>
/// A screen of the game. Several can be seen at once, such as the map below its bars. It stands by,
/// unseen and unbuilt, until the view manager shows it by its name, that of its class.
/// </summary>
public abstract class View : Showable
{
    protected View()
    {
        Fill();
        Active = false;
    }

    /// <summary>The back key, when no popup takes it. False leaves it to the view below.</summary>
    public virtual bool OnBack() => false;

    protected override Tween Appear(float seconds)
    {
        Alpha = 0;
        return this.FadeTo(1, seconds);
    }

    protected override Tween Disappear(float seconds) => this.FadeTo(0, seconds);
}
