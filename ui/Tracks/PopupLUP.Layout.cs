namespace MorvellanUI;

partial class PopupLUP
{
    const float WindowHeight = 280;

    static readonly Scenery scenery = Horizon.Of(MoonAttic.Colours, 210, 0);

    /// <summary>The middle and the width of each track's lane.</summary>
    static readonly (float X, float Width)[] lanes = [(344, 368), (644, 212), (866, 212)];

    readonly AccountPage page = new("PopupLUP/#Title", scenery, WindowHeight);
    readonly PlayerFace face = new(180) { At = (190, 196) };
    readonly Label level = Labels.Title((368, 140), 260, 52, Cream, 0).Saying("PopupLUP/#Level");
    readonly Row bonuses = new()
    {
        At = (640, 258),
        Fit = Fit.Both,
        Spacing = (44, 0),
    };
    readonly Dictionary<LevelUpRewardType, PassOffer> offers = [];
    readonly RewardTrack rewards;
    readonly PaperButton receiveAll;

    public PopupLUP()
    {
        ShowsBars = true;
        rewards = new(top: 332)
        {
            RunsUpwards = true,
            CurrentLevel = () => ClientData.Level,
            ShowCell = static (cell, lane, level) =>
                cell.Show(
                    LevelRewards.StateOf(LevelRewards.Tracks[lane], level),
                    LevelRewards.Of(LevelRewards.Tracks[lane], level)
                ),
            ClickCell = (cell, lane, level) =>
                OnClickReward(cell, LevelRewards.Tracks[lane], level),
        };
        Array.ForEach(LevelRewards.Tracks, AddLane);
        Node[] content =
        [
            face,
            new NightSheet { At = (640, 198), Size = (600, 200) },
            level,
            new ExpBar { At = (640, 196), Size = (544, 36) },
            bonuses,
            rewards,
        ];
        Array.ForEach(content, node => page.Add(node));
        page.AddButton("Common/#Close", () => Hide());
        receiveAll = page.AddButton("Pages/#TakeAll", () => ReceiveAll().Forget(), isMain: true);
    }

    protected override Node Page => page;

    void AddLane(LevelUpRewardType track)
    {
        var (x, width) = lanes[(int)track];
        RewardWrapping[] wrappings =
        [
            RewardWrapping.Spell,
            RewardWrapping.Relic,
            RewardWrapping.Violet,
        ];
        var lane = rewards.AddLane(wrappings[(int)track], $"PopupLUP/#Lane_{track}", x, width);
        if (track == LevelUpRewardType.Base)
            lane.Offer.Add(new Picture("Goods/daily") { Size = (84, 84) });
        else
            offers[track] = lane.Offer.Add(new PassOffer(OnClickPlaypass));
    }

    void ShowAccount()
    {
        face.Show(ClientData.PetEquipped);
        level.Set("Level", $"{ClientData.Level}");
        foreach (var (track, offer) in offers)
            offer.IsOwned = ClientData.OwnsLUP(track);
        bonuses.Clear();
        AddBonus(LevelRewards.LookOf(LUPRewardType.Health, ClientData.BonusHealth));
        AddBonus(LevelRewards.LookOf(LUPRewardType.Power, ClientData.BonusPower));
        AddBonus(LevelRewards.LookOf(LUPRewardType.Resist, ClientData.BonusResist));
    }

    void AddBonus(RewardLook stat)
    {
        var counter = bonuses.Add(
            new IconCounter { Icon = { Path = stat.Picture }, Number = { Text = stat.Amount } }
        );
        counter.ExplainBy(() =>
            NoteTooltip.Show(counter, stat.Line, Terms.Translate("PopupLUP/#Bonus"))
        );
    }
}
