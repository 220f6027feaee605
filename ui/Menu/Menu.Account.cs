namespace MorvellanUI;

partial class Menu
{
    const string DeleteAccount = "PopupMenu/#PopupMenu_DeleteAccount";

    async Task Link()
    {
        if (await ViewManager.Show<PopupAccountConversion>().Answer(UntilHidden))
            Hide();
    }

    async Task SignOut()
    {
        if (!await Confirm(PopupYesNo.Open("PopupMenu/#YesNo_SignOut"), "PopupMenu/#SignOut"))
            return;
        Analytics.LogEvent("c_Menu_SignOut");
        CustomAnalyticsManager.AddEventType(CustomAnalyticsEventType.UserAction_Logout);
        Logout();
    }

    async Task SwitchAccount()
    {
        var question = PopupYesNo.Open("PopupMenu/#기존계정로그인");
        question.MessageTerm = "PopupMenu/#기존계정로그인_Desc";
        if (!await Confirm(question, "PopupMenu/#DeleteGuest", isLoss: true))
            return;
        Analytics.LogEvent("c_Menu_SwitchAccount");
        await RemoveAccount();
    }

    async Task MembershipWithdrawal()
    {
        if (
            !await Confirm(
                PopupYesNo.Open("PopupMenu/#UI_DeleteAccountConfirm"),
                "PopupMenu/#Delete",
                isLoss: true
            )
        )
            return;
        var input = PopupInputField.Open("PopupMenu/#MembershipWithDrawal_DoubleCheck");
        input.PlaceHolderMsg = "PopupMenu/#MembershipWithDrawal_DoubleCheck_Placeholder";
        (input.okButton.Term, input.okButton.Paper) = ("PopupMenu/#Delete", ButtonPaper.Hurt);
        input.Accepts = static typed =>
        {
            bool isMatch = typed == Terms.Translate(DeleteAccount);
            if (!isMatch)
                ShowNotice("PopupMenu/#DeleteAccount_Mismatch");
            return Task.FromResult(isMatch);
        };
        if (await input.Answer(UntilHidden) != null)
            await RemoveAccount();
    }

    /// <summary>
    /// Nothing on this device is touched until the server has erased the account.
    /// </summary>
    static async Task RemoveAccount()
    {
        using var _ = TopView.Block();
        Analytics.LogEvent("c_Menu_MembershipWithdrawal");
        // Sent later, these would bring a part of the account back.
        ClientData.ReportingQuests();
        if (!await ServerCall.IsAccepted(() => FirebaseDatabase.CallForCode("RemoveUser")))
            return;
        string outcome = "PopupMenu/#DeleteAccount_Done";
        try
        {
            await FirebaseAuth.DeleteUser();
        }
        catch (ServerException error)
        {
            Log.Warning($"The sign-in of the removed account remains: {error.Message}");
            outcome = "PopupMenu/#DeleteAccount_SignInRemains";
        }
        try
        {
            ClientData.FinishSaving();
            PlayRecordManager.ClearRecords();
            SaveManager.DeletePersonalFiles();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"Files of the removed account remain: {error.Message}");
        }
        Logout();
        ShowNotice(outcome);
    }

    static void Logout()
    {
        SettingSaveClass.Instance?.autoLogin = false;
        SettingSaveClass.Save();
        ClientData.Logout();
    }

    /// <summary>A refused code stays in the field, to be corrected.</summary>
    async Task OnRequestSpecialReward()
    {
        var input = PopupInputField.Open(
            "PopupMenu/#쿠폰지급Title",
            "PopupMenu/#쿠폰지급Placeholder"
        );
        input.PlaceHolderMsg = "PopupMenu/#CouponCode";
        input.Accepts = RedeemCoupon;
        if (await input.Answer(UntilHidden) == null)
            return;
        Hide();
        ShowNotice("PopupMenu/#쿠폰성공");
    }

    static async Task<bool> RedeemCoupon(string couponCode)
    {
        // The notices say what the coupon has given, also where such a gain is not worth one.
        ViewManager.SetShowResourcePopupAll(true);
        var result = ClientData.IsCouponRedeemAvailable()
            ? await ServerCall.Get<CouponResult?>(
                async () =>
                    (CouponResult)
                        await FirebaseDatabase.CallForCode("RedeemCoupon", new { couponCode }),
                null
            )
            : CouponResult.TooManyAttempts;
        ViewManager.ResetShowResourcePopupAll();
        switch (result)
        {
            case null or CouponResult.Redeemed:
                break;
            case CouponResult.Unknown:
                Refuse("PopupMenu/#쿠폰실패_틀린쿠폰");
                break;
            case CouponResult.AlreadyReceived:
                Refuse("PopupMenu/#쿠폰실패_이미수령");
                break;
            case CouponResult.TooManyAttempts:
                var left = TimeSpan.FromMilliseconds(
                    ClientData.GetCouponRetryTimestamp()
                        - MorvellanCoreUtil.GetCurrentJavaTimeStampUTC()
                );
                Refuse("PopupMenu/#쿠폰실패_요청제한", $"{(int)left.TotalHours:00}:{left:mm\\:ss}");
                break;
            default:
                Log.Warning($"Unexpected : {result}");
                break;
        }
        return result == CouponResult.Redeemed;
    }

    static void ShowNotice(string term) =>
        ViewManager.Show<PopupNotice>().SetTitleAndMessage("PopupNotice/#Default_Title", term);

    static void Refuse(string term, string content = "") =>
        ViewManager.Show<PopupNoticeNo>().SetError(term, content);
}
