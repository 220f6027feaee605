namespace MorvellanUI;

/// <summary>A relic icon that opens its tooltip when clicked. Empty for an unknown id.</summary>
public sealed class RelicButton : RelicCell
{
    public RelicButton()
    {
        Clear();
        Add(new LongPress(Explain));
    }

    public string Id
    {
        get;
        set
        {
            field = value;
            bool isKnown = RelicDef.GetKey(value) != RelicDef.KEY_UNKNOWN;
            Picture.Texture = isKnown ? Textures.Get($"Relic/{value}") : null;
        }
    } = "";

    public new void Clear() => Id = RelicDef.GetKey(RelicDef.KEY_UNKNOWN);

    public override void Click()
    {
        base.Click();
        Explain();
    }

    void Explain()
    {
        if (RelicManager.TryGetInfo(Id, out _))
            TooltipManager.Explain(new() { relics = { [Id] = (-1, false) } }, this);
    }
}

/// <summary>A spell card that opens its tooltip when clicked. Empty for an unknown id.</summary>
public sealed class SpellButton : Button
{
    readonly SpellCard spell = new() { Pivot = Vec2.Zero };

    public SpellButton()
    {
        Size = spell.Size;
        Clear();
        Add(new LongPress(Explain));
    }

    public string Id
    {
        get;
        set
        {
            field = value;
            SetActive(SpellDef.GetKey(value) != SpellDef.KEY_UNKNOWN);
            if (spell.Active)
                spell.Show(new(value));
        }
    } = "";

    protected override Node[] Nodes => [spell];

    public void SetActive(bool active) => spell.Active = active;

    public new void Clear() => Id = SpellDef.GetKey(SpellDef.KEY_UNKNOWN);

    public override void Click()
    {
        base.Click();
        Explain();
    }

    void Explain()
    {
        if (SpellManager.TryGetInfo(Id, out _))
            TooltipManager.Explain(new() { spells = { Id } }, this);
    }
}
