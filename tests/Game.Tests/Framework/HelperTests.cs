using System.Net;
using Engine.Device;
using Engine.Tests;

namespace Game.Tests.Framework;

public sealed class HelperTests : EngineTest
{
    [Fact]
    public void CopyFrom_takes_plain_fields_and_leaves_the_rest()
    {
        var record = new Gear { Name = "old" };

        record.CopyFrom(new Gear { Level = 3, Name = "new", Note = "lost", Weight = 2, Day = DayOfWeek.Monday });

        Assert.Equal("Level: 3, Name: new, Weight: 0, Day: Sunday", record.ReportAllProperties(singleLine: true));
    }

    [Fact]
    public void Absence_depends_on_how_a_value_is_asked()
    {
        var gone = new SceneObject("gone").Add<View>();
        Action callback = gone.ClearDisposable;
        gone.Object.Destroy();

        Assert.All([gone.IsNullOrDefault(), "".IsNullOrDefault(), ((object)0).IsNullOrDefault(), !callback.IsVaild()], Assert.True);
        Assert.All([((object)"").IsNullOrDefault(), 1.IsNullOrDefault(), ((object)1).IsNullOrDefault()], Assert.False);
    }

    [Fact]
    public void A_counter_takes_up_a_new_amount_from_where_it_stands()
    {
        var (amount, tweens) = (new Amount<int>(100), true);
        using var steps = amount.TweenToConstDuration(1, () => tweens).ToLiveList();

        amount.Value = 200;
        Tick(20);
        var reached = steps[^1].Value;
        amount.Value = 150;
        Tick(70);
        tweens = false;
        amount.Value = 80;

        Assert.InRange(reached, 101, 199);
        Assert.Equal(
            ["Init 100", "Begin 100", $"Begin {reached}", "End 150", "Begin 150", "End 80"],
            steps.Where(step => step.State != TweenStreamState.Update).Select(step => $"{step.State} {step.Value}"));
    }

    [Fact]
    public void Blocked_streams_hold_or_drop_their_values()
    {
        var source = new Subject<int>();
        using var held = source.BlockWhen(2).ToLiveList();
        using var dropped = source.BlockWhen(2, disposeEventWhenBlocked: true).ToLiveList();

        StreamBlocker.Block(2);
        source.OnNext(1);
        Assert.Empty(held);
        StreamBlocker.Toggle(6);
        source.OnNext(2);

        Assert.Equal([1, 2], held);
        Assert.Equal([2], dropped);
    }

    [Fact]
    public void A_block_tells_whoever_shares_its_flags_until_they_leave()
    {
        var (first, second) = (new Listener(), new Listener());
        StreamBlocker._AddToListener(2, first);
        StreamBlocker._AddToListener(4, second);

        StreamBlocker.Block(6);
        StreamBlocker.UnBlock(2);
        StreamBlocker._RemoveListener(first);
        StreamBlocker.Toggle(4);

        Assert.Equal([false, true], first.Heard);
        Assert.Equal([false, false, true], second.Heard);
        Assert.Throws<ArgumentException>(() => StreamBlocker._RemoveListener(first));
    }

    [Fact]
    public void Timers_run_on_past_twenty_five_days()
    {
        ((ManualTime)Time.Source).Advance(TimeSpan.FromDays(30));

        Assert.Equal(30 * 86_400, CMiscFunc.SafeGetTimerSecond());
        Assert.True(CMiscFunc.SafeGetTimerNetwork() < CMiscFunc.SafeGetTimerNetwork());
    }

    [Fact]
    public void The_commentary_is_silent_until_asked_for_and_forgives_a_bad_format()
    {
        CLogger.LogError("unheard");
        Log.PrintFrom = LogLevel.Info;
        CLogger.Log("{0} and {5", 1);
        Log.PrintFrom = LogLevel.None;

        Assert.EndsWith("bad_format] {0} and {5 1", Assert.Single(Logged.Entries).Message);
    }

    [Fact]
    public void The_commentary_names_the_method_that_wrote_a_line()
    {
        var number = 1;
        Func<Task> later = async () =>
        {
            await Task.CompletedTask;
            CLogger.Log(number);
        };

        Log.PrintFrom = LogLevel.Info;
        _ = later();
        new Action(() => CLogger.Log(number))();
        CLogger.Log(number);
        Log.PrintFrom = LogLevel.None;

        const string Tag = $"[{nameof(HelperTests)}-{nameof(The_commentary_names_the_method_that_wrote_a_line)}] 1";
        Assert.Equal([Tag, Tag, Tag], Logged.Entries.Select(line => line.Message));
    }

    [Fact]
    public void An_assertion_is_an_error_only_when_it_fails_and_names_what_a_line_is_about()
    {
        var door = new SceneObject("door");

        Log.AssertFormat(true, door, "{0} is open", "It");
        Log.Assert(false);
        Log.WarningFormat(door, "{0} of {1}", 1, 2);
        Log.AssertFormat(false, door, "{0} is shut", "It");

        Assert.Equal(
            ["Error: Assertion failed", $"Warning: {door}: 1 of 2", $"Error: {door}: It is shut"], Logged.Entries.Select(line => $"{line}"));
        Logged.Clear();
    }

    [Fact]
    public void The_commentary_keeps_a_file_for_each_day_where_a_developer_asks_for_one()
    {
        var folder = Directory.CreateDirectory(DataFolder.Current.Root).FullName;
        var day = new DateTime(2030, 1, 2, 3, 4, 5);
        CLogger.CreateLogFile("unkept", day);

        CLogger.SetFilePath(folder);
        CLogger.CreateLogFile("[Net] hello", day);
        CLogger.CreateLogFile("[Net] bye", day.AddDays(1));
        CLogger.SetFilePath(null);

        Assert.Equal(["2030-01-02.txt", "2030-01-03.txt"], Directory.GetFiles($"{folder}/log").Select(Path.GetFileName).Order());
        Assert.Equal("03:04:05 [Net] hello\n", File.ReadAllText($"{folder}/log/2030-01-02.txt"));
    }

    [Theory]
    [InlineData("https://example.org/terms", true)]
    [InlineData("file:///bin/sh", false)]
    [InlineData("/bin/sh", false)]
    [InlineData("calc.exe", false)]
    [InlineData(null, false)]
    public void Only_web_addresses_reach_the_browser(string? url, bool opened)
    {
        Game.Provide<IBrowser>(new WillingBrowser());

        Assert.Equal(opened, WebViewHelper.ShowUrl(url));
    }

    [Fact]
    public void Nodes_are_read_by_key_and_missing_keys_change_nothing()
    {
        var node = JsonHelper.Parse("""{"gear": {"Level": 2, "Day": "monday"}, "when": "never", "set": {"upsert": [2], "delete": [1]}}""")!;
        var (kept, order) = (5, new List<string>());

        Assert.True(JsonHelper.TryGetValue<Gear>(node, "gear", out var gear));
        Assert.True(JsonHelper.TryGetValue<DateTime?>(node, "when", out var when));
        Assert.False(JsonHelper.ReadValue(node, "other", ref kept));
        Assert.True(JsonHelper.ReadContainer(node, "set", item => order.Add($"-{item}"), item => order.Add($"+{item}")));

        Assert.Equal((2, DayOfWeek.Monday, null, 5, "-1+2"), (gear!.Level, gear.Day, when, kept, string.Concat(order)));
    }

    [Fact]
    public void A_file_download_reports_an_early_end_and_goes_on_from_there()
    {
        byte[] whole = [.. Enumerable.Range(0, 1000).Select(index => (byte)index)];
        var path = Path.Combine(Directory.CreateDirectory(DataFolder.Current.Root).FullName, "file");
        bool Fetch(int upTo) =>
            Task.Run(() => CMiscFunc.BeginDownload(path, "http://x/file", _ => { }, new Server(whole, upTo))).GetAwaiter().GetResult();

        Assert.False(Fetch(upTo: 300));
        Assert.True(Fetch(upTo: 1000));
        Assert.Equal(whole, File.ReadAllBytes(path));
    }

    [Theory]
    [InlineData("")]
    [InlineData("no address")]
    [InlineData("file:///etc/hostname")]
    public void A_file_download_from_no_web_address_only_fails(string url)
    {
        var path = Path.Combine(Directory.CreateDirectory(DataFolder.Current.Root).FullName, "file");

        bool Fetch() => Task.Run(() => CMiscFunc.BeginDownload(path, url, _ => { })).GetAwaiter().GetResult();

        Assert.False(Fetch());
    }

    [Fact]
    public void A_record_is_copied_with_a_member_called_Item_and_without_indexers()
    {
        Assert.Equal(("gear", 2), (CExtension.To<Parcel>(new { Item = "gear", Count = 2 }).Item, CExtension.To<List<int>>(new List<int>(2)).Capacity));
    }

    private sealed class Gear
    {
        public int Level;
        public string? Name;
        public string? Note;
        public float Weight;
        public DayOfWeek Day;
    }

    private sealed class Listener : _IPassNotifierReceiver
    {
        public List<bool> Heard { get; } = [];

        public void SetPass(bool pass) => Heard.Add(pass);
    }

    private sealed class WillingBrowser : IBrowser
    {
        public bool Open(Uri page) => true;
    }

    private sealed class Parcel
    {
        public string? Item { get; set; }
    }

    /// <summary>Sends one reply at a time, as simple servers do.</summary>
    private sealed class Server(byte[] file, int upTo) : HttpMessageHandler
    {
        private Body? _last;

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            if (_last is { IsClosed: false })
                throw new HttpRequestException("The last reply is still being sent.");

            var from = request.Headers.Range?.Ranges.Single().From;
            _last = new Body(from is null ? file : file[(int)from..upTo]);

            return Task.FromResult(new HttpResponseMessage(from is null ? HttpStatusCode.OK : HttpStatusCode.PartialContent) { Content = _last });
        }
    }

    private sealed class Body(byte[] bytes) : ByteArrayContent(bytes)
    {
        public bool IsClosed { get; private set; }

        protected override void Dispose(bool disposing)
        {
            IsClosed = true;
            base.Dispose(disposing);
        }
    }
}
