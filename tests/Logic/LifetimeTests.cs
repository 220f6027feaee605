using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Morvellan.Tests;

public sealed class LifetimeTests : RunTest
{
    const BindingFlags Statics =
        BindingFlags.Static
        | BindingFlags.Public
        | BindingFlags.NonPublic
        | BindingFlags.DeclaredOnly;

    /// <summary>State of a fight, run or account belongs in its owner, not in this list.</summary>
    static readonly string[] allowedStatics =
    [
        "AccountState.Current",
        "RunState.Current",
        "FightState.Current",
        // Set by a screen, and taken back when the screen goes.
        "ICombatScreen.Current",
        "IRunScreen.Current",
        // Settings that outlast a sign-in.
        "ClientData.RemoteSettings",
        "CustomAnalyticsManager.IntroVideoViewingTime",
        "FirebaseApp.connections",
        "ActionManager.autoDropOver",
        "RelicManager.aliases",
        // A catalogue that can be reloaded.
        "EnemyManager.monsters",
    ];

    /// <summary>Events are left out: a subscription ends with its subscriber.</summary>
    static IEnumerable<FieldInfo> StaticFields =>
        from type in typeof(Player).Assembly.GetTypes()
        where !type.FullName!.Contains('<')
        from info in type.GetFields(Statics)
        where !info.IsLiteral && type.GetEvent(info.Name, Statics) == null
        select info;

    static string Name(FieldInfo field) =>
        $"{field.DeclaringType!.Name}.{field.Name.TrimStart('<').Split('>')[0]}";

    [Fact]
    public void Only_the_owners_are_assignable_statics() =>
        Assert.Empty(
            StaticFields.Where(field => !field.IsInitOnly).Select(Name).Except(allowedStatics)
        );

    /// <summary>
    /// A read-only field can still hold state in a collection. Such a collection starts empty or
    /// zeroed, which no table does, so a newly loaded copy of the library gives it away.
    /// </summary>
    [Fact]
    public void Static_collections_are_filled_tables()
    {
        var library = Assembly.LoadFile(typeof(Player).Assembly.Location);
        var blank =
            from known in StaticFields
            where !known.DeclaringType!.ContainsGenericParameters
            let unused = library.ManifestModule.ResolveField(known.MetadataToken)!
            where
                unused.GetValue(null) is IEnumerable items and not string
                && items.Cast<object?>().All(IsDefault)
            select Name(known);
        Assert.Empty(blank.Except(allowedStatics));

        static bool IsDefault(object? item) =>
            item == null
            || item is ValueType
                && item.Equals(RuntimeHelpers.GetUninitializedObject(item.GetType()));
    }

    [Fact]
    public void Clearing_the_run_drops_its_fight_and_keeps_the_account()
    {
        PlayerJourney.StartGame(new());
        Player.SetDifficulty(1, -1);
        PoolManager.ResetPool([], [], false);
        PlayRecordManager.mapEvent = EMapEvent.BATTLE;
        PlayerJourney.Gold += 5;
        Fight();

        Player.Clear();

        Assert.All(
            new object?[]
            {
                Player.Instance,
                Combat.Current,
                CombatData.Instance,
                CharacterPlayer.Instance,
                SpellBookCharacter.Instance,
            },
            Assert.Null
        );
        Assert.Empty(Relic.Held());
        Assert.Empty(PoolManager.CreatableSpells);
        Assert.Equal(EMapEvent.NONE, PlayRecordManager.mapEvent);
        Assert.Equal(105, AchievementManager.GetAchievement(EAchievement.OverNGold));
    }

    [Fact]
    public void The_next_account_inherits_nothing()
    {
        PlayerJourney.Gold += 5;
        var listener = AccountState.Current.Get<Listener>();

        AccountState.Reset();

        Assert.True(listener.IsDisposed);
        Assert.Null(Player.Instance);
        Assert.Equal(0, AchievementManager.GetAchievement(EAchievement.OverNGold));
    }

    [Fact]
    public void Actions_of_abandoned_fights_do_not_count_towards_the_depth_limit()
    {
        ICombatScreen.Current = new StuckScreen();
        for (int abandoned = 0; abandoned < 120; abandoned++)
        {
            var fight = Fight();
            var attack = SAction.Attack(
                fight.ThePlayer,
                1,
                EDamageType.Pierce,
                fight.EnemyCamp.Characters[0]
            );
            Assert.False(ActionManager.OnActionBundle(attack).IsCompleted);
        }
    }

    [Fact]
    public void The_run_screen_ends_with_its_loop()
    {
        new Headless().Open(new ViewManager());
        Assert.IsNotType<NoRunScreen>(IRunScreen.Current);

        Loop.Begin();

        Assert.IsType<NoRunScreen>(IRunScreen.Current);
    }

    sealed class Listener : IDisposable
    {
        public bool IsDisposed { get; private set; }

        public void Dispose() => IsDisposed = true;
    }

    sealed class StuckScreen : NoScreen
    {
        public override ValueTask Wait(EPause pause) => new(new TaskCompletionSource().Task);
    }
}
