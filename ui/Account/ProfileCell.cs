namespace MorvellanUI;

/// <summary>A picture with its name on a page. A click opens its tooltip.</summary>
public abstract class ProfileCell : Button
{
    readonly Picture picture = new()
    {
        At = (110, 76),
        Size = (136, 136),
        IsOnPage = true,
    };
    readonly Label name = new()
    {
        At = (110, 188),
        Size = (216, 72),
        Face = Fonts.Label,
        TextSize = 28,
        Colour = Colours.Text,
        Align = (.5f, 0),
    };

    protected ProfileCell()
    {
        Size = (220, 228);
        this.ExplainBy(() =>
        {
            TooltipManager.ClearTooltips();
            TooltipManager.Instance?.ShowCustomTooltip(CreateTooltip(), this);
        });
    }

    public Label Caption => name;

    protected override Node[] Nodes => [picture, name];

    protected abstract Node CreateTooltip();

    protected void Show(string picturePath, string nameTerm) =>
        (picture.Texture, name.Term) = (Textures.Get(picturePath), nameTerm);
}
