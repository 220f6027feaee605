namespace Morvellan.Gallery;

public static class Popups
{
    [IntendedFault("A relic with a long name")]
    public static Node Reward() =>
        new Node
        {
            Size = (1080, 1920),
            Pivot = Vec2.Zero,
            Children =
            [
                Map.Tiles(),
                new Backdrop(),
                new LightRays { At = (540, 520), Size = (1520, 1520) },
                new PopupPage
                {
                    At = (540, 991),
                    Size = (968, 1042),
                    Title = "Victory!",
                    TitleSize = 72,
                    Children =
                    [
                        new Label
                        {
                            At = (484, 124),
                            Size = (900, 50),
                            TextSize = 32,
                            Colour = TextQuiet,
                            Align = Vec2.Half,
                            Text = "Pick what the marsh left behind.",
                        },
                        new Grid
                        {
                            At = (38, 180),
                            Pivot = Vec2.Zero,
                            Size = (892, 804),
                            CellSize = (284, 390),
                            Spacing = (20, 24),
                            Columns = 3,
                            Children = [.. Gifts()],
                        },
                    ],
                },
                new RunBar(),
                new PaperButton
                {
                    At = (540, 1644),
                    Size = (420, 116),
                    Text = "Leave the rest",
                },
                new Label
                {
                    At = (540, 1748),
                    Size = (900, 50),
                    TextSize = 28,
                    Colour = CreamQuiet,
                    Align = Vec2.Half,
                    Text = "5 gifts are still wrapped.",
                },
            ],
        };

    static IEnumerable<RewardCard> Gifts()
    {
        RewardCard Gift(
            RewardWrapping wrapping,
            string picture,
            string title,
            string note = "Choose 1 of 3"
        ) =>
            new()
            {
                Wrapping = wrapping,
                Picture = { Path = $"Reward/{picture}" },
                Title = { Text = title },
                Note = { Text = note },
            };

        yield return Gift(RewardWrapping.Spell, "Spell", "Spell");
        yield return Gift(RewardWrapping.Spell, "RareSpell", "Rare spell");
        var strengthen = Gift(
            RewardWrapping.Strengthen,
            "Strengthen",
            "마법 강화하기",
            "마법책의 마법"
        );
        strengthen.Count.Label.Text = "2";
        yield return strengthen;
        yield return Gift(RewardWrapping.Relic, "Relic", "A relic with a long name");
        var remove = Gift(RewardWrapping.Spell, "Remove", "Remove", "Done");
        remove.Interactable = false;
        yield return remove;
        yield return Gift(RewardWrapping.Boss, "Boss", "Boss box", "Once an act");
    }

    public static Node Event()
    {
        const string story =
            "An owl as wide as a barn door sits across the footbridge. “Light is dear this deep in the marsh,” it says, and one lamp-bright eye settles on your spell book. “The mist took three travellers before supper. Pay me, and my lantern burns until you are across. Or get your boots wet. I shall watch either way.”";
        var lost = Choice(
            928,
            "Choice/Ether",
            "Offer <color=red>2</color> ether. Gain a rare spell."
        );
        lost.Note.Text = "You have 1 ether";
        lost.Interactable = false;
        var pay = Choice(
            1044,
            "Relic/SmallLight",
            "Pay <color=red>40</color> gold. Gain the relic <color=blue>Small Light</color>.",
            true
        );
        pay.IsChosen = true;
        return new Node
        {
            Size = (1080, 1920),
            Pivot = Vec2.Zero,
            Children =
            [
                Map.Tiles(),
                new Backdrop(),
                new PopupPage
                {
                    At = (540, 1036),
                    Size = (1008, 1600),
                    Children =
                    [
                        new PictureWindow(
                            new Board(),
                            new Picture("Relic/SmallLight")
                            {
                                At = (468, 280),
                                Size = (360, 360),
                                Halo = .8f,
                            }
                        )
                        {
                            At = (504, 300),
                            Size = (936, 528),
                        },
                        new Ribbon
                        {
                            At = (504, 563),
                            Text = "The Toll Keeper",
                            TextSize = 54,
                        },
                        new Label
                        {
                            At = (504, 768),
                            Size = (904, 270),
                            LineHeight = 1.355f,
                            Colour = Colours.Text,
                            Text = story,
                        },
                        Choice(
                            680,
                            "Textures/Spells/Fireball",
                            "Hand over <color=blue>Fireball</color>. Gain <color=green>12</color> maximum health.",
                            true
                        ),
                        Choice(
                            804,
                            "Choice/Waves",
                            "Wade across. <color=green>60%</color>: push the mist back <color=green>2</color> rows. <color=red>40%</color>: lose <color=red>9</color> health."
                        ),
                        lost,
                        pay,
                    ],
                },
                new RunBar(),
            ],
        };
    }

    static ChoiceButton Choice(float y, string picture, string text, bool hasTooltip = false) =>
        new()
        {
            At = (40, y + 232),
            Pivot = Vec2.Zero,
            Picture = { Path = picture },
            Text = { Text = text },
            Help = { Active = hasTooltip },
        };
}
