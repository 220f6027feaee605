/*
 * Builds one banner: a ribbon and, below it, a smaller note whose term may be left out. The
 * constructor lays out the page and sets the timing and input flags inherited from PopupBase, and
 * Round then supplies the number that the texts can show.
 */
namespace MorvellanUI;

/// <summary>
/// A ribbon that announces a turn, or the start or end of a fight. It hides itself and does not
/// block input.
/// </summary>
[Popup("MyTurn", "ViewCombat/#MyTurn", "ViewCombat/#Round")]
[Popup("EnemyTurn", "ViewCombat/#EnemyTurn")]
[Popup("CombatStart", "ViewCombat/#Start")]
[Popup("CombatStartElite", "ViewCombat/#StartElite")]
[Popup("CombatStartBoss", "ViewCombat/#StartBoss")]
[Popup("CombatEnd", "ViewCombat/#End")]
[Popup("CombatEndElite", "ViewCombat/#EndElite")]
[Popup("CombatEndBoss", "ViewCombat/#EndBoss")]
[Popup("CombatEndDefeat", "ViewCombat/#EndDefeat")]
public sealed class TurnBanner : PopupBase
{
    readonly Ribbon ribbon = new() { At = (540, 250), Size = (760, 112) };
    readonly Label note = new()
    {
        Name = "RoundText",
        At = (540, 322),
        Size = (500, 56),
        Face = Fonts.Label,
        TextSize = 38,
        Outline = 5,
        Align = Vec2.Half,
        Term = "",
    };
    readonly Node page;

    public TurnBanner(string term, string? noteTerm = null)
    {
        page = new Node { Children = [ribbon, note] };
        page.Fill();
        ribbon.Term = term;
        note.Term = noteTerm ?? "";
        IsModal = false;
        HidesOnBack = false;
        (ShowTime, HideTime) = (.1f, .04f);
        // ShowTime is taken off so that appearing and staying together last BannerSeconds.
        // ShowTime must therefore be set before this line.
        HidesAfter = EffectManager.BannerSeconds - ShowTime;
        LetsTouchesThrough = true;
    }

    public int Round
    {
        set
        {
            // The parameters hang on the popup, not on one label. Round 2 sets "Round" to "2" and
            // "Suffix" to a smaller "nd".
            var parameters = TextParameters.On(this);
            parameters.Set("Round", $"{value}");
            parameters.Set("Suffix", $"<size=24>{OrdinalSuffix(value)}</size>");
        }
    }

    /// <summary>Only the first three rounds have an ending of their own.</summary>
    static string OrdinalSuffix(int round) =>
        round switch
        {
            1 => "st",
            2 => "nd",
            3 => "rd",
            _ => "th",
        };

    public override bool KeepsTooltips => true;

    protected override Node Page => page;
}
