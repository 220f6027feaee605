namespace MorvellanUI;

/// <summary>
/// Shows the player's health, shield and buffs, and how many orbs are drawn and kept per turn.
/// </summary>
public sealed class PlayerPanel : Node
{
    [Allows(LayoutFault.Mismeasured, "The shield takes a part of the bar")]
    readonly Bar bar = new() { At = (375, 73), Size = (430, 38) };
    readonly ShieldValue shield = new() { At = (642, 68), Size = (76, 76) };
    readonly BuffRow buffs = new(44)
    {
        At = (164, 102),
        Pivot = Vec2.Zero,
        Space = (876, 58),
    };
    readonly CaptionedNumber draw = new("Draw") { At = (815, 76) },
        keep = new("Keep") { At = (981, 76) };

    CharacterPlayer? player;

    public PlayerPanel()
    {
        Size = (Screen.Width, 160);
        Pivot = Vec2.Zero;
        Portrait.IsTouchable = true;
        Portrait.Add(new ExplainedByTouch { Subject = buffs });
        bar.ExplainAs("Health");
        shield.ExplainWith(info => info.buffs[EBuff.Shield] = player!.Shield);
    }

    /// <summary>The node at which effects from or on the player start and end.</summary>
    public PlayerPortrait Portrait { get; } = new() { At = (86, 80) };

    public Node Health => bar;

    public Node Shield => shield;

    public BuffRow Buffs => buffs;

    /// <summary>Whether a node shows the wizard: the portrait, the health or the shield.</summary>
    public bool IsOfWizard(Node node) => node == Portrait || node == bar || node == shield;

    /// <summary>Shows how many orbs can be kept.</summary>
    public Node Keep => keep;

    protected override Node[] Nodes => [Portrait, bar, shield, buffs, draw, keep];

    public void Show(CharacterPlayer? shown)
    {
        Unwatch(player);
        player = shown;
        Watch(player, nameof(player.Changed), ShowStatus);
        ShowStatus();
    }

    void ShowStatus()
    {
        if (player == null)
            return;
        (bar.Value, bar.Backing) = player.BarShares;
        bar.Text = $"{player.Health}/{player.HealthMax}";
        shield.Active = player.Shield > 0;
        shield.Value.Text = $"{player.Shield}";
        buffs.Show(player);
    }

    public void ShowOrbs(SpellBookCharacter book)
    {
        draw.Number = book.DrawEnerge;
        keep.Number = book.ElementCapacity;
    }

    /// <summary>A caption and a number in a slot.</summary>
    sealed class CaptionedNumber : Node
    {
        readonly Slot slot = new() { Round = 16, Depth = .55f };
        readonly Label caption = new()
        {
            Face = Fonts.Label,
            TextSize = 28,
            MinSize = 28,
            MaxLines = 1,
            Colour = Colours.CreamQuiet,
            Align = (0, .5f),
        };
        readonly Label number = new()
        {
            Face = Fonts.Title,
            TextSize = 36,
            Align = (1, .5f),
        };

        public CaptionedNumber(string id)
        {
            Size = (156, 56);
            caption.Term = $"ViewCombat/#{id}";
            this.ExplainAs(id);
        }

        public int Number
        {
            set => number.Text = $"{value}";
        }

        protected override Node[] Nodes => [slot, caption, number];

        protected override void Arrange()
        {
            slot.Fill();
            caption.Fill(16, 4, 46, 4);
            number.Fill(18, 4, 18, 4);
        }
    }
}
