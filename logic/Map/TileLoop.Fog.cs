using static MorvellanLogic.EOption;
using static MorvellanLogic.RelicId;
using static MorvellanLogic.RuneId;

namespace MorvellanLogic;

/// <summary>The movement of the fog, and the damage of fog and elites.</summary>
partial class TileLoop
{
    /// <summary>The fog moves back by this amount at the loop's next push.</summary>
    public static void WithdrawFog(float amount) => MapData.Current?.fogWithdraw += amount;

    public static void WithDrawFog_Lake()
    {
        WithdrawFog(RowsPushedByLake(showEffect: true));
        if (Player.GetCustomRelic(StatueOfShadow) is { } statue)
            Player.SetRelicValue(statue.name, 0);
    }

    public static float RowsPushedByLake(bool showEffect) =>
        3
        - Player.SumOptions(LakeHeavyFog_Lv1, 1, 2)
        + Player.GetRuneValue(Rune_PushFogByOasis)
        + (Player.GetCustomRelic(BrightAir, showEffect: showEffect)?.Func(0) ?? 0)
        + (Player.GetCustomRelic(StatueOfShadow, showEffect: showEffect)?.value ?? 0);

    static void WithdrawFogAfter(EMapEvent finished)
    {
        if (finished is EMapEvent.BATTLE or EMapEvent.ELITE && Hook(FireJewelry) is { } jewel)
            WithdrawFog(CountUp(jewel, jewel.Func(1)) * jewel.Func(0));
        if (finished == EMapEvent.ELITE)
            WithdrawFog(Player.GetRuneValue(Rune_PushFogByEliteWin));
    }

    Task PushFog()
    {
        if (Curr.fogWithdraw == 0)
            return Task.CompletedTask;
        Curr.AddFog(-Curr.fogWithdraw);
        Curr.fogWithdraw = 0;
        return Wait(Screen.ShowFog(token));
    }

    /// <summary>The fog's part of a move, after the player has reached the new tile.</summary>
    async Task AdvanceFog()
    {
        WithdrawFog(-1);
        await PushFog();
        if (Player.HasOption(DenseFog_Lv1) && Player.Random("짙은안개") < .2f)
            WithdrawFog(-1);
        if (Player.HasOption(DenseFog_Lv2) && Player.Random("짙은안개") < 1)
            WithdrawFog(-1);
        await PushFog();
        if (Curr.GetCurrentEvent() == EMapEvent.LAKE)
            WithDrawFog_Lake();
        if (Curr.GetCurrentEvent() is EMapEvent.SHOP or EMapEvent.TREASURE)
            WithdrawFog(Player.GetRuneValue(Rune_PushFogByRelicBoxOrMerchant));
        await PushFog();

        int fogDamage = BaseFogDamage(Curr.CurrFogRate);
        bool isNearElite = Curr.IsEffected(Curr.GetCurrentTile());
        if ((fogDamage > 0 || isNearElite) && SpendMistGuard())
            return;
        if (fogDamage > 0)
            SufferFog(ModifyFogDamage(fogDamage, showEffect: true));
        await WaitForNotices();
        await PushFog();
        if (isNearElite && Hook(ProtectionPendant) == null)
            Suffer(EliteDamage, "EliteFog");
    }

    /// <summary>The rows that the fog certainly advances with each move.</summary>
    static int FogStep => Player.HasOption(DenseFog_Lv2) ? 2 : 1;

    /// <summary>Whether the fog lies so far over the tile that it would hurt.</summary>
    public static bool IsInFog(MapData map, MapTileData tile) => map.Fog - tile.Position.y >= .5f;

    /// <summary>Whether the fog will hurt the player after a move to the tile.</summary>
    public static bool WillFogHurt(MapData map, MapTileData tile) => FogRateOn(map, tile) >= .5f;

    /// <summary>
    /// How far the fog will lie over the tile after a move there: its certain advance, less what the
    /// tile then pushes back.
    /// </summary>
    static float FogRateOn(MapData map, MapTileData tile)
    {
        float pushed = tile switch
        {
            { IsClosed: true } => 0,
            { VisibleType: EMapTile.LAKE } => RowsPushedByLake(showEffect: false),
            { VisibleType: EMapTile.SHOP or EMapTile.TREASURE } => Player.GetRuneValue(
                Rune_PushFogByRelicBoxOrMerchant
            ),
            _ => 0,
        };
        return Math.Min(map.Fog + FogStep, map.GetLastY() + 1) - pushed - tile.Position.y;
    }

    /// <summary>
    /// After how many moves the fog will lie over the player's present row; below 1 if it does now.
    /// </summary>
    public static int MovesUntilFog(MapData map)
    {
        // The start stands a row below the triangle, but its fog rate is that of the first row.
        float depth = map.CurrFogRate + (map.GetCurrentTile() == map.First ? 1 : 0);
        return (int)MathF.Ceiling((.5f - depth) / FogStep);
    }

    /// <summary>
    /// The health that a move to the tile will cost, by the fog's certain advance and by an elite.
    /// </summary>
    public static int DamageOn(MapData map, MapTileData tile)
    {
        int fog = BaseFogDamage(FogRateOn(map, tile));
        fog =
            fog == 0 || IsMistGuarded || Player.GetRelicValue(PurifyingMask) > 0
                ? 0
                : Math.Max(0, ModifyFogDamage(fog, showEffect: false));
        return fog - PlayerJourney.GoldForHealth(fog) + EliteDamageOn(map, tile);
    }

    /// <summary>The health that the reach of an elite will cost on a tile.</summary>
    public static int EliteDamageOn(MapData map, MapTileData tile) =>
        map.IsEffected(tile) && !IsSafeFromElites ? EliteDamage : 0;

    /// <summary>Whether the reach of an elite costs nothing on the next move.</summary>
    public static bool IsSafeFromElites => IsMistGuarded || Player.HasRelic(ProtectionPendant);

    static int EliteDamage => Player.HasOption(EliteEffectedDamage_Lv1) ? 5 : 3;

    static bool IsMistGuarded => Player.GetRelicValue(BlackProtectiveMeringue) > 0;

    static int BaseFogDamage(float fogRate) =>
        fogRate switch
        {
            >= 1 => Player.HealthMax / 10,
            >= .5f => Player.HealthMax / 20,
            _ => 0,
        };

    static int ModifyFogDamage(int damage, bool showEffect)
    {
        damage +=
            Player.SumOptions(FogDamage_Lv1, 1, 2, 3, 4) - Player.GetRuneValue(Rune_FogResist);
        if (Player.GetCustomRelic(BlackCloak, showEffect: showEffect) is { } cloak)
            damage = (int)MathF.Ceiling(cloak.Func(0) / 100f * damage);
        return damage * (100 + Player.SumOptions(DenseFog_Lv1, 20, 100)) / 100;
    }

    void SufferFog(int damage)
    {
        if (damage < 1)
            return;
        if (Hook(PurifyingMask, relic => relic.value > 0) is { } mask)
        {
            Player.AddRelicValue(mask.name, -1);
            Gain(mask, new() { Health = damage });
            return;
        }
        WithdrawFog(Hook(NoneRelicA)?.Func(0) ?? 0);
        Suffer(damage, "Fog");
    }

    void Suffer(int damage, string reason)
    {
        if (Hook(StatueOfShadow, relic => relic.value < relic.Func("Max")) is { } statue)
            Player.AddRelicValue(statue.name, statue.Func("Increment"));
        Lose(new() { Health = damage }, SRewardReason.From(reason));
    }

    /// <summary>One charge cancels all damage of a move. Returns false without a charge.</summary>
    static bool SpendMistGuard()
    {
        int charges = Player.GetRelicValue(BlackProtectiveMeringue);
        if (charges > 1)
            Player.AddRelicValue(BlackProtectiveMeringue, -1);
        else if (charges == 1)
            Player.DelRelic(BlackProtectiveMeringue);
        return charges > 0;
    }
}
