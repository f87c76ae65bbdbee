namespace Kav.Features.Popups;

public enum MaintenanceType
{
    MaintenanceNotice,
    UnderMaintenance,
    KickOut,
}

public sealed class Data_PopupMaintenance : ISetData
{
    public MaintenanceType type;
    public DateTime startTime;

    /// <summary>How long the maintenance takes, in minutes.</summary>
    public int maintenanceTime;

    /// <summary>Runs when the player goes on past a notice.</summary>
    public Action? actOk;
}

/// <summary>Tells that the servers will close, are closed, or have just closed on the player.</summary>
public sealed class Popup_Maintenance : UiPopup
{
    private Label txt_Notice = null!;
    private Label txt_Time = null!;
    private UiRect trs_BtnGroup = null!;
    private Button btn_OK = null!;

    private Action? continueAct;
    private bool _isNotice;

    /// <summary>Only a notice has a game behind it to go back to.</summary>
    public override bool PopupEscapeKeyAvailable() => _isNotice;

    public override void SetData(ISetData data)
    {
        var notice = (Data_PopupMaintenance)data;

        _isNotice = notice.type == MaintenanceType.MaintenanceNotice;
        continueAct = _isNotice ? notice.actOk : null;
        btn_OK.Action = _isNotice ? OnContinue : MoveToLogin;
        trs_BtnGroup.Object.SetActive(notice.type != MaintenanceType.UnderMaintenance);

        txt_Notice.Text = _isNotice
            ? Words.With("MAINTENANCE_WARNING_POPUP_TEXT1", "{STANDARD_TIME}", $"{notice.startTime:HH:mm}")
            : Words.Of("MAINTENANCE_WARNING_POPUP_TEXT3");

        txt_Time.Text = notice.type == MaintenanceType.KickOut
            ? Words.Of("MAINTENANCE_WARNING_POPUP_TEXT4")
            : Words.With("MAINTENANCE_WARNING_POPUP_TEXT2", "{REMAINING_MINUTES}", Duration(notice.maintenanceTime));
    }

    public override void OnClose(float duration = 0, Action<UiBase>? finished = null) => OnHideAsync(duration, finished).Forget();

    public override Task OnHideAsync(float duration = 0, Action<UiBase>? finished = null)
    {
        var hiding = base.OnHideAsync(duration, finished);

        ExecuteAction();
        return hiding;
    }

    /// <summary>Runs the notice's action, unless it has run.</summary>
    public void ExecuteAction()
    {
        var action = continueAct;

        continueAct = null;
        action?.Invoke();
    }

    public void OnContinue() => Close();

    public void MoveToLogin()
    {
        OnClose();
        CSceneModel.Current.MoveToLoginScene();
    }

    private static string Duration(int minutes) => minutes < 60 ? $"{minutes:D2}m" : $"{minutes / 60:D2}h {minutes % 60:D2}m";
}
