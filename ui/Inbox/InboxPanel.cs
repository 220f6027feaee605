using System.Globalization;

namespace MorvellanUI;

/// <summary>A tab of the notice page: a list of letters under a scenery.</summary>
public abstract class InboxPanel<T> : Node
    where T : notnull
{
    protected const string Texts = "ViewLobby/#LobbyNotice_";
    const float LeafTop = 560;

    readonly ListView<T> list;
    readonly EmptyState NoNoticeLabel;
    readonly PageStage stage;
    readonly Picture emblem = new()
    {
        At = (540, 448),
        Size = (190, 190),
        Turn = -8,
    };

    protected InboxPanel(PageStage stage, string picture, Func<Cell<T>> makeCell, string emptyName)
    {
        (this.stage, emblem.Path) = (stage, picture);
        list = new(makeCell)
        {
            Pivot = (.5f, 0),
            At = (540, LeafTop + 30),
            Size = (1016, 1790 - LeafTop - 30),
            Spacing = 16,
            PaddingStart = 14,
            PaddingEnd = 60,
            Children = [new ScrollThumb()],
        };
        NoNoticeLabel = new($"{Texts}{emptyName}_Title", $"{Texts}{emptyName}_Hint")
        {
            At = (540, 1130),
        };
    }

    protected override Node[] Nodes => [stage, emblem, new PageLeaf(LeafTop), list, NoNoticeLabel];

    protected override void OnEnable()
    {
        Watch(typeof(Terms), nameof(Terms.LanguageChanged), Reload);
        Reload();
    }

    protected abstract void Reload();

    protected void Show(IReadOnlyList<T> letters) =>
        (list.Items, NoNoticeLabel.Active) = (letters, letters.Count == 0);
}

/// <summary>A row with a picture, a title, a date and a message, as tall as its content.</summary>
public abstract class InboxRow<T> : Cell<T>
{
    protected const string Texts = "ViewLobby/#LobbyNotice_";
    protected const float Left = 36,
        Inner = 984 - 2 * Left;
    const int MaxLetters = 4000;

    protected readonly ListRow paper = new ListRow().Filling();
    protected readonly Label title = Labels.Title((144, 54), 570, 40, Colours.Text, 0);
    protected readonly Label message = new()
    {
        Pivot = Vec2.Zero,
        At = (Left, 140),
        Size = (Inner, 0),
        Align = Vec2.Zero,
        Face = Fonts.Label,
        TextSize = 32,
        MaxLines = 60,
        Colour = Colours.Text,
    };
    readonly Label dateText = Labels.Words((144, 98), 400, 28, TextQuiet, 0);
    readonly Medallion medallion = new(96) { At = (80, 74) };

    protected InboxRow(string picture) => (Size, medallion.Picture.Path) = ((984, 0), picture);

    protected override Node[] Nodes => [paper, medallion, title, dateText, message];

    /// <summary>Makes a text from outside safe to show, and short enough to lay out.</summary>
    protected static string Plain(string text) =>
        Markup.Escape(text[..Math.Min(text.Length, MaxLetters)]);

    /// <summary>
    /// Call after the message is set. Returns the y at which the row's own content may begin.
    /// </summary>
    protected float ShowHead(DateTimeOffset? date)
    {
        dateText.Text = date is { } time
            ? WallClock
                .ToLocal(time.UtcDateTime)
                .ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture)
            : "";
        paper.IsOdd = Index % 2 == 1;
        message.Size = (Inner, 4000);
        message.Size = (Inner, message.Text == "" ? 0 : MathF.Ceiling(message.Preferred.Y));
        return message.At.Y + message.Height + 12;
    }
}
