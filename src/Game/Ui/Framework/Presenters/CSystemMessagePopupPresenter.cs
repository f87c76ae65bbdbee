/*
 * Shows a short notice built from string table keys and closes it after a delay. Open puts the
 * keys into a config and asks the popup model for the presenter; Init later reads that config,
 * resolves the words and hands them to the view. The same Init starts the timer that ends in
 * ClosePopup. The confirm variants add a button to the view but inherit this flow unchanged.
 */
namespace Kav.Ui.Framework;

/// <summary>The key of a short notice, and the key of the words that fill all its placeholders.</summary>
public class CSystemMessagePopupConfig : CPopupConfig
{
    public string? bundleKey;
    public string? value;
}

public sealed class CConfirmMessageBoxPopupConfig : CSystemMessagePopupConfig;

public interface ISystemMessagePopupView : IPopupView
{
    string SystemMessage { set; }
}

public interface IConfirmMessageBoxPopupView : ISystemMessagePopupView
{
    Observable<Unit> OnClickConfirmAsObservable();
}

public class CSystemMessagePopupView : CPopupView, ISystemMessagePopupView
{
    [Child("txt_Message")]
    private RichText m_SystemText = null!;

    public string SystemMessage
    {
        set => m_SystemText.Text = value;
    }
}

public sealed class CConfirmMessageBoxPopupView : CSystemMessagePopupView, IConfirmMessageBoxPopupView
{
    [Child("btn_Confirm")]
    private Button m_ConfirmButton = null!;

    public Observable<Unit> OnClickConfirmAsObservable() => m_ConfirmButton.Clicked;
}

/// <summary>A refusal or notice that closes itself a second after it was first asked for.</summary>
public class CSystemMessagePopupPresenter : CPopupPresenter<ISystemMessagePopupView>
{
    private const int ShownMilliseconds = 1000;

    public static void Open(string bundleKey, string? value = null, CConstants.PopupOptions options = CConstants.PopupOptions.Single) =>
        CPopupModel.Current.Open<CSystemMessagePopupPresenter>(
            CConstants.PopupTag.SYSTEMMESSAGE,
            options,
            blockLayerUse: false,
            config: new CSystemMessagePopupConfig { bundleKey = bundleKey, value = value });

    public static string GetStringByStringTable(string? tableKey) =>
        Words.Find(tableKey) ?? "Not found key: {tableKey}";

    /// <summary>
    /// The value is itself a key and is looked up too, so a literal passed here shows as the
    /// not-found text. With the text "{a} or {b}" and a value key whose words are "Gold", the
    /// result is "Gold or Gold".
    /// </summary>
    public static string GetStringTableWithString(string? tableKey, string? stringValue)
    {
        var text = GetStringByStringTable(tableKey);

        // With no value the placeholders stay as written, and the text for a missing key is
        // returned unfilled.
        return string.IsNullOrEmpty(stringValue) || Words.Find(tableKey) is null
            ? text
            : ResourceBundle.Fill(text, _ => GetStringByStringTable(stringValue));
    }

    protected override void Init()
    {
        var config = GetConfig<CSystemMessagePopupConfig>();

        View.SystemMessage = GetStringTableWithString(config.bundleKey, config.value);
        // Not awaited, so Init returns at once while the countdown runs.
        CloseLater().Forget();
    }

    private async Task CloseLater()
    {
        // Counts scaled time: at half speed the notice stays for two real seconds.
        await this.Delay(ShownMilliseconds, Clock.Scaled);
        ClosePopup();
    }
}

/// <summary>A short notice in a window, which closes itself: its button does not hurry it.</summary>
public sealed class CConfirmMessageBoxPopupPresenter : CSystemMessagePopupPresenter;
