using Engine.Hosting;
using Kav.Ui.Hud;
using static Kav.Framework.CConstants;

namespace Game.Tests.Screens;

public sealed class TaggedScreenTests
{
    private static CPopupModel Popups => CPopupModel.Current;

    [Theory]
    [InlineData(PopupOptions.Single, false)]
    [InlineData(PopupOptions.Additive, true)]
    public void A_covered_popup_hides_or_dims_and_comes_back(PopupOptions options, bool staysSeen)
    {
        using var bench = new UiBench();
        var okays = 0;

        Popups.Open<CMessagePopupPresenter>(PopupTag.System, options)!.ObserveOkay().Subscribe(_ => okays++);
        UIPopup.Open("Title", "Text");
        Assert.Equal(staysSeen, Popups.IsOpen(PopupTag.System));
        Assert.Equal(PopupTag.YesNo, Popups.GetCurrentOpenedPopup().Tag);

        bench.Answer("corner");
        bench.Pilot.Tap("btn_Okay");
        Assert.Equal((1, PopupTag.System), (okays, Popups.GetCurrentOpenedPopup().Tag));
    }

    [Fact]
    public void What_a_presenter_subscribes_to_when_it_is_made_outlasts_its_openings()
    {
        using var bench = new UiBench();
        var presenter = Popups.Open<SubscribingPresenter>(PopupTag.System)!;
        var firstOpening = presenter.OfOpening;

        Popups.Open<SubscribingPresenter>(PopupTag.System);

        Assert.Equal((false, true, false), (presenter.Lasting.IsDisposed, firstOpening.IsDisposed, presenter.OfOpening.IsDisposed));
    }

    [Fact]
    public void A_popup_opened_twice_answers_once_and_is_gone_after_one_close()
    {
        using var bench = new UiBench();
        var ran = new List<string>();

        UIPopup.Open("Title", "Text", () => ran.Add("old yes"), () => ran.Add("old no"));
        UIPopup.Open("Title", "Text", () => ran.Add("yes"), () => ran.Add("no"));
        bench.Answer("Yes");
        bench.Answer("corner");

        Assert.Equal(["yes", "no"], ran);
        Assert.Null(HitTest.Top(Vector2.Zero));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Closing_a_lower_popup_leaves_the_top_one_and_its_dark_layer(bool layerCloses)
    {
        using var bench = new UiBench();

        UIPopup.Open("Title", "Text");
        Popups.Open<CMessagePopupPresenter>(PopupTag.System, blockLayerCloseUse: layerCloses);
        Popups.Close(PopupTag.YesNo);
        Assert.True(Popups.IsOpen(PopupTag.System));

        bench.Settle();
        bench.Pilot.TapAt(new Vector2(900, 500));
        Assert.Equal(!layerCloses, Popups.IsExistOpenPopup);
    }

    [Fact]
    public void Nothing_behind_a_popup_can_be_pressed_during_or_after_a_notice()
    {
        using var bench = new UiBench();
        var presses = 0;
        UiBench.Make("<trs at='fill'><btn_Behind at='tr' size='200'/></trs>").FindByName<Button>("btn_Behind")!.Action = () => presses++;
        var behind = bench.Pilot.Reach("btn_Behind");

        UIPopup.Open("Title", "Text");
        CSystemMessagePopupPresenter.Open("ASSET_FUEL_NAME");

        for (var second = 0; second < 3; second++)
        {
            bench.Pilot.Run(0.8f);
            bench.Pilot.TapAt(behind);
        }

        Assert.Equal((0, true), (presses, Popups.IsOpen(PopupTag.YesNo)));

        CSystemMessagePopupPresenter.Open("ASSET_FUEL_NAME");
        bench.Pilot.Strike(Key.Escape);
        bench.Settle();
        Assert.False(Popups.IsExistOpenPopup);

        bench.Pilot.TapAt(behind);
        Assert.Equal(1, presses);
    }

    [Fact]
    public void A_second_notice_replaces_the_first_and_goes_at_its_time()
    {
        using var bench = new UiBench();

        CSystemMessagePopupPresenter.Open("ASSET_FUEL_NAME");
        bench.Pilot.Run(0.4f);
        CSystemMessagePopupPresenter.Open("ASSET_DNA_NAME");
        bench.Pilot.Run(0.5f);
        Assert.NotNull(Sight.Find("\"DNA\""));

        bench.Pilot.Run(0.2f);
        Assert.False(Popups.IsExistOpenPopup);

        CSystemMessagePopupPresenter.Open("ASSET_FUEL_NAME");
        bench.Pilot.Run(0.9f);
        Assert.True(Popups.IsExistOpenPopup);
    }

    [Fact]
    public void Placeholders_are_filled_from_a_row_a_value_or_another_text()
    {
        using var bench = new UiBench();
        const string Key = "SERVER_ERROR_OTHER";
        var text = Tables.ClientStringTable[Key]!.value;

        Assert.Equal(string.Format(text, "$1", "$1"), ResourceBundle.GetStringTableWithStringValue(Key, "$1"));
        Assert.Equal(string.Format(text, "", ""), ResourceBundle.GetStringTableWithValue(Key, new object()));
        Assert.Equal(string.Format(text, "DNA", "DNA"), CSystemMessagePopupPresenter.GetStringTableWithString(Key, "ASSET_DNA_NAME"));
        Assert.Equal(text, CSystemMessagePopupPresenter.GetStringTableWithString(Key, ""));
        Assert.Equal("Not found key: {tableKey}", CSystemMessagePopupPresenter.GetStringTableWithString("NONE", "ASSET_DNA_NAME"));
    }

    [Fact]
    public void Tagged_panels_come_back_in_the_order_of_their_last_opening()
    {
        using var bench = new UiBench();
        var (panels, changes) = (CBelowHudPanelModel.Current, 0);
        BelowHudPanelTag[] tags = [BelowHudPanelTag.Shop, BelowHudPanelTag.Cargo, BelowHudPanelTag.LabMain];

        TemplateLibrary.Current.Define("ui/tagged_panel", "<trs is='CBelowHudPanelView'/>");
        tags.ForAll(tag => panels.AddPanelPrefab(tag, "ui/tagged_panel"));

        var opened = tags.Append(BelowHudPanelTag.Shop).Select(tag => panels.Open<CountingPanel>(tag)).ToList();

        Assert.Same(opened[0], opened[3]);
        panels.CloseActive();
        Assert.Equal([false, false, true], tags.Select(panels.IsOpen));
        Assert.All(opened, panel => Assert.Equal(1, panel.Inits));

        // As in a change of scene, the objects go first.
        panels.ObserveChangedOpenPanel().Subscribe(_ => changes++);
        opened[1].ObserveClosePanel().Subscribe(_ => changes += 10);
        bench.Ui.Clear(isForceAll: false);
        panels.CloseAll();
        Assert.Equal((11, false), (changes, panels.HasActivePanel));
    }

    [Fact]
    public void The_back_key_goes_to_the_popup_in_front_and_answers_a_question_with_no()
    {
        using var bench = new UiBench();
        var noes = 0;

        UIPopup.Open("Title", "Text", onClickNo: () => noes++);
        bench.Ui.OpenPopup("popup_bare");

        bench.Answer("back");
        Assert.Equal((false, true, 0), (bench.Ui.HasOpenPopups, Popups.IsExistOpenPopup, noes));
        bench.Answer("back");
        Assert.Equal((false, 1), (Popups.IsExistOpenPopup, noes));
    }

    private sealed class CountingPanel : CBelowHudPanelPresenter<CBelowHudPanelView>
    {
        public int Inits { get; private set; }

        protected override void Init() => (Inits, m_HudRegionsActiveSetting[HudRegion.Shop]) = (Inits + 1, true);
    }

    private sealed class SubscribingPresenter : CPopupPresenter<CMessagePopupView>
    {
        public BooleanDisposable Lasting { get; } = new();

        public BooleanDisposable OfOpening { get; private set; } = null!;

        protected override void OnCreated() => Lasting.AddTo(this);

        protected override void Init() => OfOpening = new BooleanDisposable().AddTo(this);
    }
}
