/*
 * Composes the picture of a fight from fixed numbers and texts, with no combat behind it. Each
 * helper returns the nodes of one region at absolute places, and Combat spreads them into the
 * children of one board. The places assume a sheet 1080 wide: the Valance covers that width from
 * 996 down to 1920, and the player's controls are added after it. Moving a region therefore means
 * changing the numbers in its helper.
 */
namespace Morvellan.Gallery;

public static class CombatMock
{
    /// <summary>A static mock-up of the monsters' plates and the player's controls.</summary>
    public static Node Combat() =>
        new Board
        {
            Children =
            [
                .. Intentions(),
                .. Plate(
                    196,
                    826,
                    220,
                    31,
                    52,
                    0,
                    Buff(EBuff.Anger, "2"),
                    Buff(EBuff.Wounded, "3")
                ),
                .. Plate(554, 858, 240, 40, 40, 8, Buff(EBuff.Armor, "4")),
                .. Plate(
                    884,
                    826,
                    220,
                    18,
                    36,
                    0,
                    Buff(EBuff.Poisoned, "6"),
                    Buff(EBuff.Electricity, "1"),
                    Buff(EBuff.Inattentive, "12")
                ),
                new RunBar(),
                new Valance
                {
                    At = (540, 1458),
                    Size = (1080, 924),
                    StandsUp = true,
                },
                .. Player(),
                .. Orbs(),
                .. Hand(),
                .. Bottom(),
            ],
        };

    /// <summary>
    /// Sets no place, because the icons go into a Row, which arranges them.
    /// </summary>
    static BuffIcon Buff(EBuff kind, string value) =>
        new() { Kind = kind, Value = { Text = value } };

    /// <summary>
    /// The tags stand above the plates made in Combat. The two in the middle, at 494 and 586, lie
    /// 46 to either side of 540 and belong together as one monster's two intentions.
    /// </summary>
    static IEnumerable<Node> Intentions() =>
        [
            new IntentionTag
            {
                At = (196, 409),
                Picture = { Path = "Sticker/broadsword" },
                Value = { Text = "14" },
            },
            new IntentionTag
            {
                At = (494, 367),
                Picture = { Path = "Sticker/shield" },
                Colour = IntentionTag.Shield,
            },
            new IntentionTag
            {
                At = (586, 367),
                Picture = { Path = "Sticker/upgrade" },
                Colour = IntentionTag.Buff,
            },
            new IntentionTag
            {
                At = (884, 397),
                Picture = { Path = "Sticker/plain-dagger" },
                Value = { Text = "4×3" },
            },
        ];

    /// <summary>
    /// Here x is the middle of the plate and y its upper edge: the bar is 26 high and centred 13
    /// below y. The value most must not be zero, as it divides the health. For the first plate, 31
    /// of 52 fills the bar to about .6, centred at y 839.
    /// </summary>
    static IEnumerable<Node> Plate(
        float x,
        float y,
        float width,
        int health,
        int most,
        int shield,
        params BuffIcon[] buffs
    )
    {
        yield return new Bar
        {
            At = (x, y + 13),
            Size = (width, 26),
            Value = health / (float)most,
            Text = $"{health}/{most}",
        };
        // Without a shield no node is made at all. The middle plate has 8, so its shield stands
        // just outside the left end of the bar, at 554 - 120 - 18 = 416.
        if (shield > 0)
            yield return new ShieldValue
            {
                At = (x - width / 2 - 18, y + 12),
                Value = { Text = $"{shield}" },
            };
        // The row takes its size from its icons, so one, two or three buffs need no width worked
        // out here.
        yield return new Row
        {
            At = (x, y + 61),
            Fit = Fit.Both,
            Spacing = (7, 0),
            Children = buffs,
        };
    }

    /// <summary>
    /// The health bar reaches from 160 to 590, and the shield stands beyond its right end. The
    /// suffix in 80f matters: with whole numbers the division would give 0 instead of .775. The
    /// buff row has a fixed size and a pivot at its corner, so its place is the upper left and not
    /// the middle.
    /// </summary>
    static IEnumerable<Node> Player() =>
        [
            new PlayerPortrait { At = (86, 1040) },
            new Bar
            {
                At = (375, 1033),
                Size = (430, 38),
                Value = 62 / 80f,
                Text = "62 / 80",
            },
            new ShieldValue
            {
                At = (642, 1034),
                Size = (84, 84),
                Value = { Text = "12" },
            },
            new Row
            {
                At = (164, 1062),
                Pivot = Vec2.Zero,
                Size = (400, 44),
                Spacing = (12, 0),
                Children =
                [
                    Buff(EBuff.Illumination, "6"),
                    Buff(EBuff.MagicPower, "3"),
                    Buff(EBuff.Reflect, "5"),
                    Buff(EBuff.Stardust, "1"),
                ],
            },
            .. Note(740, "Draw", "5"),
            .. Note(906, "Keep", "2"),
        ];

    /// <summary>
    /// Here x is the left edge. All three nodes are centred at x + 75, half the slot's width. Both
    /// labels use the same box, 18 in from each side, with the word aligned left and the number
    /// right, so a long word and a long number would meet.
    /// </summary>
    static IEnumerable<Node> Note(float x, string text, string number) =>
        [
            new Slot
            {
                At = (x + 75, 1036),
                Size = (150, 48),
                Round = 16,
                Depth = .55f,
            },
            new Label
            {
                At = (x + 75, 1036),
                Size = (114, 40),
                Face = Fonts.Label,
                TextSize = 27,
                Colour = CreamQuiet,
                Align = (0, .5f),
                Text = text,
            },
            new Label
            {
                At = (x + 75, 1036),
                Size = (114, 40),
                Face = Fonts.Title,
                TextSize = 36,
                Align = (1, .5f),
                Text = number,
            },
        ];

    static IEnumerable<Node> Orbs()
    {
        // One inner array for each slot. The orbs get their place and glow in the loop below, and
        // those written as new() keep the default element.
        Orb[][] drawn =
        [
            [new(), new(), new() { Element = EElement.Rainbow }],
            [new() { Element = EElement.Blue }, new() { Element = EElement.Grey }],
            [new() { Element = EElement.Yellow, IsReinforced = true }],
            [new() { Element = EElement.Purple }],
        ];
        for (int i = 0; i < drawn.Length; i++)
        {
            // The step of 261 is the slot's width of 249 and a gap of 12. The fourth slot starts
            // at 807 and ends at 1056, which leaves the same 24 at the right as at the left.
            float x = 24 + i * 261;
            // The slot comes before its orbs and its number. Its rim is coloured by casting the
            // index, so the order of the arrays in drawn has to follow the order of EElement.
            yield return new Slot
            {
                At = (x, 1120),
                Pivot = Vec2.Zero,
                Size = (249, 86),
                Round = 24,
                Depth = .7f,
                Rim = ((EElement)i).Tones.Main,
            };
            for (int k = 0; k < drawn[i].Length; k++)
            {
                // Orbs stand 60 apart, on the middle line of the slot at 1120 + 43. The second orb
                // of the second slot is at 285 + 42 + 60 = 387.
                drawn[i][k].At = (x + 42 + k * 60, 1163);
                drawn[i][k].Glow = .8f;
                yield return drawn[i][k];
            }
            // The number is chosen by slot and not counted from the orbs: the first slot shows 3
            // and the others 1, also the second, which holds two orbs.
            yield return new Label
            {
                At = (x + 190, 1163),
                Size = (78, 60),
                Face = Fonts.Title,
                TextSize = 48,
                Align = (1, .5f),
                Text = $"{(i == 0 ? 3 : 1)}",
            };
        }
    }

    /// <summary>
    /// Fills in only what is printed on the card; place, scale, turn and state are set by Hand. The
    /// picture is a name within Textures/Spells, and the cost orbs are kept in the order given.
    /// </summary>
    static SpellCard Card(
        string picture,
        EElement element,
        string title,
        string text,
        string cooldown,
        params CostOrb[] cost
    ) =>
        new()
        {
            Picture = { Path = $"Textures/Spells/{picture}" },
            Element = element,
            Title = { Text = title },
            Text = { Text = text },
            Cooldown = { Label = { Text = cooldown } },
            Cost = cost,
        };

    static IEnumerable<Node> Hand()
    {
        // Shared by several cards. A with expression makes a changed copy, so marking one cost as
        // unpaid leaves the others as they are.
        CostOrb red = new(EElement.Red),
            blue = new(EElement.Blue),
            yellow = new(EElement.Yellow);
        // The order counts: each card takes the entry of places with the same index, and the loop
        // below picks states and the reinforced card by index. A sixth card would need a sixth
        // place.
        var cards = new[]
        {
            Card(
                "MagicSpear",
                EElement.Red,
                "Magic Spear",
                "<color=red>8</color> pierce",
                "2",
                red,
                blue with
                {
                    IsPaid = false,
                }
            ),
            Card(
                "FrozenShield",
                EElement.Blue,
                "Frozen Shield",
                "<color=blue>12</color> shield",
                "3",
                blue,
                yellow with
                {
                    IsPaid = false,
                },
                yellow with
                {
                    IsPaid = false,
                }
            ),
            Card(
                "Fireball",
                EElement.Red,
                "Fireball",
                "<color=red>7</color> damage",
                "1",
                red,
                red
            ),
            Card(
                "Illumination",
                EElement.Yellow,
                "Illumination +",
                "<color=yellow>+6</color> light",
                "1",
                yellow,
                yellow with
                {
                    IsPaid = false,
                }
            ),
            Card(
                "GrowingFlame",
                EElement.Red,
                "Growing Flame",
                "Deal <color=red>9</color> damage. Each cast adds <color=red>3</color> more until the fight ends.",
                "2",
                red,
                yellow
            ),
        };
        (Vec2 At, float Scale, float Turn)[] places =
        [
            ((54, 1490), .74f, -3.4f),
            ((1028, 1490), .74f, 3.4f),
            ((254, 1480), .82f, -1.8f),
            ((826, 1480), .82f, 1.8f),
            ((540, 1504), 1, 0),
        ];
        for (int i = 0; i < cards.Length; i++)
        {
            // The places run from the outer cards inwards, so the last card is the one in the
            // middle, the only one in large form, at full scale and without a turn.
            cards[i].IsSmall = i < 4;
            // Fireball and Growing Flame are ready; the other three, whose costs include an unpaid
            // orb, are short.
            cards[i].State = i is 2 or 4 ? CardState.Ready : CardState.Short;
            cards[i].IsLit = true;
            // Index 3 is Illumination, whose title already carries the plus sign as text.
            cards[i].IsReinforced = i == 3;
            (cards[i].At, cards[i].Turn) = (places[i].At, places[i].Turn);
            cards[i].Scale = (places[i].Scale, places[i].Scale);
        }
        return cards;
    }

    static IEnumerable<Node> Bottom()
    {
        // Here x is the left edge of a group 120 to 136 wide: the picture covers the first 70, the
        // number starts at x + 76, and the caption runs below from x to x + 120. The groups start
        // 152 apart.
        foreach (
            var (x, icon, number, text) in new[]
            {
                (30f, "swap-bag", "14", "Bag"),
                (182f, "recycle", "6", "Spent"),
            }
        )
        {
            yield return new Picture($"Sticker/{icon}")
            {
                At = (x + 35, 1823),
                Size = (70, 70),
                Colour = Haze,
            };
            yield return new Label
            {
                At = (x + 106, 1830),
                Size = (60, 50),
                Face = Fonts.Title,
                TextSize = 42,
                Align = (0, .5f),
                Wraps = false,
                Text = number,
            };
            yield return new Label
            {
                At = (x + 60, 1884),
                Size = (120, 34),
                Face = Fonts.Label,
                TextSize = 24,
                Colour = CreamQuiet,
                Align = (0, .5f),
                Text = text,
            };
        }
        // The index serves as element, place and number: the counters stand 70 apart from 361 to
        // 641 and show 8 down to 4.
        for (int i = 0; i < 5; i++)
        {
            float x = 361 + i * 70;
            yield return new OrbCount
            {
                At = (x, 1835),
                Element = (EElement)i,
                Number = { Text = $"{8 - i}" },
            };
        }
        yield return new RoundButton
        {
            At = (722, 1834),
            Size = (72, 72),
            Icon = "Icon/anticlockwise-rotation",
        };
        // Centred at 916 and 280 wide, the button ends at 1056, in line with the right edge of the
        // last orb slot.
        yield return new PaperButton
        {
            At = (916, 1836),
            Size = (280, 128),
            Paper = ButtonPaper.Lamp,
            Text = "End turn",
            TextSize = 46,
            Note = "Round 3",
        };
    }
}
