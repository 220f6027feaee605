namespace MorvellanUI;

/// <summary>
/// How the player is doing: health, shield, buffs, and how many orbs he draws and keeps.
/// </summary>
public sealed class PlayerPanel : Node
{
    readonly Bar bar = new() { At = (375, 73), Size = (430, 38) };
    readonly ShieldValue shield = new() { At = (642, 74), Size = (84, 84) };
    readonly BuffRow buffs = new(16, 1, 44) { At = (164, 102), Pivot = Vec2.Zero };
    readonly Note draw = new("ViewCombat/#Draw") { At = (815, 76) },
        keep = new("ViewCombat/#Keep") { At = (981, 76) };

    CharacterPlayer? player;

    public PlayerPanel()
    {
        Size = (Screen.Width, 160);
        Pivot = Vec2.Zero;
        IsTouchable = true;
        Add(new ExplainedByTouch());
    }

    /// <summary>where effects on the player begin and end</summary>
    public Portrait Portrait { get; } = new() { At = (86, 80) };

    public BuffRow Buffs => buffs;

    protected override Node[] Nodes => [Portrait, bar, shield, buffs, draw, keep];

    public void Watch(CharacterPlayer? watched)
    {
        player?.Changed -= Follow;
        player = watched;
        player?.Changed += Follow;
        Follow();
    }

    void Follow()
    {
        if (player == null)
            return;
        bar.Value = player.HealthRate;
        bar.Text = $"{player.Health} / {player.HealthMax}";
        shield.Active = player.Shield > 0;
        shield.Value.Text = $"{player.Shield}";
        buffs.Show(player);
    }

    public void ShowOrbs(SpellBookCharacter book)
    {
        draw.Number = book.DrawEnerge;
        keep.Number = book.ElementCapacity;
    }

    protected override void OnDestroy() => player?.Changed -= Follow;

    /// <summary>a word and its number in a slot</summary>
    sealed class Note : Node
    {
        readonly Slot slot = new() { Round = 16, Depth = .55f };
        readonly Label word = new()
        {
            Face = Fonts.Label,
            TextSize = 27,
            MinSize = 18,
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

        public Note(string term)
        {
            Size = (150, 48);
            word.Term = term;
        }

        public int Number
        {
            set => number.Text = $"{value}";
        }

        protected override Node[] Nodes => [slot, word, number];

        protected override void Arrange()
        {
            slot.Fill();
            word.Fill(18, 4, 52, 4);
            number.Fill(18, 4, 18, 4);
        }
    }
}
