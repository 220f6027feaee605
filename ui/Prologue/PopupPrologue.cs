namespace MorvellanUI;

/// <summary>
/// Shows a prologue stage with its goals and all that it gives the player, and starts it.
/// </summary>
[Popup("PrologueStage")]
public sealed partial class PopupPrologue : PopupBase
{
    PrologueStageItem? item;

    Stage Stage => item!.Stage;

    /// <summary>Lights so many stars, and ticks the goals with the achieved indices.</summary>
    public void SetStage(PrologueStageItem shown, int starCount, List<int> achieved)
    {
        item = shown;
        (page.TitleTerm, hint.Term, stars.Count) = (shown.TitleTerm, shown.HintTerm, starCount);
        healthText.Text = string.Join("/", Stage.PlayerHP);
        AddBookAndGoals(achieved);
        if (Stage.SpellIds.Length > SpellsPerRow)
            MakeRoomForSecondRow();
        Unlock(toggleRelic, Stage.RelicIds.Length > 0);
        Unlock(toggleDifficulty, Stage.DifficultyOptionIds.Length > 0);
        tutorialRow.Active = ClientData.CheckTutorial(shown.TutorialName);
        toggleTutorial.SetQuietly(tutorialRow.Active);
        ShowTab(0);
    }

    static void Unlock(Chip tab, bool hasContent) =>
        (tab.IsLocked, tab.Interactable) = (!hasContent, hasContent);

    /// <summary>Leaves only the tabs to use, for a stage that is being played.</summary>
    public void HideStart() => startButton.Active = tutorialRow.Active = false;

    void GoToStage()
    {
        if (item is { Id: var (group, stage) })
            PlayManager.GoToPrologueStage(group, stage, forceTutorial: !toggleTutorial.IsOn);
    }

    void ShowTab(int tab)
    {
        contents.Content.Clear();
        contents.Offset = Vec2.Zero;
        if (item == null)
            return;
        Func<IEnumerable<Node>>[] pages = [Spells, Relics, Difficulties, Orbs, Monsters];
        foreach (var row in pages[tab]())
            contents.Content.Add(row);
    }

    IEnumerable<Node> Spells() =>
        [
            .. Stage
                .SpellIds.Chunk(SpellsPerRow)
                .Select(spells => Line(spells.Select(SpellCell), gap: 6)),
            Line(OrbCounts().Select(orbs => OrbTally(orbs.Element, orbs.Count)), gap: 28),
        ];

    IEnumerable<Node> Relics() =>
        Stage.RelicIds.Select(relic => Box(box => box.SetRelic(relic, -1, true)));

    IEnumerable<Node> Difficulties() =>
        from key in Stage.DifficultyOptionIds
        let term = $"PopupDifficulty/#Difficulty_{DifficultyDef.keys[key]}"
        select Box(box => box.SetTerms(term + "_Name", term + "_Desc"));

    IEnumerable<Node> Orbs() => OrbCounts().Select(orbs => OrbRow(orbs.Element, orbs.Count));

    IEnumerable<Node> Monsters() =>
        Stage.Enemies.Select(monster => MonsterRow(monster.MonsterKey, monster.MonsterHP[1]));

    /// <summary>The bag holds the costs of all spells, and a rainbow orb for each ether.</summary>
    IEnumerable<(EElement Element, int Count)> OrbCounts()
    {
        SElement[] orbs =
        [
            .. Stage.SpellIds.SelectMany(id => SpellManager.GetInfo(id).elements ?? []),
        ];
        for (var colour = EElement.Red; colour <= EElement.Purple; colour++)
            yield return (colour, orbs.Count(orb => orb.type == colour));
        yield return (EElement.Rainbow, Stage.NumOfEther);
    }
}
