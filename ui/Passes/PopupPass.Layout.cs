/*
 * Builds the play pass's page in the constructor: the pet, level, progress and price at the top,
 * and below them a reward track with one free and two paid lanes. The track calls back for its
 * contents, ShowReward to fill a cell and OnClickReward to answer a click. The nodes live as long
 * as the popup, while Reload and UpdateTime rewrite what they show.
 */
namespace MorvellanUI;

partial class PopupPass
{
    const float LaneWidth = 256;

    static readonly Scenery scenery = Horizon.Of(GreenDoor.Colours, 250, 0);

    readonly AccountPage page = new("PopupPass/#Title", scenery, 340);
    readonly Node petItem = new() { At = (226, 226) };
    readonly Label level = Labels
            .Title((452, 134), 270, 52, Cream, 0)
            .Saying("Common/GatewayLvNOnly"),
        progressText = Labels.Title((908, 140), 180, 36, LampHigh, 1);
    readonly Progress progress = new(390) { At = (712, 204) };
    readonly PriceButton completeNowButton = new()
    {
        At = (680, 290),
        Size = (456, 84),
        Decides = true,
        Title = { Term = "PopupPass/#CompleteNow" },
    };
    readonly Button timerButton = new() { At = (AccountPage.Middle, 414), Size = (600, 72) };
    readonly Column openTo = new()
    {
        Fit = Fit.Both,
        Align = (.5f, 0),
        Active = false,
        Children =
        [
            new TextTag(GainLow) { Term = "PopupPass/#OpenTo" },
            Labels.Words(Vec2.Zero, 236, 28, Cream).Saying("PopupPass/#OpenTo_Why"),
        ],
    };
    readonly Picture gift = new("Goods/daily") { Size = (84, 84) };
    readonly RewardTrack track;
    readonly PaidLane[] paidLanes;
    readonly PaperButton receiveAll;

    public PopupPass()
    {
        // The current level is the one in progress, so with 4 levels completed it is 5.
        track = new(top: 452)
        {
            CurrentLevel = () => ClientData.GetPlayPassLevel() + 1,
            ShowCell = ShowReward,
            ClickCell = OnClickReward,
        };
        // TypeOf counts lanes upwards from basic, so they are added in that order: basic, premium,
        // etheric. The free lane's head holds both the gift and the openTo note, of which Reload
        // shows one at a time.
        var free = AddLane(PlayPassRewardType.basic, RewardWrapping.Spell).Offer;
        free.Add(gift);
        free.Add(openTo);
        TextParameters.On(openTo).Set("N", $"{Economy.LastPassLevel}");
        paidLanes =
        [
            AddPaidLane(PlayPassRewardType.premium, RewardWrapping.Relic),
            AddPaidLane(PlayPassRewardType.etheric, RewardWrapping.Violet),
        ];
        timerButton.Add(Timer).At = timerButton.Size / 2;
        timerButton.ExplainBy(ExplainEnd);
        completeNowButton.Clicked += OnLevelUpClicked;
        Node[] content =
        [
            new LightRays
            {
                At = (226, 214),
                Size = (360, 360),
                Colour = Cream,
            },
            new Sparks(160) { At = (226, 204) },
            petItem,
            new NightSheet { At = (680, 220), Size = (520, 270) },
            level,
            progressText,
            new Picture("Goods/passToken") { At = (474, 204), Size = (56, 56) },
            progress,
            completeNowButton,
            timerButton,
            track,
        ];
        Array.ForEach(content, node => page.Add(node));
        page.AddButton("Common/#Close", () => Hide());
        receiveAll = page.AddButton("Pages/#TakeAll", OnAllButtonClicked, isMain: true);
    }

    protected override Node Page => page;

    /// <summary>
    /// Lanes start 268 apart by the enum's value and are 256 wide, which leaves 12 between
    /// neighbours.
    /// </summary>
    Lane AddLane(PlayPassRewardType type, RewardWrapping wrapping) =>
        track.AddLane(wrapping, $"PopupPass/#Lane_{type}", 32 + (int)type * 268, LaneWidth);

    /// <summary>
    /// The enum member's name is part of the product id, as in morvellan_premium_pass, so renaming
    /// a member changes the product that is looked up.
    /// </summary>
    PaidLane AddPaidLane(PlayPassRewardType type, RewardWrapping wrapping)
    {
        var sale = SaleOffer.Of($"morvellan_{type}_pass")!;
        var place = AddLane(type, wrapping).Offer;
        return new(type, sale, place.Add(new PassOffer(() => Purchase(sale)) { At = (0, -5) }));
    }

    /// <summary>
    /// Clears the node first, because it outlives a change of pass and would otherwise keep the
    /// earlier pet too.
    /// </summary>
    void ShowPet(EPet pet)
    {
        petItem.Clear();
        var cell = petItem.Add(new PetItem(pet) { AlwaysOpaque = true, Scale = (1.2f, 1.2f) });
        cell.Caption.Outlined(Ink).Colour = Cream;
    }

    /// <summary>
    /// Ties a paid lane's type to its sale and its node, so that Reload can mark ownership and
    /// UpdateTime can write the time left.
    /// </summary>
    sealed record PaidLane(PlayPassRewardType Type, SaleOffer Sale, PassOffer Offer);
}
