namespace Kav.Features.Tutorial;

/// <summary>The tutorial's spotlight: darkness over the whole screen, with one hole through which a control is seen and touched.</summary>
public sealed partial class TutorialGuideLayer : UiComponent
{
    /// <summary>A hole of this size leaves nothing dark.</summary>
    public static readonly Vector2 MAX_SIZE = new(6000);

    private const string Address = "Assets/02.ProductData/EntryTutorial/TutorialGuideLayer.prefab";
    private const float UsualAlpha = 0.7f;
    private const float OpeningSeconds = 1;

    [Child("trs_Blocker")] private SceneObject eventBlocker = null!;
    [Child("trs_Focus")] private UiRect focusRect = null!;
    [Child("sp_Hole")] private Image focusImg = null!;
    private Image sp_Rim = null!;
    private SceneObject trs_Dark = null!;
    private Image[] allImageArr = [];
    private Tween? focusMoveTween;
    private Tween? focusSizeTween;

    /// <summary>The layer, which is made when there is none.</summary>
    public static TutorialGuideLayer Instance => singleton ?? Template.Instantiate<TutorialGuideLayer>(Address, Root);

    /// <summary>The layer if there is one.</summary>
    public static TutorialGuideLayer? singleton => GameLoop.Current.Find<TutorialGuideLayer>() is { IsAlive: true } layer ? layer : null;

    /// <summary>An unseen layer lets all touches through.</summary>
    public bool Visible { set => (selfCanvasGroup.Alpha, selfCanvasGroup.TakesTouches) = (value ? 1 : 0, value); }

    /// <summary>Whether the hole takes touches too, so that nothing below the layer can be touched.</summary>
    public bool BlockEvent { get => eventBlocker.ActiveSelf; set => eventBlocker.SetActive(value); }

    /// <summary>The middle of the hole, in canvas units.</summary>
    public Vector2 FocusPos { get => focusRect.AnchoredPosition; set => focusRect.AnchoredPosition = value; }

    public Vector2 FocusSize
    {
        get => focusRect.SizeDelta;
        set
        {
            focusRect.SizeDelta = value;
            sp_Rim.Enabled = value.Y > 0 && value.Y < Canvas.Height;
        }
    }

    public Color FocusColor { get => allImageArr[0].Color; set => Array.ForEach(allImageArr, image => image.Color = value); }

    public float FocusAlpha { get => FocusColor.A; set => FocusColor = FocusColor.WithAlpha(value); }

    internal static SceneObject Root => UiManager.Instance.dicCanvas[CanvasType.BelowPopup];

    private UiGroup selfCanvasGroup => Object.GetOrAdd<UiGroup>();

    /// <summary>The middle of an element, in canvas units.</summary>
    /// <exception cref="InvalidOperationException">The element lies on no canvas.</exception>
    public static Vector2 GetScreenPosFromRectTransform(UiRect target) =>
        target.Object.InParents<Canvas>() != null
            ? target.CanvasBounds.Centre
            : throw new InvalidOperationException($"ERR {target.Object.Name} lies on no canvas");

    public void SetFocusShapeRect() => SetShape("box");

    public void SetFocusShapeCircle() => SetShape("round");

    public void SetToScreenDark() => Place(Vector2.Zero, Vector2.Zero);

    /// <summary>Opens the hole to the whole screen, around the point on which it will close.</summary>
    public void SetToScreenSize(Vector2 position = default) => Place(position, MAX_SIZE);

    public void SetToScreenSize(UiRect target, Vector2 offset = default) => SetToScreenSize(GetScreenPosFromRectTransform(target) + offset);

    public Task DoSetToScreenSizeAsync() => DoFocusSize(MAX_SIZE, OpeningSeconds, enableTouchAfterFocusEnd: false);

    /// <summary>Ends early when another move takes its place.</summary>
    public Task DoFocusMoveAsync(Vector2 focusDestPos, float tweenDuration)
    {
        CancelFocusMove();
        focusMoveTween = this.Tween(FocusPos, focusDestPos, tweenDuration, Clock.Unscaled, place => FocusPos = place, Ease.InOutQuad);
        return focusMoveTween.AsTask();
    }

    /// <summary>Ends early when another resize takes its place, and then leaves the blocker as it is.</summary>
    public Task DoFocusSize(Vector2 focusSizeDest, float tweenDuration, bool enableTouchAfterFocusEnd)
    {
        CancelFocusSize();
        focusSizeTween = this.Tween(FocusSize, focusSizeDest, tweenDuration, Clock.Unscaled, size => FocusSize = size, Ease.InOutQuad)
            .OnComplete(() => BlockEvent &= !enableTouchAfterFocusEnd);

        return focusSizeTween.AsTask();
    }

    public void CancelFocusMove() => focusMoveTween?.Kill();

    public void CancelFocusSize() => focusSizeTween?.Kill();

    protected override void OnCreated()
    {
        GameLoop.Current.Provide(this);
        allImageArr = [.. trs_Dark.AllInChildren<Image>()];
        FocusAlpha = UsualAlpha;
    }

    private void SetShape(string shape)
    {
        focusImg.Show($"spotlight/{shape}");
        sp_Rim.Show($"spotlight/{shape}_rim");
    }

    private void Place(Vector2 position, Vector2 size)
    {
        CancelFocusSize();
        CancelFocusMove();
        (FocusPos, FocusSize) = (position, size);
    }
}
