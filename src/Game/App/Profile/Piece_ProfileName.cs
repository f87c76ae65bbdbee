namespace Kav.App;

/// <summary>Renames the captain: free at first, for fuel after that.</summary>
public sealed class Piece_ProfileName : UiPiece
{
    public const string Key = "piece_profilename";

    private static readonly Vector2 WindowSize = new(1000, 480);

    private Label txt_value00 = null!;
    private Label txt_value01 = null!;
    private SceneObject trs_Confirm_Fuel = null!;
    private Label txt_Num_new = null!;
    private InputField INPUT_User_Name_Field = null!;

    private static CUserInfo User => CUserInfo.Instance;

    private static int Fee => User.IsFreeNickname ? 0 : Tables.ConfigTable12.Data.change_nickname_fee;

    private string NewName => INPUT_User_Name_Field.Text.Trim();

    /// <summary>Why the name cannot be sent, if it cannot.</summary>
    private string? Objection =>
        User.Fuels.CurrentValue < Fee ? Words.Of("PROFILE_POPUP_NAME_NEEDS_FUEL", Fee)
        : NewName.Length == 0 ? Words.Of("PROFILE_POPUP_NAME_BLANK")
        : NewName == User.Nickname ? Words.Of("PROFILE_POPUP_NAME_SAME")
        : null;

    public static void Open() => ProfileDialog.Open("PROFILE_POPUP_NAME_TITLE", WindowSize, Key, new Data_PieceProfileName());

    public override void SetData(ISetData data)
    {
        INPUT_User_Name_Field.SetSilently("");
        INPUT_User_Name_Field.Placeholder!.Text = User.Nickname;
        INPUT_User_Name_Field.Focus();
        Refresh();
    }

    protected override void OnCreated()
    {
        INPUT_User_Name_Field.Filter = Takes;
        INPUT_User_Name_Field.Values.Skip(1).Subscribe(_ => Refresh()).AddTo(this);
        INPUT_User_Name_Field.Submitted.Subscribe(_ => Submit().Forget()).AddTo(this);

        // While a name is on its way the next one has no price yet.
        User.Fuels.Skip(1).Where(_ => IsActiveAndEnabled && !EventSystemManager.IsLock).Subscribe(_ => Refresh()).AddTo(this);
    }

    // Labels read the four as the start of a run of colour or size. And nobody wants to pay for a name of question marks.
    private bool Takes(char letter)
    {
        var takes = letter is not ('<' or '>' or '[' or ']') && INPUT_User_Name_Field.Label!.CanShow(letter);

        if (!takes)
            UiManager.Instance.ToastMessageOnceInDuration(Words.Of("PROFILE_POPUP_NAME_SIGN"));

        return takes;
    }

    private void Refresh()
    {
        txt_value00.Object.SetActive(User.IsFreeNickname);
        txt_value01.Object.SetActive(!User.IsFreeNickname);
        trs_Confirm_Fuel.SetActive(!User.IsFreeNickname);
        txt_Num_new.SetNumber(Fee);
        txt_Num_new.Color = Theme.Current.Color(User.Fuels.CurrentValue < Fee ? "bad" : "white");

        if (Objection is { } reason)
            ProfileDialog.Forbid(this, reason);
        else
            ProfileDialog.Allow(this, () => Submit().Forget());
    }

    private async Task Submit()
    {
        if (EventSystemManager.IsLock)
            return;

        if (Objection is { } reason)
        {
            UiManager.Instance.ToastMessageOnceInDuration(reason);
            await GoOnTyping();
            return;
        }

        UiManager.Instance.ClearAllToastMessages();

        using var busy = EventSystemScope.Lock();
        var before = User.Nickname;
        var reply = await CGameNetwork.Instance.SendForCode(new CSetNicknameProtocolParameter { nickname = NewName });

        if (!reply.has_error)
        {
            (User.Nickname, User.IsFreeNickname) = (reply.nickname, reply.is_free_nickname);
            User.SetFuels(reply.fuels);
        }

        if (!IsAlive || CGameNetwork.Instance.HasEndedSession(reply))
            return;

        // The server may have taken the wish in another form.
        if (User.Nickname != before)
        {
            ProfileDialog.Close(this);
            return;
        }

        UiManager.Instance.ToastMessage(Words.Of("PROFILE_POPUP_NAME_INFO_ERROR_1"));
        INPUT_User_Name_Field.SetSilently("");
        Refresh();
        await GoOnTyping();
    }

    // Enter and the button take the keys from the field, and a refused name is to be typed anew.
    private async Task GoOnTyping()
    {
        await this.NextFrame();
        INPUT_User_Name_Field.Focus();
    }
}

public sealed class Data_PieceProfileName : ISetData;
