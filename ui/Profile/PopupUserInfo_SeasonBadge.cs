namespace MorvellanUI;

/// <summary>
/// The highest gateway level that a player cleared in a past season, on that season's colour.
/// </summary>
public sealed class PopupUserInfo_SeasonBadge : Button
{
    static readonly SKColor[] colours =
    [
        Rgb(0x2f6a2a),
        Rgb(0x1f4a9c),
        Rgb(0x7a2a5a),
        Rgb(0x54289a),
        Rgb(0x6a3a14),
    ];

    readonly GatewayBadge Badge = new() { Anchor = Vec2.Half };
    int seasonId;

    public PopupUserInfo_SeasonBadge()
    {
        (Size, Children) = (Badge.Size, [Badge]);
        this.ExplainBy(() =>
            NoteTooltip.Show(
                this,
                RankListAll.SeasonName(seasonId),
                Terms.Translate("PopupUserInfo/#Badge", this)
            )
        );
    }

    /// <summary>
    /// The badge is hidden if the player cleared no gateway level in that season.
    /// </summary>
    public PopupUserInfo_SeasonBadge Init(UserData? user, int season)
    {
        long level = user?.GatewayLevelOf(season) ?? 0;
        (seasonId, Active, Badge.Text, Badge.Colour) = (
            season,
            level > 0,
            $"{level}",
            colours[Math.Abs(season % colours.Length)]
        );
        TextParameters.On(this).Set("N", Badge.Text);
        return this;
    }
}
