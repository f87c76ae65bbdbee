using Kav.MockServer;

namespace Kav.Net;

// What the player hears of a request that did not succeed.
public sealed partial class CGameNetwork
{
    private const int ErrorsUntilLogin = 6;
    private const string ErrorTitle = "TITLE_NETWORKERROR_POPUP_TITLE";
    private const string ErrorText = "TITLE_NETWORKERROR_POPUP_DESC_1";
    private const string ErrorButton = "TITLE_NETWORKERROR_POPUP_BUTTON_OK";

    private int _errorsInARow;

    [System.Diagnostics.CodeAnalysis.AllowNull]
    public IServerNotices Notices
    {
        get => field ??= TypeFinder.Make<IServerNotices>(within: typeof(IServerNotices).Assembly).Single();
        set;
    }

    /// <summary>Whether a dialog stands that leads back to the title.</summary>
    public bool IsEndingSession { get; private set; }

    /// <summary>Whether this reply has sent the player back to the title or out of the game, with a word of its own.</summary>
    public bool HasEndedSession(IProtocolResponse reply) => IsEndingSession || reply.rsp_code == ResultCodes.Blocked;

    /// <summary>Why a request was turned down, in the player's words.</summary>
    public string Explain(IProtocolParameter request, IProtocolResponse reply) => Reason(NumberOf(request), reply);

    internal void Judge(IProtocol command, AjaxResponseResult result, IProtocolResponse reply, SenderTells ownWords)
    {
        if (result.res is null)
        {
            SendCommunicationLog(
                result.cmd, LogCategory.ERROR, $"NETWORK : {result.err}/{result.response_code}/{command.ParameterType.FullName}");

            // An answer that came and could not be taken in has been booked, and only a new login can set that right.
            if (ownWords == SenderTells.AllOrNothing || (ownWords == SenderTells.Outages
                && result.err > AjaxResponseResult.Delivered && result.response_code != LoggedInElsewhere))
                return;

            EndSession(
                ErrorTitle,
                result.response_code == LoggedInElsewhere
                    ? $"{KAV_COMMON_EXCEPTION_ERROR_CODE.DUPLICATED_LOGIN.GetError()}[{Preferences.DeviceName}]"
                    : ErrorWithCode($"{result.cmd}|10|{result.response_code}"),
                ErrorButton);
            return;
        }

        ReportResult(command, reply.rsp_code);

        switch (reply.rsp_code)
        {
            case ResultCodes.Success:
                _errorsInARow = 0;
                break;

            case var _ when ownWords == SenderTells.AllOrNothing:
            case (int)KAV_COMMON_EXCEPTION_ERROR_CODE.USER_BUSY_REQUEST when ownWords == SenderTells.Outages:
                break;

            // The title logs in by itself: sent back to it without a word, a blocked account would knock for ever.
            case ResultCodes.Blocked
                when result.cmd is CNetworkConstants.CMD_BEFORE or CNetworkConstants.CMD_LOGIN or CProtocolConstants.CMD_GET_USERINFO:
                EndSession("TITLE_BLOCKEDACCOUNT_POPUP_TITLE", Words.Of("TITLE_BLOCKEDACCOUNT_POPUP_DESC_1"), ErrorButton);
                break;

            case ResultCodes.Blocked:
                Notices.ReturnToLogin();
                break;

            case ResultCodes.Maintenance:
                EndSession(Notices.ShowMaintenance);
                break;

            case ResultCodes.UpdateRequired:
                EndSession(
                    "TITLE_APPUPDATE_POPUP_TITLE", Words.Of("TITLE_APPUPDATE_POPUP_DESC_1_CASE_A"), "TITLE_APPUPDATE_POPUP_BUTTON_UPDATE");
                break;

            // The title has a way out for an account that the server does not know; another login with it would end the same.
            case (int)KAV_COMMON_EXCEPTION_ERROR_CODE.WRONG_CREDENTIALS_PROVIDED
                when ownWords != SenderTells.Nothing && command.Cmd is CNetworkConstants.CMD_BEFORE or CNetworkConstants.CMD_LOGIN:
                break;

            case >= ResultCodes.FirstFatal when !IsOffline:
            case ResultCodes.ServerFault when IsOffline && ++_errorsInARow >= ErrorsUntilLogin:
                EndSession(ErrorTitle, ErrorWithCode($"{result.cmd}|{reply.rsp_code}"), ErrorButton);
                break;

            default:
                if (ownWords == SenderTells.Nothing)
                    Notices.ShowRefusal(Reason(result.cmd, reply));

                break;
        }
    }

    private void ReportResult(IProtocol command, int code)
    {
        if (code == ResultCodes.Blocked)
            SendCommunicationLog(command.Cmd, LogCategory.WARN, $"Block User : {command.ParameterType.FullName}");
        else if (code is > ResultCodes.Success and not (ResultCodes.Maintenance or ResultCodes.UpdateRequired))
            SendCommunicationLog(command.Cmd, LogCategory.ERROR, $"RESULT : {code}/{command.ParameterType.FullName}");
    }

    private static string Reason(int cmd, IProtocolResponse reply)
    {
        // The player can put that right, but has to know where.
        if (reply.rsp_msg == Refusals.DiskFailed)
            return Words.Of(Refusals.DiskFailed, DataFolder.Current.Root);

        var text = Words.Find(reply.rsp_msg ?? "")
            ?? Words.Find($"SERVER_ERROR_{cmd}_{reply.rsp_code}")
            ?? Words.Find($"SERVER_ERROR_{reply.rsp_code}");

        return text ?? Words.Of("SERVER_ERROR_OTHER", cmd, reply.rsp_code);
    }

    private static string ErrorWithCode(string code) => $"{Words.Of(ErrorText)}\nErrorCode({code})";

    private void EndSession(string titleKey, string message, string buttonKey) => EndSession(async () =>
    {
        await Notices.Alert(Words.Of(titleKey), message, buttonKey);
        Notices.ReturnToLogin();
    });

    // Requests that were on their way together fail together, and one dialog is enough for them.
    private void EndSession(Func<Task> tellAndLeave)
    {
        if (!IsEndingSession)
            Run().Forget();

        async Task Run()
        {
            IsEndingSession = true;

            try
            {
                await tellAndLeave();
            }
            finally
            {
                (IsEndingSession, _errorsInARow) = (false, 0);
            }
        }
    }
}
