namespace MorvellanLogic;

/// <summary>
/// The ids of relics whose rule stands outside their catalogue entry, in whole or in part. Each
/// links to the code that holds the rule; entry and rule both name the relic by its constant.
/// </summary>
public static class RelicId
{
    /// <summary>
    /// <see cref="PlayerJourney.onGainEffects"/>, <see cref="SAction.Calculator.HitDirectly"/>
    /// </summary>
    public const string AnotherBook = nameof(AnotherBook);

    /// <summary>
    /// <see cref="PlayerJourney.Start"/>, <see cref="Combat.ApplyTurnPenalties"/>
    /// </summary>
    public const string BasicStatsPower = nameof(BasicStatsPower);

    /// <summary>
    /// <see cref="PlayerJourney.Start"/>, <see cref="Combat.ApplyTurnPenalties"/>
    /// </summary>
    public const string BasicStatsResist = nameof(BasicStatsResist);

    /// <summary>
    /// <see cref="PlayerJourney.HealScale"/>, <see cref="SAction.Calculator.HealTarget"/>
    /// </summary>
    public const string BerserkerRelicB = nameof(BerserkerRelicB);

    /// <summary><see cref="PlayerJourney.LoseHealth"/></summary>
    public const string BerserkerRelicC = nameof(BerserkerRelicC);

    /// <summary><see cref="TileLoop.ModifyFogDamage"/></summary>
    public const string BlackCloak = nameof(BlackCloak);

    /// <summary><see cref="CommonBuffs.CancelPoison"/></summary>
    public const string BlackFlame = nameof(BlackFlame);

    /// <summary><see cref="TileLoop.AddEliteReward"/></summary>
    public const string BlackFourLeafClover = nameof(BlackFourLeafClover);

    /// <summary>
    /// <see cref="SnackManager.AddToSnackRelic"/>, <see cref="TileLoop.SpendMistGuard"/>
    /// </summary>
    public const string BlackProtectiveMeringue = nameof(BlackProtectiveMeringue);

    /// <summary><see cref="SAction.Calculator.HitDirectly"/></summary>
    public const string BlackSkull = nameof(BlackSkull);

    /// <summary><see cref="SAction.Calculator.IlluminationCost"/></summary>
    public const string BlackoutCloth = nameof(BlackoutCloth);

    /// <summary><see cref="RunIntro.Revive"/></summary>
    public const string BloodCurse = nameof(BloodCurse);

    /// <summary><see cref="Lake.Train"/></summary>
    public const string Branch = nameof(Branch);

    /// <summary><see cref="TileLoop.WithDrawFog_Lake"/></summary>
    public const string BrightAir = nameof(BrightAir);

    /// <summary><see cref="SAction.Calculator.HitTarget"/></summary>
    public const string BurningNecklace = nameof(BurningNecklace);

    /// <summary>
    /// <see cref="PlayerJourney.onGainEffects"/>, <see cref="PlayerJourney.ApplyModifiers"/>,
    /// <see cref="SAction.IsCathodeCoreActive"/>,
    /// <see cref="SpellBookCharacter.AddElement(EElement, int, EElementCont, bool)"/>
    /// </summary>
    public const string CathodeCore = nameof(CathodeCore);

    /// <summary>
    /// <see cref="PlayerJourney.onGainEffects"/>, <see cref="ActionManager.OnActionCore"/>
    /// </summary>
    public const string CirculatingCore = nameof(CirculatingCore);

    /// <summary><see cref="EBuff.Retain"/> in <see cref="CommonBuffs.All"/></summary>
    public const string ConchShell = nameof(ConchShell);

    /// <summary><see cref="SAction.Calculator.CountHit"/></summary>
    public const string Counterweight = nameof(Counterweight);

    /// <summary><see cref="SpecialEventActionRuntime.GiveReward"/></summary>
    public const string CryingMask = nameof(CryingMask);

    /// <summary><see cref="Lake.IsOffered"/></summary>
    public const string DecompositionKit = nameof(DecompositionKit);

    /// <summary><see cref="Lake.MeditationHealth"/></summary>
    public const string DropJewelry = nameof(DropJewelry);

    /// <summary><see cref="TileLoop.PayDunningDoll"/></summary>
    public const string DunningDoll = nameof(DunningDoll);

    /// <summary><see cref="SAction.Calculator.CountHit"/></summary>
    public const string EbonyCane = nameof(EbonyCane);

    /// <summary><see cref="ActionManager.Draw(int, EElement, List{SElement})"/></summary>
    public const string ElementPump = nameof(ElementPump);

    /// <summary><see cref="PlayerJourney.onGainEffects"/>, <see cref="Merchant.Init"/></summary>
    public const string EmergencyPotion = nameof(EmergencyPotion);

    /// <summary>
    /// <see cref="TileLoop.TossEnchantedCoin"/>, <see cref="Stall.OfferFor"/>,
    /// <see cref="SpecialEventAction.Item.RewardCounts"/>
    /// </summary>
    public const string EnchantedCoin = nameof(EnchantedCoin);

    /// <summary>
    /// <see cref="Character.RandomTarget"/>, <see cref="ActionManager.PickTarget"/>
    /// </summary>
    public const string EngineeringSight = nameof(EngineeringSight);

    /// <summary><see cref="TileLoop.WithdrawFogAfter"/></summary>
    public const string FireJewelry = nameof(FireJewelry);

    /// <summary><see cref="SAction.Calculator.Power"/></summary>
    public const string FirePowerRelicB = nameof(FirePowerRelicB);

    /// <summary><see cref="TileLoop.RaiseFlagOfVictory"/></summary>
    public const string FlagOfVictory = nameof(FlagOfVictory);

    /// <summary><see cref="PlayerJourney.OnStonesSpent"/></summary>
    public const string Flyer = nameof(Flyer);

    /// <summary><see cref="TileLoop.AddTreasureBonuses"/></summary>
    public const string FourLeafClover = nameof(FourLeafClover);

    /// <summary><see cref="Merchant.FirstDiscounts"/></summary>
    public const string FreeGiftVoucher = nameof(FreeGiftVoucher);

    /// <summary><see cref="TileLoop.VisitLake"/></summary>
    public const string FrogDoll = nameof(FrogDoll);

    /// <summary><see cref="TileLoop.VisitTreasure"/></summary>
    public const string GoldDetector = nameof(GoldDetector);

    /// <summary><see cref="PlayerJourney.onGainEffects"/></summary>
    public const string GoldPouch = nameof(GoldPouch);

    /// <summary><see cref="PlayerJourney.GoldGained"/></summary>
    public const string GoldRelicA = nameof(GoldRelicA);

    /// <summary>
    /// <see cref="PlayerJourney.Lose"/>, <see cref="SAction.Calculator.CountGold"/>
    /// </summary>
    public const string GoldRelicB = nameof(GoldRelicB);

    /// <summary><see cref="TileLoop.PrepareRewards"/></summary>
    public const string GoldTaxContract = nameof(GoldTaxContract);

    /// <summary>
    /// <see cref="PlayerJourney.PayForHealth"/>, <see cref="ActionManager.GoldInsteadOfHealth"/>
    /// </summary>
    public const string GoldenChain = nameof(GoldenChain);

    /// <summary><see cref="Stall.OfferFor"/></summary>
    public const string GoldenCoinBank = nameof(GoldenCoinBank);

    /// <summary><see cref="PlayerJourney.GoldGained"/></summary>
    public const string GoldenGoose = nameof(GoldenGoose);

    /// <summary><see cref="PlayerJourney.GainRelic"/></summary>
    public const string GoldenHeart = nameof(GoldenHeart);

    /// <summary><see cref="SAction.Calculator.HitTarget"/></summary>
    public const string HandGrenade = nameof(HandGrenade);

    /// <summary><see cref="CommonBuffs.GiveArmorShield"/></summary>
    public const string IceArmorRelicA = nameof(IceArmorRelicA);

    /// <summary><see cref="CommonBuffs.GiveArmorShield"/></summary>
    public const string IceArmorRelicD = nameof(IceArmorRelicD);

    /// <summary><see cref="EBuff.Reflect"/> in <see cref="CommonBuffs.All"/></summary>
    public const string IceThronRelicB = nameof(IceThronRelicB);

    /// <summary><see cref="CommonBuffs.ReflectHit"/></summary>
    public const string IceThronRelicC = nameof(IceThronRelicC);

    /// <summary><see cref="CommonBuffs.ReflectHit"/></summary>
    public const string IceThronRelicD = nameof(IceThronRelicD);

    /// <summary><see cref="SAction.Calculator.HitTarget"/></summary>
    public const string IgniteRelicB = nameof(IgniteRelicB);

    /// <summary><see cref="SAction.Calculator.ApplyIlluminationAndInattention"/></summary>
    public const string InattentiveA = nameof(InattentiveA);

    /// <summary><see cref="TileLoop.Arrive"/></summary>
    public const string InstantCamera = nameof(InstantCamera);

    /// <summary>
    /// <see cref="SnackManager.AddToSnackRelic"/>, <see cref="TileLoop.ChangeMovableRange"/>
    /// </summary>
    public const string JumpingMarshmallow = nameof(JumpingMarshmallow);

    /// <summary><see cref="Lake.Train"/></summary>
    public const string Leaf = nameof(Leaf);

    /// <summary><see cref="CommonBuffs.ReduceOnPierce"/></summary>
    public const string LeatherFlux = nameof(LeatherFlux);

    /// <summary><see cref="SnackManager.TakeEffect"/></summary>
    public const string MagicBomb = nameof(MagicBomb);

    /// <summary><see cref="RewardOffer.OnSpellPass"/></summary>
    public const string MagicStove = nameof(MagicStove);

    /// <summary><see cref="TileLoop.PrepareRewards"/></summary>
    public const string MagnifyingGlass = nameof(MagnifyingGlass);

    /// <summary><see cref="Merchant.Init"/></summary>
    public const string Medication = nameof(Medication);

    /// <summary><see cref="Lake.Meditate"/></summary>
    public const string MeditationBell = nameof(MeditationBell);

    /// <summary>
    /// <see cref="PlayerJourney.GetReinforceCost"/>, <see cref="PlayerJourney.GetDecomposeCost"/>
    /// </summary>
    public const string MerchantBadge = nameof(MerchantBadge);

    /// <summary><see cref="TileLoop.SufferFog"/></summary>
    public const string NoneRelicA = nameof(NoneRelicA);

    /// <summary><see cref="DifficultyBuffs.CastLimit"/></summary>
    public const string PaperOil = nameof(PaperOil);

    /// <summary>
    /// <see cref="PlayerJourney.onGainEffects"/>, <see cref="PlayerJourney.ApplyModifiers"/>,
    /// <see cref="SpellBookCharacter.AddSpells"/>
    /// </summary>
    public const string PowerCore = nameof(PowerCore);

    /// <summary><see cref="TileLoop.AdvanceFog"/></summary>
    public const string ProtectionPendant = nameof(ProtectionPendant);

    /// <summary><see cref="Combat.OnEndCombat"/></summary>
    public const string PurificationStoneStatue = nameof(PurificationStoneStatue);

    /// <summary><see cref="TileLoop.SufferFog"/></summary>
    public const string PurifyingMask = nameof(PurifyingMask);

    /// <summary><see cref="PlayerJourney.RecordLostHealth"/></summary>
    public const string RedCloak = nameof(RedCloak);

    /// <summary>
    /// <see cref="PlayerJourney.onGainEffects"/>, <see cref="PlayerJourney.LoseRelic"/>
    /// </summary>
    public const string RedGinseng = nameof(RedGinseng);

    /// <summary><see cref="CommonBuffs.ReflectHit"/></summary>
    public const string ReflectiveShield = nameof(ReflectiveShield);

    /// <summary><see cref="PlayerJourney.GainRelic"/></summary>
    public const string RelicTaxContract = nameof(RelicTaxContract);

    /// <summary><see cref="TileLoop.AddBossReward"/></summary>
    public const string RingOfPunishment = nameof(RingOfPunishment);

    /// <summary><see cref="SAction.Calculator.BuffAmount"/></summary>
    public const string RoughSaw = nameof(RoughSaw);

    /// <summary><see cref="SAction.Calculator.HealTarget"/></summary>
    public const string ScaldRelicD = nameof(ScaldRelicD);

    /// <summary><see cref="SAction.Calculator.HitTarget"/></summary>
    public const string ShieldIgnoreRelicA = nameof(ShieldIgnoreRelicA);

    /// <summary><see cref="SAction.Calculator.HitDirectly"/></summary>
    public const string ShieldIgnoreRelicD = nameof(ShieldIgnoreRelicD);

    /// <summary><see cref="Combat.LoseShield"/></summary>
    public const string ShieldSaver = nameof(ShieldSaver);

    /// <summary><see cref="TileLoop.PrepareRewards"/></summary>
    public const string Shredder = nameof(Shredder);

    /// <summary><see cref="PlayerJourney.GainSpell"/></summary>
    public const string SpellTaxContract = nameof(SpellTaxContract);

    /// <summary><see cref="SAction.Calculator.Resistance"/></summary>
    public const string SpreadArmor = nameof(SpreadArmor);

    /// <summary><see cref="TileLoop.Suffer"/>, <see cref="TileLoop.WithDrawFog_Lake"/></summary>
    public const string StatueOfShadow = nameof(StatueOfShadow);

    /// <summary><see cref="TileLoop.Approach"/></summary>
    public const string StrongHeartRing = nameof(StrongHeartRing);

    /// <summary><see cref="TileLoop.FeedSymbiont"/>, <see cref="Lake.Meditate"/></summary>
    public const string Symbiont = nameof(Symbiont);

    /// <summary>
    /// <see cref="TileLoop.VisitLake"/>, <see cref="TileLoop.VisitMerchant"/>,
    /// <see cref="TileLoop.AddTreasureBonuses"/>
    /// </summary>
    public const string TreasureMap = nameof(TreasureMap);

    /// <summary><see cref="TileLoop.VisitMerchant"/>, <see cref="Stall.LayOut"/></summary>
    public const string VIPMembershipCard = nameof(VIPMembershipCard);

    /// <summary><see cref="Lake.Train"/></summary>
    public const string WaterPowerRelicB = nameof(WaterPowerRelicB);

    /// <summary>
    /// <see cref="PlayerJourney.HealScale"/>, <see cref="SAction.Calculator.HealTarget"/>
    /// </summary>
    public const string WhiteCloak = nameof(WhiteCloak);

    /// <summary><see cref="RunIntro.StartReward"/></summary>
    public const string petChocolo = nameof(petChocolo);

    /// <summary><see cref="SnackManager.OnResultAction"/></summary>
    public const string petHarley = nameof(petHarley);
}
