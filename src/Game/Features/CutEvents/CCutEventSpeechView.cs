namespace Kav.Features.CutEvents;

/// <summary>What typing needs of a speech bubble.</summary>
public interface ICutEventSpeechView
{
    /// <summary>The whole text, which gives the bubble its size.</summary>
    string Speech { set; }

    /// <summary>How much of the text is drawn. The rest keeps its room, so that neither lines nor bubble move.</summary>
    int VisibleLetters { set; }

    bool HasNext { set; }
}

/// <summary>A speech bubble. It grows away from its anchor's pivot, and its tail points back that way.</summary>
public sealed class CCutEventSpeechView : View, ICutEventSpeechView
{
    private const float NarrowingStep = 8;

    [Child("txt_Speech")]
    private Label m_SpeechText = null!;

    [Child("sp_Next")]
    private SceneObject? m_NextUI = null!;

    private SceneObject? sp_TailLeft = null!;
    private SceneObject? sp_TailRight = null!;
    private SceneObject? sp_TailUp = null!;

    /// <summary>The least and the most width of the text, in canvas units.</summary>
    public Vector2 TextWidths { get; set; }

    public string Speech
    {
        set
        {
            m_SpeechText.Text = value;
            m_SpeechText.Rect.Width = EvenWidth();
        }
    }

    public int VisibleLetters { set => m_SpeechText.VisibleLetters = value; }

    public bool HasNext { set => Show(m_NextUI, value); }

    protected override void OnCreated()
    {
        var pivot = Object.GetOrAdd<UiRect>().Pivot = Object.Parent?.Get<UiRect>()?.Pivot ?? Vector2.Zero;

        Show(sp_TailLeft, pivot.X == 0);
        Show(sp_TailRight, pivot.X == 1);
        Show(sp_TailUp, pivot.X is > 0 and < 1);
    }

    private static void Show(SceneObject? part, bool isShown)
    {
        if (part != null)
            part.SetActive(isShown);
    }

    /// <summary>The narrowest width that needs no further line, so that no word is left alone on the last one.</summary>
    private float EvenWidth()
    {
        var oneLine = MathF.Ceiling(m_SpeechText.PreferredWidth);
        var width = Math.Clamp(oneLine, TextWidths.X, TextWidths.Y);
        var height = m_SpeechText.ContentHeight(width);

        while (oneLine > width && width - NarrowingStep >= TextWidths.X && m_SpeechText.ContentHeight(width - NarrowingStep) <= height)
            width -= NarrowingStep;

        return width;
    }
}
