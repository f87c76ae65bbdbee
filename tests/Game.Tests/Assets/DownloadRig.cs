/*
 * Sets up a game whose bundles come from a folder, so that downloads can be tested without a
 * network. The constructor bakes a small shipped bundle and a newer catalogue with three more, and
 * Start launches the game on them and loads that catalogue. The rig itself serves as the remote,
 * where Mishap can spoil a bundle, while Player answers the dialogs and notes them in Said. Tests
 * wait with RunUntil or Finish, which keep the frames going while a download runs on its own
 * thread.
 */
using Engine.Assets;
using Engine.Assets.Downloads;
using Engine.Tests;
using Game.Tests.Content;
using Kav.Assets;

namespace Game.Tests.Assets;

/// <summary>
/// A game that shipped with one bundle, a folder as its bundle server with a newer catalogue, and a player who answers as told.
/// </summary>
public abstract class DownloadRig : EngineTest, IRemoteFiles, IDisposable
{
    /// <summary>
    /// As text of one byte per letter this is the exact size of the songs bundle. In megabytes it
    /// is about 0.19, which the dialog rounds to 0.2.
    /// </summary>
    protected const int BundleBytes = 200_000;

    private readonly Bakehouse _house = new();
    private readonly IDisposable _shipped;
    private readonly string _server;

    protected DownloadRig()
    {
        // The tables are loaded first, because the store made current next holds nothing but a
        // title and the build settings.
        Tables.LoadPackaged();
        _shipped = new AssetStore(_house.Bake("shipped", output =>
        {
            output.AddText("title", "shipped", "base");
            output.AddText(Kav.Assets.BuildConfig.Address, "buildType: Live\nnetworkType: MOCK_LOCAL", "base");
        })).MakeCurrent();

        _server = _house.Bake("server/1.0.1/AssetBundles", output =>
        {
            // Both labels lie on the same asset, so asking for the two together must count its
            // bytes once.
            output.AddText("songs/one", new string('a', BundleBytes), "songs", labels: ["Download", "MiniGame"]);
            output.AddText("maps/far", new string('b', BundleBytes), "maps", labels: ["DownloadAfter"]);
            output.AddText("ui/Panel_Far", """<trs is="CBelowHudPanelView" m_PanelTag="7"/>""", "far", "Template", ["Far", "DownloadAfter"]);

            // Long enough for its bundle to count as a kilobyte.
            output.AddText("ui/Panel_Untagged", """<trs is="CBelowHudPanelView"/>""".PadRight(1024), "far", "Template", ["Far", "DownloadAfter"]);
            output.AddText("ui/POP_Far", """<trs is="CPopupView" m_PopupTag="100"/>""", "far", "Template", ["Far", "DownloadAfter"]);
        });

        // The server's catalogue carries its version in its name, and it has to agree with the
        // version that Start sets.
        File.Move(Path.Combine(_server, Catalogue.FileName), Path.Combine(_server, "catalog_1.0.1.json"));
    }

    protected List<string> Said { get; } = [];

    protected bool Agrees { get; set; } = true;

    /// <summary>What becomes of a bundle on its way.</summary>
    protected Func<byte[], Stream>? Mishap { get; set; }

    /// <summary>
    /// The folder may not exist before the first download, and that counts as no files.
    /// </summary>
    protected string[] DownloadedFiles =>
        Directory.Exists(DownloadFolder) ? Directory.GetFiles(DownloadFolder) : [];

    private string DownloadFolder => _house.PathOf($"data/{AssetDownloads.FolderName}");

    /// <summary>Starts the program and takes it as far as the catalogue.</summary>
    protected AddressableManager Start()
    {
        // The data folder is the same at each call, so a second Start finds what the first one
        // downloaded.
        Restart(_house.PathOf("data"));
        Game.Provide<IDownloadDialogs>(new Player(this));
        AddressableConst.Initialize(new AddressableConfig("1.0.0", _house.PathOf("server"), ""));
        AddressableConst.SetCatalogVersion("1.0.1");
        // Both are replaced before the catalogue is loaded, so that this request already goes
        // through the rig. With null for the free space no question about room is asked.
        AssetDownloads.Current.Remote = this;
        AssetDownloads.Current.FreeBytes = () => null;
        Finish(AddressableManager.Place().LoadCatalogs());

        return AddressableManager.Instance;
    }

    // Downloads run on another thread, so the frames that they take cannot be counted beforehand.
    protected void RunUntil(Func<bool> condition) => Assert.True(SpinWait.SpinUntil(() =>
    {
        // The condition is tested before the tick, so no further frame passes once it holds. After
        // a minute without success the assertion fails instead of hanging.
        if (!condition())
            Tick();

        return condition();
    }, TimeSpan.FromMinutes(1)));

    protected void Finish(Task task)
    {
        RunUntil(() => task.IsCompleted);
        // The task is complete by now. GetResult does not wait, but rethrows the task's own
        // exception, not wrapped in an AggregateException.
        task.GetAwaiter().GetResult();
    }

    protected T Finish<T>(Task<T> task)
    {
        // The cast picks the overload for plain tasks. Without it this method would call itself
        // without end.
        Finish((Task)task);
        return task.GetAwaiter().GetResult();
    }

    /// <summary>
    /// Only bundles can meet with a mishap; the catalogue arrives whole. A Mishap that throws does
    /// so straight from this call and not through the returned task.
    /// </summary>
    Task<Stream> IRemoteFiles.OpenAsync(string address, CancellationToken token) =>
        Mishap is not null && address.EndsWith(".bundle")
            ? Task.FromResult(Mishap(File.ReadAllBytes(address)))
            : new FolderRemote().OpenAsync(address, token);

    void IDisposable.Dispose()
    {
        // The game goes first, then the shipped store and last the folder that both read from. The
        // inherited Dispose follows, since this explicit implementation takes its place for
        // callers through IDisposable.
        Game.Dispose();
        _shipped.Dispose();
        _house.Dispose();
        Dispose();
        GC.SuppressFinalize(this);
    }

    private sealed class Player(DownloadRig rig) : IDownloadDialogs
    {
        /// <summary>
        /// The answer is always yes, so the question returns until there is enough room.
        /// </summary>
        public Task<bool> AskToMakeRoom() => Say("room", true);

        public Task<bool> AskToDownload(float megabytes, bool isAdditional) => Say($"ask {megabytes:F1}", rig.Agrees);

        public void ShowProgress(DownloadOperation operation) => rig.Said.Add("progress");

        public Task HideProgress() => Say("hide", true);

        public Task TellOfFailure() => Say("sorry", true);

        private Task<bool> Say(string words, bool answer)
        {
            rig.Said.Add(words);
            return Task.FromResult(answer);
        }
    }
}
