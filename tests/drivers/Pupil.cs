namespace Morvellan.Drivers;

/// <summary>Does what a tutorial flow shows, knowing nothing but its hand and its holes.</summary>
public static class Pupil
{
    /// <summary>What the steps speak of, by the ends of their terms.</summary>
    static readonly Dictionary<string, Func<Node, bool>> subjects = new()
    {
        ["Combat_Orbs"] = it => it is DrawnOrbs,
        ["Combat_Attack"] = it => it is Spell { Id: "Fireball" },
        ["Combat_Plan"] = it => it is EnemyIntention,
        ["Combat_Shield"] = it => it is Spell { Id: "Shield" },
        ["Combat_EndTurn"] = it => it is Label { Term: "ViewCombat/#EndTurn" },
        ["Combat_NewOrbs"] = it => it is DrawnOrbs,
        ["Combat_Kept"] = it => it is Label { Term: "ViewCombat/#Keep" },
        ["Combat_Book"] = it => it is SpellBookScrollView,
        ["Map_Move"] = it => it is MapTile { TileData.Selectable: true },
        ["Map_Boss"] = it => it is MapTile { Face: TileFace.Boss },
        ["Map_Tiles"] = it => it is Label label && label.Term.StartsWith("ViewMap/#Note"),
        ["Map_Lake"] = it => it is MapTile { Face: TileFace.Lake },
        ["Map_Elite"] = it => it is MapTile { Face: TileFace.Elite },
        ["Map_EliteReach"] = it => it is MapTile { Face: TileFace.Elite },
        ["Map_EliteHere"] = it => it == MapView.Instance!.World.Curr,
        ["Tutorial/#Reward"] = it => it is RewardCard { Interactable: true },
        ["Prologue_Stars"] = it => it == TopView.Instance!.Stars,
        ["Prologue_Strongest"] = it => it is SpellBookScrollView,
        ["Prologue_Sulks"] = it => it is EnemyIntention,
        ["Prologue_Kicks"] = it => it is EnemyIntention,
        ["Prologue_KeepYellow"] = it => it is DrawnOrbs,
        ["Prologue_Light"] = it => Explains(it, EBuff.Illumination),
        ["Prologue_Purple"] = it => it is Spell { Id: "RedSpiral" },
        ["Prologue_Matchbox"] = it => Explains(it, EBuff.RedSpiral),
        ["Prologue_Thumbtack"] = it => it is SpellBookScrollView,
        ["Prologue_Wound"] = it => Explains(it, EBuff.Wounded),
        ["Prologue_Quills"] = it => it is EnemyIntention,
        ["Prologue_Bramble"] = it => Explains(it, EBuff.Reflect),
        ["Prologue_Chilli"] = it => it is Picture { Path: "Relic/ScaldRelicB" },
        ["Prologue_Rainbow"] = it => it is DrawnOrbs,
        ["Prologue_Poppy"] = it => it is Picture { Path: "Relic/EvilSpiritFlower" },
    };

    static TutorialLayer Layer => TooltipManager.Instance!.tutorialLayer;

    static bool Explains(Node node, EBuff buff) =>
        node is BuffIcon && TooltipManager.GetTooltipInfo(node).buffs.ContainsKey(buff);

    /// <summary>
    /// Whether what the step on screen speaks of stands in the middle of what is lit, and fills it.
    /// </summary>
    public static bool SeesSubject()
    {
        string term = TutorialFlow.NowPlaying?.Shown?.term ?? "";
        var hole = Layer.Hole;
        return subjects.FirstOrDefault(it => term.EndsWith(it.Key)).Value is { } isSubject
            && SeenNode
                .All()
                .Any(it =>
                    isSubject(it.Node)
                    && it.Area.Contains(hole.MidX, hole.MidY)
                    && hole.Contains(it.Area.MidX, it.Area.MidY)
                );
    }

    /// <summary>Whether a flow holds the screen. A step that is about to appear counts.</summary>
    public static bool IsTaught(Headless game)
    {
        if (TooltipManager.ShowsTutorials)
            game.Step(2);
        return Layer.Active;
    }

    /// <summary>Makes the gesture of the step on screen, if there is one.</summary>
    public static void Obey(Headless game)
    {
        if (TutorialFlow.NowPlaying?.Shown is not { } step)
            return;
        // The first click only completes the typing.
        if (Layer.IsTyping)
            game.Click(Layer);
        if (Layer.Find<GuideHand>()?.At is not { } hand)
            game.Click(Layer);
        else if (!step.useDragHand)
            game.Click(hand);
        else
            game.Drag(
                hand,
                step.dragTarget is { } target ? Headless.Middle(target) : hand + step.dragToOffset
            );
    }

    /// <summary>Obeys until the step with this term is shown, and lets its text be typed.</summary>
    public static void FollowTo(Headless game, string term)
    {
        game.RunUntil(
            () => TutorialFlow.NowPlaying?.Shown?.term == term,
            seconds: 60,
            step: () =>
            {
                Obey(game);
                game.Run(.5f);
            }
        );
        game.Run(4);
    }
}
