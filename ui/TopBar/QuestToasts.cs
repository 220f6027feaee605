namespace MorvellanUI;

/// <summary>
/// Short notes of quest progress, one for each step, in a column at the right edge. They wait while a
/// popup covers them.
/// </summary>
sealed class QuestToasts : Column
{
    public QuestToasts() =>
        (Pivot, Align, Fit, Spacing, LetsTouchesThrough) = ((1, 0), (1, 0), Fit.Both, (0, 8), true);

    public void Announce(QuestType type, int amount) =>
        Add(new Toast { Text = $"{Terms.Translate($"Quest/{type}")} +{amount}" });

    /// <summary>
    /// During a fight they grow upwards over the bar, since below it hang the monsters' plans. Otherwise
    /// they stand below the ribbon of a won fight or the map's title.
    /// </summary>
    protected override void OnUpdate()
    {
        (Pivot, At) = Combat.IsEnd ? ((1, 0), (1056, 312)) : ((1, 1), (1056, 236));
        Alpha = ViewManager.AreBarsInFront ? 1 : 0;
    }

    sealed class Toast : Node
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

        Tween? fade;

        public required string Text
        {
            init => text.Text = value;
        }

        protected override Node[] Nodes => [paper, text];

        protected override void OnCreate() =>
            fade = this.FadeTo(0, .3f).After(RestSeconds).InRealTime().Then(Destroy);

        protected override void OnUpdate() => fade?.Speed = ViewManager.AreBarsInFront ? 1 : 0;

        protected override void Arrange()
        {
            Size = (text.Preferred.X + 48, 52);
            paper.Fill();
        }
    }
}
