namespace MorvellanUI;

/// <summary>
/// The icons of a character's buffs, in the order gained. Icons shrink when there are so many that
/// the rows would be higher than the row's room.
/// </summary>
public sealed class BuffRow : Grid
{
    const float LineHeight = 1.3f;

    readonly int columns;
    readonly float side,
        room;

    public BuffRow(int columns, float side, float room)
    {
        (this.columns, this.side, this.room) = (columns, side, room);
        Fit = Fit.Both;
    }

    public void Show(Character holder)
    {
        var held = holder.HeldBuffs;
        Columns = columns;
        while (held.Count > Columns * (int)(room / LineHeight / SideAt(Columns)))
            Columns++;
        float side = SideAt(Columns);
        (CellSize, Spacing) = ((side, side), (side * .26f, side * (LineHeight - 1)));
        while (Children.Count > held.Count)
            Remove(Children[^1]);
        for (int i = 0; i < held.Count; i++)
        {
            if (i == Children.Count)
                Add(new HeldBuff());
            ((HeldBuff)Children[i]).Show(held[i]);
        }
    }

    float SideAt(int columns) => side * this.columns / columns;

    /// <summary>The icon of a buff, or the row itself if the buff is no longer shown.</summary>
    public Node IconOf(Buff buff) =>
        Children.OfType<HeldBuff>().FirstOrDefault(icon => icon.Buff == buff) ?? (Node)this;

    static void Remove(Node icon)
    {
        icon.Destroy();
        icon.Detach();
    }
}

/// <summary>A buff icon that shows the buff's tooltip when touched.</summary>
sealed class HeldBuff : BuffIcon, IExplained
{
    public HeldBuff()
    {
        IsTouchable = true;
        Add(new ExplainedByTouch());
    }

    public Buff? Buff { get; private set; }

    public void Show(Buff buff)
    {
        if (Buff?.Type != buff.Type)
            Kind = buff.Type;
        Buff = buff;
        Value.Text = buff.Info.showValue ? $"{buff.Value}" : "";
    }

    public void Explain(STooltip info) => info.Add(Buff!);
}
