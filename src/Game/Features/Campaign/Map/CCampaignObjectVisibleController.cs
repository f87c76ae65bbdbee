namespace Kav.Features.Campaign;

/// <summary>Switches its object off while that is outside the screen, and on again when it comes back.</summary>
public sealed class CCampaignObjectVisibleController : Component
{
    private UiRect _rect = null!;
    private float objectW;

    // A stream rather than an update hook, which would stop with the object.
    protected override void OnStarted()
    {
        _rect = Object.GetOrAdd<UiRect>();
        objectW = _rect.Width / 2 * Math.Min(Object.Scale.X, 1);

        // A key that scrolls the map looks at once for what has come into sight.
        var scrolled = Object.InParents<ScrollView>()?.Scrolled ?? Observable.Empty<Unit>();
        Observable.EveryUpdate().Merge(scrolled).Subscribe(this, static (_, controller) => controller.Check()).AddTo(this);
    }

    private void Check()
    {
        var (centre, screen) = (_rect.ToCanvas(Vector2.Zero), Canvas.Bounds);

        Object.SetActive(
            centre.X + objectW >= screen.Min.X && centre.X - objectW <= screen.Max.X
            && centre.Y >= screen.Min.Y && centre.Y <= screen.Max.Y);
    }
}
