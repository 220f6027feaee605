using MorvellanServer;

namespace Morvellan.Tests;

partial class LobbyTests
{
    [Fact]
    public void The_run_has_the_rune_and_the_snack_chosen_before_it_also_after_a_restart()
    {
        int rune = RuneDef.GetKey("Rune_HP"),
            snack = SnackHoldings.IdOf((int)ESnack.EnhanceSpellCookie, 2);
        account.Edit(server =>
        {
            server.Runes.Add(rune, 3);
            server.Snacks.Add(snack);
        });
        EnterLobby(cleared: 1);
        Click("ViewLobby/#Challenge", "Common/#Level2", SetOut, Next);
        int health = Player.HealthMax;

        Equip<RuneStone, RuneSlot>("Rune_UI/#Title", stone => stone.State == Rune.EState.Normal);
        Equip<SnackIcon, SnackSlot>("Snack_UI/#Title", icon => icon.State == Snack.EState.Normal);
        Assert.Equal(2, Playing.OnScreen<GameSettingPanel>().Single().All<GradeIcon>().Count());
        Click(SetOut);
        player.PlayToMap();
        Relaunch();
        PlayManager.LoadAndEnterGame();
        player.PlayToMap();

        Assert.Equal([(rune, 3, 0)], Player.Runes);
        Assert.True(Player.HealthMax >= health + 30);
        Assert.Equal([snack, -1, -1, -1, -1, -1], PlayerJourney.EquipSnacks);
        Assert.False(ClientData.HasSnack(snack));
    }

    /// <summary>Opens a section's popup, and puts the wanted icon into the first slot.</summary>
    void Equip<TIcon, TSlot>(string section, Func<TIcon, bool> isWanted)
        where TIcon : Node
        where TSlot : Node
    {
        game.Run(.6f, frame: .1f);
        game.Click(Playing.OnScreen<Button>().Single(button => button.Name == section));
        game.Run(.6f, frame: .1f);
        var popup = Playing.OnScreen<PopupLoadout>().Single();
        game.Click(popup.All<TIcon>().Single(isWanted));
        game.Click(popup.Find<TSlot>()!);
        Click("Loadout/#Done");
        game.RunUntil(() => popup.IsDestroyed);
    }
}
