using Engine.Animation;
using Engine.Assets.Pictures;

namespace Kav.Features.Campaign;

public interface ICampaignStageView
{
    string TitleTxt { set; }

    string NumTxt { set; }

    bool ShowNumTxt { set; }

    bool ShowTitleTxt { set; }

    bool ShowFindNotice { set; }

    SceneObject DebugTxt { get; }

    /// <summary>Shows the light that marks a stage as open and not yet won.</summary>
    bool OnEff { set; }

    /// <summary>Shows the sign of the planet's last stage.</summary>
    bool IsGoal { set; }

    SceneObject FinderObj { get; }

    /// <summary>Whether it can be pressed. If not, the pointer and the Tab key pass over it as over the ground.</summary>
    bool IsOpen { set; }

    void SetBgImage(Picture bgSprite);

    void SetTxtColor(Color txtColor);

    void SetGradeMark(bool isAdventure, int count);

    void ShowGradeMark(bool show);

    void PlayAnimation(string name);

    Observable<Unit> OnClickStageAsObservable();
}

/// <summary>The parts of a stage on the map.</summary>
public sealed class CCampaignStageView : View, ICampaignStageView
{
    private const string MarkFolder = "Assets/AddressableResources/Campaign/Prefabs/Stages";

    [Child("sp_Plate")] private Image m_BaseBgImage = null!;
    [Child("txt_Number")] private Label m_StageNumTxt = null!;
    [Child("txt_Title")] private Label m_StageTitleTxt = null!;
    [Child("trs_Found")] private SceneObject m_FindNoticeObj = null!;
    [Child("trs_Open")] private SceneObject m_StageOnEff = null!;
    [Child("trs_Grade")] private SceneObject m_GradeTrs = null!;
    [Child("btn_Stage")] private Button m_Button = null!;
    private SceneObject sp_Goal = null!;
    private SceneObject? sp_Now = null!;
    private CCampaignStageGradePresenter? m_GradePrst;

    public string TitleTxt { set => m_StageTitleTxt.Text = value; }

    public string NumTxt { set => m_StageNumTxt.Text = value; }

    public bool ShowNumTxt { set => m_StageNumTxt.SetActive(value); }

    public bool ShowTitleTxt { set => m_StageTitleTxt.Object.Parent!.SetActive(value); }

    public bool ShowFindNotice { set => m_FindNoticeObj.SetActive(value); }

    public bool OnEff
    {
        set
        {
            m_StageOnEff.SetActive(value);
            sp_Now?.SetActive(value);
        }
    }

    public bool IsGoal { set => sp_Goal.SetActive(value); }

    public SceneObject DebugTxt => m_StageNumTxt.Object;

    public SceneObject FinderObj => m_FindNoticeObj;

    public bool IsOpen { set => m_Button.TakesTouches = value; }

    public void SetBgImage(Picture bgSprite) => m_BaseBgImage.Picture = bgSprite;

    public void SetTxtColor(Color txtColor) => m_StageNumTxt.Color = txtColor;

    public void SetGradeMark(bool isAdventure, int count)
    {
        ShowGradeMark(true);
        m_GradePrst ??= Template.Instantiate<CCampaignStageGradePresenter>(
            $"{MarkFolder}/CampaignMap_stageGrade{(isAdventure ? "Trophy" : "Star")}.prefab", m_GradeTrs);
        m_GradePrst.Setup(count);
    }

    public void ShowGradeMark(bool show) => m_GradeTrs.SetActive(show);

    public void PlayAnimation(string name) => Object.Get<Animator>()!.Play(name, 0);

    public Observable<Unit> OnClickStageAsObservable() => m_Button.Clicked;
}

/// <summary>The stars or trophies below a stage.</summary>
public sealed class CCampaignStageGradePresenter : Presenter<ICampaignStageGradeView>
{
    public void Setup(int grade) => View.SetGradeMark(grade);
}

public interface ICampaignStageGradeView
{
    void SetGradeMark(int count);
}

public sealed class CCampaignStageGradeView : View, ICampaignStageGradeView
{
    [Child("sp_Mark")] private Dictionary<int, SceneObject> m_GradeLv = null!;

    public void SetGradeMark(int count)
    {
        foreach (var (index, mark) in m_GradeLv)
            mark.SetActive(index < count);
    }
}
