/*
 * Plays real runs without a screen and uses one carried snack in them. Uses lists where each snack
 * can be tried, and effects says which number shows its effect. Climber decides on the map and in
 * events, Fighter in fights; both call back into the test, which prepares the state, reads the
 * number and uses the snack. An OperationCanceledException thrown from such a callback ends the
 * run, after which the static state is read once more.
 */
using static MorvellanLogic.ESnack;

namespace Morvellan.Tests;

/// <summary>
/// Each snack is carried into a real run, and eaten where the rules first allow it.
/// </summary>
public sealed class EverySnackTests
{
    static CharacterPlayer Me => Combat.Current!.ThePlayer;
    static SpellBookCharacter Book => Combat.Current!.Book;
    static Character[] Enemies => Combat.Current!.EnemyCamp.Characters.ToArray();
    static MapData Map => MapData.Current!;

    static int EnemyHealth() => Enemies.Sum(enemy => enemy.Health);

    /// <summary>
    /// Counts the spells cast in the latest history entry and leaves out those that are snacks
    /// themselves, so a snack that casts a spell does not count its own use.
    /// </summary>
    static int Casts() =>
        CombatData
            .Instance!.histories[^1]
            .usedSpells.Count(used => SpellManager.GetInfo(used.key).SnackId == None);

    /// <summary>
    /// Returns a reader and not a number, because the table is built before there is a fight.
    /// </summary>
    static Func<int> Own(EBuff buff) => () => Me.GetBuff(buff, 0);

    /// <summary>
    /// Takes the highest value among the enemies, so it does not matter which of them was hit.
    /// </summary>
    static Func<int> Enemy(EBuff buff) => () => Enemies.Max(enemy => enemy.GetBuff(buff, 0));

    /// <summary>What a snack changes, and whether that rises (1) or falls (-1).</summary>
    static readonly Dictionary<ESnack, (Func<int> Read, int Sign)> effects = new()
    {
        [HealJelly] = (() => Player.Health, 1),
        [RandomStarCandy] = (() => PlayerJourney.EquipSnacks.Count(id => id > 0), 1),
        [GoldJelly] = (() => PlayerJourney.Gold, 1),
        [RunawayJelly] = (() => CombatData.HasCurrentCombat ? 1 : 0, -1),
        [EventTransformationJelly] = (
            () => SpecialEventManager.Current!.EventName == "DiceToad" ? 1 : 0,
            -1
        ),
        [JumpingMarshmallow] = (() => Map.SelectableTiles.Count(), 1),
        [ScoutJelly] = (
            () =>
                Map.Tiles.Count(tile =>
                    tile.ShowTileType is MapTileData.ShownAsBattle or MapTileData.ShownAsEvent
                ),
            1
        ),
        [BlackmistPushMeringue] = (() => (int)Map.Fog, -1),
        [BlackProtectiveMeringue] = (() => Player.GetRelicValue("BlackProtectiveMeringue"), 1),
        [ExplosiveRefillJelly] = (() => Player.GetRelicValue("MagicBomb"), 1),
        [StrikeCandy] = (EnemyHealth, -1),
        [SlashCandy] = (EnemyHealth, -1),
        [RagingCandy] = (EnemyHealth, -1),
        [PenetratingCandy] = (EnemyHealth, -1),
        [ShieldCookie] = (() => Me.Shield, 1),
        [RetainCookie] = (Own(EBuff.Retain), 1),
        [ArmorCookie] = (Own(EBuff.Armor), 1),
        [ReflectCookie] = (Own(EBuff.Reflect), 1),
        [AbsoluteBarrierCookie] = (Own(EBuff.AbsoluteBarrier), 1),
        [RegenerationCandy] = (Own(EBuff.Regeneration), 1),
        [LightSourceCandy] = (Own(EBuff.LightSource), 1),
        [PiercingCandy] = (Own(EBuff.Piercing), 1),
        [MagicPowerCandy] = (Own(EBuff.MagicPower), 1),
        [MagicResistCandy] = (Own(EBuff.MagicResist), 1),
        [IlluminationCandy] = (Own(EBuff.Illumination), 1),
        [InattentiveCandy] = (Enemy(EBuff.Inattentive), 1),
        [FlameCandy] = (Enemy(EBuff.Poisoned), 1),
        [WoundedCandy] = (Enemy(EBuff.Wounded), 1),
        [DrawChocoball] = (() => Book.Drawed.Count(), 1),
        [EtherChocoball] = (() => Book.Unused.Count(orb => orb.type == EElement.Rainbow), 1),
        [IncinerationChocoball] = (() => Book.Unused.Count(orb => orb.type == EElement.Grey), -1),
        [EnhanceSpellCookie] = (() => Book.Spells.Sum(card => card.Info.rank), 1),
        [CooltimeCookie] = (() => Book.Spells.Sum(card => card.Cooltime), -1),
        [ReviveCookie] = (() => Book.Spells.Count(card => card.State == ESpellState.Destroied), -1),
        [ReleaseBlindCookie] = (() => Book.Denied.Count(), -1),
        [RedSpellCookie] = (Casts, 1),
        [BlueSpellCookie] = (Casts, 1),
        [YellowSpellCookie] = (Casts, 1),
        [PurpleSpellCookie] = (Casts, 1),
        [RainbowSpellCookie] = (Casts, 1),
    };

    public static TheoryData<ESnack, bool> Uses
    {
        get
        {
            TheoryData<ESnack, bool> uses = [];
            // The first entry is left out. A snack not bound to fights gets a use outside one, a
            // snack with a spell gets a use inside one, and some get both.
            foreach (var snack in Snack.SnackInfos.Skip(1))
            {
                if (snack.LocationOfUseSnack != ELocationOfUseSnack.Combat)
                    uses.Add(snack.Type, false);
                if (snack.IsUseSpell)
                    uses.Add(snack.Type, true);
            }
            return uses;
        }
    }

    [Theory]
    [MemberData(nameof(Uses))]
    public async Task A_snack_has_its_effect_and_loses_one_use(ESnack snack, bool isInFight)
    {
        // A snack without an entry in the table fails here, so a new one needs its effect added.
        var (read, sign) = effects[snack];
        // Stays null until the snack is about to be used, and so also tells Decide whether its
        // work is done.
        int? before = null;
        // Two uses are carried, so that one can be seen to remain.
        Start(SnackManager.MakeSnackId(snack, 2));
        // ExplosiveRefillJelly is measured by the value of this relic, which therefore has to be
        // held, with room to rise.
        Player.AddRelic("MagicBomb", 0);
        IRunScreen.Current = new Climber(() => Decide(isFight: false));
        ICombatScreen.Current = new Fighter(() => Decide(isFight: true));

        await Assert.ThrowsAsync<OperationCanceledException>(() => TileLoop.Play());

        // Compares the direction and not the amount, so a change in a snack's strength does not
        // break the test.
        Assert.Equal(sign, Math.Sign(read() - before!.Value));
        Assert.Equal(SnackManager.MakeSnackId(snack, 1), PlayerJourney.EquipSnacks[0]);

        PlayerMove Decide(bool isFight)
        {
            // The next decision after the use means that the effect has been carried out, so the
            // run can stop.
            if (before != null)
                throw new OperationCanceledException();
            // A fight cancels what was reserved before it.
            if (snack == EventTransformationJelly && !SpecialEventManager.HasCurrentEvent)
                SpecialEventManager.ReserveEvent("DiceToad");
            // Wrong place or not yet allowed: the empty move lets Climber choose as usual and
            // Fighter give up, so the run moves on to the next chance.
            if (isFight != isInFight || !SnackManager.CanUse(snack))
                return default;
            // Leaves room for healing to show.
            Player.Health = 40;
            if (isFight)
                GiveEverySnackWork();
            // Read after the preparation, so that its changes do not count as the snack's effect.
            before = read();
            // A snack with a spell is cast as the move itself and takes effect after this method
            // has returned.
            if (Combat.Current?.Book.GetSnackSpell(snack) is { } card)
                return new(card, Enemies[0]);
            SnackManager.UseSnack(snack);
            // Outside a fight the effect is already there and the run stops now. In a fight the
            // empty move is returned, and the next decision stops it.
            return isFight ? default : throw new OperationCanceledException();
        }
    }

    /// <summary>
    /// The ids 60, 61 and 62 carry one, two and three uses. A step of one ring is free, and each
    /// use adds a ring. With 61 and two uses, walking to ring 2 needs one of them, so the other
    /// comes back and 60 remains; with 60 and ring 2 the only use is spent and the slot becomes 0.
    /// </summary>
    [Theory]
    [InlineData(60, 1, 1, 60)]
    [InlineData(60, 1, 2, 0)]
    [InlineData(62, 2, 1, 62)]
    [InlineData(62, 2, 3, 60)]
    [InlineData(61, 2, 2, 60)]
    public async Task A_jump_gives_back_the_range_that_was_not_walked(
        int carried,
        int uses,
        int ring,
        int left
    )
    {
        Start(carried);
        bool hasMoved = false;
        // Removing the tiles within ring - 1 leaves those that are exactly the wanted distance
        // away.
        IRunScreen.Current = new Climber(
            Jump,
            () =>
                Map
                    .SelectableTiles.Except(Map.GetCurrNeighbors(ring - 1))
                    .Intersect(Map.GetCurrNeighbors(ring))
                    .First()
        );
        using var _ = new SaveRequests(() =>
        {
            // The relic holds the open range of the jump, and its disappearance shows that the
            // account is settled. It is also missing before the jump, which is why hasMoved is
            // needed.
            if (hasMoved && !Player.HasRelic("JumpingMarshmallow"))
                throw new OperationCanceledException();
        });

        await Assert.ThrowsAsync<OperationCanceledException>(() => TileLoop.Play());

        Assert.Equal(left, PlayerJourney.EquipSnacks[0]);
        Assert.False(SnackManager.CanUse(JumpingMarshmallow));

        void Jump()
        {
            for (int i = 0; i < uses; i++)
                SnackManager.UseSnack(JumpingMarshmallow);
            hasMoved = true;
        }
    }

    static void Start(int snackId)
    {
        ScreenlessRun.Start(seed: 1, difficulty: 1);
        // The tested snack is in slot 0, where both tests look for what is left of it. The second
        // slot is empty and can take a snack that is given.
        PlayerJourney.EquipSnacks = [snackId, 0, -1, -1, -1, -1];
    }

    /// <summary>
    /// Monsters that survive, spells of all colours and in all states, and a grey orb.
    /// </summary>
    static void GiveEverySnackWork()
    {
        // The maximum is assigned first and the health second, so the old maximum does not cut the
        // 500. No damaging snack ends the fight before it is measured.
        foreach (var enemy in Enemies)
            enemy.Health = enemy.HealthMax = 500;
        Me.Health = 60;
        // Adds the kinds of spell looked for by colour, taking the first known one of each type.
        foreach (var type in (ESpellType[])[ESpellType.Yellow, ESpellType.Passive])
            Book.AddSpell(
                SpellManager.infos.First(spell => spell.type == type).name,
                EElementCont.Used
            );
        // Copied into an array before the states change. The book has to hold at least two
        // Fireballs: one is made to wait, for CooltimeCookie, and the other destroyed, for
        // ReviveCookie.
        SpellCore[] red = [.. Book.Spells.Where(card => card.Id == "Fireball")];
        Book.Cooltime(red[0], -3, true);
        Book.DestroySpell(red[1], true);
        // Gives ReleaseBlindCookie a denied spell to release.
        Book.DenySpell(Book.Spells.First(card => card.Id == "Shield"), true);
        // Gives IncinerationChocoball a grey orb among the unused ones, where its reader counts.
        _ = ActionManager.OnActionBundle(
            SAction.ElementAdd(Me, EElement.Grey, 1, false, EElementCont.Unused)
        );
    }

    sealed class Climber(Action decide, Func<MapTileData>? choose = null) : NoRunScreen
    {
        public override Task<MapTileData> ChooseTile(CancellationToken token)
        {
            // Runs before the tile is chosen, so a snack used here can still widen the choice.
            decide();
            return choose == null ? base.ChooseTile(token) : Task.FromResult(choose());
        }

        protected override SpecialEventAction ChooseInEvent(SpecialEventRuntime played)
        {
            decide();
            return base.ChooseInEvent(played);
        }
    }

    /// <summary>Wins at once if it has nothing to eat.</summary>
    sealed class Fighter(Func<PlayerMove> decide) : NoScreen
    {
        public override ValueTask<PlayerMove> ChooseMove()
        {
            // A copy, because using a snack may change the carried ones while the decision is
            // made.
            int[] carried = [.. PlayerJourney.EquipSnacks];
            var move = decide();
            // No card and unchanged snacks mean that nothing was used. If a snack was eaten
            // without a card, the fight has to go on, so that its effect can be read at the next
            // move.
            if (move.Card == null && carried.SequenceEqual(PlayerJourney.EquipSnacks))
                CombatData.IsGiveup = true;
            return new(move);
        }
    }
}
