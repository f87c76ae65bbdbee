using Engine.Animation;
using Engine.Assets.Pictures;

namespace Kav.Features.CutEvents;

/// <summary>What a cut's presenter needs of its panel.</summary>
public interface ICutEventCutView
{
    Picture ToonThumbnail { set; }

    void SetPivot(CutEventIntegrationTable13Data row);

    /// <summary>Makes a bubble at the row's place on the panel, or answers null if the panel has no such place.</summary>
    SceneObject? InstantiateSpeech(CutEventIntegrationTable13Data row, string bubbleTemplate);

    void PlayAnimation(string state);

    /// <summary>The name of each played state, when it has ended or another has taken over.</summary>
    Observable<string> ObserveClipStateExit();
}

/// <summary>A comic panel that hangs from its top edge, with places for a bubble.</summary>
public sealed class CCutEventCutView : View, ICutEventCutView
{
    private readonly Subject<string> m_OnClipStateExit = new();

    [Child("tex_Toon")]
    private Image m_ToonImage = null!;

    [Child("trs_Bubble")]
    private Dictionary<SPEECH_BUBBLE_POSITION_13, UiRect> m_BubblePositions = null!;

    public Picture ToonThumbnail { set => (m_ToonImage.Picture, m_RectTransform.Size) = (value, value.Size); }

    private UiRect m_RectTransform => Object.GetOrAdd<UiRect>();

    public void SetPivot(CutEventIntegrationTable13Data row)
    {
        m_ToonImage.Enabled = row.toon_pivot != TOON_PIVOT_TYPE_13.BG;

        m_RectTransform.Pivot = row.toon_pivot switch
        {
            TOON_PIVOT_TYPE_13.TOP_LEFT => new Vector2(0, 1),
            TOON_PIVOT_TYPE_13.TOP => new Vector2(0.5f, 1),
            TOON_PIVOT_TYPE_13.TOP_RIGHT => new Vector2(1, 1),
            _ => m_RectTransform.Pivot,
        };
    }

    public SceneObject? InstantiateSpeech(CutEventIntegrationTable13Data row, string bubbleTemplate)
    {
        if (!m_BubblePositions.TryGetValue(row.balloon_pivot, out var anchor))
        {
            Log.Error($"{row.balloon_pivot}에 해당하는 위치가 존재하지 않습니다.");
            return null;
        }

        var bubble = Template.Instantiate(bubbleTemplate, anchor.Object);

        foreach (var graphic in bubble.AllInChildren<Graphic>(includeInactive: true))
            graphic.TakesTouches = false;

        return bubble;
    }

    public void PlayAnimation(string state) => Play(state).Forget();

    public Observable<string> ObserveClipStateExit() => m_OnClipStateExit;

    private async Task Play(string state)
    {
        await (Object.Get<Animator>() is { IsActiveAndEnabled: true } animator ? animator.PlayAsync(state) : this.NextFrame().AsTask());
        m_OnClipStateExit.OnNext(state);
    }
}
