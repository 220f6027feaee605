namespace MorvellanUI;

/// <summary>The page that describes each kind of monster before the first turn.</summary>
sealed class MonsterIntroduction : Node
{
    const float PageWidth = 1000,
        Middle = 1380,
        RowHeight = 210,
        Edge = 28;

    readonly Sheet page = new() { At = (540, Middle), Pages = 2 };
    readonly Label startGuide = new()
    {
        Name = "CombatStartGuide",
        Size = (900, 80),
        Face = Fonts.Title,
        TextSize = 54,
        Colour = Lamp,
        Align = Vec2.Half,
    };

    /// <summary>Whether a click now begins the fight, which the page then says.</summary>
    public bool TakesClick
    {
        get => startGuide.Active;
        set => startGuide.Active = value;
    }

    protected override Node[] Nodes => [page, startGuide];

    public void Show(IEnumerable<string> characterIds, bool isUnderWay)
    {
        string[] kinds = [.. characterIds.Distinct()];
        page.Clear();
        page.Size = (PageWidth, kinds.Length * RowHeight + 2 * Edge);
        foreach (var (i, id) in kinds.Index())
            AddRow(id, Edge + (i + .5f) * RowHeight);
        startGuide.Term = isUnderWay ? "ViewCombat/#GoOnGuide" : "ViewCombat/#StartGuide";
        startGuide.At = (540, Middle + page.Height / 2 + 100);
        (TakesClick, Active) = (false, true);
    }

    protected override void OnUpdate() => startGuide.Alpha = Breath.Now;

    void AddRow(string id, float middle)
    {
        if (MonsterPicture.All.TryGetValue(id, out var picture))
            page.Add(new MonsterFace(picture, 124) { At = (124, middle) });
        var text = new Label
        {
            At = (600, middle),
            Size = (720, RowHeight - 8),
            TextSize = 34,
            MinSize = Fonts.MinSize,
            Colour = Colours.Text,
            Align = (0, .5f),
            Term = "ViewCombat/#Introduction",
        };
        string description = $"Enemy/#Enemy_{id}_Description";
        text.Set("Name", $"{{[Enemy/#Enemy_{id}_Name]}}");
        text.Set("Description", Terms.Has(description) ? $"{{[{description}]}}" : "");
        page.Add(text);
    }
}
