namespace Ondrel;

/// <summary>Samples named series of numbers at a fixed interval, and writes them as comma-separated files into the data folder.</summary>
public sealed class FPSRecorder : Component
{
    public const string TimeLine = "TimeLine";
    public const string GCAlloc = "GCTotal";

    private const string Folder = "SampleData";

    /// <summary>Seconds between two samples.</summary>
    public float RecordingInterval = 0.5f;

    /// <summary>How many files the folder keeps.</summary>
    public int DataCount = 5;

    private readonly List<DataInfo> datas = [];
    private float timeline;
    private int sampleCount;
    private CancellationTokenSource? cancel;

    public bool IsRecording => cancel is { IsCancellationRequested: false };

    /// <summary>Begins anew: the samples of an earlier recording are dropped, and its series go on.</summary>
    public void StartRecording()
    {
        if (IsRecording)
            return;

        datas.RemoveAll(series => series.DataName is TimeLine or GCAlloc);
        datas.ForEach(series => series.DataList.Clear());
        AddDataRecord(TimeLine, GetTimeLine, 0);
        AddDataRecord(GCAlloc, GetTotalGC, 1);

        (timeline, sampleCount, cancel) = (0, 0, new());
        Record(cancel.Token).Forget();
    }

    public void EndRecording() => cancel?.Cancel();

    /// <summary>Adds a series, unless a recording runs.</summary>
    public void AddDataRecord(string dataName, Func<float>? dataFunc, int sortOrder)
    {
        if (!IsRecording && dataFunc is not null)
            datas.Add(new DataInfo(sortOrder, dataName, dataFunc, []));
    }

    public void Cleanup() => datas.Clear();

    public float GetTimeLine() => timeline;

    /// <summary>The managed memory in use, in mebibytes.</summary>
    public float GetTotalGC() => GC.GetTotalMemory(forceFullCollection: false) / 1024f / 1024f;

    /// <summary>The mean of the series "FPS"; 0 without any samples of it.</summary>
    public float GetFPSAverage() => datas.Find(series => series.DataName == "FPS").DataList is [_, ..] samples ? samples.Average() : 0;

    public string GetData()
    {
        var columns = datas.OrderBy(series => series.SortOrder).ToList();
        var rows = Enumerable.Range(0, sampleCount)
            .Select(sample => columns.Select(series => $"{series.DataList.ElementAtOrDefault(sample)}"))
            .Prepend(columns.Select(series => series.DataName));

        return string.Concat(rows.Select(row => string.Join(',', row) + Environment.NewLine));
    }

    public void WriteData()
    {
        var folder = Directory.CreateDirectory(DataFolder.Current.PathOf(Folder));

        foreach (var old in folder.GetFiles().OrderByDescending(file => file.CreationTimeUtc).Skip(DataCount - 1))
            old.Delete();

        SafeFile.WriteText(Path.Combine(folder.FullName, $"{Time.Source.GetLocalNow():MM_dd_HH_mm_ss}.csv"), GetData());
    }

    protected override void OnDisabled()
    {
        EndRecording();
        Cleanup();
    }

    private async Task Record(CancellationToken token)
    {
        while (true)
        {
            foreach (var series in datas)
                series.DataList.Add(series.DataFunc());

            (timeline, sampleCount) = (timeline + RecordingInterval, sampleCount + 1);
            await this.DelaySeconds(RecordingInterval, Clock.Unscaled, token);
        }
    }

    private readonly record struct DataInfo(int SortOrder, string DataName, Func<float> DataFunc, List<float> DataList);
}
