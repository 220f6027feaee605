/*
 * Plays the quest, play pass and climbing pass popups over the lobby. Tracks.OverLobby gets the
 * popup as its type argument and a callback that fills the test account, or null to leave the
 * account as it is. Two scenes go on from there with a click and a short run that lets its result
 * appear.
 */
namespace Morvellan.Gallery;

public static class Passes
{
    public static void QuestsNew(Headless game) => Tracks.OverLobby<PopupQuest>(game, null);

    public static void Quests(Headless game) =>
        Tracks.OverLobby<PopupQuest>(
            game,
            account =>
            {
                TestAccount.Rich(account);
                account.FillQuests();
            }
        );

    public static void QuestsMilestone(Headless game)
    {
        Quests(game);
        // Counts from zero, so this is the fourth reward; fewer than four on screen would throw.
        game.Click(Playing.OnScreen<QuestCountReward>().ElementAt(3));
        game.Run(.5f);
    }

    public static void PlayPassNew(Headless game) => Tracks.OverLobby<PopupPass>(game, null);

    public static void PlayPass(Headless game) => PlayPassAt(game, level: 13);

    public static void PlayPassPet(Headless game)
    {
        PlayPassAt(game, level: 48);
        // Throws unless exactly one reward cell on screen has a relic picture.
        game.Click(
            Playing
                .OnScreen<RewardCell>()
                .Single(cell => cell.Find<Picture>()!.Path.StartsWith("Relic/"))
        );
        game.Run(.5f);
    }

    public static void ClimbingPassLocked(Headless game) =>
        Tracks.OverLobby<PopupClimbingPass>(game, TestAccount.Cleared(2));

    public static void ClimbingPass(Headless game) =>
        Tracks.OverLobby<PopupClimbingPass>(
            game,
            account =>
            {
                // Cleared returns a callback, which still has to be applied to the account.
                TestAccount.Cleared(110)(account);
                account.FillClimbingPass(cleared: 110);
            }
        );

    static void PlayPassAt(Headless game, int level) =>
        Tracks.OverLobby<PopupPass>(
            game,
            account =>
            {
                TestAccount.Rich(account);
                // Level 13 makes a premium pass, level 48 one that is not.
                account.FillPlayPass(level, isPremium: level <= 40);
                // Comes last, so that nothing the two fills put there remains.
                account.Set("Pet", null);
            }
        );
}
