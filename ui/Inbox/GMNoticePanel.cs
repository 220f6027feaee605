/*
 * Lists the notices and keeps track of which are unread. The ids already read are stored in
 * UserNoticeCheckSaveClass, while the static set fresh remembers what was unread during this
 * visit. Reload puts unread ids into fresh before it shows the rows, so a row can still carry its
 * mark after CheckAllNotices has stored the id as read. Leaving the tab stores late arrivals and
 * empties the set.
 */
namespace MorvellanUI;

/// <summary>The operator's notices. Opening or leaving the tab marks them as read.</summary>
public sealed class GMNoticePanel()
    : InboxPanel<GMNotice>(new(scenery), "Goods/letter", () => new GMNoticeItem(), "NoNotice")
{
    static readonly Scenery scenery = Horizon.Of(MoonAttic.Colours, 500, 130);

    /// <summary>What was unread when it came into view stays marked until the tab is left.</summary>
    static readonly HashSet<string> fresh = [];

    public static bool HasNewNotice => Unread.Any();

    /// <summary>
    /// Evaluated anew on each enumeration, so the result changes as soon as ids are added to the
    /// stored ones.
    /// </summary>
    static IEnumerable<string> Unread =>
        GMNotices
            .All.Select(notice => notice.messageId)
            .Where(id => !UserNoticeCheckSaveClass.Contains(id));

    protected override void OnEnable()
    {
        Watch(typeof(GMNotices), nameof(GMNotices.Changed), Reload);
        base.OnEnable();
        CheckAllNotices();
    }

    /// <summary>
    /// Notices that arrive while the tab is open are only reloaded, and get stored here. Clearing
    /// comes second because CheckAllNotices fills fresh again; the other way round, they would
    /// still be marked on the next visit.
    /// </summary>
    protected override void OnDisable()
    {
        CheckAllNotices();
        fresh.Clear();
    }

    protected override void Reload()
    {
        fresh.UnionWith(Unread);
        Show(GMNotices.All);
    }

    /// <summary>Marks all notices as read.</summary>
    public static void CheckAllNotices()
    {
        if (!HasNewNotice)
            return;
        // Copies the ids before any is stored: Unread filters by the very collection that the loop
        // adds to.
        fresh.UnionWith(Unread);
        foreach (string id in fresh)
            UserNoticeCheckSaveClass.Add(id);
        UserNoticeCheckSaveClass.Save();
    }

    sealed class GMNoticeItem : InboxRow<GMNotice>
    {
        readonly TextTag newTag = new(CoralLow)
        {
            Pivot = (1, .5f),
            At = (Left + Inner, 54),
            Term = Texts + "New",
        };
        readonly Label urlLabel = Labels.Words(Vec2.Zero, 610, 28, TextQuiet, 0);
        readonly PaperButton urlButtonGO = new()
        {
            Size = (280, 88),
            TextSize = 34,
            Paper = ButtonPaper.Night,
            Term = Texts + "OpenLink",
        };

        public GMNoticeItem()
            : base("Goods/letter")
        {
            title.Size = (650, title.Height);
            // Attached once, so it reads Item at the click and opens the link of the notice the
            // row shows by then.
            urlButtonGO.Clicked += () => Desktop.Browse(Item.url);
        }

        protected override Node[] Nodes => [.. base.Nodes, newTag, urlLabel, urlButtonGO];

        protected override void Show()
        {
            (title.Text, message.Text) = (Plain(Item.title), Plain(Item.message));
            float y = ShowHead(Item.dateTime);
            // Asks fresh and not the stored ids, which may already count this notice as read.
            paper.IsLit = newTag.Active = fresh.Contains(Item.messageId);
            var link = Desktop.PageOf(Item.url);
            // Without a usable link both parts are hidden and the row ends 20 below the message;
            // with one it gets 116, enough for the 88 high button.
            urlLabel.Active = urlButtonGO.Active = link != null;
            // The address is shown without a user name, which could pose as the host.
            urlLabel.Text = link == null ? "" : Plain(link.IdnHost + link.PathAndQuery);
            (urlLabel.At, urlButtonGO.At) = ((Left, y + 44), (Left + Inner - 140, y + 44));
            Size = (Width, y + (link == null ? 20 : 116));
        }
    }
}
