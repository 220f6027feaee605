namespace MorvellanLogic;

/// <summary>The player in a fight. Health belongs to the run and outlasts the fight.</summary>
public sealed class CharacterPlayer : Character
{
    PlayerCombat? combat;
    int lastHealth = Player.Health;

    public CharacterPlayer()
    {
        Instance?.Leave();
        FightState.Current.Player = this;
        Player.OnHealth += FollowHealth;
    }

    public static CharacterPlayer? Instance => FightState.Current.Player;
    public static bool IsAlive => Instance is { Health: > 0 };

    public event Action? OnDamaged;

    public override bool IsTurnEnd
    {
        get => base.IsTurnEnd;
        set
        {
            base.IsTurnEnd = value;
            SpellBookCharacter.Instance?.IsReady = false;
        }
    }

    public bool IsForcedTurnEnd
    {
        get;
        set
        {
            field = value;
            if (value)
                IsTurnEnd = true;
        }
    }

    public override int Health
    {
        get => Player.Health;
        set
        {
            int before = Player.Health;
            Player.Health = value;
            int damage = before - value;
            if (damage > 0)
            {
                Player.AddFlag("Damage", damage);
                if (combat != null)
                    combat.LostHealth += damage;
            }
        }
    }

    public override int HealthMax
    {
        get => Player.HealthMax;
        set => Player.HealthMax = value;
    }

    public override int Shield
    {
        get => base.Shield;
        set
        {
            base.Shield = value;
            if (combat != null)
                combat.Shield = base.Shield;
            AchievementManager.SetAchievement(EAchievement.OverNShield, base.Shield);
        }
    }

    /// <summary>Loads the shield and the buffs with which a fight starts or resumes.</summary>
    public void Init(PlayerCombat playerCombat)
    {
        combat = playerCombat;
        IsDying = IsDead = false;
        Restore(combat.Shield, combat.Buffs);
    }

    /// <summary>
    /// Detaches the player from the run and from the fight's record, which keeps its values.
    /// </summary>
    public void Leave()
    {
        combat = null;
        Player.OnHealth -= FollowHealth;
        if (Instance == this)
            FightState.Current.Player = null;
    }

    public override void SetBuff(EBuff buff, int value, Character? from)
    {
        if (buff is not (EBuff.MagicPower or EBuff.MagicResist))
        {
            base.SetBuff(buff, value, from);
            return;
        }
        if (Player.HasOption(EOption.Shackles_Lv1))
            value = Math.Min(value, 150);
        if (Player.HasOption(EOption.Shackles_Lv2))
            value = Math.Min(value, 30);
        base.SetBuff(buff, value, from);
        AchievementManager.SetAchievement(
            buff == EBuff.MagicPower ? EAchievement.OverNMagicPower : EAchievement.OverNMagicResist,
            GetBuff(buff, -1)
        );
    }

    protected override void RefreshBuff()
    {
        base.RefreshBuff();
        if (combat != null)
            combat.Buffs = SavedBuffs;
    }

    /// <summary>Tracks the run's health, which can also change outside the combat rules.</summary>
    void FollowHealth()
    {
        int before = lastHealth;
        lastHealth = Player.Health;
        Notify();
        if (lastHealth < before)
            OnDamaged?.Invoke();
    }
}
