namespace Kav.App;

/// <summary>A page of reading, over whatever dialog linked to it.</summary>
public sealed class Popup_Page : UiPopup
{
    public const string Key = "popup_page";

    private Label txt_Title = null!;
    private Label txt_Page = null!;
    private ScrollView sv_Page = null!;
    private Button btn_Close = null!;

    /// <summary>Ends when it is closed.</summary>
    /// <param name="page">What the keys of its title and its text begin with.</param>
    public static async Task Show(string page)
    {
        var popup = (Popup_Page)UiManager.Instance.OpenSystemPopup(Key);

        popup.txt_Title.Text = Words.Of($"{page}_TITLE");
        popup.txt_Page.Text = Words.Of($"{page}_TEXT", DataFolder.Current.Root);
        popup.sv_Page.Offset = 0;

        await UiManager.Instance.Until(() => !UiManager.Instance.HasOpenedSystemPopup(Key));
    }

    protected override void OnCreated() => btn_Close.Clicked.Subscribe(_ => Close()).AddTo(this);
}
