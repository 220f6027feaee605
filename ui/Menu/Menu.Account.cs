namespace MorvellanUI;

partial class Menu
{
    const string DeleteAccount = "PopupMenu/#PopupMenu_DeleteAccount";

    async Task Link()
    {
        if (await ViewManager.Show<PopupAccountConversion>().Answer(UntilHidden))
            Hide();
    }

    /// <summary>The next start asks how to sign in, also if the player stays after all.</summary>
    async Task SignOut()
    {
        ForgetLogin();
        if (!await Confirm(PopupYesNo.Open("PopupMenu/#YesNo_SignOut"), "PopupMenu/#SignOut"))
            return;
        Analytics.LogEvent("c_Menu_SignOut");
        CustomAnalyticsManager.AddEventType(CustomAnalyticsEventType.UserAction_Logout);
        ClientData.Logout();
    }

    async Task SwitchAccount()
    {
        var question = PopupYesNo.Open("PopupMenu/#기존계정로그인");
        question.MessageTerm = "PopupMenu/#기존계정로그인_Desc";
        // Whoever goes on clicking the menu's button hits the message, and not the answer.
        question.Lift(-150);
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
                DeleteAccount,
                isLoss: true
            )
        )
            return;
        var input = PopupInputField.Open("PopupMenu/#MembershipWithDrawal_DoubleCheck");
        input.PlaceHolderMsg = "PopupMenu/#MembershipWithDrawal_DoubleCheck_Placeholder";
        (input.okButton.Term, input.okButton.Paper) = (DeleteAccount, ButtonPaper.Hurt);
        input.Accepts = static typed => Task.FromResult(typed == Terms.Translate(DeleteAccount));
        if (await input.Answer(UntilHidden) != null)
            await RemoveAccount();
    }

    /// <summary>
    /// Nothing on this device is touched until the server has erased the account. If its answer is lost,
    /// the player is told that the call is repeated as soon as there is a connection, and later if that
    /// was refused.
    /// </summary>
    static async Task RemoveAccount()
    {
        Analytics.LogEvent("c_Menu_MembershipWithdrawal");
        // Sent later, these would bring a part of the account back.
        ClientData.ReportingQuests();
        var account = AccountState.Current;
        int? answer = null;
        bool isRefused = false;
        if (!await ServerCall.Try(Remove))
            return;
        if (answer == null && account == AccountState.Current)
        {
            ShowNotice("PopupMenu/#DeleteAccount_Waits");
            FirebaseDatabase.Send(Repeat);
        }
        await Frames.Until(() => answer != null || isRefused || account != AccountState.Current);
        if (account != AccountState.Current)
            return;
        if (isRefused)
            ShowNotice("PopupMenu/#DeleteAccount_Refused");
        else if (ServerCall.IsAccepted(answer!.Value))
            LeaveRemovedAccount();

        async Task Remove()
        {
            try
            {
                answer = await FirebaseFunc.RemoveUser();
            }
            catch (ServerException error) when (error.Code == ServerError.Unavailable)
            {
                Log.Warning($"A server call failed: {error.Message}");
            }
        }

        async Task Repeat()
        {
            try
            {
                await Remove();
            }
            catch (ServerException)
            {
                isRefused = true;
                throw;
            }
        }
    }

    static void LeaveRemovedAccount()
    {
        FirebaseDatabase.Send(FirebaseAuth.DeleteUser);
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
        ForgetLogin();
        ClientData.Logout();
    }

    static void ForgetLogin()
    {
        SettingSaveClass.Instance?.autoLogin = false;
        SettingSaveClass.Save();
    }

    /// <summary>A refused code stays in the field, to be corrected.</summary>
    async Task OnRequestSpecialReward()
    {
        var input = PopupInputField.Open(
            "PopupMenu/#쿠폰지급Title",
            "PopupMenu/#쿠폰지급Placeholder"
        );
        input.PlaceHolderMsg = "PopupMenu/#쿠폰지급Placeholder";
        input.Accepts = RedeemCoupon;
        if (await input.Answer(UntilHidden) == null)
            return;
        Hide();
        ShowNotice("PopupMenu/#쿠폰성공");
    }

    static async Task<bool> RedeemCoupon(string couponCode)
    {
        var result = ClientData.IsCouponRedeemAvailable()
            ? await ServerCall.Get<CouponResult?>(
                async () => await FirebaseFunc.RedeemCoupon(couponCode),
                null
            )
            : CouponResult.TooManyAttempts;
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
