using MorvellanServer;

namespace Morvellan.Tests;

/// <summary>
/// A screen that was open while something changed must show the same as one that is opened
/// afterwards. Where it does not, it misses a <c>Watch</c>, or refreshes only a part.
/// </summary>
public sealed class StaleScreenTests : ScreenTest
{
    /// <summary>
    /// The inbox marks what is new to the player, the tutorial plays by itself, an act's page has a
    /// random tip, and an advert counts down.
    /// </summary>
    static readonly string[] changing =
    [
        nameof(ELobbyPage.Notice),
        "popup FirstTutorial",
        "popup Act",
        "popup BackupAds",
    ];

    /// <summary>Nothing else can change the loadout while the player is in one of these.</summary>
    static readonly string[] coveringLoadout =
    [
        "popup StartSpell",
        "popup ActiveRuneSelect",
        "popup UnlockSnackSlot",
    ];

    /// <summary>What can be taken or bought moves only when the player comes back.</summary>
    static readonly string[] keepingOrder =
    [
        nameof(ELobbyPage.Shop),
        "popup CashShop",
        "popup StoneShop",
        "popup Quest",
    ];

    public static TheoryData<string> Screens => [.. ShownScreen.OfAccount.Except(changing)];

    [Theory]
    [MemberData(nameof(Screens))]
    public void An_open_screen_follows_the_account_and_the_language(string screen)
    {
        var account = new TestAccount(game, TestAccount.Rich);
        StartRun(new PlayerJourney());
        var shown = new ShownScreen(screen, game, account);

        account.Edit(it =>
        {
            foreach (
                string goods in Goods.Ids.Where(id => !Goods.PathOf(id)!.StartsWith("AutoConsume"))
            )
                it.Grant(goods, 1);
            it.FillQuests();
            it.FillAchievements();
            it.FillPlayPass(level: 30, isPremium: true);
            it.FillClimbingPass(cleared: 150);
            // Nothing is for sale on the profile, which lists what was bought.
            if (screen != "popup PlayerInfo")
                it.Own("morvellan_noads_1x");
            it.Set("nickName", "Wren");
            it.Set("country", "no");
        });
        if (!coveringLoadout.Contains(screen))
            ChooseAnew(account);
        PlayerJourney.Gold = 0;
        Player.Health -= 3;
        // Some popups keep texts in the old language until they are opened anew.
        if (!ShownScreen.IsPopup(screen))
            Terms.Language = Terms.Languages.First(it => it != Terms.English);
        account.CloseBoxes();
        game.Run(2, frame: .1f);
        if (!shown.IsOpen)
            return;
        string[] before = shown.Content(),
            places = [.. shown.Places()];
        // What sways can be where it was a moment ago, but not twice.
        foreach (float pause in (float[])[.3f, .5f])
        {
            game.Run(pause, frame: .1f);
            places = [.. places.Intersect(shown.Places())];
        }
        var anew = new ShownScreen(screen, game, account);
        account.CloseBoxes();
        game.Run(2, frame: .1f);

        string? difference = ShownScreen.Difference(before, anew.Content());
        Assert.True(
            difference == null,
            $"After the account and the language have changed, in \"{screen}\" opened anew\n{difference}"
        );
        if (!keepingOrder.Contains(screen))
            Assert.Equal([], places.Except(anew.Places()));
    }

    /// <summary>Changes all that the player can choose for the next run.</summary>
    static void ChooseAnew(TestAccount account)
    {
        var (runes, snacks) = (
            ClientData.globalUserData.userRuneData,
            ClientData.globalUserData.userSnackData
        );
        ClientData.SetPet(ClientData.pets.Last(pet => pet != ClientData.PetEquipped));
        ClientData.ChangeRunePage(runes.currentPage + 1);
        Assert.True(RuneLoadout.Equip(0, "Rune_Attack", 2));
        snacks.equippedSnacks[0] = snacks.snackList.Keys.Max();
        Assert.True(StartSpells.Put(0, StartSpells.Candidates.Last().key));
        foreach (var kind in Enum.GetValues<PickKind>())
            new Exclusions(kind).Put(0, new Exclusions(kind).Candidates.First(it => !it.isTop));
        account.Await(
            Task.WhenAll(
                runes.Save(),
                StartSpells.userSpellData.Save(),
                Exclusions.userBanData.Save(),
                MorvellanFirestore.UpdateUserSnacks(snacks, ESnackSaveType.SAVE_EQUIPPED_SNACKS)
            )
        );
    }
}
