/*
 * Turns account events into popups that tell the player what was gained. WatchAccount ties each
 * event to a handler, and the handler opens a PopupNoticeGet and fills it. Gains of runes, snacks
 * and most goods first pass Announces, which reads the switches in ShowResourcePopup and whether a
 * random draw is running. Notices about pets, passes and restored purchases open without that
 * check.
 */
namespace MorvellanUI;

/// <summary>Announces what the account gains.</summary>
partial class ViewManager
{
    const string NoticeTerms = "PopupNotice/#Notice_";

    void WatchAccount()
    {
        var account = typeof(ClientData);
        Watch(account, nameof(ClientData.OnChangedGoods), OnChangedGoods);
        // The event has two handlers: OnChangedGoods announces a gain, while this one only notes
        // the kind of box, which OpenWaitingBoxes opens later.
        Watch(account, nameof(ClientData.OnChangedGoods), OnChangedBoxes);
        Watch(account, nameof(ClientData.OnChangedRune), OnChangedRune);
        Watch(account, nameof(ClientData.OnChangedSnackList), OnChangedSnackList);
        Watch(account, nameof(ClientData.OnPetAcquired), OnPetAcquired);
        Watch(account, nameof(ClientData.OnChangedPassOwnership), OnChangedPassOwnership);
        Watch(
            account,
            nameof(ClientData.OnUpdatePlaypass),
            () => AnnouncePass("GetPlaypass", EPlayerResource.Playpass1)
        );
        Watch(
            account,
            nameof(ClientData.OnUpdatePlaypass2),
            () => AnnouncePass("GetPlaypass2", EPlayerResource.Playpass2)
        );
        Watch(typeof(IAPManager), nameof(IAPManager.OnRestoreCompleted), OnRestoreCompleted);
    }

    static void OnRestoreCompleted(bool isComplete)
    {
        var notice = Show<PopupNoticeGet>();
        notice.SetTitle("IAP/#Restore");
        notice.SetNotice($"ViewLobby/#UI_PurchaseRevert_{(isComplete ? "Succeeded" : "Failed")}");
    }

    /// <summary>
    /// Null while the notices of this resource are switched off, or an opening box shows the gains.
    /// </summary>
    bool Announces(string resource) =>
        ShowResourcePopup.GetValueOrDefault(resource, true) && !IsRandomDrawRunning;

    /// <summary>
    /// A resource without a switch counts as switched on, so "runeFusionCoupon" is announced unless
    /// a draw is running. Callers have to expect null and skip the filling.
    /// </summary>
    PopupNoticeGet? NewNotice(string resource) =>
        Announces(resource) ? Show<PopupNoticeGet>() : null;

    void OnChangedGoods(string id, long old, long amount)
    {
        // Only an increase is announced: going from 3 to 5 reports 2, while spending or an
        // unchanged amount opens nothing.
        if (amount <= old)
            return;
        int gain = (int)(amount - old);
        switch (id)
        {
            case Goods.Key:
                Announce(id, it => it.SetKey(gain));
                break;
            // Obeys the switch of Goods.Key, but the notice shows the etheric key's own id.
            case Goods.EthericKey:
                Announce(Goods.Key, it => it.SetContent(id, $"{gain}"));
                break;
            case Goods.Stone:
                Announce(id, it => it.SetStone(gain));
                break;
            case Goods.BossAsh:
                Announce(id, it => it.SetBossAshesDailyReward(gain));
                break;
            // Depends on the lobby view instead of Announces, so neither a switch nor a running
            // draw silences it.
            case Goods.PassToken when IsViewEnabled("LobbyView"):
                Show<PopupNoticeGet>().SetContent(id, $"{gain}");
                break;
            case "runeFusionCoupon":
                Announce(id, it => it.SetContent(id, $"{gain}"));
                break;
            case "runePiece":
                Announce(id, it => it.SetRunePiece(gain));
                break;
            case "runeFusionToken":
                AnnounceFusionTokens().Forget();
                break;
            case "expBoosterTicket":
                Announce(id, it => it.SetExpBoosterTicket(gain));
                break;
            // Takes the last character as the level and rebuilds the id to check it. "runeTicket3"
            // gives '3' - '1' = 2, while "runeTicket12" fails because "runeTicket2" is a different
            // id. All levels share the switch "runeTicket".
            case [.., var level] when id == $"runeTicket{level}":
                Announce("runeTicket", it => it.SetRuneTicket(level - '1', gain));
                break;
        }

        void Announce(string resource, Action<PopupNoticeGet> fill)
        {
            if (NewNotice(resource) is { } notice)
                fill(notice);
        }

        // The notice does not interrupt the reveal of a fusion.
        async Task AnnounceFusionTokens()
        {
            // Checked once, when the tokens arrive. A switch that changes during the wait below
            // does not drop the notice.
            if (!Announces(id))
                return;
            // False as soon as the popup is gone or has set acquireProcessed, so either one ends
            // the wait.
            bool IsFusing() =>
                GetPopup("RuneFusion") is PopupRuneFusion { acquireProcessed: false };
            if (IsFusing())
                await Frames.Until(() => !IsFusing(), Gone);
            Show<PopupNoticeGet>().SetRuneFusionToken(gain);
        }
    }

    void OnChangedRune(int rank, int key) => NewNotice("rune")?.SetRune(RuneDef.GetId(key), rank);

    void OnChangedSnackList(Dictionary<int, int> counts)
    {
        // Opens one notice for each snack with a count above 0. The key packs two numbers, the
        // last digit being the second: 42 becomes SetSnack(4, 2).
        foreach (var (key, _) in counts.Where(snack => snack.Value > 0))
            NewNotice("snack")?.SetSnack(key / 10, key % 10);
    }

    static void OnPetAcquired(EPet pet)
    {
        if (pet == EPet.None)
            return;
        Show<PopupNoticeGet>().SetPet($"{pet}");
        // A pet that is the only one in the account is also set as the current one; with more pets
        // the current choice stays.
        if (ClientData.pets.Count() == 1)
            ClientData.SetPet(pet);
    }

    static void OnChangedPassOwnership(string pass)
    {
        // The "or" belongs to the pattern, so the resource check after it applies to both passes.
        if (pass is "premiumPass" or "ethericPass" && ClientData.GetStringResource(pass) != "")
            Show<PopupNoticeGet>().SetContent(pass, commentTerm: $"Goods/{pass}_aux");
    }

    /// <summary>
    /// Both play passes share one title term; only the message and the picture differ.
    /// </summary>
    static void AnnouncePass(string message, EPlayerResource picture)
    {
        var notice = Show<PopupNoticeGet>();
        notice.SetTitle(NoticeTerms + "GetPlaypass_Title");
        notice.SetResourceNotice(NoticeTerms + message, picture);
    }
}
