namespace MorvellanUI;

partial class ViewManager
{
    /// <summary>Whether gaining an account resource opens a notice by default.</summary>
    public static readonly IReadOnlyDictionary<string, bool> ShowResourcePopupDefault =
        new OrderedDictionary<string, bool>
        {
            ["key"] = true,
            ["stone"] = false,
            ["runePiece"] = true,
            ["bossAsh"] = true,
            ["runeFusionToken"] = true,
            ["expBoosterTicket"] = true,
            ["runeTicket"] = true,
            ["rune"] = false,
            ["snack"] = false,
        };

    /// <summary>The switches in force. Boss ashes are off until the first reset.</summary>
    public static Dictionary<string, bool> ShowResourcePopup =>
        AccountState.Current.Get<GainNotices>().IsShown;

    sealed class GainNotices
    {
        public readonly Dictionary<string, bool> IsShown = new(ShowResourcePopupDefault)
        {
            ["bossAsh"] = false,
        };
        public int Scopes;
    }

    /// <summary>
    /// An operation that announces its gains itself opens this scope before it changes the switches.
    /// The end of the scope restores them, and that of the outermost one sets them to the defaults.
    /// </summary>
    public sealed class GainNoticeScope : IDisposable
    {
        // The player may be signed out before the scope ends.
        readonly GainNotices notices = AccountState.Current.Get<GainNotices>();
        readonly Dictionary<string, bool> before = new(ShowResourcePopup);

        public GainNoticeScope() => notices.Scopes++;

        public void Dispose()
        {
            foreach (
                var (resource, show) in --notices.Scopes == 0 ? ShowResourcePopupDefault : before
            )
                notices.IsShown[resource] = show;
        }
    }

    public static void SetShowResourcePopupAll(bool show)
    {
        foreach (string resource in ShowResourcePopupDefault.Keys)
            ShowResourcePopup[resource] = show;
    }

    public static void ResetShowResourcePopupAll()
    {
        foreach (var (resource, show) in ShowResourcePopupDefault)
            ShowResourcePopup[resource] = show;
    }

    /// <summary>
    /// Opens one notice per gain, lazily as the sequence is enumerated. <paramref name="held"/> is
    /// the number of spells before the gain.
    /// </summary>
    public IEnumerable<PopupBase> GetRewardNotices(Reward reward, SRewardReason reason, int held)
    {
        Log.Info("(Popup) Reward Opening...");
        if (reward.Gold > 0)
            yield return Gain(it => it.SetGold(reward.Gold), "GetGold");
        if (reward.HealthMax > 0)
            yield return Gain(it => it.SetHealthMax(reward.HealthMax), "GetHealthMax");
        if (reward.Health > 0)
            yield return Gain(it => it.SetHealth(reward.Health), "GetHealth");
        foreach (string spell in reward.Spells ?? [])
            yield return PlayerJourney.BookLimit is var (option, most) && ++held > most
                ? Notice(
                    "NoticeGet",
                    it => it.SetSpell(spell),
                    "GetSpellFail",
                    SRewardReason.FromDifficulty(option)
                )
                : Gain(it => it.SetSpell(spell), "GetSpell");
        foreach (string relic in reward.Relics ?? [])
            yield return Gain(it => it.SetRelic(relic), "GetRelic");
        foreach (string spell in reward.SpellsReinforce ?? [])
            yield return Gain(it => it.SetSpellReinforce(ReinforcedName(spell)), "GetReinforced");
        foreach (string spell in reward.SpellsDecompose ?? [])
            yield return Notice(
                "NoticeLose",
                it => it.SetSpell(spell),
                "LoseSpell",
                new() { IsPicked = reason.IsPicked }
            );
        for (int i = 0; i < reward.Ether; i++)
            yield return Gain(
                it => it.SetElement(SElement.Rainbow, mayExplain: i == 0),
                "GetEtherElement"
            );

        PopupBase Gain(Action<PopupNoticeGet> fill, string title) =>
            Notice("NoticeGet", fill, title, reason);
    }

    /// <summary>
    /// Opens one notice per loss, lazily. A penalty that requires a choice opens none.
    /// </summary>
    public IEnumerable<PopupBase> GetPenaltyNotices(Reward penalty, SRewardReason reason)
    {
        Log.Info("(Popup) Something is Lost Opening...");
        if (penalty.IsRequireSelect())
            yield break;
        if (penalty.Gold > 0)
            yield return Loss(it => it.SetGold(-penalty.Gold), "LoseGold");
        if (penalty.HealthMax > 0)
            yield return Loss(it => it.SetHealthMax(-penalty.HealthMax), "LoseMaxHealth");
        if (penalty.Health > 0)
            yield return Loss(it => it.SetHealth(-penalty.Health), "LoseHealth");
        for (int i = 0; i < penalty.Ether; i++)
            yield return Loss(it => it.SetElement(SElement.Rainbow), "LoseEther");
        foreach (string spell in penalty.Spells ?? [])
            yield return Loss(it => it.SetSpell(spell), "LoseSpell");
        foreach (string relic in penalty.Relics ?? [])
            // A relic that ends by itself would only name itself again.
            yield return Notice(
                "NoticeLose",
                it => it.SetRelic(relic),
                "LoseRelic",
                reason.IsRelic(relic) ? default : reason
            );

        PopupBase Loss(Action<PopupNoticeGet> fill, string title) =>
            Notice("NoticeLose", fill, title, reason);
    }

    static PopupBase Notice(
        string popup,
        Action<PopupNoticeGet> fill,
        string title,
        SRewardReason reason
    )
    {
        var notice = Show<PopupNoticeGet>(popup);
        fill(notice);
        notice.SetTitle($"PopupNotice/#Notice_{title}_Title", reason);
        if (IsBrief(notice, reason))
            notice.CloseByItself();
        return notice;
    }

    /// <summary>
    /// A mere amount, the player's own pick and a lost relic, which the player has known, close without
    /// a click.
    /// </summary>
    static bool IsBrief(PopupNoticeGet notice, SRewardReason reason) =>
        notice.type switch
        {
            EPlayerResource.Gold or EPlayerResource.Health or EPlayerResource.MaxHealth => true,
            EPlayerResource.Element => !notice.ExplainsEther,
            EPlayerResource.Relic => notice.IsLoss || reason.IsPicked,
            EPlayerResource.Spell => reason.IsPicked,
            _ => false,
        };

    static string ReinforcedName(string spell) =>
        SpellManager.GetInfo(spell) is { rank: 0 } info ? info.reinforcedName : spell;
}
