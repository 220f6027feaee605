/*
 * Plays the map of a run, where snacks are clicked and quests make progress; each scene starts
 * from OpenMap.
 */
namespace Morvellan.Gallery;

public static class Snacks
{
    public static void SnackOnMap(Headless game) => ClickSlot(game, ESnack.JumpingMarshmallow);

    public static void SnackNotNow(Headless game) => ClickSlot(game, ESnack.ShieldCookie);

    public static void QuestProgress(Headless game)
    {
        OpenMap(game);
        // Clears exactly what remains of the first two daily quests, so both become complete.
        foreach (var quest in ClientData.globalUserData.userQuestData.dailyQuests.Take(2))
            ClientData.ClearQuest(quest.type, quest.remainCount);
        game.Run(.5f);
    }

    static void OpenMap(Headless game)
    {
        _ = new TestAccount(game, account => account.Grant("stone", 12_345));
        var map = new PlayedMap(game, act: 0, moves: 2);
        // Set after the map is made, so that its start cannot replace these values.
        PlayerJourney.EquipSnacks = [62, 151, 10, 0, -1, -1];
        (Player.Health, PlayerJourney.Gold) = (Player.HealthMax = 120, 23_456);
        map.PlayUpTo(EMapEvent.LAKE);
    }

    static void ClickSlot(Headless game, ESnack snack)
    {
        OpenMap(game);
        // The snack must be in exactly one slot, so it has to be among those OpenMap equips.
        game.Click(Playing.OnScreen<UseSnackSlot>().Single(slot => slot.snackType == snack));
        game.Run(.5f);
    }
}
