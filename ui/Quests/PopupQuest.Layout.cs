namespace MorvellanUI;

partial class PopupQuest
{
    const float Middle = AccountPage.Middle,
        BarWidth = 820,
        BarLeft = 66,
        BarY = 338;

    static readonly Scenery scenery = Horizon.Of(LanternMarsh.Colours, 290, 150);

    readonly AccountPage page = new("PopupQuest/#Title", scenery, 380);
    readonly TextPlate weeklyAchieveText = new(640)
    {
        At = (Middle, 116),
        Term = "Common/주간미션달성",
    };
    readonly Progress slider = new(BarWidth) { At = (BarLeft + BarWidth / 2, BarY) };
    readonly Label remainingDateText = Labels.Words((48, 510), 660, 30, Colours.Text, 0);
    readonly Label passTokenText = new()
    {
        Face = Fonts.Title,
        TextSize = 36,
        Colour = Colours.Text,
        Wraps = false,
        Fit = Fit.Both,
    };
    readonly Button passTokens = new() { At = (889, 506), Size = (150, 88) };
    readonly Dictionary<QuestType, QuestCountReward> markers = [];
    readonly List<QuestSlot> slots = [];

    public PopupQuest()
    {
        Timer.At = (Middle, 442);
        passTokens.Add(
            new Row
            {
                Pivot = (1, .5f),
                At = (140, 44),
                Fit = Fit.Both,
                Align = Vec2.Half,
                Spacing = (12, 0),
                Children =
                [
                    new Picture("Goods/passToken") { Size = (56, 56), IsOnPage = true },
                    passTokenText,
                ],
            }
        );
        passTokens.ExplainBy(ExplainTokens);
        TextParameters.On(passTokens).Set("Quest", $"{Economy.Quests.Tokens}");
        TextParameters.On(passTokens).Set("Level", $"{Economy.TokensPerLevel}");
        foreach (var node in (Node[])[slider, Timer, remainingDateText, passTokens])
            page.Add(node);
        for (var type = QuestType.ClearQuests10; type <= QuestType.ClearQuests50; type++)
            AddMarker(type);
        page.Add(weeklyAchieveText);
        for (int i = 0; i < Economy.Quests.Places; i++)
            slots.Add(
                page.Add(new QuestSlot(this, isOdd: i % 2 == 1) { At = (Middle, 602 + i * 114) })
            );
        page.AddButton("Common/#Close", () => Hide());
    }

    protected override Node Page => page;

    void AddMarker(QuestType type)
    {
        int goal = UserQuestItemData.QuestInfo[type];
        var marker = markers[type] = page.Add(
            new QuestCountReward
            {
                At = (BarLeft + BarWidth * goal / WeeklyGoal, BarY - 100),
                Goal = { Text = $"{goal}" },
            }
        );
        marker.Clicked += () => OnClickMilestone(type);
    }
}
