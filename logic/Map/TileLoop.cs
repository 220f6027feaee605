using static MorvellanLogic.EOption;
using static MorvellanLogic.RelicId;
using static MorvellanLogic.RuneId;

namespace MorvellanLogic;

/// <summary>
/// Plays a run tile by tile: visit, close, move. All progress stands in <see cref="MapData"/>, so
/// the loop resumes from any save. A change is saved together with the mark that it was made;
/// whatever happened after the last save is played again.
/// </summary>
public sealed partial class TileLoop
{
    readonly CancellationToken token;

    /// <summary>Notices of gains and losses that have been applied but not waited for.</summary>
    readonly List<Task> notices = [];

    TileLoop(CancellationToken token) => this.token = token;

    static MapData Curr => MapData.Current!;
    static IRunScreen Screen => IRunScreen.Current;

    /// <summary>The act of the current map, or -1 without one.</summary>
    public static int Act => MapData.Current?.Act ?? -1;

    /// <summary>The index of the run's last act.</summary>
    public static int MaxAct => Player.GetDifficulty() < 1 ? 2 : Map.Acts.Count - 1;

    /// <summary>The act's number and how many of its tiles are closed, such as "2-5".</summary>
    public static string GetCurrentLocation() =>
        MapData.Current is { } map ? $"{map.Act + 1}-{map.EventCount}" : "0";

    /// <summary>Queues an event on the current tile.</summary>
    public static void AddEvent(EMapEvent mapEvent) =>
        MapData.Current?.ReservedTileEvents.Add(mapEvent);

    /// <summary>
    /// Plays the current run from where it stands. Returns false if the player dies.
    /// </summary>
    public static Task<bool> Play(CancellationToken token = default) =>
        new TileLoop(token).Process();

    async Task<bool> Process()
    {
        if (ClientData.IsFirstUser)
        {
            MorvellanCoreUtil.Log("Welcome!!!!!!!!!!!! New User!!!!!!!!!!");
            ClientData.SetIsNewUser(false);
        }
        var openType = OpenTypeOfSave();
        // The choice that the save has interrupted is offered again once the map is open.
        if (MapData.Current != null)
            Select([]);
        while (!IsLost)
        {
            bool isActDue = MapData.Current is null or { PrevTileEvent: EMapEvent.BOSS };
            if (isActDue && Act >= MaxAct)
                return true;
            Screen.OpenMap();
            if (isActDue)
            {
                BuildAct(Act + 1);
                openType = EActOpenType.NextAct;
            }
            await Wait(Screen.ShowMap(openType, token));
            await Climb();
        }
        return false;
    }

    static EActOpenType OpenTypeOfSave() =>
        MapData.Current?.CurrTileEvent switch
        {
            EMapEvent.SPECIAL => EActOpenType.Loading,
            EMapEvent.NONE or EMapEvent.CANAL or EMapEvent.EMPTY or EMapEvent.VISITED =>
                EActOpenType.ShowAct,
            _ => EActOpenType.LoadingQuietly,
        };

    static void BuildAct(int act)
    {
        int fog =
            -3 - Player.GetRuneValue(Rune_PushEveryMap) + Player.SumOptions(Darkness_Lv1, 1, 5);
        var map = Map.Acts[act].CreateData(requestCamps: true, fog);
        map.Act = act;
        map.EliteRange = 1 + Player.SumOptions(EliteEffectedRange_Lv1, 1, 2);
        MapData.Current = map;
        PlayerJourney.StartAct(act);
        PoolManager.FlushAuxiliary();
        SaveSlot.SaveCurrent();
    }

    /// <summary>
    /// A fight that was lost, but closed before its end, is ended first. One that has never been
    /// played stays unplayed.
    /// </summary>
    static bool IsLost =>
        Player.IsDead() && CombatData.Instance is not { isFirst: false, IsDecided: false };

    /// <summary>Plays the current map until its boss is beaten or the player is dead.</summary>
    async Task Climb()
    {
        while (!IsLost)
        {
            bool isVisited = Curr.GetCurrentTile().IsClosed;
            if (isVisited)
                LogEvent(EMapEvent.VISITED);
            else
                await PlayEvents();
            if (Player.IsDead() || Curr.PrevTileEvent == EMapEvent.BOSS)
                return;
            await CloseTile(isVisited);
            if (!Player.IsDead())
                await Move();
        }
    }

    async Task PlayEvents()
    {
        if (
            Curr is
            { CurrTileEvent: EMapEvent.NONE, PrevTileEvent: EMapEvent.NONE, ReservedTileEvents: [] }
        )
            await Arrive();
        while (!IsLost && await TakeEvent() is { } mapEvent)
        {
            PlayRecordManager.mapEvent = mapEvent;
            PlayRecordManager.Report("c_MoveToTile");
            await Visit(mapEvent);
            if (Player.IsDead())
                return;
            (Curr.PrevTileEvent, Curr.CurrTileEvent) = (mapEvent, EMapEvent.NONE);
            SaveSlot.SaveCurrent();
            await WaitForNotices();
            if (mapEvent is not (EMapEvent.BATTLE or EMapEvent.ELITE))
                continue;
            Screen.OpenMap();
            await Wait(Screen.ShowMap(EActOpenType.None, token));
        }
    }

    static void LogEvent(EMapEvent mapEvent) =>
        MorvellanCoreUtil.Log($"============> MapView : GetCurrentEvent : {mapEvent}");

    async Task Arrive()
    {
        var mapEvent = Curr.GetCurrentEvent();
        LogEvent(mapEvent);
        AddEvent(mapEvent);
        if (Curr.GetCurrentTile() is { HideTo: not EMapTile.VOID } hidden)
        {
            hidden.HideTo = EMapTile.VOID;
            await Wait(Screen.ShowUnveiled(token));
        }
        if (Hook(InstantCamera) is { } camera)
            Gain(
                camera,
                new() { HealthMax = CountUp(camera, camera.Func("Step")) * camera.Func("HealMax") }
            );
        await WaitForNotices();
    }

    /// <summary>The event that a save has interrupted, else the next one of the queue.</summary>
    async Task<EMapEvent?> TakeEvent()
    {
        if (Curr.CurrTileEvent != EMapEvent.NONE)
            return Curr.CurrTileEvent;
        if (Curr.ReservedTileEvents is not [var next, ..])
            return null;
        await PushFog();
        Curr.ReservedTileEvents.RemoveAt(0);
        return Curr.CurrTileEvent = next;
    }

    async Task CloseTile(bool isVisited)
    {
        Curr.CloseTile();
        Screen.RefreshMap();
        if (!isVisited)
        {
            Player.AddFlag("TileClose", 1);
            TossEnchantedCoin();
            FeedSymbiont();
            await WaitForNotices();
        }
        WithdrawFogAfter(Curr.PrevTileEvent);
        Curr.PrevTileEvent = EMapEvent.NONE;
        await PushFog();
        // A loaded run closes its tile again, which must not change what the next tile brings.
        if (!isVisited)
            Player.ResetRandom();
        PlayerJourney.UpdateTimeAndLastRec(GetCurrentLocation());
        SaveSlot.SaveCurrent(isCheckPoint: true);
    }

    static void TossEnchantedCoin()
    {
        if (Hook(EnchantedCoin) is { } coin)
            Player.AddRelicValue(
                coin.name,
                Player.Random("둥둥코인") switch
                {
                    < .5f => 10,
                    < .6f => 30,
                    < .7f => -20,
                    < .8f => 40,
                    < .9f => -30,
                    < .92f => 50,
                    _ => -50,
                }
            );
    }

    void FeedSymbiont()
    {
        if (Hook(Symbiont) is not { } symbiont)
            return;
        int size = symbiont.value;
        Player.AddRelicValue(symbiont.name, symbiont.Func("Grow"));
        Gain(symbiont, new() { Health = size });
        Lose(new() { HealthMax = size }, SRewardReason.FromRelic(symbiont.name));
    }

    /// <summary>Triggers a relic if it is held, enabled and meets the condition.</summary>
    static SRelic? Hook(string relicId, Predicate<SRelic>? condition = null) =>
        Player.GetCustomRelic(
            relicId,
            (relic, _) => condition?.Invoke(relic) != false,
            showEffect: true
        );

    /// <summary>
    /// Adds one to a relic's counter, then takes out all full steps and counts them.
    /// </summary>
    static int CountUp(SRelic relic, int step)
    {
        var (steps, rest) = Math.DivRem(relic.value + 1, step);
        Player.SetRelicValue(relic.name, rest);
        return steps;
    }

    void Gain(SRelic source, Reward reward) =>
        notices.AddRange(PlayerJourney.Gain(reward, SRewardReason.FromRelic(source.name)));

    void Lose(Reward penalty, SRewardReason reason) =>
        notices.AddRange(PlayerJourney.Lose(penalty, reason));

    void Penalize(EOption option, Reward penalty) =>
        notices.AddRange(PlayerJourney.Penalize(option, penalty));

    Task WaitForNotices()
    {
        var closed = Task.WhenAll(notices);
        notices.Clear();
        return Wait(closed);
    }

    Task Wait(Task shown) => shown.Unless(token);
}
