namespace MorvellanLogic;

/// <summary>
/// The ids of runes whose rule stands outside their catalogue entry, as <see cref="RelicId"/> has
/// those of relics.
/// </summary>
public static class RuneId
{
    /// <summary><see cref="SAction.Calculator.CountHit"/></summary>
    public const string Rune_Attack = nameof(Rune_Attack);

    /// <summary><see cref="RewardItem.GetSpellItem"/></summary>
    public const string Rune_AutoEnchant = nameof(Rune_AutoEnchant);

    /// <summary><see cref="RunIntro.StartReward"/></summary>
    public const string Rune_BlueSpell = nameof(Rune_BlueSpell);

    /// <summary><see cref="Stall.LayOut"/></summary>
    public const string Rune_Discount = nameof(Rune_Discount);

    /// <summary><see cref="RunIntro.StartReward"/></summary>
    public const string Rune_Enchant = nameof(Rune_Enchant);

    /// <summary><see cref="RunIntro.StartReward"/></summary>
    public const string Rune_Ether = nameof(Rune_Ether);

    /// <summary><see cref="TileLoop.ModifyFogDamage"/></summary>
    public const string Rune_FogResist = nameof(Rune_FogResist);

    /// <summary>
    /// <see cref="TileLoop.AddEliteReward"/>, <see cref="TileLoop.AddBossReward"/>
    /// </summary>
    public const string Rune_GoldFromBossElite = nameof(Rune_GoldFromBossElite);

    /// <summary><see cref="PlayerJourney.GoldGained"/></summary>
    public const string Rune_Golden = nameof(Rune_Golden);

    /// <summary><see cref="RunIntro.StartReward"/></summary>
    public const string Rune_HP = nameof(Rune_HP);

    /// <summary><see cref="Merchant.FirstDiscounts"/></summary>
    public const string Rune_HalfDiscountRandom = nameof(Rune_HalfDiscountRandom);

    /// <summary><see cref="Lake.Finish"/></summary>
    public const string Rune_HealByEnchant = nameof(Rune_HealByEnchant);

    /// <summary><see cref="TileLoop.VisitMerchant"/></summary>
    public const string Rune_HealByMerchant = nameof(Rune_HealByMerchant);

    /// <summary><see cref="TileLoop.VisitLake"/></summary>
    public const string Rune_HealByOasis = nameof(Rune_HealByOasis);

    /// <summary><see cref="TileLoop.VisitTreasure"/></summary>
    public const string Rune_HealByRelicBox = nameof(Rune_HealByRelicBox);

    /// <summary><see cref="Lake.Finish"/></summary>
    public const string Rune_HealByRest = nameof(Rune_HealByRest);

    /// <summary><see cref="SAction.Calculator.BuffAmount"/></summary>
    public const string Rune_Light = nameof(Rune_Light);

    /// <summary><see cref="TileLoop.AddBossReward"/></summary>
    public const string Rune_MaxHpByBossWin = nameof(Rune_MaxHpByBossWin);

    /// <summary><see cref="TileLoop.AddEliteReward"/></summary>
    public const string Rune_MaxHpByEliteWin = nameof(Rune_MaxHpByEliteWin);

    /// <summary><see cref="TileLoop.PrepareRewards"/></summary>
    public const string Rune_MaxHpByEventCombatWin = nameof(Rune_MaxHpByEventCombatWin);

    /// <summary><see cref="RunIntro.StartReward"/></summary>
    public const string Rune_PurpleSpell = nameof(Rune_PurpleSpell);

    /// <summary><see cref="TileLoop.BuildAct"/></summary>
    public const string Rune_PushEveryMap = nameof(Rune_PushEveryMap);

    /// <summary><see cref="TileLoop.WithdrawFogAfter"/></summary>
    public const string Rune_PushFogByEliteWin = nameof(Rune_PushFogByEliteWin);

    /// <summary><see cref="TileLoop.WithDrawFog_Lake"/></summary>
    public const string Rune_PushFogByOasis = nameof(Rune_PushFogByOasis);

    /// <summary><see cref="TileLoop.AdvanceFog"/></summary>
    public const string Rune_PushFogByRelicBoxOrMerchant = nameof(Rune_PushFogByRelicBoxOrMerchant);

    /// <summary><see cref="RunIntro.StartReward"/></summary>
    public const string Rune_RedSpell = nameof(Rune_RedSpell);

    /// <summary><see cref="RunIntro.StartReward"/></summary>
    public const string Rune_Relic = nameof(Rune_Relic);

    /// <summary><see cref="SAction.Calculator.CountShield"/></summary>
    public const string Rune_Shield = nameof(Rune_Shield);

    /// <summary><see cref="RunIntro.StartReward"/></summary>
    public const string Rune_Spell = nameof(Rune_Spell);

    /// <summary><see cref="RunIntro.StartReward"/></summary>
    public const string Rune_YellowSpell = nameof(Rune_YellowSpell);
}
