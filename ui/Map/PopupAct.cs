namespace MorvellanUI;

/// <summary>The title card of an act, which types out a tip and then closes.</summary>
[Popup("Act")]
public sealed class PopupAct : PopupBase
{
    const int TipCount = 8,
        ElitesTip = 3,
        CanalTip = 4,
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
        // An account's first climb begins with the mist, which the other tips assume.
        bool isFirstOfAll = act == 0 && ClientData.IsNewUserFirstGame;
        int[] tips = isFirstOfAll ? [0] : [.. Enumerable.Range(0, TipCount).Where(Applies)];
        tip.Term = $"PopupAct/#Tip{tips[Loop.Random.Next(tips.Length)]}";
        foreach (var node in (Node[])[NoticePage.Picture(look.Tree), place, tip])
            page.Body.Add(node);
        currentTween = tip.Type(LetterDurationMS / 1000f).InRealTime().Then(FinalAnimation);
    }

    /// <summary>The first acts have no elites, and the very first no canal.</summary>
    static bool Applies(int tip) =>
        MapData.Current is not { } map
        || tip switch
        {
            ElitesTip => map.GetTiles(static tile => tile.Type == EMapTile.ELITE).Any(),
            CanalTip => map.GetCanalTiles().Any(),
            _ => true,
        };

    void FinalAnimation() =>
        currentTween = Tween
            .Run(ReadingSeconds, static _ => { })
            .InRealTime()
            .OwnedBy(this)
            .Then(() => Hide());

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (Pointer.WentDown())
            currentTween?.Complete();
    }
}
