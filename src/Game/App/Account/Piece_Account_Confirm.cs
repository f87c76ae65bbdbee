namespace Kav.App;

/// <summary>Guards a step that cannot be taken back: the dialog's first button works only while a given word stands in the field.</summary>
public sealed class Piece_Account_Confirm : UiPiece
{
    private Label txt_desc1 = null!;
    private Label txt_Prompt = null!;
    private InputField inputtxt_Confirm_Field = null!;
    private string _word = "";

    private bool IsWordTyped => _word.Equals(inputtxt_Confirm_Field.Text, StringComparison.OrdinalIgnoreCase);

    public override void SetData(ISetData data)
    {
        if (data is not Data_PieceAccountConfirm question)
            return;

        _word = Words.Of(question.inputKey);
        txt_desc1.Text = question.message;
        txt_desc1.Object.SetActive(question.message.Length > 0);
        txt_Prompt.Text = Words.Of("SETTINGS_MENU_ACCOUNT_CONFIRM_PROMPT", _word);
        inputtxt_Confirm_Field.Placeholder!.Text = Words.Of("SETTINGS_MENU_ACCOUNT_CONFIRM_EMPTY");
        inputtxt_Confirm_Field.SetSilently("");
        inputtxt_Confirm_Field.Focus();
        UpdateConfirmState();
    }

    protected override void OnCreated()
    {
        inputtxt_Confirm_Field.Values.Skip(1).Subscribe(OnChangeInputText).AddTo(this);

        // Enter ends the typing, but until the word stands there is nothing else to do here.
        inputtxt_Confirm_Field.Submitted.Where(_ => !IsWordTyped).Subscribe(_ => GoOnTyping().Forget()).AddTo(this);
    }

    private async Task GoOnTyping()
    {
        await this.NextFrame();
        inputtxt_Confirm_Field.Focus();
    }

    private void OnChangeInputText(string value)
    {
        var capitals = value.ToUpperInvariant();

        if (capitals != value)
            inputtxt_Confirm_Field.SetSilently(capitals);

        UpdateConfirmState();
    }

    private void UpdateConfirmState()
    {
        if (parentPanel is Popup_System dialog)
            dialog.list_BtnInfo[0].btn_Comp.Interactable = IsWordTyped;
    }
}

public sealed class Data_PieceAccountConfirm : ISetData
{
    public string message = "";

    /// <summary>The key of the word that must be typed.</summary>
    public required string inputKey;
}
