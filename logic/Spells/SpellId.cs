namespace MorvellanLogic;

/// <summary>
/// The ids of spells whose rule stands outside their catalogue entry, as <see cref="RelicId"/> has
/// those of relics.
/// </summary>
public static class SpellId
{
    /// <summary><see cref="ActionManager.IsBarrierSpell"/></summary>
    public const string AbsoluteBarrier = nameof(AbsoluteBarrier);

    /// <summary><see cref="ActionManager.IsBarrierSpell"/></summary>
    public const string AbsoluteBarrierCookie_spell = nameof(AbsoluteBarrierCookie_spell);

    /// <summary><see cref="SAction.Calculator.HitTargets"/></summary>
    public const string BreakAttack = nameof(BreakAttack);

    /// <summary><see cref="SAction.Calculator.HitDirectly"/></summary>
    public const string CrossCounter = nameof(CrossCounter);

    /// <summary><see cref="Combat.DestroyUnusedExtinctionSpells"/></summary>
    public const string ExtinctionAttackB = nameof(ExtinctionAttackB);

    /// <summary><see cref="Combat.DestroyUnusedExtinctionSpells"/></summary>
    public const string ExtinctionBuffA = nameof(ExtinctionBuffA);

    /// <summary><see cref="Combat.DestroyUnusedExtinctionSpells"/></summary>
    public const string ExtinctionDefenseA = nameof(ExtinctionDefenseA);

    /// <summary><see cref="SAction.Calculator.Resistance"/></summary>
    public const string IceWall = nameof(IceWall);

    /// <summary><see cref="SAction.Calculator.Power"/></summary>
    public const string LightShot = nameof(LightShot);

    /// <summary><see cref="SAction.Calculator"/></summary>
    public const string RainbowHit = nameof(RainbowHit);

    /// <summary><see cref="SAction.Calculator.WoundDamage"/></summary>
    public const string ScaldAttackD = nameof(ScaldAttackD);

    /// <summary><see cref="SpellBookCharacter.ReviveSpell"/></summary>
    public const string ShadowSlash = nameof(ShadowSlash);

    /// <summary><see cref="SAction.Calculator.Resistance"/></summary>
    public const string ShieldOfLight = nameof(ShieldOfLight);

    /// <summary><see cref="SAction.Calculator.Power"/></summary>
    public const string StrikeCandy_Spell = nameof(StrikeCandy_Spell);
}
