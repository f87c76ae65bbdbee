namespace Kav.Ui.Framework;

/// <summary>What a message box shows.</summary>
public sealed class MessageBoxInfo
{
    public string mb_Title = "";
    public string mb_Message = "";
    public string? str_PieceName;
    public object? pieceData;
    public List<ButtonInfo> mb_BtnInfos = [];
    public Vector2 windowSize = new(1000, 500);
    public bool closeOnlyMainButton;
}

/// <summary>One button of a message box.</summary>
public sealed class ButtonInfo
{
    public string name = "";
    public Action? action;
}
