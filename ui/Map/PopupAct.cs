/*
 * Fills a notice page with the act's picture, its name and a random tip, then runs two timed
 * stages. The field currentTween holds the running one: first the typing, whose end calls
 * FinalAnimation, then a pause of three seconds that ends in HideByItself. A press of the pointer
 * completes whichever stage the field holds at that moment.
 */
namespace MorvellanUI;

/// <summary>The title card of an act, which types out a tip and then closes.</summary>
[Popup("Act")]
public sealed class PopupAct : PopupBase
{
    const int TipCount = 8,
        LetterDurationMS = 5;
    const float ReadingSeconds = 3;

    readonly NoticePage page = new() { TitleTerm = "PopupAct/#Title" };
    readonly Label place = NoticePage.Text(60),
        tip = NoticePage.Text(34);
    Tween? currentTween;

    public PopupAct() => (place.Face, tip.Colour) = (Fonts.Title, Colours.TextQuiet);

    /// <summary>The act's index, from 0.</summary>
    public int act { get; set; }

    public override bool KeepsTooltips => true;

    protected override Node Page => page;

    protected override void OnStart()
    {
        var look = ActTextures.Of(act);
        TextParameters.On(page).Set("ACT", $"{act + 1}");
        place.Term = look.Term;
        // Next leaves out its upper bound, so the terms run from #Tip0 to #Tip7.
        tip.Term = $"PopupAct/#Tip{Loop.Random.Next(TipCount)}";
        foreach (var node in (Node[])[NoticePage.Picture(look.Tree), place, tip])
            page.Body.Add(node);
        currentTween = tip.Type(LetterDurationMS / 1000f).InRealTime().Then(FinalAnimation);
    }

    void FinalAnimation() =>
        currentTween = Tween
            .Run(ReadingSeconds, static _ => { })
            .InRealTime()
            .OwnedBy(this)
            .Then(HideByItself);

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (Pointer.WentDown())
            currentTween?.Complete();
    }
}
