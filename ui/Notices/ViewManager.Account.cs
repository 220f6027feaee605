namespace MorvellanUI;

/// <summary>Announces what the account gains.</summary>
partial class ViewManager
{
    const string NoticeTerms = "PopupNotice/#Notice_";

    void WatchAccount()
    {
        var account = typeof(ClientData);
        Watch(account, nameof(ClientData.OnChangedGoods), OnChangedGoods);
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
    PopupNoticeGet? NewNotice(string resource) =>
        ShowResourcePopup.GetValueOrDefault(resource, true) && !IsRandomDrawRunning
            ? Show<PopupNoticeGet>()
            : null;

    void OnChangedGoods(string id, long old, long amount)
    {
        if (amount <= old)
            return;
        int gain = (int)(amount - old);
        switch (id)
        {
            case Goods.Key:
                NewNotice(id)?.SetKey(gain);
                break;
            case Goods.EthericKey:
                NewNotice(Goods.Key)?.SetContent(id, $"{gain}");
                break;
            case Goods.Stone:
                NewNotice(id)?.SetStone(gain);
                break;
            case Goods.BossAsh:
                NewNotice(id)?.SetBossAshesDailyReward(gain);
                break;
            case Goods.PassToken when IsViewEnabled("LobbyView") || GetPopup("Quest") != null:
                Show<PopupNoticeGet>().SetContent(id, $"{gain}");
                break;
            case "runeFusionCoupon":
                NewNotice(id)?.SetContent(id, $"{gain}");
                break;
            case "runePiece":
                NewNotice(id)?.SetRunePiece(gain);
                break;
            case "runeFusionToken":
                AnnounceFusionTokens(gain).Forget();
                break;
            case "expBoosterTicket":
                NewNotice(id)?.SetExpBoosterTicket(gain);
                break;
            case [.., var level] when id == $"runeTicket{level}":
                NewNotice("runeTicket")?.SetRuneTicket(level - '1', gain);
                break;
        }
    }

    void OnChangedRune(int rank, int key) => NewNotice("rune")?.SetRune(RuneDef.GetId(key), rank);

    void OnChangedSnackList(Dictionary<int, int> counts)
    {
        foreach (var (key, _) in counts.Where(snack => snack.Value > 0))
            NewNotice("snack")?.SetSnack(key / 10, key % 10);
    }

    static void OnPetAcquired(EPet pet)
    {
        if (pet == EPet.None)
            return;
        Show<PopupNoticeGet>().SetPet($"{pet}");
        if (ClientData.pets.Count() == 1)
            ClientData.SetPet(pet);
    }

    static void OnChangedPassOwnership(string pass)
    {
        if (pass is "premiumPass" or "ethericPass" && ClientData.GetStringResource(pass) != null)
            Show<PopupNoticeGet>().SetContent(pass);
    }

    static void AnnouncePass(string message, EPlayerResource picture)
    {
        var notice = Show<PopupNoticeGet>();
        notice.SetTitle(NoticeTerms + "GetPlaypass_Title");
        notice.SetResourceNotice(NoticeTerms + message, picture);
    }

    /// <summary>The notice does not interrupt the reveal of a fusion.</summary>
    async Task AnnounceFusionTokens(int gain)
    {
        bool IsFusing() => GetPopup("RuneFusion") is PopupRuneFusion { acquireProcessed: false };
        if (IsFusing())
            await Frames.Until(() => !IsFusing(), Gone);
        NewNotice("runeFusionToken")?.SetRuneFusionToken(gain);
    }
}
