/*
 * Holds the pictures, labels and animators of one stop and turns the enum values into looks. The
 * presenter reaches them only through IMinimapStageView, and the dictionaries, keyed by those
 * enums, say which picture, colour or outline belongs to a value. The view keeps no state of its
 * own beyond these parts: each call acts on them directly.
 */
using Engine.Animation;
using Engine.Assets.Pictures;

namespace Kav.Features.Adventure;

public interface IMinimapStageView
{
    Button StageButton { get; }

    Picture Icon { set; }

    Animator IconAnimator { get; }

    /// <summary>Holds the effects behind the stop.</summary>
    SceneObject Effect { get; }

    /// <summary>Holds the effects in front of the stop.</summary>
    SceneObject FrontEffect { get; }

    void SetBg(MINIMAP_STAGE_BG_TYPE type);

    void PlayBg(string ani);

    Observable<Unit> OnClickStageAsObservable();

    void SetOutLine(MINIMAP_STAGE_OUTLINE_TYPE type);

    void PlayOutLine(string ani);

    void SetStageName(string title);

    void SetStageNameColor(MINIMAP_STAGE_TEXT_COLOR_TYPE type);
}

/// <summary>The parts of a minimap's stop.</summary>
public sealed class CMinimapStageView : View, IMinimapStageView
{
    [TemplateMember] private Dictionary<MINIMAP_STAGE_BG_TYPE, Picture> m_BgObjects = [];
    /// <summary>
    /// Read by index, so each colour type that is passed in needs an entry here; a missing one
    /// throws.
    /// </summary>
    [TemplateMember] private Dictionary<MINIMAP_STAGE_TEXT_COLOR_TYPE, Color> m_TextColor = [];
    /// <summary>
    /// One animator for each side that has an outline; SetOutLine keeps at most one of them active.
    /// </summary>
    [Child("sp_Outline")] private Dictionary<MINIMAP_STAGE_OUTLINE_TYPE, Animator> m_OutlineObjects = null!;
    [Child("txt_Name")] private Label m_StageTitle = null!;
    [Child("trs_Name")] private SceneObject m_StageTitleBg = null!;
    [Child("sp_Ground")] private Image m_StageBg = null!;
    [Child("sp_Icon")] private Image m_StageIcon = null!;
    [Child("trs_Effect")] private SceneObject m_StageEffect = null!;
    [Child("trs_FrontEffect")] private SceneObject m_StageFrontEffect = null!;
    [Child("btn_Stop")] private Button m_StageButton = null!;

    public Button StageButton => m_StageButton;

    public Animator IconAnimator => m_StageIcon.Object.Get<Animator>()!;

    public SceneObject Effect => m_StageEffect;

    public SceneObject FrontEffect => m_StageFrontEffect;

    public Picture Icon
    {
        // Setting a picture also shows the image, so a stop that gets no icon keeps the visibility
        // its template gave it.
        set
        {
            m_StageIcon.Picture = value;
            m_StageIcon.SetActive(true);
        }
    }

    public void SetBg(MINIMAP_STAGE_BG_TYPE type)
    {
        // A type without a picture is logged, and the ground keeps the picture it had.
        if (m_BgObjects.TryGetValue(type, out var picture))
            m_StageBg.Picture = picture;
        else
            CLogger.LogError("{0} Instantiate Fail!!", type);
    }

    public void PlayBg(string ani) => m_StageBg.Object.Get<Animator>()!.Play(ani, 0);

    public Observable<Unit> OnClickStageAsObservable() => m_StageButton.Clicked;

    public void SetOutLine(MINIMAP_STAGE_OUTLINE_TYPE type)
    {
        // Keys are unique, so one outline at most stays on; a type without an entry turns them all
        // off.
        foreach (var (side, outline) in m_OutlineObjects)
            outline.SetActive(side == type);

        // Has to follow the loop, because PlayOutLine reaches only outlines that are already
        // active.
        PlayOutLine("in");
    }

    public void PlayOutLine(string ani)
    {
        // Hidden outlines are passed over; with none active, the call does nothing.
        foreach (var outline in m_OutlineObjects.Values.Where(outline => outline.IsActiveAndEnabled))
            outline.Play(ani, 0);
    }

    public void SetStageName(string title)
    {
        m_StageTitle.Text = title;
        // The name's backing goes with an empty title, which the presenter passes for a SMALL
        // minimap.
        m_StageTitleBg.SetActive(title.Length > 0);
    }

    public void SetStageNameColor(MINIMAP_STAGE_TEXT_COLOR_TYPE type) => m_StageTitle.Color = m_TextColor[type];
}

/// <summary>The looks of a stop: won, within reach and out of reach, and the last two for an end.</summary>
public enum MINIMAP_STAGE_BG_TYPE
{
    NONE,
    PASSED,
    PASS,
    DONOT_PASS,
    End,
    DONOT_PASS_END,
}

/// <summary>Which way leads to a stop.</summary>
public enum MINIMAP_STAGE_OUTLINE_TYPE
{
    NONE,
    LEFT,
    RIGHT,
}

/// <summary>The colours of a stop's name.</summary>
public enum MINIMAP_STAGE_TEXT_COLOR_TYPE
{
    BASE,
    BOSS,
    LEFT,
    RIGHT,
}
