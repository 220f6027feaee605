namespace MorvellanUI;

partial class PopupLUP
{
    const float WindowHeight = 280,
        LanesTop = 332,
        LanesHeight = 1116,
        RowHeight = 152;

    static readonly Scenery scenery = Horizon.Of(MoonAttic.Colours, 210, 0);

    /// <summary>The middle and the width of each track's lane.</summary>
    static readonly (float X, float Width)[] lanes = [(344, 368), (644, 212), (866, 212)];

    readonly AccountPage page = new("PopupLUP/#Title", scenery, WindowHeight);
    readonly Label level = Labels.Title((368, 140), 260, 52, Cream, 0).Saying("PopupLUP/#Level");
    readonly Row bonuses = new()
    {
        At = (640, 258),
        Fit = Fit.Both,
        Spacing = (44, 0),
    };
    readonly Dictionary<LevelUpRewardType, (Node Buy, Node Owned)> offers = [];
    readonly ListView<int> list;
    readonly PaperButton receiveAll;

    public PopupLUP()
    {
        ShowsBars = true;
        list = new(() => new LUPUnit(this))
        {
            Pivot = Vec2.Zero,
            At = (0, LanesTop + Lane.FlagHeight),
            Size = (984, LanesHeight - Lane.FlagHeight),
        };
        list.Add(new ScrollThumb());
        Node[] content =
        [
            new PlayerPortrait { At = (190, 196), Size = (180, 180) },
            new NightSheet { At = (640, 198), Size = (600, 200) },
            level,
            new ExpBar { At = (640, 196), Size = (544, 42) },
            bonuses,
            .. LevelRewards.Tracks.Select(LaneOf),
            Labels
                .Title((LUPUnit.CordX, LanesTop + 160), 100, 38, TextQuiet)
                .Saying("PopupLUP/#LV"),
            list,
        ];
        Array.ForEach(content, node => page.Add(node));
        page.AddButton("Common/#Close", () => Hide());
        receiveAll = page.AddButton("Pages/#TakeAll", () => ReceiveAll().Forget(), isMain: true);
    }

    protected override Node Page => page;

    Lane LaneOf(LevelUpRewardType track)
    {
        var (x, width) = lanes[(int)track];
        RewardWrapping[] wrappings =
        [
            RewardWrapping.Spell,
            RewardWrapping.Relic,
            RewardWrapping.Violet,
        ];
        var lane = new Lane(wrappings[(int)track], LanesHeight, width)
        {
            At = (x, LanesTop),
            Title = { Term = $"PopupLUP/#Lane_{track}" },
        };
        if (track == LevelUpRewardType.Base)
        {
            lane.Offer.Add(new Picture("Goods/daily") { Size = (84, 84) });
            return lane;
        }
        var buy = lane.Offer.Add(
            new PaperButton
            {
                Size = (188, 84),
                TextSize = 32,
                Term = "PopupLUP/#GetPass",
            }
        );
        buy.Clicked += OnClickPlaypass;
        offers[track] = (buy, lane.Offer.Add(new TextTag(GainLow) { Term = "PopupLUP/#InUse" }));
        return lane;
    }

    void ShowAccount()
    {
        level.Set("Level", $"{ClientData.Level}");
        foreach (var (track, (buy, owned)) in offers)
            (buy.Active, owned.Active) = (!ClientData.OwnsLUP(track), ClientData.OwnsLUP(track));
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
        counter.Clicked += () =>
            NoteTooltip.Show(counter, stat.Line, Terms.Translate("PopupLUP/#Bonus"));
    }

    /// <summary>One level's row.</summary>
    sealed class LUPUnit : Cell<int>
    {
        public const float CordX = 94;

        readonly PopupLUP popup;
        readonly TrackLine line = new(RowHeight)
        {
            At = (CordX, RowHeight / 2),
            RunsUpwards = true,
        };
        readonly RewardCell[] cells;

        public LUPUnit(PopupLUP popup)
        {
            (this.popup, Size) = (popup, (984, RowHeight));
            cells = Array.ConvertAll(LevelRewards.Tracks, CellOf);
        }

        protected override Node[] Nodes => [line, .. cells];

        protected override void Show()
        {
            (line.IsFirst, line.IsLast) = (Index == 0, Index == popup.list.Items.Count - 1);
            line.Show(Item, stepsAhead: Item - ClientData.Level + 1);
            foreach (var track in LevelRewards.Tracks)
                cells[(int)track]
                    .Show(LevelRewards.StateOf(track, Item), LevelRewards.Of(track, Item));
        }

        RewardCell CellOf(LevelUpRewardType track)
        {
            var (x, width) = lanes[(int)track];
            var cell = new RewardCell { At = (x, RowHeight / 2), Size = (width - 24, 134) };
            cell.Clicked += () => popup.OnClickReward(cell, track, Item);
            return cell;
        }
    }
}
