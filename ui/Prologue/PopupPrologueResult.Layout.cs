namespace MorvellanUI;

partial class PopupPrologueResult
{
    const float Line = 700;

    readonly NoticePage page = new();
    readonly Label result = NoticePage.Text(60);
    readonly GoalStars stars = new(150);
    readonly PrologueStartButton retryButton;
    readonly PaperButton nextButton;

    public PopupPrologueResult()
        : base(whenDismissed: NextAction.None)
    {
        Decides = true;
        result.Face = Fonts.Title;
        page.Body.Add(result);
        page.Body.Add(stars);
        page.AddButton("Prologue/#Back", () => Hide(), isNext: false).Size = (220, 104);
        retryButton = page.AddButton(
            new PrologueStartButton(
                "Prologue/#Retry",
                "Prologue/프롤로그티켓부족",
                () => Reply(NextAction.Retry)
            )
        );
        nextButton = page.AddButton("Prologue/#Next", () => Reply(NextAction.NextStage));
        nextButton.Size = (260, 104);
    }

    protected override Node Page => page;

    static void Light(GoalStar star)
    {
        var sparks = new Spray
        {
            Material = new() { Texture = Textures.Get("Icon/polar-star"), Colour = Gold },
            Count = 12,
            Size = 40,
            Life = .6f,
            Speed = 420,
            Brake = .8f,
            Gravity = Vec2.Zero,
        };
        (star.IsLit, star.Scale) = (true, (1.7f, 1.7f));
        star.ScaleTo(1, .35f, Ease.BackOut).InRealTime();
        var effect = new GetStarParticleEvent
        {
            Ps = star.Add(new Burst(sparks) { Anchor = Vec2.Half }),
        };
        star.Add(effect);
        effect.PlayStar();
    }

    void AddNote(string term) => page.Body.Add(NoticePage.Text(30, term)).Colour = TextQuiet;

    void AddExperience(int prevStarCount, int newStarCount, int gainExp)
    {
        var rows = page.Body.Add(new Column { Fit = Fit.Both });
        int gainPerStar = gainExp / 2 / (newStarCount - prevStarCount);
        for (int star = prevStarCount; star < newStarCount; star++)
            rows.Add(ExpRow($"Prologue/#NewStar{star}", Amount(gainPerStar, 32)));
        rows.Add(ExpRow("Prologue/#Exp", Amount(gainExp / 2, 32)));
        rows.Add(ExpRow("Prologue/#ExpDoubled", Amount(gainExp, 46)));
    }

    static Node ExpRow(string term, Node value)
    {
        var caption = NoticePage.Text(30, term);
        (caption.Anchor, caption.Align, caption.Colour) = (Vec2.Half, (0, .5f), TextQuiet);
        (value.Anchor, value.Pivot) = ((1, .5f), (1, .5f));
        return new() { Size = (Line, 50), Children = [caption, value] };
    }

    static Label Amount(int exp, float size) =>
        new()
        {
            Face = size < 40 ? Fonts.Label : Fonts.Title,
            TextSize = size,
            Colour = Colours.Text,
            Fit = Fit.Both,
            Wraps = false,
            Text = $"+{exp}",
        };
}
