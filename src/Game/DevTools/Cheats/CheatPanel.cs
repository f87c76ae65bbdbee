namespace Kav.DevTools.Cheats;

/// <summary>A one-line console with hints and a stored history. It knows no commands: its owner brings and runs them.</summary>
public sealed class CheatPanel : Component
{
    public const string Address = "ui/dev/CheatPanel";
    public const string CACHED_COMMAND_FILE_NAME = "cachedDebugCommand.txt";

    private const int LongestHistory = 20;
    private const int NotBrowsing = -1;
    private const float HiddenY = -100;
    private const char Separator = '^';

    /// <summary>The hint of each command, in the order in which hints are shown.</summary>
    public readonly OrderedDictionary<string, string> commandAndDescDic = [];

    /// <summary>Runs a line, and answers whether it was a valid command.</summary>
    public Func<string, bool>? onConsoleEnteredDelegate;

    public Action<bool>? onConsoleVisibleDelegate;

    private readonly List<string> availableActionList = [];

    [Child("trs_Console")] private UiRect rootTrans = null!;
    [Child("btn_Reveal")] private Button revealBtn = null!;
    [Child("btn_Run")] private Button runBtn = null!;
    [Child("inputtxt_Command")] private InputField inputField = null!;
    [Child("stm_Hint")] private SceneObject descGO = null!;

    private List<string> cachedBeforeCommandList = [];

    /// <summary>How far back the arrow keys have gone: 0 is the newest line.</summary>
    private int cachedCommandIdx = NotBrowsing;

    public static string CACHED_COMMAND_FILE_PATH =>
        Path.Combine(Launch.Current.ToolFolder ?? DataFolder.Current.Root, CACHED_COMMAND_FILE_NAME);

    public bool isVisible { get; private set; }

    public void SetVisible(bool visible)
    {
        isVisible = visible;
        rootTrans.AnchoredPosition = rootTrans.AnchoredPosition with { Y = visible ? 0 : HiddenY };

        // Switched off, the field also lets go of the keyboard.
        rootTrans.Object.SetActive(visible);

        if (visible)
            inputField.Focus();

        onConsoleVisibleDelegate?.Invoke(visible);
    }

    /// <summary>Submits a line. Only one that the owner accepts enters the history.</summary>
    public void CheckForEnd(string text)
    {
        if (onConsoleEnteredDelegate?.Invoke(text) == true)
            InsertCommandToCache(text);

        (cachedCommandIdx, inputField.Text) = (NotBrowsing, "");
    }

    protected override void OnCreated()
    {
        revealBtn.Action = () => SetVisible(!isVisible);
        runBtn.Action = () => CheckForEnd(inputField.Text);

        // The one is the console's own key; the other would split the line in the history file.
        inputField.Filter = letter => letter is not ('`' or Separator);
        inputField.Values.Subscribe(OnInputChanged).AddTo(this);
        inputField.Submitted.Subscribe(CheckForEnd).AddTo(this);
        SetVisible(false);
        LoadCommandFromCache();
    }

    protected override void OnUpdate()
    {
        var input = InputState.Current;

        if (input.WasReleased(Key.BackQuote) || (isVisible && input.WasPressed(Key.Escape)))
            SetVisible(!isVisible);

        if (!isVisible)
            return;

        // Neither Enter nor a click on the field of battle ends the typing.
        if (!inputField.IsFocused)
            inputField.Focus();

        if (input.WasReleased(Key.Up))
            Recall(cachedCommandIdx + 1);
        else if (input.WasReleased(Key.Down))
            Recall(cachedCommandIdx - 1);
    }

    private void Recall(int back)
    {
        if (back >= 0 && back < cachedBeforeCommandList.Count)
            (cachedCommandIdx, inputField.Text) = (back, cachedBeforeCommandList[^(back + 1)]);
    }

    private void OnInputChanged(string text)
    {
        var word = text.Split(' ')[0];

        availableActionList.Clear();

        if (text.Length > 0)
            availableActionList.AddRange(commandAndDescDic.Where(entry => entry.Key.Contains(word)).Select(entry => entry.Value));

        OnRefresh();
    }

    private void OnRefresh() => Template.Repeat(descGO, availableActionList, (row, hint) =>
    {
        var label = row.FindByName<Label>("Text")!;
        (label.ReadsRuns, label.Text) = (false, hint);
    });

    private void InsertCommandToCache(string cmd)
    {
        cachedBeforeCommandList = [.. cachedBeforeCommandList.Append(cmd).TakeLast(LongestHistory)];
        UseHistoryFile(path => SafeFile.WriteText(path, string.Join(Separator, cachedBeforeCommandList)));
    }

    private void LoadCommandFromCache() =>
        UseHistoryFile(path => cachedBeforeCommandList = File.Exists(path) ? [.. File.ReadAllText(path).Split(Separator)] : []);

    private static void UseHistoryFile(Action<string> use)
    {
        try
        {
            use(CACHED_COMMAND_FILE_PATH);
        }
        catch (Exception fault) when (SafeFile.IsDiskFault(fault))
        {
            Log.Warning($"The console goes on without its history file: {fault.Message}");
        }
    }
}
