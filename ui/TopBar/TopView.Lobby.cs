/*
 * Keeps the lobby's player details and currency counters in step with ClientData. WatchLobbyInfo,
 * run from OnEnable, subscribes and then fills them once. Profile, pet and product events refresh
 * everything, while currency events refresh only the counters. SetLayout also calls
 * UpdateLobbyInfo, so it has to stay repeatable.
 */
namespace MorvellanUI;

/// <summary>The lobby's bar: who the player is and what the account holds.</summary>
partial class TopView
{
    void WatchLobbyInfo()
    {
        // Both event values are ignored and all five counters are reread, so one delegate serves
        // five events.
        Action<long, long> changed = (_, _) => UpdateCurrencies();
        Watch(typeof(ClientData), nameof(ClientData.OnChangedKey_Client), changed);
        Watch(typeof(ClientData), nameof(ClientData.OnChangedEthericKey_Client), changed);
        Watch(typeof(ClientData), nameof(ClientData.OnChangedStone), changed);
        Watch(typeof(ClientData), nameof(ClientData.OnChangedRunePiece), changed);
        Watch(typeof(ClientData), nameof(ClientData.OnChangedBossAsh), changed);
        Watch(typeof(ClientData), nameof(ClientData.OnChangedProfile), UpdateLobbyInfo);
        Watch(typeof(ClientData), nameof(ClientData.OnChangedPet), UpdateLobbyInfo);
        Watch(typeof(ClientData), nameof(ClientData.OnUpdateFixedTermProducts), UpdateLobbyInfo);
        UpdateLobbyInfo();
    }

    void UpdateLobbyInfo()
    {
        face.Show(ClientData.PetEquipped);
        PlayerName.Text = Markup.Escape(ClientData.MyUserData.nickname);
        playerCode.Text = CodeAndVersionText;
        SupporterBadge.Active = ClientData.IsAlreadyPurchased(Products.Supporter);
        // While there is no GlobalManager the pattern fails and the button is hidden.
        VersionUpdateButton.Active = GlobalManager.Instance is { IsLatestVersion: false };
        UpdateCurrencies();
    }

    void UpdateCurrencies()
    {
        // Saturating conversion caps a count too big for an int: 3,000,000,000 shows as
        // 2,147,483,647 rather than a negative number.
        keys.Value = int.CreateSaturating(ClientData.KeysTotalAmountClient);
        ethericKeys.Value = int.CreateSaturating(ClientData.EthericKeysClient);
        stones.Value = int.CreateSaturating(ClientData.Stones);
        runePieces.Value = int.CreateSaturating(ClientData.RunePieceCount);
        bossAshes.Value = int.CreateSaturating(ClientData.BossAshes);
    }
}
