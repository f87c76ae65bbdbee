using static Kav.Data.CUT_POSITION_TYPE_13;

namespace Kav.Features.CutEvents;

/// <summary>What a comic's presenter needs of its frame.</summary>
public interface ICutEventFrameView
{
    bool SetActiveSkip { set; }

    bool SetActiveBG { set; }

    Image BgImage { get; }

    /// <param name="alpha">From 0 to 255.</param>
    void SetBgApha(float alpha);

    void SkipEffectOff();

    Observable<Unit> OnClickSkipAsObservable();

    /// <summary>Answers whether there was a skip button to press.</summary>
    bool PressSkip();

    /// <summary>Makes an inactive cut at the row's place, or answers null if the frame has no such place.</summary>
    SceneObject? InstantiateCut(CutEventIntegrationTable13Data lastCutData, string cutTemplate);
}

/// <summary>The frame of a comic: its background, the places at which cuts hang, and the skip button.</summary>
public sealed class CCutEventFrameView : View, ICutEventFrameView
{
    /// <summary>Share of a row's downward offset by which the two lower places move.</summary>
    private const float SideDrop = 0.6f;

    private readonly Dictionary<CUT_POSITION_TYPE_13, Vector2> _origins = [];

    [Child("trs_Place")]
    private Dictionary<CUT_POSITION_TYPE_13, UiRect> m_CutPositions = null!;

    [Child("btn_Skip")]
    private Button m_SkipButton = null!;

    [Child("tex_Dim")]
    private Image m_DimBG = null!;

    [Child("sp_SkipLight")]
    private SceneObject m_skipBtnEffect = null!;

    public bool SetActiveSkip { set => m_SkipButton.Object.Parent!.SetActive(value); }

    public bool SetActiveBG { set => m_DimBG.Enabled = value; }

    public Image BgImage => m_DimBG;

    public void SetBgApha(float alpha) => m_DimBG.Alpha = alpha / byte.MaxValue;

    public void SkipEffectOff() => m_skipBtnEffect.SetActive(false);

    public Observable<Unit> OnClickSkipAsObservable() => m_SkipButton.Clicked;

    public bool PressSkip()
    {
        m_SkipButton.OnClick(default);
        return m_SkipButton.IsUsable;
    }

    public SceneObject? InstantiateCut(CutEventIntegrationTable13Data lastCutData, string cutTemplate)
    {
        if (!m_CutPositions.TryGetValue(lastCutData.pos, out var anchor))
        {
            Log.Error($"{lastCutData.pos}에 해당하는 위치가 존재하지 않습니다.");
            return null;
        }

        var (across, down) = (lastCutData.offset_x * Canvas.Core.Width, lastCutData.offset_y * Canvas.Core.Height);

        // The anchor moves, not the cut, so all cuts at one place move together.
        anchor.AnchoredPosition = _origins[lastCutData.pos] + lastCutData.pos switch
        {
            TOP_LEFT => new Vector2(across, -down),
            LEFT => new Vector2(across, -down * SideDrop),
            TOP => new Vector2(across / 2, -down),
            TOP_RIGHT => new Vector2(-across, -down),
            RIGHT => new Vector2(-across, -down * SideDrop),
            _ => Vector2.Zero,
        };

        return Template.Instantiate(cutTemplate, anchor.Object, active: false);
    }

    protected override void OnCreated()
    {
        foreach (var (position, anchor) in m_CutPositions)
            _origins[position] = anchor.AnchoredPosition;
    }
}
