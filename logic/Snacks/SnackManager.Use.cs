using static MorvellanLogic.ESnack;

namespace MorvellanLogic;

/// <summary>
/// Using snacks. A use saves the run, so it is allowed only while the rules wait for a decision.
/// </summary>
partial class SnackManager
{
    /// <summary>A snack has been used from its slot.</summary>
    public static event Action? OnUsed;

    static bool isCombatState => CombatData.HasCurrentCombat;
    static bool isCombatMyTurn => Combat.Current is { Book.IsUsable: true };
    static bool isMapState => RunState.Current.IsWaitingOnMap;

    static bool isEventState => SpecialEventManager.IsUndecided && !IsAtOpening;

    /// <summary>Whether the run's opening event waits for a choice. No snack is eaten there.</summary>
    public static bool IsAtOpening =>
        SpecialEventManager.IsUndecided
        && SpecialEventManager.GetEvent(SpecialEventManager.Current!.EventName)
            is { IsOpening: true };

    /// <summary>
    /// Tells whether the map waits for the choice of a tile, or for the end of a visit.
    /// </summary>
    public static void SetMapGameState(bool isWaiting) =>
        RunState.Current.IsWaitingOnMap = isWaiting;

    public static bool CheckLocation(ELocationOfUseSnack location) =>
        !Player.IsDead()
        && location switch
        {
            ELocationOfUseSnack.AnyWhere => isCombatState
                ? isCombatMyTurn
                : isEventState || isMapState,
            ELocationOfUseSnack.Map => isMapState,
            ELocationOfUseSnack.Event => isEventState,
            ELocationOfUseSnack.Combat => isCombatMyTurn,
            _ => false,
        };

    /// <summary>
    /// Whether the snack's slot can be used here and now. While the snack of the first slot is held,
    /// no slot can be.
    /// </summary>
    public static bool CanUse(ESnack snack) =>
        IsUsable(snack)
        && GetSnackId(0) >= 0
        && !IsHeld(GetSnackId(0))
        && (snack != RandomStarCandy || PlayerJourney.JInstance?.GetEmptySnackSlot() >= 0);

    /// <summary>Whether the run carries the snack unspent, and this is the place to use it.</summary>
    static bool IsUsable(ESnack snack) =>
        GetSlotIndex(snack) is >= 0 and var slot
        && !IsHeld(GetSnackId(slot))
        && CheckLocation(GetSnackInfo(snack).LocationOfUseSnack);

    /// <summary>Whether the spell of a snack can be cast in the current fight.</summary>
    public static bool IsUseConditionSnackSpell(ESnack snack) =>
        !isCombatState || snack == ExplosiveRefillJelly || IsEffective(snack);

    /// <summary>Whether a use of the snack would take effect.</summary>
    public static bool IsEffective(ESnack snack) =>
        snack switch
        {
            RunawayJelly => !CombatData.IsAtBoss,
            RandomStarCandy => FreeSlot() >= 0,
            ExplosiveRefillJelly => Player.HasRelic(RelicId.MagicBomb),
            _ => true,
        };

    /// <summary>
    /// Uses a snack from its slot. The snacks for fights are cast as spells instead.
    /// </summary>
    public static void UseSnack(ESnack snack)
    {
        if (!IsUsable(snack) || !TakeEffect(snack, GetSnackInfo(snack).paramNumber?[0] ?? 0))
            return;
        OnResultAction(true, snack, 1, canNotZero: snack == JumpingMarshmallow);
        // The turn loop saves the use together with its payout.
        if (Combat.Current is { HasSnackPayout: true })
            ICombatScreen.Current.CancelMove();
        else
            SaveSlot.SaveCurrent();
        OnUsed?.Invoke();
    }

    static bool TakeEffect(ESnack snack, int number)
    {
        switch (snack)
        {
            case RandomStarCandy:
                return CreateRandomSnack();
            case EventTransformationJelly:
                return IRunScreen.Current.ChangeEvent();
            case HealJelly when Combat.Current is { } combat:
                combat.HealAmountBySnack += number;
                break;
            case HealJelly:
                PlayerJourney.Gain(new() { Health = number });
                break;
            case GoldJelly when Combat.Current is { } combat:
                combat.GoldAmountBySnack += number;
                break;
            case GoldJelly:
                PlayerJourney.Gain(new() { Gold = number });
                break;
            case JumpingMarshmallow:
                AddToSnackRelic(snack, number);
                TileLoop.ChangeMovableRange();
                break;
            case ScoutJelly:
                TileLoop.ShowBattleAndEventFieldTile(number);
                break;
            case BlackmistPushMeringue:
                MapData.Current?.AddFog(-number);
                IRunScreen.Current.ShowFog(CancellationToken.None).Forget();
                break;
            case BlackProtectiveMeringue:
                AddToSnackRelic(snack, number);
                break;
            case ExplosiveRefillJelly when Player.HasRelic(RelicId.MagicBomb):
                Player.AddRelicValue(RelicId.MagicBomb, number);
                break;
            default:
                return false;
        }
        return true;
    }

    static void AddToSnackRelic(ESnack snack, int value)
    {
        Player.AddRelic($"{snack}", 0);
        Player.AddRelicValue($"{snack}", value);
    }

    /// <summary>
    /// Lowers the grade after a successful use; the caller saves. With canNotZero, a used-up snack
    /// is held in its slot until <see cref="OnDecreaseConfirm"/>.
    /// </summary>
    public static void OnResultAction(
        bool isSucceeded,
        ESnack snack,
        int decreaseGrade,
        bool canNotZero
    )
    {
        if (!isSucceeded)
            return;
        int slot = GetSlotIndex(snack),
            left = 0;
        if (slot >= 0)
        {
            left = MakeSnackId(snack, GetSnackGrade(slot) - decreaseGrade);
            if (left == 0 && !canNotZero)
                PlayerJourney.RemoveCreatedSnackInGame((int)snack);
            PlayerJourney.EquipSnacks[slot] =
                left == 0 && canNotZero ? TypeGradeToId(snack, Grades) : left;
        }
        if (Combat.Current is { } combat && !canNotZero)
        {
            if (left == 0)
                combat.Book.RemoveSnack(snack);
            else if (combat.Book.GetSnackData(snack) is { } carried)
            {
                carried.snackGrade = snackIdToTypeGrade(left).Grade;
                combat.Book.GetSnackSpell(snack)?.ForceUpdateUI(true);
            }
        }
        else if (slot >= 0)
            Player.OnCustomRelic(
                RelicId.petHarley,
                (relic, _) => PlayerJourney.Gain(new() { Health = relic.Func("Amount") }),
                showEffect: true
            );
    }

    /// <summary>Empties the slot of a snack that is still held. The caller saves.</summary>
    public static void OnDecreaseConfirm(ESnack snack)
    {
        if (GetSlotIndex(snack) is not (>= 0 and var slot) || !IsHeld(GetSnackId(slot)))
            return;
        PlayerJourney.EquipSnacks[slot] = 0;
        PlayerJourney.RemoveCreatedSnackInGame((int)snack);
    }

    /// <summary>Gives up the fight, unless it is a boss fight.</summary>
    public static bool RunawayCombat()
    {
        if (CombatData.IsAtBoss)
            return false;
        CombatData.IsGiveup = true;
        return true;
    }

    /// <summary>
    /// Puts a random unequipped snack into a free slot, without using the run's generator.
    /// </summary>
    public static bool CreateRandomSnack()
    {
        int slot = FreeSlot();
        if (slot < 0)
        {
            IRunScreen.Current.ShowNoSnackSlot();
            return false;
        }
        var snack = MorvellanCoreUtil.Random(
            Snack.SnackInfos.FindAll(info =>
                MakeSnackId(info.Type, 0) > 0 && GetSlotIndex(info.Type) < 0
            )
        );
        AddSnackInGame(slot, snack.Type, 0);
        PlayerJourney.AddCreatedSnackInGame((int)snack.Type);
        IRunScreen.Current.ShowNewSnack(snack.Type);
        if (snack.IsUseSpell)
            Combat.Current?.Book.AddSnack(new(snack, 0));
        return true;
    }

    /// <summary>On its last use, "RandomStarCandy" frees its own slot for the new snack.</summary>
    static int FreeSlot() =>
        GetSlotIndex(RandomStarCandy) is >= 0 and var candy && GetSnackGrade(candy) == 0
            ? candy
            : PlayerJourney.JInstance?.GetEmptySnackSlot() ?? -1;
}
