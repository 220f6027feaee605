/*
 * Plays fights on a CombatView in a headless game, through clicks and drags on what is shown. Each
 * test starts a journey and a combat, then calls Act until the fight is over or has reached the
 * state to be checked. Act is one step of a simple player: it casts the selected spell or ends the
 * turn, and lets a little time pass. Player and the game speed are static, so Dispose stops the
 * fight, clears the player and sets the speed to 1 for whatever test follows.
 */
using MorvellanCore;
using MorvellanEngine;
using MorvellanEngine.Paper;
using MorvellanLogic;
using MorvellanUI;
using MorvellanUI.Kit;
using MorvellanUI.Spells;

namespace Morvellan.Tests.Battles;

/// Fights are played as a person plays them: with presses, drags and clicks on what is to be seen.
public sealed class PlayedFightTests : IDisposable
{
    /// <summary>
    /// How far Clock.Now may move on before a fight counts as stuck.
    /// </summary>
    const float LongestFight = 900;

    readonly Headless game = new(270, 480);
    readonly CombatView view = new();
    readonly ViewManager manager;

    public PlayedFightTests()
    {
        EffectManager.gameSpeed = 3;
        manager = new() { Views = [view] };
        game.Open(manager);
        manager.GoToCombatView();
        game.Step();
    }

    public void Dispose()
    {
        view.StopCombat();
        Player.Clear();
        EffectManager.gameSpeed = 1;
    }

    [Theory]
    [InlineData(EStageType.Journey, 0, 0)]
    [InlineData(EStageType.Journey, 0, 1)]
    [InlineData(EStageType.Journey, 0, 2)]
    [InlineData(EStageType.Journey, 0, 3)]
    [InlineData(EStageType.Journey, 0, 4)]
    [InlineData(EStageType.JourneyElite, 0, 0)]
    [InlineData(EStageType.JourneyElite, 1, 0)]
    [InlineData(EStageType.JourneyBoss, 0, 0)]
    [InlineData(EStageType.JourneyBoss, 0, 1)]
    [InlineData(EStageType.JourneyBoss, 2, 0)]
    public async Task A_fight_is_played_to_its_end(EStageType type, int group, int stage)
    {
        PlayerJourney.StartGame(new PlayerCostume());
        // Depends on the stage alone, so a case starts alike in each run: stage 0 gets 1, stage 4
        // gets 5.
        Player.Instance!.randomGenerator.Reset(stage + 1, null);
        Player.AddSpell("Hammock");
        PoolManager.ResetPool([], [], false);
        var fight = view.StartCombat(CombatData.Init(StageRuntime.Init(type, group, stage, EMapTile.EMPTY)));
        double limit = Clock.Now + LongestFight;
        // The fight moves on only while Act runs the game, so its task is polled here and awaited
        // once it is done.
        while (!fight.IsCompleted && Clock.Now < limit)
            Act();
        Assert.True(fight.IsCompletedSuccessfully, $"It stands still in round {CombatData.RoundCounter}");
        Assert.NotNull(await fight);
    }

    [Fact]
    public void A_fight_can_be_started_again()
    {
        PlayerJourney.StartGame(new PlayerCostume());
        var visit = StageRuntime.Init(EStageType.Journey, 0, 0, EMapTile.EMPTY);
        var fight = view.StartCombat(CombatData.Init(visit));
        // Round 2 has to be reached first, or the 1 checked below would not show that the fight
        // began anew.
        while (CombatData.RoundCounter < 2 || Combat.Current?.Book.IsUsable != true)
            Act();
        game.Click(view.All<RoundButton>().Single(button => button.Icon == "Icon/anticlockwise-rotation"));
        game.Run(1);
        game.Click(manager.All<PaperButton>().Single(button => button.Term == "Common/#Yes"));
        game.Run(5);
        // The restart goes on under the same task, which must not end with the fight that was
        // given up.
        Assert.False(fight.IsCompleted);
        Assert.Equal(1, CombatData.RoundCounter);
        Assert.True(Combat.Current!.Book.IsUsable);
    }

    [Fact]
    public void A_shortcut_turns_the_hand_to_its_colour()
    {
        PlayerJourney.StartGame(new PlayerCostume());
        var visit = StageRuntime.Init(EStageType.Journey, 0, 0, EMapTile.EMPTY);
        visit.playerCombat!.SpellBook.energe = 12;
        _ = view.StartCombat(CombatData.Init(visit));
        while (Combat.Current?.Book.IsUsable != true)
            Act();
        // Held as an array, so the clicks in the loop cannot change which shortcuts are gone
        // through.
        var shortcuts = view.All<OrbCount>().Where(shortcut => shortcut.Interactable).ToArray();
        Assert.True(shortcuts.Length > 1);
        foreach (var shortcut in shortcuts)
        {
            game.Click(shortcut);
            game.Run(.5f);
            Assert.Equal((ESpellType)shortcut.Element, Combat.Current!.Book.Selected!.Info.type);
        }
    }

    void Act()
    {
        if (view.All<Label>().Any(label => label is { Name: "CombatStartGuide", Active: true }))
            game.Click(view);
        var book = Combat.Current?.Book;
        if (book is not { IsUsable: true })
        {
            // The book can be unusable because an element has to be chosen. The choice is
            // confirmed as it stands, or the fight would wait on.
            if (manager.All<ElementSelector>().Any())
                Click("PopupSelectElement/#UI_SelectElement_Confirm");
            game.Run(.1f);
            return;
        }
        // Looks at the selected spell only. If that cannot be cast the turn ends, even if another
        // spell could be.
        if (book.Selected is { State: ESpellState.Available })
            Cast();
        else
            Click("ViewCombat/#EndTurn");
        game.Run(.1f);
    }

    /// drags the middle card upwards onto the field
    void Cast()
    {
        game.Run(.4f);
        var hand = view.Find<SpellBookScrollView>()!;
        var monster = view.All<CharacterEnemyView>().First();
        // The target is given in the enemy's own coordinates and mapped to the screen, so it
        // follows wherever the enemy stands.
        game.Drag(Headless.Middle(hand), monster.ToScreen.MapPoint(new Vec2(0, -100)));
    }

    /// <summary>
    /// Single throws if no button or more than one has the term, so a missing button fails the test
    /// at once.
    /// </summary>
    void Click(string term) =>
        game.Click(manager.All<PaperButton>().Single(button => button.Term == term));
}
