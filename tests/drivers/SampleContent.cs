/*
 * Gives popups fixed sample data so that they can be shown without the game flow that normally
 * feeds them. Give chooses by the popup's runtime type and calls that popup's own filling method,
 * drawing on the shared Book, BoxCount and sample ids. StartRun and StartMap set up global state
 * instead: the current player journey and the current map, which Give requests itself for the map
 * popup. The box popups also depend on ClientData being initialised and on an account that holds
 * what Boxes lists.
 */
namespace Morvellan.Drivers;

/// <summary>Lets tests and benchmarks open any registered popup.</summary>
public static class SampleContent
{
    /// <summary>A full page of prizes.</summary>
    public const int BoxCount = 30;

    /// <summary>The boxes that each box popup opens, which the account has to hold.</summary>
    public static readonly Dictionary<string, string> Boxes = new()
    {
        ["RandomRune"] = "runeBoxT12345",
        ["RandomSnack"] = "snackBoxT12345",
        ["RandomBox"] = "dailyBox",
    };

    /// <summary>The book of a late run, with a pair of equal cards.</summary>
    static SpellCore[] Book =>
        [
            new("Fireball"),
            new("Fireball"),
            .. SpellManager
                .infos.Where(spell => spell.dropType is EDropType.Low or EDropType.Top)
                .Where((_, i) => i % 5 == 0)
                .Take(30)
                .Select(spell => new SpellCore(spell.name)),
        ];

    /// <summary>
    /// Replaces Player.Instance outright, so later readers no longer see the progress of an earlier
    /// run. Resetting the generator with the same arguments each time keeps its draws repeatable.
    /// </summary>
    public static void StartRun()
    {
        var run = Player.Instance = new PlayerJourney();
        run.randomGenerator.Reset(1, null);
    }

    /// <summary>
    /// Keeps an existing map: only when MapData.Current is null is one created from the first act
    /// and stored there, so repeated calls return the same map.
    /// </summary>
    public static MapData StartMap() =>
        MapData.Current ??= Map.Acts[0].CreateData(requestCamps: false, fogPosition: -3);

    /// <summary>Fills a popup whose content comes from its opener.</summary>
    public static void Give(PopupBase popup)
    {
        // Cases are tried from the top, and a popup that matches none is left untouched. That
        // includes a box popup opened before ClientData is initialised, because its guard then
        // fails.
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
                // The opening is not awaited, so Give can return before the prizes are there. The
                // id is the one in Boxes without its runeBox prefix, while the daily box below is
                // passed whole.
                runes.OpenRuneBox("T12345", BoxCount).Forget();
                break;
            case PopupRandomSnack snacks when ClientData.IsInitalized:
                snacks.OpenSnackBox("T12345", BoxCount).Forget();
                break;
            case PopupRandomBox goods when ClientData.IsInitalized:
                goods.OpenRandomBox(BoxCount, "dailyBox").Forget();
                break;
            case PopupSpellListReward reward:
                // Book builds new cards at each read. Its first three are the two equal Fireballs
                // and the first spell picked from the infos.
                reward.spellListPanel.AddSpells(Book.Take(3));
                break;
            case PopupSpellSelector selector:
                selector.AddSpells(Book);
                break;
            case SpellListPopup list:
                list.spellListPanel.AddSpells(Book);
                break;
            case RelicSelector relics:
                relics.AddRelics(
                    Relic
                        .infos.Where(relic => relic.dropType == EDropType.Mid)
                        .Take(3)
                        .Select(relic => relic.name)
                );
                break;
            case RuneSelector runes:
                foreach (string id in (string[])["Rune_Attack", "Rune_HP", "Rune_Shield"])
                    runes.AddRune(id, 3);
                break;
            case PopupUnlocked unlocked:
                // One popup type serves several popups, told apart by Name. Distinct merges the
                // two Fireballs of Book, so the spells shown are up to four different ids.
                unlocked.SetAdditions(
                    unlocked.Name switch
                    {
                        "UnlockedSpells" => Book.Select(spell => spell.Id).Distinct().Take(4),
                        "UnlockedRelics" => ["YellowPinwheel", "GoldenBell"],
                        _ => ["SnowSmith"],
                    }
                );
                break;
            case SpecialEventView view:
                view.SetReplica(SpecialEventManager.GetEvent("SquirrelArmoury"));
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
                inventory.spellListPanel.AddSpells(Book);
                break;
        }
    }
}
