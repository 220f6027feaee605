/*
 * Builds the notice that names the missing currency, the locked content or the error behind a
 * refused action. The constructor lays out a general title, a general message and a close button.
 * A setter then replaces the texts through the private SetOnly, which derives the terms from the
 * name of the kind and adds its picture. SetResourceType finds the kind from a currency id, and
 * SetError puts the caller's term in place of the message.
 */
namespace MorvellanUI;

/// <summary>Tells the player why an action was refused.</summary>
[Popup("NoticeNo")]
public sealed class PopupNoticeNo : NoticeBase
{
    public enum EType
    {
        Gold,
        Spell,
        Reinforce,
        Relic,
        Key,
        Piece,
        BossAsh,
        RuneTicket,
        Friends,
        LockedDifficuly,
        Error,
        Stone,
        ExpBooster,
        RuneFusionToken,
        EhtericKey,
        End,
    }

    /// <summary>
    /// Indexed by the number of an EType, so the order has to follow the enum: Key is 4 and takes
    /// "Goods/key". End has no entry and would be out of range.
    /// </summary>
    static readonly string[] pictures =
    [
        "Goods/gold",
        "Reward/Spell",
        "Reward/Strengthen",
        "Reward/Relic",
        "Goods/key",
        "Goods/runePiece",
        "Goods/bossAsh",
        "Goods/runeTicket",
        "Goods/friends",
        "Goods/lock",
        "Goods/error",
        "Goods/stone",
        "Goods/expBoosterTicket",
        "Goods/runeFusionToken",
        "Goods/ethericKey",
    ];

    /// <summary>
    /// Rune tickets are absent because their ids end in a level, which SetResourceType reads
    /// itself.
    /// </summary>
    static readonly Dictionary<string, EType> prices = new()
    {
        ["gold"] = EType.Gold,
        ["key"] = EType.Key,
        ["ethericKey"] = EType.EhtericKey,
        ["runePiece"] = EType.Piece,
        ["bossAsh"] = EType.BossAsh,
        ["stone"] = EType.Stone,
        ["expBoosterTicket"] = EType.ExpBooster,
        ["runeFusionToken"] = EType.RuneFusionToken,
    };

    readonly Label message = NoticePage.Text(term: "PopupNotice/#NoticeNo_Message");
    readonly NoticePage page = new() { TitleTerm = "PopupNotice/#NoticeNo_Title" };

    public PopupNoticeNo()
    {
        page.Body.Add(message);
        page.AddButton("Common/#Close", () => Hide(), isNext: false);
    }

    public string TitleTerm
    {
        set => page.TitleTerm = value;
    }

    protected override Node Page => page;

    public void SetOnly(EType type) => SetOnly(type, pictures[(int)type]);

    /// <summary>
    /// The member name of the kind becomes part of both term keys, so renaming a member, even
    /// LockedDifficuly, changes the terms that are looked up. The picture and the stone button are
    /// added, not replaced, so a notice takes one such call.
    /// </summary>
    void SetOnly(EType type, string picture)
    {
        page.TitleTerm = $"PopupNotice/#NoticeNo_{type}_Title";
        page.Body.Add(NoticePage.Picture(picture), 0);
        message.Term = $"PopupNotice/#NoticeNo_{type}_Message";
        if (type == EType.Stone)
            page.AddButton("PopupNotice/#NoticeNo_BuyStone", () => OnClickBuyStone().Forget());
    }

    public void SetGold() => SetOnly(EType.Gold);

    public void SetSpellSelect() => SetOnly(EType.Spell);

    public void SetReinforce() => SetOnly(EType.Reinforce);

    public void SetRelicSelect() => SetOnly(EType.Relic);

    public void SetKey() => SetOnly(EType.Key);

    public void SetRunePiece() => SetOnly(EType.Piece);

    public void SetBossAsh() => SetOnly(EType.BossAsh);

    public void SetDifficulty() => SetOnly(EType.LockedDifficuly);

    public void SetStone() => SetOnly(EType.Stone);

    public void SetExpBooster() => SetOnly(EType.ExpBooster);

    public void SetRuneFusionToken() => SetOnly(EType.RuneFusionToken);

    /// <summary>The level runs from 0 to 4.</summary>
    public void SetRuneTicket(int level)
    {
        SetOnly(EType.RuneTicket, $"Goods/runeTicket{level + 1}");
        page.Body.Add(NoticePage.Grade(level));
    }

    /// <summary>
    /// Shows an error term; the content fills its CONTENT parameter, with markup escaped.
    /// </summary>
    public void SetError(string errorMsg, string errorContent)
    {
        // Comes first because it writes the message of the error kind, which errorMsg then
        // replaces. The title of the error kind stays.
        SetOnly(EType.Error);
        TextParameters.On(page).Set("CONTENT", Markup.Escape(errorContent));
        message.Term = errorMsg;
    }

    /// <summary>
    /// Names the currency that is short. An unknown currency keeps the general message.
    /// </summary>
    public void SetResourceType(string type)
    {
        const string ticket = "runeTicket";
        // "runeTicket3" is not in the table; after the prefix only '3' is left, and '3' - '1'
        // gives level 2, which shows "Goods/runeTicket3". "runeTicket", "runeTicket6" and
        // "runeTicket10" match neither branch.
        if (prices.TryGetValue(type, out var kind))
            SetOnly(kind);
        else if (
            type.StartsWith(ticket) && type[ticket.Length..] is [>= '1' and <= '5' and var level]
        )
            SetRuneTicket(level - '1');
    }

    static async Task OnClickBuyStone()
    {
        // The shop opens only once the hiding has been awaited; an exception there leaves it
        // closed.
        await ViewManager.Instance!.HideAllNotices();
        TopView.OpenShop(CashshopV2.Stones);
    }
}
