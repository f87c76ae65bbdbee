/*
 * Lets a developer step through gallery pages from a drawer that stays on screen while the scenes
 * beneath it change. _all holds the pages as last collected, _listed those that match the search,
 * and _open and _stage the page on view. Search refills _listed and the list, and Show opens a
 * page whether it comes from a click, a key, a submitted search or a reload. A changed source
 * makes Reload collect the pages afresh and open the current one again.
 */
namespace Kav.DevTools.Gallery;

/// <summary>The gallery's drawer: a searchable list of pages beside the open one. Tab puts it away, up and down turn the pages.</summary>
public sealed class GalleryBrowser : Component
{
    public const string Address = "ui/dev/GalleryBrowser";

    private const int OverEveryPage = 1000;

    private UiRect trs_Drawer = null!;
    private InputField inputtxt_Search = null!;
    private RecyclingList svl_Pages = null!;
    private Label txt_Count = null!;
    private Button btn_Drawer = null!;

    private List<GalleryPage> _all = [];
    private List<GalleryPage> _listed = [];
    private GalleryPage? _open;
    private UiRect? _stage;

    public static void Open(string search)
    {
        var canvas = Canvas.Create("Gallery", OverEveryPage).Object;
        // Each page is loaded as a single scene, which would otherwise take the drawer with it.
        canvas.KeepAcrossScenes();
        var browser = Template.Instantiate<GalleryBrowser>(Address, canvas);
        browser.inputtxt_Search.Text = search;
        // Relies on Search having filled _listed, through the subscription made in OnCreated.
        browser.Show(browser._listed.FirstOrDefault());
    }

    protected override void OnCreated()
    {
        _all = GalleryPage.Find();
        svl_Pages.Bind<Row>(ShowRow);
        inputtxt_Search.Values.Subscribe(Search).AddTo(this);
        inputtxt_Search.Submitted.Subscribe(_ => Show(_listed.FirstOrDefault())).AddTo(this);
        btn_Drawer.Action = SwitchDrawer;
        SourceWatcher.Start().Changed.Subscribe(_ => Reload()).AddTo(this);
    }

    protected override void OnUpdate()
    {
        var input = InputState.Current;

        if (input.WasPressed(Key.Tab))
            SwitchDrawer();
        else if (input.WasStruck(Key.Down) || input.WasStruck(Key.Up))
            Turn(input.WasStruck(Key.Down) ? 1 : -1);
    }

    private void Search(string words)
    {
        _listed = GalleryPage.Narrow(_all, words);
        txt_Count.Text = $"{_listed.Count} of {_all.Count}";
        svl_Pages.Reset(_listed.Count);
    }

    private void Reload()
    {
        _all = GalleryPage.Find();
        Search(inputtxt_Search.Text);
        // The pages have just been made anew, so the open one is found again by its path. If it is
        // gone, Show gets null and leaves the old page standing.
        Show(_all.Find(page => page.Path == _open?.Path));
    }

    private void Turn(int step)
    {
        // If the open page is not listed, FindIndex gives -1: down leads to 0, the first page, and
        // up to -2, which yields null and changes nothing. Stepping past either end does nothing
        // as well.
        var index = _listed.FindIndex(page => page == _open) + step;
        Show(_listed.ElementAtOrDefault(index));

        // The first and last cells may be partly hidden, so a row there does not count as visible
        // and is scrolled to.
        if (index >= 0 && index < _listed.Count && !svl_Pages.Cells.Skip(1).SkipLast(1).Any(cell => cell.Index == index))
            svl_Pages.ScrollTo(index);
    }

    private void Show(GalleryPage? page)
    {
        if (page is null)
            return;

        (_open, _stage) = (page, page.Open());
        // Has the rows filled again, so that the mark moves to the page just opened.
        svl_Pages.Reset(_listed.Count);
        FitStage();
    }

    private void ShowRow(Row row)
    {
        var page = _listed[row.Index];
        (row.txt_Title.Text, row.txt_Group.Text, row.sp_Open.Enabled) = (page.Title, page.Group, page == _open);
        row.btn_Page.Action = () => Show(page);
    }

    private void SwitchDrawer()
    {
        trs_Drawer.Object.SetActive(!trs_Drawer.Object.ActiveSelf);
        FitStage();
    }

    // A world cannot be shrunk with its labels, so such a page stays whole behind the drawer.
    private void FitStage()
    {
        if (_stage == null || Engine.Graphics.Camera.Main != null)
            return;

        // With a drawer 480 wide on a canvas of 1920, the scale is 1 - 0.25 = 0.75 and the shift
        // 240, so the stage fills exactly the 1440 beside the drawer. With the drawer away, both
        // return to 1 and 0.
        var taken = trs_Drawer.Object.ActiveSelf ? trs_Drawer.Width : 0;
        _stage.Object.GetOrAdd<Mask>();
        (_stage.Object.LocalScale, _stage.AnchoredPosition) = (new Vector3(1 - taken / Canvas.Width), new Vector2(taken / 2, 0));
    }

    private sealed class Row : ListCell
    {
        public Button btn_Page = null!;
        public Image sp_Open = null!;
        public Label txt_Title = null!;
        public Label txt_Group = null!;
    }
}
