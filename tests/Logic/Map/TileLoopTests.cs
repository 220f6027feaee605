using static MorvellanCore.EMapTile;
using static MorvellanLogic.EOption;

namespace Morvellan.Tests;

/// <summary>Each test makes single moves from the apex of a prepared map.</summary>
public sealed class TileLoopTests
{
    readonly Script screen = new();
    readonly MapData map;

    public TileLoopTests()
    {
        ScreenlessRun.Start(seed: 1, difficulty: 1);
        IRunScreen.Current = screen;
        map = MapData.Current = Map.Acts[0].CreateData(requestCamps: true, -3);
        PlayerJourney.StartAct(0);
        (map.BattleTiles, map.EventTiles) = ([], []);
        Array.ForEach(map.Tiles, tile => tile.Type = EMPTY);
        map.MoveTo(map.GetTile(0, 0)!);
        map.CloseTile();
    }

    /// <summary>Visits the tile above the apex, and stops at the next choice.</summary>
    Task Enter(EMapTile type)
    {
        var tile = map.GetTile(0, 1)!;
        tile.Type = type;
        if (type is FOREST or FIELD)
            map.BattleTiles.Add(tile.SiblingIdx);
        return Enter(tile);
    }

    async Task Enter(MapTileData tile)
    {
        TileLoop.ReserveTile(tile);
        await Assert.ThrowsAsync<OperationCanceledException>(() => TileLoop.Play());
    }

    /// <summary>Gives the run options and relics.</summary>
    static void Give(params object[] things)
    {
        foreach (object thing in things)
            if (thing is EOption option)
                Player.AddOption(option);
            else
                Player.AddRelic((string)thing, -1);
    }

    [Theory]
    [InlineData(.49f, 0, FogDamage_Lv2)]
    [InlineData(.5f, 4)]
    [InlineData(1, 8)]
    [InlineData(1, 20, FogDamage_Lv2, DenseFog_Lv2)]
    [InlineData(1, 18, FogDamage_Lv2, DenseFog_Lv2, "GoldenChain")]
    [InlineData(1, 5, FogDamage_Lv1, "BlackCloak")]
    [InlineData(1, -8, "PurifyingMask")]
    public async Task The_fog_hurts_by_its_depth(float depth, int damage, params object[] things)
    {
        Give(things);
        (map.Fog, Player.Health) = (depth, 50);
        int announced = TileLoop.DamageOn(map, map.GetTile(0, 1)!);

        await Enter(EMPTY);

        Assert.Equal(50 - damage, Player.Health);
        Assert.Equal(Math.Max(0, damage), announced);
    }

    [Theory]
    [InlineData(11)]
    [InlineData(8, "ProtectionPendant")]
    [InlineData(0, "BlackProtectiveMeringue")]
    public async Task An_elite_near_a_foggy_tile_adds_to_the_announced_damage(
        int damage,
        params object[] things
    )
    {
        Give(things);
        Player.SetRelicValue("BlackProtectiveMeringue", things.Length);
        (map.Fog, Player.Health) = (1, 50);
        map.GetTile(1, 2)!.Type = ELITE;
        map.SetShowEliteTiles(true);
        int announced = TileLoop.DamageOn(map, map.GetTile(0, 1)!);

        await Enter(EMPTY);

        Assert.Equal((damage, 50 - damage), (announced, Player.Health));
    }

    [Theory]
    [InlineData(3.49f, 0)]
    [InlineData(3.5f, 4)]
    [InlineData(5, 8)]
    [InlineData(4, 0, "BrightAir")]
    public async Task A_lake_deep_in_the_fog_hurts_after_it_has_pushed_the_fog_back(
        float depth,
        int damage,
        params object[] things
    )
    {
        Give(things);
        (map.Fog, Player.Health) = (depth, 50);
        var lake = map.GetTile(0, 1)!;
        lake.Type = LAKE;
        var announced = (TileLoop.WillFogHurt(map, lake), TileLoop.DamageOn(map, lake));

        await Enter(LAKE);

        Assert.Equal((damage > 0, damage), announced);
        const int Rest = 24;
        Assert.Equal(50 - damage + Rest, Player.Health);
    }

    /// <summary>The fog rises as fast as the player climbs, also from the start tile.</summary>
    [Fact]
    public void A_climb_keeps_its_lead_over_the_fog()
    {
        map.MoveTo(map.First);
        int atStart = TileLoop.MovesUntilFog(map);
        map.MoveTo(map.GetTile(0, 0)!);
        map.AddFog(1);

        Assert.Equal((3, 3), (atStart, TileLoop.MovesUntilFog(map)));
    }

    [Theory]
    [InlineData(0, 80 - 8 - 3)]
    [InlineData(1, 80)]
    public async Task One_charge_of_the_mist_guard_cancels_fog_and_elite(int charges, int health)
    {
        if (charges > 0)
            Player.AddRelic("BlackProtectiveMeringue", charges);
        map.GetTile(0, 2)!.Type = ELITE;
        (map.Fog, map.ShowEliteTiles) = (1, true);

        await Enter(EMPTY);

        Assert.Equal(health, Player.Health);
        Assert.False(Player.HasRelic("BlackProtectiveMeringue"));
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(-2, "BrightAir")]
    [InlineData(1, LakeHeavyFog_Lv2)]
    public async Task A_lake_pushes_the_fog_back_before_it_hurts(float fog, params object[] things)
    {
        Give(things);
        map.Fog = 1;

        await Enter(LAKE);

        Assert.Equal((fog, 0), (map.Fog, Player.GetFlagValue("Damage")));
    }

    [Theory]
    [InlineData(SHOP)]
    [InlineData(TREASURE)]
    public async Task A_rune_pushes_the_fog_off_merchants_and_treasures(EMapTile type)
    {
        Player.AddRune("Rune_PushFogByRelicBoxOrMerchant", rank: 3, pos: -1);
        var tile = map.GetTile(0, 1)!;
        (map.Fog, tile.Type) = (3, type);
        int announced = TileLoop.DamageOn(map, tile);

        await Enter(type);

        Assert.Equal((0, 0, 1), (announced, Player.GetFlagValue("Damage"), map.Fog));
    }

    [Theory]
    [InlineData(SHOP, 100 - 10 - 45)]
    [InlineData(TREASURE, 100 - 5 - 24)]
    public async Task The_second_admission_fee_is_taken_from_what_is_left(EMapTile type, int gold)
    {
        Give(AdmissionFee_Lv1, AdmissionFee_Lv2);

        await Enter(type);

        Assert.Equal(gold, PlayerJourney.Gold);
    }

    [Theory]
    [InlineData(.6f, 80, 0)]
    [InlineData(.4f, 76, 1)]
    public async Task An_ambush_at_a_chest_in_a_field_hurts_like_any_in_a_field(
        float drawn,
        int health,
        int fights
    )
    {
        Give(Stakeout_Lv1, Ambush_Lv1);
        Player.Instance!.randomGenerator.Reset(1, [new(1, drawn)]);
        map.GetTile(0, 1)!.Type = FIELD;
        TileLoop.AddEvent(EMapEvent.TREASURE);

        await Enter(map.GetTile(0, 1)!);

        Assert.Equal((health, fights), (Player.Health, Player.GetFlagValue("Count_Battle")));
    }

    /// <summary>The fight is prepared by then, but nothing is left to play.</summary>
    [Fact]
    public async Task A_player_who_dies_before_a_fight_has_lost_the_run()
    {
        Give(Ambush_Lv2);
        Player.Health = 20;
        var field = map.GetTile(0, 1)!;
        field.Type = FIELD;
        map.BattleTiles.Add(field.SiblingIdx);
        TileLoop.ReserveTile(field);
        using var tooLate = new CancellationTokenSource(TimeSpan.FromSeconds(10));

        Assert.False(await TileLoop.Play(tooLate.Token));
    }

    [Fact]
    public async Task The_dunning_doll_takes_health_for_missing_gold_and_leaves_with_its_last_toll()
    {
        Player.AddRelic("DunningDoll", 1);
        PlayerJourney.Gold = 15;

        await Enter(EMPTY);

        Assert.Equal(
            (0, 75, false),
            (PlayerJourney.Gold, Player.Health, Player.HasRelic("DunningDoll"))
        );
    }

    [Fact]
    public async Task A_closed_tile_is_not_played_again()
    {
        Give("Symbiont");
        await Enter(TREASURE);
        await Enter(map.GetTile(0, 0)!);
        await Enter(TREASURE);

        Assert.Equal(
            (1, 1, 2),
            (
                screen.Offers.Count,
                Player.GetFlagValue("TileClose"),
                Player.GetRelicValue("Symbiont")
            )
        );
    }

    [Fact]
    public async Task A_canal_leads_to_its_other_end_and_opens_again_when_it_is_left()
    {
        var (near, far) = (map.GetTile(0, 1)!, map.GetTile(3, 3)!);
        far.Type = CANAL;
        map.CanalTiles = [near.SiblingIdx, far.SiblingIdx];

        await Enter(CANAL);
        Assert.Equal((far, true, -2), (map.GetCurrentTile(), far.IsClosed, map.Fog));

        await Enter(map.GetTile(2, 3)!);
        Assert.False(near.IsClosed || far.IsClosed);
    }

    /// <summary>A visited lake can be leapt to. Without any, the usual moves are left.</summary>
    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 4)]
    public async Task An_override_offers_every_tile_of_its_kind(bool hasLake, int offered)
    {
        if (hasLake)
            map.GetTile(3, 3)!.Type = LAKE;
        map.GetTile(3, 3)!.State |= EMapTileState.CLOSED;
        TileLoop.AddMovable(LAKE, 999);
        await Enter(EMPTY);

        Assert.Equal(offered, map.SelectableTiles.Count());
    }

    [Fact]
    public async Task Running_away_gives_no_reward_even_after_loading()
    {
        screen.RunsAway = true;
        SavedRun? ending = null;
        using (new SaveRequests(() => ending ??= CombatData.IsGiveup ? SavedRun.Take() : null))
            await Enter(FOREST);

        ending!.Load();
        screen.RunsAway = false;
        await Assert.ThrowsAsync<OperationCanceledException>(() => TileLoop.Play());

        Assert.Empty(screen.Offers);
        Assert.Equal(0, Player.GetFlagValue("Count_Battle"));
    }

    [Fact]
    public async Task Loading_at_the_reward_repeats_nothing_of_the_end_of_the_fight()
    {
        Give("FlagOfVictory", "KakaoFruit");
        SavedRun? atReward = null;
        using (
            new SaveRequests(() =>
                atReward ??= CombatData.Instance is { isSavedEnd: true } ? SavedRun.Take() : null
            )
        )
            await Enter(FOREST);
        int gold = PlayerJourney.Gold;

        atReward!.Load();
        await Assert.ThrowsAsync<OperationCanceledException>(() => TileLoop.Play());

        Assert.Equal(
            (gold, 81, 1),
            (PlayerJourney.Gold, Player.HealthMax, Player.GetRelicValue("FlagOfVictory"))
        );
        Assert.Equal(1, AchievementManager.GetAchievement(EAchievement.BattleWin));
    }

    [Theory]
    [InlineData(80, 80, 8)]
    [InlineData(70, 80, 8, AfterEffect_Lv1)]
    [InlineData(30, 80, 8, AfterEffect_Lv1, AfterEffect_Lv2)]
    [InlineData(47, 47, 8, CurseOfDeath_Lv1, CurseOfDeath_Lv2)]
    [InlineData(80, 80, 2, Morvellan_Lv1, Morvellan_Lv2)]
    public async Task A_beaten_boss_heals_takes_its_tolls_and_opens_the_next_act(
        int health,
        int healthMax,
        int spells,
        params object[] things
    )
    {
        Give(things);
        Player.Health = 30;
        map.MoveTo(map.Final);

        await Assert.ThrowsAsync<OperationCanceledException>(() => TileLoop.Play());

        Assert.Equal(
            (health, healthMax, spells),
            (Player.Health, Player.HealthMax, Player.Spells.Length)
        );
        Assert.Equal("2-1", TileLoop.GetCurrentLocation());
    }

    [Fact]
    public async Task A_stopped_loop_changes_nothing_when_its_popup_closes()
    {
        using var stop = new CancellationTokenSource();
        screen.OnBanner = stop.Cancel;
        map.GetTile(0, 1)!.Type = LAKE;
        TileLoop.ReserveTile(map.GetTile(0, 1));

        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => TileLoop.Play(stop.Token));

        Assert.False(Player.HasFlag("Lake"));
    }

    [Theory]
    [InlineData(EStartType.First, 80, 80, 7, 0)]
    [InlineData(EStartType.Low, 67, 75, 5, 0)]
    [InlineData(EStartType.CheckPoint, 56, 56, 7, 1)]
    public async Task The_intro_depends_on_how_the_run_is_entered(
        EStartType start,
        int health,
        int healthMax,
        int spells,
        int revives
    )
    {
        Give(MaxHealth_Lv1, Health_Lv1, RemoveShield_Lv2, "BloodCurse");

        await RunIntro.Begin(start);

        Assert.Equal(
            (health, healthMax, spells, revives),
            (
                Player.Health,
                Player.HealthMax,
                Player.Spells.Length,
                Player.GetFlagValue("ReviveCount")
            )
        );
    }

    [Fact]
    public async Task A_start_penalty_of_30_percent_leaves_69_of_100_health()
    {
        (Player.HealthMax, Player.Health) = (100, 100);
        Give(Health_Lv3);

        await RunIntro.Begin(EStartType.Low);

        Assert.Equal(69, Player.Health);
    }

    /// <summary>
    /// Ends every fight at once, buys nothing, and stops when a tile is to be chosen.
    /// </summary>
    sealed class Script : NoRunScreen
    {
        public List<Reward> Offers { get; } = [];
        public bool RunsAway { get; set; }
        public Action? OnBanner { get; set; }

        public override Task<MapTileData> ChooseTile(CancellationToken token) =>
            throw new OperationCanceledException();

        public override Task<bool> AskCanal(CancellationToken token) => Task.FromResult(true);

        public override Task ShowBanner(EMapEvent visit, CancellationToken token)
        {
            OnBanner?.Invoke();
            return Task.CompletedTask;
        }

        public override Task Fight(CombatData data, CancellationToken token)
        {
            data.isGiveup |= RunsAway;
            data.startTime = ECombatTiming.TURN_POSTCOMBAT;
            return base.Fight(data, token);
        }

        public override Task OfferReward(Reward reward, bool isCombatReward)
        {
            Offers.Add(reward);
            reward.RelicItems!.Clear();
            return base.OfferReward(reward, isCombatReward);
        }

        protected override Task Trade(Stall stall) => Task.CompletedTask;
    }
}
