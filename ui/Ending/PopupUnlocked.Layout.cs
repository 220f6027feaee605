namespace MorvellanUI;

partial class PopupUnlocked
{
    readonly NoticePage page = new();
    readonly Label conditionText = NoticePage.Text();

    public PopupUnlocked()
    {
        HidesOnClick = true;
        page.Body.Add(conditionText);
        page.AddButton("Common/#Take", () => Hide());
    }

    protected override Node Page => page;

    protected override AudioClip? Sound => Sounds.Gain;

    static Node SpellOf(string id) => new Spell { Id = id };

    static Node RelicOf(string id) => PopupNoticeGet.Box(box => box.SetRelic(id));

    static Node BanSlotOf(PickKind kind, int index)
    {
        var slot = BanSlot.Of(kind).Init(index);
        slot.At = (120, 82);
        return new()
        {
            Size = (240, 212),
            Children =
            [
                slot,
                Labels.Title((120, 186), 230, 34, Colours.Text).Saying($"Loadout/#{kind}"),
            ],
        };
    }

    static Node EventOf(string name)
    {
        var shown = SpecialEventManager.GetEvent(name)!;
        var picture = new EventPicture { Scene = shown.PictureName, Size = (702, 396) };
        var title = NoticePage.Text(44, shown.GetTitleTerm());
        title.Face = Fonts.Title;
        return new Column
        {
            Fit = Fit.Both,
            Align = (.5f, 0),
            Spacing = (0, 16),
            Children = [new PictureWindow(picture) { Size = picture.Size }, title],
        };
    }

    /// <summary>Cards stand two in a row, everything else one below the other.</summary>
    void Place(Node[] items)
    {
        foreach (var row in items.Chunk(items[0] is Spell ? 2 : 1))
            page.Body.Add(
                new Row
                {
                    Fit = Fit.Both,
                    Spacing = (16, 0),
                    Children = row,
                }
            );
    }
}
