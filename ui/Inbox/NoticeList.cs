/*
 * Lists the waiting presents, newest first, and asks the server to pay out one or all of them.
 * Taking a present does not touch the list: ReceiveNotices only sends the request, and the row
 * goes when ClientData reports the deletion and Reload runs. Each row shows its texts, date and
 * rewards at once, and fills in the sender's name when the profile arrives.
 */
namespace MorvellanUI;

/// <summary>
/// The presents that wait in the account. One leaves the list when the server has paid it.
/// </summary>
public sealed class NoticeList()
    : InboxPanel<ReceiveNoticeData>(
        new(scenery),
        "Goods/daily",
        () => new PresentItem(),
        "NoPresent"
    )
{
    static readonly Scenery scenery = Horizon.Of(LanternMarsh.Colours, 500, 130);

    readonly PaperButton ReceiveAllButton = new()
    {
        At = (896, 274),
        Size = (320, 88),
        Paper = ButtonPaper.Lamp,
        Term = "Pages/#TakeAll",
    };

    public static bool HasNotice => ClientData.GetReceivedNoticeList().Count > 0;

    /// <summary>
    /// LobbyNotice.AnnounceDaily relies on this; the day's gift is recognised by its term alone.
    /// </summary>
    public static bool HasDaily =>
        ClientData.GetReceivedNoticeList().Any(present => present.term == "DailyAttend");

    protected override Node[] Nodes => [.. base.Nodes, ReceiveAllButton];

    /// <summary>
    /// Sends the key "all" in place of a single present's key. With nothing waiting, a message is
    /// shown and no request goes out.
    /// </summary>
    public static void ReceiveAll()
    {
        if (HasNotice)
            ReceiveNotices("all").Forget();
        else
            ViewManager.Show<PopupNoticeNo>().SetError("ViewCombat/#UI_NothingToReceive", "");
    }

    protected override void OnCreate() => ReceiveAllButton.Clicked += ReceiveAll;

    protected override void OnEnable()
    {
        Watch(
            typeof(ClientData),
            nameof(ClientData.OnNewNotice),
            (ReceiveNoticeData _, bool _) => Reload()
        );
        Watch(
            typeof(ClientData),
            nameof(ClientData.OnDelNotice),
            (ReceiveNoticeData _) => Reload()
        );
        base.OnEnable();
    }

    protected override void Reload()
    {
        // Sorted by ascending date and then reversed, which puts the newest on top; presents of
        // equal date come out in reverse of their stored order.
        Show([.. ClientData.GetReceivedNoticeList().OrderBy(present => present.date).Reverse()]);
        ReceiveAllButton.Interactable = HasNotice;
        // Brings the dots on the page's tabs up to date with the new list right away. Does nothing
        // if the panel is not inside a LobbyNotice.
        FindAbove<LobbyNotice>()?.UpdateSec();
    }

    static Task ReceiveNotices(string noticeKey) =>
        ServerCall.IsAccepted(async () =>
            (await FirebaseDatabase.SendReceiveNotices(noticeKey)).resultCode
        );

    sealed class PresentItem : InboxRow<ReceiveNoticeData>
    {
        const float RewardHeight = 78;

        readonly Node rewards = new();
        readonly PaperButton keyButton = new()
        {
            At = (Left + Inner - 110, 74),
            Size = (220, 88),
            Paper = ButtonPaper.Leaf,
            Term = "Common/#Take",
            Children = [new RedDot { Active = true }],
        };

        /// <summary>
        /// The key is read at the click, so the button takes the present the row shows at that
        /// moment.
        /// </summary>
        public PresentItem()
            : base("Goods/daily") => keyButton.Clicked += () => ReceiveNotices(Item.key).Forget();

        protected override Node[] Nodes => [.. base.Nodes, rewards, keyButton];

        protected override void Show()
        {
            // The title is chosen in this order: a known term, the plain title, then the general
            // word for a present.
            ShowText(title, Item.titleTerm, Item.title ?? Terms.Translate(Texts + "Present"));
            ShowText(message, Item.term, Item.message ?? "");
            // Needs the message to be set, as it measures its height. The date is held between 0
            // and 4294967295000 milliseconds, since FromUnixTimeMilliseconds throws on values
            // outside the range of DateTimeOffset.
            float y = ShowHead(
                DateTimeOffset.FromUnixTimeMilliseconds(
                    Math.Clamp(Item.date, 0, uint.MaxValue * 1000L)
                )
            );
            keyButton.Interactable = !Item.noticeReceived;
            RewardLook[] looks = [.. Item.GetGoods().Select(RewardLook.Of)];
            // Show can run again on the same row, so the rewards of the previous present are
            // removed first.
            rewards.Clear();
            // Rewards are stacked 78 apart: three of them start at y, y + 78 and y + 156, and the
            // row ends at y + 234 + 20.
            foreach (var (i, look) in looks.Index())
                rewards.Add(Reward(look)).At = (Left, y + i * RewardHeight);
            Size = (Width, y + looks.Length * RewardHeight + 20);
            ShowSender(Item);
        }

        static Button Reward(RewardLook look)
        {
            var amount = Labels.Title((88, RewardHeight / 2), 130, 36, Colours.Text, 0);
            amount.Text = look.Amount;
            var reward = new Button
            {
                Pivot = Vec2.Zero,
                Size = (230, RewardHeight),
                Children =
                [
                    new Picture(look.Picture)
                    {
                        At = (36, RewardHeight / 2),
                        Size = (72, 72),
                        IsOnPage = true,
                    },
                    amount,
                ],
            };
            reward.ExplainBy(() => NoteTooltip.Show(reward, look.Line));
            return reward;
        }

        /// <summary>A present can only name the terms that were written for presents.</summary>
        static void ShowText(Label label, string? term, string plain)
        {
            // Stands in until ShowSender has a name, and replaces the sender left from a present
            // shown here before.
            label.Set("FROM", "Unknown");
            if (term is { Length: > 0 } && Terms.Has(Texts + term))
                label.Term = Texts + term;
            else
                label.Text = Plain(plain);
        }

        /// <summary>
        /// A present without a userID keeps "Unknown" as its sender. Otherwise the profile is
        /// fetched without waiting, and the local Show below receives the name.
        /// </summary>
        void ShowSender(ReceiveNoticeData present)
        {
            if (present.userID is { Length: > 0 } sender)
                FirebaseDatabase.GetProfile(sender, Show).Forget();

            void Show(string name, string _)
            {
                // The row may have been given another present while the profile was on its way;
                // the late name must not land there.
                if (Item != present)
                    return;
                title.Set("FROM", Plain(name));
                message.Set("FROM", Plain(name));
            }
        }
    }
}
