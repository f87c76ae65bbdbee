namespace Kav.Features.Tutorial;

/// <summary>Sits on a lesson's arrow, and lets Space and Enter press the place at which it points.</summary>
internal sealed class PointedPlace : Component, IStoryKeys
{
    public Vector2 Place { get; set; }

    /// <remarks>A dialog over the place has to be dealt with first.</remarks>
    public bool TryUse(Key key)
    {
        if (key == Key.Escape || HitTest.Top(Place)?.InParents<UiPopup>() != null)
            return false;

        UiEvents.Current.Click(Place);
        return true;
    }
}

/// <summary>Sits on the tutorial's skip button, and lets Escape press it.</summary>
internal sealed class WayOut : Component, IStoryKeys
{
    public bool TryUse(Key key)
    {
        if (key != Key.Escape || UiManager.Instance.HasOpenPopups)
            return false;

        Object.Get<Button>()!.OnClick(default);
        return true;
    }
}
