/*
 * Checks which books UnlockManager opens for reported results and how spells and monsters become
 * visible. Results go through Report, which waits for the server and then collects the opened
 * books, and signing in again shows whether the state was stored.
 */
using MorvellanServer;
using static MorvellanLogic.UnlockManager;

namespace Morvellan.Tests;

public sealed class UnlockTests
{
    readonly TestAccount account = new(new Headless(270, 480));

    /// <summary>
    /// The unlock has to be awaited first, because the books are popped from what that call left
    /// behind.
    /// </summary>
    IllustratedBook[] Report(string condition, int value)
    {
        account.Await(Unlock(condition, value));
        return PopLastUnlockedBook().Books!;
    }

    [Fact]
    public void The_books_hold_only_items_that_runs_can_draw()
    {
        var additions = Books.Select(book => book.Additions).ToArray();

        // Except leaves just the names that runs do not know, so a failure lists the misspelt or
        // removed ones.
        Assert.Empty(additions.SelectMany(it => it.Spells).Except(SpellManager.DrawableSpells));
        Assert.Empty(
            additions.SelectMany(it => it.Relics).Except(Relic.infos.Select(relic => relic.name))
        );
        Assert.Empty(
            additions
                .SelectMany(it => it.Events)
                .Except(SpecialEventManager.AllEvents.Select(it => it.EventName))
        );
        // A level of -1 is accepted besides the configured gateway levels.
        Assert.Empty(
            Books
                .Select(book => book.AppearanceConditions.GatewayLevel)
                .Except([-1, .. DifficultyManager.gatewayOptions.Keys])
        );
    }

    [Fact]
    public void A_difficulty_book_opens_between_the_lowest_and_the_highest_win()
    {
        int[] Win(int difficulty) =>
            [
                .. Report(WinDifficulty, difficulty)
                    .Select(book => book.UnlockConditions.WinDifficulty),
            ];

        // The first win opens its own book only. Winning 1 later fills the gap up to 3 with books
        // 1 and 2, so a win at 2 has nothing left to open.
        Assert.Equal([3], Win(3));
        account.SignIn();
        Assert.Equal([1, 2], Win(1));
        Assert.Empty(Win(2));
    }

    [Fact]
    public void A_spell_is_locked_then_hidden_then_shown_and_stays_so()
    {
        const string spell = "ShadowShot";
        Player.Clear();
        NewRun.Start(1, -1);
        // Meeting a spell that is still locked does not count: after the unlock it is hidden, not
        // shown.
        MeetSpell(spell);
        Assert.Equal(
            (EUnlockState.Lock, false),
            (IsUnlockedSpell(spell), Player.IsAppearableSpell(spell))
        );

        Report(DefeatCountInChallengeAfterFirstBoss, 1);
        Assert.Equal(
            (EUnlockState.Hide, true),
            (IsUnlockedSpell(spell), Player.IsAppearableSpell(spell))
        );

        // Meeting the reinforced form reveals the base spell.
        MeetSpell(spell + SSpellInfo.Reinforced);
        KillMonster("Nono");
        account.SignIn();
        Assert.Equal(
            (EUnlockState.Show, EUnlockState.Show),
            (IsUnlockedSpell(spell), IsUnlockedMonster("Nono"))
        );
    }

    [Fact]
    public void A_defeat_whose_answer_is_lost_counts_once()
    {
        account.Link.LosesAnswer = request => request.Contains("DefeatCount");
        Assert.Throws<ServerException>(() => Report(DefeatCountInChallengeAfterFirstBoss, 1));
        account.Link.LosesAnswer = _ => false;

        // The repeat still delivers the book, though the server had already counted the defeat.
        Assert.Single(Report(DefeatCountInChallengeAfterFirstBoss, 1));
        account.SignIn();
        Assert.Equal(1, DefeatCount);
    }
}
