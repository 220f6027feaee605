namespace MorvellanUI;

/// <summary>
/// The picture and the amount of one of the account's goods, such as "runeTicket3".
/// </summary>
public class ConsumableViewer : Label
{
    public ConsumableViewer(string resourceID)
    {
        ResourceID = resourceID;
        (Face, TextSize, Wraps, Fit) = (Fonts.Label, 36, false, Fit.Both);
    }

    public string ResourceID { get; }

    /// <summary>Unknown goods have no amount.</summary>
    public virtual void Refresh() =>
        Text =
            $"<sprite name={ResourceID}>"
            + (Goods.IsKnown(ResourceID) ? $" {ClientData.GetLongResource(ResourceID)}" : "");

    protected override void OnEnable()
    {
        base.OnEnable();
        Watch(typeof(ClientData), nameof(ClientData.OnChangedGoods), OnChanged);
        Refresh();
    }

    void OnChanged(string id, long _1, long _2)
    {
        if (id == ResourceID)
            Refresh();
    }
}

public sealed class RuneFusionToken() : ConsumableViewer("runeFusionToken");

public sealed class ExpBoosterTicket() : ConsumableViewer("expBoosterTicket");

/// <summary>Says how much the player has of the goods that a price is paid in.</summary>
public sealed class Balances : Row
{
    public Balances(IEnumerable<string> goods, bool isOnNight = false)
    {
        (Fit, Align, Spacing) = (Fit.Both, Vec2.Half, (14, 0));
        Add(
            new Label
            {
                TextSize = 32,
                Wraps = false,
                Fit = Fit.Both,
                Colour = isOnNight ? Haze : TextQuiet,
                Term = "PopupYesNo/#Balance",
            }
        );
        foreach (string id in goods)
        {
            var amount = id == "gold" ? new RunGold() : new ConsumableViewer(id);
            amount.Colour = isOnNight ? Cream : Colours.Text;
            Add(amount);
        }
    }
}

/// <summary>The gold of the run, which does not change while a question waits.</summary>
public sealed class RunGold() : ConsumableViewer("gold")
{
    public override void Refresh() => Text = $"<sprite name=gold> {PlayerJourney.Gold}";
}

/// <summary>The progress towards the next level: the account's, or that of a given total.</summary>
public sealed class ExpBar : Bar
{
    public ExpBar() => (Size, High, Low) = ((480, 38), LampHigh, LampLow);

    public bool showText { get; init; } = true;
    public long? customExp { get; init; }

    public void UpdateSlider()
    {
        long total = customExp ?? ClientData.Exp;
        int level = MorvellanGameUtil.ExpToLevel(total);
        long gained = total - MorvellanGameUtil.LevelToExp(level),
            needed = MorvellanGameUtil.RequiredExpToNextLevel(level);
        (Value, Text) = ((float)gained / needed, showText ? $"{gained}/{needed}" : "");
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Watch(typeof(ClientData), nameof(ClientData.OnUpdateExp), UpdateSlider);
        UpdateSlider();
    }
}

/// <summary>The account's level, or a given one.</summary>
public sealed class PlayerLevel : Label
{
    public PlayerLevel() => (Face, TextSize, Wraps, Fit) = (Fonts.Label, 32, false, Fit.Both);

    public int? customLevel { get; init; }

    protected override void OnEnable()
    {
        base.OnEnable();
        Watch(typeof(ClientData), nameof(ClientData.OnUpdateExp), Refresh);
        Watch(typeof(Terms), nameof(Terms.LanguageChanged), Refresh);
        Refresh();
    }

    void Refresh() =>
        Text = $"{Terms.Translate("Common/#LevelShort")} {customLevel ?? ClientData.Level}";
}

/// <summary>The run's pet during a run, and the account's equipped pet otherwise.</summary>
public sealed class PetSwitch : Picture
{
    public void RefreshPet()
    {
        var pet = PlayManager.IsInGame
            ? (Player.Instance as PlayerJourney)?.pet ?? EPet.None
            : ClientData.PetEquipped;
        Path = pet == EPet.None ? "" : $"Relic/pet{pet}";
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Watch(typeof(ClientData), nameof(ClientData.OnChangedPet), RefreshPet);
        RefreshPet();
    }
}

/// <summary>A spinning sign that something is being waited for.</summary>
public sealed class ProgressCircle : Picture
{
    const float FadeSeconds = .5f,
        DegreesPerSecond = 180;

    public ProgressCircle() => (Path, Size, Active) = ("Icon/cycle", (48, 48), false);

    public void StartProgress() => (Alpha, Turn, Active) = (0, 0, true);

    public void StopProgress() => Active = false;

    protected override void OnUpdate()
    {
        Alpha = MathF.Min(1, Alpha + Clock.RealDelta / FadeSeconds);
        Turn += Clock.RealDelta * DegreesPerSecond;
    }
}
