namespace MorvellanUI;

/// <summary>
/// Short notes of quest progress, one for each quest, in a column below their upper right corner.
/// </summary>
sealed class QuestToasts : Column
{
    public QuestToasts() =>
        (Pivot, Align, Fit, Spacing, LetsTouchesThrough) = ((1, 0), (1, 0), Fit.Both, (0, 8), true);

    public void Announce(QuestType type, int amount) =>
        (
            Children.OfType<Toast>().FirstOrDefault(toast => toast.Type == type)
            ?? Add(new Toast(type))
        ).Count(amount);

    sealed class Toast(QuestType type) : Node
    {
        const float RestSeconds = 1.6f;

        readonly NightSheet paper = new() { Bite = 12 };
        readonly Label text = new()
        {
            Anchor = Vec2.Half,
            Face = Fonts.Label,
            TextSize = 28,
            Wraps = false,
            Fit = Fit.Both,
        };
        int total;
        Tween? fading;

        public QuestType Type => type;

        protected override Node[] Nodes => [paper, text];

        public void Count(int amount)
        {
            total += amount;
            text.Text = $"{Terms.Translate($"Quest/{type}")} +{total}";
            fading?.Kill();
            Alpha = 1;
            fading = this.FadeTo(0, .3f).After(RestSeconds).InRealTime().Then(Destroy);
        }

        protected override void Arrange()
        {
            Size = (text.Preferred.X + 48, 52);
            paper.Fill();
        }
    }
}
