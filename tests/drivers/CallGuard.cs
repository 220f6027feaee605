using System.Collections.Concurrent;
using System.Text.Json.Nodes;
using MorvellanServer;

namespace Morvellan.Drivers;

/// <summary>
/// Logs an error, which fails a test, if a screen takes input while the server still works on a
/// call that pays, grants or changes something: that input could repeat or contradict the call.
/// Likewise if a call is sent again before its answer. What tests call themselves does not count,
/// nor what <see cref="FirebaseDatabase.Send"/> declares to run in the background.
/// </summary>
sealed class CallGuard
{
    static readonly string[] readingRequests = ["get", "listen", "unlisten", "resume"],
        readingFunctions = ["UserInfo", "UserInfoFromCode", "UserInfoGlobal", "GetHighestGameLog"];

    /// <summary>Whether the running code was started within a frame, and not by a test.</summary>
    static readonly AsyncLocal<bool> isInFrame = new();

    readonly ConcurrentDictionary<long, string> unanswered = [];

    static bool TakesInput => ViewManager.Instance != null && !TopView.IsInteractionBlocked;

    public static void Follow(Headless game)
    {
        game.Stepping += static () => isInFrame.Value = true;
        game.Stepped += static () => isInFrame.Value = false;
    }

    public void OnRequest(string message)
    {
        if (!isInFrame.Value || Backend.IsPersistent)
            return;
        var request = JsonNode.Parse(message)!;
        string operation = (string)request["op"]!,
            name = $"{request["name"] ?? request["path"] ?? operation}";
        if (readingRequests.Contains(operation) || readingFunctions.Contains(name))
            return;
        if (unanswered.Values.Contains(name))
            Log.Error($"{name} is sent again before its first answer");
        long id = (long)request["id"]!;
        unanswered[id] = name;
        Watch(id).Forget();
    }

    public void OnAnswer(string message) =>
        // Runs just before the game gets the answer, which can be in the frame of the request.
        Frames.Context.Post(
            _ =>
            {
                var answer = JsonNode.Parse(message)!;
                long id = (long?)answer["id"] ?? 0;
                Check(id);
                // A run that has met no boss has no ashes to be paid.
                if (
                    unanswered.TryRemove(id, out string? name)
                    && name != "GetBossAshesReward"
                    && (answer["value"] as JsonObject)?["resultCode"].Whole
                        is not (null or 0)
                            and var code
                )
                    Log.Error(
                        $"The screen asked the server for {name}, which refuses it with {code}"
                    );
            },
            null
        );

    /// <summary>Call this when a connection is lost or opened anew.</summary>
    public void ForgetAll() => unanswered.Clear();

    async Task Watch(long id)
    {
        while (unanswered.ContainsKey(id))
        {
            await Frames.End();
            Check(id);
        }
    }

    void Check(long id)
    {
        if (TakesInput && unanswered.TryRemove(id, out string? name))
            Log.Error(
                $"The screen takes input while the server works on {name}. Call it through "
                    + "ServerCall, or through FirebaseDatabase.Send if no input can contradict it."
            );
    }
}
