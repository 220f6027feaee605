namespace Morvellan.Gallery;

public static class Popups
{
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
