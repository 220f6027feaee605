using System.Reflection;
using System.Runtime.CompilerServices;

namespace MorvellanUI;

/// <summary>
/// Loads and compiles on another thread what the sign-in and the screens need, so that no frame
/// waits for it.
/// </summary>
public static class WarmUp
{
    const BindingFlags Declared =
        BindingFlags.DeclaredOnly
        | BindingFlags.Public
        | BindingFlags.NonPublic
        | BindingFlags.Static
        | BindingFlags.Instance;

    static readonly Type[] accountTypes =
    [
        typeof(ClientData),
        typeof(FirebaseApp),
        typeof(FirebaseAuth),
        typeof(FirebaseDatabase),
        typeof(MorvellanFirestore),
        typeof(CustomAnalyticsManager),
        typeof(UserData),
        typeof(Snapshot),
        typeof(Backend),
    ];

    /// <summary>The first use starts the work.</summary>
    public static Task Finished => field ??= Task.Run(Run);

    /// <summary>
    /// Compiles the rest of the game, which saves each screen a stall on its first use.
    /// </summary>
    public static Task GameCompiled =>
        field ??= Task.Run(static () =>
        {
            foreach (var library in (Type[])[typeof(Node), typeof(WarmUp), typeof(Player)])
                Array.ForEach(library.Assembly.GetTypes(), CompileMethods);
        });

    static async Task Run()
    {
        _ = FirebaseApp.regionSettingMap;
        _ = Countries.GetAllCountries();
        await Task.WhenAll(Task.Run(() => Array.ForEach(accountTypes, Compile)), Rehearse());
    }

    static void Compile(Type type)
    {
        if (type.ContainsGenericParameters)
            return;
        RuntimeHelpers.RunClassConstructor(type.TypeHandle);
        CompileMethods(type);
        Array.ForEach(type.GetNestedTypes(Declared), Compile);
    }

    /// <summary>
    /// Runs no static constructor, since those of screens belong on the loop's thread.
    /// </summary>
    static void CompileMethods(Type type)
    {
        foreach (
            var method in (MethodBase[])
                [.. type.GetMethods(Declared), .. type.GetConstructors(Declared)]
        )
            if (!method.ContainsGenericParameters && method.GetMethodBody() != null)
                RuntimeHelpers.PrepareMethod(method.MethodHandle);
    }

    /// <summary>Signs in to a server in memory, which runs the code of both sides once.</summary>
    static async Task Rehearse()
    {
        try
        {
            using var server = new AccountServer(new());
            using var client = new Backend(server);
            var guest = await client.SignInAsGuest();
            await client.Resume();
            await client.Call("Login", new { version = Desktop.Version });
            await client.Call("UserInfo");
            using var _ = client.Listen($"users/{FirebaseDatabase.ID_PREFIX}{guest.Id}", _ => { });
            await client.GetDocument($"Users-Quest/{FirebaseDatabase.ID_PREFIX}{guest.Id}");
        }
        catch (Exception error)
        {
            // The real sign-in meets the same failure, and tells the player.
            Log.Info($"The warm-up ended early: {error.Message}");
        }
    }
}
