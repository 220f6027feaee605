using System.Reflection;
using System.Runtime.CompilerServices;
using Xunit.Sdk;

namespace Morvellan.Tests;

/// <summary>
/// Fails a test that logged a warning, error or exception unless it declares the line with <see
/// cref="MayLogAttribute"/> or reads it from <see cref="LogLines"/>. Also closes the test's scenes,
/// resets the settings and empties the temporary user folder.
/// </summary>
[AttributeUsage(AttributeTargets.Assembly)]
sealed class GuardEveryTestAttribute : BeforeAfterTestAttribute
{
    static readonly string userFolder = Path.Combine(
        Path.GetTempPath(),
        $"morvellan-tests-{Environment.ProcessId}"
    );

    // Xunit calls Before only after a test's constructor, which is too late for both of these.
    [ModuleInitializer]
    internal static void Install()
    {
        UserFolder.Path = userFolder;
        LogLines.WatchForUnexpected();
    }

    public override void After(MethodInfo methodUnderTest)
    {
        CloseScenes();
        EffectManager.gameSpeed = 1;
        Terms.Language = Terms.English;
        ClientData.FinishSaving();
        // A server that is still opening its database would refill the folder.
        FirebaseApp.Dispose();
        if (Directory.Exists(userFolder))
            Directory.Delete(userFolder, recursive: true);
        LogLines.FailOnUnexpected(
            methodUnderTest.GetCustomAttribute<MayLogAttribute>()?.Texts ?? []
        );
    }

    static void CloseScenes()
    {
        // Loop.Begin installs the loop's context, on which xunit's own awaits would never resume.
        var context = SynchronizationContext.Current;
        Loop.Begin();
        SynchronizationContext.SetSynchronizationContext(context);
    }
}
