namespace MorvellanUI;

/// <summary>
/// Shows before the first fight how the spells fill the bag with orbs. It plays by itself, faster
/// with each click, and then a click closes it.
/// </summary>
[Popup("FirstTutorial")]
public sealed partial class PopupFirstTutorial : PopupBase
{
    const int base0 = 2,
        base1 = 3;

    static readonly string[] samples =
    [
        "Fireball",
        "Fireball",
        "Fireball",
        "DefaultScaldAttack",
        "Shield",
        "Shield",
        "Shield",
    ];

    readonly List<Tween> moving = [];
    int index = 1;

    protected override AudioClip? Sound => null;

    protected override void OnStart() => Play(UntilHidden).Forget();

    async Task Play(CancellationToken stop)
    {
        await Pause(1, stop);
        var cards = AddCards();
        Move(shade.FadeTo(.9f, 1, Ease.FlashOut));
        await Pause(1, stop);

        message.Term = "ViewCombat-Tutorial/FirstTutorial1";
        message.Scale = (10, 10);
        Move(message.ScaleTo(1, .5f, Ease.ExpoOut));
        await Pause(1.5f, stop);

        Move(img1.FadeTo(1, 1.5f));
        await Type("ViewCombat-Tutorial/FirstTutorial2", 1.5f, stop);
        foreach (var (i, card) in cards.Index())
            Move(card.ScaleTo(1, .2f, Ease.FlashOut).After(i * .1f));
        await Pause(1.8f, stop);

        await Type("ViewCombat-Tutorial/FirstTutorial3", 2, stop);
        Move(resourcePanel.FadeTo(1, .5f));
        await Pause(.5f, stop);
        foreach (var (i, orb) in spellPanel.All<Orb>().Index())
            FlyToBag(orb, delay: i * .05f);
        await Pause(2, stop);

        Move(img2.FadeTo(1, 1));
        await Type("ViewCombat-Tutorial/FirstTutorial4", 1, stop);
        await Pause(.5f, stop);
        _ = message.FadeTo(.7f, .5f, Ease.FlashOut).Loop(yoyo: true);
        prompt.Active = HidesOnClick = true;
    }

    void Move(Tween tween) => moving.Add(tween);

    /// <summary>Waits. A click ends the wait and completes what is moving.</summary>
    async Task Pause(float seconds, CancellationToken stop)
    {
        double end = Clock.Now + seconds;
        await Frames.Until(() => Clock.Now >= end || Pointer.WentUp(), stop);
        if (Clock.Now >= end)
            return;
        moving.ForEach(static tween => tween.Kill(complete: true));
        moving.Clear();
    }

    Task Type(string term, float seconds, CancellationToken stop)
    {
        message.Term = term;
        Move(message.Type(seconds / message.Text.Length));
        return Pause(seconds, stop);
    }

    void FlyToBag(Orb cost, float delay)
    {
        var orb = resourcePanel.Add(new Orb { Element = cost.Element, Scale = (1.5f, 1.5f) });
        orb.Place = cost.Place;
        Vec2 scatter = (100 * Next.X - 50, 50 * Next.Y);
        Move(orb.MoveTo(unusedPile + scatter, 1, Ease.BackIn).After(delay));
    }

    /// <summary>
    /// The next point of a Halton sequence, which scatters points evenly in [-1, 1).
    /// </summary>
    Vec2 Next
    {
        get
        {
            Vec2 point = (2 * GetHaltonValue(base0) - 1, 2 * GetHaltonValue(base1) - 1);
            index++;
            return point;
        }
    }

    float GetHaltonValue(int b) => ElementContainer.GetHaltonValue(b, index);
}
