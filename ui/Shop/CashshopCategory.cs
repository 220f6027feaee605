namespace MorvellanUI;

/// <summary>A block of the shop: a heading with its widgets below it.</summary>
public abstract class ShopBlock : Column, IInitByJson
{
    protected ShopBlock(float titleSize)
    {
        (Size, Fit, Align, Spacing) = ((ShopWidgets.Width, 0), Fit.Height, (.5f, 0), (0, 14));
        title = ShopWidgets.Heading(titleSize);
        (title.Anchor, title.Pivot, title.At) = ((0, .5f), (0, .5f), (8, 0));
        Add(new Node { Size = (ShopWidgets.Width, titleSize + 16), Children = [title, notes] });
    }

    protected Label title { get; }

    /// <summary>The comment and the timer, at the right end of the heading.</summary>
    protected Row notes { get; } =
        new()
        {
            Anchor = (1, .5f),
            Pivot = (1, .5f),
            At = (-8, 0),
            Fit = Fit.Both,
            Align = Vec2.Half,
            Spacing = (16, 0),
        };

    public virtual void Initialize(ShopNode node)
    {
        title.Term = "IAP/" + node.Name;
        ShopWidgets.AddAll(this, node.Content);
    }
}

/// <summary>A block that has a shortcut. Its name is that of its node.</summary>
public sealed class CashshopCategory() : ShopBlock(titleSize: 48)
{
    /// <summary>The name of the icon on the shortcut.</summary>
    public string icon { get; private set; } = "shop";

    public override void Initialize(ShopNode node)
    {
        base.Initialize(node);
        if (node["icon"].Text is { } named && Textures.Find($"Icon/{named}") != null)
            icon = named;
        if (node["content"] == null)
            return;
        if (ShopWidgets.Create(node["commentPrefab"].Text) is { } comment)
            notes.Add(comment);
        if (
            node["timeRemaining"].Text is { } until
            && ShopWidgets.Create(node["timeRemainingPrefab"].Text) is { } timer
        )
        {
            notes.Add(timer);
            if (until == "dailyRefresh")
                timer
                    .Find<TimeRemaining>()
                    ?.untilTimestamp = ClientData.NextDayUtc.ToUnixMilliseconds();
        }
    }
}

/// <summary>A titled part of a category, marked with the colour of its tiles.</summary>
public sealed class CashshopSubCategory() : ShopBlock(titleSize: 36)
{
    public override void Initialize(ShopNode node)
    {
        base.Initialize(node);
        title.OutlineColour = Mix(ShopWidgets.ColourOf(node) ?? Ink, Ink, .6f);
    }
}
