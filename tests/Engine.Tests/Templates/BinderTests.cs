using Engine.Animation;
using Engine.Tests.Ui;

namespace Engine.Tests.Templates;

#pragma warning disable CS0649 // Filled by the binder.

public sealed class BinderTests : UiFixture
{
    private const string Sample = """
        <trs_Inner is="InnerPiece"><txt_Name text="inner"/><txt_Deep text="deep"/></trs_Inner>
        <stm_Row><txt_Name text="item"/><txt_Absent/></stm_Row>
        <grp_Box><txt_Name text="group"/></grp_Box>
        <txt_NAME text="own"/>
        <btn_Ok/>
        <grp name="grp_Slot:10"><txt_Name text="ten"/></grp>
        <grp name="grp_Slot:2"><txt_Name text="two"/></grp>
        <tgl name="tgl_Tab@Gear"/>
        <trs name="Odd name "/>
        <set m_Hide="btn_Ok grp_Box/txt_Name" m_Pages="Gear:grp_Box Level:-" m_Tag="555" m_Look.Tint="#FF0000/50" m_Spots="1 2; 3 4">
          <m_Looks Tint="#00FF00"/><m_Looks/>
        </set>
        """;

    private enum Tab { Level, Gear }

    [Fact]
    public void Fields_are_bound_by_scope_before_the_view_is_created()
    {
        var view = Show(Sample, nameof(SampleView)).Get<SampleView>()!;

        Assert.Equal("own", view.NameWhenCreated);
        Assert.Equal(["deep", "group", "inner"], [view.txt_Deep.Text, view.grp_Box.txt_Name.Text, view.trs_Inner.txt_Name.Text]);
        Assert.Equal(["two", "ten"], view.grp_Slot.Select(slot => slot.txt_Name.Text));
        Assert.Equal("tgl_Tab@Gear", view.tgl_Tab[Tab.Gear].Name);
        Assert.Equal("Odd name ", view.Odd.Name);
        Assert.Null(view.txt_Absent);
        Assert.Single(view.btn_Ok.Object.AllInChildren<Button>());
    }

    [Fact]
    public void Set_fills_references_lists_maps_values_and_records()
    {
        var view = Show(Sample, nameof(SampleView)).Get<SampleView>()!;

        Assert.Equal([view.btn_Ok.Object, view.grp_Box.txt_Name.Object], view.m_Hide);
        Assert.Equal(("grp_Box", null), (view.m_Pages[Tab.Gear]!.Name, view.m_Pages[Tab.Level]));
        Assert.Equal((555, new Color(1, 0, 0, 0.5f)), (view.m_Tag, view.m_Look.Tint));
        Assert.Equal([new Vector2(1, 2), new Vector2(3, 4)], view.m_Spots);
        Assert.Equal([new Color(0, 1, 0), default], view.m_Looks.Select(look => look.Tint));
    }

    [Fact]
    public void Copies_follow_their_item_and_point_into_themselves()
    {
        var page = Show("<stm_Row is='InnerPiece'><txt_Name/></stm_Row><trs_End/>");
        var item = page.Find("stm_Row")!;

        Template.Repeat(item, ["a", "b", "c"], (copy, text) => copy.Get<InnerPiece>()!.txt_Name.Text = text);
        Template.Repeat(item, ["x", "y"], (copy, text) => copy.Get<InnerPiece>()!.txt_Name.Text = text);

        Assert.Equal(["x", "y"], page.AllInChildren<Label>().Select(label => label.Text));
        Assert.Equal((5, "trs_End"), (page.Children.Count, page.Children[^1].Name));
    }

    [Fact]
    public void A_copy_starts_as_its_original_stands_now_and_then_goes_its_own_way()
    {
        var item = Show("<stm_Row><txt_Name text='written'/><trs_Badge show='no'/><btn_Go/></stm_Row>").Find("stm_Row")!;
        item.FindByName<Label>("txt_Name")!.Text = "changed";
        item.FindByName<Button>("btn_Go")!.Interactable = false;
        item.Find("trs_Badge")!.SetActive(true);

        var copy = Template.Copy(item);
        item.FindByName<Label>("txt_Name")!.Text = "changed again";

        Assert.Equal("changed", copy.FindByName<Label>("txt_Name")!.Text);
        Assert.Equal((true, false), (copy.Find("trs_Badge")!.ActiveSelf, copy.FindByName<Button>("btn_Go")!.Interactable));
    }

    [Fact]
    public void Parts_styles_and_included_templates_give_way_to_own_words()
    {
        TemplateLibrary.Current.Define("test/inner", "<trs is='InnerPiece' size='70'><txt_Name text='included'/></trs>");
        TemplateLibrary.Current.Define("test/kit", """
            <kit>
              <let gap="7"/><style id="Small" size="10" alpha=".5"/>
              <part id="Card" params="word=Hello_you note" size="99" at="tl {gap} 0">
                <txt_Word text="{word}"/><txt_Note if="{note}"/><trs_Inside><slot/></trs_Inside>
              </part>
            </kit>
            """);

        var page = Show(
            "<trs_A part='Card' style='Small' alpha='.25'><txt_Word text='mine'/></trs_A><trs_B template='test/inner' at='tl'/>");

        Assert.Equal(("7 0 10 10", 0.25f), (BoxOf("trs_A"), The<UiGroup>("trs_A").Alpha));
        Assert.Equal(["Hello you", "mine", "included"], page.AllInChildren<Label>().Select(label => label.Text));
        Assert.NotNull(page.Find("trs_A/trs_Inside/txt_Word"));
        Assert.Equal(("0 0 70 70", "included"), (BoxOf("trs_B"), The<InnerPiece>("trs_B").txt_Name.Text));
    }

    [Fact]
    public void States_move_show_call_and_go_on_while_time_stands_still()
    {
        var page = Show("""
            <trs_Box is="InnerPiece">
              <txt_Name/><trs_Glow show="no"/>
              <state id="hit_{2..4}" play="txt_Name:fade .5" show="trs_Glow" call="Finish(7)@.5" next="idle"/>
              <state id="idle" hide="trs_Glow"/>
            </trs_Box>
            """);
        var (animator, piece) = (The<Animator>("trs_Box"), The<InnerPiece>("trs_Box"));
        Time.Scale = 0;

        animator.Play("hit_3");
        Assert.Equal((0, true), (piece.txt_Name.Rect.Pose.Alpha, page.FindByName("trs_Glow")!.ActiveSelf));

        Pilot.Run(0.6f);
        Assert.Equal((1, false, 7), (piece.txt_Name.Rect.Pose.Alpha, page.FindByName("trs_Glow")!.ActiveSelf, piece.Finished));
    }

    [Fact]
    public void A_scene_has_its_objects_as_roots_with_their_components()
    {
        TemplateLibrary.Current.Define("scenes/Yard", """
            <scene><obj name="Keeper" pos="0 1 2" rot="0 90 0"><Follower Leader="Dog" Pace="2*3"/></obj><obj name="Dog"/></scene>
            """);

        var scene = Template.LoadScene("scenes/yard");

        Assert.Equal(["Keeper", "Dog"], scene.Roots.Select(root => root.Name));
        Assert.Equal((scene.Roots[1], 6f), (scene.Roots[0].Get<Follower>()!.Leader, scene.Roots[0].Get<Follower>()!.Pace));
        Assert.Equal(90, scene.Roots[0].Yaw, 2);
    }

    [Theory]
    [InlineData("<trs_A colour='red'/>", "colour")]
    [InlineData("<sp_A src='icon/nothing'/>", "icon/nothing")]
    [InlineData("<trs_A style='plaid'/>", "plaid")]
    [InlineData("<trs_A part='Gizmo'/>", "Gizmo")]
    [InlineData("<txt_A color='puce'/>", "puce")]
    [InlineData("<trs_A size='wide'/>", "wide")]
    [InlineData("<txt_A/><trs><txt_A/></trs>", "two elements")]
    [InlineData("<trs_A is='InnerPiece'/>", "InnerPiece.txt_Name")]
    [InlineData("<trs_A is='Nobody'/>", "Nobody")]
    [InlineData("<trs_A><state id='a' play='wobble'/></trs_A>", "wobble")]
    [InlineData("<trs_A><state id='a' next='b'/></trs_A>", "'b'")]
    [InlineData("<trs_A><set m_Nothing='1'/></trs_A>", "m_Nothing")]
    [InlineData("<txt_A text='hello' Text._stringLength='40'/>", "no member of String")]
    [InlineData("<txt_A text='hello' _text='40'/>", "_text")]
    [InlineData("<btn_A><state id='a' call='Press'/></btn_A>", "'Press'")]
    public void A_fault_is_logged_with_its_place_and_the_rest_is_made(string broken, string reason)
    {
        var page = Show($"\n{broken}\n<trs_Rest/>", "broken");

        var error = Assert.Single(Logged.Errors).Message;
        Assert.StartsWith("content/test/broken.xml(2)", error);
        Assert.Contains(reason, error);
        Assert.NotNull(page.Find("trs_Rest"));
        Logged.Clear();
    }

    private sealed class SampleView : Component
    {
        public Label txt_Name = null!;
        public Label txt_Deep = null!;
        public Label? txt_Absent;
        public FancyButton btn_Ok = null!;
        public InnerPiece trs_Inner = null!;
        public Slot grp_Box = null!;
        public List<Slot> grp_Slot = null!;
        public Dictionary<Tab, Toggle> tgl_Tab = null!;
        [Child("odd name ")] public SceneObject Odd = null!;
        public SceneObject[] m_Hide = [];
        public Dictionary<Tab, UiRect?> m_Pages = [];
        public int m_Tag;
        public Shade m_Look;
        public List<Shade> m_Looks = [];
        public Vector2[] m_Spots = [];

        public string? NameWhenCreated { get; private set; }

        protected override void OnCreated() => NameWhenCreated = txt_Name.Text;
    }

    private sealed class InnerPiece : Component
    {
        public Label txt_Name = null!;

        public int Finished { get; private set; }

        [TemplateMember]
        public void Finish(int number) => Finished = number;
    }

    private sealed class Slot
    {
        public Label txt_Name = null!;
    }

    private struct Shade
    {
        public Color Tint;
    }

    private sealed class FancyButton : Button;

    private sealed class Follower : Component
    {
        public SceneObject? Leader;

        public float Pace { get; set; }
    }
}
