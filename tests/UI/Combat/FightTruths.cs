/*
 * Compares what the screen of a fight shows with the state of the fight, reporting each pair
 * through Expect. Two readers hang on the Stepped event of the game and follow what passes by:
 * banners, and orbs on their way, for which the last frame is kept in a field. The Look override
 * checks the resting screen, going from the monsters to the player, the orbs and the hand;
 * IsWaiting tells when the screen rests. The checks only read and change nothing in the fight.
 */
namespace Morvellan.Tests;

/// <summary>Follows the screen of a fight.</summary>
sealed class FightTruths : Truths
{
    /// <summary>The drawn orbs, with their place and size in the last frame.</summary>
    Dictionary<Orb, (Vec2 Place, float Size, bool HasArrived)> orbs = [];

    public FightTruths(Headless game)
        : base(game)
    {
        game.Stepped += ReadBanners;
        game.Stepped += FollowOrbs;
    }

    /// <summary>
    /// A null fails these patterns, so without a view, a hand or a ghost in the hand the answer is
    /// false. An open popup, a dragged card or a cast in progress also means that the screen is not
    /// at rest.
    /// </summary>
    protected override bool IsWaiting =>
        CombatView.Instance is { IsAwaitingMove: true } view
        && PlayedRun.Popup == null
        && view.Find<SpellBookScrollView>() is { IsDragging: false, Ghost.IsCast: false };

    /// <summary>
    /// Needs a view and a running fight; both are taken as present here.
    /// </summary>
    protected override void Look() => Look(CombatView.Instance!, Combat.Current!);

    void ReadBanners()
    {
        // The round is read from the leading digits of the last label, so a text such as "3rd"
        // would count as 3.
        foreach (
            var banner in Playing
                .OnScreen<TurnBanner>()
                .Where(it => it.Name == "MyTurn" && CombatView.Instance is { IsAwaitingMove: true })
        )
            Expect(
                "the round on the banner",
                $"{CombatData.RoundCounter}",
                string.Concat(banner.All<Label>().Last().Text.TakeWhile(char.IsDigit))
            );
    }

    /// <summary>New orbs come out of the bag, and paid ones go to the spent orbs.</summary>
    void FollowOrbs()
    {
        if (CombatView.Instance is not { IsActive: true } view)
            return;
        // Keeps the dictionary of the last frame, because the one built next replaces it and both
        // are needed to tell which orbs came and which left.
        var before = orbs;
        // HasArrived stays true once an orb has exceeded .9 of its size. An orb seen at .5, .95
        // and then .6 has arrived and is now leaving, while one seen only at .5 has not. A new orb
        // finds the default entry, which is false.
        orbs = view.Find<DrawnOrbs>()!
            .Children.OfType<Orb>()
            .ToDictionary(
                orb => orb,
                orb =>
                    (
                        Headless.Middle(orb),
                        orb.Scale.X,
                        orb.Scale.X > .9f || before.GetValueOrDefault(orb).HasArrived
                    )
            );
        // Only an orb first seen while still small is judged, since a larger one may already be
        // far from its pile.
        foreach (var (orb, (place, size, _)) in orbs)
            if (size < .7f && !before.ContainsKey(orb))
                Expect("the pile that a new orb comes from", "Bag", PileAt(place));
        // The last known place of a vanished orb is used. It must have been full-sized before and
        // small at the end, which leaves out orbs that vanish at full size or before they arrive.
        foreach (var (orb, (place, size, hasArrived)) in before)
            if (size < .7f && hasArrived && !orbs.ContainsKey(orb))
                Expect("the pile that a paid orb flies to", "Spent", PileAt(place));

        // Gives the pile whose middle is nearer, so an orb need not be exactly on it.
        string PileAt(Vec2 place) =>
            new[] { "Bag", "Spent" }.MinBy(term =>
                (Headless.Middle(PileOf(view, term)) - place).Length
            )!;
    }

    /// <summary>
    /// Finds a pile through its caption, whose parent is the pile. Single throws if the caption is
    /// missing or there twice.
    /// </summary>
    static Node PileOf(Node view, string term) =>
        view.All<Label>().Single(it => it.Term == $"ViewCombat/#{term}").Parent!;

    void Look(CombatView view, Combat fight)
    {
        // Views of dead monsters are left out; the count of the others must equal that of the
        // enemy camp further below.
        var monsters = view.All<CharacterEnemyView>().Where(it => it.Enemy.Health > 0).ToArray();
        foreach (var monster in monsters)
        {
            Look(monster, monster.Enemy);
            var puppet = monster.Find<MonsterPuppet>()!;
            Expect($"{monster.Enemy.characterId} is back in its place", Vec2.Zero, puppet.At);
            Expect($"{monster.Enemy.characterId} has its size", Vec2.One, puppet.Scale);
            Expect("a monster is aimed at", false, monster.IsAimedAt);
            Expect("a monster shows its plan", true, monster.All<EnemyIntention>().Any());
            // An attack of 5 that hits three times reads "5x3", a single one "5". Only the first
            // word of a tag is compared, so further words do not matter, and tags without text
            // stand for plans that are no attacks.
            Expect(
                $"the attacks that {monster.Enemy.characterId} plans",
                string.Join(
                    ", ",
                    from plan in monster.Enemy.Intentions()
                    where plan.Type.HasFlag(EEnemyActionType.Attack)
                    select plan.Repeat > 1 ? $"{plan.Value}x{plan.Repeat}" : $"{plan.Value}"
                ),
                string.Join(
                    ", ",
                    from tag in monster.All<EnemyIntention>()
                    where tag.Value.Text != ""
                    select tag.Value.Text.Split(' ')[0]
                )
            );
            foreach (var tag in monster.All<EnemyIntention>().Where(it => it.Value.Text != ""))
            {
                var tip = TooltipManager.GetTooltipInfo(tag);
                // The var pattern matches whatever the tuple holds and merely names its values;
                // the choice rests on repeat alone.
                Expect(
                    "the amount in the tooltip of an attack",
                    tag.Value.Text.Split(' ')[0],
                    tip.intentions[0] is var (_, value, repeat) && repeat > 1
                        ? $"{value}x{repeat}"
                        : $"{tip.intentions[0].value}"
                );
                Expect(
                    "the tooltip of an attack says whether it pierces",
                    tag.Value.Text.Contains("pierce"),
                    tip.keywords.Contains("PiercingHits")
                );
            }
            Expect(
                $"{monster.Enemy.characterId} is furious",
                monster.Enemy.Phase > 0,
                puppet.IsFurious
            );
        }
        Expect("the number of monsters", fight.EnemyCamp.Characters.Count(), monsters.Length);
        // Lists the same camp positions twice, sorted by themselves and by place on the screen.
        // Monsters 0, 1 and 2 at x 300, 100 and 500 would give "0, 1, 2" against "1, 0, 2".
        Expect(
            "the monsters from left to right",
            string.Join(
                ", ",
                monsters.OrderBy(it => it.Enemy.CampPos).Select(it => it.Enemy.CampPos)
            ),
            string.Join(", ", monsters.OrderBy(it => it.At.X).Select(it => it.Enemy.CampPos))
        );
        Look(view.Find<PlayerPanel>()!, fight.ThePlayer);
        LookAtOrbs(view, fight.Stage.playerCombat!.SpellBook);
        LookAtHand(view, fight.Book);

        bool canCast = fight.Book.Available.Any();
        // The arrow is due only when no card can be cast and at least one was used this turn, so a
        // turn that begins without castable cards shows none.
        Expect(
            "an arrow points at the end of the turn",
            !canCast && CombatData.UsedCountTurn > 0,
            view.All<Picture>().Any(it => it.Path == "Icon/plain-arrow")
        );
        var endTurn = PlayedFight.ButtonOf(view, "ViewCombat/#EndTurn");
        foreach (var arrow in view.All<Picture>().Where(it => it.Path == "Icon/plain-arrow"))
            Expect("the arrow stands above its button", endTurn.At.X, arrow.At.X);
        Expect("the turn can be ended", true, endTurn.Interactable);
        Expect(
            "the round on the button",
            $"{CombatData.RoundCounter}",
            string.Concat(endTurn.All<Label>().Last().Text.Where(char.IsDigit))
        );
    }

    void Look(Node panel, Character who)
    {
        string name = (who as CharacterEnemy)?.characterId ?? "the player";
        var bar = panel.Find<Bar>()!;
        Expect($"the health of {name}", $"{who.Health}/{who.HealthMax}", bar.Text.Replace(" ", ""));
        Expect($"the bar of {name}", who.BarShares, (bar.Value, bar.Backing));
        // No shield means no text at all, not a zero. Joining the texts makes a second shield
        // value show up as a difference.
        Expect(
            $"the shield of {name}",
            who.Shield > 0 ? $"{who.Shield}" : "",
            string.Concat(panel.All<ShieldValue>().Select(it => it.Value.Text))
        );
        // Order counts here: icons must follow HeldBuffs. The value is expected only for buffs
        // that show one, and Single demands that each icon explains exactly one buff.
        Expect(
            $"the buffs of {name}",
            Join(who.HeldBuffs.Select(it => (it.Type, it.Info.showValue ? $"{it.Value}" : ""))),
            Join(
                panel
                    .All<BuffIcon>()
                    .Select(it =>
                        (TooltipManager.GetTooltipInfo(it).buffs.Single().Key, it.Value.Text)
                    )
            )
        );

        static string Join(IEnumerable<(EBuff, string)> buffs) => string.Join(", ", buffs);
    }

    void LookAtOrbs(CombatView view, SpellBookCombat book)
    {
        var drawn = view.Find<DrawnOrbs>()!;
        var slots = drawn.All<Slot>().ToArray();
        var counts = drawn.All<Label>().ToArray();
        // The index of a slot doubles as the number of its element, and the labels are read by the
        // same index. Slots, labels and EElement must therefore keep the same order.
        foreach (var (i, slot) in slots.Index())
        {
            var held = book
                .drawed.Where(it => it.Category == (EElement)i)
                .Select(it => it.Orb.type);
            Expect($"the colour around the {(EElement)i} orbs", ((EElement)i).Tones.Main, slot.Rim);
            // An orb belongs to the slot that covers its middle on the screen, whatever its parent
            // is. Join sorts both sides, so the order within a slot is free.
            var shown = drawn
                .All<Orb>()
                .Where(orb => slot.Covers(slot.FromScreen(Headless.Middle(orb))))
                .Select(orb => orb.Element);
            Expect($"the {(EElement)i} orbs", Join(held), Join(shown));
            // Grey orbs are shown but not counted: a slot with two red orbs and a grey one shows
            // three orbs and the number 2.
            int paying = held.Count(it => it != EElement.Grey);
            Expect($"the number of {(EElement)i} orbs", $"{paying}", counts[i].Text);
        }
        Expect(
            "the orbs that are drawn each turn",
            $"{PlayedFight.Book.DrawEnerge}",
            Beside("Draw")
        );
        Expect("the orbs that can be kept", $"{PlayedFight.Book.ElementCapacity}", Beside("Keep"));
        Expect("the orbs in the bag", book.unused.Count, InPile("Bag"));
        Expect("the spent orbs", book.used.Count, InPile("Spent"));

        int InPile(string term) => PileOf(view, term).All<Orb>().Count();

        // Reads the number next to a caption as the last label under the same parent.
        string Beside(string term) =>
            view.All<Label>()
                .Single(it => it.Term == $"ViewCombat/#{term}")
                .Parent!.All<Label>()
                .Last()
                .Text;

        static string Join(IEnumerable<EElement> orbs) => string.Join(", ", orbs.Order());
    }

    /// <summary>
    /// Of the open card, the orbs that are missing are hollow, and a note says why it cannot be cast.
    /// </summary>
    void LookAtHand(CombatView view, SpellBookCharacter book)
    {
        foreach (var shortcut in view.All<OrbCount>())
        {
            // Cards with a snack count as Rainbow whatever their type; the others count under the
            // element of their type.
            var castable = book.Available.Where(card =>
                shortcut.Element
                == (card.Info.SnackId != ESnack.None ? EElement.Rainbow : (EElement)card.Info.type)
            );
            Expect(
                $"the castable {shortcut.Element} cards",
                $"{castable.Count()}",
                shortcut.Number.Text
            );
            Expect(
                $"the shortcut to {shortcut.Element} cards works",
                castable.Any(),
                shortcut.Interactable
            );
            Expect(
                $"the shortcut to {shortcut.Element} cards shows an orb",
                shortcut.Element != EElement.Rainbow,
                shortcut.Find<Orb>() != null
            );
        }
        var hand = view.Find<SpellBookScrollView>()!;
        Expect("the places of lifted cards", 0, hand.All<CardPocket>().Count());
        // The open card is the one drawn on top, the child with the highest Order that holds a
        // Spell. It is null when the hand is empty.
        var open = hand.Children.Where(it => it.Find<Spell>() != null).MaxBy(it => it.Order);
        bool isProtected =
            open?.Find<Spell>()!.GetCore() is { } core
            && ActionManager.ProtectionFrom(core, Combat.Current!.EnemyCamp.Characters) != null;
        // A castable card glows without a note, or with one if an enemy is protected from it:
        // (true, 0) or (true, 1). A card that cannot be cast has no glow and one note: (false, 1).
        if (open != null)
            Expect(
                "the open card glows, or a note says why it cannot be cast or hurts nobody",
                book.Available.Contains(open.Find<Spell>()!.GetCore()!)
                    ? (true, isProtected ? 1 : 0)
                    : (false, 1),
                (hand.All<CardLight>().Any(it => it.Alpha > 0), CardTests.Notes.Length)
            );
        foreach (var print in hand.All<Spell>())
        {
            var card = print.GetCore()!;
            var face = print.Find<SpellCard>()!;
            // A card without elements costs nothing and must show no orbs. Reinforced orbs differ
            // from plain ones of the same colour.
            Expect(
                $"the orbs that {card.Id} costs",
                string.Join(", ", card.Info.elements ?? []),
                string.Join(
                    ", ",
                    face.All<Orb>().Select(orb => new SElement(orb.Element, orb.IsReinforced))
                )
            );
            Expect(
                $"{card.Id} looks castable",
                book.Available.Contains(card),
                face.State == CardState.Ready
            );
            // A number is due only while the card cools and belongs to the Spells of the book. A
            // missing or inactive label counts as empty text.
            Expect(
                $"the turns for which {card.Id} cools",
                card.Cooltime > 0 && book.Spells.Contains(card) ? $"{card.Cooltime}" : "",
                face.StateValue is { Active: true, Text: var turns } ? turns : ""
            );
            // Only fully visible strips are judged. A card whose strip lies left of the open card
            // must show its left edge, as the open card covers the rest; on the other side it is
            // the right edge.
            if (
                open != null
                && face.Form is CardForm.LeftEdge or CardForm.RightEdge
                && print.FindAbove<Cutout>() is { Alpha: 1 } strip
            )
                Expect(
                    $"{card.Id} shows the edge that the open card leaves free",
                    Headless.Middle(strip).X < Headless.Middle(open).X
                        ? CardForm.LeftEdge
                        : CardForm.RightEdge,
                    face.Form
                );
        }
    }
}
