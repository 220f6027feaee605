namespace MorvellanUI;

/// <summary>A player's profile. Without a user record it shows the signed-in player.</summary>
[Popup("PlayerInfo")]
public sealed partial class PopupUserInfo : PopupBase
{
    const string Texts = "PopupUserInfo/#",
        CountryProduct = "morvellan_change_country";
    const int BaseHealth = 80,
        MaxNameLength = 16;

    UserData? userData;

    /// <summary>The own record is replaced when a week ends, so it is never kept.</summary>
    UserData User => userData ?? ClientData.MyUserData;

    /// <summary>Call right after opening the popup.</summary>
    public void SetUserData(UserData user) => userData = user.IsMe ? null : user;

    public static void ShowRecord(PlayRecord record, string nickname)
    {
        var detail = ViewManager.Show<PopupLibraryRecordDetail>();
        (detail.nickname, detail.Record) = (nickname, record);
    }

    protected override void OnStart()
    {
        base.OnStart();
        LayOut();
        changeNickname.Clicked += ChangeNickname;
        countrySelector.onCountrySelected += country => OnChangeCountry(country).Forget();
        seasonSelector.Changed += season => UpdateSeasonData(season).Forget();
        countrySelector.Init();
        seasonSelector.Options = RankListAll.SeasonOptions();
        seasonSelector.SetQuietly(ClientData.SeasonId);
        if (User.CurrentSeason is { winCount: > 0 })
            bestRun.Term = Texts + "BestWin";
        ShowSeason(User.CurrentSeason);
        ShowUser();
        Watch(typeof(ClientData), nameof(ClientData.OnChangedProfile), ShowUser);
        Watch(typeof(ClientData), nameof(ClientData.OnChangedPet), ShowUser);
    }

    void ShowUser()
    {
        var (pet, isSupporter, received) = User.Belongings;
        int level = MorvellanGameUtil.ExpToLevel(User.exp);
        nickName.Text = Markup.Escape(User.nickname);
        code.Set("CODE", $"{User.code}");
        profile.Show(pet);
        (chicken.Active, changeNickname.Active) = (isSupporter, User.IsMe);
        statHealth.Value =
            BaseHealth
            + ClientData.HealthPerLevel * MorvellanGameUtil.GetBonusHealth(level, received);
        statPower.Value = MorvellanGameUtil.GetBonusPower(level, received);
        statResist.Value = MorvellanGameUtil.GetBonusResist(level, received);
        countrySelector.SetCountry(User.country, notify: false);
        countrySelector.Interactable = User.IsMe && !ClientData.IsAlreadyPurchased(CountryProduct);
        if (User.IsMe && ClientData.IsInitalized)
            ShowSignIn(FirebaseAuth.CurrentUser?.Email);
    }

    /// <summary>A guest has no address.</summary>
    void ShowSignIn(string? address) =>
        (email.Text, conversion.Active) = address is { Length: > 0 }
            ? (Markup.Escape(address), false)
            : (Terms.Translate(Texts + "Guest"), true);

    async Task UpdateSeasonData(int seasonId) =>
        ShowSeason(
            User.seasonsData.TryGetValue(seasonId, out var held)
                ? held
                : await ServerCall.Get(() => User.GetSeasonData(seasonId), null)
        );

    void ShowSeason(SeasonData? season)
    {
        long?[] values =
        [
            season?.RunCount,
            season?.winCount,
            season?.loseCount,
            season?.withdrawCount,
        ];
        foreach (var (label, count) in counts.Zip(values))
            label.Text = Number(count);
        long? minutes = (long?)(season?.playTime / 60_000);
        playTime.Label.Set("DAY", Number(minutes / (24 * 60)));
        playTime.Label.Set("HOUR", Number(minutes / 60 % 24));
        playTime.Label.Set("MINUTE", Number(minutes % 60));
        foreach (var (difficulty, row) in scores.Index())
            row.Show(season?.scoreData.scores[difficulty]);

        static string Number(long? value) => value == null ? "-" : $"{value}";
    }

    void ChangeNickname()
    {
        int price = Products.Get("change_nickname").PriceIn(Goods.Key);
        long coupons = ClientData.ChangeNicknameCoupon;
        bool isFree = coupons > 0;
        const string term = Texts + "UserInfo_ChangeNickName";
        var input = PopupInputField.Open(
            term + "_Title",
            term + "_Message" + (coupons == 1 ? $"|{term}_LastFree" : "")
        );
        TextParameters.On(input).Set("Price", $"{price}");
        (input.PlaceHolderMsg, input.CharacterLimit) = (
            Texts + "UserInfo_ChangeNickName_Placeholder",
            MaxNameLength
        );
        (input.okButton.Term, input.okButton.Note) = (
            "Common/#Common_Change",
            isFree ? "" : $"<sprite name=key>{price}"
        );
        if (!isFree)
            input.ShowBalance(Goods.Key);
        input.ApplyFilterPatternNickname(FirebaseApp.serverCountry);
        input.Accepts = async name =>
        {
            if (isFree || ClientData.KeysTotalAmount >= price)
                return await FirebaseFunc.ChangeNickName(name, isFree, showNotice: true);
            ViewManager.Show<PopupNoticeNo>().SetKey();
            return false;
        };
    }

    async Task OnChangeCountry(string country)
    {
        if (country == User.country)
            return;
        var question = ViewManager.Show<PopupYesNo>();
        (question.TitleTerm, question.MessageTerm, question.OkTerm) = (
            "Country/#국적변경",
            "Country/#국적변경팝업설명",
            "Common/#Common_Change"
        );
        question.CancelTerm = "Common/#UI_Cancel";
        question.manager.Set("FROM", $"<color=#ffee5b>{NameOf(User.country)}</color>");
        question.manager.Set("TO", $"<color=#ffee5b>{NameOf(country)}</color>");
        if (await question.IsConfirmed(UntilHidden))
        {
            await FirebaseFunc.ChangeCountry(country, showNotice: true);
            foreach (var list in LobbyView.Instance?.All<RankListAll>() ?? [])
                list.InitRankList();
        }
        ShowUser();
    }

    static string NameOf(string country) =>
        Countries.GetAllCountries().Contains(country)
            ? Terms.Translate(Countries.TermOf(country))
            : "";

    async Task OnConversion()
    {
        await ViewManager.Show<PopupAccountConversion>().Closed(UntilHidden);
        ShowUser();
    }

    async Task LoadPlayRecord()
    {
        var record = await ServerCall.Get(
            () => FirebaseDatabase.GetHighestGameLog(User),
            null,
            isQuiet: true
        );
        if (record != null)
            ShowRecord(record, User.nickname);
    }
}
