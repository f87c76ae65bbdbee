namespace Kav.Battle.Rules;

/// <summary>
/// A developer's diary of why a unit's blows came out as they did. Callers write <c>trace?.</c>, so without one no text is made.
/// </summary>
public sealed class OperationTrace(int capacity = 300)
{
    private readonly List<DebugSkillOperationData> _finished = [];
    private DebugSkillOperationData? _open;

    /// <summary>The latest finished records, oldest first.</summary>
    public IReadOnlyList<DebugSkillOperationData> debugRecordList => _finished;

    /// <summary>Whether each line also goes to the log.</summary>
    public bool IsLogged { get; set; }

    public void StartContext(string text)
    {
        Echo("StartContext", text);
        _open = new DebugSkillOperationData(text, _open);
    }

    public void EndContext()
    {
        Echo("EndContext", "");
        Close();
    }

    public void RecordData(params ReadOnlySpan<string> lines)
    {
        foreach (var line in lines)
        {
            Echo("RecordData", line);
            _open = new DebugSkillOperationData(line, _open);
            Close();
        }
    }

    /// <summary>Writes a finished record with its lines.</summary>
    public void RecordStep(string title, params ReadOnlySpan<string> lines)
    {
        StartContext(title);
        RecordData(lines);
        EndContext();
    }

    private void Close()
    {
        var closed = _open ?? throw new InvalidOperationException("Err");
        _open = closed.parent;

        if (_open is not null)
            return;

        if (_finished.Count == capacity)
            _finished.RemoveAt(0);

        _finished.Add(closed);
    }

    private void Echo(string step, string text)
    {
        if (IsLogged)
            Log.Info($"{step} {text}");
    }
}

/// <summary>One line of a trace, with the lines below it.</summary>
public sealed class DebugSkillOperationData
{
    public readonly string dataStr;
    public readonly DebugSkillOperationData? parent;
    public readonly List<DebugSkillOperationData> childList = [];
    public readonly int depth;

    public DebugSkillOperationData(string text, DebugSkillOperationData? parent)
    {
        dataStr = text;
        this.parent = parent;
        depth = parent is null ? 0 : parent.depth + 1;
        parent?.childList.Add(this);
    }
}
