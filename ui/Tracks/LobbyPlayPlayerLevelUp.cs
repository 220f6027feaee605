/*
 * Draws a scrolling strip of seven levels, each with its star, experience and rewards. OnEnable
 * and the LevelRewardsWatcher call UpdateInfo, which gives the list its level numbers; the list
 * fills a LevelUpNode for each. Show reads ClientData and stores how the level compares with the
 * player's in star.Value, which Draw and PaintStar then use to pick their colours.
 */
namespace MorvellanUI;

/// <summary>
/// The levels around the player's own on the play page. A click opens the level-up pass.
/// </summary>
public sealed class LobbyPlayPlayerLevelUp : Button
{
    const int NodeCount = 7,
        LevelsBehind = 5;

    readonly ListView<int> nodes = new(static () => new LevelUpNode()) { Axes = Axes.Horizontal };

    public LobbyPlayPlayerLevelUp()
    {
        // The extra 8 covers the margins of 4 above and below, so a cell keeps its full height.
        Size = (1032, LevelUpNode.Tall + 8);
        nodes.Fill(8, 4, 8, 4);
        Add(new LevelRewardsWatcher(UpdateInfo));
        Clicked += () => ViewManager.Show<PopupLUP>();
    }

    protected override Node[] Nodes => [new Slot { Depth = .5f, Round = 28 }.Filling(), nodes];

    public void UpdateInfo()
    {
        // At level 10 the strip runs from 5 to 11; at level 3 the lower bound holds and it runs
        // from 1 to 7.
        int first = Math.Max(ClientData.Level - LevelsBehind, 1);
        nodes.Items = [.. Enumerable.Range(first, NodeCount)];
        // The divisor is the last level listed: level 10 gives 9 / 11, about .82, and level 1
        // gives 0, the start of the strip.
        nodes.Normalised = ((ClientData.Level - 1f) / (first + NodeCount - 1), 0);
    }

    protected override void OnEnable() => UpdateInfo();
}

/// <summary>A level's star on a zigzag line, over the rewards of all three tracks.</summary>
[Allows(LayoutFault.Crowded, "the experience reaches towards the next star")]
public sealed class LevelUpNode : Cell<int>
{
    public const float Step = 338,
        Tall = 142;

    const float High = 52,
        Low = 64,
        RewardSide = 48;

    /// <summary>
    /// Its value is negative for a level already passed, 0 for the player's own and positive for a
    /// later one.
    /// </summary>
    readonly Drawing<int> star = new(PaintStar, 0) { Size = (52, 52) };
    readonly Label lvText = Labels.Words((Step / 2 - 34, 26), 120, 30, Cream, 1);
    readonly Label expText = Labels.Words((Step / 2 + 34, 26), 250, 28, LampHigh, 0);
    readonly Node rewards = new() { At = (Step / 2, 114) };

    public LevelUpNode() => Size = (Step, Tall);

    public int Level => Item;

    protected override Node[] Nodes => [star, lvText, expText, rewards];

    protected override void Show()
    {
        int playerLevel = ClientData.Level;
        // Exp is a running total, so the total at which the level began is taken off: 620 with a
        // start of 500 shows as 120.
        long gained = ClientData.Exp - MorvellanGameUtil.LevelToExp(playerLevel),
            required = MorvellanGameUtil.RequiredExpToNextLevel(playerLevel);
        (star.Value, star.At) = (Level.CompareTo(playerLevel), (Step / 2, HeightOf(Level)));
        lvText.Text = $"<color=#{(Level == playerLevel ? "ffffff" : "dddddd")}>Lv {Level}</color>";
        // Later levels are named on the far side of their stars, clear of the experience.
        float side = Level > playerLevel ? 0 : 1;
        lvText.At = (Step / 2 + (Level > playerLevel ? 34 : -34), 26);
        // Pivot and alignment share a side, so a longer text grows away from the star.
        lvText.Pivot = lvText.Align = (side, .5f);
        (expText.Active, expText.Text) = (Level == playerLevel, $"{gained} / {required}");
        SetupLevelReward();
    }

    /// <summary>The line is lit up to the player's star.</summary>
    protected override void Draw(Canvas canvas)
    {
        // The first level has no predecessor, so its left half is left out.
        if (Level > 1)
            DrawLine(0, isLit: star.Value <= 0);
        // The player's own star gets a lit left half and a dim right one.
        DrawLine(Step, isLit: star.Value < 0);

        void DrawLine(float side, bool isLit)
        {
            using var line = Line((isLit ? Lamp : Colours.Mist).Fade(canvas.Alpha), 5);
            // Neighbouring heights alternate between 52 and 64, so both cells meet the shared edge
            // at 58 and their halves form one straight line.
            canvas.Live.DrawLine(new Vec2(side, (High + Low) / 2), star.At, line);
        }
    }

    static float HeightOf(int level) => level % 2 == 1 ? Low : High;

    void SetupLevelReward()
    {
        // Show can run again on the same cell, so the previous pictures go first.
        rewards.Clear();
        // Each reward carries the state of its own track, since one level may be taken on one
        // track and locked on another. Level 1 yields an empty row.
        var row = LevelRewards
            .Tracks.SelectMany(track =>
                LevelRewards
                    .Of(track, Level)
                    .Select(reward => (reward.Picture, State: LevelRewards.StateOf(track, Level)))
            )
            .ToArray();
        foreach (var (i, (path, state)) in row.Index())
        {
            // Centres the row on its parent at a pitch of 52: three rewards sit at -52, 0 and 52,
            // two at -26 and 26.
            var picture = rewards.Add(
                new Picture(path)
                {
                    At = ((i - (row.Length - 1) / 2f) * (RewardSide + 4), 0),
                    Size = (RewardSide, RewardSide),
                    Lit = state is RewardState.Ready or RewardState.Taken,
                }
            );
            // Locked means the track is not owned, whatever the level. A reward that is merely
            // ahead is unlit and bears no mark.
            if (state == RewardState.Locked)
                picture.Add(new Picture("Goods/lock") { Anchor = (.8f, .75f), Size = (26, 26) });
            if (state == RewardState.Taken)
                picture.Add(new TakenTick { Anchor = (.8f, .75f), Size = (24, 24) });
        }
    }

    /// <summary>The comparison is that of the star's level with the player's.</summary>
    static void PaintStar(SKCanvas canvas, SKRect box, int comparison)
    {
        var star = Star(box.MidX, box.MidY, box.Width / 2, 5, .52f);
        // The glow is painted first so that it lies behind the star.
        if (comparison == 0)
            canvas.Glow(Disc(box.MidX, box.MidY, box.Width / 2), Lamp, 9);
        var (high, low) = comparison switch
        {
            < 0 => (LampHigh, Gold),
            0 => (SKColors.White, Cream),
            _ => (Haze, Colours.Mist),
        };
        canvas.Lay(star, high, low, SKColors.White.Fade(.6f), 2, 2, 3);
    }
}
