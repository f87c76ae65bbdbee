using Engine.Graphics;
using Engine.Tests;
using Ondrel;

namespace Game.Tests.Mvp;

public sealed class LibraryObjectTests : EngineTest
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_scene_is_started_and_ends_once_even_if_the_engine_never_created_it(bool isActive)
    {
        Stage stage = null!;
        SceneManager.Current.Load("first", LoadMode.Single, () => stage = new SceneObject("root", active: isActive).Add<Stage>());
        stage.SetSceneCamera(new SceneObject("eye").Add<Camera>());

        Bootstrap.Startup();
        var (token, subscription) = (stage.CancellationToken, new BooleanDisposable().AddTo(stage));
        Assert.Equal((true, "MainCamera"), (stage.Active.CurrentValue, stage.SceneCamera!.Name));

        SceneManager.Current.Load("second", LoadMode.Single, () => { });
        Assert.Equal((1, true, true), (stage.Ends, token.IsCancellationRequested, subscription.IsDisposed));
    }

    [Fact]
    public void Pools_of_one_object_share_their_copies_and_spare_those_in_use()
    {
        TemplateLibrary.Current.Define("test/spark", "<trs/>");
        var original = Template.Instantiate("test/spark", active: false);
        var (one, other, parent) = (MakePool(), MakePool(), new SceneObject("parent"));
        var (first, second) = (one.Dequeue(null, false)!, one.Dequeue(null, false)!);

        first.LocalScale *= 3;
        one.Enqueue(first);
        one.Enqueue(second);
        Assert.Same(first, other.Dequeue(parent, false));
        Assert.Equal((parent, Vector3.One, true), (first.Parent, first.LocalScale, first.ActiveInHierarchy));

        other.Terminate();
        Assert.Equal((true, false), (first.IsAlive, second.IsAlive));

        TemplateObjectPool MakePool() => new SceneObject("pool").Add(new TemplateObjectPool { Original = original });
    }

    [Fact]
    public void A_recording_is_written_in_columns_and_old_files_make_room()
    {
        var recorder = new SceneObject("recorder").Add<FPSRecorder>();
        var folder = Directory.CreateDirectory(DataFolder.Current.PathOf("SampleData"));
        Enumerable.Range(0, 7).ForAll(number => File.WriteAllText(Path.Combine(folder.FullName, $"{number}"), ""));

        recorder.AddDataRecord("FPS", () => 60, 2);
        recorder.StartRecording();
        recorder.AddDataRecord("Late", () => 1, 3);
        Tick(72);
        recorder.EndRecording();
        Tick(72);
        recorder.WriteData();

        var rows = File.ReadAllLines(Assert.Single(folder.GetFiles("*.csv")).FullName).Select(row => row.Split(','));
        Assert.Equal(["TimeLine FPS", "0 60", "0.5 60", "1 60"], rows.Select(row => $"{row[0]} {row[^1]}"));
        Assert.Equal((5, 60), (folder.GetFiles().Length, recorder.GetFPSAverage()));
    }

    [Fact]
    public void A_failed_check_carries_both_texts_and_takes_a_destroyed_object_for_null()
    {
        var thing = new SceneObject("thing");
        var failure = Assert.Throws<AssertionException>(() => Ondrel.Assert.IsNull(thing, "m"));
        Assert.Equal($"Assertion failed. Value was not Null{Environment.NewLine}Expected: Value was Null", failure.FailureText);
        Assert.Equal("Message: m", failure.UserText);

        thing.Destroy();
        Ondrel.Assert.IsNull(thing, "m");
    }

    [Fact]
    public void A_query_skips_empty_pairs_and_has_no_mark_without_any()
    {
        var address = new Ondrel.UriQueryBuilder("http://a/b c").AppendQueryParameter("y", "");
        Assert.Equal("http://a/b%20c", address.Build());
        Assert.Equal("http://a/b%20c?x=1&z=why?", address.AppendQueryParameter("x", "1").AppendQueryParameter("z", "why?").Build());
    }

    private sealed class Stage : MonoScene
    {
        public int Ends { get; private set; }

        [Startup]
        public void Begin() => Activate().Forget();

        protected override void OnFinalize() => Ends++;
    }
}
