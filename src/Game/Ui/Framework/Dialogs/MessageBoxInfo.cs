namespace Kav.Ui.Framework;

/// <summary>What a dialog shows.</summary>
public sealed class MessageBoxInfo
{
    public static readonly Vector2 UsualSize = new(1000, 500);

    /// <summary>The title. Without one there is no title row.</summary>
    public string? mb_Title;
    public string? mb_Message;

    /// <summary>The key of a piece that is the dialog's body. With a <see cref="pieceData"/> the message is not shown.</summary>
    public string? str_PieceName;
    public ISetData? pieceData;

    /// <summary>Up to three, from left to right.</summary>
    public List<ButtonInfo> mb_BtnInfos = [];

    /// <summary>A piece fills it; a text takes only the height that it needs.</summary>
    public Vector2 windowSize = UsualSize;

    /// <summary>Runs when the box has gone, if a confirm button closed it.</summary>
    public Action? hideAfterAction;

    /// <summary>Runs when the corner button or the back key closes the box. Without it, the corner does what an only button does.</summary>
    public Action? dismissed;

    /// <summary>Neither the corner button nor the back key closes the box.</summary>
    public bool closeOnlyMainButton;

    public MessageBoxInfo()
    {
    }

    public MessageBoxInfo(string title, string message, Vector2 size, params IEnumerable<ButtonInfo> buttons) =>
        (mb_Title, mb_Message, windowSize, mb_BtnInfos) = (title, message, size, [.. buttons]);
}

/// <summary>One button of a dialog.</summary>
public sealed class ButtonInfo(string name = "", Action? action = null)
{
    public string name = name;
    public Action? action = action;

    /// <summary>Whether the button looks disabled, and a press only shows <see cref="disableMessage"/>.</summary>
    public bool isDimmed;
    public bool isConfirmButton;

    /// <summary>Never gold, for a dialog whose main action lies in its piece.</summary>
    public bool isQuiet;

    /// <summary>Red: it gives something up for good.</summary>
    public bool isLoss;

    public bool closeAfterAction = true;
    public string disableMessage = "";
}
