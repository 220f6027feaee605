namespace Morvellan.Drivers;

/// <summary>Lets tests and benchmarks open any registered popup.</summary>
public static class SampleContent
{
    public static void StartRun()
    {
        var run = Player.Instance = new PlayerJourney();
        run.randomGenerator.Reset(1, null);
    }

    public static MapData StartMap() =>
        MapData.Current ??= Map.Acts[0].CreateData(requestCamps: false, fogPosition: -3);

    /// <summary>Only popups that cannot be shown without content need a case here.</summary>
    public static void Give(PopupBase popup)
    {
        switch (popup)
        {
            case PopupMap:
                StartMap();
                break;
            case PopupPrologue stage:
                stage.SetStage(PrologueStageItem.Find((5, 4))!, 0, []);
                break;
            case PopupPrologueResult result:
                result.StagePass(PrologueStageItem.Find((5, 4))!, [0, 2], 0, 2);
                break;
            case TurnBanner banner:
                banner.Round = 12;
                break;
            case PopupNoticeGet notice:
                notice.SetGold(120);
                break;
            case PopupNoticeBox notice:
                foreach (var prize in RuneBoxReturnData.Parse("r1:3/r2:4/r3:5/r4:6/e0:7:10/p:25/c"))
                    notice.AddBox(prize);
                break;
            case PopupRandomRune runes when ClientData.IsInitalized:
                runes.OpenRuneBox("T12345", 10).Forget();
                break;
            case PopupRandomSnack snacks when ClientData.IsInitalized:
                snacks.OpenSnackBox("T12345", 10).Forget();
                break;
            case PopupRandomBox goods when ClientData.IsInitalized:
                goods.OpenRandomBox(5, "dailyBox").Forget();
                break;
            case PopupSpellSelector selector:
                selector.AddSpell(new("Fireball"));
                break;
            case SpellListPopup list:
                list.spellListPanel.AddSpell("Fireball");
                break;
            case PopupReward reward:
                reward.SetRewards(new() { FakeRelic = 1 }, isCombatReward: false);
                break;
            case PopupLibraryRecordDetail detail:
                (detail.Record, detail.nickname) = (SampleRecords.Full(), "Moonquill");
                break;
            case PopupRuneFusion fusion:
                fusion.Init(null, "Rune_Attack", 4);
                break;
            case PopupRuneFusionAcquired reveal:
                reveal.Init(
                    new("Rune_Attack", 2, 1) { Material = "Rune_HP" },
                    "Rune_Attack|Rune_Draw"
                );
                break;
            case PopupAddableOptions options:
                options.Init("Rune_Attack");
                break;
            case PopupRuneDecompose decompose:
                decompose.Init("Rune_Attack", 2);
                break;
            case PopupLake lake:
                lake.SetLake(new());
                break;
            case PopupMerchant merchant:
                merchant.SetMerchant(new());
                break;
            case PopupInventoryCombat inventory:
                inventory.spellListPanel.AddSpells([new SpellCore("Fireball")]);
                break;
        }
    }
}
