namespace MorvellanUI;

/// <summary>The page that describes each kind of monster before the first turn.</summary>
sealed class MonsterIntroduction : Node
{
    const float Middle = 1380,
        Edge = 46;

    readonly Sheet page = new() { At = (540, Middle), Pages = 2 };
    readonly Column rows = new()
    {
        At = (540, Middle),
        Spacing = (0, 36),
        Fit = Fit.Both,
    };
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

    protected override Node[] Nodes => [page, rows, startGuide];

    public void Show(IEnumerable<string> characterIds, bool isUnderWay)
    {
        rows.Clear();
        string[] kinds = [.. characterIds.Distinct()];
        foreach (string id in kinds)
            rows.Add(RowOf(id, textSize: kinds.Length > 2 ? 30 : 34));
        startGuide.Term = isUnderWay ? "ViewCombat/#GoOnGuide" : "ViewCombat/#StartGuide";
        (TakesClick, Active) = (false, true);
    }

    /// <summary>The page is as high as its texts, which all have letters of one size.</summary>
    protected override void Arrange()
    {
        page.Size = (1000, rows.Height + 2 * Edge);
        startGuide.At = (540, Middle + page.Height / 2 + 100);
    }

    protected override void OnUpdate() => startGuide.Alpha = Breath.Now;

    static Row RowOf(string id, float textSize)
    {
        var text = new Label
        {
            Size = (720, 0),
            Fit = Fit.Height,
            TextSize = textSize,
            Colour = Colours.Text,
            Term = "ViewCombat/#Introduction",
        };
        string description = $"Enemy/#Enemy_{id}_Description";
        text.Set("Name", $"{{[Enemy/#Enemy_{id}_Name]}}");
        text.Set("Description", Terms.Has(description) ? $"{{[{description}]}}" : "");
        var row = new Row
        {
            Align = (0, .5f),
            Spacing = (54, 0),
            Fit = Fit.Both,
        };
        if (MonsterPicture.All.TryGetValue(id, out var picture))
            row.Add(new MonsterFace(picture, 124));
        row.Add(text);
        return row;
    }
}
