namespace MorvellanUI;

/// <summary>Shows one of the account's resources and follows its changes.</summary>
public sealed class ResourceText(string resourceId) : Label
{
    const string Endless = "<size=150%>∞</size>";

    long? longValue;
    Tween? counting;

    /// <summary>False for a resource that is a text, such as "premiumPass".</summary>
    public bool isLong { get; init; } = true;
    public bool useAnimation { get; init; }
    public float duration { get; init; } = 1;

    protected override void OnEnable()
    {
        base.OnEnable();
        if (!ClientData.IsInitalized)
            return;
        var account = typeof(ClientData);
        Watch(account, nameof(ClientData.OnChangedGoods), OnChangedGoods);
        Watch(account, nameof(ClientData.OnChangedPassOwnership), (string _) => Refresh());
        Watch(account, nameof(ClientData.OnUpdateFixedTermProducts), Refresh);
        longValue = null;
        Refresh();
    }

    void OnChangedGoods(string id, long _1, long _2)
    {
        if (id == resourceId)
            Refresh();
    }

    void Refresh()
    {
        counting?.Kill();
        if (!isLong)
            Text = Markup.Escape(ClientData.GetStringResource(resourceId));
        else if (resourceId == "prologueTicket" && ClientData.NoAdsLevel > 0)
            Text = Endless;
        else
            Show(ClientData.GetLongResource(resourceId));
    }

    void Show(long amount)
    {
        if (useAnimation && longValue is { } shown && shown != amount)
            counting = this.Count((int)shown, (int)amount, duration);
        else
            Text = $"{amount}";
        longValue = amount;
    }
}

/// <summary>The account's rune tickets: for each grade, its tab and the count.</summary>
public sealed class RuneTickets : Row
{
    static readonly float[] tabWidths = [136, 144, 204, 176, 260];

    public RuneTickets()
    {
        (Fit, Spacing) = (Fit.Both, (4, 0));
        for (int grade = 0; grade < Kinds.Grades; grade++)
        {
            var tab = NoticePage.Grade(grade);
            tab.Size = (tabWidths[grade], 48);
            Add(
                new Column
                {
                    Fit = Fit.Both,
                    Align = (.5f, 0),
                    Spacing = (0, 8),
                    Children =
                    [
                        tab,
                        new Picture($"Goods/runeTicket{grade + 1}")
                        {
                            Size = (64, 64),
                            IsOnPage = true,
                        },
                        Count(grade),
                    ],
                }
            );
        }
    }

    static ResourceText Count(int grade) =>
        new($"runeTicket{grade + 1}")
        {
            Face = Fonts.Label,
            TextSize = 32,
            Colour = Colours.Text,
            Wraps = false,
            Fit = Fit.Both,
        };
}
