using System.Text.RegularExpressions;

namespace MorvellanServer;

/// <summary>
/// What a client may read and write; everything else is refused. In a pattern, "*" is any one
/// segment, "{id}" the signed-in user's id, and "a|b" a choice.
/// </summary>
static class AccessRules
{
    /// <summary>Decides on one write, of a tree node or of a document's field.</summary>
    public delegate bool Check(Account account, JsonNode? before, JsonNode? after);

    public const string AnalyticsVersions = "v1|v2|v3|v4|v5|v6|v7|v8|v9";

    const string Me = "users/user:{id}/";

    /// <summary>Readable before signing in, with all that lies below.</summary>
    static readonly string[] publicNodes = ["GlobalSettings|GlobalVariables|LatestVersion"];

    /// <summary>Readable by a signed-in user, with all that lies below.</summary>
    static readonly (Space Space, string Pattern)[] readable =
    [
        (Space.Tree, "users|saves/user:{id}"),
        (Space.Tree, "users/*/nickName|profileURL|country"),
        (Space.Tree, "Leaderboard/*/*/TOP100/*"),
        (Space.Tree, "Leaderboard/*/*/SCORES/*"),
        (Space.Documents, "Notices"),
        (Space.Documents, "Users-Rune|Users-Spell|Users-Ban|Users-Snack/user:{id}"),
        (Space.Documents, "Users-Quest|Users-PlayPass|Users-Unlock|Users-Season/user:{id}"),
        (Space.Documents, "Users-Season/*/*/PlayData|ScoreData|ClearData"),
        (Space.Files, "PlayRecords/*/*"),
    ];

    static readonly (string Pattern, Check Check)[] writableNodes =
    [
        (Me + "isNewUser|isIntroWatched|isJustLeveledUp", Value(IsFlag)),
        (Me + "tutorials/*", Value(IsFlag)),
        (Me + "record/lastLoc|elements", Value(IsShortText)),
        (Me + "achieves/*/value", Value(IsCount)),
        (Me + "eventSels|enemyMeet|enemyKill|relicAcquired|spellAcquired", Value(IsNumberList)),
        (Me + "notices/*", Value(value => value == null)),
        (Me + "Restart/ChallengeRestart|GatewayRestart", Latest(IsCount)),
        (
            Me + "Restart/ChallengeSeedReset|GatewaySeedReset",
            Latest(v => IsCount(v) && v.Whole <= 5)
        ),
        (Me + "BossBox/*/Challenge|Gateway", Value(v => v?.ToJsonString() == "[-1,-1,-1,-1,-1]")),
        (Me + "NoAds", (_, before, after) => before == null && after is { Flag: false }),
        (Me + "exp", (_, before, after) => before == null && after.Whole == 0),
        (Me + "country", (_, before, after) => before == null && IsCountry(after.Text)),
        (
            Me + "PetEquipped",
            (account, _, pet) =>
                account.IsLatest && (pet.Text == "None" || account.HasPet(pet.Text))
        ),
        ("saves/user:{id}/*/SaveKey/0|1", Value(IsShortText)),
    ];

    /// <summary>The fields, as regular expressions, that a write may change.</summary>
    static readonly (string Pattern, string Fields, Check Check)[] writableFields =
    [
        (Pages, @"(rune|spell|ban)PageVersion|currentPage", Latest(IsCount)),
        (Pages, @"(rune|spell|ban)Page\d{1,3}(-spells|-relics)?", Latest(IsNumberList)),
        (Pages, "favorite(Runes|Spells|Relics)", Latest(IsNumberList)),
        (
            Pages,
            "pageNames",
            Latest(v => v is JsonObject && v.Members.All(m => IsShortText(m.Value)))
        ),
        ("Users-Snack/user:{id}", "(equipped|favorite|locked)Snacks", Latest(IsNumberList)),
        ("Users-Season/user:{id}/*/PlayData", "playTime", Value(v => v.Number is >= 0 and < 1e15)),
        ("Users-Unlock/user:{id}", "(Max|Min)WinDifficulty|MaxWinGatewayLevel", Value(IsCount)),
        ("Users-Unlock/user:{id}", "DefeatCountInChallengeAfterFirstBoss", Value(IsCount)),
        ("Users-Unlock/user:{id}/Spells|Relics|Events|EventSelections|Monsters/*", ".+", Anything),
        ("log/user:{id}/NewGameLog|EndGameLog|PlayerDiedLog/*", ".+", Anything),
        ($"CustomAnalytics/FirstGame/{AnalyticsVersions}/user:{{id}}", ".+", Anything),
    ];

    const string Pages = "Users-Rune|Users-Spell|Users-Ban/user:{id}";

    /// <summary>The values that only rise, and the one that only falls, as regular expressions.</summary>
    const string Rising = "/achieves/[^/]+/value|/PlayData/playTime|/Max[^/]+|/DefeatCount[^/]+",
        Falling = "/MinWinDifficulty";

    public static bool MayRead(Space space, string path, string? userId) =>
        space == Space.Tree && publicNodes.Any(pattern => Matches(pattern, path, "", orBelow: true))
        || userId != null
            && (
                readable.Any(rule =>
                    rule.Space == space && Matches(rule.Pattern, path, userId, orBelow: true)
                )
                || space == Space.Tree && IsRankCount(path, userId)
            );

    /// <summary>Decides on a write of the node, which is refused at once if there is no rule.</summary>
    public static Check? RuleOfNode(Account account, string path) =>
        Array.Find(writableNodes, rule => Matches(rule.Pattern, path, account.Id)).Check;

    /// <summary>The names are those of the fields that differ.</summary>
    public static bool MayWriteFields(
        Account account,
        string path,
        IEnumerable<string> names,
        JsonObject? before,
        JsonObject after
    )
    {
        // A document can have thousands of fields, but only one path.
        var rules = writableFields.Where(rule => Matches(rule.Pattern, path, account.Id)).ToArray();
        return names.All(name =>
            rules.Any(rule =>
                Regex.IsMatch(name, $@"^({rule.Fields})\z")
                && rule.Check(account, before?[name], after[name])
            )
        );
    }

    /// <summary>
    /// Whether a value that can only get better would get worse. An earlier game may report late what
    /// another one has surpassed. The path of a document's value ends in the field's name.
    /// </summary>
    public static bool IsWorse(string path, JsonNode? before, JsonNode? after) =>
        before.Number > after.Number && Regex.IsMatch(path, $@"({Rising})\z")
        || before.Number < after.Number && Regex.IsMatch(path, $@"{Falling}\z");

    /// <summary>
    /// A report's name ends in its sender's id, so nobody can replace another's. The log of a failed
    /// login names nobody, so it is never replaced.
    /// </summary>
    public static bool MayWriteFile(Account account, string path) =>
        Matches("PlayRecords/{id}/*", path, account.Id)
        || Matches("SaveFiles|SaveBugs|EndGameErrorLog/*", path, account.Id)
            && Paths.Last(path).Split('.')[0].EndsWith($"-{account.Id}", StringComparison.Ordinal)
        || Matches("LoginErrorLog/*", path, account.Id)
            && account.Database.Get(Space.Files, path) == null;

    public static bool IsCountry(string? code) => code is [>= 'a' and <= 'z', >= 'a' and <= 'z'];

    /// <summary>Single counts only: a whole count tree is too large to be read at will.</summary>
    static bool IsRankCount(string path, string userId) =>
        Matches("Leaderboard/*/*/RANK/*/COUNT", path, userId, orBelow: true)
        && Paths.Last(path) == "N";

    static bool Matches(string pattern, string path, string userId, bool orBelow = false)
    {
        string[] wanted = pattern.Replace("{id}", userId).Split('/'),
            given = path.Split('/');
        return (orBelow ? given.Length >= wanted.Length : given.Length == wanted.Length)
            && wanted
                .Zip(given)
                .All(pair => pair.First == "*" || pair.First.Split('|').Contains(pair.Second));
    }

    static Check Value(Func<JsonNode?, bool> isValid) => (_, _, after) => isValid(after);

    /// <summary>For the player's own choices, which only the game that has the account open knows.</summary>
    static Check Latest(Func<JsonNode?, bool> isValid) =>
        (account, _, after) => account.IsLatest && isValid(after);

    static Check Anything => (_, _, _) => true;

    static bool IsFlag(JsonNode? value) => value.Flag != null && value.Text == null;

    static bool IsShortText(JsonNode? value) => value.Text is { Length: <= 64 };

    static bool IsInteger(JsonNode? value) =>
        value.Text == null && value.Whole is >= int.MinValue and <= int.MaxValue;

    static bool IsCount(JsonNode? value) => IsInteger(value) && value.Whole >= 0;

    static bool IsNumberList(JsonNode? value) =>
        value is JsonArray { Count: <= 1000 } list && list.All(IsInteger);
}
