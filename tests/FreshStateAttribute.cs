using System.Reflection;
using System.Runtime.CompilerServices;
using Microsoft.Extensions.Time.Testing;
using Xunit.Sdk;

[assembly: Morvellan.Tests.FreshState]

namespace Morvellan.Tests;

/// <summary>
/// Gives every test an empty account, run and fight, no screens, and a stopped wall clock. The
/// reset happens after each test, because xunit calls <c>Before</c> later than the constructor.
/// </summary>
[AttributeUsage(AttributeTargets.Assembly)]
public sealed class FreshStateAttribute : BeforeAfterTestAttribute
{
    public static FakeTimeProvider Time => (FakeTimeProvider)WallClock.Provider;

    public override void After(MethodInfo methodUnderTest) => Reset();

    [ModuleInitializer]
    internal static void Reset()
    {
        AccountState.Reset();
        FirebaseApp.Dispose();
        CustomAnalyticsManager.IntroVideoViewingTime = 0;
        MorvellanCoreUtil.SharedRandom = new(1);
        ClientData.RemoteSettings = new();
        IRunScreen.Current = new NoRunScreen();
        ICombatScreen.Current = new NoScreen();
        Assets.TakeBroken();
        WallClock.Provider = new FakeTimeProvider(new(2025, 6, 15, 12, 0, 0, TimeSpan.Zero));
    }
}
