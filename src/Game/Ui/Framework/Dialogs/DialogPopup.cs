namespace Kav.Ui.Framework;

/// <summary>What the message box and the system dialog share: a title, a text or a piece, and a row of buttons.</summary>
public abstract class DialogPopup : UiPopup
{
    public RichText txt_Title = null!;
    public UiRect trs_Title = null!;
    public UiRect trs_Contents = null!;
    public RichText txt_Contents = null!;
    public UiRect trs_ButtonGroup = null!;

    [Child("grp_BtnInfo")]
    public List<Group_BtnInfo> list_BtnInfo = null!;

    /// <summary>A change of scene destroys pieces but not dialogs; one that is gone counts as none.</summary>
    public UiPiece? uiPiece { get => field != null ? field : null; set; }

    public MessageBoxInfo? popupInfo { get; private set; }

    public override bool OnlyTells => popupInfo?.mb_BtnInfos is [_];

    /// <summary>Counts the fillings, so that what is still running for an earlier one can tell that it is over.</summary>
    protected int Filling { get; private set; }

    public override void OnHide(float duration = 0, Action<UiBase>? finished = null) => OnHideAsync(duration, finished).Forget();

    protected void Fill(MessageBoxInfo info)
    {
        Filling++;
        popupInfo = info;
        DropPiece();

        (txt_Title.Text, txt_Contents.Text) = (info.mb_Title ?? "", info.mb_Message ?? "");
        trs_Title.Object.SetActive(!string.IsNullOrEmpty(info.mb_Title));
        txt_Contents.Object.SetActive(info.pieceData is null);
        trs_ButtonGroup.Object.SetActive(info.mb_BtnInfos is { Count: > 0 });
    }

    /// <summary>The gold one is the confirm button, else the first that does something, else the first.</summary>
    protected void BindButtons(IReadOnlyList<ButtonInfo> buttons, Action<ButtonInfo> press)
    {
        var main = buttons.FirstOrDefault(button => button.isConfirmButton) ?? buttons.FirstOrDefault(button => button.action is not null);

        foreach (var (index, group) in list_BtnInfo.Index())
        {
            group.Object.SetActive(index < buttons.Count);

            if (index >= buttons.Count)
                continue;

            (group.IsMain, group.txt_BtnName.Text) = (buttons[index] == (main ?? buttons[0]), buttons[index].name);
            group.btn_Comp.IsBinding = buttons.Count > 1;
            group.Bind(buttons[index], press);
        }
    }

    /// <summary>Forgets what it has asked for: a hidden dialog would keep the whole screen alive that its buttons act on.</summary>
    protected void Empty()
    {
        popupInfo = null;
        list_BtnInfo.ForEach(static group => group.btn_Comp.Action = null);
    }

    protected void DropPiece()
    {
        var piece = uiPiece;

        uiPiece = null;
        piece?.OnHide();
    }
}

/// <summary>One button of a dialog's row.</summary>
public sealed class Group_BtnInfo
{
    private const float DimmedLabel = 100 / 255f;
    private static readonly Color Lit = Color.FromRgb(0xF5F5F5);
    private static readonly Color Dimmed = Color.FromRgb(0x7C8391);

    public KavButton btn_Comp = null!;
    public RichText txt_BtnName = null!;

    public UIImage btn_Image => btn_Comp.Object.Get<UIImage>()!;

    internal SceneObject Object => btn_Comp.Object.Parent!;

    internal bool IsMain { get; set; }

    internal void Bind(ButtonInfo info, Action<ButtonInfo> press)
    {
        var isGold = IsMain && info is { isDimmed: false, isQuiet: false, isLoss: false };
        var isRed = info is { isLoss: true, isDimmed: false };

        btn_Comp.SetRole(isRed ? ControlRole.Loss : isGold ? ControlRole.Main : ControlRole.Usual, "btn/steel");
        btn_Image.Color = info.isDimmed ? Dimmed : Lit;
        txt_BtnName.Color = Theme.Current.Color(isGold ? "ink" : "text").WithAlpha(info.isDimmed ? DimmedLabel : 1);
        btn_Comp.Interactable = true;
        btn_Comp.Action = info.isDimmed ? () => Explain(info) : () => press(info);
    }

    private static void Explain(ButtonInfo info)
    {
        if (!string.IsNullOrEmpty(info.disableMessage))
            UiManager.Instance.ToastMessageOnceInDuration(info.disableMessage);
    }
}
