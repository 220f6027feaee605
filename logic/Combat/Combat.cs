using static MorvellanLogic.RelicId;

namespace MorvellanLogic;

/// <summary>
/// Runs a fight through its phases, round after round. ICombatScreen.Current shows it and makes the
/// player's decisions.
/// </summary>
public sealed partial class Combat
{
    /// <summary>Taken at the start, because the dead leave the camp.</summary>
    string campName = "";

    Combat(CombatData data, StageRuntime stage)
    {
        Data = data;
        Stage = stage;
        ThePlayer = new();
        EnemyCamp = new();
        Book = new();
    }

    /// <summary>The fight in progress, or null.</summary>
    public static Combat? Current => FightState.Current.Combat;

    public CombatData Data { get; }
    public StageRuntime Stage { get; }
    public CharacterPlayer ThePlayer { get; }
    public CombatStageEnemyCamp EnemyCamp { get; }
    public SpellBookCharacter Book { get; }

    // What snacks used from their slots have promised, until the turn loop pays it out.

    internal int HealAmountBySnack { get; set; }
    internal int GoldAmountBySnack { get; set; }
    internal bool HasSnackPayout => HealAmountBySnack > 0 || GoldAmountBySnack > 0;

    /// <summary>Every character on the field, the player first.</summary>
    public static Character[] DeadOrAlive =>
        Current == null ? [] : [Current.ThePlayer, .. Current.EnemyCamp.Characters];

    public static Character[] Alives =>
        DeadOrAlive is var all && Array.TrueForAll(all, character => character.Health > 0)
            ? all
            : Array.FindAll(all, character => character.Health > 0);

    public static bool IsEnd => ActionManager.IsEnd || CombatData.IsEnd || CombatData.IsGiveup;

    /// <summary>Sets up a new or loaded fight. Throws if the data has no stage.</summary>
    public static Combat Start(CombatData data)
    {
        if (data.stageRuntime is not { playerCombat: { } playerCombat } stage)
            throw new InvalidDataException("Invalid Combat Start!!");
        Stop();
        data.Install();
        if (data.isFirst)
            ResetCounters();
        if (data.savePoint == null)
            data.SaveCombat();
        if (stage.BattleType == EStageType.JourneyBoss)
            Player.SetFlag("MeetBoss", 0);
        var combat = FightState.Current.Combat = new(data, stage);
        foreach (var record in stage.Enemies)
        {
            var enemy = new CharacterEnemy();
            enemy.InitMonster(record);
            if (enemy.monster != null && combat.EnemyCamp.AddChar(enemy, record.Position) < 0)
                MorvellanCoreUtil.LogError(
                    $"No place for {record.MonsterKey} at {record.Position}"
                );
        }
        combat.campName = combat.EnemyCamp.GetCampName();
        CustomAnalyticsManager.AddEventType(
            CustomAnalyticsEventType.CombatMonsters,
            string.Concat(stage.Enemies.Select(static enemy => $"_{enemy.MonsterKey}")),
            addParamLoc: true
        );
        combat.ThePlayer.Init(playerCombat);
        combat.Book.Init(playerCombat.SpellBook);
        combat.Book.ForceDrawElements = stage.ForceDrawElements;
        // A loaded book may also hold the spell of another snack that was created in this fight.
        foreach (var snack in SnackManager.GetEquippedSnack())
            if (
                snack is { snackGrade: >= 0, snackInfo: { } info }
                && (
                    info.LocationOfUseSnack == ELocationOfUseSnack.Combat
                    || combat.Book.IsExistSnackSpell(info.Type)
                )
            )
                combat.Book.AddSnack(snack);
        return combat;
    }

    /// <summary>
    /// Resets the relics that count per fight. A restarted fight skips this, because its save point
    /// already holds the reset counters.
    /// </summary>
    static void ResetCounters()
    {
        foreach (var relic in Relic.Held())
            if (relic.Info.showType == SRelic.EShowType.Combat)
                Player.SetRelicValue(relic.key, relic.Info.initValue);
    }

    /// <summary>Ends the current fight, finished or not.</summary>
    public static void Stop() => FightState.Reset();

    /// <summary>Plays the fight from its recorded phase. Returns true if the player wins.</summary>
    public async ValueTask<bool> Play()
    {
        if (Data.IsDecided)
            return CharacterPlayer.IsAlive;
        var time = Data.startTime;
        Data.isFirst = false;
        if (!EnemyCamp.IsEmpty)
            time = await PlayRounds(time);
        if (time == ECombatTiming.TURN_POSTCOMBAT)
        {
            breadcrumb = (5, null);
            Save(time);
            await OnPostCombat();
        }
        bool isWon = CharacterPlayer.IsAlive;
        breadcrumb = (6, null);
        ReportEnd(isWon);
        breadcrumb = (7, null);
        await ICombatScreen.Current.ShowEnd(isWon);
        if (!CombatData.IsGiveup)
            OnEndCombat(isWon);
        Save(ECombatTiming.TURN_REWARD);
        return isWon;
    }

    /// <summary>How far <see cref="Play"/> has come, for the report of a failure.</summary>
    public List<string> logKeys =>
        breadcrumb is (var point, { } phase)
            ? [$"Point{point}", $"{phase}"]
            : [$"Point{breadcrumb.Point}"];

    (int Point, ECombatTiming? Phase) breadcrumb = (1, null);

    /// <summary>The phase that is played, or null before the first and after the last.</summary>
    public ECombatTiming? Phase => breadcrumb.Phase;

    void ReportEnd(bool isWon)
    {
        if (Stage.BattleType == EStageType.Prologue)
            Analytics.LogEvent(
                "c_endPrologue",
                ("GroupId", Stage.StageGroupId),
                ("StageId", Stage.StageId)
            );
        else
            Analytics.LogEvent(
                "c_endCombat",
                ("Difficulty", Player.GetDifficulty()),
                ("lastLocation", TileLoop.GetCurrentLocation()),
                ("campName", campName),
                ("startHealth", Data.startHealth),
                ("endHealth", Player.Health),
                ("win", $"{isWon}"),
                ("lastTurn", $"{Data.roundCounter}")
            );
    }

    void OnEndCombat(bool isWon)
    {
        if (
            isWon
            && Stage.tileType == EMapTile.ELITE
            && Player.GetCustomRelic(PurificationStoneStatue, showEffect: true) is { } statue
        )
            MapData.Current?.AddFog(-statue.Func(0));
        Player.AddFlag("IsValidEXP", 0);
        CombatData.EndCombat(isWon);
    }

    /// <summary>Plays rounds until the fight ends.</summary>
    async ValueTask<ECombatTiming> PlayRounds(ECombatTiming time)
    {
        bool isResumed = time != ECombatTiming.TURN_PRECOMBAT;
        ThePlayer.Target = EnemyCamp.Characters[0];
        ThePlayer.IsTurnEnd = ThePlayer.IsForcedTurnEnd = false;
        if (!isResumed)
        {
            await OnPreCombat();
            time = ECombatTiming.TURN_PREROUND;
        }
        // The save does not hold that the first draw is scripted.
        else if (time == ECombatTiming.TURN_PREPLAYER && Data.roundCounter == 1)
            await StartTutorial();
        while (time < ECombatTiming.TURN_POSTCOMBAT)
        {
            breadcrumb = (3, time);
            if (!isResumed)
                Enter(time);
            isResumed = false;
            await Run(time);
            time =
                IsEnd ? ECombatTiming.TURN_POSTCOMBAT
                : time == ECombatTiming.TURN_POSTROUND ? ECombatTiming.TURN_PREROUND
                : MorvellanCoreUtil.Next(time);
        }
        return time;
    }

    /// <summary>
    /// Does a phase's opening bookkeeping, which is skipped when a loaded fight resumes there.
    /// </summary>
    void Enter(ECombatTiming time)
    {
        switch (time)
        {
            case ECombatTiming.TURN_PREPLAYER or ECombatTiming.TURN_PREENEMY:
                Save(time);
                break;
            case ECombatTiming.TURN_PLAYER:
                CombatData.BeginTurn();
                break;
            case ECombatTiming.TURN_POSTROUND:
                CombatData.EndTurn();
                break;
        }
    }

    void Save(ECombatTiming time)
    {
        Data.startTime = time;
        if (Stage.StageType != EStageType.Prologue)
            SaveSlot.SaveCurrent(fullSave: time != ECombatTiming.TURN_PLAYER);
    }

    ValueTask Run(ECombatTiming time) =>
        IsEnd
            ? default
            : time switch
            {
                ECombatTiming.TURN_PREPLAYER => OnPrePlayerTurn(),
                ECombatTiming.TURN_PLAYER => OnPlayerTurn(),
                ECombatTiming.TURN_POSTPLAYER => OnPostPlayerTurn(),
                ECombatTiming.TURN_PREENEMY => OnPreEnemyTurn(),
                ECombatTiming.TURN_ENEMY => OnEnemyTurn(),
                ECombatTiming.TURN_POSTENEMY => OnPostEnemyTurn(),
                ECombatTiming.TURN_POSTROUND => default,
                _ => OnPreRound(),
            };
}
