namespace MorvellanUI;

/// <summary>
/// An achievement's row: the progress towards its next tier, and that tier's keys.
/// </summary>
public sealed class AchievementItem : Cell<EAchievement>
{
    /// <summary>An achievement has the picture of the first word that its name contains.</summary>
    static readonly (string Word, string Picture)[] pictures =
    [
        ("Boss", "Feat/Boss"),
        ("Elite", "Map/Elite"),
        ("Lake", "Map/Lotus"),
        ("Tresure", "Map/Chest"),
        ("Event", "Map/Event"),
        ("Shop", "Map/Shop"),
        ("Reinforce", "Reward/Strengthen"),
        ("Decompose", "Reward/Dissolve"),
        ("Element", "Choice/Ether"),
        ("Spell", "Reward/Spell"),
        ("Page", "Reward/Spell"),
        ("Relic", "Reward/Relic"),
        ("OverNGold", "Goods/gold"),
        ("Power", "Goods/ATK"),
        ("Resist", "Goods/DEF"),
        ("Shield", "Goods/DEF"),
        ("Tile", "Map/Map"),
        ("Move", "Map/Map"),
        ("GameOver", "Choice/Mist"),
        ("Rank", "Feat/Rank"),
        ("Clear", "Feat/Trophy"),
        ("", "Map/Fight"),
    ];

    readonly ListRow row = new ListRow().Filling();
    readonly Medallion medallion = new(96) { At = (64, 66) };
    readonly Label titleText = new()
    {
        At = (130, 43),
        Pivot = (0, .5f),
        Size = (570, 68),
        Align = (0, .5f),
        Face = Fonts.Title,
        TextSize = 32,
        MinSize = Fonts.MinSize,
        LineHeight = 1,
        MaxLines = 2,
        Colour = Colours.Text,
    };
    readonly Progress bar = new(360) { At = (310, 102), Size = (360, 28) };
    readonly Label progressText = Labels.Title((506, 102), 196, 30, TextQuiet, 0);

    [Allows(LayoutFault.Miscoloured, "The keys are not earned yet")]
    readonly Label keyLabel = Labels.Title((808, 66), 100, 36, TextQuiet, 0);
    readonly Picture key = new("Goods/key")
    {
        At = (766, 66),
        Size = (56, 56),
        IsOnPage = true,
    };

    [Allows(LayoutFault.Mispriced, "The keys are a gain")]
    readonly PriceButton take = new()
    {
        At = (808, 64),
        Size = (196, 88),
        Paper = ButtonPaper.Leaf,
        TakesSeries = true,
    };
    readonly RedDot dot = new();
    readonly TakenTick tick = new() { At = (846, 66), Size = (64, 64) };

    public AchievementItem(Action<EAchievement> claim)
    {
        Size = (920, 132);
        take.Clicked += () => claim(Item);
    }

    protected override Node[] Nodes =>
        [row, medallion, titleText, bar, progressText, keyLabel, key, take, tick, dot];

    protected override void Show()
    {
        var (value, threshold, keys) = AchievementManager.GetProgess(Item);
        bool isReady = AchievementManager.IsRewardReady(Item),
            isCleared = value >= threshold;
        string name = $"{Item}";
        medallion.Picture.Path = Array.Find(pictures, entry => name.Contains(entry.Word)).Picture;
        titleText.Term = $"ViewLobby-Achievement/#Achievement_{name}";
        (progressText.Text, progressText.Colour) = (
            $"{value}/{threshold}",
            isCleared ? GainLow : TextQuiet
        );
        bar.Value = Math.Clamp((float)value / threshold, 0, 1);
        row.IsOdd = Index % 2 == 1;
        row.IsLit = take.Active = dot.Active = isReady;
        take.SetPrice(keys, "key");
        keyLabel.Text = $"{keys}";
        keyLabel.Active = key.Active = !isCleared;
        tick.Active = isCleared && !isReady;
    }
}
