namespace MorvellanUI;

partial class PopupBossBox
{
    const float PageWidth = 1016,
        StripsTop = 76,
        Gap = 16;

    /// <summary>The height that the box needs above the page.</summary>
    const float BoxRoom = 410;

    readonly LightRays rays = new() { Size = (1500, 1500), Colour = Lamp.Fade(.62f) };
    readonly WrappedBox box = new();
    readonly PopupPage page = new() { Pivot = (.5f, 0), TitleTerm = "Common/BossBox" };
    readonly Node strips = new() { At = (PageWidth / 2, StripsTop), Pivot = (.5f, 0) };
    readonly RoundButton bossboxhelp = new()
    {
        At = (934, 28),
        Text = "?",
        TextSize = 42,
    };

    [Allows(LayoutFault.Tempting, "Without a ticket, leaving is the next step")]
    readonly PaperButton backButton = new()
    {
        Anchor = (.5f, 1),
        At = (-358, 118),
        Size = (300, 124),
        Decides = true,
        Term = "Common/#Close",
    };

    /// <summary>The ways to open the box, one of which is shown.</summary>
    readonly PaperButton freeButton = Pull("freeButton", "PopupBossBox/#Free"),
        ticketButton = Pull("ticketButton", "PopupBossBox/#Ticket", "Icon/ticket"),
        adsButton = Pull("adsButton", "PopupBossBox/#Advert", "Icon/film-projector"),
        tripleButton = Pull("3xButton", "PopupBossBox/#Triple"),
        quintupleButton = Pull("5xButton", "PopupBossBox/#Quintuple");

    readonly Label nextBossLabel = new()
    {
        Anchor = (.5f, 1),
        At = (0, -34),
        Size = (900, 44),
        TextSize = 30,
        Colour = TextQuiet,
        Align = Vec2.Half,
        Term = "PopupBossBox/#NextBoss",
    };

    public PopupBossBox()
    {
        ShowsBars = true;
        bossboxhelp.ExplainBy(ExplainBoxes);
        foreach (var node in (Node[])[strips, bossboxhelp, nextBossLabel, backButton, .. Pulls])
            page.Add(node);
    }

    protected override Node Page => page;

    PaperButton[] Pulls => [freeButton, ticketButton, adsButton, tripleButton, quintupleButton];

    protected override Node[] Nodes => [Overlay, rays, box, page];

    void ExplainBoxes() => TooltipManager.Explain(new() { keywords = ["BossBox"] }, bossboxhelp);

    protected override Tween Disappear(float seconds)
    {
        rays.FadeTo(0, seconds).InRealTime();
        box.FadeTo(0, seconds).InRealTime();
        return base.Disappear(seconds);
    }

    void PlaceStrips()
    {
        strips.Clear();
        float y = 0;
        foreach (var strip in BossBoxs)
        {
            strips.Add(strip).At = (0, y + strip.Height / 2);
            y += strip.Height + Gap;
        }
        strips.Size = (0, y);
    }

    /// <summary>Centres the box, the page and the buttons below the top bar.</summary>
    void FitPage()
    {
        page.Size = (PageWidth, StripsTop + strips.Height + (nextBossLabel.Active ? 44 : 12));
        float top = BoxRoom + (Screen.Height - BoxRoom - page.Height) / 2;
        page.At = (540, top);
        box.At = (540, top - 188);
        rays.At = box.At;
    }

    static PaperButton Pull(string name, string noteTerm, string icon = "") =>
        new()
        {
            Name = name,
            Anchor = (.5f, 1),
            At = (164, 118),
            Size = (688, 140),
            Paper = ButtonPaper.Lamp,
            Decides = true,
            TextSize = 50,
            Term = "PopupBossBox/#Open",
            NoteTerm = noteTerm,
            Icon = icon,
        };
}
