namespace MorvellanLogic;

/// <summary>Reads the records of users.</summary>
partial class FirebaseDatabase
{
    public static async Task<UserData> ReadUserData()
    {
        var user = new UserData();
        return TryParseUserData(await CallHttpsFunction("UserInfo"), user, "", isMine: true)
            ? user
            : throw new InvalidDataException("UserData Parse Failed");
    }

    /// <summary>Null if there is no such user.</summary>
    public static async Task<UserData?> ReadUserData(long code) =>
        ParseOther(
            await CallHttpsFunction(
                "UserInfo",
                new { tcode = code, withWeekly = false },
                envelope: Envelope.Code
            ),
            ""
        );

    /// <inheritdoc cref="ReadUserData(long)"/>
    public static async Task<UserData?> ReadUserData(string id, string nation) =>
        ParseOther(
            await CallHttpsFunction(
                "UserInfoGlobal",
                new
                {
                    tid = id,
                    nation,
                    withWeekly = false,
                },
                nation,
                Envelope.Code
            ),
            nation
        );

    /// <summary>Reads another player's record anew, and returns whether there still is one.</summary>
    public static async Task<bool> RefreshUserData(UserData user) =>
        TryParseUserData(
            await CallHttpsFunction(
                "UserInfoFromCode",
                new { tcode = user.code },
                envelope: Envelope.Code
            ),
            user,
            "",
            isMine: false
        );

    /// <summary>
    /// Fills the record from an answer. Returns false, and changes nothing, if the answer holds none.
    /// </summary>
    public static bool TryParseUserData(Snapshot answer, UserData user, string nation, bool isMine)
    {
        var current = answer["seasonData"];
        int seasonId = current.Exists ? answer["seasonId"].Int ?? 0 : 0;
        var seasons = answer["pastSeasonData"]
            .Children.Where(past => int.TryParse(past.Key, out int id) && id >= 0 && id < seasonId)
            .Append(current with { Key = $"{seasonId}" })
            .Where(season => season.Exists)
            .ToArray();
        if (
            !answer.IsSuccess
            || answer["id"].Text is not { } id
            || answer["nickName"].Text is not { } nickname
            || !seasons.All(season => season["playData"].Exists && season["scoreData"].Exists)
        )
            return false;
        (user.id, user.nickname, user.nation) = (id, nickname, nation);
        user.country = answer["country"].Text is { Length: > 0 } country
            ? country
            : MorvellanGameUtil.GetDefaultCountry(isMine, nation);
        user.code = answer["code"].Whole ?? user.code;
        user.exp = answer["exp"].Whole ?? user.exp;
        user.sendCount = answer["sendCount"].Whole ?? user.sendCount;
        user.receiveCount = answer["receiveCount"].Whole ?? user.receiveCount;
        user.belongings = new(
            ClientData.PetNamed(answer["pet"].Text),
            answer["isSupporter"].Flag == true,
            ClientData.LevelsOf(answer["lupReceived2"])
        );
        user.currWeeklyScoreData.Follow(answer["currWeeklyScore"]);
        user.prevWeeklyScoreData.Follow(answer["prevWeeklyScore"]);
        user.communicateDateKST = answer["communicateDate"].Text ?? user.communicateDateKST;
        foreach (var season in seasons)
            user.seasonsData[int.Parse(season.Key)] = ConvertJsonToSeasonData(season);
        return true;
    }

    public static SeasonData ConvertJsonToSeasonData(Snapshot season) =>
        new(season["playData"], season["scoreData"], season["clearData"]);

    /// <summary>
    /// Answers with a user's nickname and the address of the picture: at once with those that are
    /// known, and then with those read, or "Unknown". They are another player's own words: show them
    /// as plain text, never as markup.
    /// </summary>
    public static async Task GetProfile(string id, Action<string, string> answer)
    {
        var known = AccountState.Current.Get<Cache>().Profiles;
        if (known.TryGetValue(id, out var profile))
            answer(profile.Nickname, profile.Url);
        string user = $"users/{ID_PREFIX}{id}";
        var read = ("Unknown", "");
        try
        {
            if (IsPlainKey(id) && (await GetValue(user + "/nickName")).Text is { } name)
                read = known[id] = (name, (await GetValue(user + "/profileURL")).Text ?? "");
        }
        catch (ServerException error)
        {
            Log.Info($"A profile cannot be read: {error.Message}");
        }
        answer(read.Item1, read.Item2);
    }

    static UserData? ParseOther(Snapshot answer, string nation)
    {
        var user = new UserData();
        return TryParseUserData(answer, user, nation, isMine: false) ? user : null;
    }
}
