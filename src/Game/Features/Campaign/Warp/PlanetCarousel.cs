namespace Kav.Features.Campaign;

/// <summary>The warp panel's row of planets, with the streets that run between them behind it.</summary>
public sealed class PlanetCarousel : Carousel
{
    private const float LightingDelay = 0.3f;
    private const float LightingSeconds = 0.4f;

    // One for each planet but the first: the street that leads to it.
    private readonly List<Image> _litStreets = [];
    private UiRect trs_Streets = null!;
    private SceneObject stm_Street = null!;

    public CWarpPlanetPresenter Add(string cellAddress, bool isOpen)
    {
        if (Count > 0)
        {
            var street = Template.Copy<UiRect>(stm_Street);
            var lit = street.Object.FindByName<Image>("sp_Lit")!;

            street.AnchoredPosition = new Vector2((Count - 0.5f) * Spacing, 0);
            lit.Amount = isOpen ? 1 : 0;
            _litStreets.Add(lit);
        }

        return Template.Instantiate<CWarpPlanetPresenter>(cellAddress, Object);
    }

    public void Clear()
    {
        foreach (var made in _litStreets.Select(lit => lit.Object.Parent!).Concat(Cards.Select(card => card.Object)).ToList())
            made.Destroy();

        _litStreets.Clear();
    }

    public void LightStreetTo(int index)
    {
        if (_litStreets.ElementAtOrDefault(index - 1) is { } lit)
            lit.Tween(0, 1, LightingSeconds, Clock.Scaled, share => lit.Amount = share, Ease.Linear).After(LightingDelay);
    }

    protected override void OnCreated() =>
        Position.Subscribe(position => trs_Streets.AnchoredPosition = trs_Streets.AnchoredPosition with { X = -position * Spacing })
            .AddTo(this);
}
